#include "scene2d/items/ItemTemplates.h"

#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Templates.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/MyHighlightEffect.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/SelectionMarks.h"
#include "scene2d/items/ItemDrawings.h"
#include "scene2d/items/ItemSolids.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// Drawn from the front, or the same from all sides.
bool Stands(OBJECT_TYPE type)
{
    switch (type) {
    case OBJECT_TYPE::CONE:
    case OBJECT_TYPE::STICK:
    case OBJECT_TYPE::STICK_FLAG:
    case OBJECT_TYPE::REACTION_BALL:
        return true;
    default:
        return ObjectModel::IsBall(type);
    }
}

/// A ball in a player's hands has a ring round it.
BallGameObject* AddBall(SceneObject* root, float size)
{
    SceneObject* ring = SceneObject::Create(QStringLiteral("Ring"), root);
    ring->Add<MeshRenderer>(BoardPictures::FaceUpQuad({size, size}), BoardPictures::MaterialFor(BoardPictures::Ring()));
    ring->SetActive(false);
    auto* ball = root->Add<BallGameObject>();
    ball->outline = ring;
    return ball;
}

void AddComponent(SceneObject* root, OBJECT_TYPE type)
{
    constexpr float RING = 1.4f;
    ObjectGameObject* component =
        ObjectModel::IsBall(type)
            ? AddBall(root, RING * ItemDrawings::SizeOf(type).x / ObjectModel::TemplateScale(type))
            : root->Add<ObjectGameObject>();
    component->movable = true;
    component->colorChangeable = type == OBJECT_TYPE::TEXT || ObjectModel(type).HasCustomColor();
    component->rotatable = ObjectModel(type).RotatesWithCamera;
    component->showIn3DOption = type == OBJECT_TYPE::TEXT || type == OBJECT_TYPE::CUSTOM_ITEM;
    component->duplicatable = type != OBJECT_TYPE::TEXT;
    component->lockable = true;
}

/// What all objects of a kind share: drawn when the first one is made.
struct Look
{
    std::shared_ptr<Mesh> flat;
    std::shared_ptr<Material> picture;
    std::shared_ptr<Material> details; ///< of a coach, over the picture
    std::shared_ptr<Mesh> solid;       ///< for tilted cameras; none where the picture does
    std::shared_ptr<Material> solidMaterial;
};

Look MakeLook(OBJECT_TYPE type)
{
    const Vector2 size = ItemDrawings::SizeOf(type);
    const auto draw = [size](const auto& what, bool withShadow) {
        ItemPen pen(size);
        what(pen);
        return BoardPictures::MaterialFor(std::make_shared<PictureTexture>(pen.Finish(withShadow)));
    };
    Look look;
    look.flat = BoardPictures::FaceUpQuad((size + Vector2{ItemPen::MARGIN, ItemPen::MARGIN} * 2) /
                                          ObjectModel::TemplateScale(type));
    look.picture = draw([type](ItemPen& pen) { ItemDrawings::Draw(type, pen); }, true);
    if (ObjectModel::IsCoach(type))
        look.details = draw(&ItemDrawings::DrawCoachDetails, false);

    look.solid = ItemSolids::Build(type);
    if (look.solid)
        look.solidMaterial = std::make_shared<Material>(Shaders::LIT);
    return look;
}

void BuildItem(SceneObject* root, OBJECT_TYPE type, const Look& look)
{
    const float scale = ObjectModel::TemplateScale(type);
    root->SetLocalEuler({90, 180, 0});
    root->SetLocalScale({scale, scale, scale});
    root->Add<MeshRenderer>(look.flat, look.picture);
    if (look.details)
        SceneObject::Create(QStringLiteral("Details"), root)->Add<MeshRenderer>(look.flat, look.details);
    if (look.solid || Stands(type)) {
        SceneObject* tilted = SceneObject::Create(QStringLiteral("perspective"), root);
        if (look.solid) {
            tilted->SetLocalScale(Vector3(1, 1, 1) / scale);
            tilted->Add<MeshRenderer>(look.solid, look.solidMaterial);
        } else {
            ItemTemplates::Raise(tilted, type, 0);
            tilted->Add<MeshRenderer>(look.flat, look.picture);
        }
        tilted->SetActive(false);
    }
    AddComponent(root, type);
    const Vector2 size = ItemDrawings::SizeOf(type) / scale;
    root->Add<BoxCollider>(Vector3(), Vector3(size.x, ObjectModel::DEFAULT_COLLIDER_Y, size.y));
    if (type == OBJECT_TYPE::CUSTOM_ITEM) {
        // The user's own picture fills the whole of it; its view gives it the picture's shape.
        root->Find<MeshRenderer>()->SetMesh(BoardPictures::FaceUpQuad({1, 1}));
        root->Find<BoxCollider>()->Size = {1, ObjectModel::DEFAULT_COLLIDER_Y, 1};
    }
}

/// A text box; its view lays it out.
void BuildText(SceneObject* root)
{
    // On the field, under connectors and tokens; the letters after their ground, however the camera is tilted.
    static constexpr int GROUND_QUEUE = 1997;
    static constexpr int LETTERS_QUEUE = 1998;
    const auto addPlane = [root](const char* name, Color color) {
        SceneObject* plane = SceneObject::Create(QString::fromLatin1(name), root);
        const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, GROUND_QUEUE);
        material->SetMainColor(color);
        plane->Add<MeshRenderer>(Mesh::QuadXY(1, 1), material);
    };
    addPlane("Background Outline", Color::FromBytes(64, 132, 214));
    root->FindChild(QStringLiteral("Background Outline"))->Add<SelectionMarks::Frame>();
    addPlane("Background", Color::White());
    SceneObject::Create(QStringLiteral("Text"), root)
        ->Add<TextRenderer>()
        ->SetSharedMaterial(std::make_shared<Material>(Shaders::TRANSPARENT, LETTERS_QUEUE));
    AddComponent(root, OBJECT_TYPE::TEXT);
    root->Add<BoxCollider>();
}

} // namespace

void ItemTemplates::Raise(SceneObject* picture, OBJECT_TYPE type, float turn)
{
    constexpr float RISE = 35.0f;
    const float half = ItemDrawings::SizeOf(type).y / 2 / ObjectModel::TemplateScale(type);
    const Quaternion toCamera = Quaternion::FromEuler({0, -turn, 0});
    picture->SetLocalRotation(toCamera * Quaternion::FromEuler({RISE, 0, 0}) * toCamera.Inverse());
    picture->SetLocalPosition(toCamera * Vector3(0, half * std::sin(RISE * Numbers::RADIANS),
                                                 half * (1 - std::cos(RISE * Numbers::RADIANS))));
}

void ItemTemplates::Register()
{
    for (int i = 0; i < static_cast<int>(OBJECT_TYPE::NUM_OF_ITEMS); ++i) {
        const auto type = static_cast<OBJECT_TYPE>(i);
        auto look = std::make_shared<std::optional<Look>>();
        Templates::Register(GameObjectManager::TemplateOf(type), [type, look](SceneObject* root) {
            if (type == OBJECT_TYPE::PLAYER) {
                PlayerGameObject::Build(root);
            } else if (type == OBJECT_TYPE::TEXT) {
                BuildText(root);
            } else {
                if (!*look)
                    *look = MakeLook(type);
                BuildItem(root, type, **look);
            }
            if (!root->Find<MyHighlightEffect>())
                root->Add<MyHighlightEffect>();
            root->Tag = QStringLiteral("ObjectView");
            root->SetLayerOfAll(Layers::OBJECT_VIEW);
        });
    }
}
