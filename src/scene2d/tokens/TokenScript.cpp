#include "scene2d/tokens/TokenScript.h"

#include "board/BoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "engine/Picture.h"
#include "engine/Script.h"
#include "engine/Storage.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/tokens/PlayerObjectBadges.h"

#include <stdexcept>

namespace {

TeamView& TeamOf(const QStringList& arguments)
{
    if (arguments.value(0) != "HOME" && arguments.value(0) != "AWAY")
        throw std::runtime_error("no such team: " + arguments.value(0).toStdString());
    return OpenProject::m_CurrentBoardView->TeamViewOf(arguments[0] == "HOME");
}

/// By the place in the team, from 1.
PlayerView& PlayerOf(const QStringList& arguments)
{
    return *TeamOf(arguments).m_PlayerViewList.at(size_t(arguments.value(1).toInt()) - 1);
}

Color ColorOf(const QStringList& arguments)
{
    const std::optional<Color> color = Color::FromHex(arguments.value(2));
    if (!color)
        throw std::runtime_error("no such colour: " + arguments.value(2).toStdString());
    return *color;
}

/// SetTeamLook HOME 17 3 [plain] [FILE.png]: appearance and jersey by their numbers; plain: name tags without ground;
/// with a picture of the team's own for the appearances that show one.
void SetTeamLook(const QStringList& arguments)
{
    TeamView& team = TeamOf(arguments);
    TeamModel& model = *team.m_TeamModel;
    if (arguments.last().endsWith(QStringLiteral(".png")))
        model.SetTeamCustomAppearancePlayerTexture(
            Picture::FromFileBytes(Storage::Read(arguments.last()).value_or(QByteArray())));
    team.UpdateTeamVisuals(model.m_Color1, model.m_Color2, model.m_Color3,
                           static_cast<TeamModel::JERSEY_STYLE>(arguments.value(2).toInt()),
                           static_cast<TeamModel::APPEARANCE>(arguments.value(1).toInt()),
                           arguments.contains(QStringLiteral("plain")), false, false);
}

/// SetBadges HOME 3 2:1,6:1: as they are stored.
void SetBadges(const QStringList& arguments)
{
    PlayerView& player = PlayerOf(arguments);
    player.badges = {};
    if (!player.badges.ParseBadges(arguments.value(2)))
        throw std::runtime_error("no badges: " + arguments.value(2).toStdString());
    PlayerObjectBadges::SetBadges(player);
}

/// TurnPlayer HOME 3 45: shows where the player's body points. On an animated board TurnPlayer HOME 3 LeftFoot, too,
/// for the key frame on show.
void TurnPlayer(const QStringList& arguments)
{
    PlayerView& player = PlayerOf(arguments);
    player.m_ShowPlayerBodyOrientation = true;
    bool isAngle = false;
    const float angle = arguments.value(2).toFloat(&isAngle);
    const int shown = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    if (!player.m_Animated) {
        if (!isAngle)
            throw std::runtime_error("no such angle: " + arguments.value(2).toStdString());
        player.m_Angle = angle;
    } else if (shown >= 0 && shown < static_cast<int>(player.m_FrameList.size())) {
        AnimatedPlayerFrameModel& frame = *player.m_FrameList[shown];
        const QStringList names{"Front", "Back", "RightFoot", "LeftFoot", "FreeAngle"};
        const auto orientation = isAngle ? 4 : names.indexOf(arguments.value(2));
        if (orientation < 0)
            throw std::runtime_error("no such orientation: " + arguments.value(2).toStdString());
        frame.m_BodyOrientation = static_cast<BodyOrientation>(orientation);
        if (isAngle)
            frame.m_Angle = angle;
    }
    player.RefreshCurrentBodyOrientation(false);
}

} // namespace

void TokenScript::Register()
{
    Script::Register(QStringLiteral("SetTeamLook"), &SetTeamLook);
    Script::Register(QStringLiteral("TurnPlayer"), &TurnPlayer);
    Script::Register(QStringLiteral("SetBadges"), &SetBadges);
    // With the player's place in the team and a colour.
    Script::Register(QStringLiteral("SetBib"), [](const QStringList& arguments) {
        PlayerGameObject::Of(PlayerOf(arguments))->SetColor(ColorOf(arguments));
    });
    Script::Register(QStringLiteral("LightPlayer"), [](const QStringList& arguments) {
        PlayerGameObject::Of(PlayerOf(arguments))->SetGodFingerOutlineActive(true, ColorOf(arguments));
    });
}
