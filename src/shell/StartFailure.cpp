/*
 * Shows a text in a plain raster window and blocks in an event loop of its own until that window
 * is closed. A QGuiApplication has to exist before Show is called, but its loop must not be
 * running yet.
 */
#include "shell/StartFailure.h"

#include "engine/TextDrawing.h"
#include "shell/localisation/QuendaManager.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QRasterWindow>

namespace {

class TextWindow : public QRasterWindow
{
public:
    explicit TextWindow(const QString& text) : m_Text(text)
    {
        setTitle(QStringLiteral("Veldrin"));
        resize(560, 240);
        setMinimumSize(QSize(320, 200));
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        const QRect area(QPoint(), size());
        painter.fillRect(area, QColor(0x1c, 0x1c, 0x1c));
        painter.setPen(Qt::white);
        painter.setFont(TextDrawing::Font(17));
        // At the first size of 560 by 240, the margins leave 496 by 192 for the text.
        painter.drawText(area.adjusted(32, 24, -32, -24), Qt::AlignCenter | Qt::TextWordWrap, m_Text);
    }
    void keyPressEvent(QKeyEvent* event) override
    {
        if (event->key() == Qt::Key_Escape || event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
            close();
    }

private:
    const QString m_Text;
};

} // namespace

void StartFailure::Show(const QString& text)
{
    // It can live on the stack, because exec() returns only after it was closed.
    TextWindow window(text);
    window.show();
    QGuiApplication::exec(); // until its last window is closed
}

QString StartFailure::NoGraphicsText()
{
    // The texts have to be set up before one is asked for.
    QuendaManager::Initialize(-1);
    return QuendaManager::GetOwnText(QStringLiteral("noGraphics"));
}
