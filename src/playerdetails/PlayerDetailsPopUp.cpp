/*
 * Shows one player of the board with his facts, badges, notes, bib and body direction, and writes
 * changes straight into his view and model. OpenPopUp stores the player as a weak reference, and
 * the handlers lock it afresh on each use, so a player who has gone in the meantime is skipped.
 * Changes end in EditedPlayer or TurnedPlayer, which mark the project as edited, refresh the board
 * and let the view read its properties again. Closing does not let go of the player at once: a
 * task does so later through FinishPlayerSelection, and until then HeldPlayer can still find him.
 */
#include "playerdetails/PlayerDetailsPopUp.h"

#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "board/PlayerView.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "input/InputController.h"
#include "notes/NotesInputDialog.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"
#include "teams/roster/SubstitutionDialog.h"
#include "tools/ColorPickerPopUp.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"

#include <cmath>
#include <numbers>

namespace {

Handle<PlayerDetailsPopUp> instance; ///< from its first opening on

/// How far the camera has turned the field, in degrees.
float CameraTurn()
{
    return OpenProject::lastGlobalCamera.GetPlayerRotation().z;
}

} // namespace

void PlayerDetailsPopUp::OnCreated()
{
    instance = this;
    // Each flag, like each count below, is a pointer to a member of the player's badges, so one
    // handler serves them all. The handlers are set once and look up the player at the press, so
    // they work for whoever is shown then.
    for (const auto& [toggle, flag] : m_Flags)
        toggle->OnClick = [this, toggle = toggle, flag = flag] {
            if (const auto player = playerView.lock())
                player->badges.*flag = toggle->IsOn();
            EditedPlayer();
        };
    for (const auto& [counter, count] : m_Counts)
        counter->counterCallback = [this, count = count](int value) {
            if (const auto player = playerView.lock())
                player->badges.*count = value;
            EditedPlayer();
        };
    showBodyOrientationToggle->SetClickCallback([this](bool isOn) { OnBodyOrientationEnabledChanged(isOn); });
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([](const auto&) {
        if (EditingMode::IsDragging())
            Close(); // it would be in the way
    }));
}

void PlayerDetailsPopUp::OpenPopUp(const std::shared_ptr<PlayerView>& player)
{
    // Must run before playerView changes: it takes the outline off the former player and ends a
    // release that is still waiting, which would otherwise clear the new one.
    FinishPlayerSelection(); // of the one before
    playerView = player;
    for (const auto& [toggle, flag] : m_Flags)
        toggle->SetOn(player->badges.*flag);
    // SetCounter does not call counterCallback, so filling in the counts does not mark the project
    // as edited.
    for (const auto& [counter, count] : m_Counts)
        counter->SetCounter(player->badges.*count);
    player->Player()->LoadPhoto();
    showBodyOrientationToggle->SetToggleActive(player->m_ShowPlayerBodyOrientation);
    // The rotation panel starts open for a player whose direction is shown already; for others a
    // remote setting decides, with false as its default.
    rotateButton->SetOn(player->m_ShowPlayerBodyOrientation ||
                        RemoteSettingsWrapper::GetBool(QStringLiteral("showRotationPanel2D"), false));
    if (SelectableObjectBehaviour* token = HeldPlayer())
        token->ShowOutline(true);
    FollowOpener();
}

void PlayerDetailsPopUp::FollowOpener()
{
    const SelectableObjectBehaviour* token = HeldPlayer();
    const Camera* camera = Camera::Main();
    // Without a token or a camera the left side is assumed. Otherwise the token's screen position
    // decides: on a screen 1920 wide, x = 700 counts as left and 960 does not.
    m_IsOnLeft =
        !token || !camera || camera->WorldToScreen(token->Object()->Position()).x < float(Screen::Width()) / 2.0f;
    Q_EMIT Changed();
}

// ---- The player is held a moment longer than he is shown

bool PlayerDetailsPopUp::IsOpened()
{
    return instance && instance->IsShown();
}

void PlayerDetailsPopUp::Close()
{
    // ClosePopUp is not told which pop-up is meant, so this one has to be on top; otherwise one
    // that lies over it could be closed instead.
    if (IsOpened() && PopUpController::Top() == instance.Get())
        PopUpController::ClosePopUp();
}

void PlayerDetailsPopUp::OnClosed()
{
    // The handle is kept so that FinishPlayerSelection can end the waiting task when another
    // player is opened first.
    m_Release = PopUpStack::Instance()->StartTask(ReleasePlayerReference());
}

Task PlayerDetailsPopUp::ReleasePlayerReference()
{
    const auto isDone = [] { return !InputController::IsWaitingToProcessDown(); };
    // The press that closed the pop-up may still be on its way to the board. Until it has been
    // dealt with, the player stays referenced, so that WasJustEditingPlayer and HeldPlayer can
    // still tell who was being edited.
    co_await Wait::NextFrame(); // now the board knows of the press
    co_await Wait::Until(isDone);
    co_await Wait::NextFrame();
    FinishPlayerSelection();
}

SelectableObjectBehaviour* PlayerDetailsPopUp::HeldPlayer()
{
    // This does not ask whether the pop-up is shown: during the delay after closing the token is
    // still returned. A token that is not visible counts as none.
    const auto player = instance ? instance->playerView.lock() : nullptr;
    ObjectGameObject* token = ObjectGameObject::Of(player);
    return token && GameObjectManager::IsGameObjectVisible(token->Object()) ? token : nullptr;
}

bool PlayerDetailsPopUp::WasJustEditingPlayer()
{
    // True from the closing until the release, as long as the player still exists.
    return instance && !instance->IsShown() && !instance->playerView.expired();
}

void PlayerDetailsPopUp::FinishPlayerSelection()
{
    if (!instance)
        return;
    instance->m_Release.End();
    SelectableObjectBehaviour* token = HeldPlayer();
    // The outline stays when a toolbar is editing the same object. The reset comes last because
    // both HeldPlayer and this check need the reference.
    if (token && !ToolbarController::IsEditingThisObject(instance->playerView.lock()))
        token->ShowOutline(false);
    instance->playerView.reset();
}

// ---- What is shown of him

std::shared_ptr<PlayerModel> PlayerDetailsPopUp::Model() const
{
    const auto player = playerView.lock();
    return player ? player->Player() : nullptr;
}

QImage PlayerDetailsPopUp::Photo() const
{
    const auto model = Model();
    return model && model->m_Photo ? model->m_Photo->ToImage() : QImage();
}

QString PlayerDetailsPopUp::Name() const
{
    const auto model = Model();
    return model ? model->m_Name() : QString();
}

QStringList PlayerDetailsPopUp::Facts() const
{
    const auto model = Model();
    if (!model)
        return {};
    QStringList facts;
    // A fact without a value is left out together with its label, so an empty age adds no entry.
    const auto add = [&facts](const QString& label, const QString& value) {
        if (!value.isEmpty())
            facts += label + ' ' + value;
    };
    add(QuendaText::NUM_LABEL(), model->m_Number);
    if (const QString position = PlayerModel::GetPositionAbbreviation(model->m_Position); !position.isEmpty())
        facts += position.toUpper();
    if (model->m_Lineup == PlayerModel::LineupEnum::STARTER)
        facts += QuendaText::STARTER_LABEL();
    add(QuendaText::AGE_LABEL(), model->m_Age);
    add(QuendaText::WEIGHT_LABEL(), model->m_Weight);
    add(QuendaText::HEIGHT_LABEL(), model->m_Height);
    return facts;
}

QString PlayerDetailsPopUp::Notes() const
{
    const auto model = Model();
    return model ? model->m_Notes : QString();
}

bool PlayerDetailsPopUp::ShowsToken() const
{
    const auto model = Model();
    const auto team = model ? model->m_TeamModel.lock() : nullptr;
    // A player without a team counts as showing no token.
    return team && !TeamModel::IsPhotoAppearance(team->m_Appearance);
}

TokenPreview PlayerDetailsPopUp::Token() const
{
    const auto player = playerView.lock();
    return player ? TokenPreview::Of(*player) : TokenPreview();
}

QColor PlayerDetailsPopUp::BibColor() const
{
    const auto player = playerView.lock();
    // Neither a missing player nor a missing bib is an error; both give the clear colour.
    return (player ? player->WornBib() : std::nullopt).value_or(Color::Clear()).ToQt();
}

QImage PlayerDetailsPopUp::IconOf(int badge)
{
    return PlayerObjectBadges::IconOf(static_cast<PlayerBadges::BadgesEnum>(badge));
}

// ---- Badges, notes and bib

void PlayerDetailsPopUp::EditedPlayer()
{
    // Callers change the player first. The badges are then set from his new state, and Changed
    // comes last so that the view reads finished values.
    OpenProject::SetEdited(true);
    if (const auto player = playerView.lock())
        PlayerObjectBadges::SetBadges(*player);
    Q_EMIT Changed();
}

void PlayerDetailsPopUp::EditNotesButtonClicked()
{
    DialogController::OpenNotesInputDialog(
        Notes(), [this](const QString& newNotes, bool hasChanged) { OnNotesEdited(newNotes, hasChanged); });
}

void PlayerDetailsPopUp::OnNotesEdited(const QString& newNotes, bool hasChanged)
{
    // The dialog answers later, so the model is looked up again here. Unchanged notes return early
    // and leave the project unmarked.
    const auto model = Model();
    if (!hasChanged || !model)
        return;
    model->m_Notes = newNotes;
    EditedPlayer();
}

void PlayerDetailsPopUp::BibButtonClicked()
{
    if (const auto player = playerView.lock())
        PopUpController::OpenBibColorPickerPopUp(
            {}, [this](std::optional<Color> color) { OnBibColorSelected(color); }, player->WornBib(),
            TokenPreview::Of(*player), QStringLiteral("Bib Button"));
}

void PlayerDetailsPopUp::OnBibColorSelected(std::optional<Color> color)
{
    const auto player = playerView.lock();
    if (!player)
        return;
    player->SetBibColor(color);
    BoardLooks::UpdatePlayerGameObject(player->Player(), false, false, true, player);
    EditedPlayer();
}

void PlayerDetailsPopUp::OnSubstitutePressed()
{
    const auto model = Model();
    const auto team = model ? model->m_TeamModel.lock() : nullptr;
    if (!team)
        return;
    const bool isHome = team->IsHomeTeamModel();
    const auto substitute = [this, isHome](const SubstitutionDialog::Players& players, bool allBoards) {
        // This strong reference is needed beyond the check: FinishPlayerSelection clears
        // playerView, yet the same place is opened again at the end.
        const auto place = playerView.lock();
        if (!place || players.size() != 2)
            return;
        // Close alone would release the player some frames later. Finishing at once ends that task
        // and removes the outline before the players are exchanged, so the reopening starts with
        // nobody held.
        Close();
        FinishPlayerSelection();
        SubstitutionDialog::Substitute(players, allBoards, isHome);
        PopUpController::OpenPlayerDetailsPopUp(place, false); // someone else may stand there now
    };
    DialogController::OpenSubsitutionDialog(isHome, substitute, {model});
}

// ---- The way he faces

std::shared_ptr<AnimatedPlayerFrameModel> PlayerDetailsPopUp::Frame() const
{
    const auto player = playerView.lock();
    const int shown = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    // Null stands for a board without animation, and also for an index outside the list: with 5
    // frames, 0 to 4 are valid and 5 gives null. Callers take the player's own angle instead, or
    // offer no turning.
    const bool hasFrame =
        player && player->m_Animated && shown >= 0 && shown < static_cast<int>(player->m_FrameList.size());
    return hasFrame ? player->m_FrameList[static_cast<size_t>(shown)] : nullptr;
}

bool PlayerDetailsPopUp::CanTurn() const
{
    const auto player = playerView.lock();
    const auto team = player ? player->Player()->m_TeamModel.lock() : nullptr;
    // An animated player needs a frame for the moment shown; otherwise a drag would write into the
    // angle meant for the static board.
    return team && player->m_InField && TeamModel::IsRoundAppearance(team->m_Appearance) &&
           (!player->m_Animated || Frame());
}

bool PlayerDetailsPopUp::IsMoving() const
{
    const auto frame = Frame();
    return frame && frame->Moves();
}

int PlayerDetailsPopUp::Orientation() const
{
    const auto frame = Frame();
    // A free angle is none of the fixed choices, so it is reported as Front, like a missing frame.
    // TurnedToken gives the real direction.
    return !frame || frame->m_BodyOrientation == BodyOrientation::FreeAngle ? int(BodyOrientation::Front)
                                                                            : int(frame->m_BodyOrientation);
}

TokenPreview PlayerDetailsPopUp::TurnedToken() const
{
    TokenPreview token = Token();
    const auto player = playerView.lock();
    if (!player)
        return token;
    const auto frame = Frame();
    float angle = frame ? player->GetBodyRotationForFrame(CurrentAnimation::GetCurrentAnimatedBoardFrame())
                        : player->GetBodyRotationForStaticBoard();
    // The frame's own angle is used here, and subtracting 90 undoes what
    // OnStaticBodyOrientationDrag added. With the camera at 30, a drag towards 30 stores 30 - 30 +
    // 90 = 90; here 90 - 90 + 30 gives 30 again.
    if (angle == Numbers::NONE) // it is not shown on the board
        angle = frame->m_Angle - 90.0f;
    token.bodyAngle = angle + CameraTurn();
    return token;
}

void PlayerDetailsPopUp::OnBodyOrientationEnabledChanged(bool isOn)
{
    if (const auto player = playerView.lock())
        player->m_ShowPlayerBodyOrientation = isOn;
    TurnedPlayer();
}

void PlayerDetailsPopUp::OnBodyOrientationStateSelected(int orientation)
{
    if (const auto frame = Frame())
        frame->m_BodyOrientation = static_cast<BodyOrientation>(orientation);
    TurnedPlayer();
}

void PlayerDetailsPopUp::OnStaticBodyOrientationDrag(QPointF way)
{
    const auto player = playerView.lock();
    // A drag of no length has no direction, so the angle stays as it is.
    if (!player || way.isNull())
        return;
    // The camera's turn is taken off so that the stored angle belongs to the field and not to the
    // present view.
    const double turned = std::atan2(way.y(), way.x()) * 180.0 / std::numbers::pi - CameraTurn() + 90.0;
    // Brings the angle into a single turn. Rounding down also handles negative values: a way of
    // (-1, -1) gives -135 + 90 = -45 without camera turn, and floor(-0.125) = -1 makes it 315.
    const auto angle = float(turned - std::floor(turned / 360.0) * 360.0);
    if (const auto frame = Frame()) {
        frame->m_Angle = angle;
        // Without this, a fixed orientation chosen earlier would stay set beside the new angle.
        frame->m_BodyOrientation = BodyOrientation::FreeAngle;
    } else {
        player->m_Angle = angle;
    }
    TurnedPlayer();
}

void PlayerDetailsPopUp::TurnBy(float degrees)
{
    // Turns the shown direction into a unit vector and treats it as a drag, so wrapping and
    // storing stay in one place. The shown angle includes the camera's turn, which the drag
    // removes: with the camera at 30, a shown 30 turned by 15 stores 45 - 30 + 90 = 105.
    const double angle = (TurnedToken().bodyAngle.value_or(0.0f) + degrees) * std::numbers::pi / 180.0;
    OnStaticBodyOrientationDrag({std::cos(angle), std::sin(angle)});
}

void PlayerDetailsPopUp::TurnedPlayer()
{
    // The counterpart of EditedPlayer for the direction: it refreshes the body orientation on the
    // board and leaves the badges alone.
    OpenProject::SetEdited(true);
    if (const auto player = playerView.lock())
        player->RefreshCurrentBodyOrientation(false);
    Q_EMIT Changed();
}

void PopUpController::OpenPlayerDetailsPopUp(const std::shared_ptr<PlayerView>& player, bool forceAppend)
{
    // A player without a token on the board cannot be opened.
    SelectableObjectBehaviour* pressed = ObjectGameObject::Of(player);
    if (!pressed)
        return;
    // May still be the player of a pop-up that has just closed, because he is released with a
    // delay.
    const SelectableObjectBehaviour* held = PlayerDetailsPopUp::HeldPlayer();
    // With forceAppend, a press while a toolbar is open or another player is held goes to the
    // toolbar instead of opening details. Pressing the held player again opens him anew, and a
    // call with false, as after a substitution, skips this.
    if (forceAppend && (ToolbarController::HasToolbarOpened() || (held && held != pressed))) {
        ToolbarController::PressedOnObject(player, true, true);
        return;
    }
    ToolbarController::CloseToolbars();
    auto* popUp = Get<PlayerDetailsPopUp>();
    PopUpWasEnabled(popUp, {}, true);
    popUp->OpenPopUp(player);
}
