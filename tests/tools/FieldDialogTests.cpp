#include "board/AnimatedBoardView.h"
#include "board/FieldArea.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Picture.h"
#include "project/ProjectFixture.h"
#include "tools/field/FieldDialog.h"

#include <QTemporaryDir>

namespace {

using FieldTexture = FieldModel::FieldTexture;
using Colors = FieldColorsDialog;
using UserDefault = UserDefinedDefaultSurfaceAndLineColor;

constexpr Color RED{1, 0, 0};
constexpr Color BLUE{0, 0, 1};

class FieldDialogs : public ProjectFixture
{
protected:
    FieldDialogs()
    {
        BoardManager::SelectBoard(1);
        OpenProject::SetEdited(false);
    }

    static FieldDialog& Open()
    {
        DialogController::OpenFieldDialog();
        return *DialogController::Get<FieldDialog>();
    }
    static Colors& OpenColors()
    {
        DialogController::Get<FieldDialog>()->OnFieldColorsButtonClicked();
        return *DialogController::Get<Colors>();
    }
    static void Choose(FieldTexture drawing)
    {
        auto* dialog = DialogController::Get<FieldDialog>();
        dialog->OnTextureButtonClicked(int(FieldDialog::Drawings().indexOf(FieldModel::NameOf(drawing))));
    }
    static void Ok() { DialogController::OkButtonClicked(); }
    static Color Ground(const BoardView& board)
    {
        return board.m_FieldModel.GetCurrentShaderColorSettings(true, false)->GetMainColor();
    }
};

TEST_F(FieldDialogs, WhatNobodyTouchesStaysAndOnlyChangesAreToBeSaved)
{
    struct Case
    {
        int preset;
        int button;
    };
    for (const Case old : {Case{0, 0}, Case{1, 1}, Case{2, 1}, Case{3, 2}, Case{4, 2}, Case{5, 0}}) {
        const VDCamera camera{old.preset, true, true};
        Current().m_Camera = camera;
        EXPECT_EQ(Open().property("selectedCameraButtonIndex"), old.button) << old.preset;
        Ok();
        EXPECT_EQ(Current().m_Camera, camera);
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    }

    const std::function<void(FieldDialog&)> changes[] = {
        [](auto& dialog) { dialog.includeGoalsToggle->OnPointerClick(); },
        [](auto& dialog) { dialog.perspectiveToggle->OnPointerClick(); },
        [](auto& dialog) { dialog.SelectCamera(2); },
        [](auto&) { Choose(FieldTexture::PITCH_THIRDS); },
    };
    for (const auto& change : changes) {
        OpenProject::SetEdited(false);
        change(Open());
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
        Ok();
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    }
    EXPECT_EQ(Current().m_Camera, (VDCamera{3, false, false}));
    EXPECT_EQ(Current().m_FieldModel.currentTexture, FieldTexture::PITCH_THIRDS);
    EXPECT_FALSE(Current().m_FieldModel.includeGoals);
}

TEST_F(FieldDialogs, ColorsStayThroughASecondLookAndAnotherTapOnTheirDrawing)
{
    Open();
    Choose(FieldTexture::BEACH_SOCCER); // whose ground is of one colour
    OpenColors().OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    Ok();
    OpenColors();
    Ok();
    OpenColors().OnColorSelected(Colors::LINE_COLOR, BLUE);
    DialogController::CancelButtonClicked();
    Choose(FieldTexture::BEACH_SOCCER);
    DialogController::Get<FieldDialog>()->SetPhotoTexture(nullptr, {}); // cancelled
    Ok();
    EXPECT_EQ(Ground(Current()), RED);
    EXPECT_FALSE(Current().m_FieldModel.foregroundColor);

    Open();
    Choose(FieldTexture::FULL_PITCH); // grass is green
    Ok();
    EXPECT_FALSE(Current().m_FieldModel.primaryBackgroundCustomColors);
}

TEST_F(FieldDialogs, ColorsTellTheirMode)
{
    Open();
    Colors& dialog = OpenColors();
    EXPECT_EQ(dialog.Mode(), Colors::DEFAULT);
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_2, RED);
    EXPECT_EQ(dialog.Mode(), Colors::THREE_COLORS) << "stripes";
    EXPECT_EQ(dialog.Colors().at(1), "#FF0000");
    dialog.OnModeToggleClicked(Colors::TWO_COLORS);
    EXPECT_EQ(dialog.Colors().at(1), "");
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, Color::White());
    EXPECT_EQ(dialog.Mode(), Colors::TWO_COLORS);
    dialog.OnColorSelected(Colors::LINE_COLOR, Color::Black());
    EXPECT_EQ(dialog.Mode(), Colors::BW);
    dialog.OnModeToggleClicked(Colors::THREE_COLORS);
    EXPECT_NE(dialog.Colors().at(0), "#FFFFFF") << "from the drawing's own colours on";
    dialog.OnModeToggleClicked(Colors::DEFAULT);
    Ok();
    Ok();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(FieldDialogs, ColorsForAllBoardsLeaveTheTemplatesAlone)
{
    BoardManager::SelectBoard(0); // another one
    Open();
    Colors& dialog = OpenColors();
    dialog.OnModeToggleClicked(Colors::TWO_COLORS);
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    dialog.allBoardsToggle->OnPointerClick();
    Ok();
    Ok();
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (size_t i = 0; i < boards->size(); ++i)
            EXPECT_EQ(Ground(*boards->at(i)) == RED, i > 0) << i;
}

TEST_F(FieldDialogs, ACourtKeepsItsColorWhenTheFloorAroundItGetsAnother)
{
    FieldModel& field = Current().m_FieldModel;
    field.ChangeFieldTexture(FieldTexture::NETBALL);
    field.primaryBackgroundCustomColors =
        SURFACE_COLOR_SHADER::ConvertFromSolidColor(BLUE); // from before courts had any
    Open();
    EXPECT_EQ(OpenColors().Colors().at(Colors::SECONDARY_COLOR_1), "#0000FF");
    Ok();
    Ok();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "nothing was chosen";
    Open();
    OpenColors().OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    Ok();
    Ok();
    EXPECT_EQ(Ground(Current()), RED);
    EXPECT_EQ(field.GetPlayedColors(false)->GetMainColor(), BLUE);
}

TEST_F(FieldDialogs, StripesOnlyGoToBoardsWithTheSameGround)
{
    BoardManager::SelectBoard(0);
    const std::shared_ptr<BoardView> beach = Board(1);
    beach->m_FieldModel.ChangeFieldTexture(FieldTexture::BEACH_SOCCER);
    const Color sand = Ground(*beach);
    Open();
    OpenColors().OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    DialogController::Get<Colors>()->allBoardsToggle->OnPointerClick();
    Ok();
    Ok();
    EXPECT_EQ(Ground(Current()), RED);
    EXPECT_EQ(Ground(*beach), sand);
}

TEST_F(FieldDialogs, ColorsForNewBoardsCanBeForgotten)
{
    const Color grass = Ground(Current());
    Open();
    Colors& dialog = OpenColors();
    dialog.OnModeToggleClicked(Colors::TWO_COLORS);
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    dialog.setAsDefaultToggle->OnPointerClick();
    Ok();
    Ok();
    const auto ownGround = [] {
        const auto& colors = Current().m_FieldModel.primaryBackgroundCustomColors;
        return colors ? colors->GetMainColor() : Color::Clear();
    };
    EXPECT_EQ(ownGround(), RED) << "on other devices, too";
    BoardManager::SelectAnimationBoard(0);
    EXPECT_EQ(ownGround(), RED);
    BoardManager::SelectBoard(0);
    EXPECT_EQ(ownGround(), RED);

    Open();
    OpenColors();
    EXPECT_FALSE(dialog.MayBeReset()) << "the board has its own";
    dialog.OnModeToggleClicked(Colors::DEFAULT);
    EXPECT_TRUE(dialog.MayBeReset());
    dialog.OnResetDefaultColorsPressed();
    EXPECT_FALSE(dialog.MayBeReset());
    EXPECT_TRUE(UserDefault::HasUserDefinedDefaultSurfaceAndLineColor()) << "until OK";
    Ok();
    Ok();
    EXPECT_FALSE(UserDefault::HasUserDefinedDefaultSurfaceAndLineColor());
    EXPECT_EQ(Ground(Current()), grass);
}

TEST_F(FieldDialogs, TheDefaultIsThatOfAllBoardsWithoutOtherColors)
{
    const auto choose = [](std::optional<Color> ground) {
        Open();
        Colors& dialog = OpenColors();
        dialog.OnModeToggleClicked(ground ? Colors::TWO_COLORS : Colors::DEFAULT);
        if (ground) {
            dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, *ground);
            dialog.setAsDefaultToggle->OnPointerClick();
        } else {
            dialog.OnResetDefaultColorsPressed();
        }
        Ok();
        Ok();
    };
    const Color grass = Ground(Current());
    const std::shared_ptr<BoardView> plain = Board(1);
    BoardManager::SelectBoard(0);
    const std::shared_ptr<BoardView> black = OpenProject::m_CurrentBoardView;
    black->m_FieldModel.primaryBackgroundCustomColors = SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color::Black());
    BoardManager::SelectAnimationBoard(0);
    for (const std::optional<Color> chosen : {std::optional(RED), std::optional(BLUE), std::optional<Color>()}) {
        choose(chosen);
        for (const BoardView* board : {plain.get(), OpenProject::m_AnimationBoardViewList[1].get(), &Current()}) {
            const auto& own = board->m_FieldModel.primaryBackgroundCustomColors;
            EXPECT_EQ(own ? own->GetMainColor() : grass, chosen.value_or(grass)) << "on other devices, too";
        }
        EXPECT_EQ(Ground(*black), Color::Black());
    }
}

TEST_F(FieldDialogs, TheDefaultIsKnownAgainInASavedProject)
{
    Open();
    Colors& dialog = OpenColors();
    dialog.OnModeToggleClicked(Colors::TWO_COLORS);
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, {0, 0.5f, 0.5f});
    dialog.OnColorSelected(Colors::LINE_COLOR, {0.5f, 0.011f, 0.75f});
    dialog.setAsDefaultToggle->OnPointerClick();
    Ok();
    Ok();
    const QTemporaryDir folder;
    ASSERT_TRUE(FileSaveManager::SaveBoards(folder.filePath("a.pej2")));
    const auto opened = FileOpenManager::OpenBoardFile(folder.filePath("a.pej2"));
    UserDefault::Load(); // in the next run
    for (const auto& board : {opened.project->boards.back(), opened.project->boards.front()})
        EXPECT_TRUE(board->m_FieldModel.HasDefaultColors());
}

TEST_F(FieldDialogs, ColorsForNewAndAllBoardsAreInTheProject)
{
    BoardManager::SelectBoard(0);
    Open();
    Colors& dialog = OpenColors();
    dialog.OnModeToggleClicked(Colors::TWO_COLORS);
    dialog.OnColorSelected(Colors::PRIMARY_COLOR_1, RED);
    dialog.allBoardsToggle->OnPointerClick();
    dialog.setAsDefaultToggle->OnPointerClick();
    Ok();
    Ok();
    UserDefault::Reset(); // as on other devices
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (size_t i = 1; i < boards->size(); ++i)
            EXPECT_EQ(Ground(*boards->at(i)), RED) << i;
}

TEST_F(FieldDialogs, CamerasShowWhatLiesBesideAPhoto)
{
    QImage red(1536, 1024, QImage::Format_RGB32);
    red.fill(RED.ToQt());
    Open().SetPhotoTexture(Picture::FromImage(red), BLUE);
    const QImage leftHalf = DialogController::Get<FieldDialog>()->CameraPictures().at(1).value<QImage>();
    EXPECT_EQ(leftHalf.pixelColor(leftHalf.rect().center()), RED.ToQt());
    EXPECT_EQ(leftHalf.pixelColor(0, leftHalf.height() / 2), BLUE.ToQt());
}

TEST_F(FieldDialogs, InkOfAllKeyFramesStaysWhereItWasUnderAPhoto)
{
    BoardManager::SelectAnimationBoard(1);
    auto& board = dynamic_cast<AnimatedBoardView&>(Current());
    const auto draw = [&board](Point from, Point to) {
        board.StrokesAdded({board.m_Ink->CreateStroke({from, to})}, nullptr);
    };
    draw({0.1f, 0.1f}, {0.2f, 0.2f});
    board.AddNewFrame();
    board.SelectFrame(1);
    draw({0.5f, 0.5f}, {0.9f, 0.6f});
    const auto places = [&board] {
        std::vector<Vector3> all;
        for (const auto& stroke : board.m_Ink->Strokes)
            for (const Vector3 place : FieldArea::InkRectangle().GetPointsInWorldSpace(stroke->m_Points))
                all.push_back(place);
        return all;
    };
    const std::vector<Vector3> before = places();
    const Point inDrawing = board.m_Ink->Strokes.back()->m_Points.back();
    const auto expectSamePlaces = [&] {
        const std::vector<Vector3> now = places();
        ASSERT_EQ(now.size(), before.size());
        for (size_t i = 0; i < now.size(); ++i)
            EXPECT_LT(Vector2::Distance(now[i].XY(), before[i].XY()), 1e-4f) << i;
    };

    Open().SetPhotoTexture(std::make_shared<Picture>(1536, 1024), Color::Black());
    Ok();
    EXPECT_TRUE(Current().m_FieldModel.IsNewPhotoBoard());
    EXPECT_NE(board.m_Ink->Strokes.back()->m_Points.back(), inDrawing);
    expectSamePlaces();

    Open();
    Choose(FieldTexture::EMPTY);
    Ok();
    EXPECT_TRUE(Current().m_FieldModel.fieldPhotoTextureBytes.isEmpty());
    expectSamePlaces();
}

} // namespace
