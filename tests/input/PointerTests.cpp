#include "board/AnimatedBoardView.h"
#include "board/ink/InkDefines.h"
#include "engine/Screen.h"
#include "input/Drag.h"
#include "input/InputFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkCollector.h"
#include "scene2d/ink/InkPreview.h"
#include "ui/ActivityCount.h"
#include "ui/PopUpController.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using Shape = InkCollector::CollectorModeEnum;

class Pointer : public InputFixture
{
protected:
    ~Pointer() override { Clock::SetTargetFrameRate(30); }

    const std::vector<std::shared_ptr<Stroke>>& Strokes() const
    {
        return OpenProject::m_CurrentBoardView->m_InkOverlay->Ink()->Strokes;
    }
    static void Click(int button, Vector2 screen)
    {
        Input::AddMouseMove(screen);
        Input::AddButton(button, true);
        Input::AddButton(button, false);
        Frames(8);
    }
};

/// Keeps whom each stroke was drawn from.
class RecordingBoard : public AnimatedBoardView
{
public:
    using AnimatedBoardView::AnimatedBoardView;
    void StrokesAdded(const StrokeList&, const std::shared_ptr<AnimatedObjectView>& object) override
    {
        starters.push_back(object);
    }
    std::vector<std::shared_ptr<AnimatedObjectView>> starters;
};

TEST_F(Pointer, TheMouseSelectsToo)
{
    const auto first = AddItem(OBJECT_TYPE::CONE, {0.3f, 0.5f});
    const auto second = AddItem(OBJECT_TYPE::CONE, {0.6f, 0.5f});
    Click(0, ScreenAt(*first));
    EXPECT_TRUE(Selected().empty()) << "a tap opens no toolbar";
    Click(1, ScreenAt(*first));
    EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{first}));
    Click(0, ScreenAt(*second));
    EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{second}));
    ItemToolbar::SetMultipleSelecting(true);
    Click(0, ScreenAt(*first));
    EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{second, first}));
    Click(0, ScreenAt(*second));
    EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{first}));
    Click(1, ScreenAt(Vector3(0, 5)));
    EXPECT_FALSE(Selected().empty()) << "while several are being selected, the field closes nothing";
    ItemToolbar::SetMultipleSelecting(false);
    Click(1, ScreenAt(Vector3(0, 5)));
    EXPECT_TRUE(Selected().empty());
}

TEST_F(Pointer, WhatLiesOnTopIsHeld)
{
    const auto player = board->m_TeamView1.m_PlayerViewList[0];
    player->SetNormPosition({0.5f, 0.5f}, true);
    const auto below = AddItem(OBJECT_TYPE::CONE);
    const auto above = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*player);
    for (const ObjectView* next : std::initializer_list<const ObjectView*>{above.get(), below.get(), player.get()}) {
        EXPECT_EQ(ScreenAt(*next), start);
        Drag({start, start + Vector2(0, 90)});
        EXPECT_NEAR(ScreenAt(*next).y, start.y + 90, 0.5f);
    }
}

TEST_F(Pointer, AFingerThatTheSystemTakesAwayPressesNothing)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    Touch(Phase::BEGAN, start);
    Touch(Phase::CANCELLED, start);
    Frames(40);
    EXPECT_TRUE(Selected().empty());

    Touch(Phase::BEGAN, start);
    Touch(Phase::MOVED, start + Vector2(60, 0));
    Touch(Phase::CANCELLED, start + Vector2(60, 0));
    EXPECT_EQ(EditingMode::m_BoardManagerState, MODE::MOVE_MODE);
    EXPECT_NEAR(ScreenAt(*cone).x, start.x + 60, 0.1f);
}

TEST_F(Pointer, AReleaseThatWasMissedEndsTheDragToo)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    for (const bool dialog : {false, true}) {
        Touch(Phase::BEGAN, start);
        Touch(Phase::MOVED, start + Vector2(0, 60));
        dialog ? EditingMode::DialogShown(true) : ActivityCount::ShowActivity(true);
        Touch(Phase::ENDED, start + Vector2(0, 60));
        Frames();
        dialog ? EditingMode::DialogShown(false) : ActivityCount::ShowActivity(false);
        Frames();
        EXPECT_EQ(EditingMode::m_BoardManagerState, MODE::MOVE_MODE);
        EXPECT_NEAR(ScreenAt(*cone).y, start.y + 60, 0.5f);
        cone->SetNormPosition({0.5f, 0.5f}, true);
    }
}

TEST_F(Pointer, AReleaseThatWasMissedIsNoLongPress)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    Touch(Phase::BEGAN, ScreenAt(*cone));
    Frames(7);
    ActivityCount::ShowActivity(true);
    Touch(Phase::ENDED, ScreenAt(*cone));
    Frames(15);
    ActivityCount::ShowActivity(false);
    Tap({20, 400});
    EXPECT_TRUE(Selected().empty());
}

TEST_F(Pointer, TheBoardFollowsEachMoveAtAboutThirtyAPicture)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Free});
    EditingMode::ChangeMode(MODE::INK);
    const std::pair<int, size_t> pointsByFrameRate[] = {{30, 12}, {31, 12}, {60, 7}};
    for (const auto& [rate, points] : pointsByFrameRate) {
        Clock::SetTargetFrameRate(rate);
        Touch(Phase::BEGAN, {300, 400});
        for (int i = 1; i <= 12; ++i)
            Touch(Phase::MOVED, {300.0f + 20.0f * float(i), 400});
        const InkCollector* collector = InkCollector::Active();
        ASSERT_TRUE(collector);
        EXPECT_NEAR(double(collector->CollectedPoints().size()), double(points), 1.0) << rate;
        Touch(Phase::ENDED, {560, 400});
        // However quick the hand, the line ends where it let go.
        const Vector3 end = OpenProject::m_CurrentBoardView->m_InkOverlay->Space().GetPointInWorldSpace(
            Strokes().back()->GetLastPoint());
        EXPECT_NEAR(ScreenAt(end).x, 560, 0.5f) << rate;
    }
}

TEST_F(Pointer, QuickHandsReachWhereTheyLetGo)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    Touch(Phase::BEGAN, start);
    Touch(Phase::MOVED, start + Vector2(40, 0));
    Touch(Phase::ENDED, start + Vector2(90, 0));
    EXPECT_NEAR(ScreenAt(*cone).x, start.x + 90, 0.5f);

    InkCollector::ChangeMode({.CollectorMode = Shape::Line});
    EditingMode::ChangeMode(MODE::INK);
    Touch(Phase::BEGAN, {300, 500});
    Touch(Phase::ENDED, {400, 500});
    ASSERT_EQ(Strokes().size(), 1u);
    EXPECT_NEAR(Strokes()[0]->GetLastPoint().X - Strokes()[0]->GetPoint(0).X, 100 / 887.0f, 0.002f);
}

TEST_F(Pointer, TheBoardFollowsNoFingerThatOutlivedTheFirst)
{
    const auto second = [](Phase phase, Vector2 screen) {
        Input::AddTouch(2, phase, screen);
        Frames();
    };
    EditingMode::ChangeMode(MODE::INK);
    for (const Shape shape : {Shape::Line, Shape::CurveWithControlPoint}) {
        InkCollector::ChangeMode({.CollectorMode = shape});
        Touch(Phase::BEGAN, {300, 400}); // a tap with two fingers
        second(Phase::BEGAN, {500, 500});
        Touch(Phase::ENDED, {300, 400});
        second(Phase::MOVED, {505, 500});
        second(Phase::ENDED, {505, 500});
        Frames(7);
        EXPECT_TRUE(Strokes().empty());

        Touch(Phase::BEGAN, {300, 400}); // a hand that comes down beside the finger
        Touch(Phase::MOVED, {400, 400});
        second(Phase::BEGAN, {500, 500});
        Touch(Phase::ENDED, {400, 400});
        second(Phase::MOVED, {505, 500});
        second(Phase::ENDED, {505, 500});
        EXPECT_EQ(Strokes().size(), shape == Shape::Line ? 1u : 0u) << "a curve waits for its control point";
        board->DeleteAllStrokes();
    }
}

TEST_F(Pointer, QuickPressesApartAreNoDoubleClick)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
    EditingMode::ChangeMode(MODE::INK);
    for (const Vector2 corner : {Vector2{300, 400}, {500, 400}, {500, 600}}) {
        Touch(Phase::BEGAN, corner);
        Touch(Phase::ENDED, corner);
    }
    Frames(7);
    ASSERT_TRUE(InkCollector::Active());
    EXPECT_TRUE(InkCollector::Active()->CanFinishPolygon());
}

/// Of a polygon that is being drawn.
std::vector<Vector2> Corners()
{
    std::vector<Vector2> corners;
    for (const Vector3& point : InkCollector::Active()->CollectedPoints()) {
        const Vector2 screen = Camera::Main()->WorldToScreen(point).XY();
        corners.emplace_back(std::round(screen.x), std::round(screen.y));
    }
    corners.pop_back(); // the pointer
    return corners;
}

TEST_F(Pointer, APolygonHasACornerWhereADraggedSideEnds)
{
    const auto mouse = [](Phase phase, Vector2 screen) {
        Input::AddMouseMove(screen);
        if (phase != Phase::MOVED)
            Input::AddButton(0, phase == Phase::BEGAN);
        Frames();
    };
    const auto pen = [](Phase phase, Vector2 screen) {
        Input::AddPen(phase != Phase::ENDED, screen);
        Frames();
    };
    const struct
    {
        const char* what;
        std::function<void(Phase, Vector2)> hand;
        int framesASide;
    } cases[]{{"a finger", Touch, 15},       {"a quick finger", Touch, 1}, {"the mouse", mouse, 15},
              {"the quick mouse", mouse, 1}, {"a pen", pen, 15},           {"a quick pen", pen, 1}};
    const std::vector<Vector2> rectangle{{300, 300}, {500, 300}, {500, 450}, {300, 450}};
    const Vector2 nearly(6, -5); // nobody meets a corner again to the pixel
    EditingMode::ChangeMode(MODE::INK);
    for (const auto& [what, hand, frames] : cases) {
        InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
        const auto drag = [&hand, frames](Vector2 from, Vector2 to) {
            hand(Phase::BEGAN, from);
            hand(Phase::MOVED, (from + to) * 0.5f);
            Frames(frames);
            hand(Phase::MOVED, to);
            hand(Phase::ENDED, to);
        };
        drag(rectangle[0], rectangle[1]);
        drag(rectangle[1] + nearly, rectangle[2]);
        drag(rectangle[2] + nearly, rectangle[3]);
        Frames(7);
        ASSERT_TRUE(InkCollector::Active()) << what;
        EXPECT_EQ(Corners(), rectangle) << what;
        drag(rectangle[3] + nearly, rectangle[0] + nearly); // as one may, or not
        Frames(7);
        EXPECT_EQ(Corners(), rectangle) << what;
        board->m_InkOverlay->m_InkCollector.DiscardStroke();
    }

    const std::vector<Vector2> narrow{{300, 300}, {500, 300}, {500, 320}, {300, 320}};
    for (size_t i = 0; i < 4; ++i)
        Drag({narrow[i], narrow[(i + 1) % 4]});
    Frames(7);
    EXPECT_EQ(Corners(), narrow);
}

TEST_F(Pointer, AFingerThatSlipsWhileItSetsACornerDrawsNoSide)
{
    auto& line = *Scene::FindFirst<InkPreview>()->Object()->Find<MeshRenderer>();
    const auto rightEnd = [&line] { return ScreenAt(line.WorldBounds().Max()).x; };
    constexpr float HALF_LINE = 6;
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
    EditingMode::ChangeMode(MODE::INK);
    Tap({300, 300});
    for (const Vector2 corner : {Vector2{500, 300}, {500, 450}}) {
        Touch(Phase::BEGAN, corner);
        Frames(15);
        Touch(Phase::MOVED, corner + Vector2(20, 0));
        EXPECT_NEAR(rightEnd(), corner.x + 20, HALF_LINE) << "it may be about to draw one";
        Touch(Phase::ENDED, corner + Vector2(20, 0));
        Frames(7);
        EXPECT_NEAR(rightEnd(), corner.x, HALF_LINE);
    }
    const size_t open = line.CurrentMesh()->Indices.size();
    Drag({{500, 450}, {305, 295}});
    Frames(7);
    EXPECT_GT(line.CurrentMesh()->Indices.size(), open) << "the side that leads back to the first corner stays";
    const float before = rightEnd();
    Input::AddMouseMove({503, 450});
    Frames();
    EXPECT_NEAR(rightEnd(), before + 3, 1) << "a mouse leads the next side from the first pixel on";
}

TEST_F(Pointer, APinchAndALostFingerLeaveThePolygonItsCorners)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
    EditingMode::ChangeMode(MODE::INK);
    Drag({{300, 300}, {500, 300}});
    Drag({{500, 300}, {500, 450}});
    for (const auto& [phase, way] : {std::pair{Phase::BEGAN, 0.0f}, {Phase::MOVED, 40.0f}, {Phase::ENDED, 40.0f}}) {
        Input::AddTouch(2, phase, {650 + way, 450});
        Touch(phase, {500 - way, 450});
    }
    Touch(Phase::BEGAN, {500, 450});
    Touch(Phase::MOVED, {300, 450});
    Touch(Phase::CANCELLED, {300, 450});
    Frames(7);
    EXPECT_EQ(Corners(), (std::vector<Vector2>{{300, 300}, {500, 300}, {500, 450}}));
}

TEST_F(Pointer, ADoubleTapIsAPressForTheToolWhereItOpensNothing)
{
    const auto doubleTap = [](Vector2 screen) {
        for (int i = 0; i < 2; ++i) {
            Touch(Phase::BEGAN, screen);
            Touch(Phase::ENDED, screen);
        }
        Frames(7);
    };
    const auto cone = AddItem(OBJECT_TYPE::CONE, {0.3f, 0.3f});
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
    EditingMode::ChangeMode(MODE::INK);
    for (const Vector2 last : {Vector2{500, 600}, ScreenAt(*cone)}) {
        Tap({300, 400});
        Tap({500, 400});
        doubleTap(last);
        ASSERT_TRUE(InkCollector::Active());
        EXPECT_TRUE(InkCollector::Active()->CanFinishPolygon()) << "its last corner";
        board->m_InkOverlay->m_InkCollector.DiscardStroke();
    }

    EditingMode::ChangeMode(MODE::INK_ERASE);
    const size_t before = Strokes().size();
    board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    doubleTap(ScreenAt(Vector3(1, 0)));
    EXPECT_EQ(Strokes().size(), before);

    EditingMode::ChangeMode(MODE::TEXT_MODE);
    ToolbarController::OpenTextToolbar(nullptr, true); // as its button does
    doubleTap(ScreenAt(Vector3(2, 2)));
    EXPECT_EQ(board->m_TextObjects.textList.size(), 1u);
    ToolbarController::CloseToolbars();

    board->m_InkOverlay->CreateStrokeFromSpacePoints({cone->Position(), cone->Position() + Vector3(3, 0)});
    EditingMode::ChangeMode(MODE::INK_ERASE);
    doubleTap(ScreenAt(*cone));
    EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{cone}));
    EXPECT_EQ(Strokes().size(), before + 1) << "it opened something";
}

TEST_F(Pointer, LockedStrokesDoNotShieldOthersFromTheEraser)
{
    const auto locked = board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    const auto other = board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0.1f}, {3, 0.1f}});
    locked->m_AssociatedStroke->ExtendedProperties.Add(InkDefines::STROKE_LOCKED, 1);
    EditingMode::ChangeMode(MODE::INK_ERASE);
    Tap(ScreenAt(Vector3(1, 0)));
    EXPECT_EQ(Strokes(), std::vector{locked->m_AssociatedStroke});
}

TEST_F(Pointer, ALineIsFoundFromAsFarBesideItInEveryWindow)
{
    board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    for (const auto& [width, height] : {std::pair(1024, 768), {768, 1024}, {2048, 768}}) {
        Screen::SetSize(width, height);
        Frames();
        for (const float way : {7.0f, 11.0f}) {
            Click(1, ScreenAt(Vector3(1, 0)) + Vector2(0, way));
            EXPECT_EQ(Selected().size(), way < 8.0f ? 1u : 0u) << width << ' ' << way;
        }
    }
    Screen::SetSize(1024, 768);
}

TEST_F(Pointer, WhatTheInterfaceHoldsIsNotDrawnOrDragged)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    Input::AddTouch(1, Phase::BEGAN, start);
    Input::ClaimPress();
    Frames();
    Touch(Phase::MOVED, start + Vector2(60, 0));
    Touch(Phase::ENDED, start + Vector2(60, 0));
    EXPECT_EQ(ScreenAt(*cone), start);
}

TEST_F(Pointer, WhatIsPulledOutOfTheInterfaceLandsUnderTheFinger)
{
    BoardCameras::ChangeCamera(1, true, false);
    const auto goal = AddItem(OBJECT_TYPE::GOAL_FRONT); // the camera sees it from low down
    const auto ball = AddItem(OBJECT_TYPE::BALL, {0.2f, 0.2f});
    const Vector2 place = ScreenAt(*goal);
    Touch(Phase::BEGAN, {20, 20});
    ::Drag::BeginOnInterface(ball->m_AssociatedGameObject, {20, 20});
    Touch(Phase::MOVED, place);
    Touch(Phase::ENDED, place);
    EXPECT_LT((ScreenAt(*ball) - place).Length(), 0.5f);
}

TEST_F(Pointer, AnOpenPopUpShieldsObjectsAndStrokes)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE, {0.3f, 0.3f});
    const auto line = board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    ASSERT_TRUE(line);
    const Vector2 start = ScreenAt(*cone);
    const Vector2 inkStart = ScreenAt(Vector3(1, 0));
    const Rect before = line->GetRectInSpace();
    PopUpController::PopUpWasEnabled(PopUpController::Get<PopUp>(), {});
    Drag({start, start + Vector2(80, 0)});
    Drag({inkStart, inkStart + Vector2(0, 80)});
    EXPECT_EQ(ScreenAt(*cone), start);
    EXPECT_EQ(line->GetRectInSpace().y, before.y);
    PopUpController::ClosePopUp();
    Drag({inkStart, inkStart + Vector2(0, 80)});
    EXPECT_GT(line->GetRectInSpace().y, before.y + 1);
}

TEST_F(Pointer, TheSelectionMovesAsOneAndStaysOnTheField)
{
    const auto left = AddItem(OBJECT_TYPE::CONE, {0.1f, 0.5f});
    const auto right = AddItem(OBJECT_TYPE::CONE, {0.6f, 0.5f});
    ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*left), ObjectGameObject::Of(*right)}, true);
    const Vector3 apart = right->Position() - left->Position();
    const Vector2 start = ScreenAt(*right);
    Drag({start, start + Vector2(50, 30)});
    EXPECT_NEAR(ScreenAt(*right).x, start.x + 50, 0.5f);
    EXPECT_NEAR((right->Position() - left->Position() - apart).Length(), 0, 1e-4f);

    Drag({ScreenAt(*right), ScreenAt(*right) - Vector2(400, 0)}); // would take the left one off
    EXPECT_NEAR(ScreenAt(*right).x, start.x + 50, 0.5f);
    EXPECT_TRUE(left->m_InField);
}

TEST_F(Pointer, WhoStandsOnTheEdgeHoldsNobodyBack)
{
    const auto inside = AddItem(OBJECT_TYPE::CONE, {0.5f, 0.5f});
    const struct
    {
        const char* what;
        Vector2 place; // of what is chosen with it: goals stand with their middle beside the field
        Vector2 way;   // on the screen
        bool moves;
    } cases[] = {{"along", {-0.01f, 0.5f}, {0, 40}, true},         {"back", {-0.01f, 0.5f}, {40, 0}, true},
                 {"further out", {-0.01f, 0.5f}, {-40, 0}, false}, {"on the other side", {1.01f, 0.5f}, {-40, 0}, true},
                 {"above", {0.5f, -0.01f}, {40, 0}, true},         {"over the edge", {0.01f, 0.5f}, {-40, 0}, false}};
    for (const auto& [what, place, way, moves] : cases) {
        const auto goal = AddItem(OBJECT_TYPE::GOAL_LEFT);
        const Vector2 field{FieldArea::m_ColliderWidth, FieldArea::m_ColliderHeight};
        ObjectGameObject::Of(*goal)->SetPosition(FieldArea::m_ColliderX + place.x * field.x,
                                                 FieldArea::m_ColliderY - place.y * field.y);
        ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*inside), ObjectGameObject::Of(*goal)}, false);
        const Vector2 from = ScreenAt(*inside), edge = ScreenAt(*goal);
        Drag({from, from + way});
        EXPECT_LT((ScreenAt(*inside) - from - (moves ? way : Vector2())).Length(), 1.0f) << what;
        EXPECT_LT((ScreenAt(*goal) - edge - (moves ? way : Vector2())).Length(), 1.0f) << what;
        ToolbarController::CloseToolbars();
    }
}

TEST_F(Pointer, LinesBecomePathsOfWhatTheyBeginOn)
{
    const auto animation = std::make_shared<RecordingBoard>(team1, team2);
    OpenProject::m_CurrentBoardView = animation;
    animation->m_InkOverlay->SetVisible(true);
    const auto cone =
        animation->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(OBJECT_TYPE::CONE), *animation);
    cone->SetNormPosition({0.5f, 0.5f}, true);
    cone->m_NotMovable = false;
    EditingMode::ChangeMode(MODE::INK);
    const Vector2 start = ScreenAt(*cone) + Vector2(5, 0);

    struct
    {
        Shape shape;
        bool isLocked;
        bool isPath;
    } cases[] = {{Shape::Line, false, true}, {Shape::Line, true, false}, {Shape::Circle, false, false}};
    for (const auto& [shape, isLocked, isPath] : cases) {
        InkCollector::ChangeMode({.CollectorMode = shape, .Decorations = {.Arrow = true}});
        cone->m_IsLocked = isLocked;
        const size_t count = Strokes().size();
        Drag({start, start + Vector2(100, 0)});
        ASSERT_FALSE(animation->starters.empty());
        EXPECT_EQ(animation->starters.back(), isPath ? cone : nullptr);
        if (shape != Shape::Line)
            continue;
        ASSERT_GT(Strokes().size(), count);
        const Vector3 from = animation->m_InkOverlay->Space().GetPointInWorldSpace(Strokes()[count]->GetPoint(0));
        EXPECT_NEAR(ScreenAt(from).x, isPath ? start.x - 5 : start.x, 0.5f);
        EXPECT_EQ(Strokes().size() - count, isPath ? 1u : 2u) << "a path has no arrow yet, a line has";
    }

    cone->m_IsLocked = false;
    InkCollector::ChangeMode({.CollectorMode = Shape::Line});
    const size_t count = Strokes().size();
    Tap(start);
    EXPECT_EQ(Strokes().size(), count) << "a press alone is no path";
}

} // namespace
