#include "tools/zones/FieldZones.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/Script.h"
#include "scene2d/FieldController.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/Scene2d.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"
#include "tools/zones/VoronoiManager.h"
#include "view3d/Board3DManager.h"

#include <numbers>

namespace {

/// The playing field in the world, as round at its corners as it is drawn; on photos and on open ground all that
/// objects may stand on.
std::vector<Vector2> Outline()
{
    constexpr float LEAST_SIDE = 1e-3f;
    const FieldModel::FieldTexture drawing = OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture;
    const SceneObject* field = FieldController::GetFieldCoreGameObject();
    const std::optional<float> metres = FieldDrawings::CornersOf(drawing);
    Bounds area = field->Find<Collider>()->WorldBounds();
    float radius = 0.0f;
    if (metres) {
        const Rect part = FieldLines::FieldArea(drawing);
        const auto toWorld = [field](float x, float y) {
            return field->PointToWorld(Vector3(0.5f - x, 0, 0.5f - y) * Scene2d::FIELD_SIZE);
        };
        area = {toWorld(part.x, part.y), {}};
        area.Encapsulate(toWorld(part.XMax(), part.YMax()));
        radius =
            std::min({*metres * area.Size().x / FieldDrawings::SizeOf(drawing)->x, area.extents.x, area.extents.y});
    }
    const int steps = radius > 0.0f ? 8 : 0; // round each corner
    std::vector<Vector2> outline;
    for (const Vector2 corner : {Vector2{-1, -1}, Vector2{-1, 1}, Vector2{1, 1}, Vector2{1, -1}})
        for (int i = 0; i <= steps; i++) {
            const Vector2 middle =
                area.center.XY() + Vector2{corner.x * (area.extents.x - radius), corner.y * (area.extents.y - radius)};
            const float angle = std::atan2(corner.y, corner.x) +
                                (0.25f - 0.5f * float(i) / float(std::max(steps, 1))) * std::numbers::pi_v<float>;
            const Vector2 place = middle + Vector2{std::cos(angle), std::sin(angle)} * radius;
            // Where nothing is straight, each round corner begins where the one before has ended, but for an error of
            // rounding: a side that leads back.
            if (outline.empty() || Vector2::Distance(place, outline.back()) > LEAST_SIDE)
                outline.push_back(place);
        }
    if (Vector2::Distance(outline.front(), outline.back()) <= LEAST_SIDE)
        outline.pop_back();
    return outline;
}

std::optional<Vector3> PlaceOf(const PlayerView& player)
{
    const SceneObject* token = player.m_AssociatedGameObject;
    // One who is still being pulled out of the interface is not on the field: his place is in pixels.
    if (!token || !GameObjectManager::IsGameObjectVisible(token) || token->Layer == Layers::GUI)
        return {};
    return token->Position();
}

std::optional<Vector3> PlaceIn3D(const PlayerView& player)
{
    const SceneObject* body = Board3DManager::instance()->GetGameObjectFromObjectView(&player);
    return body && body->IsActiveInScene() ? std::optional(body->Position()) : std::nullopt;
}

constexpr float LINE_WIDTH_2D = 0.06f;
constexpr float LINE_WIDTH_3D = 0.025f; ///< about that of two field lines, which is much beside a player

VoronoiManager* Add(SceneObject* parent, std::optional<Vector3> (*placeOf)(const PlayerView&), float lineWidth)
{
    SceneObject* object = SceneObject::Create(QStringLiteral("Zones"), parent);
    return object->Add<VoronoiManager>(VoronoiManager::Plane{&Outline, placeOf, lineWidth});
}

Handle<VoronoiManager> zonesIn2D;
Handle<VoronoiManager> zonesIn3D;

/// Corners are places on the board, x and y, or on the ground of the 3D view, x and z.
Json Describe(const VoronoiManager::Zone& zone)
{
    const auto rounded = [](float value) { return std::round(value * 1000.0f) / 1000.0f; };
    const bool isIn3D = Board3DManager::IsShown();
    Json corners = Json::array();
    for (const Vector2 corner : zone.corners) {
        const Vector3 place = isIn3D ? zonesIn3D->Object()->PointToWorld(corner) : Vector3(corner);
        corners.push_back({rounded(place.x), rounded(isIn3D ? place.z : place.y)});
    }
    return {{"player", zone.player.toString(QUuid::WithoutBraces).toStdString()},
            {"corners", corners},
            {"color", zone.color ? Json(zone.color->ToHex().toStdString()) : Json()}};
}

Json ShownZones()
{
    VoronoiManager* const zones = Board3DManager::IsShown() ? zonesIn3D : zonesIn2D;
    if (!zones || !zones->Zones())
        return {};
    Json described = Json::array();
    for (const VoronoiManager::Zone& zone : *zones->Zones())
        described.push_back(Describe(zone));
    return described;
}

} // namespace

void FieldZones::Build(SceneObject* parent)
{
    zonesIn2D = Add(parent, &PlaceOf, LINE_WIDTH_2D);
    zonesIn2D->Object()->SetPosition({});
    Script::RegisterState(QStringLiteral("zones"), &ShownZones);
}

void FieldZones::BuildIn3D(SceneObject* parent)
{
    zonesIn3D = Add(parent, &PlaceIn3D, LINE_WIDTH_3D);
}
