#pragma once

#include <QString>

#include <memory>

class SyncManagerProvider;

/// The cloud drives that this program can be used with: those that the deployment has a key for.
class CloudDrives
{
public:
    enum DRIVE
    {
        DROPBOX = 0,
        GOOGLE = 1,
        ONEDRIVE = 2
    };
    static bool IsOffered(DRIVE drive);
    static QString Site(DRIVE drive); ///< where one looks at it in a browser

    /// Made at first use, and kept; none for a drive that is not offered.
    static SyncManagerProvider* Get(DRIVE drive);
    static void Set(DRIVE drive, std::unique_ptr<SyncManagerProvider> provider);
    static void Release();

private:
    static std::unique_ptr<SyncManagerProvider>& Kept(DRIVE drive);
};
