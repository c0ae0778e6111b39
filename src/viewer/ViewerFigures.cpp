/*
 * Makes the figures for the field as a root object, meant to carry the scale and height looked up
 * here, with a child "Body" that fits the model to them. Whether a type is listed in ITEMS decides
 * between an item and a person. Shapes of items are kept for each type, and clothes for each type
 * and team. As people of a kind share one material, SetKit() also changes those who stand on the
 * field already.
 */
#include "viewer/ViewerFigures.h"

#include "animation3d/body/BodyPoser.h"
#include "engine/ModelRenderer.h"
#include "view3d/GroundShadow.h"
#include "view3d/players/PlayerPictures.h"

namespace {

using enum ItemType;
using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using Sizes = std::array<float, 3>; ///< small, medium, large

constexpr Sizes PERSON_SCALE{0.9f, 1.0f, 1.2f};
constexpr Sizes LADDER_SCALE_X_Y{7.5f, 8.333f, 10.0f};
// Nine tenths of the scale in x and y. CreateItem() divides each axis by its own small scale, so
// the ladder keeps its proportions.
constexpr Sizes LADDER_SCALE_Z{6.75f, 7.5f, 9.0f};
constexpr Sizes PERSON_HEIGHT{4.265f, 4.68f, 5.51f};
constexpr Sizes LADDER_HEIGHT{0.4809945f, 0.4809944f, 0.4809945f};

constexpr float PERSON_SIZE = 4.2f; ///< from the feet to the top of the head, which is where he is

struct Kind
{
    ItemType type;
    OBJECT_TYPE body;
    Sizes scale;
    Sizes height;
    float foot = 0.0f; ///< how far below its place it ends, at scale 1
    float size = 0.0f; ///< how high it is then; 0: small ones are as large as real ones
};

// Height less foot times scale is where a thing ends below, and that comes to about 0.48 for most
// rows and sizes: 0.92 - 1.0 × 0.44 for a medium ball, 1.19 - 0.97 × 0.73333 for a large cone. So
// scale, height and foot have to be changed together, or things float or sink.
constexpr Kind ITEMS[] = {
    {SOCCER_BALL, OBJECT_TYPE::BALL, {0.4f, 0.44f, 0.53f}, {0.88f, 0.92f, 1.01f}, 1.0f, 2.0f},
    {SOCCER_CONE, OBJECT_TYPE::CONE, {0.55f, 0.61111f, 0.73333f}, {1.011171f, 1.07f, 1.19f}, 0.97f, 0.97f},
    {SOCCER_DISCCONE, OBJECT_TYPE::DISC_BLUE, {5.4f, 6.0f, 7.2f}, {0.479f, 0.479f, 0.478f}},
    {SOCCER_STICK, OBJECT_TYPE::STICK, {7.2f, 8.0f, 9.6f}, {0.494f, 0.496f, 0.499f}},
    {SOCCER_FLAGSTICK, OBJECT_TYPE::STICK_FLAG, {1.35f, 1.5f, 1.8f}, {0.487f, 0.4875858f, 0.4889f}},
    {SOCCER_LADDERH, OBJECT_TYPE::LADDER_H, LADDER_SCALE_X_Y, LADDER_HEIGHT},
    {SOCCER_LADDERV, OBJECT_TYPE::LADDER_V, LADDER_SCALE_X_Y, LADDER_HEIGHT},
    {SOCCER_RING, OBJECT_TYPE::RING_BLUE, {1.8f, 2.0f, 2.4f}, {0.5709823f, 0.5809831f, 0.6009824f}, 0.05f},
};

/// None for people.
const Kind* KindOf(ItemType type)
{
    const Kind* const kind = std::ranges::find(ITEMS, type, &Kind::type);
    return kind == std::end(ITEMS) ? nullptr : kind;
}

bool IsLadder(ItemType type)
{
    return type == SOCCER_LADDERH || type == SOCCER_LADDERV;
}

} // namespace

Vector3 ViewerFigures::ScaleOf(ItemType type, int scale)
{
    const Kind* const kind = KindOf(type);
    // The size is used as an index and must be 0, 1 or 2.
    const float all = (kind ? kind->scale : PERSON_SCALE)[size_t(scale)];
    return {all, all, IsLadder(type) ? LADDER_SCALE_Z[size_t(scale)] : all};
}

float ViewerFigures::HeightOf(ItemType type, int scale)
{
    const Kind* const kind = KindOf(type);
    return (kind ? kind->height : PERSON_HEIGHT)[size_t(scale)];
}

SceneObject* ViewerFigures::Create(ItemType type, int team, Color color, SceneObject* parent)
{
    SceneObject* const root = SceneObject::Create(QStringLiteral("Figure"), parent);
    // A type that isn't in ITEMS is taken for a person. The colour counts for items only, the team
    // for people only.
    if (KindOf(type))
        CreateItem(type, color, root);
    else
        CreatePerson({type, team}, root);
    return root;
}

// ---- Items

void ViewerFigures::CreateItem(ItemType type, Color color, SceneObject* root)
{
    const Kind& kind = *KindOf(type);
    if (!m_Bodies.contains(type))
        m_Bodies[type] = ItemBodies::Build(kind.body);
    const ItemBody& body = m_Bodies[type];
    // The shape is shared by the items of a type, but each has a material of its own, since its
    // colour is its own.
    const auto paint = std::make_shared<Material>(Shaders::LIT);
    paint->SetMainTexture(body.paint);
    paint->SetMainColor(color);

    SceneObject* const solid = SceneObject::Create(QStringLiteral("Body"), root);
    solid->Add<MeshRenderer>(body.solid, nullptr)->SetSharedMaterials({paint, GroundShadow()});
    const Bounds box = body.solid->LocalBounds();
    const Vector3 small = ScaleOf(type, 0);
    // With a size given, the box is stretched to it: a box 0.5 high and a size of 2 give 4.
    // Without one, the division cancels the root's small scale, so that a small item has its real
    // size; a medium ring is then 2.0 / 1.8, or 1.11 times as large.
    const Vector3 scale =
        kind.size > 0.0f ? Vector3(1, 1, 1) * (kind.size / box.Size().y)
                         : Vector3(UNITS_PER_METRE / small.x, UNITS_PER_METRE / small.y, UNITS_PER_METRE / small.z);
    solid->SetLocalScale(scale);
    // Puts the bottom of the box at -foot. With a lowest point of -0.5, a scale of 4 and a foot of
    // 1, the body moves up by 1 and ends at 1 - 2 = -1.
    solid->SetLocalPosition({0, -kind.foot - box.Min().y * scale.y, 0});
}

// ---- People

void ViewerFigures::CreatePerson(Wearer wearer, SceneObject* root)
{
    const std::shared_ptr<Model> model = Model::Load(QStringLiteral("man"));
    if (!model)
        throw std::runtime_error("There is no model of a player");
    // A reference into the map, so the material made below is kept for the next person of the same
    // type and team.
    std::shared_ptr<Material>& clothes = m_Clothes[wearer];
    if (!clothes) {
        clothes = std::make_shared<Material>(Shaders::LIT);
        clothes->SetMainTexture(Dress(wearer));
    }
    SceneObject* const body = SceneObject::Create(QStringLiteral("Body"), root);
    auto* const renderer = body->Add<ModelRenderer>(model, nullptr);
    renderer->SetSharedMaterials({GroundShadow(), clothes});
    BodyPoser poser(std::span(model->Header().Bones));
    poser.Take(BodyPose());
    renderer->SetPose(poser.Pose());
    constexpr float METRES = 1.8f;
    // 4.2 / 1.8 makes about 2.33. The body is then lowered by the whole 4.2, which leaves the root
    // at the top of the head and the feet at -4.2.
    const float scale = PERSON_SIZE / METRES;
    body->SetLocalScale({scale, scale, scale});
    body->SetLocalPosition({0, -PERSON_SIZE, 0});
}

void ViewerFigures::SetKit(ItemType type, int team, std::shared_ptr<Picture> picture)
{
    const Wearer wearer{type, team};
    // Stored before Dress() runs, which reads it from there. If nobody of this kind has been
    // created yet, CreatePerson() comes upon it later.
    m_Kits[wearer] = std::move(picture);
    if (const auto clothes = m_Clothes.find(wearer); clothes != m_Clothes.end())
        clothes->second->SetMainTexture(Dress(wearer));
}

std::shared_ptr<Texture> ViewerFigures::Dress(Wearer wearer) const
{
    constexpr Color PLAIN = Color::FromBytes(236, 238, 240);
    constexpr Color DARK = Color::FromBytes(40, 44, 52);
    constexpr Color KEEPER = Color::FromBytes(120, 190, 110);
    constexpr Color COACHES[] = {Color::FromBytes(34, 36, 40), Color::FromBytes(110, 76, 48),
                                 Color::FromBytes(236, 196, 52)};
    PlayerLook look;
    PlayerKit& kit = look.kit;
    kit.model = QStringLiteral("man");
    kit.shirt = wearer.first == SOCCER_GK ? KEEPER : PLAIN;
    kit.shorts = DARK;
    if (IsCoach(wearer.first)) {
        kit.clothes = PlayerKit::Clothes::COACH;
        // Works as long as the three coaches follow each other in ItemType, black first, in the
        // order of COACHES.
        kit.shirt = COACHES[int(wearer.first) - int(SOCCER_COACH_BLACK)];
        kit.shorts = kit.shirt;
    } else if (wearer.first == SOCCER_GK) {
        kit.clothes = PlayerKit::Clothes::KEEPER;
    }
    if (const auto sent = m_Kits.find(wearer); sent != m_Kits.end()) {
        kit.picture = sent->second;
        // A picture overrides the plain colours, for coaches and keepers too. Two corners stand
        // for the whole: with a height of 64, pixel (0, 63) gives the shirt and (0, 0) the shorts.
        // Alpha is set to 1, as a corner may be transparent.
        kit.shirt = kit.picture->Pixel(0, kit.picture->Height() - 1).WithAlpha(1);
        kit.shorts = kit.picture->Pixel(0, 0).WithAlpha(1);
    }
    kit.trim = kit.shirt;
    kit.socks = kit.shorts;
    // In the shirt's own colour, neither pattern nor number stands out from it.
    kit.pattern = kit.number = kit.shirt;
    return PlayerPictures::Of(look);
}
