#pragma once

#include "engine/Component.h"

#include <QColor>
#include <QObject>
#include <QQuickTextDocument>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

class TextView;

/// Takes in what a person types for a text box of the board: a field that lies over the box and looks like its text,
/// which it replaces meanwhile. On touch devices the field brings up their keyboard.
class TextKeyboardController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isOpen READ IsShown NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER currentText NOTIFY Changed) ///< to begin with
    Q_PROPERTY(QColor color READ FontColor NOTIFY Changed)
    /// In interface units, before it is stretched in width and then turned, both from its upper left corner.
    Q_PROPERTY(QRectF place MEMBER m_Place NOTIFY Moved)
    Q_PROPERTY(qreal stretch MEMBER m_Stretch NOTIFY Moved) ///< not 1 where the camera is tilted
    Q_PROPERTY(qreal angle MEMBER m_Angle NOTIFY Moved)
    Q_PROPERTY(qreal letterSize MEMBER m_LetterSize NOTIFY Moved)

public:
    static TextKeyboardController* Instance(); ///< made with the first call

    void Open(const std::shared_ptr<TextView>& textView, const QString& text);
    void Close();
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
    void OnLateFrame() override;

private:
    void ShowLetters(bool show); ///< the board's own

    std::weak_ptr<TextView> editingTextView;
    QString currentText;
    QRectF m_Place;
    qreal m_Stretch = 1;
    qreal m_Angle = 0;
    qreal m_LetterSize = 1;
};
