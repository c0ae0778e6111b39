#include "tools/effects/ConnectorObject.h"

#include "animation3d/Animated3DObject.h"
#include "board/PlayerView.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/GameObjectManager.h"
#include "view3d/Board3DManager.h"

void ConnectorObject::CreateConnector(const std::shared_ptr<ConnectorView>& connector, int rank)
{
    m_Connector = connector;
    const bool isIn3D = Board3DManager::IsShown();
    for (const auto& player : connector->GetPlayerViews()) {
        if (!player) {
            m_Points.emplace_back(); // the line breaks there, as where someone is absent
            continue;
        }
        SceneObject* body = isIn3D ? Board3DManager::instance()->GetGameObjectFromObjectView(player.get())
                                   : player->m_AssociatedGameObject.Get();
        m_Points.push_back({player->m_ObjectModel->m_UniqueId, body});
    }
    const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, 1999); // over the field, under tokens
    if (isIn3D)
        material->SetQueue(1997, rank); // under all shadows, too
    const float width = isIn3D ? LINE_WIDTH_3D : LINE_WIDTH_2D;
    for (size_t i = 1; i < m_Points.size(); ++i) {
        auto* segment = SceneObject::Create(QStringLiteral("LineSegment_%1").arg(i), Object())->Add<LineRenderer>();
        segment->SetSharedMaterial(material);
        segment->SetWidths(width, width);
        segment->SetColors(connector->color, connector->color);
        segments.push_back(segment);
    }
    if (isIn3D) {
        const auto diskMaterial = material->Copy();
        diskMaterial->SetMainTexture(BoardPictures::Disc());
        diskMaterial->SetMainColor(connector->color);
        const auto disk = Mesh::QuadXY(DISK_SIZE_3D, DISK_SIZE_3D);
        for (size_t i = 0; i < m_Points.size(); ++i)
            disks.push_back(
                SceneObject::Create(QStringLiteral("Disk"), Object())->Add<MeshRenderer>(disk, diskMaterial));
    }
    UpdateConnectorPositions();
}

void ConnectorObject::UpdateConnectorPositions(int frame)
{
    const bool isOn = m_Connector->IsValidForCurrentBoardOrFrame(frame);
    const auto isSeen = [isIn3D = !disks.empty()](const SceneObject* token) {
        return token && (isIn3D ? token->IsActiveInScene() : GameObjectManager::IsGameObjectVisible(token));
    };
    const auto placeOf = [this](const SceneObject* token) {
        return Vector3(Object()->PointToLocal(token->Position()).XY(), LINE_Z);
    };
    for (size_t i = 0; i < segments.size(); ++i) {
        const SceneObject* from = m_Points[i].token;
        const SceneObject* to = m_Points[i + 1].token;
        const bool isShown = isOn && isSeen(from) && isSeen(to);
        if (segments[i]->IsEnabled() != isShown)
            segments[i]->SetEnabled(isShown);
        if (!isShown)
            continue;
        const std::vector<Vector3> points{placeOf(from), placeOf(to)};
        if (segments[i]->Points() != points) // otherwise nothing is to be drawn anew
            segments[i]->SetPoints(points);
    }
    for (size_t i = 0; i < disks.size(); ++i) {
        const SceneObject* player = m_Points[i].token;
        const bool isShown = isOn && isSeen(player);
        disks[i]->SetEnabled(isShown);
        if (!isShown)
            continue;
        disks[i]->Object()->SetLocalPosition(placeOf(player));
        disks[i]->Object()->SetLocalScale(Vector3(1, 1, 1) * Animated3DObject::modelScale); // as large as he is
    }
}

void ConnectorObject::HideLinesWithPlayer(const QUuid& player)
{
    for (size_t i = 0; i < segments.size(); ++i)
        if (m_Points[i].player == player || m_Points[i + 1].player == player)
            segments[i]->SetEnabled(false);
}
