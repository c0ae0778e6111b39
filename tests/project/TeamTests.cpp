#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "engine/Preferences.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

namespace {

using APPEARANCE = TeamModel::APPEARANCE;
using LineupEnum = PlayerModel::LineupEnum;
using SHOW_NAME = TeamModel::SHOW_NAME;
using SHOW_NUMBER = TeamModel::SHOW_NUMBER;
using SORTING = TeamModel::SORTING;
using SPORTID = Sports::SPORTID;

struct Entry
{
    const char* number;
    const char* name;
    int position;
    LineupEnum lineup = LineupEnum::STARTER;
};

std::shared_ptr<TeamModel> TeamOf(const std::vector<Entry>& entries)
{
    auto team = std::make_shared<TeamModel>();
    for (const Entry& entry : entries) {
        auto player = std::make_shared<PlayerModel>();
        player->Initialize(entry.number, entry.name, team);
        player->m_Position = entry.position;
        player->m_Lineup = entry.lineup;
        team->AddPlayerModel(player);
    }
    return team;
}

class Teams : public testing::Test
{
protected:
    void SetUp() override { QuendaManager::Initialize(0); }
    void TearDown() override { Sports::m_CurrentSport = SPORTID::SOCCER; }
};

TEST_F(Teams, SampleTeamsOfEverySport)
{
    ASSERT_TRUE(QuendaManager::SetLanguage(QStringLiteral("English")) ||
                QuendaManager::GetCurrentLanguageCode() == "en");
    struct Expected
    {
        SPORTID sport;
        size_t players;
        int starters;
        bool coach;
    };
    const Expected table[] = {{SPORTID::SOCCER, 19, 11, true},        {SPORTID::SOCIETY_SOCCER, 19, 7, true},
                              {SPORTID::HANDBALL, 21, 7, false},      {SPORTID::BASKETBALL, 16, 5, true},
                              {SPORTID::FUTSAL, 16, 5, true},         {SPORTID::ICE_HOCKEY, 18, 6, false},
                              {SPORTID::INLINE_HOCKEY, 18, 6, false}, {SPORTID::RUGBY, 23, 15, false},
                              {SPORTID::VOLLEY, 18, 6, false}};
    for (const Expected& expected : table) {
        Sports::m_CurrentSport = expected.sport;
        SCOPED_TRACE(Sports::NameOf(expected.sport).toStdString());
        for (const bool first : {true, false}) {
            const auto team = TeamModel::GenerateDummyTeam(first);
            const auto& players = team->m_PlayerModelList;
            EXPECT_EQ(players.size(), expected.players);
            EXPECT_EQ(std::count_if(players.begin(), players.end(),
                                    [](const auto& player) { return player->m_Lineup == LineupEnum::STARTER; }),
                      expected.starters);
            EXPECT_EQ(players.back()->m_Lineup, LineupEnum::SUBS) << "the others sit on the bench";
            EXPECT_EQ(players.back()->m_Position == SportsPositions::COACH_POSITION_FOR_SPORT(expected.sport),
                      expected.coach);
            const bool logo = expected.sport != SPORTID::HANDBALL && expected.sport != SPORTID::RUGBY;
            EXPECT_EQ(team->GetTeamLogoSprite().picture != nullptr, logo);
            EXPECT_EQ(players.front()->m_TeamModel.lock(), team);
            EXPECT_LT(players.front()->m_Position, SportsPositions::SPORTS_POSITIONS(expected.sport).size());
        }
    }
    Sports::m_CurrentSport = SPORTID::SOCCER;
    EXPECT_EQ(TeamModel::GenerateDummyTeam(true)->m_TeamSortString, "0;3;4;1;2;5;7;6;9;8;10;11;14;15;12;13;16;17;18;");
}

TEST_F(Teams, OrdersPlayersByTheChosenRule)
{
    const auto team = TeamOf({{"9", "Ann", 5},
                              {"x", "Cem", 0},
                              {"١٠", "Bo", 0},
                              {"2", "Eva", -1},
                              {"1", "Dan", 0, LineupEnum::SUBS},
                              {"3", "Flo", 6}});
    const std::pair<SORTING, std::vector<int>> table[] = {
        {SORTING::position, {2, 1, 5, 0, 3, 4}}, {SORTING::position_reverse, {0, 5, 2, 1, 3, 4}},
        {SORTING::name, {0, 2, 1, 3, 5, 4}},     {SORTING::name_reverse, {5, 3, 1, 2, 0, 4}},
        {SORTING::number, {3, 5, 0, 2, 1, 4}},   {SORTING::number_reverse, {2, 0, 5, 3, 1, 4}},
    };
    for (const auto& [sorting, order] : table)
        EXPECT_EQ(TeamModelSort::GenerateOrder(team->m_PlayerModelList, sorting), order) << int(sorting);
    EXPECT_EQ(TeamModelSort::GenerateOrderByPositionAndLineupAndNumber(team->m_PlayerModelList),
              (std::vector{1, 2, 0, 5, 3, 4}));
}

TEST_F(Teams, ReadsStoredOrders)
{
    const auto team = TeamOf({{"1", "a", 0}, {"2", "b", 0}, {"3", "c", 0}});
    struct Case
    {
        const char* text;
        bool read;
        std::vector<int> order;
    };
    const Case table[] = {{"2;0;1;", true, {2, 0, 1}},  {"2;0;1", false, {0, 1, 2}},   {"", false, {0, 1, 2}},
                          {"2;", true, {2, 0, 0}},      {"2;1;0;9;", true, {2, 1, 0}}, {"0;7;1;", false, {0, 1, 2}},
                          {"0;-1;1;", false, {0, 1, 2}}};
    for (const Case& stored : table) {
        EXPECT_EQ(TeamModelSort::SetOrder(*team, stored.text), stored.read) << stored.text;
        EXPECT_EQ(team->m_TeamSort, stored.order) << stored.text;
    }
    TeamModelSort::SetOrder(*team, std::vector{2, 0, 1});
    TeamModelSort::RemovePlayerFromOrderList(*team, 0);
    TeamModelSort::AddPlayerToOrder(*team, 2);
    EXPECT_EQ(team->m_TeamSortString, "1;0;2;3;");
}

TEST_F(Teams, CopiesKeepIdentitiesAndPictures)
{
    const auto team = TeamOf({{"7", "Ana  Maria Silva", 3}});
    const auto photo = std::make_shared<Picture>(4, 4);
    team->m_PlayerModelList[0]->m_Photo = photo;
    team->SetTeamCustomAppearancePlayerTexture(photo);
    team->m_TeamCustomAppearancePlayerTextureNumberOffset = Vector2{1, 2};
    team->SetTeamCustomAppearancePlayerTextureNumberOffsetGK(Vector2{3, 4});
    team->Set3dModel(TeamModel::PLAYER_3D_MODEL::GLAD);
    TeamModelSort::ResetOrder(*team);

    const auto copy = TeamModel::CopyOf(*team, false, false, true);
    EXPECT_EQ(copy->m_TeamGuid, team->m_TeamGuid);
    EXPECT_EQ(copy->m_3dModel(), TeamModel::PLAYER_3D_MODEL::ADULT_MALE);
    EXPECT_EQ(copy->GetAppearanceNumberOffset(true), (Vector2{1, 2})) << "no picture of the goalkeeper's own";
    const PlayerModel& player = *copy->m_PlayerModelList.at(0);
    EXPECT_EQ(player.m_UniqueId, team->m_PlayerModelList[0]->m_UniqueId);
    EXPECT_EQ(player.m_Photo, photo);
    EXPECT_EQ(player.m_TeamModel.lock(), copy);
    EXPECT_EQ(player.GetShortName(), "A. M. Silva");

    const auto metadata = TeamModel::CopyOf(*team, false, true, true);
    EXPECT_TRUE(metadata->m_PlayerModelList.empty());
    EXPECT_EQ(metadata->m_TeamSort, team->m_TeamSort);

    copy->Set3dModel(TeamModel::PLAYER_3D_MODEL::CUSTOM_PICTURE);
    copy->SetTeamCustomAppearancePlayerTexture(nullptr);
    EXPECT_EQ(copy->m_3dModel(), TeamModel::PLAYER_3D_MODEL::ADULT_MALE);
    EXPECT_FALSE(copy->GetAppearanceNumberOffset(false));
}

TEST_F(Teams, AbbreviationsBelongToSportPositionAndLanguage)
{
    const std::tuple<SPORTID, int, const char*> table[] = {
        {SPORTID::SOCCER, 3, "DM"}, {SPORTID::BASKETBALL, 3, "PF"}, {SPORTID::BASKETBALL, 5, "HC"},
        {SPORTID::FUTSAL, 3, "P"},  {SPORTID::VOLLEY, 2, "MB"},     {SPORTID::RUGBY, 6, "SH"}};
    for (const auto& [sport, position, abbreviation] : table) {
        Sports::m_CurrentSport = sport;
        EXPECT_EQ(PlayerModel::GetPositionAbbreviation(position), abbreviation);
    }

    Sports::m_CurrentSport = SPORTID::BASKETBALL;
    PlayerModel::SetPositionAbbreviation(3, "PF!");
    EXPECT_EQ(PlayerModel::GetPositionAbbreviation(3), "PF!");
    EXPECT_EQ(Preferences::String("ABB_3_3_" + QuendaManager::GetCurrentLanguageCode()), "PF!");
    Sports::m_CurrentSport = SPORTID::SOCCER;
    EXPECT_EQ(PlayerModel::GetPositionAbbreviation(3), "DM");
    EXPECT_EQ(PlayerModel::GetPositionAbbreviation(-1), "");
}

TEST_F(Teams, EveryPositionOfEverySportHasAnAbbreviation)
{
    for (int sport = 0; sport < static_cast<int>(SPORTID::NUM_OF_SPORTS); ++sport)
        for (const QString& language : QuendaManager::availableLanguages()) {
            QuendaManager::SetLanguage(language);
            Sports::m_CurrentSport = static_cast<SPORTID>(sport);
            for (int position = 0; position < SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport).size();
                 ++position)
                EXPECT_NE(PlayerModel::GetPositionAbbreviation(position), "")
                    << sport << " " << position << " " << language.toStdString();
        }
}

TEST(Appearances, OptionsLeadToTheRightAppearance)
{
    const std::tuple<APPEARANCE, SHOW_NUMBER, APPEARANCE> numbers[] = {
        {APPEARANCE::Custom_Name, SHOW_NUMBER::NUMBER, APPEARANCE::Custom_Name_Number},
        {APPEARANCE::Shirt_Name_Number_Below, SHOW_NUMBER::NUMBER, APPEARANCE::Shirt_Name_Number},
        {APPEARANCE::Shirt_Name_Number_Below, SHOW_NUMBER::NONE, APPEARANCE::Shirt_Name},
        {APPEARANCE::Name_Number, SHOW_NUMBER::POS, APPEARANCE::Position},
        {APPEARANCE::Triangle_X, SHOW_NUMBER::NONE, APPEARANCE::Triangle_None},
        {APPEARANCE::Photo_Name, SHOW_NUMBER::X, APPEARANCE::Photo_Name},
        {APPEARANCE::Round_Picture_None, SHOW_NUMBER::NUMBER, APPEARANCE::Round_Picture_Number},
        {APPEARANCE::Position_Name, SHOW_NUMBER::NONE, APPEARANCE::Position_Name},
        {APPEARANCE::Flag_Preview, SHOW_NUMBER::X, APPEARANCE::Flag_Preview},
    };
    for (const auto& [from, option, to] : numbers)
        EXPECT_EQ(TeamModel::GetResultingAppearanceFromChangeNumberOption(from, option), to) << int(from);
    const std::tuple<APPEARANCE, SHOW_NAME, APPEARANCE> names[] = {
        {APPEARANCE::Number, SHOW_NAME::NAME_NO_BG, APPEARANCE::Name_Number},
        {APPEARANCE::Shirt_Name_Number_Below, SHOW_NAME::NONE, APPEARANCE::Shirt_None},
        {APPEARANCE::Shirt_X, SHOW_NAME::NAME_NUMBER_BELOW, APPEARANCE::Shirt_Name_Number_Below},
        {APPEARANCE::X, SHOW_NAME::NAME_NUMBER_BELOW, APPEARANCE::X},
        {APPEARANCE::Position, SHOW_NAME::NAME, APPEARANCE::Position},
        {APPEARANCE::Photo_Name_Number, SHOW_NAME::NONE, APPEARANCE::Photo_Number},
    };
    for (const auto& [from, option, to] : names)
        EXPECT_EQ(TeamModel::GetResultingAppearanceFromChangeNameOption(from, option), to) << int(from);

    EXPECT_FALSE(TeamModel::IsShowNumberOptionSupported(APPEARANCE::Photo_Name, SHOW_NUMBER::X));
    EXPECT_FALSE(TeamModel::IsShowNameOptionSupported(APPEARANCE::Shirt_X, SHOW_NAME::NAME_NUMBER_BELOW));
    EXPECT_TRUE(TeamModel::IsRoundAppearance(APPEARANCE::Position));
    EXPECT_FALSE(TeamModel::IsRoundAppearance(APPEARANCE::Position_Name));
    EXPECT_FALSE(TeamModel::IsAppearanceWithNumberTexture(APPEARANCE::Count));
}

} // namespace
