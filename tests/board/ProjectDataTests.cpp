#include "board/AnimatedBoardView.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/Taxonomies.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Picture.h"

#include <QBuffer>
#include <QTemporaryDir>

#include <gtest/gtest.h>

// This program has no scene, no tools and no interface: a call to them would not link.

TEST(ProjectData, IsMadeAndChangedWithoutAnyoneWhoShowsIt)
{
    OpenProject::m_CurrentTeam1Model = TeamModel::GenerateDummyTeam(true);
    OpenProject::m_CurrentTeam2Model = TeamModel::GenerateDummyTeam(false);
    FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = {{0, 0, 0}, {10, 5, 0}};
    const auto board =
        std::make_shared<RegularBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    OpenProject::m_CurrentBoardView = board;

    const auto cone = board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CONE));
    cone->DropPlayerInField(true, 1, 2, true);
    cone->ChangeItemScale(true);
    EXPECT_FALSE(
        board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::NUM_OF_ITEMS)));
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT));
    text->SetText(QStringLiteral("Press"));
    text->IncreaseFontSize();
    PlayerView& player = *board->m_TeamView1.m_PlayerViewList.at(3);
    player.DropPlayerInField(true, -2, 1, true);
    board->MirrorItemsHorizontally();
    EXPECT_FALSE(board->IsEmptyBoard());

    const auto line = board->m_Ink->CreateStroke({{0.25f, 0.5f}, {0.75f, 0.5f}});
    line->DrawingAttributes = DrawingAttributes{.m_Color = Color::White(), .Width = 2};
    const auto copy =
        std::make_shared<AnimatedBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    copy->SetInk(Ink::Load(board->m_Ink->Save()));
    ASSERT_EQ(copy->m_Ink->Strokes.size(), 1u);
    EXPECT_EQ(copy->m_Ink->Strokes[0]->m_Points, line->m_Points);
    copy->OnSelected();
    copy->SetCurrentFrame(0);
    copy->m_TeamView1.m_PlayerViewList[0]->DropPlayerInField(true, -5, 0, true);
    copy->StrokesAdded({copy->m_Ink->Strokes[0]}, copy->m_TeamView1.m_PlayerViewList[0]);
    EXPECT_EQ(copy->m_Ink->Strokes.size(), 2u) << "a run from a player ends in an arrow";
    copy->DeleteStroke(copy->m_Ink->Strokes[1]);
    EXPECT_TRUE(copy->m_Ink->Strokes.empty());
    OpenProject::m_CurrentBoardView.reset();
}

TEST(ProjectData, IsSavedAndReadWithoutAnyoneWhoShowsIt)
{
    OpenProject::m_CurrentTeam1Model = TeamModel::GenerateDummyTeam(true);
    OpenProject::m_CurrentTeam2Model = TeamModel::GenerateDummyTeam(false);
    FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = {{0, 0, 0}, {10, 5, 0}};
    FieldArea::m_ColliderBounds = {-10, -5, 20, 10};
    FieldArea::m_ColliderX = -10;
    FieldArea::m_ColliderY = 5;
    FieldArea::m_ColliderWidth = 20;
    FieldArea::m_ColliderHeight = 10;
    const auto makeBoard = []<class Board>(std::type_identity<Board>) {
        return std::make_shared<Board>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    };
    const auto board = makeBoard(std::type_identity<RegularBoardView>());
    const auto animation = makeBoard(std::type_identity<AnimatedBoardView>());
    OpenProject::m_BoardViewList = {makeBoard(std::type_identity<RegularBoardView>()), board};
    OpenProject::m_AnimationBoardViewList = {makeBoard(std::type_identity<AnimatedBoardView>()), animation};
    board->m_BoardName = QStringLiteral("Corner");
    board->m_ActiveTaxonomyIndexesForProvider = {{"z", {3, 5}}};
    animation->m_ActiveTaxonomyIndexesForProvider = {{"z", {5, 7}}, {"a", {1}}};
    animation->m_FloatPlaySpeed = 1e-9f;
    board->m_TeamView1.m_PlayerViewList.at(3)->SetNormPosition({0.25f, 0.5f}, true);
    board->m_Ink->CreateStroke({{0.25f, 0.5f}, {0.75f, 0.5f}});
    const Vector2 beside[] = {{-10.5f, 0}, {10.5f, 0}, {0, 5.5f}, {0, -5.5f}}; // with the middle beyond each edge
    for (const Vector2 place : beside)
        board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::GOAL_FRONT), *board)
            ->DropPlayerInField(true, place.x, place.y, true);

    const QTemporaryDir folder;
    const QString file = folder.filePath(QStringLiteral("a.pej2"));
    ASSERT_TRUE(FileSaveManager::SaveBoards(file));
    const auto read = FileOpenManager::OpenBoardFile(file).project;
    ASSERT_TRUE(read && !read->recovered && !read->hasUnknownContent);
    EXPECT_EQ(read->team1->m_PlayerModelList.size(), OpenProject::m_CurrentTeam1Model->m_PlayerModelList.size());
    ASSERT_EQ(read->boards.size(), 1u);
    ASSERT_EQ(read->animatedBoards.size(), 1u);
    EXPECT_EQ(read->boards[0]->m_BoardName, board->m_BoardName);
    EXPECT_EQ(static_cast<const AnimatedBoardView&>(*read->animatedBoards[0]).GetSpeedFactor(), 0.25f)
        << "a damaged file may ask for years of playing";
    EXPECT_EQ(read->boards[0]->m_TeamView1.m_PlayerViewList.at(3)->NormPosition(), Vector2(0.25f, 0.5f));
    EXPECT_EQ(read->boards[0]->m_Ink->Strokes.size(), 1u);
    for (size_t i = 0; i < std::size(beside); ++i)
        EXPECT_EQ(read->boards[0]->m_TrainningItems.m_ObjectList.at(i)->Position().XY(), beside[i]);
    EXPECT_EQ(FileOpenManager::ReadBoardDataFromFilePath(file)->aggregatedTaxonomiesId, "z:3, 5, 7;a:1")
        << "tags of all boards, each once";
    OpenProject::m_BoardViewList.clear();
    OpenProject::m_AnimationBoardViewList.clear();
}

TEST(ProjectData, LargePhotosOfPlayersAreSmallInMemoryAndWholeInFiles)
{
    QImage photo(4000, 3000, QImage::Format_RGB32);
    photo.fill(Qt::darkGreen);
    QByteArray file;
    QBuffer buffer(&file);
    photo.save(&buffer, "JPG");
    PlayerModel player;
    player.m_PlayerImageBin = file;
    player.LoadPhoto();
    ASSERT_TRUE(player.m_Photo);
    EXPECT_LE(player.m_Photo->Bytes().size(), 1'000'000u);
    EXPECT_EQ(player.GetPhotoBytes(), file);
    PlayerModel copy;
    copy.Initialize(player, nullptr, true);
    EXPECT_EQ(copy.GetPhotoBytes(), file);
}
