#pragma once

#include "engine/Json.h"
#include "engine/Storage.h"
#include "shell/Deployment.h"
#include "support/WebListener.h"

#include <QTemporaryDir>
#include <QUrl>
#include <QUrlQuery>

#include <map>
#include <optional>

/// The maker's online service: its main site, those of clubs before the same host, and the store with the maker's own
/// list. Shows posts by the page, with the tags that it is asked for, and knows who may sign in.
class OnlineSite : public WebListener
{
public:
    struct Site
    {
        std::vector<Json> posts;
        std::vector<Json> community;
        Json tagLists = Json::object(); ///< by their slugs, as the site answers
        std::map<QString, Json> tags;   ///< by the base of their list
    };
    std::map<QString, Site> sites; ///< "" and "club"
    std::map<QByteArray, QByteArray> files;
    Json curated; ///< null: none
    QByteArray user = "ana@club.example:secret1";
    Json posting = Json::object(); ///< more of the service's settings: where boards are published
    bool knowsPages = true;
    /// Answers in the site's place, when it gives something.
    std::function<std::optional<QByteArray>(const Request&)> trouble = [](const Request&) { return std::nullopt; };

    OnlineSite()
    {
        answer = [this](const Request& request) {
            const std::optional<QByteArray> other = trouble(request);
            return other ? *other : Reply(request);
        };
    }

    QString Settings(bool hasStore = false) const
    {
        Json settings = Deployment::Values();
        settings["online"]["site"] = Address(QString(), QStringLiteral("localhost"));
        settings["online"]["name"] = "lumora.example";
        settings["online"].update(posting);
        settings["maker"] = {{"web", ""}, {"store", hasStore ? Address(QStringLiteral("/store")) : QString()}};
        const QString path = m_Folder.filePath("deployment.json");
        Storage::Write(path, WriteJson(settings));
        return path;
    }
    /// A post as the site has it; `file` is one of `files`.
    Json Post(int id, const QString& title, const QString& file, const QString& date = "2024-03-01T10:00:00") const
    {
        return {{"id", id},
                {"date", date},
                {"title", {{"rendered", title}}},
                {"guid", {{"rendered", Address(QStringLiteral("/?post_type=hubs&#038;p=%1").arg(id))}}},
                {"meta", {{"bundle", QStringLiteral("b%1").arg(id)}, {"veldrin_project", Address("/files/" + file)}}},
                {"_embedded",
                 {{"author", Json::array({{{"name", "Ana &amp; Rui"}}})},
                  {"wp:featuredmedia",
                   Json::array({{{"media_details",
                                  {{"sizes", {{"thumbnail", {{"source_url", Address("/picture.jpg")}}}}}}}}})}}}};
    }
    static QByteArray Profile(const Json& members)
    {
        Json profile = {{"name", "Club"}};
        profile.update(members);
        return WriteJson(profile);
    }
    int Count(const QByteArray& start) const
    {
        return int(std::ranges::count_if(
            requests, [&start](const Request& request) { return request.target.startsWith(start); }));
    }

private:
    static QByteArray Ok(const Json& json) { return Answer("200 OK", WriteJson(json)); }

    QByteArray Page(const std::vector<Json>& posts, const Site& site, const QUrlQuery& query) const
    {
        const QStringList fields = query.queryItemValue("fields", QUrl::FullyDecoded).split(',');
        const size_t size = query.queryItemValue("per_page").toUInt();
        const size_t page = knowsPages ? query.queryItemValue("page").toUInt() : 1;
        const size_t start = (page - 1) * size;
        if (size == 0 || size > 100 || (start > 0 && start >= posts.size()))
            return Answer("400 Bad Request", "{\"code\":\"rest_post_invalid_page_number\"}");
        Json list = Json::array();
        for (size_t i = start; i < std::min(posts.size(), start + size); ++i) {
            Json post = posts[i];
            for (const auto& [base, tags] : site.tags)
                if (!fields.contains(base))
                    post.erase(base.toStdString());
            list.push_back(post);
        }
        return Ok(list);
    }

    QByteArray Reply(const Request& request)
    {
        const QUrl address = QUrl::fromEncoded(request.target);
        const QString path = address.path();
        const qsizetype host = request.head.indexOf("Host: ") + 6;
        const QByteArray name = request.head.mid(host, request.head.indexOf(':', host) - host);
        const QString place = name.endsWith(".localhost") ? QString::fromLatin1(name.chopped(10)) : QString();
        if (path.startsWith("/files/")) {
            const auto file = files.find(path.mid(7).toUtf8());
            return file == files.end() ? Answer("404 Not Found") : Answer("200 OK", file->second);
        }
        if (path == "/store/lumora/lumora_projects.json" && !curated.is_null())
            return Ok(curated);
        if (path.startsWith("/store/lumora/hubs1.json"))
            return Ok(sites[QString()].posts);
        if (!path.startsWith("/wp-json/wp/v2/") || !sites.contains(place))
            return Answer("404 Not Found");
        const Site& site = sites[place];
        const QString what = path.mid(15);
        if (what == "users/me/")
            return request.method == "POST" && request.head.contains("Authorization: Basic " + user.toBase64())
                       ? Ok({{"id", 1}})
                       : Answer("401 Unauthorized");
        if (what == "hubs")
            return Page(site.posts, site, QUrlQuery(address));
        if (what == "comhubs")
            return Page(site.community, site, QUrlQuery(address));
        if (what == "taxonomies")
            return Ok(site.tagLists);
        const auto tags = site.tags.find(what);
        if (tags == site.tags.end())
            return Answer("404 Not Found");
        Json some = Json::array();
        const QUrlQuery query(address);
        const size_t size = std::min(query.queryItemValue("per_page").toUInt(), 100u);
        const size_t start = (std::max(query.queryItemValue("page").toUInt(), 1u) - 1) * size;
        for (size_t i = start; i < std::min(tags->second.size(), start + size); ++i)
            some.push_back(tags->second[i]);
        return Ok(some);
    }

    QTemporaryDir m_Folder;
};
