/*
 * Checks the looks of player tokens: number pictures, name tags, jerseys, badges, and the way a
 * token scales, turns and hides. Tests of pure drawing need no scene and compare pixels or bytes
 * of the pictures. The others use the fixture's first team, change its model and let
 * GameObjectManager carry the change to the tokens. An appearance set on the team reaches the
 * tokens only through UpdateTeamAppearance, which Wear calls.
 */
#include "engine/Renderer.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/SceneFixture.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "scene2d/tokens/NameTagRenderer.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "scene2d/tokens/TokenRenderer.h"
#include "shell/QualityDefines.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

#include <QPainter>

namespace {

using APPEARANCE = TeamModel::APPEARANCE;

class Tokens : public SceneFixture
{
protected:
    static const SceneObject* ObjectOf(const PlayerModel& player)
    {
        return GameObjectManager::GetGameObjectFromPlayerModel(&player);
    }
    // The player must have a token already, since neither pointer is checked here.
    static TokenRenderer& RendererOf(const PlayerModel& player)
    {
        return *ObjectOf(player)->FindBelow<TokenRenderer>(true);
    }
    void Wear(APPEARANCE appearance)
    {
        team1->m_Appearance = appearance;
        GameObjectManager::UpdateTeamAppearance(board->m_TeamView1);
    }
};

TEST_F(Tokens, EqualNumbersShareTheirPictures)
{
    // Each call makes a new player, so equal pictures can only come from equal text and
    // appearance. The appearance is set on the team, which the player belongs to.
    const auto picturesOf = [this](const QString& number, APPEARANCE appearance = APPEARANCE::Number) {
        const auto player = std::make_shared<PlayerModel>();
        team1->m_Appearance = appearance;
        player->Initialize(number, QStringLiteral("New"), team1);
        player->m_Position = 1;
        return GameObjectManager::GetPlayerNumberTextures(*player);
    };
    const auto seven = picturesOf(QStringLiteral("7"));
    // Pointers are compared, so this asks for the very same picture and not for one that looks
    // alike.
    EXPECT_EQ(picturesOf(QStringLiteral("7")).number, seven.number);
    EXPECT_EQ(picturesOf(QStringLiteral("7")).outline, seven.outline);
    // The number is treated as text: a leading zero makes another picture, and an empty text makes
    // none.
    EXPECT_NE(picturesOf(QStringLiteral("07")).number, seven.number);
    EXPECT_EQ(picturesOf(QStringLiteral("")).number, nullptr);
    const auto cross = picturesOf(QStringLiteral("7"), APPEARANCE::X);
    // The X appearances disregard the number, so 7 and 8 give one picture, the same that a player
    // numbered X gets.
    EXPECT_EQ(cross.number, picturesOf(QStringLiteral("8"), APPEARANCE::Shirt_X).number);
    EXPECT_EQ(cross.number, picturesOf(QStringLiteral("X")).number);
    EXPECT_EQ(picturesOf(QStringLiteral("7"), APPEARANCE::Position).number,
              picturesOf(PlayerModel::GetPositionAbbreviation(1)).number);
}

TEST_F(Tokens, LettersStayWithinRoundTokens)
{
    const auto player = std::make_shared<PlayerModel>();
    team1->m_Appearance = APPEARANCE::Number;
    // Two digits, three wide letters, a long word and Arabic script take up quite different room.
    for (const char* number : {"10", "WWW", "CAPTAIN", "مخ"}) {
        player->Initialize(QString::fromUtf8(number), QStringLiteral("New"), team1);
        const auto textures = GameObjectManager::GetPlayerNumberTextures(*player);
        const Picture& picture = *std::static_pointer_cast<PictureTexture>(textures.number)->Source();
        const float middle = float(picture.Width()) / 2;
        // Becomes the distance from the middle to the farthest pixel that isn't fully transparent.
        // Half the width serves for both axes, so the picture is taken to be square. In one 100
        // wide the letters must reach farther than 15 and less than 46; the lower limit catches an
        // empty or tiny drawing.
        float reach = 0;
        for (int y = 0; y < picture.Height(); ++y)
            for (int x = 0; x < picture.Width(); ++x)
                if (picture.Pixel(x, y).a > 0)
                    reach = std::max(reach, std::hypot(float(x) - middle, float(y) - middle));
        EXPECT_GT(reach, 0.3f * middle) << number;
        EXPECT_LT(reach, 0.92f * middle) << number;
    }
}

TEST(TokenOutline, ReachesAsFarInBothDirections)
{
    constexpr int REACH = 2;
    Picture text(12, 9);
    text.SetPixel(3, 4, Color::White());
    // This pixel must add no outline of its own. If it did, the outline would reach x = 6, but it
    // has to end at 5, two beyond the full pixel at 3.
    text.SetPixel(4, 4, Color::White().WithAlpha(0.9f)); // a soft edge
    // A pixel in the corner shows that spreading stops at the picture's edge: only x 9 to 11 and y
    // 0 to 2 are covered.
    text.SetPixel(11, 0, Color::White());
    const std::shared_ptr<Picture> outline = TokenDrawings::OutlineOf(text, REACH);
    for (int y = 0; y < 9; ++y)
        for (int x = 0; x < 12; ++x) {
            // The outline is a square and not a disc, so the diagonal neighbour (5, 6) of (3, 4)
            // belongs to it. Its alpha is either 0 or 1, without soft edges.
            const bool isNear = (std::abs(x - 3) <= REACH && std::abs(y - 4) <= REACH) ||
                                (std::abs(x - 11) <= REACH && std::abs(y) <= REACH);
            EXPECT_EQ(outline->Pixel(x, y).a, isNear ? 1.0f : 0.0f) << x << ' ' << y;
        }
}

TEST_F(Tokens, LongNamesAreShortened)
{
    team1->m_Appearance = APPEARANCE::Name_Number;
    // Given names shrink to initials first, and if that is still too long only the last name
    // remains. An initial is a whole visible character: the E keeps its combining accent, and the
    // emoji isn't split although it takes two UTF-16 units. A hyphenated name gives one initial.
    // In the last row no name is on show, so the long name stays as it is.
    const std::tuple<const char*, APPEARANCE, const char*> table[] = {
        {"Ana Sol", APPEARANCE::Name_Number, "Ana Sol"},
        {"Ana Maria Sol", APPEARANCE::Name_Number, "A. M. Sol"},
        {"Ana Maria Featherstonehaugh", APPEARANCE::Name_Number, "Featherstonehaugh"},
        {"E\u0301va-Lucia Maria Sol", APPEARANCE::Name_Number, "E\u0301. M. Sol"},
        {"🔥Ana-Lucia Maria Sol", APPEARANCE::Name_Number, "🔥. M. Sol"},
        {"Ana Maria Gonzalez", APPEARANCE::Number, "Ana Maria Gonzalez"},
    };
    const auto player = std::make_shared<PlayerModel>();
    for (const auto& [name, appearance, shown] : table) {
        team1->m_Appearance = appearance;
        player->Initialize(QStringLiteral("7"), QString::fromUtf8(name), team1);
        const auto texture = GameObjectManager::GetPlayerNameTexture(*player);
        EXPECT_EQ(player->displayName, QString::fromUtf8(shown));
        // Only an appearance that shows names gets a texture for them.
        EXPECT_EQ(texture != nullptr, appearance == APPEARANCE::Name_Number);
    }
}

TEST(NameTags, ShowAllOfANameBetweenTheirBorders)
{
    // Marks above and below the letters, digits and Arabic script all need more height than plain
    // capitals.
    for (const char* name : {"NUNEZ", "NUÑEZ", "GONÇALVES", "ÅÇÃ", "QUEIRÓS", "10-ÖZIL", "محمد الخ", "ŽELJKO"}) {
        const std::shared_ptr<Picture> picture = GameObjectManager::DrawNameTag(QString::fromUtf8(name));
        const int middle = picture->Height() / 2;
        int reach = 0;
        for (int y = 0; y < picture->Height(); ++y)
            for (int x = 0; x < picture->Width(); ++x)
                if (picture->Pixel(x, y).a > 0.2f)
                    reach = std::max(reach, std::max(y - middle + 1, middle - y));
        // The lower limit catches a name that is missing or drawn too small, the upper one marks
        // that leave the room meant for text.
        EXPECT_GT(reach, NameTagRenderer::ROOM / 3) << name;
        EXPECT_LE(reach, NameTagRenderer::ROOM / 2 + 1) << name;
    }
}

TEST(NameTags, BeginAsTheNameDoesHoweverLongItIs)
{
    for (const char* name :
         {"WOLFESCHLEGELSTEINHAUSENBERGERDORFFWELCHEVORALTERN", "10-MARIA DA CONCEIÇÃO DE ALBUQUERQUE CAVALCANTI",
          "محمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمدمحمد"}) {
        const std::shared_ptr<Picture> picture = GameObjectManager::DrawNameTag(QString::fromUtf8(name));
        // The first and last columns must be empty in each row, or a long name would be cut off at
        // the side. ASSERT ends the test at the first bad pixel instead of reporting hundreds.
        for (int y = 0; y < picture->Height(); ++y)
            for (const int x : {0, picture->Width() - 1})
                ASSERT_EQ(picture->Pixel(x, y).a, 0.0f) << name << " runs over the edge";
    }
}

TEST(TokenLooks, EveryJerseyIsAnother)
{
    std::set<std::vector<unsigned char>> pictures;
    for (int i = 0; i < static_cast<int>(TeamModel::JERSEY_STYLE::MAX_JERSEY); ++i) {
        TokenLook look;
        look.jersey = static_cast<TeamModel::JERSEY_STYLE>(i);
        // Three different colours, so that styles which merely swap them still give different
        // pictures.
        look.color1 = {1, 0, 0};
        look.color2 = Color::White();
        look.color3 = {0, 0, 1};
        pictures.insert(TokenDrawings::Draw(look)->Bytes());
    }
    // The set drops equal pictures, so two styles that look the same make it smaller. A new style
    // needs this number raised.
    EXPECT_EQ(pictures.size(), 23u);
}

TEST(TokenLooks, AShirtHasTheColorThatOneSeesMostOf)
{
    constexpr int SIDE = 100;
    for (int i = 0; i < static_cast<int>(TeamModel::JERSEY_STYLE::MAX_JERSEY); ++i) {
        const auto style = static_cast<TeamModel::JERSEY_STYLE>(i);
        // The order matters: the first layer is red, the second green and the ground blue, and
        // ColorsByUse gives indices into this array.
        const QColor colors[] = {Qt::red, Qt::green, Qt::blue};
        QImage picture(SIDE, SIDE, QImage::Format_RGB32);
        picture.fill(colors[2]);
        QPainter painter(&picture);
        painter.scale(SIDE, SIDE);
        // The paths lie in a unit square, which the scale above stretches to 100 pixels. The
        // second layer is filled last and covers the first. QPainter doesn't smooth edges unless
        // told to, so each pixel has exactly one of the three colours.
        painter.fillPath(JerseyStyles::FirstLayer(style), colors[0]);
        painter.fillPath(JerseyStyles::SecondLayer(style), colors[1]);
        int all = 0, shirt = 0;
        for (int y = 0; y < SIDE; ++y)
            for (int x = 0; x < SIDE; ++x)
                if (std::hypot(x - SIDE / 2, y - SIDE / 2) < SIDE / 2) { // as on a round token
                    ++all;
                    // Counts the pixels in the colour that the style names as its most used. Only
                    // the disc of radius 50 around (50, 50) is looked at, since the corners don't
                    // show on a round token.
                    shirt += picture.pixelColor(x, y) == colors[JerseyStyles::ColorsByUse(style)[0]];
                }
        EXPECT_GT(double(shirt) / all, 0.45) << "jersey " << i; // some have two halves
    }
}

TEST(TokenBadges, TwoOfAKindStandForMore)
{
    // The stored text is a kind and a count, as in 2:1. Drawing goes through the parser, so a text
    // it refuses fails here as well.
    const auto draw = [](const char* stored) {
        PlayerBadges badges;
        EXPECT_TRUE(badges.ParseBadges(QString::fromLatin1(stored)));
        return PlayerObjectBadges::Draw(badges, TeamModel::APPEARANCE_GROUP::ROUND)->Bytes();
    };
    // For kind 2, one and two look different, but two and three are alike. Kind 5 looks the same
    // with one as with two. The pairs 0:1 with 1:1 and 6:1 with 7:1 show that different kinds
    // don't share a drawing.
    const std::tuple<const char*, const char*, bool> table[] = {
        {"2:1", "2:2", false}, {"2:2", "2:3", true},  {"3:1", "3:2", false}, {"4:1", "4:2", false},
        {"5:1", "5:2", true},  {"0:1", "1:1", false}, {"6:1", "7:1", false},
    };
    for (const auto& [one, other, isSame] : table)
        EXPECT_EQ(draw(one) == draw(other), isSame) << one << ' ' << other;
}

TEST(TokenBadges, GoalsShowTheSportsOwnBall)
{
    using BADGE = PlayerBadges::BadgesEnum;
    using enum Sports::SPORTID;
    // IconOf takes no sport but goes by the current one, so it is set before each call.
    const auto goalIn = [](Sports::SPORTID sport, bool isOwn = false) {
        Sports::m_CurrentSport = sport;
        return PlayerObjectBadges::IconOf(isOwn ? BADGE::OWN_GOAL_COUNT : BADGE::GOAL_COUNT);
    };
    const QImage soccer = goalIn(SOCCER);
    for (const auto sport : {SOCIETY_SOCCER, FUTSAL})
        EXPECT_EQ(goalIn(sport), soccer) << int(sport);
    for (const auto sport : {HANDBALL, BASKETBALL, ICE_HOCKEY, INLINE_HOCKEY, RUGBY, VOLLEY}) {
        EXPECT_NE(goalIn(sport), soccer) << int(sport);
        // An own goal must be told from a goal in each of these sports too.
        EXPECT_NE(goalIn(sport), goalIn(sport, true)) << int(sport);
    }
}

TEST_F(Tokens, PlayersWearWhatSuitsTheirPosition)
{
    const auto player = team1->m_PlayerModelList[1];
    // Moves the player to a position, updates the token and reads the colours from what the
    // renderer shows, not from the model.
    const auto colorsAt = [&](int position) {
        player->m_Position = position;
        GameObjectManager::UpdatePlayerJerseyAndColors(*player);
        const TokenLook& look = RendererOf(*player).Look();
        return std::vector<Color>{look.color1, look.color2, look.color3};
    };
    EXPECT_EQ(colorsAt(1), team1->GetColorArray());
    // Position 0 wears the goalkeeper's colours.
    EXPECT_EQ(colorsAt(0), (std::vector<Color>{team1->m_GKColor1, team1->m_GKColor2, team1->m_GKColor3}));
    // In volleyball position 0 is no goalkeeper, so the team's usual colours apply.
    Sports::m_CurrentSport = Sports::SPORTID::VOLLEY;
    EXPECT_EQ(colorsAt(0), (std::vector<Color>{team1->m_Color1, team1->m_Color2, team1->m_Color3}));
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
    // With this setting off, position 0 looks like the rest of the team in soccer as well. It is
    // put back below because it is static.
    UserSettings::useDifferentAppearenceForGoalkeeper = false;
    EXPECT_EQ(colorsAt(0), team1->GetColorArray());
    UserSettings::useDifferentAppearenceForGoalkeeper = true;
    EXPECT_EQ(colorsAt(10), (std::vector<Color>{Color::Black(), Color::White(), Color::Black()})) << "the coach";
}

TEST_F(Tokens, UprightShapesAreSmallerThanAskedFor)
{
    const auto view = board->m_TeamView1.m_PlayerViewList[0];
    PlayerGameObject* token = PlayerGameObject::Of(*view);
    Wear(APPEARANCE::Shirt_Number);
    // A shirt is drawn at 0.8 of the scale asked for, so 1 becomes 0.8 and doubling it gives 1.6.
    token->SetLocalScale({1, 1, 1});
    EXPECT_FLOAT_EQ(token->Object()->LocalScale().x, 0.8f);
    token->MultiplyLocalScale(2);
    EXPECT_FLOAT_EQ(token->Object()->LocalScale().x, 1.6f);
    // Going back to a round token removes the factor again: 1.6 / 0.8 = 2, so changing the
    // appearance back and forth doesn't shrink a token.
    Wear(APPEARANCE::Number);
    EXPECT_FLOAT_EQ(token->Object()->LocalScale().x, 2.0f) << "as large as a token that is dragged afterwards";
}

TEST_F(Tokens, TheBodyTurnsTheShorterWay)
{
    const auto view = board->m_TeamView1.m_PlayerViewList[0];
    // A player without a place on the board is hidden, and so would be the name that is checked
    // below.
    view->SetNormPosition({0.5f, 0.5f}, true);
    PlayerGameObject* token = PlayerGameObject::Of(*view);
    token->SetObjectView(view);
    Wear(APPEARANCE::Name_Number);
    const SceneObject* marker = token->Object()->FindChild(QStringLiteral("Orientation"));
    const Renderer* name = token->Object()->FindChild(QStringLiteral("Name/Tag"))->Find<Renderer>();
    EXPECT_EQ(token->SetBodyOrientationAngle(90, Numbers::NONE), Numbers::NONE) << "the marker is off";
    EXPECT_TRUE(name->IsEnabled());

    view->m_ShowPlayerBodyOrientation = true;
    // The angle is brought into the range of a full turn, so -90 comes back as 270. Angles run
    // clockwise, which is why 270 points up.
    EXPECT_EQ(token->SetBodyOrientationAngle(-90, Numbers::NONE), 270);
    EXPECT_NEAR(marker->Right().y, 1, 1e-5) << "270 points up";
    EXPECT_TRUE(marker->IsActive());
    EXPECT_FALSE(name->IsEnabled()) << "the marker takes the name's place";
    // From 350 to 10 the shorter way is 20 degrees through zero. The start is therefore expressed
    // as -10, and as no time has passed the result is still that start and not the target.
    EXPECT_EQ(token->SetBodyOrientationAngle(10, 350), -10) << "no time has passed";

    // This reference is kept across the changes of appearance below, which relies on the token
    // keeping its renderer.
    const TokenRenderer& face = RendererOf(*view->Player());
    Wear(APPEARANCE::Round_Picture_Name_Number);
    EXPECT_TRUE(face.Number().isShown) << "as it was on the tag";

    // The orientation is still switched on in the view, but this shape shows no marker, so the
    // name comes back.
    Wear(APPEARANCE::Triangle_Name);
    EXPECT_FALSE(marker->IsActive());
    EXPECT_TRUE(name->IsEnabled());
    Wear(APPEARANCE::Photo_Name_Number);
    EXPECT_FALSE(face.Number().isShown);
}

// The view has no place on the field yet, so its token is hidden. Neither the finger outline nor a
// new appearance may switch a renderer on.
TEST_F(Tokens, HiddenPlayersStayHiddenWhateverTheyWear)
{
    const auto view = board->m_TeamView1.m_PlayerViewList[0];
    PlayerGameObject* token = PlayerGameObject::Of(*view);
    token->SetObjectView(view);
    token->SetGodFingerOutlineActive(true);
    Wear(APPEARANCE::Shirt_Name_Number);
    // Goes through the renderers below the token one by one, so a failure names the part that
    // became visible.
    for (const Renderer* renderer : token->Object()->FindAllBelow<Renderer>())
        EXPECT_FALSE(renderer->IsEnabled()) << renderer->Object()->Name.toStdString();
    // Giving the view a place is what shows the token.
    view->SetNormPosition({0.5f, 0.5f}, true);
    EXPECT_TRUE(RendererOf(*view->Player()).IsEnabled());
}

} // namespace
