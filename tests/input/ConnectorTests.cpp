#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "input/InputFixture.h"
#include "project/Main.h"
#include "tools/effects/ConnectorObject.h"
#include "tools/effects/ConnectorViewer.h"

namespace {

class Connecting : public InputFixture
{
protected:
    /// Which parts of all lines show: "101".
    static std::string Shown()
    {
        std::string shown;
        for (const LineRenderer* part : Main::connectorViewer2D()->Object()->FindAllBelow<LineRenderer>())
            shown += part->IsEnabled() ? '1' : '0';
        return shown;
    }
    /// Puts four players on the field and joins them.
    static std::shared_ptr<ConnectorView> Join(BoardView& board)
    {
        const auto connector = board.m_Connectors.AddNewConnector();
        connector->isVisible = true;
        for (int i = 0; i < 4; ++i) {
            const auto& player = board.m_TeamView1.m_PlayerViewList[i];
            player->SetNormPosition({0.2f + 0.2f * float(i), 0.5f}, true);
            connector->AddPlayer(player->m_ObjectModel->m_UniqueId);
        }
        return connector;
    }
};

TEST_F(Connecting, LinesJoinThoseOnTheField)
{
    const auto connector = Join(*board);
    board->m_Connectors.AddNewConnector()->CopyFrom(*connector);
    board->m_Connectors.connectors[1]->isVisible = false;
    BoardManager::UpdateConnectors();
    EXPECT_EQ(Shown(), "111");

    const auto& second = board->m_TeamView1.m_PlayerViewList[1];
    const Vector2 start = ScreenAt(*second);
    Touch(Phase::BEGAN, start);
    Touch(Phase::MOVED, start + Vector2(0, 100));
    EXPECT_EQ(Shown(), "001") << "while the player is dragged";
    Touch(Phase::ENDED, start + Vector2(0, 100));
    EXPECT_EQ(Shown(), "111");
    const auto* part = Main::connectorViewer2D()->Object()->FindBelow<LineRenderer>();
    EXPECT_EQ(part->Points().at(1), Vector3(second->Position().XY(), ConnectorObject::LINE_Z));

    const auto& third = board->m_TeamView1.m_PlayerViewList[2];
    ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*second), ObjectGameObject::Of(*third)}, true);
    Touch(Phase::BEGAN, ScreenAt(*second));
    Touch(Phase::MOVED, ScreenAt(*second) + Vector2(0, 50));
    EXPECT_EQ(Shown(), "000") << "while both are dragged";
    Touch(Phase::ENDED, ScreenAt(*second));
    EXPECT_EQ(Shown(), "111");

    second->DropPlayerOutOfField(true);
    EXPECT_EQ(Shown(), "001");
}

TEST_F(Connecting, LinesShowInTheirKeyFrames)
{
    const auto animation = std::make_shared<AnimatedBoardView>(team1, team2);
    OpenProject::m_CurrentBoardView = animation;
    BoardManager::ShowGameObjects(animation);
    const auto connector = Join(*animation);
    connector->startIndex = 1;
    connector->endIndex = 2;
    BoardManager::UpdateConnectors();
    const char* const shownByFrame[] = {"000", "111", "111", "000"};
    for (int frame = 0; frame < 4; ++frame) {
        Main::connectorViewer2D()->UpdateConnectorsForAnimation(frame);
        EXPECT_EQ(Shown(), shownByFrame[frame]) << frame;
    }
}

TEST_F(Connecting, LinesGoWithTheirLastKeyFrame)
{
    const auto animation = std::make_shared<AnimatedBoardView>(team1, team2);
    OpenProject::m_CurrentBoardView = animation;
    CurrentAnimation::AnimatedBoardSelected(animation);
    BoardManager::ShowGameObjects(animation);
    const auto connector = Join(*animation);
    animation->NextFrame(true);
    animation->NextFrame(true);
    connector->startIndex = 1;
    connector->endIndex = 2;
    BoardManager::UpdateConnectors();
    EXPECT_EQ(Shown(), "111");
    AnimatedBoardManager::DeleteCurrentFrame();
    EXPECT_EQ(Shown(), "111") << "one is left";
    AnimatedBoardManager::DeleteCurrentFrame();
    EXPECT_TRUE(animation->m_Connectors.connectors.empty());
    EXPECT_EQ(Shown(), "");
}

} // namespace
