/*
 * Looks up files packed into the program by path, with or without extension, and reads them as
 * bytes or text. Text builds on Bytes and Bytes on Find, which uses a table made once; List asks
 * Qt's resource tree directly.
 */
#include "engine/Assets.h"

#include "engine/Storage.h"
#include "engine/Text.h"

#include <QDir>
#include <QHash>

namespace {

QString Root()
{
    return QStringLiteral(":/assets/");
}

/// Each file under its path, and under its path without extension.
QHash<QString, QStringList> ReadTable()
{
    QHash<QString, QStringList> table;
    for (const QString& file : Storage::FilesBelow(Root())) {
        const QString path = file.mid(Root().size());
        table[path].append(file);
        const qsizetype dot = path.lastIndexOf(QLatin1Char('.'));
        // A dot in a folder's name is no extension: "a.b/c" is entered once, "a/b.png" also as
        // "a/b".
        if (dot > path.lastIndexOf(QLatin1Char('/')))
            table[path.left(dot)].append(file);
    }
    return table;
}

} // namespace

std::optional<QString> Assets::Find(const QString& path, const QStringList& endings)
{
    static const QHash<QString, QStringList> TABLE = ReadTable();
    const QStringList files = TABLE.value(path.startsWith(QLatin1Char('/')) ? path.mid(1) : path);
    if (endings.isEmpty() && !files.isEmpty())
        return files.first();
    // The endings are the outer loop, so their order decides, not that of the files. If none fits,
    // there is no answer, even though files of that name exist.
    for (const QString& ending : endings)
        for (const QString& file : files)
            if (file.endsWith(ending))
                return file;
    return std::nullopt;
}

std::optional<QByteArray> Assets::Bytes(const QString& path, const QStringList& endings)
{
    const std::optional<QString> file = Find(path, endings);
    return file ? Storage::Read(*file) : std::nullopt;
}

std::optional<QString> Assets::Text(const QString& path, const QStringList& endings)
{
    const std::optional<QByteArray> bytes = Bytes(path, endings);
    return bytes ? std::optional(Text::FromFile(*bytes)) : std::nullopt;
}

QStringList Assets::List(const QString& folder)
{
    // A folder that does not exist gives an empty list.
    return QDir(Root() + folder).entryList(QDir::Files, QDir::Name);
}
