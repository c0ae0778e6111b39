#include "view3d/players/PlayerColorSetup.h"

#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "engine/ModelRenderer.h"
#include "engine/Text.h"
#include "scene2d/GameObjectManager.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "view3d/players/PlayerPictures.h"

namespace {

using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using APPEARANCE = TeamModel::APPEARANCE;
using MODEL = TeamModel::PLAYER_3D_MODEL;

using Clothes = PlayerKit::Clothes;

constexpr float BIB_ALPHA = 0.9f; ///< thin cloth: the shirt shines through

/// Colours and jersey as the player himself wears them.
struct Kit
{
    Color color1;
    Color color2;
    Color color3;
    JERSEY_STYLE jersey;
    Clothes clothes = Clothes::FOOTBALL;
};

bool HasGoalkeepers(Sports::SPORTID sport)
{
    using enum Sports::SPORTID;
    return sport != BASKETBALL && sport != RUGBY && sport != VOLLEY;
}

bool IsPlayedInTrainers(Sports::SPORTID sport)
{
    using enum Sports::SPORTID;
    return sport == BASKETBALL || sport == VOLLEY || sport == HANDBALL;
}

bool IsPerson(MODEL model)
{
    return model != MODEL::BUTTON && model != MODEL::ROUND_PICTURE && model != MODEL::TRIANGLE &&
           model != MODEL::PLAYER_PICTURE && model != MODEL::CUSTOM_PICTURE && model != MODEL::SHIRT;
}

Kit KitOf(Kit kit, MODEL model, const PlayerModel& player, const TeamModel* team, bool isPreview)
{
    if (player.m_Position == SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport))
        return {Color::Black(), Color::White(), Color::Black(), JERSEY_STYLE::PLAIN, Clothes::COACH};
    kit.clothes = !team && !isPreview                          ? Clothes::COACH
                  : IsPlayedInTrainers(Sports::m_CurrentSport) ? Clothes::HALL
                                                               : Clothes::FOOTBALL;
    if (!team || player.m_Position != 0)
        return kit;
    const bool hasOwnKit = UserSettings::useDifferentAppearenceForGoalkeeper;
    const bool isChosen = IsPerson(model) && team->m_GKColorsOverwritten;
    if (hasOwnKit)
        kit.jersey = team->m_GKJerseyStyle;
    if (hasOwnKit && IsPerson(model) && kit.jersey == JERSEY_STYLE::BOCA && !isChosen) {
        std::swap(kit.color1, kit.color3); // nobody chose one for him, so it follows what his team wears in 3D
    } else if (hasOwnKit || isChosen) {
        kit.color1 = team->m_GKColor1;
        kit.color2 = team->m_GKColor2;
        kit.color3 = team->m_GKColor3;
    }
    if ((hasOwnKit || isChosen) && HasGoalkeepers(Sports::m_CurrentSport))
        kit.clothes = Clothes::KEEPER;
    return kit;
}

/// In these the shorts have the shirt's colour, and the socks the other one.
bool HasPlainShorts(JERSEY_STYLE jersey)
{
    return jersey == JERSEY_STYLE::AJAX || jersey == JERSEY_STYLE::VASCO || jersey == JERSEY_STYLE::VELEZ1;
}

/// No cloth is as dark as black, else one would see no folds.
Color Cloth(Color color)
{
    return Color::Mix(color, Color::White(), 0.08f);
}

PlayerKit Fitted(const Kit& kit, const QString& bodyName)
{
    PlayerKit fitted;
    fitted.model = bodyName;
    fitted.jersey = kit.jersey;
    fitted.clothes = kit.clothes;
    fitted.pattern = Cloth(kit.color1);
    fitted.number = kit.color2;
    fitted.shirt = Cloth(kit.color3);
    fitted.trim = kit.clothes == Clothes::COACH ? kit.color2 : fitted.pattern;
    fitted.shorts = HasPlainShorts(kit.jersey) ? fitted.shirt : fitted.pattern;
    fitted.socks = HasPlainShorts(kit.jersey) ? fitted.pattern : fitted.shirt;
    return fitted;
}

/// The token that shows the same on the board.
TokenPreview TokenOf(const Kit& kit, MODEL model, const PlayerModel& player, TeamModel* team, bool showsNumber)
{
    TokenPreview token;
    token.color1 = kit.color1;
    token.color2 = kit.color2;
    token.color3 = kit.color3;
    token.jerseyStyle = kit.jersey;
    switch (model) {
    case MODEL::TRIANGLE:
        token.appearance = showsNumber ? APPEARANCE::Triangle_Number : APPEARANCE::Triangle_None;
        break;
    case MODEL::ROUND_PICTURE:
        token.appearance = APPEARANCE::Round_Picture_None;
        token.picture = player.m_Photo;
        break;
    case MODEL::PLAYER_PICTURE:
        token.appearance = APPEARANCE::Photo_None;
        token.picture = player.m_Photo;
        break;
    case MODEL::CUSTOM_PICTURE: {
        const bool isGoalkeeper = player.m_Position == 0 && UserSettings::useDifferentAppearenceForGoalkeeper;
        token.appearance = showsNumber ? APPEARANCE::Custom_Number : APPEARANCE::Custom_None;
        if (team) {
            token.picture = isGoalkeeper ? team->m_TeamCustomAppearancePlayerTextureGK()
                                         : team->m_TeamCustomAppearancePlayerTexture();
            token.numberOffset = team->GetAppearanceNumberOffset(isGoalkeeper).value_or(Vector2());
        }
        break;
    }
    default:
        token.appearance = showsNumber ? APPEARANCE::Number : APPEARANCE::None;
    }
    return token;
}

} // namespace

void PlayerColorSetup::SetPlayerTexture(const std::vector<Color>& colors, JERSEY_STYLE style, APPEARANCE appearance,
                                        MODEL model, const PlayerModel& player, const PlayerView* view, bool isPreview)
{
    auto* const body = Object()->FindBelow<ModelRenderer>(true);
    if (!body || colors.size() < 3)
        return;
    if (view && (model == MODEL::PLAYER_PICTURE || model == MODEL::ROUND_PICTURE))
        view->Player()->LoadPhoto();
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    const bool isHome = team && team->IsHomeTeamModel();
    const bool wantsNumber =
        team && (isHome ? UserSettings::m_ShowHomeTeamNumber3D : UserSettings::m_ShowAwayTeamNumber3D);
    const bool showsNumber = model == MODEL::CUSTOM_PICTURE
                                 ? wantsNumber
                                 : wantsNumber || TeamModel::IsAppearanceWithNumberTexture(appearance) ||
                                       (!team && !isPreview && !IsPerson(model));
    const Kit kit = KitOf({colors[0], colors[1], colors[2], style}, model, player, team.get(), isPreview);
    const std::optional<Color> bib = view ? view->WornBib() : isPreview ? player.bib : std::nullopt;
    const QString number = showsNumber ? GameObjectManager::NumberOn(player) : QString();

    std::shared_ptr<Texture> picture;
    if (IsPerson(model) || model == MODEL::SHIRT) {
        PlayerLook look;
        look.kit = Fitted(kit, m_BodyName);
        if (bib)
            look.kit.bib = bib->WithAlpha(BIB_ALPHA);
        if (team && kit.clothes != Clothes::COACH)
            look.kit.badge = team->m_TeamLogoImage;
        look.skinTone = player.m_SkinTone;
        for (const QChar c : player.m_Number)
            look.hair += c.unicode();
        const bool isCartoon = model == MODEL::CARTOON_LL || model == MODEL::CARTOON_LL_GIRL;
        if (!isCartoon)
            look.number = number;
        look.hasNumberInFront = RemoteSettingsWrapper::GetBool(QStringLiteral("SHOW_NUMBER_FRONT_3D"), true);
        const bool wantsName =
            team && (isHome ? UserSettings::m_ShowHomeTeamName3D : UserSettings::m_ShowAwayTeamName3D);
        const bool hasTagWithName =
            TeamModel::IsAppearanceWithNameTag(appearance) && !TeamModel::IsAppearanceWithNumberOnNameTag(appearance);
        if (view && IsPerson(model) && !isCartoon && (wantsName || hasTagWithName))
            look.name = Text::ToUpper(player.displayName.isEmpty() ? player.m_Name() : player.displayName);
        picture = PlayerPictures::Of(look);
    } else {
        TokenPreview token = TokenOf(kit, model, player, team.get(), showsNumber);
        token.number = number;
        token.bib = bib;
        if (team && m_BodyName == QLatin1String("button-keeper-classic")) { // plain, with the team's logo
            token.appearance = APPEARANCE::Custom_None;
            token.jerseyStyle = JERSEY_STYLE::PLAIN;
            token.picture = team->m_TeamLogoImage;
        }
        picture = PlayerPictures::Of(
            TokenPicture{m_BodyName, token, model == MODEL::CUSTOM_PICTURE ? Color::Clear() : kit.color3});
    }
    body->SharedMaterials().back()->SetMainTexture(std::move(picture));
}
