#pragma once

#include <QString>

#include <optional>

/// Links on web pages that lead into repositories:
///
///     veldrin://repository/add?profile_url=ADDRESS    adds one
///     veldrin://repository/ID/                        shows its projects
///     veldrin://repository/ID/PROJECT/open            shows one of them, or opens it when it is here already
class CustomURLListener
{
public:
    struct RepositoryAction
    {
        enum class ACTION
        {
            ADD = 0,
            OPEN_REPOSITORY = 1,
            OPEN_PROJECT = 2
        };
        ACTION action = ACTION::OPEN_REPOSITORY;
        QString repositoryId;
        QString projectId;
        QString profileUrl; ///< as it stands in the link, percent signs and all
    };

    static bool IsRepositoryLink(const QString& link);
    /// None for a link that means nothing.
    static std::optional<RepositoryAction> ParseRepositoryCustomURL(const QString& link);
    static void RunRepositoryAction(const RepositoryAction& action);
};
