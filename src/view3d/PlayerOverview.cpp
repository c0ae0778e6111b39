/*
 * Draws a map of the field from straight above, with a disk for each active player and ball. Three
 * orthographic cameras hang below this object: one for the window and two for pictures, of which
 * one only fills a frame. Just before any camera culls, the handler switches disks and lines on if
 * it is one of these and off if not. For its own cameras, Show then fits the view, renews the
 * lines if needed and builds the disk mesh again from the present positions.
 */
#include "view3d/PlayerOverview.h"

#include "animation3d/Animated3DBall.h"
#include "animation3d/Animated3DPlayer.h"
#include "board/BoardView.h"
#include "board/ItemView.h"
#include "board/OpenProject.h"
#include "board/PlayerModel.h"
#include "board/PlayerView.h"
#include "engine/Renderer.h"
#include "view3d/Board3DManager.h"
#include "view3d/stadium/Ground3D.h"

#include <QPainter>

#include <algorithm>

namespace {

constexpr int QUEUE = 4000;     ///< over everything
constexpr int LINES_QUEUE = 20; ///< on the ground, below zones and ink
// In units of the field, which is always about as large.
constexpr float ROUND_FIELD = 2.0f; ///< beyond where players can stand, so that no disk is cut off
constexpr float PLAYER = 3.0f;      ///< radius with the border
constexpr float INSIDE = 2.1f;
constexpr float BORDER_SIZE_WITH_BALL = 1.1f;
constexpr float BALL = 1.6f;
constexpr float BALL_INSIDE = 1.1f;

Vector2 Area()
{
    // The field's collider has to exist by now. A field of 105 by 68 gives an area of 109 by 72.
    const Vector3 field = Board3DManager::fieldCollider->WorldBounds().Size();
    return {field.x + 2 * ROUND_FIELD, field.z + 2 * ROUND_FIELD};
}

/// A ball at someone's feet lies at the edge of his disk, so that one sees whose he is.
Vector3 Beside(Vector3 person, Vector3 ball)
{
    const Vector3 way(ball.x - person.x, 0, ball.z - person.z);
    // A ball 1 unit from the person is moved out to 3 units in about the same direction; one 3 or
    // more away stays. The small step along z gives a direction even if the ball lies exactly on
    // the person, where normalizing would have nothing to go by.
    return way.Length() < PLAYER ? person + (way + Vector3(0, 0, -0.01f)).Normalized() * PLAYER : ball;
}

std::shared_ptr<Texture> Disk()
{
    QImage image(64, 64, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    // White, as the colour of each disk comes from the mesh's corners; one texture serves them
    // all.
    painter.setBrush(Qt::white);
    painter.drawEllipse(image.rect());
    painter.end();
    return std::make_shared<PictureTexture>(Picture::FromImage(image));
}

} // namespace

float PlayerOverview::Aspect()
{
    return Area().x / Area().y;
}

// ---- Cameras

void PlayerOverview::OnCreated()
{
    AddCamera(CAMERA);
    m_PictureCamera = AddCamera(QStringLiteral("Overview In Pictures"));
    m_PictureFrame = AddCamera(QStringLiteral("Overview Frame"));
    // It sees no layer, so all it does is clear its viewport to the frame's colour.
    m_PictureFrame->Mask = 0;
    m_PictureFrame->ClearMode = Camera::Clear::COLOR;

    const auto add = [this](const char* name, const std::shared_ptr<Mesh>& mesh, int queue) {
        SceneObject* const object = SceneObject::Create(QString::fromLatin1(name), Object());
        object->Layer = Ground3D::Layer();
        return object->Add<MeshRenderer>(mesh, std::make_shared<Material>(Shaders::TRANSPARENT, queue));
    };
    const Vector2 drawing = Ground3D::AREA * Ground3D::STRETCH;
    m_Lines = add("Lines", Mesh::QuadXZ(drawing.x, drawing.y), LINES_QUEUE);
    m_Mesh = std::make_shared<Mesh>();
    m_Disks = add("Disks", m_Mesh, QUEUE);
    m_Disks->SharedMaterial()->SetMainTexture(Disk());
    // The mesh is built per camera, at the last moment before culling, so that it shows where
    // everyone is in this very picture.
    Keep(Camera::BeforeCulling.Subscribe([this](Camera* camera) {
        if (!IsActiveAndEnabled())
            return;
        const bool isMap = camera->Object()->IsBelow(Object());
        m_Disks->SetEnabled(isMap);
        m_Lines->SetEnabled(isMap);
        if (isMap)
            Show(*camera);
    }));
}

Camera* PlayerOverview::AddCamera(const QString& name)
{
    SceneObject* const object = SceneObject::Create(name, Object());
    object->SetPosition({0, 10, 0});
    // Looking straight down from a height of 10; the far plane at 20 reaches well below the
    // ground.
    object->SetEuler({90, 0, 0});
    auto* const camera = object->Add<Camera>();
    camera->SetEnabled(false); // draws when it is asked to
    camera->Orthographic = true;
    camera->FarPlane = 20;
    camera->Mask = Layers::Mask(Ground3D::Layer()) | Layers::Mask(Layers::INK);
    camera->ClearMode = Camera::Clear::DEPTH; // there is ground everywhere
    return camera;
}

std::array<Camera*, 2> PlayerOverview::PictureCameras(Rect frame, Rect map, Color frameColor) const
{
    // The same two cameras serve every call, so a later call changes what an earlier caller was
    // given.
    m_PictureFrame->Viewport = frame;
    m_PictureFrame->ClearColor = frameColor;
    m_PictureCamera->Viewport = map;
    return {m_PictureFrame, m_PictureCamera};
}

// ---- Disks

void PlayerOverview::Show(Camera& camera)
{
    const Vector2 area = Area();
    // The larger need wins, so that the whole area fits into any viewport. For 109 by 72, an
    // aspect of 2 needs max(72, 54.5) / 2 = 36, and an aspect of 1 needs 54.5.
    camera.HalfHeight = std::max(area.y, area.x / camera.Aspect()) / 2;
    ShowLines();

    m_Mesh->Clear();
    std::vector<Vector3> people;
    std::vector<Vector3> balls;
    for (const Board3DManager::Entry& entry : m_Manager.view3DItems()) {
        if (!entry.object || !entry.object->IsActiveInScene())
            continue;
        const Vector3 place = entry.object->Position();
        if (const auto* const person = entry.object->Find<Animated3DPlayer>()) {
            AddPerson(*person);
            people.push_back(place);
        } else if (ObjectModel::IsBall(entry.view->m_ObjectType())) {
            balls.push_back(place);
        }
    }
    // Only after all people are known, since a ball may come before its player in the list. Its
    // disks also follow theirs in the mesh and so lie over them.
    for (Vector3 ball : balls) {
        // Each person gets the ball where the one before left it, so between two people close
        // together the later one decides.
        for (const Vector3 person : people)
            ball = Beside(person, ball);
        AddDisk(ball, BALL, Color::Black());
        AddDisk(ball, BALL_INSIDE, Color::White());
    }
    m_Mesh->Changed();
}

void PlayerOverview::ShowLines()
{
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    Material& material = *m_Lines->SharedMaterial();
    // Lines are drawn again only when the field's texture changes; the exchange has already put
    // the new one into m_Drawn for the call below. The colour is set each time, as it can change
    // alone.
    if (std::exchange(m_Drawn, field.currentTexture) != field.currentTexture) {
        const std::shared_ptr<Picture> lines = Ground3D::DrawLines(m_Drawn, 5.0f, 0.5f, true);
        material.SetMainTexture(lines ? std::make_shared<PictureTexture>(lines) : nullptr);
    }
    // Without a texture the quad would be one plain area over the map, so it is made fully
    // transparent.
    material.SetMainColor(Ground3D::LineColor(field).WithAlpha(material.MainTexture() ? 1.0f : 0.0f));
}

void PlayerOverview::AddPerson(const Animated3DPlayer& person)
{
    // If the view or the team is gone, the casts and the lock give null and the disk stays white
    // with a black border.
    const std::shared_ptr<AnimatedObjectView> view = person.objectView.lock();
    const auto* const player = dynamic_cast<const PlayerView*>(view.get());
    const std::shared_ptr<TeamModel> team = player ? player->Player()->m_TeamModel.lock() : nullptr;
    Color inside = Color::White();
    Color border = Color::Black();
    if (team) {
        const std::vector<Color> colors = Board3DManager::ColorsOf(*team);
        inside = colors[2];
        border = colors[0];
    } else if (const auto* const coach = dynamic_cast<const ItemView*>(view.get())) {
        inside = coach->overrideColor ? coach->customColor : coach->defaultColor();
    }
    const Vector3 place = person.Object()->Position();
    // The border is a full disk, and the smaller one added after it covers its middle. That leaves
    // a rim of 3.0 - 2.1 = 0.9, or of 3.3 - 2.1 = 1.2 in white for whoever has a ball.
    AddDisk(place, PLAYER * (person.HasBall() ? BORDER_SIZE_WITH_BALL : 1.0f),
            person.HasBall() ? Color::White() : border);
    AddDisk(place, INSIDE, inside);
}

void PlayerOverview::AddDisk(Vector3 place, float radius, Color color)
{
    const int first = int(m_Mesh->Points.size());
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
        // Corners from 0 to 1 become -1 to 1: at x = 10 with radius 3 they lie at 7 and 13. The
        // height is dropped, so all disks are in one plane and their order in the mesh decides
        // which is on top.
        m_Mesh->Points.emplace_back(place.x + (2 * corner.x - 1) * radius, 0, place.z + (2 * corner.y - 1) * radius);
        m_Mesh->TexturePlaces.push_back(corner);
        // Fully opaque even if the team's colour isn't, or the border would show through the inner
        // disk.
        m_Mesh->Colors.push_back(color.WithAlpha(1));
    }
    m_Mesh->Indices.insert(m_Mesh->Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}
