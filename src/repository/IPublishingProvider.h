#pragma once

#include "engine/Task.h"
#include "repository/PublishingRecords.h"
#include "repository/RepositoryResults.h"

#include <functional>

/// Takes boards for the web, as a session: begin, add each page and what belongs to it, add what belongs to all,
/// commit. Nobody sees any of it before that.
class IPublishingProvider
{
public:
    using Progress = std::function<void(float progress)>; ///< 0..1, or none
    struct Begun
    {
        PUBLISH_RESULT result = PUBLISH_RESULT::UNKNOWN_ERROR;
        QString id = {};
    };
    struct Committed
    {
        PUBLISH_RESULT result = PUBLISH_RESULT::UNKNOWN_ERROR;
        qint64 publishingId = -1;
        QString url = {};
    };

    virtual ~IPublishingProvider() = default;
    virtual TaskOf<Begun> PublishingBegin(BeginRequest request) = 0;
    virtual TaskOf<Begun> PublishingAddPage(QString sessionId, PublishingPageDefinition page) = 0;
    virtual TaskOf<PUBLISH_RESULT> PublishingPageAttachFile(QString pageSessionId, QString path,
                                                            AttachFileMultipartParameters parameters,
                                                            Progress progress) = 0;
    virtual TaskOf<PUBLISH_RESULT> PublishingAttachFile(QString sessionId, QString path,
                                                        AttachFileMultipartParameters parameters,
                                                        Progress progress) = 0;
    virtual TaskOf<Committed> PublishingCommit(QString sessionId) = 0;
};
