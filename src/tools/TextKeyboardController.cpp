/*
 * Lays an input field over a text box of the board and writes each change of the typed text
 * straight into that box. Whether the field is shown follows from editingTextView alone, a weak
 * pointer, so it also counts as closed once its text is gone. Rest moves the text over to
 * m_RestingText, and GoOn, asked in each late frame, brings it back when nothing lies over the
 * board any more. The same frame step keeps the field's place, stretch and angle in line with the
 * box as the camera sees it.
 */
#include "tools/TextKeyboardController.h"

#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "scene2d/ShownTexts.h"
#include "tools/TextToolbarController.h"
#include "tools/ToolbarController.h"
#include "ui/DialogController.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"

#include <QLineF>
#include <QTextBlockFormat>
#include <QTextCursor>
#include <QTextDocument>

namespace {

Handle<TextKeyboardController> instance;

// Measures of the board's text boxes while their letters are TextView::REFERENCE_FONT_SIZE pixels high.
constexpr qreal BOX_UNIT = 50;
constexpr qreal LINE_HEIGHT = 25;

} // namespace

TextKeyboardController* TextKeyboardController::Instance()
{
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Text keyboard"), UIRoot::Root())->Add<TextKeyboardController>();
    return instance;
}

void TextKeyboardController::OnCreated()
{
    // Rest comes first: it gives the box its letters back while the box still exists.
    // KeyboardWasClosed may then remove the text if it is empty.
    Keep(Overlay::Opens.Subscribe([this] {
        if (!IsShown())
            return;
        Rest();
        TextToolbarController::KeyboardWasClosed();
    }));
}

bool TextKeyboardController::IsOpen()
{
    return instance && instance->IsShown();
}

void TextKeyboardController::Open(const std::shared_ptr<TextView>& textView, const QString& text)
{
    Show(textView, text, static_cast<int>(text.size()));
}

void TextKeyboardController::Show(const std::shared_ptr<TextView>& textView, const QString& text, int cursor)
{
    // The former box has to get its letters back before editingTextView changes, or they would
    // stay hidden.
    Close();
    editingTextView = textView;
    m_RestingText.reset();
    currentText = text;
    m_Cursor = cursor;
    ShowLetters(false);
    FollowText(); // in its place from the start
    Q_EMIT Changed();
}

void TextKeyboardController::Close()
{
    if (!IsShown())
        return;
    // Has to come before the reset, because ShowLetters finds the box through editingTextView.
    ShowLetters(true);
    editingTextView.reset();
    Q_EMIT Changed();
}

void TextKeyboardController::Rest()
{
    if (!IsShown())
        return;
    // Copied, since Close empties editingTextView.
    const std::weak_ptr<TextView> text = editingTextView;
    Close();
    m_RestingText = text;
}

void TextKeyboardController::GoOn()
{
    // While a pop-up or dialog is open m_RestingText is kept, and the next frame asks again. Once
    // the way is free it is cleared before the comparison, so a text that is no longer chosen is
    // given up for good.
    const std::shared_ptr<TextView> text = m_RestingText.lock();
    if (!text || PopUpController::Top() || DialogController::IsDialogOpen())
        return;
    m_RestingText.reset();
    if (text == TextToolbarController::GetEditingObject())
        Show(text, text->properties.text, m_Cursor);
}

void TextKeyboardController::Done()
{
    if (!IsOpen())
        return;
    instance->Close();
    TextToolbarController::KeyboardWasClosed();
}

void TextKeyboardController::TextTyped(const QString& text)
{
    const std::shared_ptr<TextView> view = editingTextView.lock();
    // Show has already set currentText, so a field that merely reports the text it was given
    // doesn't mark the project as edited.
    if (!view || text == currentText)
        return;
    currentText = text;
    view->SetText(text);
    ShownTexts::SetOutlineActive(*view, true);
    ToolbarController::FollowSelection(); // it may have another line, or one less
    OpenProject::SetEdited(true);
}

void TextKeyboardController::ShowLetters(bool show)
{
    const std::shared_ptr<TextView> view = editingTextView.lock();
    if (const SceneObject* box = view ? view->m_AssociatedGameObject.Get() : nullptr)
        box->FindChild(QStringLiteral("Text"))->SetActive(show);
}

// ---- Looks

QColor TextKeyboardController::FontColor() const
{
    const std::shared_ptr<TextView> view = editingTextView.lock();
    return view ? view->properties.fontColor.ToQt() : QColor();
}

void TextKeyboardController::OnLateFrame()
{
    GoOn();
    FollowText();
}

void TextKeyboardController::FollowText()
{
    const std::shared_ptr<TextView> view = editingTextView.lock();
    const SceneObject* box = view ? view->m_AssociatedGameObject.Get() : nullptr;
    if (!box)
        return;
    const SceneObject* background = box->FindChild(QStringLiteral("Background"));
    // The background is a square of side 1 around its own origin, so its corners lie at ±0.5.
    // PointToWorld brings in its size and rotation, and the camera gives the place in interface
    // units.
    const auto cornerAt = [background](float x, float y) {
        return Interface::WorldToUnits(background->PointToWorld({x, y, 0}), Camera::Main());
    };
    const QLineF top(cornerAt(-0.5f, 0.5f), cornerAt(0.5f, 0.5f));
    const QLineF side(top.p1(), cornerAt(-0.5f, -0.5f));
    const Vector3 size = background->LocalScale();
    const QRectF place(top.p1(), QSizeF(qreal(size.x), qreal(size.y)) * BOX_UNIT);
    // How much longer the edges appear than the unstretched field. A background of 4 by 1 gives a
    // place of 200 by 50; if its edges appear 300 and 75 long, the stretch is 1.5 both ways.
    const QSizeF stretch(top.length() / place.width(), side.length() / place.height());
    if (place == m_Place && stretch == m_Stretch && -top.angle() == m_Angle)
        return;
    m_Place = place;
    m_Stretch = stretch;
    // QLineF counts angles counter-clockwise, Qt Quick turns items clockwise. A top edge that
    // falls by 30 degrees to the right has angle() 330, and -330 is the same turn as 30 clockwise.
    m_Angle = -top.angle();
    Q_EMIT Moved();
}

void TextKeyboardController::SetLineHeight(QQuickTextDocument* document)
{
    QTextBlockFormat format;
    format.setLineHeight(LINE_HEIGHT, QTextBlockFormat::FixedHeight);
    QTextDocument* lines = document->textDocument();
    // Without this the line height would be a step that a person could undo. Switching it off also
    // clears the steps recorded so far.
    lines->setUndoRedoEnabled(false);
    QTextCursor all(lines);
    all.select(QTextCursor::Document);
    all.mergeBlockFormat(format);
    lines->setUndoRedoEnabled(true);
}
