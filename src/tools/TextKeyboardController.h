#pragma once

#include "board/TextView.h"
#include "engine/Component.h"

#include <QColor>
#include <QObject>
#include <QQuickTextDocument>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

/// Takes in what a person types for a text box of the board: a field that lies over the box and looks like its text,
/// which it replaces meanwhile. On touch devices the field brings up their keyboard.
class TextKeyboardController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isOpen READ IsShown NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER currentText NOTIFY Changed) ///< to begin with
    Q_PROPERTY(int cursor MEMBER m_Cursor)                     ///< where the next letter goes
    Q_PROPERTY(QColor color READ FontColor NOTIFY Changed)
    /// The field has letters of one size. From its upper left corner, which is given in interface units, it is
    /// stretched until it covers the text box, and turned.
    Q_PROPERTY(QRectF place MEMBER m_Place NOTIFY Moved)
    Q_PROPERTY(QSizeF stretch MEMBER m_Stretch NOTIFY Moved)
    Q_PROPERTY(qreal angle MEMBER m_Angle NOTIFY Moved)
    Q_PROPERTY(int letterSize MEMBER m_LetterSize CONSTANT)

public:
    static TextKeyboardController* Instance(); ///< made with the first call

    void Open(const std::shared_ptr<TextView>& textView, const QString& text);
    void Close();
    /// Gives way to what opens over the board. One goes on typing once that is closed, if the text is still chosen.
    void Rest();
    /// The person has finished, or turns to something else.
    Q_INVOKABLE static void Done();
    static bool IsOpen();

    Q_INVOKABLE void TextTyped(const QString& text);
    /// Lines on the board stand closer than in a field.
    Q_INVOKABLE void SetLineHeight(QQuickTextDocument* document);

    bool IsShown() const { return !editingTextView.expired(); }
    QColor FontColor() const;

Q_SIGNALS:
    void Changed();
    void Moved();

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    void ShowLetters(bool show); ///< the board's own
    void Show(const std::shared_ptr<TextView>& textView, const QString& text, int cursor);
    void GoOn();
    void FollowText();

    std::weak_ptr<TextView> editingTextView;
    std::weak_ptr<TextView> m_RestingText;
    QString currentText;
    int m_Cursor = 0;
    QRectF m_Place;
    QSizeF m_Stretch;
    qreal m_Angle = 0;
    int m_LetterSize = TextView::REFERENCE_FONT_SIZE;
};
