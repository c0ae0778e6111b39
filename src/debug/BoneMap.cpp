/*
 * Looks up bone names in another list of names and returns the indices.
 */
#include "debug/BoneMap.h"

#include "engine/Log.h"

std::vector<std::optional<int>> BoneMap::Match(const QStringList& bones, const QStringList& original)
{
    std::vector<std::optional<int>> matches;
    int count = 0;
    for (const QString& bone : bones) {
        const int match = int(original.indexOf(bone));
        if (match >= 0) {
            Log::Info(QStringLiteral("Found bone: %1 x %2").arg(matches.size()).arg(match));
            ++count;
        }
        // Also pushed without a match, so index i belongs to bones[i]: A, B against B gives none,
        // 0.
        matches.push_back(match >= 0 ? std::optional(match) : std::nullopt);
    }
    Log::Info(QStringLiteral("Found bones: %1").arg(count));
    return matches;
}
