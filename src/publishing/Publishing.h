#pragma once

#include "publishing/BoardRecords.h"
#include "repository/RepositoryResults.h"

#include <functional>
#include <memory>
#include <optional>

class Picture;
class RepositoryInstance;
class SyncEntry;

/// How a publishing on a repository server went, and how far it came.
struct PublishReturn
{
    enum class PUBLISH_STEP
    {
        NONE = 0,
        UPLOAD_PROJECT = 1,
        BEGIN = 2,
        STATIC_PAGE = 3,
        ANIM_PAGE = 4,
        ATTACH_FILE = 5,
        COMMIT = 6
    };
    PUBLISH_RESULT result = PUBLISH_RESULT::SUCCESS;
    PUBLISH_STEP step = PUBLISH_STEP::NONE;
    qint64 publishingReturnId = -1;
    QString publishingReturnUrl;
    std::shared_ptr<Picture> thumbTexture;
};

/// Puts the boards of the open project where others can see them.
namespace Publishing {

/// None: the user has cancelled it.
using Finished = std::function<void(const std::optional<PublishReturn>& result)>;

/// A page for each board that has something on it, in place of those that were published of the project before. The
/// server has the project file as it was last saved, too: it is sent where `entry` says that it is not there.
void PublishOnServer(std::shared_ptr<RepositoryInstance> server, std::shared_ptr<SyncEntry> entry, Post post,
                     Finished finished);

/// Files of each board that has something on it, and the project itself if it is wanted. Says how it went.
void PublishOnOnlineService(std::shared_ptr<LumoProfile> profile, Post post, bool attachProject);

} // namespace Publishing
