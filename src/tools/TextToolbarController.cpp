/*
 * Edits the one text box held in the static editingTextView. OpenToolbar sets it, and the buttons
 * change it through Edit, which marks the project as edited and brings the buttons up to date. The
 * text is let go of in two ways: LeaveTextView tidies up after it and removes it when empty, while
 * ReleaseTextView only forgets a text that is going away by other hands. The end of typing also
 * goes through KeyboardWasClosed, which closes the toolbar if the text was left empty.
 */
#include "tools/TextToolbarController.h"

#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "input/Drag.h"
#include "scene2d/ShownTexts.h"
#include "tools/ColorPickerPopUp.h"
#include "tools/TextKeyboardController.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"

TextToolbarController* TextToolbarController::Instance()
{
    return Overlay::OneBelow<TextToolbarController>(ToolbarController::Instance()->Object());
}

void TextToolbarController::OnCreated()
{
    editButton->OnClick = EditText;
    fontColorButton->OnClick = [this] { FontColorButtonClicked(); };
    backgroundColorButton->OnClick = [this] { BackgroundColorButtonClicked(); };
    backgroundToggle->OnClick = [this] { BackgroundToggleClicked(backgroundToggle->IsOn()); };
    sizeDownButton->OnClick = [this] { SizeDownButtonClicked(); };
    sizeUpButton->OnClick = [this] { SizeUpButtonClicked(); };
    rotateButton->OnClick = [this] { RotateButtonClicked(); };
    pinToggle->OnClick = [this] { PinToggleClicked(pinToggle->IsOn()); };
    showsIn3DToggle->OnClick = [this] { ShowsIn3DToggled(showsIn3DToggle->IsOn()); };
    lockToggle->OnClick = [this] { LockToggledChanged(lockToggle->IsOn()); };
    // The colour buttons stay active until the picker's `closed` callback in OpenColorPicker
    // deactivates them.
    fontColorButton->remainActive = true;
    backgroundColorButton->remainActive = true;
}

void TextToolbarController::OpenToolbar(const std::shared_ptr<TextView>& text, bool openEditing)
{
    // Only for another text. Leaving the same one would remove it while it is still empty, just
    // when typing is to begin.
    if (text != editingTextView)
        LeaveTextView();
    editingTextView = text;
    if (openEditing)
        EditText();
    if (text)
        ShownTexts::SetOutlineActive(*text, true);
    UpdateButtonsState();
}

void TextToolbarController::CloseToolbar()
{
    LeaveTextView();
    if (EditingMode::m_BoardManagerState == EditingMode::BOARDMANAGER_STATE::TEXT_MODE)
        EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::MOVE_MODE); // no text is going to come
    UpdateButtonsState();
}

void TextToolbarController::LeaveTextView()
{
    // The keyboard goes first, as it still has to show the letters of the box again.
    CloseKeyboard();
    // The order of the conditions matters: when the empty text has been removed, editingTextView
    // may already be null, and the outline is not touched.
    if (editingTextView && !DestroyEmptyTextView())
        ShownTexts::SetOutlineActive(*editingTextView, false);
    editingTextView.reset();
}

bool TextToolbarController::DestroyEmptyTextView()
{
    if (!editingTextView || !editingTextView->properties.text.isEmpty())
        return false;
    // Removal may lead to ReleaseTextView, which empties editingTextView. The copy keeps the text
    // alive until RemoveText is through.
    const std::shared_ptr<TextView> empty = editingTextView; // released on the way
    OpenProject::m_CurrentBoardView->m_TextObjects.RemoveText(empty);
    return true;
}

void TextToolbarController::ReleaseTextView(const std::shared_ptr<TextView>& text)
{
    // Any other text may go without the toolbar taking notice. Nothing is removed and no outline
    // is changed here, since whoever calls this is already taking the text away.
    if (text != editingTextView)
        return;
    CloseKeyboard();
    editingTextView.reset();
    UpdateButtonsState();
}

// ---- Typing

void TextToolbarController::EditText()
{
    if (editingTextView)
        TextKeyboardController::Instance()->Open(editingTextView, editingTextView->properties.text);
}

void TextToolbarController::FieldClicked()
{
    // Unlike TextKeyboardController::Done, this goes on to KeyboardWasClosed even if no keyboard
    // was open, so an empty text goes in either case.
    CloseKeyboard();
    KeyboardWasClosed();
}

bool TextToolbarController::IsKeyboardOpen()
{
    return editingTextView && TextKeyboardController::IsOpen();
}

void TextToolbarController::CloseKeyboard()
{
    // Asking IsOpen first avoids making the keyboard only to close it. An empty text survives this
    // call; the callers decide what becomes of it.
    if (TextKeyboardController::IsOpen())
        TextKeyboardController::Instance()->Close();
}

void TextToolbarController::KeyboardWasClosed()
{
    if (DestroyEmptyTextView())
        ToolbarController::CloseTextToolbar();
}

// ---- Looks

void TextToolbarController::Edit(const std::function<void(TextView&)>& edit)
{
    if (!editingTextView)
        return;
    // The buttons follow the edit, because it can change what they allow: a text that has just
    // reached MAX_FONT_SIZE disables sizeUpButton.
    edit(*editingTextView);
    OpenProject::SetEdited(true);
    UpdateButtonsState();
}

void TextToolbarController::OpenColorPicker(DualButton* button, const QString& name, Color initialColor,
                                            void (TextView::*set)(Color))
{
    // A resting keyboard no longer counts as shown, so its subscription to Overlay::Opens returns
    // early and KeyboardWasClosed isn't called.
    TextKeyboardController::Instance()->Rest(); // or the picker would end an empty text
    const auto closed = [button] { button->DeactivateButton(); };
    // Edit looks up the text when a colour is chosen, not when the picker opens. If the text has
    // gone by then, the choice has no effect.
    const auto chosen = [this, set](Color color) { Edit([set, color](TextView& text) { (text.*set)(color); }); };
    PopUpController::OpenColorPickerPopUp(closed, chosen, initialColor, name);
    // Has to follow the opening directly, while the picker is the top pop-up.
    PopUpController::Top()->editsSelection = true;
}

void TextToolbarController::FontColorButtonClicked()
{
    if (editingTextView)
        OpenColorPicker(fontColorButton, QStringLiteral("Font Color Button"), editingTextView->properties.fontColor,
                        &TextView::SetFontColor);
}

void TextToolbarController::BackgroundColorButtonClicked()
{
    if (editingTextView)
        OpenColorPicker(backgroundColorButton, QStringLiteral("Background Color Button"),
                        editingTextView->properties.bgColor, &TextView::SetBackgroundColor);
}

void TextToolbarController::BackgroundToggleClicked(bool isActive)
{
    Edit([isActive](TextView& text) { text.SetTransparentBackground(isActive); });
}

void TextToolbarController::SizeUpButtonClicked()
{
    Edit([](TextView& text) { text.IncreaseFontSize(); });
}

void TextToolbarController::SizeDownButtonClicked()
{
    Edit([](TextView& text) { text.DecreaseFontSize(); });
}

void TextToolbarController::RotateButtonClicked()
{
    Edit([](TextView& text) { text.Rotate(); });
}

void TextToolbarController::PinToggleClicked(bool isActive)
{
    // The toggle says pinned, the text says movable, hence the negation. UpdateButtonsState reads
    // it back from m_NotMovable.
    Edit([isActive](TextView& text) { text.SetMovable(!isActive); });
}

void TextToolbarController::ShowsIn3DToggled(bool isActive)
{
    Edit([isActive](TextView& text) { text.properties.showsIn3D = isActive; });
}

void TextToolbarController::LockToggledChanged(bool isActive)
{
    Edit([isActive](TextView& text) { text.m_IsLocked = isActive; });
}

void TextToolbarController::DeleteButtonClicked()
{
    // Closing the toolbar empties editingTextView through LeaveTextView, so the text is held here
    // for the drop below. A locked text returns before that and leaves the toolbar open.
    const std::shared_ptr<TextView> text = editingTextView; // the toolbar lets go of it
    if (text && text->m_IsLocked)
        return;
    ToolbarController::CloseTextToolbar();
    if (text)
        Drag::DropPlayer(0, 0, false, text);
}

// ---- Showing

void TextToolbarController::UpdateButtonsState()
{
    // Null while the toolbar waits for a text to be placed. Each condition below tests it before
    // it reads a property.
    const TextView* text = editingTextView.get();
    TextToolbarController* all = Instance();
    for (DualButton* button : {all->editButton, all->fontColorButton, all->rotateButton})
        button->SetEnabled(text);
    all->sizeUpButton->SetEnabled(text && text->properties.fontSize < TextView::MAX_FONT_SIZE);
    all->sizeDownButton->SetEnabled(text && text->properties.fontSize > TextView::MIN_FONT_SIZE);
    // A colour can be picked only while the background shows. BackgroundColor() still gives the
    // colour then hidden, made opaque.
    all->backgroundColorButton->SetEnabled(text && !text->properties.isBgTransparent);
    all->backgroundToggle->SetOn(text && !text->properties.isBgTransparent);
    all->pinToggle->SetOn(text && text->m_NotMovable);
    all->showsIn3DToggle->SetOn(text && text->properties.showsIn3D);
    all->lockToggle->SetOn(text && text->m_IsLocked);
    // Enabled without a text, too: DeleteButtonClicked then just closes the toolbar.
    ToolbarController::Instance()->deleteButton->SetEnabled(!text || !text->m_IsLocked);
    Q_EMIT all->Changed();
}

QColor TextToolbarController::FontColor()
{
    return editingTextView ? editingTextView->properties.fontColor.ToQt() : QColor();
}

QColor TextToolbarController::BackgroundColor()
{
    if (!editingTextView)
        return {};
    return editingTextView->properties.bgColor.WithAlpha(1).ToQt();
}
