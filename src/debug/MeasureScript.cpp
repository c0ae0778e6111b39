/*
 * Makes MeasureClip callable from scripts. The command finds the player, tries the state on his
 * body and hands him to a MeasuredPlayer, which switches the playback off and then moves the body
 * on by itself in each late frame. Scene objects follow his hands and feet, and what the animation
 * calls on its way is passed to AnimationMeasure. Once that has dropped its flag, the playback
 * comes back on and the player returns to its current frame. Until then the script counts as busy.
 */
#include "debug/MeasureScript.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "debug/AnimationMeasure.h"
#include "engine/Clock.h"
#include "engine/Script.h"
#include "view3d/Board3DManager.h"

#include <stdexcept>

namespace {

// FollowBody finds the bone of a part by its index here, so the parts must be created in this
// order.
constexpr std::pair<const char*, BodyBone> MEASURED_PARTS[] = {{"RightHand", BodyBone::RightHand},
                                                               {"LeftHand", BodyBone::LeftHand},
                                                               {"RightFoot", BodyBone::RightFoot},
                                                               {"LeftFoot", BodyBone::LeftFoot}};

/// Takes a player out of the playback and leads him through a state, with a scene object at each measured part.
class MeasuredPlayer : public Component
{
public:
    void Begin(Animated3DPlayer& player, const QString& state)
    {
        m_Player = &player;
        m_Measure = Object()->Find<AnimationMeasure>();
        if (!m_Measure)
            m_Measure = Object()->Add<AnimationMeasure>();
        // The parts are made once and serve all later measurements.
        if (m_Parts.empty())
            for (const auto& [name, bone] : MEASURED_PARTS)
                m_Parts.emplace_back(SceneObject::Create(QString::fromLatin1(name), Object()));
        FollowBody();
        // Takes the place of the subscription to the player measured before.
        m_Calls = player.Called.Subscribe([this](const AnimationController::Call& call) { Hear(call.Operation); });
        // Asks for the body anew at each call, since player or body may be gone by then; the
        // answer is null in that case.
        m_Measure->animator = [player = m_Player] {
            return player && player->Body() ? &player->Body()->Controller : nullptr;
        };
        m_Measure->animName = state;
        m_Measure->objectsToGetPositionAndRotation = m_Parts;
        m_Measure->rootObject = player.Object();
        // Set once the measure knows its animator, state and objects. IsMeasuring reads the same
        // flag to learn when it is over.
        m_Measure->playButtonPressed = true;
        m_IsOut = true;
        AnimatedBoard3DManager::instance()->SetEnabled(false); // it would let him stretch meanwhile
    }
    bool IsMeasuring() const { return m_Measure && m_Measure->playButtonPressed; }

protected:
    void OnLateFrame() override
    {
        if (!m_IsOut)
            return;
        // Clearing m_IsOut first makes this a single return to the playback; later frames leave at
        // the top.
        if (!IsMeasuring()) {
            m_IsOut = false;
            m_Calls = {};
            AnimatedBoard3DManager::instance()->SetEnabled(true);
            if (m_Player)
                m_Player->SetFrame(AnimatedBoard3DManager::currentFrame, false); // he may have dived
        } else if (m_Player && m_Measure->IsPlaying()) {
            // With the playback off, this is what moves him. The parts follow afterwards, or they
            // would lag one step behind.
            m_Player->StepBody(Clock::DeltaTime());
            FollowBody();
        }
    }

private:
    void FollowBody()
    {
        for (size_t i = 0; i < m_Parts.size(); ++i) {
            const BodyBone bone = MEASURED_PARTS[i].second;
            // Each bone has three rows in the pose: bone 5 would begin at row 15. Column 2 gives
            // the forward direction and column 1 the upward one, both still in the player's own
            // frame, so his rotation is put in front.
            const float(*const rows)[4] = &m_Player->Body()->Shown().Pose().Rows[size_t(bone) * 3];
            const auto column = [rows](int c) { return Vector3(rows[0][c], rows[1][c], rows[2][c]); };
            m_Parts[i]->SetPosition(m_Player->FootPlace(bone));
            m_Parts[i]->SetRotation(m_Player->Object()->Rotation() * Quaternion::LookRotation(column(2), column(1)));
        }
    }

    // Both kinds of release count alike, and operations that are not named here only move the
    // parts.
    void Hear(const std::string& operation)
    {
        FollowBody(); // he has moved already
        if (operation == "HoldBoth")
            m_Measure->HoldBoth();
        else if (operation == "BlocksBall")
            m_Measure->BlocksBall();
        else if (operation == "DoPass")
            m_Measure->DistBall();
        else if (operation == "Release" || operation == "ReleaseBounce")
            m_Measure->ReleaseBall();
    }

    bool m_IsOut = false; ///< of the playback
    Handle<Animated3DPlayer> m_Player;
    Handle<AnimationMeasure> m_Measure;
    std::vector<Handle<SceneObject>> m_Parts;
    Subscription m_Calls;
};

Handle<MeasuredPlayer> s_Measured;

// Throws when there is nobody to measure, so the caller needs no check for null.
Animated3DPlayer& PlayerOf(const QString& team, const QString& number)
{
    if (team != "HOME" && team != "AWAY")
        throw std::runtime_error("no such team: " + team.toStdString());
    if (!Board3DManager::IsShown() || AnimatedBoard3DManager::isPlaying)
        throw std::runtime_error("open the 3D view first, and let nothing play");
    for (const auto& view : OpenProject::m_CurrentBoardView->TeamViewOf(team == "HOME").m_PlayerViewList) {
        const SceneObject* const object = Board3DManager::instance()->GetGameObjectFromObjectView(view.get());
        auto* const player = object ? object->Find<Animated3DPlayer>() : nullptr;
        // A player without a body, or one who is not active in the scene, is passed over even if
        // his number fits.
        if (view->Player()->m_Number == number && player && player->HasBody() && object->IsActiveInScene())
            return *player;
    }
    throw std::runtime_error("no such player is on the field of an animated board");
}

void MeasureClip(const QStringList& arguments)
{
    if (arguments.size() != 3)
        throw std::runtime_error("usage: MeasureClip HOME|AWAY NUMBER STATE");
    Animated3DPlayer& player = PlayerOf(arguments[0], arguments[1]);
    AnimationController& body = player.Body()->Controller;
    // Tried before anything is switched off, so a wrong name leaves the playback as it was. A
    // state of length 0 has no end, and the script would wait for it.
    if (!body.Play(arguments[2].toStdString()) || body.Current().Length == 0.0f) // begins anew when it is measured
        throw std::runtime_error("no state that ends: " + arguments[2].toStdString());
    if (!s_Measured)
        s_Measured = SceneObject::Create(QStringLiteral("Measure"))->Add<MeasuredPlayer>();
    s_Measured->Begin(player, arguments[2]);
}

} // namespace

void MeasureScript::Register()
{
    Script::Register(QStringLiteral("MeasureClip"), &MeasureClip);
    // Before the first measurement there is no object, and the script is not held up.
    Script::RegisterBusy([] { return s_Measured && s_Measured->IsMeasuring(); });
}
