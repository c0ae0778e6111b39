#include "view3d/items/ItemTemplates3D.h"

#include "animation3d/Animated3DBall.h"
#include "animation3d/Static3DObject.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Templates.h"
#include "scene2d/items/ItemDrawings.h"
#include "view3d/GroundShadow.h"
#include "view3d/input/TextObject3D.h"
#include "view3d/items/ItemBodies.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

// Apart from the players and from each other, so that the card gets many in one go.
constexpr int SHADOW_QUEUE = 1998;
constexpr int BODY_QUEUE = 2001;
constexpr int PAINTED_QUEUE = 2002;
constexpr int NET_QUEUE = 2450; ///< over what is seen through it
constexpr int PICTURE_QUEUE = 1997;

std::shared_ptr<Material> Shadow()
{
    const std::shared_ptr<Material> shadow = GroundShadow()->Copy();
    shadow->SetQueue(SHADOW_QUEUE);
    return shadow;
}

/// What all items of a kind share: made with the first one.
struct Look
{
    explicit Look(OBJECT_TYPE type) : body(ItemBodies::Build(type))
    {
        paint->SetMainTexture(body.paint);
        if (body.net) {
            net->SetMainTexture(ItemBodies::NetTexture());
            net->Set(QStringLiteral("_ZWrite"), 0.0f);
        }
    }

    ItemBody body;
    std::shared_ptr<Material> paint = std::make_shared<Material>(Shaders::LIT, body.paint ? PAINTED_QUEUE : BODY_QUEUE);
    std::shared_ptr<Material> plain = std::make_shared<Material>(Shaders::LIT, BODY_QUEUE);
    std::shared_ptr<Material> net = std::make_shared<Material>(Shaders::LIT, NET_QUEUE);
    std::shared_ptr<Material> shadow = Shadow();
};

/// Balls that players do not play keep it, too.
bool KeepsHeightInAnimations(OBJECT_TYPE type)
{
    return ObjectModel::CanBeRaised(type) && (!ObjectModel::IsBall(type) || type == OBJECT_TYPE::RUGBY_BALL ||
                                              type == OBJECT_TYPE::TENNIS_BALL || type == OBJECT_TYPE::VOLLEY_BALL);
}

SceneObject* AddPart(SceneObject* root, const char* name, const std::shared_ptr<Mesh>& mesh,
                     std::vector<std::shared_ptr<Material>> materials)
{
    SceneObject* const part = SceneObject::Create(QString::fromLatin1(name), root);
    part->Add<MeshRenderer>(mesh, nullptr)->SetSharedMaterials(std::move(materials));
    return part;
}

void AddBox(SceneObject* part)
{
    const Bounds bounds = part->FindBelow<MeshRenderer>(true)->LocalBounds();
    part->Add<BoxCollider>(bounds.center, bounds.Size());
}

/// Who stands in the mouth of a goal can be touched.
void AddShape(SceneObject* part)
{
    const std::shared_ptr<Mesh> mesh = part->Find<MeshRenderer>()->CurrentMesh();
    part->Add<MeshCollider>()->SetTriangles(mesh->Points, mesh->Indices);
}

/// Its manager gives it the user's picture and its shape, and lays it down or lets it stand.
void BuildPicture(SceneObject* root)
{
    SceneObject* const panel = SceneObject::Create(QStringLiteral("Picture"), root);
    const auto material = std::make_shared<Material>(Shaders::UNLIT, PICTURE_QUEUE);
    material->Set(QStringLiteral("_Offset"), 0.03f); // lies on the ground without sinking in
    panel->Add<MeshRenderer>(Mesh::QuadXY(1, 1), material)->SetSharedMaterials({material, Shadow()});
    panel->Add<BoxCollider>(Vector3(), Vector3(1, 1, 0));
    root->SetLocalScale({1.5f, 1.5f, 1.5f}); // of the usual size, it stands as high as a man
}

void BuildItem(SceneObject* root, const Look& look, bool isBall)
{
    root->SetLocalScale({2, 2, 2}); // in use, half of it
    // What stays on the ground comes first: by that the whole is set on the field.
    if (look.body.stand)
        AddBox(AddPart(root, "Stand", look.body.stand, {look.plain, look.shadow}));
    SceneObject* const body = isBall ? SceneObject::Create(QStringLiteral("Body"), root)
                                     : AddPart(root, "Body", look.body.solid, {look.paint, look.shadow});
    if (isBall) // it rolls in there
        AddPart(body, "Ball", look.body.solid, {look.paint, look.shadow});
    if (look.body.net) {
        AddShape(body);
        AddShape(AddPart(root, "Net", look.body.net, {look.net}));
    } else {
        AddBox(body);
    }
}

template <class Manipulator>
void AddComponents(SceneObject* root, OBJECT_TYPE type)
{
    const ObjectModel model(type);
    const bool isBall = ObjectModel::IsBall(type);
    if (isBall)
        root->Add<Animated3DBall>();
    else if (model.movable || type == OBJECT_TYPE::TEXT)
        root->Add<Animated3DObject>();
    else
        root->Add<Static3DObject>();

    auto* const manipulator = root->Add<Manipulator>();
    manipulator->allowRotation = model.RotatesWithCamera && (!isBall || type == OBJECT_TYPE::RUGBY_BALL);
    manipulator->allowElevation = ObjectModel::CanBeRaised(type);
    manipulator->allowElevationAngleOnAnimation = KeepsHeightInAnimations(type);
    manipulator->allowManipulationAnimation = !isBall || KeepsHeightInAnimations(type);
    if (manipulator->allowElevation)
        manipulator->elevationTarget = root->FindChild(QStringLiteral("Body"));
    root->Tag = QStringLiteral("Followable");
}

} // namespace

void ItemTemplates3D::Register()
{
    static bool s_IsDone = false;
    if (std::exchange(s_IsDone, true)) // portraits ask again, too: what items share stays
        return;
    for (int i = 0; i < int(OBJECT_TYPE::NUM_OF_ITEMS); ++i) {
        const auto type = OBJECT_TYPE(i);
        const QString path = PathOf(type);
        if (path.isEmpty())
            continue;
        Templates::Register(path, [type, look = std::shared_ptr<Look>()](SceneObject* root) mutable {
            if (type == OBJECT_TYPE::CUSTOM_ITEM) {
                BuildPicture(root);
            } else {
                if (!look)
                    look = std::make_shared<Look>(type);
                BuildItem(root, *look, ObjectModel::IsBall(type));
            }
            AddComponents<Object3DManipulator>(root, type);
        });
    }
    Templates::Register(TEXT, [](SceneObject* root) { AddComponents<TextObject3D>(root, OBJECT_TYPE::TEXT); });
}

QString ItemTemplates3D::PathOf(OBJECT_TYPE item)
{
    if (!ObjectModel::IsItem(item) || ObjectModel::IsCoach(item))
        return {};
    return QStringLiteral("Items/Prefabs/") + ObjectModel::NameOf(item).toLower();
}
