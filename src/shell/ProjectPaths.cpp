#include "shell/ProjectPaths.h"

#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

namespace {

/// The program's own folders stand below that of the projects. Some disks pass over letter case, how accents are
/// written, signs that can't be seen, and dots and blanks at the end.
bool IsOfProgram(const QString& folder)
{
    QString name;
    for (const QChar c : folder.normalized(QString::NormalizationForm_C).toCaseFolded())
        if (c.category() != QChar::Other_Format)
            name += c;
    while (name.endsWith(QLatin1Char('.')) || name.endsWith(QLatin1Char(' ')))
        name.chop(1);
    return FileManagerSettings::GetReservedPaths().contains(QLatin1Char('/') + name + QLatin1Char('/'),
                                                            Qt::CaseInsensitive);
}

} // namespace

QString ProjectPaths::MakeRelativePath(const QString& fromFolderPath, const QString& toPath)
{
    const QString folder = QDir::cleanPath(fromFolderPath) + QLatin1Char('/');
    const QString path = QDir::cleanPath(toPath); // folder strings hold "//"
    return path.startsWith(folder) ? path.mid(folder.size()) : path + QLatin1Char('/') == folder ? QString() : path;
}

QString ProjectPaths::MakeFullLocalPath(const QString& rootPath, const QString& relativePath)
{
    return QDir::isAbsolutePath(relativePath) ? relativePath : Storage::Join(rootPath, relativePath);
}

QStringList ProjectPaths::SplitFullPath(const QString& path)
{
    return QDir::fromNativeSeparators(path).split(QLatin1Char('/'), Qt::SkipEmptyParts);
}

QString ProjectPaths::KeyOf(const QString& path)
{
    return path.normalized(QString::NormalizationForm_C).toLower();
}

QString ProjectPaths::AsWrittenHere(const QString& rootPath, const QString& relativePath)
{
    QString path = QDir::cleanPath(rootPath);
    for (QString name : relativePath.split(QLatin1Char('/'), Qt::SkipEmptyParts)) {
        if (!QFileInfo::exists(Storage::Join(path, name))) {
            const QStringList names =
                QDir(path).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot, QDir::Name);
            const auto same = std::ranges::find(names, KeyOf(name), &KeyOf);
            name = same == names.end() ? name : *same;
        }
        path = Storage::Join(path, name);
    }
    return path;
}

bool ProjectPaths::IsSafeName(const QString& name)
{
    constexpr int LONGEST = 255; // bytes on disk; shorter ones may be in use here, so none is refused
    return !name.isEmpty() && name != QLatin1String(".") && name != QLatin1String("..") &&
           QFile::encodeName(name).size() <= LONGEST && std::ranges::all_of(name, Storage::IsNameCharacter);
}

bool ProjectPaths::IsSafePath(const QString& relativePath)
{
    const QStringList names = relativePath.split(QLatin1Char('/'));
    return std::ranges::all_of(names, IsSafeName) && !IsOfProgram(names.front());
}
