#include "repository/ui/ProjectCards.h"

#include "engine/Text.h"
#include "engine/UtcText.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <QTextDocumentFragment>

#include <algorithm>
#include <tuple>

using Action = SyncEntry::USER_SAFE_ACTION;

namespace {

enum Role
{
    Title = Qt::UserRole,
    Name, ///< where it is published as something else
    Author,
    Date,
    Status,
    StatusKind, ///< a number of SyncEntry::SYNC_STATUS; 0: none
    ActionText,
    Place,
    Icon,
    Photo,
    IsFolder,
    SharedAs ///< the sign of how it came to be here; empty for one's own
};

/// Whoever shares it, a group or a public library.
QString SignOf(ShareDefinition::SHARE_INFO_TYPE origin)
{
    using Type = ShareDefinition::SHARE_INFO_TYPE;
    switch (origin) {
    case Type::USER:
        return QStringLiteral("person");
    case Type::GROUP:
        return QStringLiteral("squad");
    case Type::EDITOR_INTERNAL:
    case Type::EDITOR_EXTERNAL:
    case Type::LINK_INTERNAL:
    case Type::LINK_EXTERNAL:
        return QStringLiteral("web");
    case Type::MINE:
    case Type::NONE:
        break;
    }
    return {};
}

} // namespace

QString ProjectCard::Decode(const QString& text)
{
    if (!text.contains(QLatin1Char('&')))
        return text;
    return QTextDocumentFragment::fromHtml(QString(text).replace(QLatin1Char('<'), QLatin1String("&lt;")))
        .toPlainText();
}

QString ProjectCard::WebPage() const
{
    if (IsLocked())
        return Decode(project->post->lockedUrl);
    const QString page = project && project->publishing ? Decode(project->publishing->publishing_url) : QString();
    if (page.isEmpty() || !project->post)
        return page;
    return page + (page.contains(QLatin1Char('?')) ? QLatin1Char('&') : QLatin1Char('?')) + QLatin1String("ref=vd");
}

QString ProjectCard::Place() const
{
    return IsFolder() ? folder.fullRelativePath : project->post ? Title() : project->associated_file_full_path;
}

QString ProjectCard::Title() const
{
    if (IsFolder())
        return folder.isTeamFolder ? QuendaText::TEAMS_LABEL() : folder.Name();
    const QString published = project->publishing ? Decode(project->publishing->title) : QString();
    return published.isEmpty() ? Name() : published;
}

QString ProjectCard::Name() const
{
    if (project->post) // it lies nowhere, and has its title for a path
        return Decode(project->associated_file_full_path);
    if (project->is_team_file && !project->associated_team_name.isEmpty())
        return project->associated_team_name;
    const QString name = Decode(ProjectDefinitionUtils::GetFileName(*project));
    const qsizetype dot = name.lastIndexOf(QLatin1Char('.'));
    return dot > 0 ? name.left(dot) : name;
}

QString ProjectCard::Author() const
{
    const bool isForeign = entry && !entry->remoteCopy && entry->note && entry->note->isForeign;
    if (IsFolder() || isForeign)
        return {};
    return project->is_mine ? QuendaText::Repositories::MINE_LABEL()
           : project->owner ? Decode(project->owner->name)
                            : QString();
}

QString ProjectCard::Contents() const
{
    if (!project->publishing || project->publishing->number_boards <= 0)
        return {};
    return (IsTeam() ? QuendaText::TEAMS_LABEL() : QuendaText::NUMBER_OF_BOARDS_LABEL()) +
           QStringLiteral(": %1").arg(project->publishing->number_boards);
}

QDateTime ProjectCard::Date() const
{
    const QDateTime newest = entry ? entry->GetNewestDateTime() : QDateTime();
    return newest.isValid() || IsFolder() ? newest : UtcText::Read(project->associated_file_modified_at);
}

bool ProjectCard::HasWord(const QString& word) const
{
    const auto isIn = [&word](const QString& text) { return Text::Holds(text, word); };
    return isIn(Title()) || (project && project->post && std::ranges::any_of(project->post->tags, isIn)) ||
           (project &&
            (isIn(ProjectDefinitionUtils::GetFileName(*project)) || (project->owner && isIn(project->owner->name))));
}

void ProjectCard::FollowEntry()
{
    if (!entry || !entry->remoteCopy || entry->remoteCopy->invalidData)
        return;
    project->project_id = entry->projectId;
    ProjectDefinitionUtils::UpdateModifiedDateAndSize(*project, entry->remoteCopy->size,
                                                      entry->remoteCopy->modifiedDate);
    if (!entry->temporaryExtractedFileIds)
        return;
    project->filters.clear();
    for (const int id : *entry->temporaryExtractedFileIds)
        project->filters.push_back({id, QString::number(id), -1, {}});
    entry->temporaryExtractedFileIds.reset();
}

Action ProjectCard::DefaultAction(bool isReadOnly, bool isOffline) const
{
    if (!entry)
        return Action::ERROR;
    const SyncEntry::PossibleActions actions = entry->GetPossibleActions();
    Action action = actions.byDefault;
    if (isOffline && action != Action::OPEN)
        return entry->localCopy ? Action::OPEN : Action::ERROR;
    const bool canWrite = !isReadOnly && ProjectDefinitionUtils::HasWritePermission(*project);
    if (action == Action::SYNC && !RemoteSettingsWrapper::GetBool(QStringLiteral("REP_SHOW_OLY_SAFE_ACTION"), false)) {
        if (actions.suggested & SyncEntry::DOWNLOAD_PROJECT)
            action = Action::DOWNLOAD_PROJECT;
        else if (actions.suggested & SyncEntry::UPLOAD_PROJECT)
            action = Action::UPLOAD_PROJECT;
    }
    return action == Action::UPLOAD_PROJECT && !canWrite ? Action::OPEN : action;
}

QString ProjectCard::ActionText(bool isReadOnly, bool isOffline) const
{
    if (IsFolder())
        return {};
    if (IsLocked())
        return QuendaManager::GetOwnText(QStringLiteral("webPage"));
    switch (DefaultAction(isReadOnly, isOffline)) {
    case Action::OPEN:
        return IsTeam() ? QString() : QuendaText::OPEN_LABEL(); // teams wait in the library
    case Action::UPLOAD_PROJECT:
        return QuendaText::Confirmation::UPLOAD_LABEL();
    case Action::DOWNLOAD_PROJECT:
        return QuendaText::DOWNLOAD_LABEL();
    case Action::SYNC:
        return QuendaText::Repositories::SYNC_LABEL();
    case Action::ERROR:
        break;
    }
    return {};
}

// ---- The list

void ProjectCards::Set(std::vector<Card> cards, Dates order)
{
    struct Key
    {
        Card card;
        QString name;
        QString author;
        QDateTime date;
    };
    std::vector<Key> keys;
    keys.reserve(cards.size());
    for (Card& card : cards) {
        const QString name = card->Title();
        keys.push_back({card, name, order == Dates::AUTHOR ? card->Author() : QString(),
                        order == Dates::DATE_DESC ? card->Date() : QDateTime()});
    }
    const auto group = [](const Key& key) { // folders first, that of the teams before the others
        return !key.card->IsFolder() ? 2 : key.card->folder.isTeamFolder ? 0 : 1;
    };
    std::ranges::stable_sort(keys, [&](const Key& a, const Key& b) {
        if (group(a) != group(b))
            return group(a) < group(b);
        if (order == Dates::DATE_DESC && a.date != b.date)
            return a.date > b.date;
        if (order == Dates::AUTHOR && a.author != b.author) {
            if (a.author.isEmpty() || b.author.isEmpty())
                return b.author.isEmpty();
            if (const int authors = Text::CompareCollated(a.author, b.author); authors != 0)
                return authors < 0;
        }
        return Text::CompareNatural(a.name, b.name) < 0;
    });
    beginResetModel();
    m_Cards.clear();
    for (Key& key : keys)
        m_Cards.push_back(std::move(key.card));
    endResetModel();
}

void ProjectCards::Renew(const Card& card)
{
    if (const auto found = std::ranges::find(m_Cards, card); found != m_Cards.end()) {
        const QModelIndex place = index(int(found - m_Cards.begin()));
        Q_EMIT dataChanged(place, place);
    }
}

QHash<int, QByteArray> ProjectCards::roleNames() const
{
    return {{Title, "title"},
            {Name, "name"},
            {Author, "author"},
            {Date, "date"},
            {Status, "status"},
            {StatusKind, "statusKind"},
            {ActionText, "actionText"},
            {Place, "place"},
            {Icon, "icon"},
            {Photo, "picture"},
            {IsFolder, "isFolder"},
            {SharedAs, "sharedAs"}};
}

QVariant ProjectCards::data(const QModelIndex& index, int role) const
{
    const ProjectCard& card = *m_Cards.at(size_t(index.row()));
    switch (role) {
    case Title:
        return card.Title();
    case Name:
        return card.IsFolder() || card.Name() == card.Title() ? QString() : card.Name();
    case Author:
        return card.Author();
    case Date:
        return card.IsFolder() ? QString() : QuendaExtensionMethods::TimeText(card.Date());
    case Status:
        if (card.project && card.project->post && !(card.entry && card.entry->localCopy)) // all of them lie there
            return card.Contents();
        return card.entry ? SyncEntry::ToFriendlyString(card.entry->GetSyncStatus()) : QString();
    case StatusKind:
        return card.entry ? int(card.entry->GetSyncStatus()) : 0;
    case ActionText:
        return card.ActionText(isReadOnly, isOffline);
    case Place:
        return card.Place();
    case Icon:
        return card.IsFolder() ? QStringLiteral("folder")
               : card.IsTeam() ? QStringLiteral("squad")
                               : QStringLiteral("field");
    case Photo:
        return card.picture;
    case IsFolder:
        return card.IsFolder();
    case SharedAs:
        return card.IsFolder() ? QString() : SignOf(ProjectDefinitionUtils::GetOriginOfProject(*card.project));
    default:
        return {};
    }
}
