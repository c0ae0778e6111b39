#include "clouds/Refusals.h"

#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"

void Refusals::Add(const QString& project, const QString& reason)
{
    m_Lines << Text::SetApart(project) + QStringLiteral(": ") + reason;
}

QString Refusals::Text() const
{
    constexpr qsizetype SHOWN = 5;
    QStringList lines = m_Lines.mid(0, SHOWN);
    if (m_Lines.size() > SHOWN)
        lines << QuendaManager::GetOwnText(QStringLiteral("andMore")).arg(m_Lines.size() - SHOWN);
    return lines.join(QLatin1Char('\n'));
}
