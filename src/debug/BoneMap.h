#pragma once

#include <QStringList>

#include <optional>
#include <vector>

/// Fits a skin made for one set of bones to another.
namespace BoneMap {

/// For each bone, which of the others has its name, if any: the first. Tells the log what it finds.
std::vector<std::optional<int>> Match(const QStringList& bones, const QStringList& original);

} // namespace BoneMap
