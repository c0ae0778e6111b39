// What a repository server does with boards that are published there.

#include "repository/RepositoryInstance.h"

using PublishResult = PUBLISH_RESULT;

namespace {

/// A session or a page without an id can't be gone on with.
IPublishingProvider::Begun BegunAs(const InterfaceModels::ResponseStatus& status, const QString& id)
{
    return {status.IsOk() && id.isEmpty() ? PublishResult::REMOTE_ERROR
                                          : ErrorExtensionMethods::ToPublishOperationResult(status),
            id};
}

} // namespace

TaskOf<IPublishingProvider::Begun> RepositoryInstance::PublishingBegin(BeginRequest request)
{
    const auto reply = co_await m_Server.PostPublishingsBegin(std::move(request));
    co_return BegunAs(reply.status, reply.record ? reply.record->publishing_upload_session_id : QString());
}

TaskOf<IPublishingProvider::Begun> RepositoryInstance::PublishingAddPage(QString sessionId,
                                                                         PublishingPageDefinition page)
{
    const auto reply = co_await m_Server.PostPublishingsPage(sessionId, std::move(page));
    QString id;
    if (reply.record)
        id = reply.record->board_upload_session_id.isEmpty() ? reply.record->page_upload_session_id
                                                             : reply.record->board_upload_session_id;
    co_return BegunAs(reply.status, id);
}

TaskOf<PublishResult> RepositoryInstance::PublishingPageAttachFile(QString pageSessionId, QString path,
                                                                   AttachFileMultipartParameters parameters,
                                                                   Progress progress)
{
    co_return ErrorExtensionMethods::ToPublishOperationResult(
        co_await m_Server.PostPublishingsPageAttachFile(pageSessionId, path, std::move(parameters), progress));
}

TaskOf<PublishResult> RepositoryInstance::PublishingAttachFile(QString sessionId, QString path,
                                                               AttachFileMultipartParameters parameters,
                                                               Progress progress)
{
    co_return ErrorExtensionMethods::ToPublishOperationResult(
        co_await m_Server.PostPublishingsAttachFile(sessionId, path, std::move(parameters), progress));
}

TaskOf<IPublishingProvider::Committed> RepositoryInstance::PublishingCommit(QString sessionId)
{
    const auto reply = co_await m_Server.PostPublishingsCommit(sessionId);
    Committed committed{ErrorExtensionMethods::ToPublishOperationResult(reply.status)};
    if (reply.record) {
        committed.publishingId = reply.record->publishing_id;
        committed.url = reply.record->published_url;
    }
    co_return committed;
}
