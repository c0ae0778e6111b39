#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/TextComboBox.h"

#include <array>

/// The program's general settings: how it looks, what animations show, and what leads to the display quality. What is
/// chosen here takes effect with OK.
class VDSettingsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TextComboBox* languageCombobox MEMBER languageCombobox CONSTANT)
    Q_PROPERTY(TextComboBox* speedCurveCombobox MEMBER speedCurveCombobox CONSTANT)
    Q_PROPERTY(int theme MEMBER m_Theme NOTIFY Changed) ///< 0 dark, 1 light, -1 one of the person's own
    Q_PROPERTY(CustomToggle* collapsedToggle MEMBER collapsedToggle CONSTANT)
    Q_PROPERTY(CustomToggle* nameTagOnTopToggle MEMBER nameTagOnTopToggle CONSTANT)
    Q_PROPERTY(CustomToggle* removeWaterMark MEMBER removeWaterMark CONSTANT)
    Q_PROPERTY(CustomToggle* showHomePathToggle MEMBER showHomePathToggle CONSTANT)
    Q_PROPERTY(CustomToggle* showAwayPathToggle MEMBER showAwayPathToggle CONSTANT)
    Q_PROPERTY(CustomToggle* showBallPathToggle MEMBER showBallPathToggle CONSTANT)
    Q_PROPERTY(CustomToggle* showBallPathDashed MEMBER showBallPathDashed CONSTANT)
    Q_PROPERTY(CustomToggle* defineBallPossessionToggle MEMBER defineBallPossessionToggle CONSTANT)
    Q_PROPERTY(QString versionLabel READ VersionLabel CONSTANT)

public:
    TextComboBox* const languageCombobox = new TextComboBox(this);
    TextComboBox* const speedCurveCombobox = new TextComboBox(this);
    CustomToggle* const collapsedToggle = new CustomToggle(this); ///< the main buttons as a side menu
    CustomToggle* const nameTagOnTopToggle = new CustomToggle(this);
    CustomToggle* const removeWaterMark = new CustomToggle(this); ///< on when there is none
    CustomToggle* const showHomePathToggle = new CustomToggle(this);
    CustomToggle* const showAwayPathToggle = new CustomToggle(this);
    CustomToggle* const showBallPathToggle = new CustomToggle(this);
    CustomToggle* const showBallPathDashed = new CustomToggle(this);
    CustomToggle* const defineBallPossessionToggle = new CustomToggle(this);

    void StartDialog();
    Q_INVOKABLE static void PositionsButtonClicked();
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    Q_INVOKABLE void AdvancedButton(); ///< how good things look
    Q_INVOKABLE void OnSetTheme(bool dark);

    static QString VersionLabel();

protected:
    void OnCreated() override;

private:
    /// A setting that is on or off, and its switch.
    struct Switch
    {
        CustomToggle* toggle;
        bool* setting;
    };
    std::array<Switch, 6> Switches() const;
    void ApplyChanges();

    int m_Theme = 0;
    int speedAnimationCurveSetTo = -1;
};

namespace DialogController {

inline void OpenVDSettingsDialog()
{
    Open<VDSettingsDialog>();
}
inline void CloseVDSettingsDialog()
{
    Close<VDSettingsDialog>();
}

} // namespace DialogController
