/*
 * Edits with whom a project is shared and sends the difference to the provider. m_Original holds
 * the shares as last read, while m_Shares, m_Library and m_Link hold what is chosen; Take sets
 * them all from the project. Editing touches only the choice, and Apply compares it with
 * m_Original, removes first and updates afterwards. If sending fails or is cancelled,
 * SeeWhatWasDone reads the shares again and lays the unsent choice over them.
 */
#include "repository/ui/RepositoryShareDialog.h"

#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/ProjectCards.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "ui/UIUtils.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QClipboard>
#include <QGuiApplication>

#include <algorithm>
#include <ranges>

using Permission = ShareDefinition::SHARE_INFO_PERMISSION;
using ShareResult = SHARE_OPERATION_RESULT;
using Support = IShareProvider::SHARE_SUPPORT;
using Texts = QuendaText::Repositories;

namespace {

// The same three words serve for the library and for the link. Apply takes "none" as an order to
// remove what is there.
const QString NONE = QStringLiteral("none");
const QString INTERNAL = QStringLiteral("internal");
const QString EXTERNAL = QStringLiteral("external");

// The provider must implement IShareProvider, since the result of the cast is dereferenced at
// once.
IShareProvider& Sharing(const RepositoryManager::Provider& provider)
{
    return *dynamic_cast<IShareProvider*>(provider.get());
}

// These shares become rows in m_Shares. Library and link have a choice of their own, and types
// outside all three groups are sent back as they came.
bool IsPersonOrGroup(const ShareDefinition& share)
{
    return share.type == ShareDefinition::SHARE_INFO_TYPE::USER ||
           share.type == ShareDefinition::SHARE_INFO_TYPE::GROUP;
}

bool IsLibrary(const ShareDefinition& share)
{
    return share.type == ShareDefinition::SHARE_INFO_TYPE::EDITOR_INTERNAL ||
           share.type == ShareDefinition::SHARE_INFO_TYPE::EDITOR_EXTERNAL;
}

bool IsLink(const ShareDefinition& share)
{
    return share.type == ShareDefinition::SHARE_INFO_TYPE::LINK_INTERNAL ||
           share.type == ShareDefinition::SHARE_INFO_TYPE::LINK_EXTERNAL;
}

/// As people call them.
QString NameOf(const ShareDefinition& share, const RepositoryManager::Provider& provider)
{
    using Type = ShareDefinition::SHARE_INFO_TYPE;
    // The name is sought in steps: the group as the provider knows it, the name in the share, the
    // e-mail address, and at last the text for unknown.
    QString name;
    if (share.access_info && (share.type == Type::USER || share.type == Type::GROUP)) {
        auto* groups = share.type == Type::GROUP ? dynamic_cast<IGroupProvider*>(provider.get()) : nullptr;
        const auto group = groups ? groups->GetUserGroupInfo(share.access_info->IdText()) : std::nullopt;
        name = group ? group->groupName : share.access_info->name;
        if (name.isEmpty())
            name = share.access_info->email;
    }
    return name.isEmpty() ? Texts::ERROR_UNKNOWN() : name;
}

// A template because sharing and looking up a user answer with different enums, both of which have
// UNAUTHORIZED_ERROR. That one closes the dialog and goes to the handling of a lost sign-in; the
// others are just said.
template <class Result>
void SayWhyNot(const RepositoryManager::Provider& provider, Result result)
{
    if (result != Result::UNAUTHORIZED_ERROR)
        return DialogController::Say(ErrorExtensionMethods::ToFriendlyString(result));
    DialogController::Close<RepositoryShareDialog>();
    LumoraProjectsDialog::HandleRestUserLoggedOut(provider);
}

} // namespace

void RepositoryShareDialog::StartDialog(RepositoryManager::Provider provider, Project project, Finished callback)
{
    m_Provider = std::move(provider);
    m_Project = std::move(project);
    m_Callback = std::move(callback);
    m_Email.clear();
    m_Groups.clear();
    // Groups are offered only if the provider both has them and can share with them; without a
    // cached list there are none to choose.
    if (auto* groups = dynamic_cast<IGroupProvider*>(m_Provider.get()); groups && (Offered() & Support::GROUP))
        for (const auto& [id, group] : groups->GetCachedUserGroupList().value_or(IGroupProvider::Groups()))
            m_Groups.push_back(group);
    // Shows what is known at once; Refresh then replaces it with the server's answer.
    Take();
    StartTask(Refresh());
}

/// Who lost access on another device since the list was made must not have it again.
Task RepositoryShareDialog::Refresh()
{
    const std::optional<ShareResult> result = co_await WaitFor(Sharing(m_Provider).RefreshProjectShareInfo(m_Project));
    if (result == ShareResult::SUCCESS) {
        Take();
        co_return;
    }
    // Without a fresh list nothing may be edited, so the dialog closes after a cancelled wait as
    // well as after an error.
    DialogController::Close<RepositoryShareDialog>();
    if (result) // else it was cancelled
        SayWhyNot(m_Provider, *result);
}

/// Of what was chosen, that stays which is still to be sent.
Task RepositoryShareDialog::SeeWhatWasDone()
{
    const std::optional<ShareResult> result = co_await WaitFor(Sharing(m_Provider).RefreshProjectShareInfo(m_Project));
    if (result != ShareResult::SUCCESS)
        co_return; // it all does
    const auto find = [](std::vector<ShareDefinition>& shares, const ShareDefinition& wanted) {
        return std::ranges::find_if(shares, [&](const ShareDefinition& share) { return share.IsRepeated(wanted); });
    };
    // Copies, because Take overwrites the original and the whole choice.
    std::vector<ShareDefinition> before = m_Original;
    std::vector<ShareDefinition> chosen = m_Shares;
    const auto [library, link] = std::pair(m_Library, m_Link);
    Take();
    m_Library = library;
    m_Link = link;
    // Whoever was there before and was taken off the choice is taken off the fresh list too, so
    // the removal is still to be sent. Someone added elsewhere meanwhile is in neither old list
    // and stays.
    std::erase_if(m_Shares, [&](const ShareDefinition& share) {
        return find(before, share) != before.end() && find(chosen, share) == chosen.end();
    });
    // Each missing share goes to the front, so walking backwards keeps the order: of A, B first B
    // is put in, then A before it. Shares that were not modified are skipped; if the server no
    // longer has them, they stay gone.
    for (const ShareDefinition& share : chosen | std::views::reverse | std::views::filter(&ShareDefinition::modified)) {
        const auto there = find(m_Shares, share);
        if (there == m_Shares.end())
            m_Shares.insert(m_Shares.begin(), share);
        else if (there->access_info && there->GetPermission() != share.GetPermission()) {
            // The server still has the old permission, so the chosen one is set again and marked
            // as unsent. Where both agree, the change has arrived and no mark is needed.
            there->access_info->permission = share.GetPermission();
            there->modified = true;
        }
    }
    Q_EMIT Changed();
}

// Drops every unsent edit. m_Original keeps shares of all types, m_Shares only people and groups.
void RepositoryShareDialog::Take()
{
    m_Original = m_Project->share_info;
    m_Shares.clear();
    std::ranges::copy_if(m_Original, std::back_inserter(m_Shares), IsPersonOrGroup);
    m_Library = OriginalKind(Type::EDITOR_INTERNAL, Type::EDITOR_EXTERNAL);
    m_Link = OriginalKind(Type::LINK_INTERNAL, Type::LINK_EXTERNAL);
    Q_EMIT Changed();
}

// ---- What is seen

const ShareDefinition* RepositoryShareDialog::Original(Type internal, Type external) const
{
    // The first match counts. The pointer leads into m_Original and is valid only until Take fills
    // that anew.
    const auto found = std::ranges::find_if(
        m_Original, [=](const ShareDefinition& share) { return share.type == internal || share.type == external; });
    return found == m_Original.end() ? nullptr : &*found;
}

QString RepositoryShareDialog::OriginalKind(Type internal, Type external) const
{
    const ShareDefinition* share = Original(internal, external);
    return !share ? NONE : share->type == internal ? INTERNAL : EXTERNAL;
}

int RepositoryShareDialog::Offered() const
{
    // Without a provider nothing is offered, so the properties can be read before StartDialog.
    return m_Provider ? Sharing(m_Provider).GetSupportShareActions() : 0;
}

QStringList RepositoryShareDialog::Kinds(int internalFlag, int externalFlag) const
{
    QStringList kinds;
    if (Offered() & internalFlag)
        kinds << INTERNAL;
    if (Offered() & externalFlag)
        kinds << EXTERNAL;
    // If neither kind is offered the list stays empty, without a lone "none". With only the
    // external one it is "none", "external".
    return kinds.isEmpty() ? kinds : QStringList{NONE} + kinds;
}

QStringList RepositoryShareDialog::LibraryKinds() const
{
    return Kinds(Support::EDITOR_INTERNAL, Support::EDITOR_EXTERNAL);
}

QStringList RepositoryShareDialog::LinkKinds() const
{
    return Kinds(Support::LINK_INTERNAL, Support::LINK_EXTERNAL);
}

bool RepositoryShareDialog::HasPeople() const
{
    return Offered() & (Support::USER | Support::GROUP);
}

QString RepositoryShareDialog::Title() const
{
    ProjectCard card;
    card.project = m_Project;
    return m_Project ? card.Name() : QString();
}

QVariantList RepositoryShareDialog::Shares() const
{
    QVariantList rows;
    for (const ShareDefinition& share : m_Shares) {
        const auto& access = share.access_info; // servers may tell none
        // A share without access details can be deleted, but its permission cannot be changed, as
        // there is no place to store it.
        rows.append(QVariantMap{{QStringLiteral("name"), NameOf(share, m_Provider)},
                                {QStringLiteral("canWrite"), share.GetPermission() == Permission::WRITE},
                                {QStringLiteral("canChange"), access && access->sharePermissionCanBeChanged},
                                {QStringLiteral("canDelete"), !access || !access->shareEntryCantBeDeleted},
                                {QStringLiteral("isGroup"), share.type == Type::GROUP}});
    }
    return rows;
}

QStringList RepositoryShareDialog::GroupNames() const
{
    QStringList names;
    for (const UserGroupDefinition& group : m_Groups)
        names << group.groupName;
    return names;
}

QString RepositoryShareDialog::LinkAddress() const
{
    const ShareDefinition* share = Original(Type::LINK_INTERNAL, Type::LINK_EXTERNAL);
    // The address belongs to the link that exists. Once another kind is chosen it is withheld
    // until the change is sent.
    if (!share || m_Link != OriginalKind(Type::LINK_INTERNAL, Type::LINK_EXTERNAL))
        return {};
    return share->url.isEmpty() ? m_Project->shared_public_url : share->url;
}

// ---- Editing

void RepositoryShareDialog::OnAddCliked(int group)
{
    // A group is given by its place in m_Groups; a negative number means the address typed in
    // m_Email. Either way the new share begins with read access.
    ShareDefinition share;
    ShareDefinition::ShareInfoAccessInfo& access = share.access_info.emplace();
    access.permission = Permission::READ;
    if (group >= 0) {
        const UserGroupDefinition& chosen = m_Groups.at(size_t(group));
        share.type = Type::GROUP;
        access.idString = chosen.id;
        access.name = chosen.groupName;
        // Ids may be plain text, which idString holds in any case. "17" also gives the number 17,
        // while "team-a" gives -1; the flag is needed because a failed conversion returns 0.
        bool isNumber = false;
        const qint64 id = chosen.id.toLongLong(&isNumber);
        access.id = isNumber ? id : -1;
        return AddNewShareDefinition(std::move(share));
    }
    const QString email = UIUtils::Pasted(m_Email);
    if (!UIUtils::IsValidEmail(email))
        return DialogController::Say(Texts::ENTER_EMAIL());
    if (m_Provider->GetAuthenticationType() == IRepositoryProvider::AUTHENTICATION::OAUTH) {
        StartTask(FindUser(email)); // servers know their users by numbers
        return;
    }
    share.type = Type::USER;
    access.name = access.email = email;
    AddNewShareDefinition(std::move(share));
}

Task RepositoryShareDialog::FindUser(QString email)
{
    // The address is a parameter by value, so it outlives the caller while this waits.
    std::optional<IRepositoryProvider::FoundUser> found = co_await WaitFor(m_Provider->GetUserInfoByEmail(email));
    if (!found) // it was cancelled
        co_return;
    auto& [result, user] = *found;
    // A user who is missing or not active and validated is treated as not found, so that below
    // this point user can be dereferenced.
    if (result == USER_INFO_RESULT::SUCCESS && (!user || !user->activeAndValidated))
        result = USER_INFO_RESULT::NOT_FOUND;
    if (result != USER_INFO_RESULT::SUCCESS) {
        SayWhyNot(m_Provider, result);
        co_return;
    }
    ShareDefinition share;
    share.type = Type::USER;
    ShareDefinition::ShareInfoAccessInfo& access = share.access_info.emplace();
    access.permission = Permission::READ;
    access.id = user->id;
    access.name = user->name.isEmpty() ? email : user->name;
    access.email = email;
    AddNewShareDefinition(std::move(share));
}

void RepositoryShareDialog::AddNewShareDefinition(ShareDefinition share)
{
    // Looks among the chosen shares, so somebody just taken off can be added again.
    if (std::ranges::any_of(m_Shares, [&share](const ShareDefinition& known) { return known.IsRepeated(share); }))
        return DialogController::Say(Texts::SHARE_ALREADY());
    share.modified = true;
    m_Shares.insert(m_Shares.begin(), std::move(share));
    // Cleared only when the share was accepted; OkButtonClicked takes a remaining text for
    // somebody still to be added.
    m_Email.clear();
    Q_EMIT Changed();
}

void RepositoryShareDialog::OnPermissionClicked(int share)
{
    ShareDefinition& changed = m_Shares.at(size_t(share));
    // Needs access details; Shares reports canChange as false for rows without them.
    changed.access_info->permission =
        changed.GetPermission() == Permission::WRITE ? Permission::READ : Permission::WRITE;
    changed.modified = true;
    Q_EMIT Changed();
}

void RepositoryShareDialog::OnDeletePressed(int share)
{
    // No note of the removal is kept: Apply finds it by comparing with m_Original. A share that
    // was never sent vanishes without a trace.
    m_Shares.erase(m_Shares.begin() + share);
    Q_EMIT Changed();
}

void RepositoryShareDialog::ChooseLibrary(const QString& kind)
{
    m_Library = kind;
    Q_EMIT Changed();
}

void RepositoryShareDialog::ChooseLink(const QString& kind)
{
    // One link that may not be deleted locks the whole choice, even between internal and external.
    if (std::ranges::any_of(m_Original, [](const ShareDefinition& share) {
            return IsLink(share) && share.access_info && share.access_info->shareEntryCantBeDeleted;
        }))
        return DialogController::Say(Texts::READ_ONLY_SHARE());
    m_Link = kind;
    Q_EMIT Changed();
}

void RepositoryShareDialog::OnLinkCopyLinkClicked()
{
    QGuiApplication::clipboard()->setText(LinkAddress());
    DialogController::Say(Texts::SHARE_LINK_COPIED());
}

// ---- Sending

bool RepositoryShareDialog::HasUnsentChanges() const
{
    // The count reveals removals, the marks reveal additions and new permissions. If one of two
    // people is replaced by another, the count stays 2, but the new share is marked as modified.
    const auto before = std::ranges::count_if(m_Original, IsPersonOrGroup);
    return before != std::ssize(m_Shares) || std::ranges::any_of(m_Shares, &ShareDefinition::modified) ||
           m_Library != OriginalKind(Type::EDITOR_INTERNAL, Type::EDITOR_EXTERNAL) ||
           m_Link != OriginalKind(Type::LINK_INTERNAL, Type::LINK_EXTERNAL);
}

void RepositoryShareDialog::OkButtonClicked()
{
    // This click only adds the typed person; sending takes another one.
    if (!m_Email.trimmed().isEmpty())
        OnAddCliked(-1); // else whoever was typed there would be left out
    else if (HasUnsentChanges())
        StartTask(Apply());
    else
        CancelButtonClicked();
}

Task RepositoryShareDialog::Apply()
{
    // The full list to be in force afterwards: people and groups as chosen, shares of other types
    // unchanged, then library and link.
    std::vector<ShareDefinition> wanted = m_Shares;
    std::ranges::copy_if(m_Original, std::back_inserter(wanted), [](const ShareDefinition& share) {
        return !IsPersonOrGroup(share) && !IsLibrary(share) && !IsLink(share);
    });
    const auto add = [&](const QString& kind, Type internal, Type external) {
        if (kind == NONE)
            return;
        const ShareDefinition* known = Original(internal, external);
        // Starts from the existing share to keep its other data, so going from internal to
        // external changes the type of the same share. Both kinds grant reading only.
        ShareDefinition share = known ? *known : ShareDefinition();
        share.type = kind == INTERNAL ? internal : external;
        if (!share.access_info)
            share.access_info.emplace();
        share.access_info->permission = Permission::READ;
        wanted.push_back(std::move(share));
    };
    add(m_Library, Type::EDITOR_INTERNAL, Type::EDITOR_EXTERNAL);
    add(m_Link, Type::LINK_INTERNAL, Type::LINK_EXTERNAL);

    std::vector<ShareDefinition> removed;
    QString released;
    for (const ShareDefinition& share : m_Original) {
        // On some drives, one permission serves several people.
        const bool isKept = std::ranges::any_of(m_Shares, [&share](const ShareDefinition& kept) {
            // Both must match: if two people share one permission id and one is taken off, the id
            // is still found in the other, but the person is not.
            return kept.permissionIdString == share.permissionIdString && kept.IsRepeated(share);
        });
        // Library and link count as removed only for "none"; a change between internal and
        // external goes through the update.
        if ((IsPersonOrGroup(share) && !isKept) || (IsLibrary(share) && m_Library == NONE) ||
            (IsLink(share) && m_Link == NONE))
            removed.push_back(share);
        if (IsLink(share) && m_Link == NONE)
            released = share.url;
    }

    // The inner task returns nothing itself, so its outcome is left in these variables, which this
    // coroutine keeps alive.
    ShareResult result = ShareResult::SUCCESS;
    QString address;
    const auto share = [&]() -> Task {
        // Removal goes first, and its failure prevents the update. With nothing to remove, the
        // result stays SUCCESS and the update follows at once.
        if (!removed.empty())
            result = co_await Sharing(m_Provider).DeleteProjectShare(m_Project, removed, released);
        if (result != ShareResult::SUCCESS)
            co_return;
        const IShareProvider::Shared shared = co_await Sharing(m_Provider).UpdateProjectShare(m_Project, wanted);
        result = shared.result;
        address = shared.publicLink;
    };
    const bool isAnswered = co_await WaitFor(share());
    if (!isAnswered || result != ShareResult::SUCCESS) {
        // After a cancelled wait or an error, part of the work may already be done on the server.
        // When the sign-in is lost, reading again is skipped, since SayWhyNot closes the dialog.
        if (!isAnswered || result != ShareResult::UNAUTHORIZED_ERROR)
            co_await SeeWhatWasDone(); // it may have to be undone
        if (isAnswered)
            SayWhyNot(m_Provider, result);
        co_return;
    }
    // What was sent is no longer a change, and library and link both get the one address that came
    // back.
    for (ShareDefinition& share : wanted) {
        share.modified = false;
        if (IsLibrary(share) || IsLink(share))
            share.url = address;
    }
    // Stored in the project, from which Take reads at the next opening.
    m_Project->share_info = std::move(wanted);
    m_Project->shared_public_url = address;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositorySharedProject"), QStringLiteral("provider"),
                                    m_Provider->GetName());
    const Finished callback = m_Callback;
    // m_Original still holds the state before sending, so a link counts as new if there was none
    // or it was of the other kind.
    const bool isLinkNew = m_Link != NONE && m_Link != OriginalKind(Type::LINK_INTERNAL, Type::LINK_EXTERNAL);
    DialogController::Close<RepositoryShareDialog>();
    if (isLinkNew && !address.isEmpty()) {
        QGuiApplication::clipboard()->setText(address);
        DialogController::Say(Texts::SHARE_LINK_COPIED());
    }
    // Called last, when the dialog is closed and the project already carries the new shares.
    if (callback)
        callback();
}

// Reports the choice as it stands, sent or not, and an empty value while the dialog is hidden. Two
// type names are enough, since m_Shares holds only people and groups.
Json RepositoryShareDialog::State()
{
    const auto* dialog = DialogController::Get<RepositoryShareDialog>();
    if (!dialog->IsShown())
        return {};
    Json with = Json::array();
    for (const ShareDefinition& share : dialog->m_Shares)
        with.push_back({{"name", NameOf(share, dialog->m_Provider)},
                        {"type", share.type == Type::GROUP ? "GROUP" : "USER"},
                        {"permission", share.GetPermission() == Permission::WRITE ? "WRITE" : "READ"}});
    return {{"with", with}, {"library", dialog->m_Library}, {"link", dialog->m_Link}};
}
