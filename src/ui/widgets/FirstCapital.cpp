#include "ui/widgets/FirstCapital.h"

#include <QCoreApplication>
#include <QLocale>

namespace {

/// The same text where it needs no capital; "ß" has none of its own.
QString WithFirstCapital(const QString& text)
{
    const QString capital = QLocale().toUpper(text.left(1));
    return capital.size() == 1 ? capital + text.mid(1) : text;
}

} // namespace

void FirstCapital::SetField(QQuickItem* field)
{
    m_Field = field;
    m_Field->installEventFilter(this);
}

bool FirstCapital::eventFilter(QObject* field, QEvent* event)
{
    const int place = field->property("selectionStart").toInt();
    if (event->type() == QEvent::KeyPress && place == 0) {
        auto& key = static_cast<QKeyEvent&>(*event);
        const QString text = WithFirstCapital(key.text());
        if (text == key.text())
            return false;
        QKeyEvent capital(key.type(), key.key(), key.modifiers(), text, key.isAutoRepeat(), key.count());
        QCoreApplication::sendEvent(field, &capital);
        key.setAccepted(capital.isAccepted());
        return true;
    }
    if (event->type() == QEvent::InputMethod) { // accents that were put together, and keyboards on the screen
        auto& input = static_cast<QInputMethodEvent&>(*event);
        if (place + input.replacementStart() == 0 && !input.commitString().isEmpty())
            input.setCommitString(WithFirstCapital(input.commitString()), input.replacementStart(),
                                  input.replacementLength());
    }
    return false;
}
