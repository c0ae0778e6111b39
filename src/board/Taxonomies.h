#pragma once

#include <QString>

#include <algorithm>
#include <utility>
#include <vector>

/// Tag numbers by provider, in the order in which the providers were first seen: files keep it. "lumo" is the maker's
/// own service.
class Taxonomies : public std::vector<std::pair<QString, std::vector<int>>>
{
public:
    using vector::vector;

    /// Made when missing.
    std::vector<int>& operator[](const QString& provider)
    {
        const auto known = std::ranges::find(*this, provider, &value_type::first);
        return known != end() ? known->second : emplace_back(provider, std::vector<int>()).second;
    }
};
