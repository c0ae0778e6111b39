#include "scene2d/ConnectorObject.h"

#include "board/PlayerView.h"
#include "scene2d/GameObjectManager.h"

void ConnectorObject::CreateConnector(const std::shared_ptr<ConnectorView>& connector)
{
    constexpr int QUEUE = 1999; // over the field, under ink and tokens
    m_Connector = connector;
    for (const auto& player : connector->GetPlayerViews())
        m_Points.push_back(player ? Point{player->m_ObjectModel->m_UniqueId, player->m_AssociatedGameObject} : Point());
    const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, QUEUE);
    for (size_t i = 1; i < m_Points.size(); ++i) {
        auto* segment = SceneObject::Create(QStringLiteral("LineSegment_%1").arg(i), Object())->Add<LineRenderer>();
        segment->SetSharedMaterial(material);
        segment->SetWidths(LINE_WIDTH_2D, LINE_WIDTH_2D);
        segment->SetColors(connector->color, connector->color);
        segments.push_back(segment);
    }
    UpdateConnectorPositions();
}

void ConnectorObject::UpdateConnectorPositions(int frame)
{
    const bool isOn = m_Connector->IsValidForCurrentBoardOrFrame(frame);
    const auto isSeen = [](const SceneObject* token) { return token && GameObjectManager::IsGameObjectVisible(token); };
    for (size_t i = 0; i < segments.size(); ++i) {
        const SceneObject* from = m_Points[i].token;
        const SceneObject* to = m_Points[i + 1].token;
        const bool isShown = isOn && isSeen(from) && isSeen(to);
        segments[i]->SetEnabled(isShown);
        if (isShown)
            segments[i]->SetPoints({{from->Position().XY(), LINE_Z}, {to->Position().XY(), LINE_Z}});
    }
}

void ConnectorObject::HideLinesWithPlayer(const QUuid& player)
{
    for (size_t i = 0; i < segments.size(); ++i)
        if (m_Points[i].player == player || m_Points[i + 1].player == player)
            segments[i]->SetEnabled(false);
}
