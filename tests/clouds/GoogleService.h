#pragma once

#include "clouds/DriveService.h"

#include <QRegularExpression>

/// Stands in for Google Drive: several files may have one name, and nothing is found by its path.
class GoogleService : public DriveService
{
public:
    static constexpr const char* FOLDER = "application/vnd.google-apps.folder";
    struct File
    {
        Json about; ///< as Google describes it, with "parents" and "trashed"
        QByteArray content;
        bool isMine = true;
    };
    std::map<QString, File> files;   ///< by id; later ones have greater ids
    std::vector<QByteArray> earlier; ///< versions that were replaced

    Json Settings() const
    {
        const std::string here = Address({}).toStdString();
        return {{"site", here}, {"login", here}, {"token", here},
                {"api", here},  {"key", KEY},    {"secret", "app-secret"}};
    }

    QString Put(const QString& name, const QString& parent, const QByteArray& content, const QDateTime& changed)
    {
        return Make({{"name", name}, {"parents", Json::array({parent})}, {"modifiedTime", TimeText(changed)}}, content);
    }
    QString PutFolder(const QString& name, const QString& parent)
    {
        return Make({{"name", name}, {"parents", Json::array({parent})}, {"mimeType", FOLDER}}, {});
    }
    void Replace(const QString& id, const QByteArray& content, const QDateTime& changed)
    {
        earlier.push_back(files[id].content);
        Change(files[id], {{"modifiedTime", TimeText(changed)}}, content);
    }
    /// Ids of what has this name, the oldest first.
    std::vector<QString> Find(const QString& name) const
    {
        std::vector<QString> found;
        for (const auto& [id, file] : files)
            if (JsonMember(file.about, "name", QString()) == name)
                found.push_back(id);
        return found;
    }

private:
    static QString TimeText(const QDateTime& time) { return time.toUTC().toString(Qt::ISODateWithMs); }
    static QByteArray Refuse(const QByteArray& status, const char* message)
    {
        return Answer(status, WriteJson({{"error", {{"code", status.left(3).toInt()}, {"message", message}}}}));
    }

    QString Make(Json about, const QByteArray& content)
    {
        const QString id = QStringLiteral("id-%1").arg(++m_Made, 4, 10, QLatin1Char('0'));
        about["id"] = id;
        if (!about.contains("parents"))
            about["parents"] = Json::array({"root"});
        files[id].about =
            Json{{"modifiedTime", TimeText(Now())}, {"trashed", false}, {"mimeType", "application/octet-stream"}};
        Change(files[id], about, content);
        return id;
    }
    static void Change(File& file, const Json& about, const QByteArray& content)
    {
        Describe(file, about);
        file.content = content;
        if (JsonMember(file.about, "mimeType", QString()) != FOLDER) {
            file.about["size"] = QString::number(content.size());
            file.about["md5Checksum"] =
                QString::fromLatin1(QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex());
        }
    }

    /// Properties stay unless they are named, and go when they are null.
    static void Describe(File& file, const Json& about)
    {
        for (const auto& [name, value] : about.items())
            if (name.ends_with("roperties"))
                file.about[name].merge_patch(value);
            else
                file.about[name] = value;
    }
    /// What lies in a folder goes with it.
    bool IsTrashed(const File& file) const
    {
        const auto folder = files.find(file.about.at("parents")[0].get<QString>());
        return JsonMember(file.about, "trashed", false) || (folder != files.end() && IsTrashed(folder->second));
    }
    bool IsFolder(const QString& id) const { return id == "root" || files.contains(id); }
    /// Why a description would not be taken; empty for a good one.
    QByteArray Objection(const Json& about) const
    {
        for (const char* kind : {"properties", "appProperties"}) {
            const Json properties = about.value(kind, Json::object());
            for (const auto& [name, value] : properties.items())
                if (name.size() + (value.is_string() ? value.get<std::string>().size() : 0) > 124)
                    return Refuse("403 Forbidden", "The maximum size of a property is 124 bytes.");
        }
        const Json parents = about.value("parents", Json::array());
        for (const Json& parent : parents)
            if (!IsFolder(parent.get<QString>()))
                return Refuse("404 Not Found", "File not found.");
        return {};
    }

    QByteArray Serve(const Request& request) override
    {
        const QString path = Path(request);
        if (path == "/o/oauth2/v2/auth") {
            Grant(request);
            EXPECT_EQ(Query(request, "access_type"), "offline");
            EXPECT_EQ(Query(request, "scope"), "https://www.googleapis.com/auth/drive.file");
            const QByteArray back = Query(request, "redirect_uri").toLatin1() +
                                    "/?state=" + Query(request, "state").toLatin1() +
                                    "&code=" + QUrl::toPercentEncoding(CODE);
            return Answer("302 Found", {}, "Location: " + back + "\r\n");
        }
        if (path == "/token") {
            const bool isApp = Field(request.body, "client_secret") == "app-secret";
            return isApp ? GiveToken(request) : Answer("401 Unauthorized", R"({"error": "invalid_client"})");
        }
        if (path.startsWith("/upload/session/")) // its address is as good as a token
            return Receive(path.section('/', -1).toInt(), request.body);
        if (!IsLetIn(request))
            return Refuse("401 Unauthorized", "Invalid Credentials");
        if (path == "/drive/v3/about")
            return Query(request, "fields").startsWith("user")
                       ? Answered({{"user",
                                    {{"displayName", "Ann Coach"},
                                     {"emailAddress", "ann@club.org"},
                                     {"permissionId", tellsUser ? "ann" : ""}}}})
                       : Refuse("400 Bad Request", "The 'fields' parameter is required for this method.");

        static const QRegularExpression FILE("^(/upload)?/drive/v3/files(/[^/]+)?(/permissions)?(/[^/]+)?$");
        const QRegularExpressionMatch place = FILE.match(path);
        const QString id = place.captured(2).mid(1);
        const auto file = files.find(id);
        if (!place.hasMatch() || (!id.isEmpty() && file == files.end()))
            return Refuse("404 Not Found", "File not found.");
        const Json body = ReadJson(request.body).value_or(Json());
        if (!request.body.isEmpty() &&
            (!body.is_object() || !Header(request, "Content-Type").startsWith("application/json")))
            return Refuse("400 Bad Request", "Parse Error");
        if (const QByteArray objection = Objection(body.is_object() ? body : Json::object()); !objection.isEmpty())
            return objection;
        if (!place.captured(1).isEmpty()) {
            if (Query(request, "uploadType") != "resumable" || request.method != (id.isEmpty() ? "POST" : "PATCH"))
                return Refuse("400 Bad Request", "Invalid upload");
            m_Uploads.push_back({id, body});
            return Answer("200 OK", {},
                          "Location: " + Address("/upload/session/%1").arg(m_Uploads.size() - 1).toLatin1() + "\r\n");
        }
        if (!place.captured(3).isEmpty())
            return Permit(file->second, request.method, place.captured(4).mid(1), body);
        if (id.isEmpty())
            return request.method == "GET" ? List(request) : Answered({{"id", Make(body, {})}});
        if (request.method == "DELETE") {
            earlier.push_back(file->second.content);
            files.erase(file);
            return Answer("204 No Content");
        }
        if (request.method == "PATCH")
            Describe(file->second, body);
        Json about = file->second.about;
        about["trashed"] = IsTrashed(file->second);
        return Query(request, "alt") == "media" ? Answer("200 OK", file->second.content)
                                                : Answered(Chosen(about, Query(request, "fields")));
    }

    struct Upload
    {
        QString id;
        Json about;
    };
    QByteArray Receive(int number, const QByteArray& content)
    {
        Upload& upload = m_Uploads.at(size_t(number));
        if (upload.id.isEmpty())
            return Answered({{"id", Make(upload.about, content)}});
        const auto file = files.find(upload.id);
        if (file == files.end())
            return Refuse("404 Not Found", "File not found.");
        earlier.push_back(file->second.content);
        Change(file->second, upload.about, content);
        return Answered({{"id", upload.id}});
    }

    QByteArray Permit(File& file, const QByteArray& method, const QString& id, const Json& body)
    {
        Json& permissions = file.about["permissions"];
        const auto known = std::find_if(permissions.begin(), permissions.end(),
                                        [&](const Json& entry) { return JsonMember(entry, "id", QString()) == id; });
        if (method == "POST") {
            Json permission = body;
            permission["id"] = JsonMember(body, "emailAddress", QString("anyoneWithLink"));
            permissions.push_back(permission);
            file.about["webContentLink"] = "https://example.org/file";
            return Answered(permission);
        }
        if (known == permissions.end())
            return Refuse("404 Not Found", "Permission not found.");
        if (method == "PATCH") {
            if (body.size() != 1 || !body.contains("role"))
                return Refuse("403 Forbidden", "The resource body includes fields which are not directly writable.");
            known->update(body);
            return Answered(*known);
        }
        permissions.erase(known);
        return Answer("204 No Content");
    }

    /// Nothing comes that was not asked for.
    static Json Chosen(const Json& about, const QString& fields)
    {
        Json chosen = Json::object();
        for (const QString& field : fields.split(QRegularExpression("[ ,]+"), Qt::SkipEmptyParts))
            if (const auto found = about.find(field.toStdString()); found != about.end())
                chosen[field.toStdString()] = *found;
        return chosen;
    }

    /// None for a query that Google would not understand.
    std::optional<bool> Matches(const File& file, QString query) const
    {
        static const QRegularExpression TERM(
            R"(^(?:'((?:[^'\\]|\\['\\])*)' in (parents|owners)|(name|mimeType) (=|contains) '((?:[^'\\]|\\['\\])*)'|(trashed = false)|(sharedWithMe))(?: and |$))");
        bool matches = true;
        while (!query.isEmpty()) {
            const QRegularExpressionMatch term = TERM.match(query);
            if (!term.hasMatch())
                return std::nullopt;
            const auto text = [&](int index) {
                return term.captured(index).replace(QRegularExpression(R"(\\(.))"), R"(\1)");
            };
            const QString value = JsonMember(file.about, term.captured(3).toUtf8().constData(), QString());
            if (term.captured(2) == "parents")
                matches = matches && file.about["parents"][0].get<QString>() == text(1);
            else if (term.captured(2) == "owners")
                matches = matches && file.isMine;
            else if (!term.captured(3).isEmpty())
                matches = matches && (term.captured(4) == "=" ? value == text(5) : value.contains(text(5)));
            else if (!term.captured(6).isEmpty())
                matches = matches && !IsTrashed(file);
            else
                matches = matches && !file.isMine;
            query.remove(0, term.capturedLength());
        }
        return matches;
    }

    /// Two files a page; the next page's token is its number.
    QByteArray List(const Request& request)
    {
        static const QRegularExpression PARENT("^'([^']+)' in parents");
        if (const auto parent = PARENT.match(Query(request, "q")); parent.hasMatch() && !IsFolder(parent.captured(1)))
            return Refuse("404 Not Found", "File not found.");
        std::vector<Json> found;
        for (const auto& [id, file] : files) {
            const std::optional<bool> matches = Matches(file, Query(request, "q"));
            if (!matches)
                return Refuse("400 Bad Request", "Invalid Value");
            if (*matches)
                found.push_back(file.about);
        }
        if (Query(request, "orderBy") == "modifiedTime desc")
            std::stable_sort(found.begin(), found.end(), [](const Json& a, const Json& b) {
                return a["modifiedTime"].get<QString>() > b["modifiedTime"].get<QString>();
            });
        const size_t page = Query(request, "pageToken").toUInt();
        const QString fields = Query(request, "fields");
        Json answer{{"files", Json::array()}};
        for (size_t i = 2 * page; i < std::min(2 * page + 2, found.size()); ++i)
            answer["files"].push_back(Chosen(found[i], fields.section("files(", 1).section(')', 0, 0)));
        if (found.size() > 2 * page + 2 && fields.contains("nextPageToken"))
            answer["nextPageToken"] = QString::number(page + 1);
        return Answered(answer);
    }

    int m_Made = 0;
    std::vector<Upload> m_Uploads;
};
