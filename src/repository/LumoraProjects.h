#pragma once

#include "engine/JsonRecord.h"

#include <QStringList>

#include <memory>
#include <optional>
#include <vector>

struct ProjectDefinition;

/// The list of projects and teams that the maker shows to all coaches, as its file has it. What they post on the web
/// sites of the online service takes the same form.
struct LumoraProjects
{
    struct ProjectLanguage
    {
        QString title{""};
        QString langCode{""};
        QString downloadUrl{""};
        QString thumbnailUrl{""};
        int numberOfBoards = 0; ///< -1: nobody counted them

        void Members(auto& member)
        {
            member("title", title);
            member("langCode", langCode);
            member("downloadUrl", downloadUrl);
            member("thumbnailUrl", thumbnailUrl);
            member("numberOfBoards", numberOfBoards);
        }
    };
    struct Project
    {
        QString id{""};
        QString lumoBundle; ///< the post's bundle on the site; no file has it
        QStringList tags;   ///< what one finds it by
        std::vector<ProjectLanguage> languages;
        QString date{""};
        QString author{""};
        QString mimeType{""};
        bool locked = false; ///< a web page tells how to get it
        QString lockedUrl{""};
        QString link{""};
        std::vector<int> taxonomies;

        void Members(auto& member)
        {
            member("id", id);
            member("tags", tags);
            member("languages", languages);
            member("date", date);
            member("author", author);
            member("mimeType", mimeType);
            member("locked", locked);
            member("lockedUrl", lockedUrl);
            member("link", link);
            member("taxonomies", taxonomies);
        }

        static QStringList SplitTagsFromName(const QString& name);
        /// As the browser lists it. None for what is no project or team, or whose id is not fit for a file's name.
        std::shared_ptr<ProjectDefinition> ToDefinition() const;
    };
    struct CategoryLanguage
    {
        QString title{""};
        QString langCode{""};

        void Members(auto& member)
        {
            member("title", title);
            member("langCode", langCode);
        }
    };
    struct Category
    {
        QString id{""};
        bool projectListLoaded = true;
        QStringList tags;
        std::vector<CategoryLanguage> languages;
        std::vector<Project> projects;
        QStringList remoteProjectsIds;

        void Members(auto& member)
        {
            member("id", id);
            member("projectListLoaded", projectListLoaded);
            member("tags", tags);
            member("languages", languages);
            member("projects", projects);
            member("remoteProjectsIds", remoteProjectsIds);
        }

        static Category CreateCategoryFromId(const QString& name, const QString& id);
    };

    int version = 0;
    std::vector<Category> categories;

    void Members(auto& member)
    {
        member("version", version);
        member("categories", categories);
    }
};

/// A post as the site's own programs describe it.
struct NewLumoraProject
{
    /// None for one without a project, a title or a picture.
    static std::optional<LumoraProjects::Project> ConvertToDefaultLumoProject(const Json& post);
};
