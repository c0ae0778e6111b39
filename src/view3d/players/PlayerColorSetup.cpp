/*
 * Decides what a figure of the 3D view wears and puts the fitting texture on its body.
 * SetPlayerTexture gathers player, team and view in a Wearer, and WornBy turns the given colours
 * into the Kit for the sport and the position. From these two come the colours for eight-bit mode
 * and either a PlayerLook, for people and shirts, or a TokenPicture for the other models.
 * PlayerPictures makes the texture from that. A missing team or view is an ordinary case that
 * changes the outcome, so each step checks for it.
 */
#include "view3d/players/PlayerColorSetup.h"

#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "engine/ModelRenderer.h"
#include "engine/Text.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "view3d/eightbit/PixelObject.h"
#include "view3d/players/PlayerPictures.h"

namespace {

using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using APPEARANCE = TeamModel::APPEARANCE;
using MODEL = TeamModel::PLAYER_3D_MODEL;

using Clothes = PlayerKit::Clothes;

/// Colours and jersey as someone wears them.
struct Kit
{
    // The pattern's colour; color2 is the number's and color3 that of the shirt below the pattern.
    Color color1;
    Color color2;
    Color color3;
    JERSEY_STYLE jersey;
    Clothes clothes = Clothes::FOOTBALL;
    bool isMostlyColor1 = false; ///< the shirt, when it has to be of one colour
};

/// Whom to dress, and as what.
struct Wearer
{
    // Only a reference, so a Wearer must not outlive the call that made it. The team, in contrast,
    // is held.
    const PlayerModel& player;
    std::shared_ptr<TeamModel> team;
    const PlayerView* view;
    MODEL model;
    APPEARANCE appearance;
    bool isPreview;

    bool IsPerson() const
    {
        // Lists what is no person, so a model added to the enumeration counts as a person until it
        // is named here.
        return model != MODEL::BUTTON && model != MODEL::ROUND_PICTURE && model != MODEL::TRIANGLE &&
               model != MODEL::PLAYER_PICTURE && model != MODEL::CUSTOM_PICTURE && model != MODEL::SHIRT;
    }
    bool IsCartoon() const { return model == MODEL::CARTOON_LL || model == MODEL::CARTOON_LL_GIRL; }

    // With a view its answer is final, even if that is no bib; the player's own field counts for
    // previews alone.
    std::optional<Color> Bib() const { return view ? view->WornBib() : isPreview ? player.bib : std::nullopt; }

    QString Number() const
    {
        const bool isWanted = team && (team->IsHomeTeamModel() ? UserSettings::m_ShowHomeTeamNumber3D
                                                               : UserSettings::m_ShowAwayTeamNumber3D);
        const bool isUsual = TeamModel::IsAppearanceWithNumberTexture(appearance) ||
                             (!team && !isPreview && !IsPerson()); // a coach's letter
        // A cartoon has no number whatever the settings say. A custom picture shows one only if
        // the team's setting asks for it; for the others an appearance with a number is enough.
        if (IsCartoon() || !(isWanted || (isUsual && model != MODEL::CUSTOM_PICTURE)))
            return {};
        return GameObjectManager::NumberOn(player);
    }

    QString Name() const
    {
        if (!view || !team || !IsPerson() || IsCartoon())
            return {};
        const bool isWanted =
            team->IsHomeTeamModel() ? UserSettings::m_ShowHomeTeamName3D : UserSettings::m_ShowAwayTeamName3D;
        // Without the setting, the appearance has to carry a name tag, and one that holds the name
        // rather than the number.
        if (!isWanted &&
            (!TeamModel::IsAppearanceWithNameTag(appearance) || TeamModel::IsAppearanceWithNumberOnNameTag(appearance)))
            return {};
        return Text::ToUpper(player.displayName.isEmpty() ? player.m_Name() : player.displayName);
    }
};

bool IsPlayedInTrainers(Sports::SPORTID sport)
{
    using enum Sports::SPORTID;
    return sport == BASKETBALL || sport == VOLLEY || sport == HANDBALL;
}

std::optional<Clothes> WornOnSkates()
{
    return Sports::m_CurrentSport == Sports::SPORTID::ICE_HOCKEY      ? std::optional(Clothes::ICE)
           : Sports::m_CurrentSport == Sports::SPORTID::INLINE_HOCKEY ? std::optional(Clothes::INLINE)
                                                                      : std::nullopt;
}

/// The team's kit, or what coaches and goalkeepers wear instead.
Kit WornBy(const Wearer& wearer, Kit kit)
{
    const TeamModel* const team = wearer.team.get();
    // Coaches leave here, so neither the sport nor the team's colours reach them.
    if (wearer.player.m_Position == SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport))
        return {Color::Black(), Color::White(), Color::Black(), JERSEY_STYLE::PLAIN, Clothes::COACH};
    if (IsPlayedInTrainers(Sports::m_CurrentSport))
        kit.clothes = Clothes::HALL;
    if (const std::optional<Clothes> onSkates = WornOnSkates())
        kit.clothes = *onSkates;
    // Judged by the team's jersey for now; a goalkeeper's own one may call for a second look
    // below.
    kit.isMostlyColor1 = JerseyStyles::IsMostlyPattern(kit.jersey);
    // Someone without a team, who is not a preview, gets a coach's clothes but keeps the colours
    // that were passed in.
    if (!team && !wearer.isPreview)
        kit.clothes = Clothes::COACH;
    if (!team || !SportsPositions::IsGoalkeeper(wearer.player.m_Position))
        return kit;

    const bool hasOwnKit = UserSettings::useDifferentAppearenceForGoalkeeper;
    // Overwritten colours count for people only. Buttons and other tokens follow the general
    // setting alone.
    const bool isChosen = wearer.IsPerson() && team->m_GKColorsOverwritten;
    if (!hasOwnKit && !isChosen)
        return kit;
    // If only the colours were overwritten, the jersey stays the one that was passed in.
    if (hasOwnKit)
        kit.jersey = team->m_GKJerseyStyle;
    if (wearer.IsPerson() && !isChosen && kit.jersey == JERSEY_STYLE::BOCA) {
        std::swap(kit.color1, kit.color3); // nobody chose it, so it follows what his team wears in 3D
    } else {
        kit.color1 = team->m_GKColor1;
        kit.color2 = team->m_GKColor2;
        kit.color3 = team->m_GKColor3;
        kit.isMostlyColor1 = JerseyStyles::IsMostlyPattern(kit.jersey);
    }
    // On skates the clothes must stay ICE or INLINE, since the picture takes trousers, boots and
    // soles from them. In a hall, KEEPER replaces the trainers' outfit.
    if (!WornOnSkates())
        kit.clothes = Clothes::KEEPER;
    return kit;
}

/// No cloth is as dark as black, else one would see no folds.
Color Cloth(Color color)
{
    // Folds are multiplied into the colour later on, and zero times any shade stays zero.
    return Color::Mix(color, Color::White(), 0.08f);
}

PlayerLook LookOf(const Wearer& wearer, const Kit& kit, const QString& bodyName)
{
    constexpr float BIB_ALPHA = 0.9f; // the shirt shines through
    PlayerLook look;
    PlayerKit& worn = look.kit;
    worn.model = bodyName;
    worn.jersey = kit.jersey;
    worn.clothes = kit.clothes;
    worn.pattern = Cloth(kit.color1);
    worn.number = kit.color2;
    worn.shirt = Cloth(kit.color3);
    worn.trim = kit.clothes == Clothes::COACH ? kit.color2 : worn.pattern;
    // With a red shirt and a blue pattern, shorts are blue and socks red. If the pattern covers
    // most of the shirt, shorts are red and socks blue, so the shorts still stand out.
    const bool isSwapped = JerseyStyles::IsMostlyPattern(kit.jersey); // the shorts are as the shirt below it
    worn.shorts = isSwapped ? worn.shirt : worn.pattern;
    worn.socks = isSwapped ? worn.pattern : worn.shirt;
    if (const std::optional<Color> bib = wearer.Bib())
        worn.bib = bib->WithAlpha(BIB_ALPHA);
    if (wearer.team && kit.clothes != Clothes::COACH)
        worn.badge = wearer.team->m_TeamLogoImage;

    look.skinTone = wearer.player.m_SkinTone;
    // Gives a player the same hair each time without storing it: "10" adds 49 + 48 = 97, from
    // which the picture picks a colour. Equal numbers therefore mean equal hair, as long as the
    // skin tone is the same, too.
    for (const QChar c : wearer.player.m_Number)
        look.hair += c.unicode();
    look.number = wearer.Number();
    look.hasNumberInFront = RemoteSettingsWrapper::GetBool(QStringLiteral("SHOW_NUMBER_FRONT_3D"), true);
    look.name = wearer.Name();
    return look;
}

PixelColors EightBitLookOf(const Wearer& wearer, const Kit& kit)
{
    constexpr Color SKINS[] = {Color::FromBytes(188, 125, 70), Color::FromBytes(106, 64, 24),
                               Color::FromBytes(152, 95, 70)};
    const int tone = wearer.player.m_SkinTone;
    // So few pixels show no pattern, so the shirt gets the colour that covers most of it and the
    // trim the other one.
    const Color cloth = kit.isMostlyColor1 ? kit.color1 : kit.color3;
    // Tones outside the table fall back to the first.
    return {.skin = SKINS[tone == 1 || tone == 2 ? tone : 0],
            .shirt = wearer.Bib().value_or(cloth).WithAlpha(1.0f),
            .trim = kit.isMostlyColor1 ? kit.color3 : kit.color1,
            .socks = cloth,
            .hasGloves = wearer.team && SportsPositions::IsGoalkeeper(wearer.player.m_Position)};
}

/// The token that shows the same on the board.
TokenPreview TokenOf(const Wearer& wearer, const Kit& kit)
{
    TokenPreview token;
    token.color1 = kit.color1;
    token.color2 = kit.color2;
    token.color3 = kit.color3;
    token.jerseyStyle = kit.jersey;
    token.bib = wearer.Bib();
    token.number = wearer.Number();
    // The number decides on the appearance, so it has to be known before the switch.
    const bool hasNumber = !token.number.isEmpty();
    switch (wearer.model) {
    case MODEL::TRIANGLE:
        token.appearance = hasNumber ? APPEARANCE::Triangle_Number : APPEARANCE::Triangle_None;
        break;
    case MODEL::ROUND_PICTURE:
    case MODEL::PLAYER_PICTURE:
        token.appearance =
            wearer.model == MODEL::PLAYER_PICTURE ? APPEARANCE::Photo_None : APPEARANCE::Round_Picture_None;
        // The photo has to be asked for before it is read below. Without a view the token takes
        // what the player has already.
        if (wearer.view)
            wearer.view->Player()->LoadPhoto();
        token.picture = wearer.player.m_Photo;
        break;
    case MODEL::CUSTOM_PICTURE:
        token.appearance = hasNumber ? APPEARANCE::Custom_Number : APPEARANCE::Custom_None;
        if (TeamModel* const team = wearer.team.get()) {
            const bool isGoalkeeper = PlayerGameObject::HasGoalkeeperLook(wearer.player);
            token.picture = isGoalkeeper ? team->m_TeamCustomAppearancePlayerTextureGK()
                                         : team->m_TeamCustomAppearancePlayerTexture();
            token.numberOffset = team->GetAppearanceNumberOffset(isGoalkeeper).value_or(Vector2());
        }
        break;
    default:
        token.appearance = hasNumber ? APPEARANCE::Number : APPEARANCE::None;
    }
    return token;
}

} // namespace

// May be called again whenever something about the player changes: it works everything out anew.
// With fewer than three colours, or before there is a body, it leaves all as it was.
void PlayerColorSetup::SetPlayerTexture(const std::vector<Color>& colors, JERSEY_STYLE style, APPEARANCE appearance,
                                        MODEL model, const PlayerModel& player, const PlayerView* view, bool settings)
{
    auto* const body = Object()->FindBelow<ModelRenderer>(true);
    if (!body || colors.size() < 3)
        return;
    const Wearer wearer{player, player.m_TeamModel.lock(), view, model, appearance, settings};
    const Kit kit = WornBy(wearer, {colors[0], colors[1], colors[2], style});
    // Kept even if there is no PixelObject yet, so that EightBitColors can serve one that comes
    // later.
    m_EightBitColors = EightBitLookOf(wearer, kit);
    if (auto* const pixels = Object()->FindBelow<PixelObject>(true))
        pixels->SetColors(m_EightBitColors);
    std::shared_ptr<Texture> picture;
    // A shirt is no person, yet it is cloth with a pattern and a number, so it is painted like
    // one.
    if (wearer.IsPerson() || model == MODEL::SHIRT) {
        picture = PlayerPictures::Of(LookOf(wearer, kit, m_BodyName));
    } else {
        TokenPicture token{m_BodyName, TokenOf(wearer, kit), kit.color3};
        // The clear edge also tells PlayerPictures to let the picture stand on the ground rather
        // than fill a body.
        if (model == MODEL::CUSTOM_PICTURE)
            token.edge = Color::Clear();
        if (wearer.team && m_BodyName == QLatin1String("button-keeper-classic")) { // plain, with the team's logo
            token.token.appearance = APPEARANCE::Custom_None;
            token.token.jerseyStyle = JERSEY_STYLE::PLAIN;
            token.token.picture = wearer.team->m_TeamLogoImage;
        }
        picture = PlayerPictures::Of(token);
    }
    body->SharedMaterials().back()->SetMainTexture(std::move(picture));
}
