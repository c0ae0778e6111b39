#pragma once

#include "engine/Json.h"

#include <map>
#include <vector>

/// Lets several windows share a file with a list: each writes what it has added, changed or taken away itself, and
/// leaves what the others did. Two entries are the same thing when these members are equal.
class SharedList
{
public:
    explicit SharedList(std::vector<const char*> members) : m_Members(std::move(members)) {}

    /// What to write now, given what stands in the file. A file that holds no list has lost it, so this one's counts.
    Json Merge(const Json& own, const Json& file) const;
    void Begin(const Json& own) { m_Own = ByName(own); } ///< once it is read, or written

private:
    using Entries = std::map<std::string, Json>;
    std::string NameOf(const Json& entry) const;
    Entries ByName(const Json& list) const;

    std::vector<const char*> m_Members;
    Entries m_Own; ///< when it was last read or written
};
