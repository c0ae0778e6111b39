#include "ui/QuendaTextComponent.h"

#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"

#include <algorithm>

namespace {

bool IsArabic(QChar c)
{
    const char16_t code = c.unicode();
    return (code >= 0x0600 && code <= 0x06FF) || (code >= 0x0750 && code <= 0x077F) ||
           (code >= 0xFB50 && code <= 0xFC3F) || (code >= 0xFE70 && code <= 0xFEFC);
}

} // namespace

QuendaTextComponent::QuendaTextComponent()
    : m_LanguageSet(QuendaManager::OnLanguageSet.Subscribe([this] { SetString(); }))
{
    connect(this, &QuendaTextComponent::Configured, this, &QuendaTextComponent::SetString);
}

void QuendaTextComponent::componentComplete()
{
    m_IsConfigured = true;
    SetString();
}

void QuendaTextComponent::SetString()
{
    if (!m_IsConfigured)
        return;
    const QString text = QuendaManager::GetPropertyValue(classToCall, propertyToCall);
    m_Text =
        QuendaExtensionMethods::QuendaPrepend(QuendaExtensionMethods::QuendaAppend(text, appendString), prependString);
    const bool turnsRight = QuendaManager::IsArabic() && !originalAnchor.testFlag(Qt::AlignHCenter);
    m_ShownAlignment = turnsRight ? (originalAnchor & Qt::AlignVertical_Mask) | Qt::AlignRight : originalAnchor;
    Q_EMIT Changed();
}

QString QuendaTextComponent::Reverse(const QString& s)
{
    QString result = s;
    for (auto run = result.begin(); run != result.end();) {
        const auto end = std::find_if_not(run, result.end(), IsArabic);
        std::reverse(run, end);
        run = std::find_if(end, result.end(), IsArabic);
    }
    return result;
}
