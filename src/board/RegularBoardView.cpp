/*
 * Pairs each visible highlight with the views of its player in both teams and announces them
 * together in one Lit event, sent even when there are none.
 */
#include "board/RegularBoardView.h"

void RegularBoardView::SetFingersForBoard()
{
    Lights lights;
    for (const auto& light : m_Godfingers.godfingerList)
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (player->m_ObjectModel->m_UniqueId == light->playerGuid && light->isVisible)
                    lights.emplace_back(player.get(), light->color.WithAlpha(1.0f));
    Lit(*this, lights);
}
