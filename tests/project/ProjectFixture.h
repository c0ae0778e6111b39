#pragma once

#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "engine/Scene.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/Scene2d.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

/// The program's board with a new soccer project.
class ProjectFixture : public testing::Test
{
protected:
    ProjectFixture()
    {
        QuendaManager::Initialize(0);
        UserSettings::m_Tutorial3d = true; // or a dialog would cover the 3D view
        BoardScene::Build();
        Scene2d::LayOut();
        BoardManager();
    }
    ~ProjectFixture() override
    {
        BoardManager::Release();
        Scene::Clear();
    }

    static BoardView& Current() { return *OpenProject::m_CurrentBoardView; }
    static std::shared_ptr<BoardView> Board(int index) { return OpenProject::m_BoardViewList.at(index); }
    static std::shared_ptr<PlayerView> Player(const BoardView& board, int index)
    {
        return board.m_TeamView1.m_PlayerViewList.at(index);
    }
    static std::shared_ptr<ItemView> AddItem(ObjectModel::OBJECT_TYPE type, Vector2 place = {0.5f, 0.5f})
    {
        const auto item = Current().m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type));
        BoardLooks::SuitToCamera(*item);
        item->SetNormPosition(place, true);
        return item;
    }
    static std::vector<QString> Names()
    {
        std::vector<QString> names;
        for (const auto& board : OpenProject::m_BoardViewList)
            names.push_back(board->m_BoardName);
        return names;
    }
};
