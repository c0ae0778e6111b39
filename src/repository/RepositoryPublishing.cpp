// What a repository server does with boards that are published there.

#include "repository/RepositoryInstance.h"

using PublishResult = PUBLISH_RESULT;

namespace {

/// A session or a page without an id can't be gone on with.
PublishResult ResultOf(const InterfaceModels::ResponseStatus& status, const QString& id)
{
    return status.IsOk() && id.isEmpty() ? PublishResult::REMOTE_ERROR
                                         : ErrorExtensionMethods::ToPublishOperationResult(status);
}

} // namespace

Task RepositoryInstance::PublishingBegin(BeginRequest request, IdFinished callback)
{
    HTTPImpl::Reply<HTTPImpl::PostPublishingsBegin200> reply;
    co_await m_Server.PostPublishingsBegin(std::move(request), &reply);
    const QString id = reply.record ? reply.record->publishing_upload_session_id : QString();
    Report(callback, ResultOf(reply.status, id), id);
}

Task RepositoryInstance::PublishingAddPage(QString sessionId, PublishingPageDefinition page, IdFinished callback)
{
    HTTPImpl::Reply<HTTPImpl::PostPublishingsPage200> reply;
    co_await m_Server.PostPublishingsPage(sessionId, std::move(page), &reply);
    QString id;
    if (reply.record)
        id = reply.record->board_upload_session_id.isEmpty() ? reply.record->page_upload_session_id
                                                             : reply.record->board_upload_session_id;
    Report(callback, ResultOf(reply.status, id), id);
}

Task RepositoryInstance::PublishingPageAttachFile(QString pageSessionId, QString path,
                                                  AttachFileMultipartParameters parameters, Progress progress,
                                                  IPublishingProvider::Finished callback)
{
    InterfaceModels::ResponseStatus status;
    co_await m_Server.PostPublishingsPageAttachFile(pageSessionId, path, std::move(parameters), progress, &status);
    Report(callback, ErrorExtensionMethods::ToPublishOperationResult(status));
}

Task RepositoryInstance::PublishingAttachFile(QString sessionId, QString path, AttachFileMultipartParameters parameters,
                                              Progress progress, IPublishingProvider::Finished callback)
{
    InterfaceModels::ResponseStatus status;
    co_await m_Server.PostPublishingsAttachFile(sessionId, path, std::move(parameters), progress, &status);
    Report(callback, ErrorExtensionMethods::ToPublishOperationResult(status));
}

Task RepositoryInstance::PublishingCommit(QString sessionId, CommitFinished callback)
{
    HTTPImpl::Reply<HTTPImpl::PostPublishingsCommit200> reply;
    co_await m_Server.PostPublishingsCommit(sessionId, &reply);
    Report(callback, ErrorExtensionMethods::ToPublishOperationResult(reply.status),
           reply.record ? reply.record->publishing_id : qint64(-1),
           reply.record ? reply.record->published_url : QString());
}
