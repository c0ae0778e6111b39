#include "view3d/dialogs/PlayerPreviewAnim.h"

#include "engine/Interface.h"
#include "engine/Picture.h"
#include "view3d/players/PlayerPortrait.h"

PlayerPreviewAnim::PlayerPreviewAnim(QObject* parent) : QObject(parent) {}
PlayerPreviewAnim::~PlayerPreviewAnim() = default;

void PlayerPreviewAnim::Show(std::unique_ptr<PlayerPortrait> player)
{
    m_Player = std::move(player);
    Draw();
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
