/*
 * Merges this window's list with the file's, using the entries that Begin recorded to tell who
 * changed what.
 */
#include "shell/SharedList.h"

std::string SharedList::NameOf(const Json& entry) const
{
    std::string name;
    // The line break after each member keeps "ab", "c" apart from "a", "bc".
    for (const char* member : m_Members)
        name += JsonMember(entry, member, QString()).toStdString() + '\n';
    return name;
}

SharedList::Entries SharedList::ByName(const Json& list) const
{
    Entries entries;
    for (const Json& entry : list)
        entries.emplace(NameOf(entry), entry);
    return entries;
}

Json SharedList::Merge(const Json& own, const Json& file) const
{
    if (!file.is_array())
        return own;
    const Entries mine = ByName(own);
    const Entries theirs = ByName(file);
    Json merged = Json::array();
    for (const Json& entry : own) {
        const std::string name = NameOf(entry);
        const auto known = m_Own.find(name);
        // New or changed here: ours counts. Unchanged: the file's version counts, and if the file
        // lacks it, it was removed there.
        if (known == m_Own.end() || known->second != entry)
            merged.push_back(entry);
        else if (const auto other = theirs.find(name); other != theirs.end())
            merged.push_back(other->second);
    }
    for (const auto& [name, entry] : theirs)
        if (!m_Own.contains(name) && !mine.contains(name))
            merged.push_back(entry);
    return merged;
}
