#pragma once

#include "engine/Task.h"
#include "repository/PublishingRecords.h"
#include "repository/RepositoryResults.h"

#include <functional>

/// Takes boards for the web, as a session: begin, add each page and what belongs to it, add what belongs to all,
/// commit. Nobody sees any of it before that. Every callback is called once.
class IPublishingProvider
{
public:
    using Progress = std::function<void(float progress)>; ///< 0..1, or none
    using Finished = std::function<void(PUBLISH_RESULT result)>;
    using IdFinished = std::function<void(PUBLISH_RESULT result, const QString& id)>;
    using CommitFinished = std::function<void(PUBLISH_RESULT result, qint64 publishingId, const QString& url)>;

    virtual ~IPublishingProvider() = default;
    virtual Task PublishingBegin(BeginRequest request, IdFinished callback) = 0;
    virtual Task PublishingAddPage(QString sessionId, PublishingPageDefinition page, IdFinished callback) = 0;
    virtual Task PublishingPageAttachFile(QString pageSessionId, QString path, AttachFileMultipartParameters parameters,
                                          Progress progress, Finished callback) = 0;
    virtual Task PublishingAttachFile(QString sessionId, QString path, AttachFileMultipartParameters parameters,
                                      Progress progress, Finished callback) = 0;
    virtual Task PublishingCommit(QString sessionId, CommitFinished callback) = 0;
};
