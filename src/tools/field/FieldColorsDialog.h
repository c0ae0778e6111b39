#pragma once

#include "board/FieldModel.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <QStringList>

#include <functional>

/// The colours of one field drawing. Each choice is seen on the field at once; the board itself stays as it is, since
/// the result goes to whoever opened the dialog.
class FieldColorsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(int currentMode READ Mode NOTIFY Changed)
    Q_PROPERTY(bool hasThreeColors READ HasThreeColors NOTIFY Changed)
    Q_PROPERTY(QStringList colors READ Colors NOTIFY Changed) ///< by COLOR_TYPE; empty where there is no choice
    Q_PROPERTY(bool mayBeReset READ MayBeReset NOTIFY Changed)
    Q_PROPERTY(bool mayBeAppliedToAll READ MayBeAppliedToAll NOTIFY Changed)
    Q_PROPERTY(bool mayBeSetAsDefault READ MayBeSetAsDefault NOTIFY Changed)
    Q_PROPERTY(CustomToggle* flatToggle MEMBER flatToggle CONSTANT)
    Q_PROPERTY(CustomToggle* allBoardsToggle MEMBER allBoardsToggle CONSTANT)
    Q_PROPERTY(CustomToggle* setAsDefaultToggle MEMBER setAsDefaultToggle CONSTANT)

public:
    enum COLOR_TYPE
    {
        PRIMARY_COLOR_1 = 0,
        PRIMARY_COLOR_2 = 1,
        SECONDARY_COLOR_1 = 2,
        SECONDARY_COLOR_2 = 3,
        LINE_COLOR = 4
    };
    enum RADIO_BUTTON_COLORMODE
    {
        DEFAULT = 0,     ///< the drawing's own colours, or those that the user wants for new boards
        BW = 1,          ///< white ground, black lines
        TWO_COLORS = 2,  ///< one for each surface, and one for the lines
        THREE_COLORS = 3 ///< the same, with two on a surface that has stripes
    };

    struct Choice
    {
        FieldModel::SurfaceColors primary; ///< none: the default
        FieldModel::SurfaceColors secondary;
        std::optional<Color> line;
        RADIO_BUTTON_COLORMODE mode = DEFAULT;
        bool applyToAll = false;
        bool setAsDefault = false;
        bool resetDefault = false; ///< the user's default is to be forgotten

        bool HasColorsOf(const Choice& other) const;
    };
    using FieldColorsDialogCallBackOk = std::function<void(const Choice&)>;

    CustomToggle* const allBoardsToggle = new CustomToggle(this);
    CustomToggle* const setAsDefaultToggle = new CustomToggle(this);
    CustomToggle* const flatToggle = new CustomToggle(this); ///< without the surface's pattern

    /// The field is shown with these colours. It may be one that no board has yet.
    void StartDialog(const FieldModel& field, const Choice& choice, DefaultDialogController* aFieldDialog,
                     FieldColorsDialogCallBackOk aCallback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }
    bool HasOwnChanges() const override;
    bool DimsBoard() const override { return false; }

    Q_INVOKABLE void OnModeToggleClicked(int value);
    Q_INVOKABLE void OnColorClicked(int colorType, const QString& button);
    void OnColorSelected(COLOR_TYPE colorType, Color color);
    Q_INVOKABLE void OnResetDefaultColorsPressed();

    int Mode() const { return m_Choice.mode; }
    QStringList Colors() const;
    bool HasThreeColors() const { return IsTwoColored(true) || IsTwoColored(false); }
    bool MayBeReset() const;
    bool MayBeAppliedToAll() const;
    bool MayBeSetAsDefault() const;

protected:
    void OnCreated() override;

private:
    // ---- Surfaces: the primary one, or the second
    bool HasSurface(bool primary) const;
    bool IsTwoColored(bool primary) const; ///< a surface with stripes
    FieldModel::SurfaceColors& Chosen(bool primary) { return primary ? m_Choice.primary : m_Choice.secondary; }
    /// None for the default, and where there is no such surface.
    FieldModel::SurfaceColors Chosen(bool primary) const;
    FieldModel::SurfaceColors Shown(bool primary) const; ///< a copy; none where there is no such surface
    bool ShowsOneColor(bool primary) const;
    std::vector<Color> ColorsOf(bool primary) const; ///< as many as there are to choose
    void SetColorOf(bool primary, size_t place, Color color);

    Color LineColor() const;
    RADIO_BUTTON_COLORMODE DetectMode() const;
    void OnFlatSelected();
    void Refresh(); ///< the dialog's look and the field's
    void EndDialog();

    FieldModel previewFieldModel;
    Choice m_Choice;
    Choice m_Before;
    FieldColorsDialogCallBackOk okCallback;
    Handle<DefaultDialogController> fieldDialog; ///< hidden meanwhile
};

namespace DialogController {

inline void OpenFieldColorsDialog(DefaultDialogController* fieldDialog, const FieldModel& field,
                                  const FieldColorsDialog::Choice& choice,
                                  FieldColorsDialog::FieldColorsDialogCallBackOk callback)
{
    OpenNested<FieldColorsDialog>(fieldDialog, field, choice, fieldDialog, std::move(callback));
}

} // namespace DialogController
