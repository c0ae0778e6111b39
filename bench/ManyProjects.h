#pragma once

#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>

#include <stdexcept>
#include <vector>

/// A projects folder as a club may have it after years, for what pairs it with what lies elsewhere.
namespace ManyProjects {

constexpr int COUNT = 2000;
constexpr int SIZE = 20000;

struct Project
{
    QString place; ///< "Team 1/Session 13.pej2"
    QDateTime changed;
};

inline QString Root()
{
    return FileManagerSettings::GetApplicationProjectsPath();
}

inline std::vector<Project> Make()
{
    constexpr int FOLDERS = 12;
    const QDateTime first = QDateTime::fromSecsSinceEpoch(1700000000, Qt::UTC);
    std::vector<Project> projects;
    for (int i = 0; i < COUNT; ++i) {
        projects.push_back({QStringLiteral("Team %1/Session %2.pej2").arg(i % FOLDERS).arg(i), first.addSecs(i * i)});
        const QString path = Storage::Join(Root(), projects.back().place);
        if (!QDir().mkpath(QFileInfo(path).path()) || !Storage::Write(path, QByteArray(SIZE, 'x')) ||
            !Storage::SetLastChange(path, projects.back().changed))
            throw std::runtime_error("cannot write");
    }
    return projects;
}

/// The least that anyone has to do who wants to know what is there. Returns how many there are.
inline size_t Walk()
{
    std::vector<std::pair<QString, QDateTime>> found;
    QDirIterator files(Root(), {QStringLiteral("*.pej2")}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        const QString path = files.next();
        found.emplace_back(path, files.fileInfo().lastModified());
    }
    return found.size();
}

} // namespace ManyProjects
