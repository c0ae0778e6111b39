/*
 * Holds a working copy of one team's name, logo, kits and appearance while the settings dialog is
 * open. Initialize reads it from the project, the handlers change only the copy and emit signals,
 * and Apply writes it back, or ApplyChangesToNewTeamModel puts it into a separate team. Players
 * and goalkeeper have a kit each; Shown() picks the one that previews and colour changes concern,
 * while the appearance is common to both. Pictures and logo have flags of their own, which decide
 * whether they are written at all.
 */
#include "teams/TeamSettingsSide.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/TeamView.h"
#include "shell/EpochTime.h"
#include "teams/roster/RosterConfigDialog.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"

#include <QMetaEnum>

#include <algorithm>
#include <tuple>

using APPEARANCE = TeamModel::APPEARANCE;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using SHOW_NAME = TeamModel::SHOW_NAME;
using SHOW_NUMBER = TeamModel::SHOW_NUMBER;

TeamSettingsSide::TeamSettingsSide(bool isHome, QObject* parent) : QObject(parent), isHome(isHome)
{
    // Whoever emits Changed therefore need not emit LookChanged too. A change of colour emits
    // LookChanged alone and spares the other properties.
    connect(this, &TeamSettingsSide::Changed, this, &TeamSettingsSide::LookChanged);
}

TeamModel& TeamSettingsSide::Team() const
{
    return isHome ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model;
}

TeamView& TeamSettingsSide::View() const
{
    return OpenProject::m_CurrentBoardView->TeamViewOf(isHome);
}

void TeamSettingsSide::Initialize()
{
    TeamModel& team = Team();
    teamName = team.m_TeamName;
    logo = team.GetTeamLogoSprite().picture;
    players = {{team.m_Color1, team.m_Color2, team.m_Color3},
               team.m_JerseyStyle,
               team.m_TeamCustomAppearancePlayerTexture(),
               team.m_TeamCustomAppearancePlayerTextureNumberOffset};
    goalkeeper = {{team.m_GKColor1, team.m_GKColor2, team.m_GKColor3}, team.m_GKJerseyStyle, nullptr, std::nullopt};
    // A picture that is the same as the players' is not taken as the goalkeeper's own. His stays
    // null, so that he follows when the players get another picture.
    if (const auto own = team.m_TeamCustomAppearancePlayerTextureGK(); own != players.customImage) {
        goalkeeper.customImage = own;
        goalkeeper.numberOffset = team.m_TeamCustomAppearancePlayerTextureNumberOffsetGK();
    }
    GKColorsOverwritten = team.m_GKColorsOverwritten;
    appearance = team.m_Appearance;
    appearanceHideNameTagBG = team.appearanceHideNameTagBG;
    wasLogoChanged = wasCustomImageAppChanged = false;
    isSettingGKApp = false;
    // Chosen() is a tuple of references, and the assignment copies their values. It must come
    // after all the fields are filled, or IsChanged would report edits right away.
    m_Before = Chosen();
    CloseList();
    Q_EMIT LogoChanged();
    Q_EMIT Changed();
}

bool TeamSettingsSide::IsChanged() const
{
    return wasLogoChanged || Chosen() != m_Before;
}

void TeamSettingsSide::SetGoalkeeperMode(bool on)
{
    isSettingGKApp = on;
    Q_EMIT Changed();
}

void TeamSettingsSide::ReleaseResources()
{
    // Drops this side's shares in the pictures; m_Before is emptied below because its kits hold
    // some as well. Initialize has to run before the side is used again.
    players.customImage = goalkeeper.customImage = logo = nullptr;
    m_Before = {};
    CloseList(); // its tokens show them
    Q_EMIT LogoChanged();
    Q_EMIT Changed();
}

TokenPreview TeamSettingsSide::TokenIn(APPEARANCE shownAppearance, JERSEY_STYLE style) const
{
    const Kit& kit = Shown();
    TokenPreview token;
    token.appearance = shownAppearance;
    token.jerseyStyle = style;
    token.color1 = kit.colors[0];
    token.color2 = kit.colors[1];
    token.color3 = kit.colors[2];
    if (TeamModel::IsCustomAppearance(shownAppearance)) {
        // Picture and number offset are taken from the same kit. A goalkeeper without a picture
        // gets both from the players, as an offset chosen for one picture would misplace the
        // number on another.
        const Kit& pictured = kit.customImage ? kit : players;
        token.picture = pictured.customImage;
        token.numberOffset = pictured.numberOffset.value_or(Vector2());
    }
    token.hideNameTagBackground = appearanceHideNameTagBG;
    token.SetSampleTexts();
    return token;
}

// ---- Colours

QList<QColor> TeamSettingsSide::Colors() const
{
    QList<QColor> colors;
    for (const Color color : Shown().colors)
        colors.append(color.ToQt());
    return colors;
}

void TeamSettingsSide::ColorButtonSelected(int index)
{
    // The callback stores the colour through ColorSelected, for the kit that is on show when it
    // runs.
    PopUpController::OpenTeamColorPickerPopUp(
        {}, [this, index](Color color) { ColorSelected(index, color); }, Token(), index,
        QStringLiteral("%1 Color Button %2").arg(isHome ? "Home" : "Away").arg(index + 1));
}

void TeamSettingsSide::ColorSelected(int index, Color color)
{
    if (isSettingGKApp) {
        goalkeeper.colors.at(index) = color;
        GKColorsOverwritten = true;
    } else {
        players.colors.at(index) = color;
        // Until the goalkeeper's colours are chosen by hand, they mirror the players': index 0
        // sets his 2, index 1 his 1, and index 2 his 0. The first colour picked in goalkeeper mode
        // ends this.
        if (!GKColorsOverwritten)
            goalkeeper.colors.at(2 - index) = color;
    }
    Q_EMIT LookChanged();
}

// ---- Number and name

int TeamSettingsSide::NumberOption() const
{
    return static_cast<int>(TeamModel::GetShowNumberOptionFromJerseyAppearance(appearance));
}

int TeamSettingsSide::NameOption() const
{
    return static_cast<int>(TeamModel::GetShowNameOptionFromJerseyAppearance(appearance, appearanceHideNameTagBG));
}

QList<bool> TeamSettingsSide::NumberOptions() const
{
    QList<bool> supported;
    for (const auto option : {SHOW_NUMBER::NONE, SHOW_NUMBER::NUMBER, SHOW_NUMBER::X, SHOW_NUMBER::O, SHOW_NUMBER::POS})
        supported.append(TeamModel::IsShowNumberOptionSupported(appearance, option));
    return supported;
}

QList<bool> TeamSettingsSide::NameOptions() const
{
    // The first place is supported without asking TeamModel; the others follow in the order of the
    // options.
    QList<bool> supported{true};
    for (const auto option :
         {SHOW_NAME::NAME, SHOW_NAME::NAME_NO_BG, SHOW_NAME::NAME_NUMBER_BELOW, SHOW_NAME::NAME_NUMBER_BELOW_NO_BG})
        supported.append(TeamModel::IsShowNameOptionSupported(appearance, option));
    return supported;
}

void TeamSettingsSide::OnShowNumberChanged(int option)
{
    appearance = TeamModel::GetResultingAppearanceFromChangeNumberOption(appearance, static_cast<SHOW_NUMBER>(option));
    Q_EMIT Changed();
}

void TeamSettingsSide::OnShowNameChanged(int option)
{
    const auto name = static_cast<SHOW_NAME>(option);
    appearance = TeamModel::GetResultingAppearanceFromChangeNameOption(appearance, name);
    // Kept apart from the appearance, which does not tell whether the name has a background;
    // NameOption needs both to find the option again.
    appearanceHideNameTagBG = name == SHOW_NAME::NAME_NO_BG || name == SHOW_NAME::NAME_NUMBER_BELOW_NO_BG;
    Q_EMIT Changed();
}

// ---- Lists of tokens

/// One for each kind of token, with the number and name that the team shows now.
std::vector<APPEARANCE> TeamSettingsSide::AppearanceChoices() const
{
    if (isSettingGKApp) // the goalkeeper has the team's own kind, only with another picture
        return {appearance};
    std::vector<APPEARANCE> choices;
    for (const APPEARANCE kind :
         {APPEARANCE::Name_Number, APPEARANCE::Shirt_Name_Number, APPEARANCE::Triangle_Name_Number,
          APPEARANCE::Round_Picture_Name_Number, APPEARANCE::Photo_Name_Number, APPEARANCE::Custom_Name_Number}) {
        // Without a picture of the players there is nothing to show on such a token, so the kind
        // is not offered.
        if (TeamModel::IsCustomAppearance(kind) && !players.customImage)
            continue;
        // Name first, then number: the second step starts from the result of the first, so each
        // kind comes as close to the current options as TeamModel lets it.
        const APPEARANCE named =
            TeamModel::GetResultingAppearanceFromChangeNameOption(kind, static_cast<SHOW_NAME>(NameOption()));
        const APPEARANCE numbered =
            TeamModel::GetResultingAppearanceFromChangeNumberOption(named, static_cast<SHOW_NUMBER>(NumberOption()));
        // The team's own kind is listed with its exact present appearance. The list marks an entry
        // as chosen by equality, and a recomputed variant might not match.
        choices.push_back(TeamModel::GroupOf(kind) == TeamModel::GroupOf(appearance) ? appearance : numbered);
    }
    return choices;
}

void TeamSettingsSide::AppearanceComboBoxClicked()
{
    const auto groups = QMetaEnum::fromType<TeamModel::APPEARANCE_GROUP>();
    choices.clear();
    for (const APPEARANCE choice : AppearanceChoices())
        choices.append(QVariantMap{
            {QStringLiteral("value"), static_cast<int>(choice)},
            {QStringLiteral("name"), QLatin1String(groups.valueToKey(static_cast<int>(TeamModel::GroupOf(choice))))},
            {QStringLiteral("isChosen"), choice == appearance},
            {QStringLiteral("token"), QVariant::fromValue(TokenIn(choice, Shown().jerseyStyle))}});
    openList = Appearances;
    Q_EMIT ListChanged();
}

void TeamSettingsSide::JerseyStyleButtonClicked()
{
    const auto styles = QMetaEnum::fromType<JERSEY_STYLE>();
    choices.clear();
    // MAX_JERSEY is the end of the range and not a style. As PHOTO is left out, later rows no
    // longer match their enum numbers: if PHOTO were 5, row 5 would hold style 6. That is why each
    // entry carries its value.
    for (int i = 0; i < static_cast<int>(JERSEY_STYLE::MAX_JERSEY); ++i)
        if (const auto style = static_cast<JERSEY_STYLE>(i); style != JERSEY_STYLE::PHOTO)
            choices.append(
                QVariantMap{{QStringLiteral("value"), i},
                            {QStringLiteral("name"), QLatin1String(styles.valueToKey(i))},
                            {QStringLiteral("isChosen"), style == Shown().jerseyStyle},
                            {QStringLiteral("token"), QVariant::fromValue(TokenIn(APPEARANCE::Flag_Preview, style))}});
    openList = Jerseys;
    Q_EMIT ListChanged();
}

void TeamSettingsSide::Choose(int index)
{
    // Read before CloseList, which empties the choices and resets openList. The index is a row of
    // the open list and must exist.
    const int value = choices.at(index).toMap().value(QStringLiteral("value")).toInt();
    if (openList == Jerseys)
        (isSettingGKApp ? goalkeeper : players).jerseyStyle = static_cast<JERSEY_STYLE>(value);
    else if (!isSettingGKApp)
        appearance = static_cast<APPEARANCE>(value);
    CloseList();
    Q_EMIT Changed();
}

void TeamSettingsSide::CloseList()
{
    openList = NoList;
    choices.clear();
    Q_EMIT ListChanged();
}

// ---- Players

void TeamSettingsSide::TeamRosterButtonClicked()
{
    // Passes the players' colours and jersey even while the goalkeeper is on show.
    DialogController::OpenRosterConfigDialog(
        isHome, {}, RosterConfigDialog::TeamProperties{teamName, players.colors, players.jerseyStyle, logo});
}

// ---- Into the project

bool TeamSettingsSide::ApplyGoalkeeper(bool isDifferent, bool isForgotten)
{
    TeamModel& team = Team();
    // Clearing the overwritten mark makes the next step derive his colours from the players'
    // again, so his own are lost along with his jersey.
    if (isForgotten) {
        GKColorsOverwritten = false;
        goalkeeper.jerseyStyle = JERSEY_STYLE::BOCA;
    }
    // Players' colours {a, b, c} become {c, b, a}, the same mirroring as in ColorSelected.
    if (!GKColorsOverwritten)
        std::ranges::reverse_copy(players.colors, goalkeeper.colors.begin());
    const auto& [color1, color2, color3] = goalkeeper.colors;
    // Compared before the assignments below, after which nothing would differ any more.
    const bool isChanged =
        goalkeeper.jerseyStyle != team.m_GKJerseyStyle || GKColorsOverwritten != team.m_GKColorsOverwritten ||
        TeamView::IsColorDifferent(color1, team.m_GKColor1) || TeamView::IsColorDifferent(color2, team.m_GKColor2) ||
        TeamView::IsColorDifferent(color3, team.m_GKColor3);
    team.m_GKColor1 = color1;
    team.m_GKColor2 = color2;
    team.m_GKColor3 = color3;
    team.m_GKJerseyStyle = goalkeeper.jerseyStyle;
    team.m_GKColorsOverwritten = GKColorsOverwritten;
    return isChanged && isDifferent; // otherwise no one sees it
}

void TeamSettingsSide::ApplyNamePicturesAnd3D(TeamModel& team) const
{
    team.m_TeamName = teamName;
    // Example: with style A in both places and B chosen, the 3D jersey becomes B; with A on the
    // board and C in 3D, it stays C. Callers must set m_JerseyStyle only afterwards, or the
    // comparison would be made with the new style.
    if (team.m_3dJerseyStyle == team.m_JerseyStyle)
        team.m_3dJerseyStyle = players.jerseyStyle;
    if (wasLogoChanged)
        team.SetLogo(logo);
    // Untouched pictures are not set again. Once one has changed, both kits are written, and a
    // null picture is passed on as such.
    if (!wasCustomImageAppChanged)
        return;
    team.SetTeamCustomAppearancePlayerTexture(players.customImage);
    team.m_TeamCustomAppearancePlayerTextureNumberOffset = players.numberOffset;
    team.SetTeamCustomAppearancePlayerTextureGK(goalkeeper.customImage);
    team.SetTeamCustomAppearancePlayerTextureNumberOffsetGK(goalkeeper.numberOffset);
}

std::shared_ptr<TeamModel> TeamSettingsSide::ApplyChangesToNewTeamModel() const
{
    const std::shared_ptr<TeamModel> team = TeamModel::CopyOf(Team(), false, false, true);
    ApplyNamePicturesAnd3D(*team);
    team->ComesFrom(Team());
    // tuple_cat turns the array of three into a tuple, which tie can then assign to the separate
    // fields.
    std::tie(team->m_Color1, team->m_Color2, team->m_Color3) = std::tuple_cat(players.colors);
    std::tie(team->m_GKColor1, team->m_GKColor2, team->m_GKColor3) = std::tuple_cat(goalkeeper.colors);
    team->m_GKColorsOverwritten = GKColorsOverwritten;
    team->m_JerseyStyle = players.jerseyStyle;
    team->m_GKJerseyStyle = goalkeeper.jerseyStyle;
    team->m_Appearance = appearance;
    team->appearanceHideNameTagBG = appearanceHideNameTagBG;
    // The change flags and m_Before are left as they were, because the project has not received
    // anything: the dialog still counts as changed.
    return team;
}

void TeamSettingsSide::RedrawPlayers()
{
    View().DressAnew();
}

bool TeamSettingsSide::Apply(bool isGoalkeeperDifferent, bool forgetsGoalkeeper, bool refreshAll)
{
    TeamModel& team = Team();
    // ApplyGoalkeeper stands on the left of the || so that it runs even when refreshAll is already
    // true; his kit would otherwise not be written.
    const bool isGoalkeeperChanged = ApplyGoalkeeper(isGoalkeeperDifferent, forgetsGoalkeeper) || refreshAll;
    // The name has to be compared before the next call overwrites it in the team.
    bool isChanged = wasLogoChanged || wasCustomImageAppChanged || teamName != team.m_TeamName;
    ApplyNamePicturesAnd3D(team);
    // Comes after ApplyNamePicturesAnd3D, which still needs the old jersey style. The last
    // argument is true only for a new picture that the chosen appearance really shows.
    isChanged |= View().UpdateTeamVisuals(players.colors[0], players.colors[1], players.colors[2], players.jerseyStyle,
                                          appearance, appearanceHideNameTagBG, isGoalkeeperChanged,
                                          wasCustomImageAppChanged && TeamModel::IsCustomAppearance(appearance));
    if (isChanged)
        team.m_LastModified = EpochTime::GetEpochTime();
    // From here on the project's state is the new starting point, so a second Apply, such as OK
    // after saving a team, does not write the pictures again or count them as a change.
    wasLogoChanged = wasCustomImageAppChanged = false;
    m_Before = Chosen();
    return isChanged;
}
