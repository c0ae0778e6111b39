#include "clouds/CloudDrives.h"

#include "clouds/dropbox/DropboxManager.h"
#include "clouds/google/GDriveManager.h"
#include "clouds/onedrive/OneDriveManager.h"
#include "shell/Deployment.h"

#include <array>

namespace {

QString Setting(CloudDrives::DRIVE drive, const char* name)
{
    static constexpr const char* SETTINGS[] = {"dropbox", "google", "onedrive"};
    return Deployment::Text(QByteArray("/clouds/").append(SETTINGS[drive]).append('/').append(name).constData());
}

std::unique_ptr<SyncManagerProvider> Made(CloudDrives::DRIVE drive)
{
    switch (drive) {
    case CloudDrives::DROPBOX:
        return std::make_unique<DropboxManager>();
    case CloudDrives::GOOGLE:
        return std::make_unique<GDriveManager>();
    case CloudDrives::ONEDRIVE:
        return std::make_unique<OneDriveManager>();
    }
    return nullptr;
}

} // namespace

std::unique_ptr<SyncManagerProvider>& CloudDrives::Kept(DRIVE drive)
{
    static std::array<std::unique_ptr<SyncManagerProvider>, 3> kept;
    return kept.at(drive);
}

bool CloudDrives::IsOffered(DRIVE drive)
{
    return !Setting(drive, "key").isEmpty();
}

QString CloudDrives::Site(DRIVE drive)
{
    return Setting(drive, "site");
}

SyncManagerProvider* CloudDrives::Get(DRIVE drive)
{
    std::unique_ptr<SyncManagerProvider>& provider = Kept(drive);
    if (!provider && IsOffered(drive)) {
        provider = Made(drive);
        provider->SetVerboseMode(false); // requests hold names and addresses
    }
    return provider.get();
}

void CloudDrives::Set(DRIVE drive, std::unique_ptr<SyncManagerProvider> provider)
{
    Kept(drive) = std::move(provider);
}

void CloudDrives::Release()
{
    for (const DRIVE drive : {DROPBOX, GOOGLE, ONEDRIVE})
        Kept(drive).reset();
}
