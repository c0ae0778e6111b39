#pragma once

/// What the tags of a project become on a drive or server when it is sent there. Others may have tagged it meanwhile,
/// so only what was added or taken off here since both were in step counts.
template <class Set>
Set MergedTags(const Set& hereBefore, const Set& here, Set there)
{
    for (const auto& tag : hereBefore)
        if (!here.contains(tag))
            there.erase(tag);
    for (const auto& tag : here)
        if (!hereBefore.contains(tag))
            there.insert(tag);
    return there;
}
