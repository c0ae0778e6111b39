/*
 * Answers the HTTP requests of a OneDrive client from a map of items, so that signing in, listing,
 * transfers and sharing run without the real service. Serve sorts each request by its path:
 * sign-in and the addresses of contents come first, then the token is checked, and the rest goes
 * to Graph, which finds drive and item and may pass on to Share. Uploads take two steps, a session
 * made by Graph and parts taken by Transfer, with m_Uploads between them. Tests fill and read
 * items directly and use Refuse to make one request fail.
 */
#pragma once

#include "clouds/DriveService.h"

#include <QRegularExpression>

/// Stands in for OneDrive as Microsoft Graph offers it: the coach's drive, that of a group and that of a friend. Lists
/// come two entries at a time, and a token is good for a few requests only.
class OneDriveService : public DriveService
{
public:
    // Stands for folders and files alike. The tree exists only through parent, which is the id of
    // another item, so there is no list of children to keep up to date.
    struct Item
    {
        QString drive; ///< "mine", "team" or "friend"
        QString parent = {};
        QString name = {}; ///< the root of a drive has none
        bool isFolder = false;
        QByteArray content = {};
        QString changed = QStringLiteral("2024-03-01T10:20:30Z");
        QString description = {};
        Json permissions = Json::array();
    };
    // The roots have the names of their drives as ids, and Put and Find rely on that to start. The
    // order of the ids is also the order of the lists.
    std::map<QString, Item> items; ///< by id
    // Id and name. With an empty name the group's site is answered with 404, as if it had none.
    std::vector<std::pair<QString, QString>> groups{{QStringLiteral("team"), QStringLiteral("The Team")}};
    enum class Typed
    {
        NOT_YET,
        RIGHT,
        REFUSED
    };
    // Outlasts a login: once RIGHT, later logins get their token at the first try until a test
    // sets it otherwise.
    Typed typed = Typed::NOT_YET; ///< the code, on the page that takes it

    OneDriveService()
    {
        // So few that a longer listing uses up its token on the way and the client has to renew
        // it.
        requestsPerToken = 4;
        for (const char* drive : {"mine", "team", "friend"})
            items[drive] = {.drive = drive, .isFolder = true};
    }
    Json Settings() const
    {
        // Site, login and API are all this one server; Serve tells them apart by the path.
        const std::string here = Address({}).toStdString();
        return {{"site", here}, {"login", here}, {"api", here}, {"key", KEY}, {"drive", "mine"}, {"item", ""}};
    }
    /// As Graph tells of trouble: "429 Too Many Requests".
    static QByteArray Refusal(const QByteArray& status)
    {
        // The code depends on the start of the status alone. "200 OK" is possible too and puts a
        // good status over a body that holds only an error, neither a list nor a file.
        return Error(status, status.startsWith("401")   ? "InvalidAuthenticationToken"
                             : status.startsWith("429") ? "activityLimitReached"
                                                        : "serviceNotAvailable");
    }
    /// The next request whose target holds the text is answered so.
    void Refuse(const QByteArray& text, const QByteArray& status)
    {
        // An empty answer means no trouble, and the request is served as usual. isOver is the
        // function's own state, hence mutable: it lets the same request through when the client
        // asks again. Setting this replaces an earlier refusal that has not struck yet.
        trouble = [=, this, isOver = false](const Request& request) mutable {
            if (isOver || !request.target.contains(text))
                return QByteArray();
            isOver = true;
            return Refusal(status);
        };
    }

    /// Makes the folders that are missing. The path begins without "/".
    QString Put(const QString& path, const QByteArray& content, const QString& drive = QStringLiteral("mine"))
    {
        // For "Drills/A.pej2" the first pass finds or makes the folder "Drills" and the second the
        // file, since only the last name has i + 1 equal to the size. A file that is there already
        // keeps its id, time and description and gets the new content.
        QString place = drive;
        const QStringList names = path.split('/');
        for (qsizetype i = 0; i < names.size(); ++i) {
            QString next = Child(place, names[i]);
            if (next.isEmpty()) {
                next = NewId(drive);
                items[next] = {.drive = drive, .parent = place, .name = names[i], .isFolder = i + 1 < names.size()};
            }
            place = next;
        }
        items[place].content = content;
        return place;
    }
    QString Find(const QString& path, const QString& drive = QStringLiteral("mine")) const
    {
        // An empty path gives the root, and slashes at either end make no difference. The result
        // is empty as soon as one name is missing.
        QString place = drive;
        for (const QString& name : path.split('/', Qt::SkipEmptyParts))
            if (place = Child(place, name); place.isEmpty())
                break;
        return place;
    }

private:
    static QByteArray Good(const Json& json, const QByteArray& status = "200 OK")
    {
        return Answer(status, WriteJson(json), "Content-Type: application/json\r\n");
    }
    static QByteArray Error(const QByteArray& status, const char* code)
    {
        return Good({{"error", {{"code", code}, {"message", "In the service's words"}}}}, status);
    }

    QByteArray Serve(const Request& request) override
    {
        const QUrl target(QString::fromLatin1(request.target));
        // Stays percent-encoded until Graph has cut it up, or a ':' or '/' within a name would be
        // taken for a separator.
        const QString path = target.path(QUrl::FullyEncoded);
        const QString form = QString::fromLatin1(request.body);
        if (path == "/devicelogin") {
            // Opening the page counts as typing the right code.
            typed = Typed::RIGHT;
            return Answer("200 OK", "Signed in");
        }
        if (path.endsWith("/devicecode")) {
            const QString scope = Field(form, "scope"); // for a refresh token, and an account id
            if (!scope.contains("offline_access") || !scope.contains("openid"))
                return Answer("400 Bad Request", R"({"error": "invalid_scope"})");
            return Good({{"user_code", CODE},
                         {"device_code", "device-1"},
                         {"verification_uri", Address("/devicelogin").toStdString()},
                         {"expires_in", 900},
                         {"interval", 1},
                         {"message", "To sign in, use a web browser to open the page https://microsoft.com/devicelogin "
                                     "and enter the code below to authenticate."}});
        }
        if (path.endsWith("/token")) {
            // A client that polls is told to go on waiting until the page or a test sets typed. A
            // request without this device code, such as a renewal, is not held up here.
            if (Field(form, "device_code") == "device-1" && typed != Typed::RIGHT)
                return Answer("400 Bad Request", typed == Typed::REFUSED ? R"({"error": "authorization_declined"})"
                                                                         : R"({"error": "authorization_pending"})");
            // The user is in the middle one of three parts between dots. From oid and tid the
            // tests expect "coach.club".
            const QByteArray claims = QByteArray(R"({"oid": "coach", "tid": "club"})").toBase64();
            return GiveToken(request, {{"id_token", "e30." + claims.toStdString() + ".x"}});
        }
        // Has to stand before IsLetIn, because requests to these addresses come without a token.
        // One that does carry it is refused, which exposes a client that sends its token along
        // after a redirect.
        if (path.startsWith("/content/")) // these addresses are secrets themselves
            return Header(request, "Authorization").isEmpty() ? Transfer(request, path.section('/', -1))
                                                              : Refusal("401 Unauthorized");
        if (!IsLetIn(request))
            return Refusal("401 Unauthorized");
        const Json body = ReadJson(request.body).value_or(Json());
        const bool isBeta = path.startsWith("/beta/");
        // Both prefixes, "/beta" and "/v1.0", have five characters, so mid(5) leaves "/me" of
        // either. Graph returns nothing for a request it cannot read, and that becomes 400 below.
        const QByteArray reply = isBeta || path.startsWith("/v1.0/")
                                     ? Graph(request.method, path.mid(5), QUrlQuery(target), body, isBeta)
                                     : QByteArray();
        return reply.isEmpty() ? Error("400 Bad Request", "invalidRequest") : reply;
    }
    bool IsTyped(const QString& form) const override
    {
        return Field(form, "grant_type") == "urn:ietf:params:oauth:grant-type:device_code" &&
               Field(form, "device_code") == "device-1";
    }

    // ---- Contents
    QByteArray Transfer(const Request& request, const QString& id)
    {
        // An item's id comes from the address still encoded. The id of an upload session is all
        // digits, so m_Uploads is searched without decoding.
        const auto item = items.find(QUrl::fromPercentEncoding(id.toLatin1()));
        if (request.method == "GET")
            return item == items.end() ? Error("404 Not Found", "itemNotFound")
                                       : Answer("200 OK", item->second.content);
        // Every part but the last must be a multiple of STEP, 327680 bytes, and none may be longer
        // than LONGEST.
        constexpr qsizetype STEP = 320 * 1024;
        constexpr qsizetype LONGEST = 60 * 1024 * 1024;
        const auto session = m_Uploads.find(id);
        if (request.method != "PUT" || session == m_Uploads.end())
            return Error("404 Not Found", "itemNotFound");
        Upload& upload = session->second;
        // "bytes 10-19/20" becomes "bytes-10-19-20" and splits into four. 19 + 1 equals 20, so
        // this part is the last; it is taken only if 10 bytes have arrived before and the body has
        // 10 more. Missing numbers count as 0, and a missing header already fails at "bytes".
        const QList<QByteArray> range = Header(request, "Content-Range").replace('/', '-').replace(' ', '-').split('-');
        const bool isLast = range.value(2).toLongLong() + 1 == range.value(3).toLongLong();
        if (range[0] != "bytes" || range.value(1).toLongLong() != upload.content.size() ||
            range.value(2).toLongLong() + 1 != upload.content.size() + request.body.size() ||
            request.body.size() > LONGEST || (!isLast && request.body.size() % STEP != 0))
            return Error("416 Requested Range Not Satisfiable", "invalidRange");
        upload.content += request.body;
        if (!isLast)
            return Good({{"nextExpectedRanges", Json::array({std::to_string(upload.content.size()) + "-"})}},
                        "202 Accepted");
        // The item is made or changed only now, so an upload that breaks off leaves the old file
        // as it was and no new one behind. A new file gets its folders from Put, in the coach's
        // own drive.
        const QString written = upload.id.isEmpty() ? Put(upload.path, {}) : upload.id;
        items[written].content = upload.content;
        items[written].changed = upload.changed;
        // upload refers into the map and is gone after this. Another part for the same session
        // gets 404.
        m_Uploads.erase(session);
        return Good(Describe(written), "201 Created");
    }

    // ---- Graph
    QByteArray Graph(const QByteArray& method, const QString& path, const QUrlQuery& query, const Json& body,
                     bool isBeta)
    {
        if (path == "/me")
            return Good({{"id", "coach"}, {"displayName", "Ann Coach"}, {"mail", "ann@club.example"}});
        if (path == "/me/memberOf") {
            // A role leads the list, so a client has to look at the type and cannot take every
            // entry for a group.
            Json list = Json::array({{{"@odata.type", "#microsoft.graph.directoryRole"}, {"id", "role"}}});
            for (const auto& [id, name] : groups)
                list.push_back({{"@odata.type", "#microsoft.graph.group"}, {"id", id}});
            return Page(list, path, query);
        }
        if (path.endsWith("/drive/sharedWithMe") || path.endsWith("/drive/microsoft.graph.sharedWithMe")) {
            Json list = Json::array();
            for (const auto& [id, item] : items)
                if (item.drive == "friend" && !item.isFolder)
                    list.push_back({{"description", item.description}, {"remoteItem", Describe(id)}});
            return Page(list, path, query);
        }
        static const QRegularExpression s_Site("^/groups/([^/]+)/sites/root$");
        if (const auto site = s_Site.match(path); site.hasMatch()) {
            for (const auto& [id, name] : groups)
                if (id == site.captured(1) && !name.isEmpty())
                    return Good({{"displayName", name}});
            return Error("404 Not Found", "itemNotFound");
        }

        // "/drives/team/root:/Set%20pieces:/children" gives the drive "team", the path
        // "Set%20pieces" and "/children". "/me/drive/items/MINE!0001/content" gives an id instead
        // of the path, and no drive. A path needs its closing colon, otherwise nothing matches and
        // the request is a bad one.
        static const QRegularExpression s_Item("^/(?:me/drive|drives/([^/]+)|groups/([^/]+)/drive)/"
                                               "(?:items/([^/]+)|root(?::/([^:]+):)?)(/.*)?$");
        const auto found = s_Item.match(path);
        if (!found.hasMatch())
            return {};
        // At most one of the two captures is filled; neither means the coach's own drive.
        const QString drive = found.captured(1) + found.captured(2);
        const QString name = QUrl::fromPercentEncoding(found.captured(4).toLatin1());
        const QString id = found.captured(3).isEmpty() ? Find(name, drive.isEmpty() ? "mine" : drive)
                                                       : QUrl::fromPercentEncoding(found.captured(3).toLatin1());
        const QString what = found.captured(5);
        const auto item = items.find(id);
        // An id counts only on the drive through which it is asked for. The friend's file under
        // "/me/drive" is not found.
        const bool isThere = item != items.end() && item->second.drive == (drive.isEmpty() ? "mine" : drive);

        // Stands before the 404 below because a new file has no item yet. Such a file can only be
        // named by a path: an unknown id is a bad request here, and so is a time that is not in
        // ISO form.
        if (method == "POST" && what == "/createUploadSession") {
            const QString changed = body["item"]["fileSystemInfo"]["lastModifiedDateTime"].get<QString>();
            if (!QDateTime::fromString(changed, Qt::ISODate).isValid() || (!isThere && name.isEmpty()))
                return {};
            const QString session = QString::number(++m_Count);
            m_Uploads[session] = {isThere ? id : QString(), name, changed};
            return Good({{"uploadUrl", ContentAddress(session).toStdString()}});
        }
        if (!isThere)
            return Error("404 Not Found", "itemNotFound");
        if (method == "POST" && what == "/children") {
            const QString child = body["name"].get<QString>();
            // A name that is taken, in whatever case, gives 409 and leaves the old item alone.
            if (!Child(id, child).isEmpty())
                return Error("409 Conflict", "nameAlreadyExists");
            const QString made = NewId(item->second.drive);
            items[made] = {.drive = item->second.drive, .parent = id, .name = child, .isFolder = true};
            return Good(Describe(made), "201 Created");
        }
        if (method == "GET" && what == "/children") {
            Json list = Json::array();
            for (const auto& [child, entry] : items)
                if (entry.parent == id)
                    list.push_back(Describe(child));
            return Page(list, path, query);
        }
        // Only points to the address of the content, which must then be asked for without the
        // token.
        if (method == "GET" && what == "/content")
            return Answer("302 Found", {}, "Location: " + ContentAddress(id).toLatin1() + "\r\n");
        if (what.isEmpty() && method == "GET")
            return Good(Selected(Describe(id), query));
        if (what.isEmpty() && method == "PATCH") {
            item->second.description = JsonMember(body, "description", item->second.description);
            return Good(Selected(Describe(id), query));
        }
        if (what.isEmpty() && method == "DELETE") {
            items.erase(item);
            return Answer("204 No Content");
        }
        return Share(method, what, query, path, body, item->second.permissions, isBeta);
    }

    QByteArray Share(const QByteArray& method, const QString& what, const QUrlQuery& query, const QString& path,
                     const Json& body, Json& permissions, bool isBeta)
    {
        if (method == "GET" && what == "/permissions")
            return Page(permissions, path, query);
        // Counted up for changes of existing permissions too, so the numbers have gaps but do not
        // repeat.
        const std::string number = "permission-" + std::to_string(++m_Count);
        if (method == "POST" && what == "/createLink") {
            permissions.push_back({{"id", number},
                                   {"roles", Json::array({"read"})},
                                   {"link", {{"scope", body["scope"]}, {"webUrl", "https://1drv.example/" + number}}}});
            return Good(permissions.back(), "201 Created");
        }
        if (method == "POST" && what == "/invite") {
            const Json& person = body["recipients"][0];
            // Whoever comes without an objectId is known by the address, and that one text then
            // serves as id, name and address.
            const Json id = person.contains("objectId") ? person["objectId"] : person["email"];
            permissions.push_back({{"id", number},
                                   {"roles", body["roles"]},
                                   {"grantedToV2", {{"user", {{"id", id}, {"displayName", id}, {"email", id}}}}}});
            return Good({{"value", Json::array({permissions.back()})}});
        }
        for (auto permission = permissions.begin(); permission != permissions.end(); ++permission) {
            const QString place = "/permissions/" + (*permission)["id"].get<QString>();
            if (method == "DELETE" && what == place) {
                // The iterator is dead after erase, so the loop has to be left at once. The same
                // goes for the grantee below.
                permissions.erase(permission);
                return Answer("204 No Content");
            }
            if (method == "PATCH" && what == place) {
                (*permission)["roles"] = body["roles"];
                return Good(*permission);
            }
            // Takes one person off a permission that several share and leaves the permission
            // itself, even with nobody on it. Under "/v1.0" the same request ends in the 404.
            if (method == "POST" && what == place + "/revokeGrants" && isBeta) {
                Json& grantees = (*permission)["grantedToIdentitiesV2"];
                for (auto grantee = grantees.begin(); grantee != grantees.end(); ++grantee)
                    if ((*grantee)["user"]["id"] == body["grantees"][0]["objectId"]) {
                        grantees.erase(grantee);
                        return Good(*permission);
                    }
            }
        }
        return Error("404 Not Found", "itemNotFound");
    }

    /// In the order in which they were made.
    QString NewId(const QString& drive)
    {
        // With the counter at 6, the coach's next item becomes "MINE!0007". The zeros keep the
        // map's text order equal to the order of making up to 9999; "MINE!10000" would come before
        // "MINE!9999".
        return QStringLiteral("%1!%2").arg(drive.toUpper()).arg(++m_Count, 4, 10, QLatin1Char('0'));
    }
    QString Child(const QString& parent, const QString& name) const
    {
        // Case makes no difference, so Put with "a.pej2" finds "A.pej2" and does not make a second
        // file beside it.
        for (const auto& [id, item] : items)
            if (item.parent == parent && item.name.compare(name, Qt::CaseInsensitive) == 0)
                return id;
        return {};
    }
    Json Describe(const QString& id) const
    {
        // The id must exist, for at throws otherwise. Whatever is not on the coach's drive counts
        // as the friend's, the group's files included.
        const Item& item = items.at(id);
        const bool isMine = item.drive == "mine";
        Json json{{"id", id},
                  {"name", item.name},
                  {"size", item.content.size()},
                  {"description", item.description},
                  {"fileSystemInfo", {{"lastModifiedDateTime", item.changed}}},
                  {"createdBy",
                   {{"user",
                     {{"id", isMine ? "coach" : "ben"},
                      {"displayName", isMine ? "Ann Coach" : "Ben Friend"},
                      {"email", isMine ? "ann@club.example" : "ben@club.example"}}}}},
                  {"parentReference", {{"driveId", item.drive}}}};
        // Which of the members "file" and "folder" is there tells the two kinds apart. Only a file
        // has a download address.
        if (!item.isFolder) {
            json["file"] = Json::object();
            json["@microsoft.graph.downloadUrl"] = ContentAddress(id).toStdString();
            return json;
        }
        const auto isChild = [&](const auto& entry) { return entry.second.parent == id; };
        json["folder"] = {{"childCount", std::count_if(items.begin(), items.end(), isChild)}};
        return json;
    }
    /// Elsewhere than Graph, as with the real one.
    QString ContentAddress(const QString& id) const { return Address("/content/" + id, "localhost"); }
    static Json Selected(const Json& json, const QUrlQuery& query)
    {
        // Works on the outermost members only: "id, name" keeps these two, and a remoteItem stays
        // or goes as a whole. Without $select everything stays. The type is kept in either case,
        // since entries of mixed lists are told apart by it.
        const QString wanted = query.queryItemValue("$select", QUrl::FullyDecoded).remove(' ');
        Json selected = Json::object();
        for (const auto& [key, value] : json.items())
            if (wanted.isEmpty() || wanted.split(',').contains(QString::fromStdString(key), Qt::CaseInsensitive) ||
                key == "@odata.type")
                selected[key] = value;
        return selected;
    }
    QByteArray Page(const Json& list, const QString& path, QUrlQuery query) const
    {
        // Five entries come as 0 and 1 with the token 2, then 2 and 3 with the token 4, then 4
        // alone without a link. A missing token reads as 0. The old one is removed before the next
        // is added, and the rest of the query goes into the link, so later pages get the same
        // $select.
        const size_t start = query.queryItemValue("$skiptoken").toUInt();
        query.removeQueryItem("$skiptoken");
        Json page{{"value", Json::array()}};
        for (size_t i = start; i < std::min(start + 2, list.size()); ++i)
            page["value"].push_back(Selected(list[i], query));
        if (start + 2 < list.size()) {
            query.addQueryItem("$skiptoken", QString::number(start + 2));
            page["@odata.nextLink"] = Address("/v1.0" + path + '?' + query.toString(QUrl::FullyEncoded)).toStdString();
        }
        return Good(page);
    }

    // Lives from createUploadSession until the last part has come.
    struct Upload
    {
        QString id; ///< empty: a new file
        QString path;
        QString changed;
        QByteArray content = {}; ///< that has arrived
    };
    // One counter for items, upload sessions and permissions, so no two of them get the same
    // number.
    int m_Count = 0;
    std::map<QString, Upload> m_Uploads;
};
