/*
 * Answers a Dropbox client's HTTP calls from a MemoryAccount, and refuses requests that are not
 * formed as the service demands. Serve deals with signing in, then checks the token, then sorts
 * the rest: transfers bring their JSON argument in a header or the query, other calls bring it in
 * the body and go on to Call. The account is shared by reference, so what a test or another
 * service changes there shows up at once. Its keys are lower-case paths, which makes look-ups
 * ignore case and gives listings their order.
 */
#pragma once

#include "clouds/DriveService.h"
#include "clouds/MemoryDrive.h"

#include <QRegularExpression>

/// Stands in for Dropbox.
class DropboxService : public DriveService
{
public:
    explicit DropboxService(MemoryAccount& account) : account(account) {}

    // Not owned; it has to outlive the service.
    MemoryAccount& account;
    // Keys are in lower case, like the account's. The links belong to this service, so another one
    // on the same account does not know them.
    std::map<QString, QString> links; ///< public ones, by path

    /// The deployment's.
    Json Settings() const
    {
        // One listener plays all the hosts; requests are told apart by path alone.
        const std::string here = Address({}).toStdString();
        return {{"site", here}, {"api", here}, {"content", here}, {"key", KEY}, {"secret", ""}};
    }

private:
    static QByteArray Refuse(const char* reason)
    {
        // "path/not_found" goes out as "path/not_found/..", so a client has to compare the
        // beginning, not the whole.
        return Answer("409 Conflict",
                      WriteJson({{"error_summary", std::string(reason) + "/.."}, {"error", Json::object()}}));
    }
    static QByteArray BadRequest(const QByteArray& why) { return Answer("400 Bad Request", "Error in call: " + why); }

    QByteArray Serve(const Request& request) override
    {
        const QString path = Path(request);
        // Both sign-in paths come before the token check, since the client has no token yet.
        if (path == "/oauth2/authorize") {
            Grant(request);
            EXPECT_EQ(Query(request, "token_access_type"), "offline");
            return Answer("200 OK", CODE);
        }
        if (path == "/oauth2/token")
            return GiveToken(request);
        // Asked once per request, because IsLetIn takes one off the number the token is good for.
        if (!IsLetIn(request))
            return Answer("401 Unauthorized", R"({"error_summary": "expired_access_token/.", "error": {}})");

        const QByteArray type = Header(request, "Content-Type");
        if (path == "/2/files/download" || path == "/2/files/upload") {
            const QByteArray header = Header(request, "Dropbox-API-Arg");
            const QByteArray argument = header.isEmpty() ? Query(request, "arg").toUtf8() : header;
            const std::optional<Json> json = ReadJson(argument);
            if (!json || (!header.isEmpty() && std::any_of(header.begin(), header.end(), [](char c) { return c < 0; })))
                return BadRequest("could not decode input as JSON");
            // A download must come without a Content-Type, an upload with exactly this one.
            if (path == "/2/files/download")
                return type.isEmpty() ? Download(JsonMember(*json, "path", QString())) : BadRequest("Content-Type");
            return type == "application/octet-stream" && request.method == "POST" ? Upload(*json, request.body)
                                                                                  : BadRequest("Content-Type");
        }
        const std::optional<Json> json = ReadJson(request.body);
        if (!json || type != "application/json" || request.method != "POST")
            return BadRequest("could not decode input as JSON");
        return Call(path, *json);
    }

    Json Describe(const MemoryAccount::File& file) const
    {
        // The id follows from the path, so another path means another id. server_modified is the
        // moment of asking, shifted by clockIsOff; a file's own date is in client_modified.
        return {{".tag", "file"},
                {"name", file.path.section('/', -1)},
                {"id", "id:" + file.path.toLower()},
                {"client_modified", file.changed.toUTC().toString("yyyy-MM-ddTHH:mm:ss'Z'")},
                {"server_modified", Now().toString("yyyy-MM-ddTHH:mm:ss'Z'")},
                {"path_lower", file.path.toLower()},
                {"path_display", file.path},
                {"size", file.content.size()},
                {"content_hash", Hash(file.content)}};
    }
    static QString Hash(const QByteArray& content)
    {
        QByteArray hashes;
        // Hashes blocks of 4 MiB, joins the raw digests and hashes those. 5000000 bytes make
        // blocks of 4194304 and 805696, so 64 bytes go into the last hash. Empty content has no
        // blocks and gives the hash of nothing.
        for (qsizetype i = 0; i < content.size(); i += 4194304)
            hashes += QCryptographicHash::hash(content.mid(i, 4194304), QCryptographicHash::Sha256);
        return QString::fromLatin1(QCryptographicHash::hash(hashes, QCryptographicHash::Sha256).toHex());
    }

    QByteArray Download(const QString& path)
    {
        const auto file = account.files.find(path.toLower());
        if (file == account.files.end())
            return Refuse("path/not_found");
        // Written without indentation and with all but ASCII escaped, so that it fits on one
        // header line.
        return Answer("200 OK", file->second.content,
                      "Dropbox-API-Result: " + QByteArray::fromStdString(Describe(file->second).dump(-1, ' ', true)) +
                          "\r\n");
    }
    QByteArray Upload(const Json& argument, const QByteArray& content)
    {
        // Accepts "/Drills/Corner.pej2", but not "Corner.pej2", "/Drills/" or an empty path.
        static const QRegularExpression PATH("^(/[^/]+)+$");
        static const QRegularExpression TIME("^\\d{4}-\\d\\d-\\d\\dT\\d\\d:\\d\\d:\\d\\dZ$");
        const QString path = JsonMember(argument, "path", QString());
        const QString time = JsonMember(argument, "client_modified", QString());
        // The time may be left out, and the service's clock is used then; if given, it needs whole
        // seconds and a Z.
        if (!PATH.match(path).hasMatch() || (argument.contains("client_modified") && !TIME.match(time).hasMatch()))
            return BadRequest("did not match pattern");
        // Case does not count: "/corner.pej2" is in conflict with "/Corner.pej2" unless the mode
        // is "overwrite".
        if (JsonMember(argument, "mode", QString()) != "overwrite" && account.files.contains(path.toLower()))
            return Refuse("path/conflict/file");
        account.Put(path, content, time.isEmpty() ? Now() : QDateTime::fromString(time, Qt::ISODate));
        return Answered(Describe(account.files[path.toLower()]));
    }

    QByteArray Call(const QString& endpoint, const Json& argument)
    {
        const QString path = JsonMember(argument, "path", QString());
        const auto file = account.files.find(path.toLower());
        // Just the whole drive can be listed, by an empty path with recursive set.
        if (endpoint == "/2/files/list_folder")
            return path.isEmpty() && JsonMember(argument, "recursive", false) ? List({}) : Refuse("path/not_found");
        if (endpoint == "/2/files/list_folder/continue")
            return List(JsonMember(argument, "cursor", QString()));
        if (endpoint == "/2/sharing/revoke_shared_link") {
            const QString url = JsonMember(argument, "url", QString());
            const size_t revoked = std::erase_if(links, [&](const auto& link) { return link.second == url; });
            return revoked ? Answer("200 OK", "null") : Refuse("shared_link_not_found");
        }
        if (endpoint == "/2/sharing/list_shared_links") {
            Json found = Json::array();
            if (links.contains(path.toLower()))
                found.push_back(Link(path));
            return Answered({{"links", found}, {"has_more", false}});
        }
        // From here on the path must name a file. The calls above come first because they bring no
        // such path, or do without the file.
        if (file == account.files.end())
            return Refuse("path_lookup/not_found");
        if (endpoint == "/2/files/get_metadata")
            return Answered(Describe(file->second));
        if (endpoint == "/2/files/delete") {
            // Description and content are taken before erase, which makes the iterator invalid.
            // The content moves to earlier, so deleted work can still be found.
            const Json deleted = Describe(file->second);
            account.earlier.push_back(file->second.content);
            account.files.erase(file);
            return Answered(deleted);
        }
        if (endpoint == "/2/sharing/create_shared_link_with_settings") {
            // emplace leaves an existing link as it is and reports false, which becomes the
            // refusal.
            if (!links.emplace(path.toLower(), "https://example.org/s" + path.toLower()).second)
                return Refuse("shared_link_already_exists");
            return Answered(Link(path));
        }
        return Answer("404 Not Found");
    }
    Json Link(const QString& path)
    {
        // The link must exist already, since the index operator would add an empty one; both
        // callers see to that.
        return {
            {"url", links[path.toLower()]},
            {"id", "id:link"},
            {"link_permissions", {{"audience_options", {{{"allowed", true}, {"audience", {{".tag", "public"}}}}}}}}};
    }

    /// Two entries a page; the cursor is the last one's path.
    QByteArray List(const QString& cursor)
    {
        Json entries = Json::array();
        // Starts behind the cursor, so paging goes on correctly even if that file has since been
        // deleted. An empty cursor sorts before all paths.
        auto file = account.files.upper_bound(cursor);
        // Takes one of the first page's two places, whether or not there are files below it; a
        // client has to pass over it.
        if (cursor.isEmpty())
            entries.push_back(
                {{".tag", "folder"}, {"name", "Drills"}, {"path_lower", "/drills"}, {"path_display", "/Drills"}});
        for (; file != account.files.end() && entries.size() < 2; ++file)
            entries.push_back(Describe(file->second));
        // If nothing is left behind the cursor, the page is empty and the cursor stays where it
        // was.
        const QString last = entries.empty() ? cursor : entries.back()["path_lower"].get<QString>();
        return Answered({{"entries", entries}, {"cursor", last}, {"has_more", file != account.files.end()}});
    }
};
