#include "view3d/players/PlayerTemplates.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/PoseController.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ModelRenderer.h"
#include "engine/Preferences.h"
#include "engine/Templates.h"
#include "view3d/Board3DManager.h"
#include "view3d/GroundShadow.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/players/PlayerColorSetup.h"

#include <algorithm>

namespace {

using MODEL = TeamModel::PLAYER_3D_MODEL;

struct Kind
{
    MODEL model;
    const char* path;
    const char* body; ///< the file of its model
    enum
    {
        PERSON,
        LYING, ///< a piece with its picture on top
        STANDING
    } shape = PERSON;
};

constexpr Kind KINDS[] = {
    {MODEL::ADULT_MALE, "Players/PlayerHi/PlayerHiPrefab", "man"}, // also stands in for all others
    {MODEL::ADULT_FEMALE, "Players/Female/FemalePrefab", "woman"},
    {MODEL::KID_MALE, "Players/KidMale/meninoNewPrefab", "boy"},
    {MODEL::KID_FEMALE, "Players/KidFemale/meninaPrefab", "girl"},
    {MODEL::CARTOON_LL, "Players/CartoonLL/CartoonLLPrefab", "cartoon-boy"},
    {MODEL::CARTOON_LL_GIRL, "Players/CartoonLL/CartoonLLGirlPrefab", "cartoon-girl"},
    {MODEL::SKELETON, "Players/Skeleton/SkeletonPrefab", "skeleton"},
    {MODEL::BUTTON, "Players/Botao/Botao3DPrefab", "button", Kind::LYING},
    {MODEL::ROUND_PICTURE, "Players/Botao/Botao3DPrefab", "button", Kind::LYING},
    {MODEL::TRIANGLE, "Players/Triangle/Triangle3DPrefab", "triangle", Kind::LYING},
    {MODEL::PLAYER_PICTURE, "Players/PictureCustom/Picture3DPrefab", "picture", Kind::STANDING},
    {MODEL::CUSTOM_PICTURE, "Players/PictureCustom/Picture3DPrefab", "picture", Kind::STANDING},
    {MODEL::SHIRT, "Players/Shirt3d/Shirt3DPrefab", "shirt", Kind::STANDING},
};
constexpr Kind KEEPER{MODEL::BUTTON, "Players/Botao/GKBotao3DPrefab", "button-keeper", Kind::STANDING};
constexpr Kind CLASSIC_KEEPER{MODEL::BUTTON, "Players/Botao/GKClassicoBotao3DPrefab", "button-keeper-classic",
                              Kind::STANDING};

/// Turns what is no person to whoever looks, so that its picture is seen and its number can be read.
class TurnToCamera : public Component
{
public:
    explicit TurnToCamera(float yaw) : m_Yaw(yaw) {}

protected:
    void OnCreated() override
    {
        Keep(Camera::BeforeCulling.Subscribe([this](Camera* camera) {
            if (Object()->IsActiveInScene())
                Object()->SetEuler({0, camera->RotationFacing(Object()->Position()).ToEuler().y + m_Yaw, 0});
        }));
    }

private:
    const float m_Yaw;
};

void Build(SceneObject* root, const Kind& kind)
{
    // Whoever scales players knows them by other sizes than their own: the body undoes that.
    const Vector3 scale = Board3DManager::GetDefaulModelScale(kind.model, 1.0f);
    root->SetLocalScale(scale);
    root->Tag = QStringLiteral("Followable");
    SceneObject* const place = SceneObject::Create(QStringLiteral("In Metres"), root);
    place->SetLocalScale({1 / scale.x, 1 / scale.y, 1 / scale.z});
    SceneObject* const body = SceneObject::Create(QStringLiteral("Body"), place);
    body->Add<ModelRenderer>(Model::Load(QString::fromLatin1(kind.body)), nullptr)
        ->SetSharedMaterials({GroundShadow(), std::make_shared<Material>(Shaders::LIT)});

    if (kind.shape != Kind::PERSON)
        body->Add<TurnToCamera>(kind.shape == Kind::LYING ? 0.0f : 180.0f);

    root->Add<BoxCollider>();
    root->Add<PlayerColorSetup>(QString::fromLatin1(kind.body));
    auto* const player = root->Add<Animated3DPlayer>();
    player->player3dRealModelType = kind.model;
    player->referenceCamera = SceneObject::Create(QStringLiteral("Eyes"), place);
    root->Add<PoseController>()->SetPose(0);
    auto* const manipulator = root->Add<Object3DManipulator>();
    manipulator->openBodyOrientationOnAnimation = true;
}

} // namespace

bool PlayerTemplates::HaveFiles()
{
    const auto isThere = [](const Kind& kind) { return Model::Load(QString::fromLatin1(kind.body)) != nullptr; };
    return std::ranges::all_of(KINDS, isThere) && isThere(KEEPER) && isThere(CLASSIC_KEEPER);
}

void PlayerTemplates::Register()
{
    const auto add = [](const Kind& kind) {
        Templates::Register(QString::fromLatin1(kind.path), [kind](SceneObject* root) { Build(root, kind); });
    };
    for (const Kind& kind : KINDS)
        add(kind);
    add(KEEPER);
    add(CLASSIC_KEEPER);
}

QString PlayerTemplates::GetPlayerPrefabFrom3DModelType(MODEL model, bool isGoalkeeper)
{
    if (model == MODEL::BUTTON && isGoalkeeper)
        return GetButtonKeeperPrefab(Preferences::Int(QStringLiteral("MODEL3D_GKBOTAO"), 1));
    const Kind* kind = std::ranges::find(KINDS, model, &Kind::model);
    if (kind == std::end(KINDS))
        kind = KINDS;
    return QString::fromLatin1(kind->path);
}

QString PlayerTemplates::GetButtonKeeperPrefab(int choice)
{
    if (choice != 1 && choice != 2)
        return GetPlayerPrefabFrom3DModelType(MODEL::BUTTON, false);
    return QString::fromLatin1((choice == 1 ? KEEPER : CLASSIC_KEEPER).path);
}
