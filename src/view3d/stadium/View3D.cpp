/*
 * Puts the scene round the field together: sky, ground and equipment once in OnCreated(), then one
 * stadium at a time from a StadiumDesign. SetupStadiumSync() builds it if needed, then hands light
 * and limits to the cameras; ChangeStadiumAsync() lets a frame pass between the old stadium and
 * the new. The remaining methods adapt what is there, many to the field of the current board view.
 * SetDefaultShader() has to come before ShowStands() and SetFieldTexture(), which read the flag it
 * sets.
 */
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
#include "view3d/stadium/StadiumParts.h"

namespace {

using Surface = StadiumBuilder::Surface;

const FieldModel& CurrentField()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel;
}

} // namespace

View3D::View3D() = default;
// Defined here, where Ground3D and FieldEquipment are complete types, as std::unique_ptr needs to
// delete them.
View3D::~View3D() = default;

void View3D::OnCreated()
{
    m_Sky = StadiumParts::AddSky(Object());
    m_Ground = std::make_unique<Ground3D>(Object());
    m_Equipment = std::make_unique<FieldEquipment>(Object());
}

// ---- The stadium

void View3D::SetupStadiumSync(STADIUM_MODEL stadium, FieldTexture field)
{
    const StadiumDesign& design = StadiumDesign::Of(stadium);
    // Designs are told apart by address. m_Stadium counts too, because a release leaves m_Design
    // as it was, and the same design may have to be built again.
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
    // Halls grow with the scale of the full pitch, but not beyond LARGEST: 2 units per metre stay
    // 2, while 5 become 3.2.
    StadiumBuilder stands(design.plan,
                          design.isHall ? std::min(LARGEST, Ground3D::UnitsPerMetre(FieldTexture::FULL_PITCH)) : 1.0f);
    design.build(stands);
    SceneObject* const all = SceneObject::Create(QStringLiteral("Stands"), m_Stadium);
    auto* const seats = all->Add<Soccer3DStand>();
    auto* const sides = all->Add<OpenSides>();
    for (const StadiumParts::Part& part : StadiumParts::Add(all, stands)) {
        // The stand colours come first in Surface, and their number tells the seats which colour a
        // part takes. Another surface put before THIRD_COLOR would be treated as seats.
        if (part.surface <= Surface::THIRD_COLOR)
            seats->AddRows(int(part.surface), part.renderer);
        if (part.side != StadiumBuilder::AROUND)
            sides->Add(part.side, part.renderer);
    }
    if (const std::optional<Bounds>& box = design.camera.box) {
        // Beside the stands, not below them, so that ShowStands() can hide those and the cameras
        // keep their limits.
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
    // Light and sky are made anew only for other settings, as painting a sky is costly. The
    // cameras below get theirs on each call, so one that has been added since is served too.
    if (std::exchange(m_Environment, &settings) != &settings) {
        m_Light = std::make_shared<Daylight>(settings.light);
        m_Sky->SetEnabled(!m_Design->isHall);
        if (!m_Design->isHall)
            StadiumParts::Paint(*m_Sky, settings);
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
        // Set anew for each stadium, since the box belongs to the stadium and goes with it.
        orbit->insideBoxCollider = m_Stadium->FindBelow<BoxCollider>(true);
    }
}

void View3D::ShowStands(bool visible)
{
    if (!m_Stadium)
        return;
    // A hall keeps its stands even if visible is false; only the eight-bit look removes them.
    const bool hasStands = (visible || m_Design->isHall) && !m_IsEightBit;
    m_Stadium->FindChild(QStringLiteral("Stands"))->SetActive(hasStands);
    const FieldTexture field = CurrentField().currentTexture;
    // Open ground goes when stands or the eight-bit look replace it, or when it was made for
    // another drawing. To be rebuilt in the same call, m_OpenGround has to be empty right after
    // Destroy().
    if (m_OpenGround && (hasStands || m_IsEightBit || m_OpenField != field))
        m_OpenGround->Destroy();
    if (hasStands || m_IsEightBit || m_OpenGround)
        return;
    StadiumBuilder surroundings({});
    StadiumDesign::BuildOpenGround(surroundings, field);
    m_OpenGround = SceneObject::Create(QStringLiteral("OpenGround"), m_Stadium);
    StadiumParts::Add(m_OpenGround, surroundings);
    m_OpenField = field;
}

void View3D::SetStandsColors(const std::vector<Color>& colors, bool rainbow)
{
    if (!m_Stadium)
        return;
    const std::array<Color, 3> own = DefaultStandsColors();
    // No colours means the design's own three.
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
        if (part->Name == StadiumParts::BOARDS)
            part->SetActive(visible);
}

void View3D::SetFieldTexture()
{
    ShowBoards(true);
    // Needs a design, for its grass, even while no stadium stands.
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
    // The ground changes at once, stands and equipment only with the next ShowStands() and
    // SetFieldTexture().
    m_IsEightBit = eightBit;
    m_Ground->SetPlain(eightBit);
}

void View3D::SetupCollider(BoxCollider* box)
{
    constexpr float THICKNESS = 2.0f;
    const Vector2 area = CurrentField().currentTexture == FieldTexture::PHOTO ? Ground3D::PHOTO_AREA : Ground3D::AREA;
    // Half the thickness down, so that the upper side lies at height 0: from -2 to 0.
    box->Center = {0, -THICKNESS / 2, 0};
    box->Size = {area.x, THICKNESS, area.y};
}

float View3D::GetFieldTextureElementsScaleMultiplier() const
{
    return Ground3D::UnitsPerMetre(CurrentField().currentTexture);
}

std::vector<Bounds> View3D::Goals() const
{
    return m_Equipment->Goals();
}

bool View3D::FieldTextureMayHaveStands() const
{
    const FieldTexture drawing = CurrentField().currentTexture;
    // Stands fit drawings in the full pitch's scale, and those without a size. The scales are
    // compared exactly, so even a slight difference rules stands out.
    return !FieldDrawings::SizeOf(drawing) ||
           Ground3D::UnitsPerMetre(drawing) == Ground3D::UnitsPerMetre(FieldTexture::FULL_PITCH);
}
