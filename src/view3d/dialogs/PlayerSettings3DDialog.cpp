/*
 * Lets the user choose how a team looks in 3D: model, jersey style, colours and goalkeeper.
 * StartDialog copies the team's values into m_Chosen, and m_Before keeps them for comparison. Each
 * choice that alters the look changes m_Chosen and runs UpdatePlayerPreview, which draws the large
 * player at once and starts a task for the small button pictures. The team itself is written in
 * OkButtonClicked, which also decides whether the 3D players are rebuilt or just get another
 * texture.
 */
#include "view3d/dialogs/PlayerSettings3DDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Interface.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "shell/EpochTime.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/players/PlayerPortrait.h"
#include "view3d/players/PlayerTemplates.h"

#include <QMetaEnum>

#include <algorithm>

using PLAYER_3D_MODEL = TeamModel::PLAYER_3D_MODEL;
using JERSEY_STYLE = TeamModel::JERSEY_STYLE;

namespace {

// A model with its name for the interface and the log. isPerson decides whether ButtonPicture cuts
// out the upper body.
struct ModelName
{
    PLAYER_3D_MODEL model;
    const char* name;
    bool isPerson = false;
};
// DrawModels finds the model for a picture by its place in this table. CUSTOM_PICTURE has to stay
// last: Models leaves it out for some teams, and anywhere else the pictures after it would slip by
// one place.
constexpr ModelName MODELS[] = {
    {PLAYER_3D_MODEL::ADULT_MALE, "ADULT_MALE", true},
    {PLAYER_3D_MODEL::ADULT_FEMALE, "ADULT_FEMALE", true},
    {PLAYER_3D_MODEL::KID_MALE, "KID_MALE", true},
    {PLAYER_3D_MODEL::KID_FEMALE, "KID_FEMALE", true},
    {PLAYER_3D_MODEL::CARTOON_LL, "CARTOON_LL", true},
    {PLAYER_3D_MODEL::CARTOON_LL_GIRL, "CARTOON_LL_GIRL", true},
    {PLAYER_3D_MODEL::SKELETON, "SKELETON", true},
    {PLAYER_3D_MODEL::SHIRT, "SHIRT"},
    {PLAYER_3D_MODEL::BUTTON, "BUTTON"},
    {PLAYER_3D_MODEL::TRIANGLE, "TRIANGLE"},
    {PLAYER_3D_MODEL::ROUND_PICTURE, "ROUND_PICTURE"},
    {PLAYER_3D_MODEL::PLAYER_PICTURE, "PLAYER_PICTURE"},
    {PLAYER_3D_MODEL::CUSTOM_PICTURE, "CUSTOM_PICTURE"}, // only for teams that have one
};

// Styles and StyleTokens both walk through this list, so that the same place means the same style
// in both.
constexpr JERSEY_STYLE JERSEY_STYLES[] = {
    JERSEY_STYLE::PLAIN,     JERSEY_STYLE::VSTRIPED,  JERSEY_STYLE::HSTRIPED,  JERSEY_STYLE::DSTRIPED,
    JERSEY_STYLE::TRICOLOR,  JERSEY_STYLE::AJAX,      JERSEY_STYLE::BOCA,      JERSEY_STYLE::COXA1,
    JERSEY_STYLE::COXA2,     JERSEY_STYLE::GALA1,     JERSEY_STYLE::GALA2,     JERSEY_STYLE::GALA3,
    JERSEY_STYLE::SPFC,      JERSEY_STYLE::VASCO,     JERSEY_STYLE::VELEZ1,    JERSEY_STYLE::VELEZ2,
    JERSEY_STYLE::CHESS,     JERSEY_STYLE::ONEFOURTH, JERSEY_STYLE::BARCELONA, JERSEY_STYLE::CORINTHIANS,
    JERSEY_STYLE::PALMEIRAS, JERSEY_STYLE::PORTUGAL,
};

// Which button keeps the goal in teams of buttons: one like the others, another, or the classic one. All teams have
// the same.
constexpr QLatin1StringView GK_BOTAO{"MODEL3D_GKBOTAO"};
// The options are 0, 1 and 2; StartDialog takes any other stored number as -1.
constexpr int GK_BOTAO_OPTIONS = 3;
constexpr int GK_BOTAO_DEFAULT = 1;

QVariantMap Choice(int value, const char* name)
{
    return {{QStringLiteral("value"), value}, {QStringLiteral("name"), QLatin1String(name)}};
}

// The result of the search is used unchecked, so each model that can be logged must stand in
// MODELS.
void LogModel(const char* parameter, PLAYER_3D_MODEL model)
{
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DModelChanged"), QLatin1String(parameter),
                                    QLatin1String(std::ranges::find(MODELS, model, &ModelName::model)->name));
}

/// Of people it shows head and chest: from head to toe they look all the same on a button.
QImage ButtonPicture(PlayerPortrait& portrait, const ModelName& model)
{
    const float unit = Interface::UnitScale();
    const int width = int(80 * unit);
    const int height = int(76 * unit);
    if (!model.isPerson)
        return portrait.Draw(width, height)->ToImage();
    // A child is smaller than the others.
    const int i = static_cast<int>(model.model);
    // Models beyond the end of the table count as full size.
    const float size =
        i < int(std::size(TeamModel::PLAYER_3D_SCALE_TO_MALE)) ? TeamModel::PLAYER_3D_SCALE_TO_MALE[i] : 1;
    portrait.SetYaw(25);
    const QImage whole = portrait.Draw(int(2 * width * size), int(2 * height * size))->ToImage();
    // At a unit and size of 1 the whole is 160 by 152, and the cut of 80 by 76 starts at (40, 0):
    // the upper half. At a size of 0.8 the whole is 128 by 121 and the cut starts at (24, -31).
    // The rows above the picture stay empty, so that a child's head sits lower on the button than
    // a grown-up's.
    return whole.copy((whole.width() - width) / 2, whole.height() - 2 * height, width, height);
}

} // namespace

void DialogController::Open3DPlayerSettingsDialog(bool isHome)
{
    Board3DManager::Set3dNavigationEnabled(false);
    Open<PlayerSettings3DDialog>(isHome);
}

void DialogController::Close3DPlayerSettingsDialog()
{
    // Undoes what opening did; each opening needs this counterpart, or the 3D view would stay
    // without navigation.
    Board3DManager::Set3dNavigationEnabled(true);
    Close<PlayerSettings3DDialog>();
}

QColor PlayerSettings3DDialog::Ground()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel.Ground();
}

void PlayerSettings3DDialog::OnCreated()
{
    // Colours show in the preview, so this toggle goes through an update. The goalkeeper's
    // animation does not show there and is merely noted.
    useCustomColorsToggle->SetClickCallback([this](bool isActive) { UseCustomColors(isActive); });
    animateGoalkeeperToggle->SetClickCallback([this](bool isActive) { m_Chosen.animateGoalkeeper = isActive; });
}

void PlayerSettings3DDialog::StartDialog(bool isHome)
{
    currentTeam = isHome ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
    const TeamModel& team = *currentTeam;
    m_Chosen = {team.m_3dModel(),
                team.m_3dJerseyStyle,
                !team.use2dColorsIn3d,
                {team.m_3dColor1, team.m_3dColor2, team.m_3dColor3},
                team.animateGoalkeeper};
    // For a team that wears its 2D colours, the user's own colours start from those.
    if (team.use2dColorsIn3d)
        m_Chosen.colors = {team.m_Color1, team.m_Color2, team.m_Color3};
    // Where no model can be chosen, the preview shows a plain adult. OkButtonClicked asks the same
    // question, so these two values do not reach the team.
    if (!CanChooseModel()) {
        m_Chosen.model = PLAYER_3D_MODEL::ADULT_MALE;
        m_Chosen.style = JERSEY_STYLE::PLAIN;
    }
    // Taken after the adjustments above, or they would count as changes by the user.
    m_Before = m_Chosen;
    useCustomColorsToggle->SetToggleActive(m_Chosen.useCustomColors);
    animateGoalkeeperToggle->SetToggleActive(m_Chosen.animateGoalkeeper);
    // A stored 7 becomes -1, so no option is marked. StoreGKBotao then takes the default 1 and,
    // for a team of buttons, writes it over the 7.
    gkBotao = Preferences::Int(GK_BOTAO, GK_BOTAO_DEFAULT);
    if (gkBotao < 0 || gkBotao >= GK_BOTAO_OPTIONS)
        gkBotao = -1;

    // The preview has a player of its own, whose number, position, bib and skin can be set without
    // touching those in the team. A team without players gets a fresh one.
    m_PreviewPlayer = std::make_shared<PlayerModel>();
    if (!team.m_PlayerModelList.empty())
        m_PreviewPlayer->Initialize(*team.m_PlayerModelList.front(), currentTeam, false);
    m_PreviewPlayer->m_Number = QStringLiteral("10");
    m_PreviewPlayer->m_Position = 1; // no goalkeeper
    m_PreviewPlayer->bib = std::nullopt;
    m_PreviewPlayer->LoadPhoto();
    if (RemoteSettingsWrapper::GetBool(QStringLiteral("RANDOM_SKIN_COLOR"), true))
        m_PreviewPlayer->m_SkinTone = Random::Shared().Int(0, static_cast<int>(PlayerModel::SkinTones::COUNT));
    // The lists get their full length now: DrawModels writes into them by index, and the first
    // one's size tells it how many models to draw.
    m_ModelPictures = QVariantList(Models().size(), QImage());
    m_GKBotaoPictures = QVariantList(GK_BOTAO_OPTIONS, QImage());
    Q_EMIT Started();
    UpdatePlayerPreview();
    // Live ends at once if the preview has no player, so it starts after UpdatePlayerPreview has
    // made one. The former task is ended first, for two of them would count down the same waiting
    // time.
    m_Living.End();
    m_Living = StartTask(preview->Live());
}

// ---- Choices

QVariantList PlayerSettings3DDialog::Models() const
{
    // The list stays empty without a team or where no model can be chosen; DrawModels then has no
    // model pictures to draw.
    QVariantList models;
    for (const auto& [model, name, isPerson] : MODELS)
        if (currentTeam && CanChooseModel() &&
            (model != PLAYER_3D_MODEL::CUSTOM_PICTURE || currentTeam->HasCustomAppearance()))
            models.append(Choice(static_cast<int>(model), name));
    return models;
}

QVariantList PlayerSettings3DDialog::Styles()
{
    const auto names = QMetaEnum::fromType<JERSEY_STYLE>();
    QVariantList styles;
    for (const JERSEY_STYLE style : JERSEY_STYLES)
        styles.append(Choice(static_cast<int>(style), names.valueToKey(static_cast<int>(style))));
    return styles;
}

QVariantList PlayerSettings3DDialog::StyleTokens() const
{
    // Needs at least three colours. One token serves for all styles, as only its jerseyStyle
    // differs from one to the next.
    const std::vector<Color> colors = WornColors();
    TokenPreview token;
    token.appearance = TeamModel::APPEARANCE::Flag_Preview;
    token.color1 = colors[0];
    token.color2 = colors[1];
    token.color3 = colors[2];
    QVariantList tokens;
    for (const JERSEY_STYLE style : JERSEY_STYLES) {
        token.jerseyStyle = style;
        tokens.append(QVariant::fromValue(token));
    }
    return tokens;
}

void PlayerSettings3DDialog::ModelToggleSelected(int model)
{
    m_Chosen.model = static_cast<PLAYER_3D_MODEL>(model);
    UpdatePlayerPreview();
}

void PlayerSettings3DDialog::StyleSelected(int style)
{
    m_Chosen.style = static_cast<JERSEY_STYLE>(style);
    UpdatePlayerPreview();
}

// ---- Colours

QList<QColor> PlayerSettings3DDialog::Colors() const
{
    QList<QColor> colors;
    for (const Color color : m_Chosen.colors)
        colors.append(color.ToQt());
    return colors;
}

std::vector<Color> PlayerSettings3DDialog::WornColors() const
{
    // The user's own colours stay in m_Chosen while they are switched off, so they are back when
    // the toggle is turned on again.
    if (!m_Chosen.useCustomColors)
        return currentTeam->GetColorArray();
    return {m_Chosen.colors.begin(), m_Chosen.colors.end()};
}

void PlayerSettings3DDialog::UseCustomColors(bool use)
{
    m_Chosen.useCustomColors = use;
    useCustomColorsToggle->SetToggleActive(use);
    UpdatePlayerPreview();
}

void PlayerSettings3DDialog::ColorButtonPressed(int index)
{
    // Without this, WornColors would go on returning the team's colours and the chosen one would
    // not be seen.
    UseCustomColors(true);
    PopUpController::OpenColorPickerPopUp(
        {}, [this, index](Color color) { UpdateColor(index, color); }, m_Chosen.colors.at(index),
        QStringLiteral("Color Button %1").arg(index + 1));
}

void PlayerSettings3DDialog::UpdateColor(int index, Color color)
{
    m_Chosen.colors.at(index) = color;
    UpdatePlayerPreview();
}

// ---- Pictures

PlayerPortrait& PlayerSettings3DDialog::Dressed(PlayerPortrait& portrait) const
{
    // Style and colours come from the choice, but the appearance is the team's.
    portrait.Dress(WornColors(), m_Chosen.style, currentTeam->m_Appearance, *m_PreviewPlayer);
    return portrait;
}

void PlayerSettings3DDialog::UpdatePlayerPreview()
{
    Dressed(preview->Player(m_Chosen.model));
    preview->Draw();
    // Pictures still to come would mix with those of the former look, so the old task ends and the
    // new one begins again with the first button.
    m_Drawing.End();
    m_Drawing = StartTask(DrawModels());
    Q_EMIT Changed();
}

/// One in each frame: while a finger looks for a colour, there is no time for all.
Task PlayerSettings3DDialog::DrawModels()
{
    for (int i = 0; i < m_ModelPictures.size(); ++i) {
        co_await Wait::NextFrame();
        PlayerPortrait portrait(MODELS[i].model, false);
        m_ModelPictures[i] = ButtonPicture(Dressed(portrait), MODELS[i]);
        Q_EMIT ModelDrawn();
    }
    // The condition is asked in each round, as the model can change between two frames. Here i is
    // also the number of the option.
    for (int i = 0; i < GK_BOTAO_OPTIONS && HasGKBotao(); ++i) {
        co_await Wait::NextFrame();
        PlayerPortrait portrait(PLAYER_3D_MODEL::BUTTON, PlayerTemplates::GetButtonKeeperPrefab(i));
        // An empty ModelName is no person, so the button is drawn whole.
        m_GKBotaoPictures[i] = ButtonPicture(Dressed(portrait), {});
        Q_EMIT ModelDrawn();
    }
}

// ---- The goalkeeper of a team of buttons

bool PlayerSettings3DDialog::CanAnimateGoalkeeper() const
{
    return m_Chosen.model != PLAYER_3D_MODEL::BUTTON && SportsPositions::HasGoalkeepers(Sports::m_CurrentSport);
}

bool PlayerSettings3DDialog::HasGKBotao() const
{
    return m_Chosen.model == PLAYER_3D_MODEL::BUTTON &&
           (Sports::m_CurrentSport == Sports::SPORTID::SOCCER || Sports::m_CurrentSport == Sports::SPORTID::FUTSAL);
}

void PlayerSettings3DDialog::SetGKBotaoOption(int option)
{
    // Just noted; it reaches the preferences through StoreGKBotao when the user confirms.
    gkBotao = option;
    Q_EMIT Changed();
}

bool PlayerSettings3DDialog::StoreGKBotao()
{
    const int option = gkBotao < 0 ? GK_BOTAO_DEFAULT : gkBotao;
    // Returns true only if something new was stored, since the caller rebuilds the players for it.
    // With another model the option is dropped.
    if (m_Chosen.model != PLAYER_3D_MODEL::BUTTON || option == Preferences::Int(GK_BOTAO, GK_BOTAO_DEFAULT))
        return false;
    LogModel("GKBotaoSet", m_Chosen.model);
    Preferences::SetInt(GK_BOTAO, option);
    return true;
}

// ---- Into the project

void PlayerSettings3DDialog::OkButtonClicked()
{
    TeamModel& team = *currentTeam;
    const auto& [color1, color2, color3] = m_Chosen.colors;
    // Another goalkeeper button counts as another model: the team's values are the same, but its
    // players have to be built again.
    const bool isOtherGoalkeeper = StoreGKBotao();
    const bool isOtherModel = isOtherGoalkeeper || m_Before.model != m_Chosen.model;
    // Compared before the team is overwritten below. The two flags are opposites, so being equal
    // means that the choice changed: a team with use2dColorsIn3d true that now gets custom
    // colours, for example. If just the style or the first colour differs, a new texture is
    // enough.
    const bool isRebuilt = isOtherModel || team.use2dColorsIn3d == m_Chosen.useCustomColors ||
                           team.m_3dColor2 != color2 || team.m_3dColor3 != color3;
    if (CanChooseModel()) {
        team.Set3dModel(m_Chosen.model);
        team.m_3dJerseyStyle = m_Chosen.style;
    }
    team.use2dColorsIn3d = !m_Chosen.useCustomColors;
    team.animateGoalkeeper = m_Chosen.animateGoalkeeper;
    // Stored fully opaque, whatever alpha the chosen colour had.
    team.m_3dColor1 = color1.WithAlpha(1.0f);
    team.m_3dColor2 = color2.WithAlpha(1.0f);
    team.m_3dColor3 = color3.WithAlpha(1.0f);
    // The goalkeeper button is no part of m_Chosen and lives in the preferences, so changing it
    // alone does not mark the project as edited.
    if (m_Chosen != m_Before) {
        team.m_LastModified = EpochTime::GetEpochTime();
        OpenProject::SetEdited(true);
    }
    if (isOtherModel)
        LogModel("model", m_Chosen.model);
    // Comes after the team has been written, because WornColors and both calls are to work with
    // the new values. Without a 3D view there is nothing to bring up to date.
    if (Board3DManager* view = Board3DManager::instance())
        isRebuilt ? view->UpdatePlayerModels() : view->SetTeamTexture(WornColors(), team.m_3dJerseyStyle, team);
    Close();
}

void PlayerSettings3DDialog::Close()
{
    DialogController::Close3DPlayerSettingsDialog();
    // Clearing removes the portrait, and with it the condition that keeps Live running.
    preview->Clear();
}
