#pragma once

#include "files/ProjectFolders.h"

#include <QAbstractListModel>

/// Projects for a list of any length: only the rows in sight are made.
class ProjectRows : public QAbstractListModel
{
public:
    using QAbstractListModel::QAbstractListModel;

    const std::vector<ProjectFolders::Project>& Projects() const { return m_Projects; }
    void Set(std::vector<ProjectFolders::Project> projects)
    {
        beginResetModel();
        m_Projects = std::move(projects);
        endResetModel();
    }

    int rowCount(const QModelIndex&) const override { return static_cast<int>(m_Projects.size()); }
    QHash<int, QByteArray> roleNames() const override
    {
        return {{Name, "name"}, {Folder, "folder"}, {Date, "date"}, {Place, "place"}};
    }
    QVariant data(const QModelIndex& index, int role) const override;

private:
    enum Role
    {
        Name = Qt::UserRole,
        Folder,
        Date,
        Place ///< "Drills/Warm up.pej2"
    };

    std::vector<ProjectFolders::Project> m_Projects;
};
