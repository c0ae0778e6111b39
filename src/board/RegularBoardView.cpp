#include "board/RegularBoardView.h"

#include "scene2d/PlayerGameObject.h"

void RegularBoardView::SetFingersForBoard()
{
    DeactivateFingers();
    for (const auto& light : m_Godfingers.godfingerList)
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (player->m_ObjectModel->m_UniqueId == light->playerGuid && player->m_InField)
                    if (PlayerGameObject* token = player->Token())
                        token->SetGodFingerOutlineActive(true, light->color.WithAlpha(1.0f));
}
