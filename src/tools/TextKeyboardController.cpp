#include "tools/TextKeyboardController.h"

#include "board/BoardManager.h"
#include "board/TextView.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "tools/TextToolbarController.h"
#include "ui/UIMaster.h"

#include <QLineF>
#include <QTextBlockFormat>
#include <QTextCursor>
#include <QTextDocument>

namespace {

Handle<TextKeyboardController> instance;

constexpr float LETTER_SIZE = 0.4f; ///< of the board's texts, in units of their boxes
constexpr float LINE_HEIGHT = 0.5f;

} // namespace

TextKeyboardController* TextKeyboardController::Instance()
{
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Text keyboard"), UIMaster::Instance()->Object())
                       ->Add<TextKeyboardController>();
    return instance;
}

bool TextKeyboardController::IsOpen()
{
    return instance && instance->IsShown();
}

void TextKeyboardController::Open(const std::shared_ptr<TextView>& textView, const QString& text)
{
    Close();
    editingTextView = textView;
    currentText = text;
    ShowLetters(false);
    OnLateFrame(); // in its place from the start
    Q_EMIT Changed();
}

void TextKeyboardController::Close()
{
    if (!IsShown())
        return;
    ShowLetters(true);
    editingTextView.reset();
    Q_EMIT Changed();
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
    if (!view || text == currentText)
        return;
    currentText = text;
    view->SetText(text);
    view->SetOutlineActive(true);
    BoardManager::SetEdited(true);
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
    return view ? TextView::NormalizeColor(view->properties.fontColor).ToQt() : QColor();
}

void TextKeyboardController::OnLateFrame()
{
    const std::shared_ptr<TextView> view = editingTextView.lock();
    const SceneObject* box = view ? view->m_AssociatedGameObject.Get() : nullptr;
    if (!box)
        return;
    const SceneObject* background = box->FindChild(QStringLiteral("Background"));
    const auto cornerAt = [background](float x, float y) {
        return Interface::WorldToUnits(background->PointToWorld({x, y, 0}), Camera::Main());
    };
    const QLineF top(cornerAt(-0.5f, 0.5f), cornerAt(0.5f, 0.5f));
    const QLineF side(top.p1(), cornerAt(-0.5f, -0.5f));
    const Vector3 size = background->LocalScale();
    const qreal unit = side.length() / qreal(size.y);
    const QRectF place(top.p1(), QSizeF(qreal(size.x) * unit, side.length()));
    const qreal stretch = top.length() / place.width();
    if (place == m_Place && stretch == m_Stretch && -top.angle() == m_Angle)
        return;
    m_Place = place;
    m_Stretch = stretch;
    m_Angle = -top.angle();
    m_LetterSize = qreal(LETTER_SIZE) * unit;
    Q_EMIT Moved();
}

void TextKeyboardController::SetLineHeight(QQuickTextDocument* document)
{
    QTextBlockFormat format;
    format.setLineHeight(m_LetterSize * qreal(LINE_HEIGHT / LETTER_SIZE), QTextBlockFormat::FixedHeight);
    QTextDocument* lines = document->textDocument();
    lines->setUndoRedoEnabled(false);
    QTextCursor all(lines);
    all.select(QTextCursor::Document);
    all.mergeBlockFormat(format);
    lines->setUndoRedoEnabled(true);
}
