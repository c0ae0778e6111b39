#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/ink/InkDefines.h"
#include "board/ink/StrokeAssociations.h"
#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "project/BoardSceneFixture.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkPreview.h"
#include "scene2d/ink/InkSelectableObject.h"

namespace {

using Shape = InkCollector::CollectorModeEnum;
using REF = SelectableObjectBehaviour::POSITION_REF;

/// Ink on the board that the scene shows.
class BoardInk : public BoardSceneFixture
{
protected:
    BoardInk() { Show(board); }

    void Show(const std::shared_ptr<BoardView>& shown)
    {
        OpenProject::m_CurrentBoardView = shown;
        shown->m_InkOverlay->SetVisible(true);
        shown->m_InkOverlay->SetEditingMode(InkOverlay::InkOverlayEditingMode::Ink);
    }

    static InkOverlay& Layer() { return *OpenProject::m_CurrentBoardView->m_InkOverlay; }

    static void Press(const std::vector<Vector3>& places)
    {
        for (size_t i = 0; i < places.size(); ++i)
            Layer().AddPointsToCollectedStroke(places[i], i == 0, i == 0);
    }
    static StrokeObjects Draw(const InkCollector::InkMode& mode, const std::vector<Vector3>& places)
    {
        InkCollector::ChangeMode(mode);
        Press(places);
        StrokeObjects drawn;
        for (const auto& stroke : Layer().FinishPointsCollection(false, true))
            drawn.push_back(Layer().GetAssociatedStrokeGameObject(stroke));
        return drawn;
    }
    static std::shared_ptr<StrokeGameObject> DrawLine(Vector3 from = {-2, 0}, Vector3 to = {2, 0})
    {
        return Draw({.CollectorMode = Shape::Line}, {from, to}).at(0);
    }

    /// The stroke that a press there would find, and not the field below it.
    static std::shared_ptr<StrokeGameObject> StrokeAt(Vector2 place)
    {
        const RayHit hit = Rays::Nearest({{place.x, place.y, -16}, {0, 0, 1}});
        const auto* stroke = hit ? hit.collider->Object()->Find<InkSelectableObject>() : nullptr;
        return stroke ? stroke->GetStrokeGameObject() : nullptr;
    }
};

} // namespace

TEST_F(BoardInk, ErasingAnyPartOfADashedArrowErasesAll)
{
    const std::vector<Vector3> line = Layer().Space().GetPointsInWorldSpace({{0.3f, 0.5f}, {0.4f, 0.5f}});
    for (int part = 0; part < 6; ++part) {
        const StrokeObjects drawn =
            Draw({.CollectorMode = Shape::Line, .Decorations = {.Arrow = true, .Dashed = true}}, line);
        ASSERT_EQ(drawn.size(), 6u);
        EXPECT_EQ(StrokeLinks::GetAllAssociatedStrokes(*board->m_Ink, board->m_DashStrokesHastable,
                                                       drawn[part]->m_AssociatedStroke)
                      .size(),
                  6u);
        OpenProject::SetEdited(false);
        board->DeleteStroke(drawn[part]->m_AssociatedStroke);
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
        EXPECT_TRUE(Layer().Ink()->Strokes.empty());
        EXPECT_TRUE(Layer().StrokeGameObjects().empty());
        EXPECT_FALSE(StrokeAt(line[0].XY() + Vector2(0.1f, 0)));
    }
}

TEST_F(BoardInk, WhatWasStoredStillBelongsTogether)
{
    const StrokeFinishing::Decorations lines[]{{.Arrow = true},
                                               {.Dashed = true, .Screen = true},
                                               {.Dashed = true, .Sine = true},
                                               {.Dashed = true, .DoubleLine = true},
                                               {.DoubleLine = true}};
    for (const StrokeFinishing::Decorations& line : lines)
        Draw({.Decorations = line}, {{-4, 0}, {0, 2}, {4, 0}});
    const QByteArray stored = Layer().Ink()->Save();
    OpenProject::m_CurrentBoardView->SetInk(Ink::Load(stored));
    StrokeAssociations::RestoreAssociations(*board);
    Layer().SetVisible(true);
    EXPECT_EQ(Layer().Ink()->Save(), stored);
    for (size_t left = std::size(lines); left > 0; --left) {
        ASSERT_FALSE(Layer().Ink()->Strokes.empty());
        board->DeleteStroke(Layer().Ink()->Strokes.back());
        EXPECT_EQ(Layer().Ink()->Strokes.empty(), left == 1);
    }
}

TEST_F(BoardInk, LockedStrokesStay)
{
    const auto line = DrawLine();
    line->inkSelectableObject()->SetLocked(true);
    board->DeleteStroke(line->m_AssociatedStroke);
    board->DeleteAllStrokes();
    line->inkSelectableObject()->Move({1, 1});
    line->inkSelectableObject()->FinishDragAndReleaseObject(false, {1, 1});
    EXPECT_EQ(StrokeAt({-1, 0}), line);
    line->inkSelectableObject()->SetLocked(false);
    board->DeleteAllStrokes();
    EXPECT_FALSE(StrokeAt({-1, 0}));
}

TEST_F(BoardInk, StrokesAreHitWhileTheirLayerShows)
{
    const auto line = DrawLine();
    const auto dot = DrawLine({3, 3}, {3.05f, 3});
    EXPECT_EQ(StrokeAt({1, 0.04f}), line);
    EXPECT_EQ(StrokeAt({3.02f, 3}), dot);
    Layer().SetVisible(false);
    EXPECT_FALSE(StrokeAt({1, 0}));
    Layer().SetVisible(true);
    EXPECT_EQ(StrokeAt({1, 0}), line);
    OpenProject::m_CurrentBoardView->SetInk(std::make_shared<Ink>());
    EXPECT_FALSE(StrokeAt({1, 0}));
}

TEST_F(BoardInk, ADashedLineIsHitBetweenItsDashes)
{
    Draw({.CollectorMode = Shape::Line, .Decorations = {.Dashed = true}}, {{-2, 0}, {2, 1}});
    for (float x = -2; x < 2; x += 0.02f)
        EXPECT_TRUE(StrokeAt({x, x / 4 + 0.5f})) << x;
}

TEST_F(BoardInk, FaintStrokesGetNoDenserWhereTheyOverlap)
{
    const auto coverOnce = [] {
        DrawList list;
        list.Fill(*Camera::Main());
        return std::ranges::count(list.Steps(), true, &DrawList::Step::coversOnce);
    };
    const StrokeObjects arrow = Draw({.CollectorMode = Shape::Line, .Decorations = {.Arrow = true}}, {{-2, 0}, {2, 0}});
    EXPECT_EQ(coverOnce(), 0);
    for (const auto& stroke : arrow) {
        stroke->m_AssociatedStroke->DrawingAttributes->Transparency = 80;
        stroke->Refresh();
    }
    EXPECT_EQ(coverOnce(), 1);
}

TEST_F(BoardInk, ADraggedStrokeKeepsItsNewPlace)
{
    const auto line = DrawLine();
    auto* field = static_cast<BoxCollider*>(FieldController::GetInFieldCoreGameObjectCollider());
    for (const float size : {1.0f, 0.5f}) { // a photo field has another size, and so other ink units
        field->Size *= size;
        line->Refresh();
        const Rect before = line->GetRectInSpace();
        InkSelectableObject& stroke = *line->inkSelectableObject();
        stroke.Move({0.5f, 0});
        stroke.Move({0.5f, 1});
        stroke.FinishDragAndReleaseObject(true, {1, 1});
        const Rect after = line->GetRectInSpace();
        EXPECT_NEAR(after.x, before.x + 1, 1e-4f);
        EXPECT_NEAR(after.y, before.y + 1, 1e-4f);
        EXPECT_EQ(StrokeAt(after.Center()), line);
        EXPECT_FALSE(StrokeAt(before.Center()));
    }
    EXPECT_FALSE(line->inkSelectableObject()->WouldMoveRemoveObject({1, 0}));
    EXPECT_TRUE(line->inkSelectableObject()->WouldMoveRemoveObject({50, 0}));
    line->inkSelectableObject()->FinishDragAndReleaseObject(false, {50, 0});
    EXPECT_TRUE(Layer().Ink()->Strokes.empty());
}

TEST_F(BoardInk, StrokesAlignByTheirEdges)
{
    const auto line = DrawLine({-2, 1}, {2, 3});
    InkSelectableObject& stroke = *line->inkSelectableObject();
    EXPECT_EQ(stroke.GetObjectPosition(REF::TOP).XY(), Vector2(0, 3));
    EXPECT_EQ(stroke.GetObjectPosition(REF::LEFT).XY(), Vector2(-2, 2));
    stroke.SetObjectPosition({5, 0}, REF::RIGHT);
    EXPECT_NEAR(line->GetRectInSpace().x, 1, 1e-4f);
    EXPECT_NEAR(line->GetRectInSpace().y, -1, 1e-4f);
}

TEST_F(BoardInk, CopiesShowAndBelongTogether)
{
    Draw({.CollectorMode = Shape::Line, .Decorations = {.Arrow = true}}, {{-2, 0}, {2, 0}});
    const StrokeList copies = board->CopyStrokes(StrokeList(Layer().Ink()->Strokes), true);
    ASSERT_EQ(copies.size(), 2u);
    EXPECT_TRUE(Layer().GetAssociatedStrokeGameObject(copies[0])->m_InkGameObject());
    board->DeleteStroke(copies[1]);
    EXPECT_EQ(Layer().Ink()->Strokes.size(), 2u);
}

TEST_F(BoardInk, ThePreviewReachesThePointerInEveryPicture)
{
    const auto drawn = [] { return Scene::FindFirst<InkPreview>()->Object()->Find<MeshRenderer>()->WorldBounds(); };
    const auto end = [&drawn] { return drawn().Max().x - drawn().extents.y; }; // without the round end
    InkCollector::ChangeMode({});
    Press({{0, 0}});
    for (float x = 0.05f; x < 2; x += 0.05f) {
        Layer().AddPointsToCollectedStroke({x, 0}, false, false);
        MainLoop::StepFrame();
        EXPECT_NEAR(end(), x, 1e-3f);
    }
    // The pointer is further on than the board has been told.
    Input::AddMouseMove(Camera::Main()->WorldToScreen({4, 0}).XY());
    Input::AddButton(0, true);
    MainLoop::StepFrame();
    EXPECT_NEAR(end(), 4, 0.02f);
    Input::AddButton(0, false);
    MainLoop::StepFrame();
    Layer().FinishPointsCollection(false, true);
    MainLoop::StepFrame();
    EXPECT_EQ(drawn().extents, Vector3());

    // A curve shows where it can be bent, until it is done.
    const auto* marker = FieldController::GetCurveControlPoint()->Find<MeshRenderer>();
    Draw({.CollectorMode = Shape::CurveWithControlPoint}, {{-2, 0}, {2, 2}});
    MainLoop::StepFrame();
    EXPECT_TRUE(marker->IsEnabled());
    const auto screen = [](Vector3 place) { return Camera::Main()->WorldToScreen(place).XY(); };
    EXPECT_LT(Vector2::Distance(screen(marker->Object()->Position()), screen({0, 1})), 1);
    Layer().SetEditingMode(InkOverlay::InkOverlayEditingMode::None);
    MainLoop::StepFrame();
    EXPECT_FALSE(marker->IsEnabled());
}

TEST_F(BoardInk, EveryColourStandsOutOnEveryGround)
{
    const auto edgeAround = [](Color color) {
        InkCollector::ChangeColor(color);
        const auto line = Draw({.CollectorMode = Shape::Line}, {{-2, 0}, {2, 2}}).at(0);
        return line->Drawn(StrokeGameObject::EDGES).Colors.at(0);
    };
    for (const char* dark : {"000000", "031A4B", "FF0000", "008000", "00A000", "0000FF", "800080"})
        EXPECT_EQ(edgeAround(*Color::FromHex(dark)), Color::White()) << dark;
    for (const char* light : {"FFFFFF", "FFFF00", "FF8000", "00FFFF", "BFBFBF"})
        EXPECT_EQ(edgeAround(*Color::FromHex(light)), *Color::FromHex("1C1C1C")) << light;
}

TEST_F(BoardInk, PicturesOfBoardsLeaveOutWhatIsBeingDrawn)
{
    const auto countCorners = [](const Camera& camera) {
        DrawList list;
        list.Fill(camera);
        return list.Vertices().size();
    };
    const Camera& thumbnails = *Scene::Find("2dView/Cameras/ThumbCamera")->Find<Camera>();
    const size_t inWindow = countCorners(*Camera::Main());
    const size_t inPicture = countCorners(thumbnails);
    Draw({.CollectorMode = Shape::CurveWithControlPoint}, {{-2, 0}, {2, 2}});
    MainLoop::StepFrame();
    EXPECT_GT(countCorners(*Camera::Main()), inWindow);
    EXPECT_EQ(countCorners(thumbnails), inPicture);
}

TEST_F(BoardInk, WhatIsDoneToAFreeStrokeIsDoneToItsCopiesInOtherKeyFrames)
{
    const auto animation = std::make_shared<AnimatedBoardView>(team1, team2);
    Show(animation);
    CurrentAnimation::AnimatedBoardSelected(animation);
    animation->AddFrameFromFile(std::make_shared<AnimatedBoardFrameModel>());
    animation->SetNumberOfFramesFromFile(2);
    animation->m_CurrentFrame = 0;
    const auto line = DrawLine();
    const auto copy = animation->CopyStrokes({line->m_AssociatedStroke}, false).at(0);
    animation->m_BoardFrames[0]->m_StrokeList = {line->m_AssociatedStroke};
    animation->m_BoardFrames[1]->m_StrokeList = {copy};

    InkSelectableObject& stroke = *line->inkSelectableObject();
    EXPECT_TRUE(stroke.canMove());
    stroke.MoveStroke({1, 0}, true);
    EXPECT_TRUE(copy->LikelySameStroke(*line->m_AssociatedStroke));
    stroke.SetColor({1, 0, 0});
    EXPECT_EQ(copy->DrawingAttributes->m_Color, Color(1, 0, 0));
    stroke.SetLocked(true);
    EXPECT_TRUE(copy->IsLocked());
    stroke.SetLocked(false);

    animation->m_CurrentFrame = 1; // the stroke is not of this key frame
    EXPECT_FALSE(stroke.canMove());
    line->m_AssociatedStroke->ExtendedProperties.Add(InkDefines::STROKE_ASSOCIATED_PATH, 1);
    EXPECT_FALSE(stroke.canBeLocked());
}
