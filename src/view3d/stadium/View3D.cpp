#include "view3d/stadium/View3D.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "scene2d/field/FieldDrawings.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/stadium/FieldEquipment.h"
#include "view3d/stadium/Ground3D.h"
#include "view3d/stadium/OpenSides.h"
#include "view3d/stadium/Soccer3DStand.h"
#include "view3d/stadium/StadiumDesign.h"
#include "view3d/stadium/StadiumPictures.h"

namespace {

using Surface = StadiumBuilder::Surface;

constexpr QLatin1StringView BOARDS{"Boards"}; // advertising
constexpr int SKY_QUEUE = 1;
constexpr int TREES_QUEUE = 15; // over the ground, behind everything that stands on it

const FieldModel& CurrentField()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel;
}

/// Round everything, a little below the horizon, too.
std::shared_ptr<Mesh> Dome()
{
    constexpr float RADIUS = 1000.0f;
    constexpr int COLUMNS = 32;
    constexpr int ROWS = 8;
    auto mesh = std::make_shared<Mesh>();
    for (int row = -1; row <= ROWS; ++row)
        for (int column = 0; column <= COLUMNS; ++column) {
            const float part = std::max(0.0f, float(row) / ROWS);
            const float up = (row < 0 ? -10.0f : StadiumPictures::SkyHeight(part)) * Numbers::RADIANS;
            const float around = 360.0f * float(column) / COLUMNS * Numbers::RADIANS;
            mesh->Points.push_back(
                Vector3(std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around)) * RADIUS);
            mesh->TexturePlaces.push_back({2.0f * float(column) / COLUMNS, std::clamp(part, 0.002f, 0.998f)});
            if (row >= 0 && column > 0) {
                const int here = int(mesh->Points.size()) - 1;
                const int below = here - COLUMNS - 1;
                mesh->Indices.insert(mesh->Indices.end(), {below - 1, below, here, below - 1, here, here - 1});
            }
        }
    mesh->Changed();
    return mesh;
}

std::shared_ptr<Material> MaterialFor(Surface surface)
{
    // Trees stand behind everything, and have soft edges.
    const auto material = surface == Surface::TREES ? std::make_shared<Material>(Shaders::TRANSPARENT, TREES_QUEUE)
                                                    : std::make_shared<Material>(Shaders::LIT);
    material->Set(QStringLiteral("_OneSided"), 1.0f);
    switch (surface) {
    case Surface::BOARDS:
        material->SetMainTexture(StadiumPictures::Tiled(StadiumPictures::Boards()));
        break;
    case Surface::TREES:
        material->SetMainTexture(StadiumPictures::Tiled(StadiumPictures::Trees()));
        break;
    case Surface::ROOF:
        material->SetMainTexture(StadiumPictures::Tiled(StadiumPictures::Roof()));
        break;
    case Surface::WALL:
        material->SetMainTexture(StadiumPictures::Tiled(StadiumPictures::Wall()));
        break;
    default: // plain, or the stand's
        break;
    }
    return material;
}

struct Part
{
    StadiumBuilder::Quarter side;
    Surface surface;
    MeshRenderer* renderer;
};

std::vector<Part> AddParts(SceneObject* parent, StadiumBuilder& builder)
{
    std::vector<Part> parts;
    std::map<Surface, std::shared_ptr<Material>> materials;
    for (const auto& [place, mesh] : builder.Take()) {
        const auto [side, surface] = place;
        std::shared_ptr<Material>& material = materials[surface];
        if (!material)
            material = MaterialFor(surface);
        const QString name = surface == Surface::BOARDS ? QString(BOARDS) : QStringLiteral("Part");
        SceneObject* const object = SceneObject::Create(name, parent);
        parts.push_back({side, surface, object->Add<MeshRenderer>(mesh, material->Copy())});
    }
    return parts;
}

} // namespace

View3D::View3D() = default;
View3D::~View3D() = default;

void View3D::OnCreated()
{
    m_Sky = SceneObject::Create(QStringLiteral("Sky"), Object())
                ->Add<MeshRenderer>(Dome(), std::make_shared<Material>(Shaders::TRANSPARENT, SKY_QUEUE));
    m_Ground = std::make_unique<Ground3D>(Object());
    m_Equipment = std::make_unique<FieldEquipment>(Object());
}

// ---- The stadium

void View3D::SetupStadiumSync(STADIUM_MODEL stadium, FieldTexture field)
{
    const StadiumDesign& design = StadiumDesign::Of(stadium);
    if (!m_Stadium || m_Design != &design) {
        ReleaseCurrentStadium();
        Build(design);
    }
    ApplyEnvironmentSettings(field);
    LimitCameras();
}

Task View3D::ChangeStadiumAsync(STADIUM_MODEL stadium, FieldTexture field)
{
    if (m_Design != &StadiumDesign::Of(stadium)) {
        ReleaseCurrentStadium();
        co_await Wait::NextFrame();
    }
    SetupStadiumSync(stadium, field);
}

void View3D::ReleaseCurrentStadium()
{
    if (m_Stadium)
        m_Stadium->Destroy();
}

void View3D::Build(const StadiumDesign& design)
{
    m_Design = &design;
    m_Stadium = SceneObject::Create(QStringLiteral("Stadium"), Object());
    // On small courts, players are larger than anyone else can be.
    constexpr float LARGEST = 3.2f;
    StadiumBuilder stands(design.plan,
                          design.isHall ? std::min(LARGEST, Ground3D::UnitsPerMetre(FieldTexture::FULL_PITCH)) : 1.0f);
    design.build(stands);
    SceneObject* const all = SceneObject::Create(QStringLiteral("Stands"), m_Stadium);
    auto* const seats = all->Add<Soccer3DStand>();
    auto* const sides = all->Add<OpenSides>();
    for (const Part& part : AddParts(all, stands)) {
        if (part.surface <= Surface::THIRD_COLOR)
            seats->AddRows(int(part.surface), part.renderer);
        if (part.side != StadiumBuilder::AROUND)
            sides->Add(part.side, part.renderer);
    }
    if (const std::optional<Bounds>& box = design.camera.box) {
        SceneObject* const limits = SceneObject::Create(QStringLiteral("CameraBox"), m_Stadium);
        limits->Layer = Layers::IGNORE_RAYS;
        limits->Add<BoxCollider>(box->center, box->Size());
    }
    m_Ground->SetReach(design.groundReach);
}

std::optional<View3D::STADIUM_MODEL> View3D::GetCurrentStadium() const
{
    return m_Design ? std::optional(m_Design->id) : std::nullopt;
}

void View3D::ApplyEnvironmentSettings(FieldTexture field)
{
    if (!m_Design)
        return;
    const View3DEnvironmentSettings& settings = m_Design->EnvironmentFor(field);
    if (std::exchange(m_Environment, &settings) != &settings) {
        m_Light = std::make_shared<Daylight>(settings.light);
        m_Sky->SetEnabled(!m_Design->isHall);
        if (!m_Design->isHall)
            m_Sky->SharedMaterial()->SetMainTexture(
                StadiumPictures::Tiled(StadiumPictures::Sky(settings.sky, settings.light.Haze)));
    }
    if (!Board3DManager::camerasParent)
        return;
    for (Camera* camera : Board3DManager::camerasParent->FindAllBelow<Camera>(true)) {
        camera->SetLight(m_Light);
        camera->ClearColor = settings.sky.horizon;
    }
}

void View3D::LimitCameras()
{
    if (!Board3DManager::camerasParent)
        return;
    const StadiumDesign::CameraSettings& limits = m_Design->camera;
    for (const SceneObject* object : Board3DManager::camerasParent->Children()) {
        if (auto* const camera = object->Find<Camera>())
            camera->FarPlane = limits.clipMax;
        auto* const orbit = object->Find<TBOrbit>();
        if (!orbit)
            continue;
        orbit->maxDistance = limits.orbitMaxDistance;
        orbit->maxXZDistance = limits.orbitMaxXZDistance;
        orbit->insideBoxCollider = m_Stadium->FindBelow<BoxCollider>(true);
    }
}

void View3D::ShowStands(bool visible)
{
    if (!m_Stadium)
        return;
    const bool hasStands = (visible || m_Design->isHall) && !m_IsEightBit;
    m_Stadium->FindChild(QStringLiteral("Stands"))->SetActive(hasStands);
    const FieldTexture field = CurrentField().currentTexture;
    if (m_OpenGround && (hasStands || m_IsEightBit || m_OpenField != field))
        m_OpenGround->Destroy();
    if (hasStands || m_IsEightBit || m_OpenGround)
        return;
    StadiumBuilder surroundings({});
    StadiumDesign::BuildOpenGround(surroundings, field);
    m_OpenGround = SceneObject::Create(QStringLiteral("OpenGround"), m_Stadium);
    AddParts(m_OpenGround, surroundings);
    m_OpenField = field;
}

void View3D::SetStandsColors(const std::vector<Color>& colors, bool rainbow)
{
    if (!m_Stadium)
        return;
    const std::array<Color, 3> own = DefaultStandsColors();
    m_Stadium->FindBelow<Soccer3DStand>(true)->SetupBaseColors(
        colors.empty() ? std::vector(own.begin(), own.end()) : colors, rainbow);
}

std::array<Color, 3> View3D::DefaultStandsColors() const
{
    return m_Design ? m_Design->standColors : std::array<Color, 3>{};
}

void View3D::RefreshCustomStands()
{
    if (m_Stadium)
        m_Stadium->FindBelow<Soccer3DStand>(true)->RefreshSettings();
}

// ---- The ground

void View3D::ShowBoards(bool visible)
{
    if (!m_Stadium) // the next one is on its way
        return;
    for (SceneObject* part : m_Stadium->FindChild(QStringLiteral("Stands"))->Children())
        if (part->Name == BOARDS)
            part->SetActive(visible);
}

void View3D::SetFieldTexture()
{
    ShowBoards(true);
    m_Ground->ShowDrawing(CurrentField(), m_Design->grass);
    m_Equipment->Show(CurrentField(), m_IsEightBit);
}

void View3D::SetCustomFieldTexture()
{
    ShowBoards(false); // they would stand on it
    m_Ground->ShowPhoto(CurrentField(), m_Design->grass);
    m_Equipment->Clear();
}

void View3D::SetDefaultShader(bool eightBit)
{
    m_IsEightBit = eightBit;
    m_Ground->SetPlain(eightBit);
}

void View3D::SetupCollider(BoxCollider* box)
{
    constexpr float THICKNESS = 2.0f;
    const Vector2 area = CurrentField().currentTexture == FieldTexture::PHOTO ? Ground3D::PHOTO_AREA : Ground3D::AREA;
    box->Center = {0, -THICKNESS / 2, 0};
    box->Size = {area.x, THICKNESS, area.y};
}

float View3D::GetFieldTextureElementsScaleMultiplier() const
{
    return Ground3D::UnitsPerMetre(CurrentField().currentTexture);
}

bool View3D::FieldTextureMayHaveStands() const
{
    const FieldTexture drawing = CurrentField().currentTexture;
    return !FieldDrawings::SizeOf(drawing) ||
           Ground3D::UnitsPerMetre(drawing) == Ground3D::UnitsPerMetre(FieldTexture::FULL_PITCH);
}
