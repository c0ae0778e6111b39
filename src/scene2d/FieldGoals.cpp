#include "scene2d/FieldGoals.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"
#include "scene2d/FieldController.h"
#include "scene2d/Scene2d.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"
#include "scene2d/items/ItemSolids.h"
#include "shell/Sports.h"

namespace {

using FieldTexture = FieldModel::FieldTexture;

constexpr float TO_THE_RIGHT = 90.0f;
constexpr float TO_THE_LEFT = 270.0f;

/// In metres.
float GoalWidth(FieldTexture drawing)
{
    switch (drawing) {
    case FieldTexture::HANDBALL_PITCH:
    case FieldTexture::FUTSAL_GRASS:
        return 3.0f;
    case FieldTexture::FUT7:
        return 5.0f;
    case FieldTexture::FOUNDATION_PITCH:
        return 4.88f;
    case FieldTexture::GAA:
    case FieldTexture::GAA_2025:
        return 6.5f;
    default:
        break;
    }
    switch (Sports::m_CurrentSport) {
    case Sports::SPORTID::HANDBALL:
    case Sports::SPORTID::FUTSAL:
        return 3.0f;
    case Sports::SPORTID::SOCIETY_SOCCER:
        return 5.0f;
    default:
        return 7.32f;
    }
}

SceneObject* Add(SceneObject* parent, const char* name, std::shared_ptr<Mesh> mesh)
{
    constexpr int QUEUE = 1997; // over the field's lines, under all that stands on it: the keeper stays readable
    SceneObject* goal = SceneObject::Create(QString::fromLatin1(name), parent);
    const auto material = std::make_shared<Material>(Shaders::LIT, QUEUE);
    material->Set(QStringLiteral("_ZWrite"), 0.0f);
    goal->Add<MeshRenderer>(std::move(mesh), material);
    return goal;
}

/// A goal one unit wide at one end of the field, as high as it is or less.
void PlaceOne(SceneObject* goal, const Rect& field, bool atLeft, float width, float height)
{
    const Vector3 scale = goal->Parent()->WorldScale();
    const float edge = atLeft ? field.x : field.XMax();
    constexpr float SIZE = Scene2d::FIELD_SIZE;
    goal->SetLocalPosition({(0.5f - edge) * SIZE, 0, (0.5f - field.Center().y) * SIZE});
    goal->SetLocalScale({width / scale.x, width * height / scale.y, width / scale.z});
}

} // namespace

void FieldGoals::Build(SceneObject* field)
{
    Add(field, "GolP1", ItemSolids::Goal(1.0f, 0.3f, 0.333f, TO_THE_RIGHT))->SetActive(false);
    Add(field, "GolP2", ItemSolids::Goal(1.0f, 0.3f, 0.333f, TO_THE_LEFT))->SetActive(false);
    SceneObject* gaelic = SceneObject::Create(QStringLiteral("GAA"), field);
    Add(gaelic, "Home", ItemSolids::GaelicGoal(TO_THE_RIGHT));
    Add(gaelic, "Away", ItemSolids::GaelicGoal(TO_THE_LEFT));
    gaelic->SetActive(false);
}

void FieldGoals::Place(FieldTexture drawing)
{
    const std::optional<Vector2> metres = FieldDrawings::SizeOf(drawing);
    const std::vector<SceneObject*> goals = FieldController::GetPerspectiveGoals();
    const SceneObject* gaelic = FieldController::GetGAAGoals();
    if (!metres || goals.size() != 2 || !gaelic)
        return;
    const Rect field = FieldLines::FieldArea(drawing);
    const float length = field.width * Scene2d::FIELD_SIZE * goals[0]->Parent()->WorldScale().x;
    const float width = GoalWidth(drawing) / metres->x * length;
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    const float height = board && board->m_Camera.perspective ? 1.0f : 0.05f;
    for (const int side : {0, 1}) {
        PlaceOne(goals[side], field, side == 0, width, height);
        PlaceOne(gaelic->Child(side), field, side == 0, width, height);
    }
}
