/*
 * Gives each test a fresh 2D scene with teams, tokens and a board, and clears it afterwards. Each
 * step of the constructor uses the ones before it: the field is measured once the scene is laid
 * out, and the board comes after the tokens.
 */
#pragma once

#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "scene2d/FieldController.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/Scene2d.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

/// The 2D scene with two sample teams and one static board on show.
class SceneFixture : public testing::Test
{
protected:
    // Another build function may be passed, but it must create the field collider that is read
    // below.
    explicit SceneFixture(void (*build)() = &Scene2d::Build)
    {
        QuendaManager::Initialize(0);
        build();
        Scene2d::LayOut();
        const Bounds field = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
        FieldArea::m_ColliderX = field.Min().x;
        // Here y is the field's upper edge, whereas m_ColliderBounds starts from the lower one.
        FieldArea::m_ColliderY = field.Max().y;
        FieldArea::m_ColliderWidth = field.Size().x;
        FieldArea::m_ColliderHeight = field.Size().y;
        FieldArea::m_ColliderBounds = {field.Min().x, field.Min().y, field.Size().x, field.Size().y};
        team1 = OpenProject::m_CurrentTeam1Model = TeamModel::GenerateDummyTeam(true);
        team2 = OpenProject::m_CurrentTeam2Model = TeamModel::GenerateDummyTeam(false);
        GameObjectManager::CreateGameObjectsFromTeamModels(*team1, *team2);
        board = std::make_shared<RegularBoardView>(team1, team2);
        OpenProject::m_CurrentBoardView = board;
    }
    ~SceneFixture() override
    {
        // The board member still holds the board while the scene is cleared, as members are
        // destroyed after this body.
        OpenProject::m_CurrentBoardView.reset();
        Scene::Clear();
    }

    // The place is a fraction of the field, so the default is its centre.
    std::shared_ptr<ItemView> AddItem(ObjectModel::OBJECT_TYPE type, Vector2 place = {0.5f, 0.5f})
    {
        const auto item = board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type), *board);
        item->SetNormPosition(place, true);
        return item;
    }

    std::shared_ptr<TeamModel> team1;
    std::shared_ptr<TeamModel> team2;
    std::shared_ptr<RegularBoardView> board;
};
