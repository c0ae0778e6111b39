#include "repository/RepositoryManager.h"

#include "engine/FileTurn.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "files/ProjectFolders.h"
#include "project/Takeover.h"
#include "repository/CloudRepositoryInstance.h"
#include "repository/LumoSettings.h"
#include "shell/CryptUtils.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "videos/VideoAnalysis.h"

#include <QDir>

#include <algorithm>

namespace {

constexpr CloudDrives::DRIVE DRIVES[] = {CloudDrives::GOOGLE, CloudDrives::ONEDRIVE, CloudDrives::DROPBOX};

QString FilePath()
{
    return FileManagerSettings::GetRepositoriesFolder() + QStringLiteral("profiles.reps");
}

/// As all windows have left it. Null: there is none, or it is damaged.
Json ReadList()
{
    return ReadJson(CryptUtils::ReadJsonLocal(FilePath(), true).value_or(QString()).toUtf8()).value_or(Json());
}

/// Copies of others' projects that have changes of one's own: nobody would find them once the repository is gone.
void MoveUnsentCopies(const RepositoryInstance& repository)
{
    for (const auto& [from, id] : repository.UnsentCopies()) {
        const QString to = Storage::FreePath(Storage::Join(ProjectFolders::Root(), ProjectFolders::ListedName(from)));
        if (!QFile::rename(from, to))
            continue;
        VideoAnalysis::ProjectIsMoved(from, to);
        Takeover::Follow(from, to);
    }
}

} // namespace

RepositoryManager& RepositoryManager::Instance()
{
    static RepositoryManager s_Instance;
    return s_Instance;
}

bool RepositoryManager::IsAvailable()
{
    const auto isOffered = [](CloudDrives::DRIVE drive) { return CloudDrives::IsOffered(drive); };
    return !Deployment::Text("/maker/web").isEmpty() || LumoSettings::IsAvailable() ||
           std::ranges::any_of(DRIVES, isOffered);
}

RepositoryManager::RepositoryManager()
{
    Load();
    for (const CloudDrives::DRIVE drive : DRIVES)
        if (CloudDrives::IsOffered(drive) && CloudDrives::Get(drive))
            m_AvailableCloudRepositories.push_back(std::make_shared<CloudRepositoryInstance>(drive));
}

void RepositoryManager::Load()
{
    const std::optional<QString> text = CryptUtils::ReadJsonLocal(FilePath(), true);
    if (!text)
        return;
    const std::optional<Json> list = ReadJson(text->toUtf8());
    if (!list || !list->is_array()) {
        LogUtils::Log(QStringLiteral("RepositoryManager: Invalid Json"), false);
        Storage::KeepUnreadable(FilePath());
        return;
    }
    for (const Json& entry : *list) {
        auto repository = std::make_shared<RepositoryInstance>();
        if (JsonRecord::Read(entry, *repository) && repository->IsUsable())
            m_AvailableRestRepositories.push_back(std::move(repository));
    }
    m_Shared.Begin(List());
}

Json RepositoryManager::List() const
{
    Json list = Json::array();
    for (const std::shared_ptr<RepositoryInstance>& repository : m_AvailableRestRepositories)
        list.push_back(JsonRecord::Write(*repository));
    return list;
}

void RepositoryManager::Save()
{
    const FileTurn turn;
    const Json file = ReadList();
    const Json own = List();
    if ((file.is_array() || Storage::KeepUnreadable(FilePath())) &&
        CryptUtils::WriteJsonLocal(FilePath(), QString::fromUtf8(WriteJson(m_Shared.Merge(own, file))), true))
        m_Shared.Begin(own);
    else
        LogUtils::Log(QStringLiteral("Failed to save reps settings"), false);
    Changed();
}

// ---- The list

std::shared_ptr<RepositoryInstance> RepositoryManager::GetRepositoryFromId(const QString& id) const
{
    for (const std::shared_ptr<RepositoryInstance>& repository : m_AvailableRestRepositories)
        if (repository->uniqueId.compare(id, Qt::CaseInsensitive) == 0)
            return repository;
    return nullptr;
}

RepositoryManager::Providers RepositoryManager::GetAllRepositoryProviders() const
{
    Providers providers(LumoSettings::profilesContainer.profiles.begin(),
                        LumoSettings::profilesContainer.profiles.end());
    providers.insert(providers.end(), m_AvailableCloudRepositories.begin(), m_AvailableCloudRepositories.end());
    providers.insert(providers.end(), m_AvailableRestRepositories.begin(), m_AvailableRestRepositories.end());
    return providers;
}

RepositoryManager::Providers RepositoryManager::GetUploadPostProviders() const
{
    Providers providers = GetAllRepositoryProviders();
    std::erase_if(providers, [](const Provider& provider) {
        return !(provider->GetProviderServices() & IRepositoryProvider::PROJECT_SYNC);
    });
    return providers;
}

RepositoryManager::Provider RepositoryManager::GetDrive(CloudDrives::DRIVE drive) const
{
    const auto found = std::ranges::find(m_AvailableCloudRepositories, drive, &CloudRepositoryInstance::Drive);
    return found == m_AvailableCloudRepositories.end() ? nullptr : *found;
}

bool RepositoryManager::IsAbandoned(const QString& path)
{
    const QString folder = QDir::cleanPath(FileManagerSettings::GetRepositoriesFolder()) + QLatin1Char('/');
    const QString file = QDir::cleanPath(path);
    if (!file.startsWith(folder))
        return false;
    const QString id = file.mid(folder.size()).section(QLatin1Char('/'), 0, 0);
    const auto isIts = [&id](const auto& repository) { return repository->GetUniqueId() == id; };
    const Json list = ReadList();
    return list.is_array() && std::ranges::none_of(Instance().m_AvailableCloudRepositories, isIts) &&
           std::ranges::none_of(list,
                                [&id](const Json& entry) { return JsonMember(entry, "uniqueId", QString()) == id; });
}

bool RepositoryManager::AddRepository(const std::shared_ptr<RepositoryInstance>& repository, bool save, bool asFirst)
{
    // What another installation knew of the server does not count here.
    repository->serverPublicKey.clear();
    repository->localFileSyncRootPath.clear();
    if (!repository->IsUsable() || RepositoryExists(repository->uniqueId))
        return false;
    // Its tokens go to no other server of this id.
    const Json file = ReadList();
    const auto isIt = [&repository](const Json& entry) {
        return JsonMember(entry, "uniqueId", QString()) == repository->uniqueId &&
               JsonMember(entry, "host", QString()) == repository->host;
    };
    if (!file.is_array() || std::ranges::none_of(file, isIt))
        repository->Record().SignOut();
    m_AvailableRestRepositories.insert(
        asFirst ? m_AvailableRestRepositories.begin() : m_AvailableRestRepositories.end(), repository);
    if (save)
        Save();
    return true;
}

Task RepositoryManager::SignOut(Provider provider)
{
    if (provider->FollowSignIn()) // whom another window has let in stays
        co_return;
    co_await provider->RemoveShared();
    co_await provider->LogOut();
}

Task RepositoryManager::RemoveRepository(Provider provider)
{
    if (const auto profile = std::dynamic_pointer_cast<LumoProfile>(provider))
        co_return LumoSettings::RemoveProfile(profile);
    const auto found = std::ranges::find(m_AvailableRestRepositories, provider);
    if (found == m_AvailableRestRepositories.end())
        co_return;
    const std::shared_ptr<RepositoryInstance> repository = *found;
    MoveUnsentCopies(*repository);
    m_AvailableRestRepositories.erase(found); // from now on nobody finds what is still there
    Save();
    repository->FollowSignIn();
    ProgramRun::Instance->StartTask(SignOut(repository));
    if (repository->UnsentCopies().empty()) // those that could not be moved stay
        Storage::DeleteTree(QDir::cleanPath(repository->GetInternalDataLocalPath()));
}

// ---- The maker's list

Task RepositoryManager::UpdatePredefinedRepostiories()
{
    const QString sport = QString::number(int(Sports::m_CurrentSport));
    const QString key = QStringLiteral("REP_PRE_DEFINED_VERSION_") + sport;
    const QString store = Deployment::Text("/maker/store");
    const int remote = RemoteSettingsWrapper::GetInt(key, 0);
    if (remote == lastPreVersionVerified || store.isEmpty())
        co_return;
    lastPreVersionVerified = remote;
    if (Preferences::Int(key) >= remote)
        co_return;

    WebRequest request(QStringLiteral("%1/reps/predefined_%2.json").arg(store, sport));
    request.Send();
    co_await request.Done();
    const std::optional<Json> predefined =
        request.IsOk() ? ReadJson(CryptUtils::ReadCrypto(request.Answer(), true).toUtf8()) : std::nullopt;
    if (!predefined || !predefined->is_object())
        co_return;
    Instance().Apply(*predefined);
    Preferences::SetInt(key, JsonMember(*predefined, "version", remote));
}

void RepositoryManager::Apply(const Json& predefined)
{
    const auto entries = predefined.find("preDefinedRepositories");
    if (entries == predefined.end() || !entries->is_array())
        return;
    bool isChanged = false;
    for (const Json& entry : *entries) {
        auto repository = std::make_shared<RepositoryInstance>();
        if (!JsonRecord::Read(entry, *repository))
            continue;
        if (const auto known = GetRepositoryFromId(repository->uniqueId))
            isChanged |= repository->IsUsable() && known->UpdateRepositoryConfig(*repository);
        else
            isChanged |= AddRepository(repository, false, true);
    }
    if (const auto ids = predefined.find("remove"); ids != predefined.end() && ids->is_array())
        for (const Json& id : *ids)
            if (const auto gone = id.is_string() ? GetRepositoryFromId(id) : nullptr) {
                MoveUnsentCopies(*gone);
                std::erase(m_AvailableRestRepositories, gone);
                isChanged = true;
            }
    if (isChanged)
        Save();
}
