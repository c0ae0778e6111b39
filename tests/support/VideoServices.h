#pragma once

#include "engine/Json.h"
#include "shell/Deployment.h"
#include "support/WebListener.h"

#include <QBuffer>
#include <QImage>
#include <QTemporaryDir>
#include <QUrl>
#include <QUrlQuery>

/// Stands in for both video services: answers with what it is given, and keeps what it is asked.
class VideoServices : public WebListener
{
public:
    static constexpr const char* YOUTUBE_KEY = "AIza-youtube";
    static constexpr const char* VIMEO_KEY = "0123456789abcdef";

    /// By the path and the first page's or the next one's number: "/youtube/v3/search 2".
    std::map<QString, Json> replies;

    VideoServices()
    {
        answer = [this](const Request& request) {
            const QUrl url(QString::fromLatin1(request.target));
            const QUrlQuery query(url);
            if (url.path() == "/picture.png")
                return Answer("200 OK", Picture());
            QString name = url.path();
            if (query.queryItemValue("part") == "contentDetails")
                name += " ratings";
            if (query.hasQueryItem("page") || query.hasQueryItem("pageToken"))
                name += " " + query.queryItemValue("page") + query.queryItemValue("pageToken", QUrl::FullyDecoded);
            const auto reply = replies.find(name);
            return reply == replies.end() ? Answer("404 Not Found", "{\"error\": {}}")
                                          : Answer("200 OK", WriteJson(reply->second));
        };
    }

    /// Deployment settings that lead here; Vimeo's elsewhere if need be.
    QString Settings(const QString& vimeo = {}) const
    {
        const QString path = m_Folder.filePath("deployment.json");
        const std::string here = Address({}).toStdString();
        const std::string there = vimeo.isEmpty() ? here : vimeo.toStdString();
        Json settings = Deployment::Values();
        settings["videos"] = {{"youtube", {{"api", here}, {"site", "https://www.youtube.com"}, {"key", YOUTUBE_KEY}}},
                              {"vimeo", {{"api", there}, {"site", "https://player.vimeo.com"}, {"key", VIMEO_KEY}}}};
        QFile file(path);
        file.open(QIODevice::WriteOnly);
        file.write(WriteJson(settings));
        return path;
    }

    Json YoutubeVideo(const Json& id, const char* title) const
    {
        return {{"id", id},
                {"snippet",
                 {{"title", title}, {"thumbnails", {{"default", {{"url", Address("/picture.png").toStdString()}}}}}}}};
    }
    Json VimeoVideo(const char* id, const char* name, const char* rating) const
    {
        return {{"uri", std::string("/videos/") + id},
                {"name", name},
                {"pictures", {{"sizes", Json::array({{{"link", Address("/picture.png").toStdString()}}})}}},
                {"content_rating", Json::array({rating})}};
    }

private:
    static QByteArray Picture()
    {
        QImage picture(320, 180, QImage::Format_RGB32);
        picture.fill(Qt::darkGreen);
        QBuffer buffer;
        picture.save(&buffer, "PNG");
        return buffer.data();
    }

    QTemporaryDir m_Folder;
};
