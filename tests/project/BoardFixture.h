#pragma once

#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "engine/SceneObject.h"
#include "project/BoardManager.h"
#include "scene2d/ShownViews.h"
#include "scene2d/items/ItemTemplates.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

/// A field of 20 by 10 units with two sample teams and one static board on show.
class BoardFixture : public testing::Test
{
protected:
    BoardFixture()
    {
        QuendaManager::Initialize(0);
        ItemTemplates::Register();
        ShownViews::Start();
        OpenProject::m_BoardViewList.clear();
        OpenProject::m_AnimationBoardViewList.clear();
        FieldArea::m_ColliderX = -10;
        FieldArea::m_ColliderY = 5;
        FieldArea::m_ColliderWidth = 20;
        FieldArea::m_ColliderHeight = 10;
        FieldArea::m_ColliderBounds = {-10, -5, 20, 10};
        OpenProject::m_CurrentTeam1Model = TeamModel::GenerateDummyTeam(true);
        OpenProject::m_CurrentTeam2Model = TeamModel::GenerateDummyTeam(false);
        board = std::make_shared<RegularBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
        BoardManager::AddBoardView(board);
        OpenProject::m_CurrentBoardView = board;
    }

    std::shared_ptr<ItemView> AddItem(ObjectModel::OBJECT_TYPE type, float x = 1, float y = 1)
    {
        const auto item = board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type));
        item->DropPlayerInField(true, x, y, true);
        return item;
    }

    std::shared_ptr<RegularBoardView> board;
};
