/*
 * Keeps one portrait of a player and turns it into a picture whenever he is changed, dragged or
 * moving. Player has to be called before Draw and Live, since it creates the portrait that they
 * use. Live runs as a task beside the drags, and both share the yaw and the picture.
 */
#include "view3d/dialogs/PlayerPreviewAnim.h"

#include "engine/Clock.h"
#include "engine/Interface.h"
#include "engine/Picture.h"
#include "view3d/players/PlayerPortrait.h"

PlayerPreviewAnim::PlayerPreviewAnim(QObject* parent) : QObject(parent) {}
PlayerPreviewAnim::~PlayerPreviewAnim() = default;

PlayerPortrait& PlayerPreviewAnim::Player(TeamModel::PLAYER_3D_MODEL model)
{
    if (!m_Player || m_Model != model) {
        m_Model = model;
        m_Player = std::make_unique<PlayerPortrait>(model, false);
        m_Player->Wait(0, false);
        // The first stretch comes after one second; the later ones begin ten seconds apart.
        waitTime = 1;
        m_IsStretching = false;
    }
    return *m_Player;
}

Task PlayerPreviewAnim::Live()
{
    constexpr float PAUSE = 10;
    // Asked again after each wait, because Clear may have removed the portrait in the meantime.
    while (m_Player) {
        const float seconds = Clock::DeltaTime();
        waitTime -= seconds;
        const bool begins = waitTime <= 0;
        if (begins)
            waitTime = PAUSE;
        // Nothing is drawn while he stands still, which spares a picture in each frame.
        if (begins || m_IsStretching) {
            m_IsStretching = m_Player->Wait(seconds, begins);
            Draw();
        }
        co_await Wait::NextFrame();
    }
}

void PlayerPreviewAnim::Clear()
{
    m_Player.reset();
    m_Picture = {};
    m_Yaw = 0;
    Q_EMIT Changed();
}

void PlayerPreviewAnim::OnInputDrag(qreal movement)
{
    // The turn is added up even without a portrait; the next Draw applies it.
    m_Yaw += float(movement);
    if (m_Player)
        Draw();
}

void PlayerPreviewAnim::Draw()
{
    constexpr float WIDTH = 256;
    constexpr float HEIGHT = 492;
    const float unit = Interface::UnitScale();
    m_Player->SetYaw(m_Yaw);
    m_Picture = m_Player->Draw(int(WIDTH * unit), int(HEIGHT * unit))->ToImage();
    Q_EMIT Changed();
}
