#include "repository/CloudScript.h"

#include "clouds/CloudDrives.h"
#include "clouds/DropboxDialog.h"
#include "clouds/SyncManagerProvider.h"
#include "engine/Json.h"
#include "engine/Script.h"
#include "files/AndroidImportManager.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryShareDialog.h"
#include "repository/ui/TaxonomiesDialog.h"
#include "shell/ProgramRun.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <stdexcept>

namespace {

using Provider = SyncManagerProvider;

struct Remembered
{
    Json answer;                               ///< the arguments of the last callback
    TaskHandle operation;                      ///< that a script waits for
    std::map<QString, ShareDefinition> shares; ///< that drives told of, by their ids
};

Remembered& Memory()
{
    static Remembered memory;
    return memory;
}

// ---- What callbacks tell, as scripts see it

template <class Value>
Json ToJson(const Value& value) requires std::is_arithmetic_v<Value>
{
    return value;
}

Json ToJson(const QString& text)
{
    return text.isNull() ? Json() : Json(text.toStdString());
}

Json ToJson(const QDateTime& time)
{
    return time.isValid() ? ToJson(time.toUTC().toString(Qt::ISODateWithMs)) : Json();
}

Json ToJson(const Provider::Error& error)
{
    return {{"type", int(error.type)}, {"message", ToJson(error.message)}};
}

Json ToJson(const ShareDefinition& share)
{
    Memory().shares[share.permissionIdString] = share;
    const auto access = share.access_info.value_or(ShareDefinition::ShareInfoAccessInfo());
    return {{"id", ToJson(share.permissionIdString)}, {"type", int(share.type)},     {"url", ToJson(share.url)},
            {"permission", int(access.permission)},   {"name", ToJson(access.name)}, {"email", ToJson(access.email)}};
}

Json ToJson(const Provider::UserInfo& user)
{
    return {{"id", ToJson(user.id)}, {"name", ToJson(user.displayName)}, {"email", ToJson(user.emailAddress)}};
}

Json ToJson(const UserGroupDefinition& group)
{
    return {{"id", ToJson(group.id)},
            {"drive", ToJson(group.fileDriveId)},
            {"name", ToJson(group.groupName)},
            {"isAdmin", group.isAdmin},
            {"isOwner", group.isOwner}};
}

Json ToJson(const Provider::RemoteFile& file);

template <class Value>
Json ToJson(const std::vector<Value>& values)
{
    Json list = Json::array();
    for (const Value& value : values)
        list.push_back(ToJson(value));
    return list;
}

Json ToJson(const Provider::RemoteFile& file)
{
    return {{"id", ToJson(file.fileid)},
            {"drive", ToJson(file.driveId)},
            {"path", ToJson(file.fullpath)},
            {"name", ToJson(file.name)},
            {"changed", ToJson(file.remoteModifiedDate)},
            {"size", file.fileSize},
            {"extension", ToJson(file.extension)},
            {"sharedWithMe", file.sharedWithMe},
            {"canWrite", file.canWrite},
            {"filters", ToJson(file.aggregateFilterIds)},
            {"owner", ToJson(file.ownerName)},
            {"ownerEmail", ToJson(file.ownerEmail)},
            {"shares", ToJson(file.shareDefinitions)}};
}

Json ToJson(const std::map<QString, UserGroupDefinition>& groups)
{
    Json list = Json::array();
    for (const auto& [id, group] : groups)
        list.push_back(ToJson(group));
    return list;
}

template <class Value>
Json ToJson(const std::optional<Value>& value)
{
    return value ? ToJson(*value) : Json();
}

/// Stands for whichever callback an operation wants, and keeps what that is told.
struct Told
{
    template <class... Arguments>
    operator std::function<void(Arguments...)>() const
    {
        return [](const std::decay_t<Arguments>&... arguments) {
            Memory().answer = Json::array();
            (Memory().answer.push_back(ToJson(arguments)), ...);
        };
    }
};

// ---- What scripts write

/// "ann@club.org ben@club.org=WRITE", or the ids of shares that the drive told of before.
std::vector<ShareDefinition> SharesFrom(const QString& text)
{
    const auto& known = Memory().shares;
    std::vector<ShareDefinition> shares;
    for (const QString& word : text.split(QLatin1Char(' '), Qt::SkipEmptyParts)) {
        ShareDefinition share;
        if (const auto told = known.find(word.section(QLatin1Char('='), 0, 0)); told != known.end()) {
            share = told->second;
        } else {
            share.type = ShareDefinition::SHARE_INFO_TYPE::USER;
            share.access_info.emplace().email = word.section(QLatin1Char('='), 0, 0);
        }
        if (share.access_info)
            share.access_info->permission = word.endsWith(QLatin1String("=WRITE"))
                                                ? ShareDefinition::SHARE_INFO_PERMISSION::WRITE
                                                : ShareDefinition::SHARE_INFO_PERMISSION::READ;
        shares.push_back(share);
    }
    return shares;
}

Task OperationOf(Provider& drive, const QString& name, const QStringList& texts)
{
    const auto text = [&texts](int index) { return texts.value(index).isEmpty() ? QString() : texts[index]; };
    const Told told;
    if (name == "Login")
        return drive.Login(told);
    if (name == "Logout")
        return drive.Logout(told);
    if (name == "RefreshToken")
        return drive.RefreshToken(told);
    if (name == "Sync")
        return drive.Sync(told, text(0), true, text(1));
    if (name == "GetRemoteFiles")
        return drive.GetRemoteFiles(told, text(0));
    if (name == "GetGroupRemoteFiles")
        return drive.GetGroupRemoteFiles(told, text(0));
    if (name == "DownloadFile")
        return drive.DownloadFile(
            text(0), text(1), told, [](float) {}, text(2));
    if (name == "RefreshFileInfo")
        return drive.RefreshFileInfo(text(0), told, text(1));
    if (name == "DeleteFile")
        return drive.DeleteFile(text(0), text(1), told);
    if (name == "UploadFile")
        return drive.UploadFile(
            text(0), text(1), text(2), text(3), text(4), told, [](float) {}, text(5));
    if (name == "ShareFileToMembers")
        return drive.ShareFileToMembers(text(0), text(1), SharesFrom(text(2)), told, text(3));
    if (name == "ShareGetShareableLink")
        return drive.ShareGetShareableLink(text(0), text(1), text(2), told, text(3));
    if (name == "DeleteShare")
        return drive.DeleteShare(text(0), text(1), SharesFrom(text(2)), text(3), told, text(4));
    if (name == "RefreshShareInfo")
        return drive.RefreshShareInfo(text(0), text(1), told, text(2), text(3), text(4).split(QLatin1Char(' ')));
    if (name == "GetUserInfo")
        return drive.GetUserInfo(told);
    if (name == "GetUserGroups")
        return drive.GetUserGroups(told);
    throw std::runtime_error("drives have no such operation");
}

void CallDrive(const QStringList& arguments)
{
    const qsizetype drive =
        QStringList{QStringLiteral("DROPBOX"), QStringLiteral("GOOGLE"), QStringLiteral("ONEDRIVE")}.indexOf(
            arguments.value(0));
    if (drive < 0 || arguments.size() < 2)
        throw std::runtime_error("usage: Cloud DROPBOX|GOOGLE|ONEDRIVE OPERATION [TEXT…]");
    Provider* provider = CloudDrives::Get(CloudDrives::DRIVE(drive));
    if (!provider)
        throw std::runtime_error("this drive has no key in the deployment");
    Memory().answer = {};
    const TaskHandle operation =
        ProgramRun::Instance->StartTask(OperationOf(*provider, arguments[1], arguments.mid(2)));
    if (arguments[1] != "Login" && arguments[1] != "Sync") // the script answers their dialogs
        Memory().operation = operation;
}

void ExportToLumora(const QStringList& arguments)
{
    if (arguments.size() != 5)
        throw std::runtime_error("usage: ExportToLumora NAME JSON FOLDER ID PREFIX");
    if (!StoredTeamsManager::ExportToLumora(arguments[0], arguments[1], arguments[2], arguments[3], arguments[4]))
        throw std::runtime_error("not all of it could be written");
}

} // namespace

void CloudScript::Register()
{
    Script::Register(QStringLiteral("ExportToLumora"), ExportToLumora);
    Script::Register(QStringLiteral("HandOver"),
                     [](const QStringList& arguments) { AndroidImportManager::HandOver(arguments.value(0)); });
    Script::Register(QStringLiteral("Cloud"), CallDrive);
    Script::RegisterBusy([] { return Memory().operation.IsRunning(); });
    Script::RegisterState(QStringLiteral("cloud"), [] { return Memory().answer; });
    Script::RegisterState(QStringLiteral("plan"), &DropboxDialog::State);
    Script::RegisterState(QStringLiteral("repository"), &LumoraProjectsDialog::State);
    Script::RegisterState(QStringLiteral("shares"), &RepositoryShareDialog::State);
    Script::RegisterState(QStringLiteral("tags"), &TaxonomiesDialog::State);
    Script::RegisterBusy(&LumoraProjectsDialog::IsLoading);
}
