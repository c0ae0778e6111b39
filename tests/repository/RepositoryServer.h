#pragma once

#include "engine/Json.h"
#include "engine/Storage.h"
#include "engine/UtcText.h"
#include "shell/Deployment.h"
#include "support/WebListener.h"

#include <QTemporaryDir>
#include <QUrl>
#include <QUrlQuery>

#include <map>
#include <memory>
#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <optional>
#include <set>

/// A club's repository server and, beside it, the maker's web site that vouches for it. Keeps projects and teams of
/// several users and what they publish, proves itself with its key, lets tokens run out, and refuses whatever real
/// servers do not know.
class RepositoryServer : public WebListener
{
public:
    struct User
    {
        qint64 id = 0;
        QString email;
        QString password;
        QString name;
        int accessLevel = 2;
    };
    struct Project
    {
        qint64 owner = 0;
        QString path;
        QString mimeType;
        QString changed; ///< as it was sent
        QByteArray content;
        Json shares = Json::array();
        std::set<qint64> tags = {};
    };
    struct File
    {
        QString name;
        QString type; ///< "image2D"
        QByteArray content;
    };
    struct Page
    {
        Json data;
        std::vector<File> files;
    };
    /// While it is a session, no one sees it.
    struct Publishing
    {
        qint64 owner = 0;
        Json begin; ///< what it began with
        std::vector<Page> pages;
        std::vector<File> files; ///< that belong to all of it
    };

    std::vector<User> users{{1, "ana@club.example", "secret1", "Ana", 3}, {2, "rui@club.example", "secret2", "Rui", 2}};
    std::map<qint64, Project> projects;
    std::map<qint64, Publishing> publishings;
    std::map<QString, Publishing> sessions; ///< begun, but not committed
    Json groups = Json::array();            ///< everyone is in them
    Json filters = Json::array();           ///< the tags that projects can carry
    std::set<QByteArray> accessTokens;      ///< clear them to let them run out
    std::set<QByteArray> refreshTokens;
    QString store = ""; ///< of the maker, where he keeps his lists
    int pageSizeLimit = 5;
    std::optional<int> signature; ///< lists tell where files lie, in addresses that have it
    /// Answers in the server's place, when it gives something.
    std::function<std::optional<QByteArray>(const Request&)> trouble = [](const Request&) { return std::nullopt; };

    RepositoryServer() : m_Key(EVP_RSA_gen(1024), EVP_PKEY_free)
    {
        answer = [this](const Request& request) {
            const std::optional<QByteArray> other = trouble(request);
            return other ? *other : Reply(request);
        };
    }

    /// What one adds it by.
    QByteArray Profile(const QString& id = QStringLiteral("club"), const QString& name = QStringLiteral("Club")) const
    {
        return WriteJson({{"configVersion", 1},
                          {"authentication_method", 2},
                          {"availableServices", 15},
                          {"uniqueId", id},
                          {"host", Address(QString())},
                          {"short_name", name},
                          {"verbose", false},
                          {"base_path", "/api/v1/"},
                          {"support_site", Address("/site")}});
    }
    /// Deployment settings by which the maker vouches for it.
    QString Settings() const
    {
        Json settings = Deployment::Values();
        settings["maker"] = {{"web", Address(QString())}, {"store", store}};
        const QString path = m_Folder.filePath("deployment.json");
        Storage::Write(path, WriteJson(settings));
        return path;
    }
    qint64 Add(qint64 owner, const QString& path, const QByteArray& content, const QDateTime& changed,
               const Json& shares = Json::array())
    {
        const QString type = path.endsWith(QLatin1String(".teams")) ? "veldrin/teams" : "veldrin/pej2";
        projects[++m_LastId] = {owner, path, type, UtcText::From(changed), content, shares};
        return m_LastId;
    }
    const Project* Find(const QString& path) const
    {
        for (const auto& [id, project] : projects)
            if (project.path == path)
                return &project;
        return nullptr;
    }
    int Count(const QByteArray& method, const QByteArray& start) const
    {
        return int(std::ranges::count_if(requests, [&](const Request& request) {
            return request.method == method && request.target.startsWith(start);
        }));
    }

    static QByteArray Ok(const Json& json) { return Answer("200 OK", WriteJson(json)); }
    static QByteArray Refuse(const QByteArray& status, const QByteArray& why = "no")
    {
        return Answer(status, "{\"errors\":[{\"message\":\"" + why + "\",\"code\":\"" + why + "\"}]}");
    }

private:
    using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

    QByteArray KeyNumber(const char* name) const
    {
        BIGNUM* number = nullptr;
        EVP_PKEY_get_bn_param(m_Key.get(), name, &number);
        QByteArray bytes(BN_num_bytes(number), '\0');
        BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
        BN_free(number);
        return bytes.toBase64();
    }
    QString Decrypt(const QByteArray& secret) const
    {
        const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(
            EVP_PKEY_CTX_new(m_Key.get(), nullptr), EVP_PKEY_CTX_free);
        QByteArray text(256, '\0');
        size_t length = size_t(text.size());
        if (EVP_PKEY_decrypt_init(context.get()) <= 0 ||
            EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0 ||
            EVP_PKEY_decrypt(context.get(), reinterpret_cast<unsigned char*>(text.data()), &length,
                             reinterpret_cast<const unsigned char*>(secret.constData()), size_t(secret.size())) <= 0)
            return {};
        return QString::fromUtf8(text.left(qsizetype(length)));
    }

    Json Tokens(const User& user)
    {
        const QByteArray number = QByteArray::number(++m_LastToken) + ' ' + QByteArray::number(user.id);
        accessTokens.insert("a" + number);
        refreshTokens.insert("r" + number);
        return {{"accessToken", QString::fromLatin1("a" + number)},
                {"refreshToken", QString::fromLatin1("r" + number)}};
    }
    static Json Describe(const User& user)
    {
        return {{"id", user.id},
                {"name", user.name},
                {"email", user.email},
                {"status", 3},
                {"access_level", user.accessLevel}};
    }
    const User* UserOf(const Request& request) const
    {
        const qsizetype start = request.head.indexOf("Authorization: Bearer ");
        if (start < 0)
            return nullptr;
        const QByteArray token = request.head.mid(start + 22, request.head.indexOf('\n', start) - start - 22);
        return accessTokens.contains(token) ? UserWith(token.split(' ').last()) : nullptr;
    }
    const User* UserWith(const QByteArray& id) const
    {
        const auto found = std::ranges::find(users, id.toLongLong(), &User::id);
        return found == users.end() ? nullptr : &*found;
    }

    /// 0: none; 1: to read; 2: to change.
    static int Right(const Project& project, const User* user)
    {
        if (user && project.owner == user->id)
            return 2;
        int right = 0;
        for (const Json& share : project.shares) {
            const int type = JsonMember(share, "type", 0);
            const Json access = share.value("access_info", Json::object());
            if (type == 4 || (type == 3 && user) ||
                (type == 1 && user && JsonMember(access, "id", qint64(0)) == user->id))
                right = std::max(right, JsonMember(access, "permission", 1));
        }
        return right;
    }
    Json PublicLink(const Project& project) const
    {
        const auto isLink = [](const Json& share) { return JsonMember(share, "type", 0) >= 5; };
        return std::ranges::any_of(project.shares, isLink) ? Json(Address("/shared/" + project.path)) : Json();
    }
    Json Describe(qint64 id, const Project& project, const User* user) const
    {
        const User* owner = UserWith(QByteArray::number(project.owner));
        Json publishing;
        for (const auto& [number, published] : publishings)
            if (const Json& source = published.begin["source_project"];
                JsonMember(source, "project_id", qint64(-1)) == id)
                publishing = {{"number_boards", published.pages.size()},
                              {"publishing_id", number},
                              {"title", published.begin["title"]},
                              {"publishing_url", Address(QStringLiteral("/published/%1").arg(number))},
                              {"source_project", source}};
        Json tags = Json::array();
        for (const Json& filter : filters)
            if (project.tags.contains(JsonMember(filter, "id", qint64(-1))))
                tags.push_back(filter);
        const QString file = signature ? Address(QStringLiteral("/files/%1?signature=%2").arg(id).arg(*signature)) : "";
        return {{"project_id", id},
                {"download_url", file},
                {"filters", tags},
                {"fullPath", project.path},
                {"mimetype", project.mimeType},
                {"size", project.content.size()},
                {"project_modified_at", project.changed},
                {"publishing", publishing},
                {"share_info", project.shares},
                {"shared_public_url", PublicLink(project)},
                {"owner", {{"id", QString::number(project.owner)}, {"name", owner ? owner->name : QString()}}},
                {"is_mine", user && user->id == project.owner}};
    }

    static bool IsWanted(const Project& project, const User* user, const QStringList& scopes)
    {
        if (scopes.isEmpty() || (user && user->id == project.owner))
            return scopes.isEmpty() || scopes.contains("0");
        return std::ranges::any_of(project.shares, [&](const Json& share) {
            return scopes.contains(QString::number(JsonMember(share, "type", 0)));
        });
    }
    QByteArray List(const QUrlQuery& query, const User* user) const
    {
        const QString id = query.queryItemValue("project_id");
        const QString scopes = query.queryItemValue("scope_types", QUrl::FullyDecoded);
        const QString type = query.queryItemValue("mimetype", QUrl::FullyDecoded);
        std::vector<Json> all;
        for (const auto& [number, project] : projects)
            if (Right(project, user) > 0 && (id.isEmpty() || id.toLongLong() == number) &&
                (type.isEmpty() || type == project.mimeType) &&
                IsWanted(project, user, scopes.isEmpty() ? QStringList() : scopes.split(',')))
                all.push_back(Describe(number, project, user));
        const int size = std::clamp(query.queryItemValue("items_per_page").toInt(), 1, pageSizeLimit);
        const int page = std::max(query.queryItemValue("page").toInt(), 1);
        Json list = Json::array();
        for (size_t i = size_t(page - 1) * size_t(size); i < std::min(all.size(), size_t(page) * size_t(size)); ++i)
            list.push_back(all[i]);
        return Ok({{"total_items", all.size()},
                   {"items_per_page", size},
                   {"current_page", page},
                   {"last_page", std::max<size_t>((all.size() + size_t(size) - 1) / size_t(size), 1)},
                   {"projects", list}});
    }

    /// The parts of a form by their names; empty when it is none.
    static std::map<QByteArray, QByteArray> Parts(const Request& request)
    {
        const qsizetype start = request.head.indexOf("boundary=");
        if (start < 0)
            return {};
        const QByteArray boundary = "--" + request.head.mid(start + 9, request.head.indexOf('\n', start) - start - 9);
        std::map<QByteArray, QByteArray> parts;
        for (qsizetype at = request.body.indexOf(boundary), next; at >= 0; at = next) {
            next = request.body.indexOf(boundary, at + boundary.size());
            const QByteArray part = request.body.mid(at + boundary.size() + 2, next - at - boundary.size() - 4);
            const qsizetype name = part.indexOf("name=\"");
            const qsizetype head = part.indexOf("\r\n\r\n");
            if (next >= 0 && name >= 0 && head > name)
                parts[part.mid(name + 6, part.indexOf('"', name + 6) - name - 6)] = part.mid(head + 4);
        }
        return parts;
    }
    QByteArray Take(qint64 id, const Request& request, const User& user)
    {
        std::map<QByteArray, QByteArray> parts = Parts(request);
        const Json parameters = ReadJson(parts["parameters"]).value_or(Json());
        const Json file = parameters.is_object() ? parameters.value("attached_file_info", Json()) : Json();
        const QString changed = JsonMember(file, "modified_at", QString());
        if (parts["attached_file"].isEmpty() || !UtcText::Read(changed).isValid() ||
            JsonMember(file, "size", qint64(-1)) != parts["attached_file"].size())
            return Refuse("400 Bad Request", "incomplete");
        if (id < 0) {
            const QString path = JsonMember(parameters, "fullPath", QString());
            if (path.isEmpty())
                return Refuse("400 Bad Request", "no path");
            id = ++m_LastId;
            projects[id] = {user.id, path, JsonMember(file, "mimetype", QString()), {}, {}};
        } else if (!projects.contains(id))
            return Refuse("404 Not Found");
        else if (Right(projects[id], &user) < 2)
            return Refuse("403 Forbidden");
        projects[id].content = parts["attached_file"];
        projects[id].changed = changed;
        if (const Json tags = parameters.value("filter_id", Json()); tags.is_array())
            projects[id].tags = tags.get<std::set<qint64>>();
        return Ok({{"project_id", id}, {"synchronised_at", changed}});
    }

    // ---- Publishing: begin, each page with its files, the files of all, commit. Nothing out of its turn.
    QByteArray Begin(const Json& body, const User& user)
    {
        const Json source = body.is_object() ? body.value("source_project", Json()) : Json();
        const auto project = projects.find(JsonMember(source, "project_id", qint64(-1)));
        if (project == projects.end())
            return Refuse("404 Not Found", "no project");
        if (Right(project->second, &user) < 2)
            return Refuse("403 Forbidden");
        if (JsonMember(source, "size", qint64(-1)) != project->second.content.size() ||
            JsonMember(source, "modified_at", QString()) != project->second.changed)
            return Refuse("409 Conflict", "another project");
        if (const qint64 before = JsonMember(body, "publishing_id", qint64(-1));
            before != -1 && !publishings.contains(before))
            return Refuse("404 Not Found", "nothing to renew");
        const QString id = QStringLiteral("s%1").arg(++m_LastId);
        sessions[id] = {user.id, body, {}, {}};
        return Ok({{"publishing_upload_session_id", id}});
    }
    static std::optional<File> FileOf(const Request& request)
    {
        std::map<QByteArray, QByteArray> parts = Parts(request);
        const Json parameters = ReadJson(parts["parameters"]).value_or(Json());
        const Json info = parameters.is_object() ? parameters.value("attached_file_info", Json()) : Json();
        const File file{JsonMember(info, "filename", QString()), JsonMember(info, "type", QString()),
                        parts["attached_file"]};
        const QString kind = JsonMember(info, "mimetype", QString());
        const bool isWhatItSays = kind == "image/jpeg"        ? file.content.startsWith("\xFF\xD8")
                                  : kind == "application/pdf" ? file.content.startsWith("%PDF")
                                  : kind == "video/mp4"       ? file.content.mid(4, 4) == "ftyp"
                                                              : false;
        if (!isWhatItSays || JsonMember(info, "size", qint64(-1)) != file.content.size() ||
            !UtcText::Read(JsonMember(info, "modified_at", QString())).isValid())
            return std::nullopt;
        return file;
    }
    QByteArray Publish(const QStringList& place, const Request& request, const Json& body, const User& user)
    {
        if (place.value(1) == "begin")
            return Begin(body, user);
        // A page goes by its session's id and its number.
        const auto session = sessions.find(place.last().section('.', 0, 0));
        if (place.size() != 3 || session == sessions.end())
            return Refuse("404 Not Found", "no session");
        Publishing& publishing = session->second;
        if (publishing.owner != user.id)
            return Refuse("403 Forbidden");
        if (place[1] == "board" && publishing.files.empty() && body.is_object()) {
            publishing.pages.push_back({body, {}});
            return Ok({{"board_upload_session_id", session->first + '.' + QString::number(publishing.pages.size())}});
        }
        if (place[1] == "attach-board-file-content" && publishing.files.empty() &&
            place.last().section('.', 1).toULongLong() == publishing.pages.size()) {
            const std::optional<File> file = FileOf(request);
            if (!file)
                return Refuse("400 Bad Request", "incomplete");
            publishing.pages.back().files.push_back(*file);
            return Answer("200 OK");
        }
        if (place[1] == "attach-file") {
            const std::optional<File> file = FileOf(request);
            if (!file)
                return Refuse("400 Bad Request", "incomplete");
            publishing.files.push_back(*file);
            return Answer("200 OK");
        }
        if (place[1] == "commit" && !publishing.files.empty() && publishing.files.back().type == "fullpdf") {
            qint64 id = JsonMember(publishing.begin, "publishing_id", qint64(-1));
            if (id < 0)
                id = ++m_LastId;
            publishings[id] = publishing;
            sessions.erase(session);
            return Ok({{"publishing_id", id}, {"published_url", Address(QStringLiteral("/published/%1").arg(id))}});
        }
        return Refuse("409 Conflict", "out of turn");
    }

    QByteArray Reply(const Request& request)
    {
        const QUrl address = QUrl::fromEncoded(request.target);
        const QString path = address.path();
        const Json body = ReadJson(request.body).value_or(Json());
        const bool isPost = request.method == "POST";

        if (path == "/profile.vdrep")
            return Answer("200 OK", Profile());

        // ---- The maker's web site
        if (path == "/utils/get_repository_info.php")
            return Answer("200 OK", "0,club");
        if (path == "/utils/validate_repository_key.php")
            return Answer("200 OK", "<RSAKeyValue><Modulus>" + KeyNumber(OSSL_PKEY_PARAM_RSA_N) +
                                        "</Modulus><Exponent>" + KeyNumber(OSSL_PKEY_PARAM_RSA_E) +
                                        "</Exponent></RSAKeyValue>");

        // ---- Files at addresses that are good for a while
        if (path.startsWith("/files/")) {
            const auto project = projects.find(path.section('/', -1).toLongLong());
            return project == projects.end() ? Refuse("404 Not Found") : Answer("200 OK", project->second.content);
        }

        // ---- The server itself
        if (!path.startsWith("/api/v1/"))
            return Refuse("404 Not Found");
        const QStringList place = path.mid(8).split('/');
        const QString last = place.last();
        if (place[0] == "users" && isPost) {
            if (last == "session-ping")
                return Ok(
                    {{"result", Decrypt(QByteArray::fromBase64(JsonMember(body, "data", QString()).toLatin1()))}});
            if (last == "forgot-password" || last == "logout")
                return Answer("200 OK");
            if (last == "login") {
                for (const User& user : users)
                    if (user.email == JsonMember(body, "email", QString()) &&
                        user.password == JsonMember(body, "password", QString())) {
                        Json reply = Describe(user);
                        reply.update(Tokens(user));
                        return Ok(reply);
                    }
                return Refuse("401 Unauthorized");
            }
            if (last == "refresh-token") {
                const QByteArray token = JsonMember(body, "refreshToken", QString()).toLatin1();
                if (refreshTokens.erase(token) == 0) // each is good for once
                    return Refuse("401 Unauthorized");
                return Ok(Tokens(*UserWith(token.split(' ').last())));
            }
        }

        const User* user = UserOf(request);
        if (!user && request.head.contains("Authorization:"))
            return Refuse("401 Unauthorized", "expired");
        if (place[0] == "projects" && request.method == "GET" && place.size() == 1)
            return List(QUrlQuery(address), user);
        if (place[0] == "projects" && last == "download-url") {
            const auto project = projects.find(place[1].toLongLong());
            if (project == projects.end())
                return Refuse("404 Not Found");
            return Right(project->second, user) > 0 ? Ok({{"url", Address("/files/" + place[1])}})
                                                    : Refuse("403 Forbidden");
        }
        if (!user)
            return Refuse("401 Unauthorized");
        if (place[0] == "users" && last == "groups")
            return Ok(groups);
        if (place[0] == "filters")
            return Ok(filters);
        if (place[0] == "users" && last == "search") {
            const QString email = QUrlQuery(address).queryItemValue("email", QUrl::FullyDecoded);
            for (const User& other : users)
                if (other.email == email)
                    return Ok(Json::array({Describe(other)}));
            return Ok(Json::array());
        }
        if (place[0] == "users" && place.size() == 2)
            return last.toLongLong() == user->id ? Ok(Describe(*user)) : Refuse("403 Forbidden");
        if (place[0] == "publishings" && isPost)
            return Publish(place, request, body, *user);
        if (place[0] == "projects") {
            const qint64 id = place.size() > 1 ? place[1].toLongLong() : -1;
            if (isPost)
                return Take(id, request, *user);
            if (!projects.contains(id))
                return Refuse("404 Not Found");
            if (projects[id].owner != user->id)
                return Refuse("403 Forbidden");
            if (request.method == "DELETE") {
                projects.erase(id);
                return Answer("200 OK");
            }
            if (request.method == "PUT" && body.is_object() && body.contains("share_info")) {
                projects[id].shares = body["share_info"];
                return Ok({{"synchronised_at", projects[id].changed}, {"shared_public_url", PublicLink(projects[id])}});
            }
        }
        return Refuse("404 Not Found");
    }

    QTemporaryDir m_Folder;
    Key m_Key;
    qint64 m_LastId = 0;
    int m_LastToken = 0;
};
