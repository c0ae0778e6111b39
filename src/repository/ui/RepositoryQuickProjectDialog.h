#pragma once

#include "repository/RepositoryManager.h"

/// Leads to one project of a repository, without its list: what is known of the project, or the project itself when it
/// is here already as it is there. Whoever may not see it is asked to sign in.
class RepositoryQuickProjectDialog
{
public:
    static Task GetProjectInfo(RepositoryManager::Provider provider, QString projectId);
};

namespace DialogController {
void OpenRepositoryQuickProjectDialog(RepositoryManager::Provider provider, const QString& projectId);
} // namespace DialogController
