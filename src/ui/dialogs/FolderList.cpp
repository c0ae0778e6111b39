/*
 * Reads a folder into a list model and finds the places to jump to. Going up, going to a place and
 * setting new patterns all end in Show, which reads the disk again, resets the model and forgets
 * the choice.
 */
#include "ui/dialogs/FolderList.h"

#include "shell/localisation/QuendaExtensionMethods.h"

#include <QDir>
#include <QStandardPaths>
#include <QStorageInfo>

namespace {

// "/media/stick" gives "stick". A root has no last part, so its whole path is the name: "/" stays
// "/".
QString NameOf(const QString& folder)
{
    const QString name = QDir(folder).dirName();
    return name.isEmpty() || folder == QDir::rootPath() ? QDir::toNativeSeparators(folder) : name;
}

QStringList FindPlaces()
{
    QStringList places{QDir::homePath()};
    for (const auto kind :
         {QStandardPaths::DesktopLocation, QStandardPaths::DocumentsLocation, QStandardPaths::DownloadLocation})
        places += QStandardPaths::writableLocation(kind);
    for (const QStorageInfo& volume : QStorageInfo::mountedVolumes())
        if (const QString path = volume.rootPath(); path.startsWith(QLatin1String("/media/")) ||
                                                    path.startsWith(QLatin1String("/run/media/")) ||
                                                    path.startsWith(QLatin1String("/mnt/")))
            places += path;
    // A standard location may be the home folder itself or not exist. Of equal paths the first
    // stays, so home keeps its place at the front.
    places.removeDuplicates();
    places.removeIf([](const QString& place) { return !QFileInfo(place).isDir(); });
    return places;
}

} // namespace

void FolderList::Show(const QString& folder)
{
    beginResetModel();
    m_Folder = QDir::cleanPath(folder);
    m_Places = FindPlaces(); // a stick may have come
    // The patterns sift files only, as AllDirs lists folders whatever their names. Without
    // patterns all files are listed.
    m_Entries = QDir(m_Folder).entryInfoList(m_Patterns, QDir::AllDirs | QDir::Files | QDir::NoDotAndDotDot,
                                             QDir::DirsFirst | QDir::Name | QDir::IgnoreCase | QDir::LocaleAware);
    m_Chosen = -1;
    endResetModel();
    Q_EMIT Changed();
}

void FolderList::SetPatterns(const QStringList& patterns)
{
    m_Patterns = patterns;
    // Before the first Show the folder is empty, which QDir takes for the working directory.
    Show(m_Folder);
}

void FolderList::GoToPlace(int place)
{
    // The number must be an index into the places that the last Show found.
    Show(m_Places.at(place));
}

void FolderList::GoUp()
{
    Show(QFileInfo(m_Folder).path());
}

void FolderList::Choose(int row)
{
    m_Chosen = row;
    Q_EMIT Changed();
}

const QFileInfo* FolderList::Chosen() const
{
    // Points into m_Entries, which the next Show replaces: copy what is needed before calling
    // that.
    return m_Chosen >= 0 && m_Chosen < rowCount() ? &m_Entries[m_Chosen] : nullptr;
}

QVariant FolderList::data(const QModelIndex& index, int role) const
{
    const QFileInfo& entry = m_Entries.at(index.row());
    switch (role) {
    case Label:
        return entry.fileName();
    case IsFolder:
        return entry.isDir();
    case Date:
        return entry.isDir() ? QString() : QuendaExtensionMethods::TimeText(entry.lastModified());
    default:
        return {};
    }
}

QString FolderList::Name() const
{
    return NameOf(m_Folder);
}

QStringList FolderList::Places() const
{
    QStringList names;
    for (const QString& place : m_Places)
        names += NameOf(place);
    return names;
}

bool FolderList::HasParent() const
{
    return !QDir(m_Folder).isRoot();
}
