#pragma once

#include <QString>

#include <optional>
#include <vector>

// What a repository server is told of boards that are published there.

/// A file's facts, as they travel with it.
struct AttachedFileInfoDefinition
{
    QString modified_at;
    QString mimetype;
    QString filename;
    qint64 size = 0;
    QString metadata;
    QString type; ///< "veldrinprojectfile", "image2D"

    void Members(auto& member)
    {
        member("modified_at", modified_at);
        member("mimetype", mimetype);
        member("filename", filename);
        member("size", size);
        member("metadata", metadata);
        member("type", type);
    }
};

struct KeyValue
{
    QString key;
    QString value;

    void Members(auto& member)
    {
        member("key", key);
        member("value", value);
    }
};
using KeyValues = std::vector<KeyValue>;

/// One board.
struct PublishingPageDefinition
{
    QString title;
    QString notes;
    std::vector<int> filter_id; ///< its tags
    QString internal_board_id;
    KeyValues additional_info;
    std::optional<KeyValues> extra;

    void Members(auto& member)
    {
        member("title", title);
        member("notes", notes);
        member("filter_id", filter_id);
        member("internal_board_id", internal_board_id);
        member("additional_info", additional_info);
        member("extra", extra);
    }
};

/// What a publishing begins with.
struct BeginRequest
{
    /// The project file that the boards come from.
    struct AssociatedProject
    {
        qint64 project_id = -1;
        QString modified_at;
        qint64 size = 0;

        void Members(auto& member)
        {
            member("project_id", project_id);
            member("modified_at", modified_at);
            member("size", size);
        }
    };
    QString title;
    qint64 publishing_id = -1; ///< that it takes the place of; -1: it is the first
    std::optional<AssociatedProject> source_project;
    std::optional<KeyValues> extra;

    void Members(auto& member)
    {
        member("title", title);
        member("publishing_id", publishing_id);
        member("source_project", source_project);
        member("extra", extra);
    }
};

struct AttachFileMultipartParameters
{
    std::optional<AttachedFileInfoDefinition> attached_file_info;
    std::optional<KeyValues> extra;

    void Members(auto& member)
    {
        member("attached_file_info", attached_file_info);
        member("extra", extra);
    }
};
