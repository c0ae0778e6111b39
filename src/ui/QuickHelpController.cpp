#include "ui/QuickHelpController.h"

#include "shell/Deployment.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"

namespace {

/// Where the deployment has the address of each topic.
constexpr const char* LINKS[QuickHelpController::FINAL] = {
    "/links/effects",         "/links/settings3D",     "/links/exportDocuments", "/links/teamSettings",
    "/links/onlineProjects",  "/links/editPortuguese", "/links/field",           "/links/badges",
    "/links/repositories",    "/links/settings",       "/links/navigation3D",    "/links/appTeamSettings",
    "/links/teamLoadAndSave",
};

} // namespace

QuickHelpController::QuickHelpController()
    : m_LanguageSet(QuendaManager::OnLanguageSet.Subscribe([this] { Q_EMIT Changed(); }))
{
}

QStringList QuickHelpController::Links()
{
    QStringList links;
    for (const char* place : LINKS)
        links.append(Deployment::Text(place));
    if (!QuendaManager::GetCurrentLanguage().contains(QLatin1String("Portugu")))
        links[EDIT].clear();
    return links;
}

void QuickHelpController::QuickHelpPressed(int helpType)
{
    if (helpType < 0 || helpType >= FINAL)
        return;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("QuickHelpPressed"), QStringLiteral("helpItem"),
                                    QString::number(helpType));
    if (const QString link = Links()[helpType]; !link.isEmpty())
        UIUtils::ShowWebPage(link);
}
