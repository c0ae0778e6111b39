#pragma once

#include "engine/Picture.h"

#include <algorithm>
#include <future>
#include <memory>
#include <optional>
#include <vector>

/// The few pictures used last, so that going back and forth between boards draws none of them again.
template <class Key>
class RecentPictures
{
public:
    template <class Draw>
    std::shared_ptr<Picture> Get(const Key& key, Draw draw)
    {
        const auto known =
            std::find_if(m_Pictures.begin(), m_Pictures.end(), [&key](const auto& kept) { return kept.first == key; });
        if (known != m_Pictures.end()) {
            std::rotate(known, known + 1, m_Pictures.end());
            return m_Pictures.back().second;
        }
        if (m_Pictures.size() == KEPT)
            m_Pictures.erase(m_Pictures.begin());
        const bool isComing = m_Coming && m_Coming->first == key;
        std::shared_ptr<Picture> picture = isComing ? m_Coming->second.get() : draw();
        if (isComing)
            m_Coming.reset();
        return m_Pictures.emplace_back(key, std::move(picture)).second;
    }
    /// Begins to draw one on a thread of its own, for whoever gets it first.
    template <class Draw>
    void Prepare(const Key& key, Draw draw)
    {
        m_Coming.emplace(key, std::async(std::launch::async, std::move(draw)));
    }
    void Clear()
    {
        m_Pictures.clear();
        m_Coming.reset();
    }

private:
    static constexpr size_t KEPT = 4;
    std::vector<std::pair<Key, std::shared_ptr<Picture>>> m_Pictures; ///< last used last
    std::optional<std::pair<Key, std::future<std::shared_ptr<Picture>>>> m_Coming;
};
