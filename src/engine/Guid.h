#pragma once

#include <QString>
#include <QUuid>

#include <optional>

/// Names for things that must never be mixed up: boards, players, teams, users.
namespace Guid {

QUuid New();
/// From now on the same names come in the same order in each run, for tests and the scripted user only.
void MakeRepeatable(quint32 seed);

/// 36 characters, lower case: "0f8fad5b-d9cb-469f-a165-70867728950e".
QString ToText(const QUuid& guid);
/// With or without hyphens and braces.
std::optional<QUuid> FromText(const QString& text);

} // namespace Guid
