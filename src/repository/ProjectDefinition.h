#pragma once

#include "clouds/ShareDefinition.h"

#include <QDateTime>

#include <map>
#include <memory>

/// Where a tag applies: everywhere, in a group, or for one user.
struct ScopeDefinition
{
    enum class SCOPE_TYPE
    {
        GENERAL = 1,
        GROUP = 2,
        PRIVATE = 3
    };
    SCOPE_TYPE type{};
    qint64 scope_owner_id = -1;

    void Members(auto& member)
    {
        member("type", type);
        member("scope_owner_id", scope_owner_id);
    }
};

/// A tag that projects can carry.
struct FilterDefinition
{
    qint64 id = -1;
    QString name;
    qint64 parent_id = -1; ///< -1 for a root
    std::optional<ScopeDefinition> scope;

    void Members(auto& member)
    {
        member("id", id);
        member("name", name);
        member("parent_id", parent_id);
        member("scope", scope);
    }
};

/// What a published project shows to the web.
struct PublishingDefinition
{
    struct AssociatedThumbnail
    {
        QString url;
        qint64 size = 0;
        QString modified_date;

        void Members(auto& member)
        {
            member("url", url);
            member("size", size);
            member("modified_date", modified_date);
        }
    };
    /// The project file that it was made from.
    struct AssociatedProject
    {
        qint64 project_id = -1;
        QString download_url;
        qint64 size = 0;
        QString modified_at;

        void Members(auto& member)
        {
            member("project_id", project_id);
            member("download_url", download_url);
            member("size", size);
            member("modified_at", modified_at);
        }
    };
    struct Owner
    {
        QString id;
        QString name;

        void Members(auto& member)
        {
            member("id", id);
            member("name", name);
        }
    };

    int number_boards = 0;
    qint64 publishing_id = -1;
    QString title; ///< may hold HTML character references, as all that servers write for people
    QString author_name;
    QString publishing_url;
    QString date;
    std::optional<AssociatedThumbnail> thumbnail;
    std::optional<AssociatedProject> source_project;
    std::vector<FilterDefinition> filters;
    std::vector<ShareDefinition> share_info;
    std::optional<Owner> owner;
    bool is_mine = false;

    void Members(auto& member)
    {
        member("number_boards", number_boards);
        member("publishing_id", publishing_id);
        member("title", title);
        member("author_name", author_name);
        member("publishing_url", publishing_url);
        member("date", date);
        member("thumbnail", thumbnail);
        member("source_project", source_project);
        member("filters", filters);
        member("share_info", share_info);
        member("owner", owner);
        member("is_mine", is_mine);
    }
};

/// A folder of the project browser, by its path below the folder that is kept in step.
struct FolderAdditionalInfo
{
    QString fullRelativePath; ///< "Drills/Corners"; empty for the root
    bool isTeamFolder = false;

    bool IsRoot() const { return fullRelativePath.isEmpty(); }
    QString Name() const { return fullRelativePath.section(QLatin1Char('/'), -1); }
    int Depth() const { return IsRoot() ? 1 : 2 + static_cast<int>(fullRelativePath.count(QLatin1Char('/'))); }
    FolderAdditionalInfo GetParentFolderInfo() const { return {fullRelativePath.section(QLatin1Char('/'), 0, -2)}; }

    // Capitals make no difference.
    bool IsEqual(const FolderAdditionalInfo& other) const;
    bool IsSubFolder(const FolderAdditionalInfo& parent) const; ///< or that folder itself
};

/// What only projects of the online service have.
struct PostDefinition
{
    QString lumoBundle;  ///< what the site keeps it in
    QStringList tags;    ///< words that one finds it by
    bool locked = false; ///< a web page tells how to get it
    QString lockedUrl;
    std::vector<std::pair<QString, QString>> categories; ///< each an id and the name to show
};

/// A project or a file with a saved team, as a repository lists it.
struct ProjectDefinition
{
    using Owner = PublishingDefinition::Owner;

    QString project_id; ///< a number below 0 for a file that only this device has
    QString drive_id;
    std::vector<FilterDefinition> filters;
    QString associated_file_full_path; ///< "Drills/Corner.pej2"
    QString associated_file_mimetype;  ///< "veldrin/pej2"
    QString associated_team_name;
    bool is_team_file = false;
    qint64 associated_file_size = 0;
    QString associated_file_modified_at;
    QString content_hash; ///< by a cloud drive's own rule; in no file
    QString download_url;
    QString thumbnail_url;
    std::optional<PublishingDefinition> publishing;
    std::optional<PostDefinition> post; ///< in no file
    QString metadataJson;
    QString shared_public_url;
    std::vector<ShareDefinition> share_info;
    std::optional<Owner> owner;
    bool is_mine = false;

    void Members(auto& member)
    {
        member("project_id", project_id);
        member("drive_id", drive_id);
        member("filters", filters);
        member("fullPath", associated_file_full_path);
        member("mimetype", associated_file_mimetype);
        member("associated_team_name", associated_team_name);
        member("is_team_file", is_team_file);
        member("size", associated_file_size);
        member("project_modified_at", associated_file_modified_at);
        member("download_url", download_url);
        member("thumbnail_url", thumbnail_url);
        member("publishing", publishing);
        member("metadata", metadataJson);
        member("shared_public_url", shared_public_url);
        member("share_info", share_info);
        member("owner", owner);
        member("is_mine", is_mine);
    }
};

/// The rules over what repositories list.
class ProjectDefinitionUtils
{
public:
    using SHARE_INFO_TYPE = ShareDefinition::SHARE_INFO_TYPE;

    static std::shared_ptr<ProjectDefinition>
    CreateProjectDefinitionForLocalFile(int id, const QString& fileRelativePath, const QString& mimeType,
                                        qint64 fileLength, const QDateTime& modifiedDateUTC);
    static void UpdateModifiedDateAndSize(ProjectDefinition& project, qint64 fileLength,
                                          const QDateTime& modifiedDateUTC);

    static QString GetFileName(const ProjectDefinition& project); ///< "Corner.pej2"
    /// Other people's projects lie in the root.
    static FolderAdditionalInfo GetFolderInfo(const ProjectDefinition& project);

    static bool HasSharePermission(const ProjectDefinition& project) { return project.is_mine; }
    static bool HasPermissionDefinition(const ProjectDefinition& project);
    static bool HasWritePermission(const ProjectDefinition& project);
    static SHARE_INFO_TYPE GetOriginOfProject(const ProjectDefinition& project);

    /// The browser's categories that it belongs to, each an id and the name to show, in order.
    using Categories = std::vector<std::pair<QString, QString>>;
    static Categories GetCategoriesFromProject(const ProjectDefinition& project);
    static QString GetSuggestedPostTitle(const ProjectDefinition& project);
};
