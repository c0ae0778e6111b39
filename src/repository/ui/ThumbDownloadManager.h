#pragma once

#include "engine/Task.h"
#include "repository/ui/ProjectCards.h"

#include <deque>
#include <functional>

class Component;

/// Brings small pictures to the cards that come into sight: from a file here, or from where the project lies, a few at
/// a time. What it has fetched once it keeps.
class ThumbDownloadManager
{
public:
    using Shown = std::function<void(const ProjectCards::Card& card)>;

    /// Its downloads end with the owner. `shown`: a card has its picture now.
    ThumbDownloadManager(Component& owner, Shown shown) : m_Owner(owner), m_Shown(std::move(shown)) {}

    void Need(const IRepositoryProvider& provider, const ProjectCards::Card& card);
    void Clear();
    /// For whoever has made a new one.
    static void Keep(const IRepositoryProvider& provider, const ProjectDefinition& project, QImage picture);

private:
    struct Wanted
    {
        ProjectCards::Card card;
        QString file;
    };
    void DownloadItems();
    Task Download(Wanted wanted);

    Component& m_Owner;
    Shown m_Shown;
    std::deque<Wanted> m_Queue;
    std::vector<TaskHandle> m_Downloads;
};
