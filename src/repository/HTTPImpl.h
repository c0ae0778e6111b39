#pragma once

#include "engine/JsonRecord.h"
#include "engine/Task.h"
#include "engine/WebRequest.h"
#include "repository/IRepositoryProvider.h"
#include "repository/PublishingRecords.h"
#include "shell/AccountRecord.h"

#include <optional>
#include <vector>

class RepositoryInstance;

/// Speaks with one repository server: an operation for each thing that it can be asked. Only status 200 is success. An
/// access token that has run out is renewed on the way, and the request repeated.
class HTTPImpl
{
public:
    using ResponseStatus = InterfaceModels::ResponseStatus;
    using Progress = ISyncProvider::Progress;

    template <class Record>
    struct Reply
    {
        ResponseStatus status;
        std::optional<Record> record; ///< none unless the server sent one with its OK
    };

    explicit HTTPImpl(RepositoryInstance& repository) : m_Repository(repository) {}

    // ---- Users
    struct LoginResponse : UserDefinition
    {
        QString accessToken;
        QString refreshToken;

        void Members(auto& member)
        {
            UserDefinition::Members(member);
            member("accessToken", accessToken);
            member("refreshToken", refreshToken);
        }
    };
    struct Group
    {
        qint64 id = 0;
        QString name;
        int role = 0; ///< 2: administers it
        bool is_owner = false;

        void Members(auto& member)
        {
            member("id", id);
            member("name", name);
            member("role", role);
            member("is_owner", is_owner);
        }
    };
    TaskOf<Reply<LoginResponse>> LoginUser(QString email, QString password);
    Task Logout(AccountRecord::Tokens tokens); ///< whose they were has signed out here already
    TaskOf<ResponseStatus> ForgotPassword(QString email);
    /// Sends a text that only the right server can read, and tells what it read.
    TaskOf<Reply<QString>> SessionPingSecurityValidation(QString randomTextData, QString publicKeyXML);
    TaskOf<Reply<UserDefinition>> GetUser(qint64 userId);
    TaskOf<Reply<std::vector<UserDefinition>>> GetSearchUsers(QString email);
    TaskOf<Reply<std::vector<Group>>> GetUserGroups(qint64 userId);
    TaskOf<Reply<std::vector<FilterDefinition>>> GetAllFilters(QString sport, QString langCode);

    // ---- Projects and teams
    struct GetProjects200
    {
        int current_page = -1;
        int last_page = -1;
        std::optional<std::vector<ProjectDefinition>> projects;

        void Members(auto& member)
        {
            member("current_page", current_page);
            member("last_page", last_page);
            member("projects", projects);
        }
    };
    struct PostProjects200
    {
        qint64 project_id = -1;
        QString synchronised_at;

        void Members(auto& member)
        {
            member("project_id", project_id);
            member("synchronised_at", synchronised_at);
        }
    };
    struct PutProjects200
    {
        QString synchronised_at;
        QString shared_public_url;

        void Members(auto& member)
        {
            member("synchronised_at", synchronised_at);
            member("shared_public_url", shared_public_url);
        }
    };
    struct PostProjectMultipartParameters
    {
        std::optional<std::vector<int>> filter_id;
        AttachedFileInfoDefinition attached_file_info;
        QString fullPath;
        std::optional<std::vector<ShareDefinition>> share_info;

        void Members(auto& member)
        {
            member("filter_id", filter_id);
            member("attached_file_info", attached_file_info);
            member("fullPath", fullPath);
            member("share_info", share_info);
        }
    };
    /// One page, from 1, or with a `project_id` that project alone.
    TaskOf<Reply<GetProjects200>> GetProjects(int page, int itemsPerPage, qint64 projectId,
                                              ISyncProvider::Scopes scopes, QString mimeType);
    /// A new one without a `project_id` (-1).
    TaskOf<Reply<PostProjects200>> PostProjects(qint64 projectId, QString attachedFilePath,
                                                const PostProjectMultipartParameters& parameters, Progress progress);
    TaskOf<Reply<PutProjects200>> UpdateProjectShare(qint64 projectId, std::vector<ShareDefinition> share);
    // To a file of one's own, which is to be looked at before it takes the place of a project.
    TaskOf<ResponseStatus> DownloadProjectFile(QString url, QString path, Progress progress);
    TaskOf<ResponseStatus> DownloadProjectFile(qint64 projectId, QString path, Progress progress);
    TaskOf<ResponseStatus> DeleteProject(qint64 projectId);

    // ---- Publishing: begin, then each page with its files, then the files of all, then commit
    struct PostPublishingsBegin200
    {
        QString publishing_upload_session_id;

        void Members(auto& member) { member("publishing_upload_session_id", publishing_upload_session_id); }
    };
    struct PostPublishingsPage200
    {
        QString board_upload_session_id;
        QString page_upload_session_id;

        void Members(auto& member)
        {
            member("board_upload_session_id", board_upload_session_id);
            member("page_upload_session_id", page_upload_session_id);
        }
    };
    struct PostPublishingsCommit200
    {
        qint64 publishing_id = -1;
        QString published_url;

        void Members(auto& member)
        {
            member("publishing_id", publishing_id);
            member("published_url", published_url);
        }
    };
    TaskOf<Reply<PostPublishingsBegin200>> PostPublishingsBegin(BeginRequest parameters);
    TaskOf<Reply<PostPublishingsPage200>> PostPublishingsPage(QString sessionId, PublishingPageDefinition pageData);
    TaskOf<ResponseStatus> PostPublishingsPageAttachFile(QString pageSessionId, QString path,
                                                         AttachFileMultipartParameters parameters, Progress progress);
    TaskOf<ResponseStatus> PostPublishingsAttachFile(QString sessionId, QString path,
                                                     AttachFileMultipartParameters parameters, Progress progress);
    TaskOf<Reply<PostPublishingsCommit200>> PostPublishingsCommit(QString sessionId);

private:
    struct Call
    {
        QByteArray method = "GET";
        QString endPoint = {}; ///< "/projects"; a whole address is taken as it is
        WebRequest::Fields query = {};
        std::optional<Json> body = {};
        std::vector<WebRequest::Part> parts = {};
        QString saveTo = {};
        Progress progress = {};
        bool isAuthorized = true;
        QString token = {};     ///< in place of the account's
        bool isRepeated = true; ///< with a new token, when the old one has run out
        bool isSecret = false;  ///< nothing of it or of its answer reaches the log
    };
    struct Answer
    {
        ResponseStatus status;
        QByteArray bytes;
    };
    TaskOf<Answer> Run(Call call);
    TaskOf<Answer> RunOnce(const Call& call);
    TaskOf<ResponseStatus> Attach(QString endPoint, QString path, AttachFileMultipartParameters parameters,
                                  Progress progress);
    TaskOf<AccountRecord::Reply> RefreshToken(QString token, std::shared_ptr<ResponseStatus> status);
    template <class Record>
    TaskOf<Reply<Record>> Ask(Call call);
    TaskOf<ResponseStatus> Tell(Call call); ///< where no more than that is of interest
    QString AddressOf(const Call& call) const;

    RepositoryInstance& m_Repository;
};
