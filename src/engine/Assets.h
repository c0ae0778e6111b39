#pragma once

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <optional>

/// The files packed into the program, by their path below assets/, with or without extension: "Quenda/en". All answers
/// but the first come from a table, so asking for what is not there costs next to nothing.
namespace Assets {

/// Where Qt finds the file. When several differ in their extension only, the endings (".png") choose, in their order;
/// without endings it is the first by name.
std::optional<QString> Find(const QString& path, const QStringList& endings = {});
std::optional<QByteArray> Bytes(const QString& path, const QStringList& endings = {});
std::optional<QString> Text(const QString& path, const QStringList& endings = {});

/// Names with extension of the files directly in a folder.
QStringList List(const QString& folder);

} // namespace Assets
