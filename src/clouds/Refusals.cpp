#include "clouds/Refusals.h"

#include "shell/localisation/QuendaManager.h"

void Refusals::Add(const QString& project, const QString& reason)
{
    // Set apart, or an Arabic name would turn the whole line.
    m_Lines << QChar(0x2068) + project + QChar(0x2069) + QStringLiteral(": ") + reason;
}

QString Refusals::Text() const
{
    constexpr qsizetype SHOWN = 5;
    QStringList lines = m_Lines.mid(0, SHOWN);
    if (m_Lines.size() > SHOWN)
        lines << QuendaManager::GetOwnText(QStringLiteral("andMore")).arg(m_Lines.size() - SHOWN);
    return lines.join(QLatin1Char('\n'));
}
