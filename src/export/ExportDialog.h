#pragma once

#include "shell/ExportPresetsCollection.h"
#include "ui/DialogController.h"
#include "ui/widgets/ImageToggle.h"
#include "ui/widgets/TextComboBox.h"

/// What can be made of the board on show, or of the 3D view while that is open, and of the project: pictures, videos,
/// documents and copies. Each asks for its place.
class ExportDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(ImageToggle* verticalImageToggle MEMBER verticalImageToggle CONSTANT)
    Q_PROPERTY(ImageToggle* verticalVideoToggle MEMBER verticalVideoToggle CONSTANT)
    Q_PROPERTY(TextComboBox* presetsCombo MEMBER presetsCombo CONSTANT)
    Q_PROPERTY(bool is3D READ Is3D NOTIFY Changed)
    Q_PROPERTY(bool hasPanorama READ HasPanorama NOTIFY Changed)
    Q_PROPERTY(bool isStill READ IsStill NOTIFY Changed)        ///< no one moves in the 3D view
    Q_PROPERTY(bool hasVideo READ HasVideo NOTIFY Changed)      ///< only animated boards move
    Q_PROPERTY(QString videoNote READ VideoNote NOTIFY Changed) ///< why there is none, or what it will show
    Q_PROPERTY(bool canTurn READ CanTurn NOTIFY Changed)        ///< tilted predefined cameras show lying pictures only
    Q_PROPERTY(bool canSendMail READ CanSendMail NOTIFY Changed)
    Q_PROPERTY(QString onlineService READ OnlineService NOTIFY Changed)  ///< its name; empty: there is none
    Q_PROPERTY(bool hasRepositories READ HasRepositories NOTIFY Changed) ///< that take projects

public:
    using ExportPresetEnum = ExportPresetsCollection::ExportPresetEnum;
    using Preset = ExportPresetsCollection::PresetExportQualityDefines;

    ImageToggle* const verticalImageToggle = new ImageToggle(this); ///< left: upright
    ImageToggle* const verticalVideoToggle = new ImageToggle(this);
    TextComboBox* const presetsCombo = new TextComboBox(this);

    void StartDialog();
    void OkButtonClicked() override { CloseDialog(); }
    void CancelButtonClicked() override { CloseDialog(); }

    Q_INVOKABLE void ExportImageButtonClicked();
    Q_INVOKABLE void ExportImage360ButtonClicked();
    Q_INVOKABLE void ExportVideoButtonClicked();
    Q_INVOKABLE void ExportDocumentButtonClicked();
    Q_INVOKABLE void ExportProjectButtonClicked(); ///< a copy; the open project keeps its own file
    Q_INVOKABLE void ExportMailButtonClicked();
    Q_INVOKABLE void ExportLumoClicked();  ///< publishes on the online service
    Q_INVOKABLE void ExportToRepository(); ///< or elsewhere
    Q_INVOKABLE void SettingsButtonClick();

    /// For developers: the board from all cameras, as pictures in a folder.
    Task ExportAllCameras(QString folderPath);

protected:
    void OnCreated() override;
    // Meanwhile the 3D camera stays where it is.
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void CloseDialog();
    void PresetComboboxItemSelected(const QVariant& value, const QString& text);
    const Preset* CurrentPreset() const;
    static bool Is3D();
    static bool HasPanorama();
    static bool IsStill();
    bool HasVideo() const;
    QString VideoNote() const;
    bool CanTurn() const;
    bool CanSendMail() const;
    static QString OnlineService();
    static bool HasRepositories();

    ExportPresetEnum currentSelectedPreset = ExportPresetEnum::DEFAULT;
};

namespace DialogController {
inline void OpenExportDialog()
{
    Open<ExportDialog>();
}
} // namespace DialogController
