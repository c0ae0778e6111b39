#pragma once

#include "board/TextView.h"
#include "ui/Overlay.h"
#include "ui/widgets/DualToggle.h"

#include <QColor>

/// The floating toolbar that edits one text box of the board: what it says, its colours, size and angle. An empty one
/// never stays on the board; as long as it is, one types.
class TextToolbarController : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the toolbar controller")
    Q_PROPERTY(bool hasText READ HasText NOTIFY Changed) ///< or waits for one to be placed
    Q_PROPERTY(bool canBePinned READ CanBePinned NOTIFY Changed)
    Q_PROPERTY(QColor fontColor READ FontColor NOTIFY Changed)
    Q_PROPERTY(QColor backgroundColor READ BackgroundColor NOTIFY Changed) ///< also while the text shows none
    Q_PROPERTY(DualButton* editButton MEMBER editButton CONSTANT)
    Q_PROPERTY(DualButton* fontColorButton MEMBER fontColorButton CONSTANT)
    Q_PROPERTY(DualButton* backgroundColorButton MEMBER backgroundColorButton CONSTANT)
    Q_PROPERTY(DualToggle* backgroundToggle MEMBER backgroundToggle CONSTANT)
    Q_PROPERTY(DualButton* sizeDownButton MEMBER sizeDownButton CONSTANT)
    Q_PROPERTY(DualButton* sizeUpButton MEMBER sizeUpButton CONSTANT)
    Q_PROPERTY(DualButton* rotateButton MEMBER rotateButton CONSTANT)
    Q_PROPERTY(DualToggle* pinToggle MEMBER pinToggle CONSTANT)
    Q_PROPERTY(DualToggle* showsIn3DToggle MEMBER showsIn3DToggle CONSTANT)
    Q_PROPERTY(DualToggle* lockToggle MEMBER lockToggle CONSTANT)

public:
    static TextToolbarController* Instance(); ///< made with the first call

    // ---- For the toolbar controller
    /// Without a text as long as none was placed.
    static void OpenToolbar(const std::shared_ptr<TextView>& text, bool openEditing);
    static void CloseToolbar();

    static void EditText();     ///< begins typing
    static void FieldClicked(); ///< ends typing: the board was pressed
    static bool IsKeyboardOpen();
    static void CloseKeyboard();
    static void KeyboardWasClosed(); ///< by the person

    /// The text is going away: the toolbar lets go of it.
    static void ReleaseTextView(const std::shared_ptr<TextView>& text);
    static const std::shared_ptr<TextView>& GetEditingObject() { return editingTextView; }

    // ---- What the buttons do
    void FontColorButtonClicked();
    void BackgroundColorButtonClicked();
    void BackgroundToggleClicked(bool isActive);
    void SizeUpButtonClicked();
    void SizeDownButtonClicked();
    void RotateButtonClicked();
    void PinToggleClicked(bool isActive);
    void ShowsIn3DToggled(bool isActive);
    void LockToggledChanged(bool isActive);
    static void DeleteButtonClicked(); ///< a locked text stays

    DualButton* const editButton = new DualButton(this);
    DualButton* const fontColorButton = new DualButton(this);
    DualButton* const backgroundColorButton = new DualButton(this);
    DualToggle* const backgroundToggle = new DualToggle(this);
    DualButton* const sizeDownButton = new DualButton(this);
    DualButton* const sizeUpButton = new DualButton(this);
    DualButton* const rotateButton = new DualButton(this);
    DualToggle* const pinToggle = new DualToggle(this); ///< on animated boards: the same place in all key frames
    DualToggle* const showsIn3DToggle = new DualToggle(this);
    DualToggle* const lockToggle = new DualToggle(this);

    static bool HasText() { return editingTextView != nullptr; }
    static bool CanBePinned() { return editingTextView && editingTextView->m_Animated; }
    static QColor FontColor();
    static QColor BackgroundColor();

protected:
    void OnCreated() override;

private:
    static bool DestroyEmptyTextView();
    static void LeaveTextView();
    static void UpdateButtonsState();
    /// Does it to the text, and shows what has become of it. Whoever types goes on.
    void Edit(const std::function<void(TextView&)>& edit);
    void OpenColorPicker(DualButton* button, const QString& name, Color initialColor, void (TextView::*set)(Color));

    inline static std::shared_ptr<TextView> editingTextView;
};
