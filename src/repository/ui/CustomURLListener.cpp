#include "repository/ui/CustomURLListener.h"

#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/RepositoryDialog.h"
#include "repository/ui/RepositoryQuickProjectDialog.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QUrl>

using Wanted = CustomURLListener::RepositoryAction;

namespace {

constexpr QLatin1String REPOSITORY_CUSTOM_URL{"veldrin://repository/"};
constexpr QLatin1String REPOSITORY_CUSTOM_URL_ADD_ACTION{"add"};

/// What a query says of a key, as it stands there. An address that nobody encoded keeps its own "=".
QString RawParameter(const QString& query, const QString& key)
{
    for (const QString& item : query.split(QLatin1Char('&')))
        if (item.section(QLatin1Char('='), 0, 0) == key)
            return item.section(QLatin1Char('='), 1);
    return {};
}

QString Decoded(const QString& text)
{
    return QUrl::fromPercentEncoding(text.toUtf8());
}

} // namespace

bool CustomURLListener::IsRepositoryLink(const QString& link)
{
    return link.startsWith(REPOSITORY_CUSTOM_URL, Qt::CaseInsensitive);
}

std::optional<Wanted> CustomURLListener::ParseRepositoryCustomURL(const QString& link)
{
    if (!IsRepositoryLink(link))
        return std::nullopt;
    const QString rest = link.mid(REPOSITORY_CUSTOM_URL.size());
    const QString place = rest.section(QLatin1Char('?'), 0, 0);
    Wanted action;
    if (place.startsWith(REPOSITORY_CUSTOM_URL_ADD_ACTION, Qt::CaseInsensitive)) {
        action.profileUrl = RawParameter(rest.section(QLatin1Char('?'), 1), QStringLiteral("profile_url"));
        if (!action.profileUrl.isEmpty()) {
            action.action = Wanted::ACTION::ADD;
            return action;
        }
    }
    const QStringList names = place.split(QLatin1Char('/'));
    if (names.size() < 2 || names[0].isEmpty())
        return std::nullopt;
    action.repositoryId = Decoded(names[0]);
    if (!names[1].isEmpty() && names.value(2).startsWith(QLatin1String("open"), Qt::CaseInsensitive)) {
        action.action = Wanted::ACTION::OPEN_PROJECT;
        action.projectId = Decoded(names[1]);
    }
    return action;
}

void CustomURLListener::RunRepositoryAction(const Wanted& action)
{
    if (action.action == Wanted::ACTION::ADD) {
        DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
        return RepositoriesDialogController::AddFromLink(action.profileUrl);
    }
    const RepositoryManager::Provider repository =
        RepositoryManager::Instance().GetRepositoryFromId(action.repositoryId);
    if (!repository)
        return DialogController::Say(QuendaText::RepositoryErrors::REPOSITORY_NOT_FOUND());
    if (action.action == Wanted::ACTION::OPEN_PROJECT)
        return DialogController::OpenRepositoryQuickProjectDialog(repository, action.projectId);
    DialogController::OpenRepositoryDialog(repository);
    DialogController::Get<RepositoryDialog>()->OnGetPostsClicked();
}
