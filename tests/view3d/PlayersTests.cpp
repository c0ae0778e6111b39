#include "animation3d/Animated3DPlayer.h"
#include "animation3d/PoseController.h"
#include "board/OpenProject.h"
#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "engine/Collider.h"
#include "engine/ModelRenderer.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "engine/Templates.h"
#include "shell/UserSettings.h"
#include "view3d/PlayerParts.h"
#include "view3d/players/PlayerColorSetup.h"
#include "view3d/players/PlayerTemplates.h"

#include <QSet>

#include <gtest/gtest.h>

namespace {

using MODEL = TeamModel::PLAYER_3D_MODEL;
using STYLE = TeamModel::JERSEY_STYLE;

constexpr Color RED = Color::FromBytes(200, 0, 0);
constexpr Color WHITE = Color::White();
constexpr Color BLUE = Color::FromBytes(0, 0, 200);
constexpr Color GREEN = Color::FromBytes(0, 200, 0);
constexpr Color YELLOW = Color::FromBytes(230, 230, 0);

/// Parts of the body as ModelFormat::Header::Views has them, seen from the front.
enum Side
{
    TRUNK,
    BACK,
    LEGS,
    LEGS_BEHIND,
    ARMS
};

class PlayersTest : public testing::Test
{
protected:
    PlayersTest()
    {
        PlayerTemplates::Register();
        m_Team->Initialize("Team", RED, WHITE, BLUE, STYLE::PLAIN, TeamModel::APPEARANCE::None);
        m_Player->Initialize("7", "Ann Bee", m_Team);
        m_Player->m_Position = 3;
        OpenProject::m_CurrentTeam1Model = m_Team;
    }
    ~PlayersTest() override { Scene::Clear(); }

    static SceneObject* Create(MODEL model, bool isGoalkeeper = false)
    {
        return Templates::Create(PlayerTemplates::GetPlayerPrefabFrom3DModelType(model, isGoalkeeper));
    }

    /// As the 3D view dresses him.
    std::shared_ptr<Picture> Dressed(MODEL model, const PlayerView* view = nullptr, bool isPreview = true)
    {
        SceneObject* const object = Create(model);
        m_Header = &object->FindBelow<ModelRenderer>()->CurrentModel()->Header();
        object->Find<PlayerColorSetup>()->SetPlayerTexture(m_Team->GetColorArray(), m_Team->m_JerseyStyle,
                                                           m_Team->m_Appearance, model, *m_Player, view, isPreview);
        const auto texture = object->FindBelow<ModelRenderer>()->SharedMaterials().back()->MainTexture();
        return std::static_pointer_cast<PictureTexture>(texture)->Source();
    }

    /// Metres to the player's right, and up.
    Color At(const Picture& picture, Side side, float x, float y) const
    {
        const ModelFormat::View& view = m_Header->Views[side];
        const auto along = [&](float place, int axis) {
            return view.Texture[axis] + (view.Texture[axis + 2] - view.Texture[axis]) * (place - view.Place[axis]) /
                                            (view.Place[axis + 2] - view.Place[axis]);
        };
        return picture.Sample(along(x, 0), along(y, 1));
    }

    const std::shared_ptr<TeamModel> m_Team = std::make_shared<TeamModel>();
    const std::shared_ptr<PlayerModel> m_Player = std::make_shared<PlayerModel>();
    const ModelFormat::Header* m_Header = nullptr;
};

/// Folds make cloth lighter or darker.
testing::AssertionResult AreAlike(Color a, Color b)
{
    const float difference = std::fabs(a.r - b.r) + std::fabs(a.g - b.g) + std::fabs(a.b - b.b);
    if (difference < 0.35f)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << a.ToHex().toStdString() << " is not " << b.ToHex().toStdString();
}

TEST_F(PlayersTest, HaveTheirTrueHeights)
{
    const std::pair<MODEL, float> HEIGHTS[] = {{MODEL::ADULT_MALE, 1.80f}, {MODEL::ADULT_FEMALE, 1.74f},
                                               {MODEL::KID_MALE, 1.53f},   {MODEL::KID_FEMALE, 1.50f},
                                               {MODEL::SKELETON, 1.80f},   {MODEL::VELKAN, 1.80f}};
    for (const auto& [model, height] : HEIGHTS) {
        const SceneObject* const player = Create(model);
        EXPECT_NEAR(player->FindBelow<ModelRenderer>()->WorldBounds().Max().y, height, 0.04f) << int(model);
        EXPECT_NEAR(player->Find<Collider>()->WorldBounds().Max().y, height, 0.04f) << int(model);
        EXPECT_NEAR(player->Find<Collider>()->WorldBounds().Min().y, 0, 1e-4f) << int(model);
        EXPECT_NEAR(player->Find<Animated3DPlayer>()->referenceCamera->Position().y, height * 0.93f, 0.05f);
    }
}

TEST_F(PlayersTest, ButtonsHaveTheGoalkeeperThatWasChosen)
{
    const auto path = [](bool isGoalkeeper) {
        return PlayerTemplates::GetPlayerPrefabFrom3DModelType(MODEL::BUTTON, isGoalkeeper);
    };
    QSet<QString> paths{path(false)};
    for (const int choice : {1, 2}) {
        Preferences::SetInt(QStringLiteral("MODEL3D_GKBOTAO"), choice);
        paths.insert(path(true));
        ASSERT_TRUE(Create(MODEL::BUTTON, true)->FindBelow<ModelRenderer>()->CurrentModel());
    }
    EXPECT_EQ(paths.size(), 3);
    Preferences::SetInt(QStringLiteral("MODEL3D_GKBOTAO"), 0);
    EXPECT_EQ(path(true), path(false));
}

TEST_F(PlayersTest, WearTheirTeamsKit)
{
    struct
    {
        const char* Who;
        std::function<void()> Change;
        std::vector<std::tuple<Side, float, float, Color>> Seen;
    } const CASES[] = {
        {"a player", [] {}, {{TRUNK, 0, 1.0f, BLUE}, {LEGS, -0.11f, 0.75f, RED}, {LEGS, 0.11f, 0.3f, BLUE}}},
        {"one in stripes",
         [&] { m_Team->m_JerseyStyle = STYLE::VSTRIPED; },
         {{TRUNK, 0.09f, 1.0f, RED}, {TRUNK, 0, 1.0f, BLUE}, {BACK, -0.09f, 1.0f, RED}}},
        {"one in two halves, which go on round him",
         [&] { m_Team->m_JerseyStyle = STYLE::GALA2; },
         {{TRUNK, 0.08f, 1.0f, BLUE},
          {TRUNK, -0.08f, 1.0f, RED},
          {BACK, 0.08f, 1.0f, BLUE},
          {BACK, -0.08f, 1.0f, RED}}},
        {"one whose shorts are like his shirt",
         [&] { m_Team->m_JerseyStyle = STYLE::AJAX; },
         {{TRUNK, 0, 1.0f, RED}, {TRUNK, 0.13f, 1.0f, BLUE}, {LEGS, -0.11f, 0.75f, BLUE}, {LEGS, 0.11f, 0.3f, RED}}},
        {"a coach",
         [&] { m_Player->m_Position = SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport); },
         {{TRUNK, 0, 1.0f, Color::Black()}, {LEGS, 0.11f, 0.5f, Color::Black()}}},
        {"a goalkeeper in a kit that nobody chose",
         [&] { m_Player->m_Position = 0; },
         {{TRUNK, 0, 0.95f, RED}, {TRUNK, 0, 1.15f, BLUE}, {ARMS, 0.45f, 1.16f, RED}, {ARMS, 0.6f, 1.0f, WHITE}}},
        {"a goalkeeper in his own colours",
         [&] {
             m_Player->m_Position = 0;
             m_Team->m_GKColor3 = GREEN;
             m_Team->m_GKColorsOverwritten = true;
         },
         {{TRUNK, 0, 0.95f, GREEN}, {ARMS, 0.45f, 1.16f, GREEN}}},
        {"a goalkeeper who is dressed like all",
         [&] {
             m_Player->m_Position = 0;
             UserSettings::useDifferentAppearenceForGoalkeeper = false;
         },
         {{TRUNK, 0, 0.95f, BLUE}, {TRUNK, 0, 1.15f, BLUE}}},
        {"one with a goalkeeper's number where there is none",
         [&] {
             m_Player->m_Position = 0;
             Sports::m_CurrentSport = Sports::SPORTID::RUGBY;
         },
         {{TRUNK, 0, 0.95f, BLUE}, {TRUNK, 0, 1.15f, BLUE}}},
        {"one in a bib", [&] { m_Player->bib = YELLOW; }, {{TRUNK, 0, 1.0f, YELLOW}, {BACK, 0, 1.0f, YELLOW}}},
    };
    for (const auto& [who, change, seen] : CASES) {
        SCOPED_TRACE(who);
        m_Team->Initialize("Team", RED, WHITE, BLUE, STYLE::PLAIN, TeamModel::APPEARANCE::None);
        m_Player->m_Position = 3;
        m_Player->bib.reset();
        UserSettings::useDifferentAppearenceForGoalkeeper = true;
        Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
        change();
        const std::shared_ptr<Picture> picture = Dressed(MODEL::ADULT_MALE);
        for (const auto& [side, x, y, color] : seen)
            EXPECT_TRUE(AreAlike(At(*picture, side, x, y), color)) << side << " at " << x << ", " << y;
    }
}

TEST_F(PlayersTest, AreToldApartInEightBits)
{
    m_Player->m_SkinTone = int(PlayerModel::SkinTones::DARK);
    m_Team->m_GKColor1 = YELLOW;
    m_Team->m_GKColor3 = GREEN;
    m_Team->m_GKColorsOverwritten = true;
    const auto look = [&](STYLE style = STYLE::VSTRIPED) {
        SceneObject* const object = Create(MODEL::BUTTON); // whatever he is otherwise
        auto* const colors = object->Find<PlayerColorSetup>();
        colors->SetPlayerTexture(m_Team->GetColorArray(), style, m_Team->m_Appearance, MODEL::BUTTON, *m_Player,
                                 nullptr, true);
        return colors->EightBitColors();
    };
    const Color dark = Color::FromBytes(106, 64, 24);
    EXPECT_EQ(look(), (PixelColors{dark, BLUE, RED, BLUE}));
    EXPECT_EQ(look(STYLE::AJAX), (PixelColors{dark, RED, BLUE, RED})) << "most of his shirt is red";
    m_Player->bib = YELLOW;
    EXPECT_EQ(look(), (PixelColors{dark, YELLOW, RED, BLUE}));
    m_Player->bib.reset();
    m_Player->m_Position = 0;
    m_Player->m_SkinTone = 0;
    EXPECT_EQ(look(), (PixelColors{Color::FromBytes(188, 125, 70), GREEN, YELLOW, GREEN, true}));
}

TEST_F(PlayersTest, ShowNumberAndNameAsTheirTeamDoes)
{
    const auto view = std::make_shared<PlayerView>(m_Player, false, true);
    m_Player->m_Number = QStringLiteral("1111"); // a broad one, with ink in its middle
    const auto shows = [&](Side side, float bottom, float top) {
        const std::shared_ptr<Picture> picture = Dressed(MODEL::ADULT_MALE, view.get());
        for (float x = -0.12f; x < 0.12f; x += 0.002f)
            if (AreAlike(At(*picture, side, x, (bottom + top) / 2), WHITE))
                return true;
        return false;
    };
    EXPECT_FALSE(shows(BACK, 1.12f, 1.34f));
    m_Team->m_Appearance = TeamModel::APPEARANCE::Number;
    EXPECT_TRUE(shows(BACK, 1.12f, 1.34f));
    EXPECT_TRUE(shows(TRUNK, 1.22f, 1.305f));
    EXPECT_FALSE(shows(BACK, 1.385f, 1.43f));
    UserSettings::m_ShowHomeTeamName3D = true;
    EXPECT_TRUE(shows(BACK, 1.385f, 1.43f));
    UserSettings::m_ShowHomeTeamName3D = false;
}

TEST_F(PlayersTest, ShareWhatLooksTheSame)
{
    const std::shared_ptr<Picture> picture = Dressed(MODEL::ADULT_MALE);
    EXPECT_EQ(Dressed(MODEL::ADULT_MALE), picture);
    m_Player->m_SkinTone = int(PlayerModel::SkinTones::DARK);
    EXPECT_NE(Dressed(MODEL::ADULT_MALE), picture);
}

TEST_F(PlayersTest, KeepTheirPosesInTheBoard)
{
    const auto view = std::make_shared<PlayerView>(m_Player, false, true);
    view->poseIndex = 5;
    view->isPoseMirrored = true;
    view->m_Angle = 30;
    SceneObject* const object = Create(MODEL::ADULT_MALE);
    auto* const player = object->Find<Animated3DPlayer>();
    auto* const poses = object->Find<PoseController>();
    player->objectView = view;
    OpenProject::SetEdited(false);
    player->InitializePose();
    EXPECT_EQ(poses->GetCurrentStaticPose(), 5);
    EXPECT_TRUE(poses->GetMirroredState());
    EXPECT_NEAR(object->Euler().y, 30, 0.01f);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "showing a board does not change it";
    EXPECT_GT(object->FindBelow<ModelRenderer>()->WorldBounds().Min().y, 0.1f) << "he jumps to a header";

    poses->ChoosePose(5);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "nothing changed";
    poses->ChoosePose(0);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(view->poseIndex, 0);
    EXPECT_NEAR(object->FindBelow<ModelRenderer>()->WorldBounds().Min().y, 0, 0.001f);
}

TEST_F(PlayersTest, MirrorPoses)
{
    SceneObject* const object = Create(MODEL::ADULT_MALE);
    auto* const poses = object->Find<PoseController>();
    auto* const body = object->FindBelow<ModelRenderer>();
    const auto handAt = [&](BodyBone hand) {
        const int bone = int(hand);
        const auto& joint = body->CurrentModel()->Header().Bones[bone].Joint;
        const auto& rows = body->PoseRows();
        const auto row = [&](int axis) {
            const float* const r = rows[bone * 3 + axis];
            return r[0] * joint[0] + r[1] * joint[1] + r[2] * joint[2] + r[3];
        };
        return Vector3(row(0), row(1), row(2));
    };
    poses->SetPose(9); // he points
    const Vector3 right = handAt(BodyBone::RightHand);
    poses->SetMirrored(true);
    EXPECT_LT(Vector3::Distance(handAt(BodyBone::LeftHand), {-right.x, right.y, right.z}), 1e-3f);
}

} // namespace
