#pragma once

#include <memory>

class TextView;

/// Edits one text box of the board. An empty one never stays there. Its panel is not there yet: one types, and no more.
class TextToolbarController
{
public:
    /// Without a text as long as none was placed.
    static void OpenToolbar(const std::shared_ptr<TextView>& text, bool openEditing);
    static void CloseToolbar();

    static void DeleteButtonClicked();
    static void EditText();     ///< begins typing
    static void FieldClicked(); ///< ends typing: the board was pressed
    static bool IsKeyboardOpen();
    static void CloseKeyboard();
    static void KeyboardWasClosed(); ///< by the person

    /// The text is going away: the toolbar lets go of it.
    static void ReleaseTextView(const std::shared_ptr<TextView>& text);
    static const std::shared_ptr<TextView>& GetEditingObject() { return editingTextView; }

private:
    static bool DestroyEmptyTextView();
    static void LeaveTextView();

    inline static std::shared_ptr<TextView> editingTextView;
};
