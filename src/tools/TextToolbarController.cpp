#include "tools/TextToolbarController.h"

#include "board/BoardView.h"
#include "project/BoardManager.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ShownTexts.h"
#include "tools/TextKeyboardController.h"
#include "tools/ToolbarController.h"

void TextToolbarController::OpenToolbar(const std::shared_ptr<TextView>& text, bool openEditing)
{
    if (text != editingTextView)
        LeaveTextView();
    editingTextView = text;
    if (openEditing)
        EditText();
    if (text)
        ShownTexts::SetOutlineActive(*text, true);
}

void TextToolbarController::CloseToolbar()
{
    LeaveTextView();
    if (BoardManager::m_BoardManagerState == BoardManager::BOARDMANAGER_STATE::TEXT_MODE)
        BoardManager::ChangeMode(BoardManager::BOARDMANAGER_STATE::MOVE_MODE); // no text is going to come
}

void TextToolbarController::LeaveTextView()
{
    CloseKeyboard();
    if (editingTextView && !DestroyEmptyTextView())
        ShownTexts::SetOutlineActive(*editingTextView, false);
    editingTextView.reset();
}

bool TextToolbarController::DestroyEmptyTextView()
{
    if (!editingTextView || !editingTextView->properties.text.isEmpty())
        return false;
    const std::shared_ptr<TextView> empty = editingTextView; // released on the way
    BoardManager::m_CurrentBoardView->m_TextObjects.RemoveText(empty);
    return true;
}

void TextToolbarController::ReleaseTextView(const std::shared_ptr<TextView>& text)
{
    if (text != editingTextView)
        return;
    CloseKeyboard();
    editingTextView.reset();
}

void TextToolbarController::DeleteButtonClicked()
{
    const std::shared_ptr<TextView> text = editingTextView; // the toolbar lets go of it
    ToolbarController::CloseTextToolbar();
    if (ObjectGameObject* object = ObjectGameObject::Of(text))
        object->Delete();
}

// ---- Typing

void TextToolbarController::EditText()
{
    if (editingTextView)
        TextKeyboardController::Instance()->Open(editingTextView, editingTextView->properties.text);
}

void TextToolbarController::FieldClicked()
{
    if (IsKeyboardOpen())
        ToolbarController::CloseTextToolbar(); // else the next tap would add to a selection that no one sees
    else
        KeyboardWasClosed();
}

bool TextToolbarController::IsKeyboardOpen()
{
    return editingTextView && TextKeyboardController::IsOpen();
}

void TextToolbarController::CloseKeyboard()
{
    if (TextKeyboardController::IsOpen())
        TextKeyboardController::Instance()->Close();
}

void TextToolbarController::KeyboardWasClosed()
{
    if (DestroyEmptyTextView())
        ToolbarController::CloseTextToolbar();
}
