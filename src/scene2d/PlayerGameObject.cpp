#include "scene2d/PlayerGameObject.h"

#include "board/BoardManager.h"
#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "engine/Collider.h"
#include "engine/SceneObject.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/GameObjectManager.h"

namespace {

constexpr float DIAMETER = 1.0f;

} // namespace

void PlayerGameObject::Build(SceneObject* root)
{
    auto* token = root->Add<PlayerGameObject>();
    token->movable = true;
    token->colorChangeable = true;
    token->scalable = false;
    token->duplicatable = false;
    token->lockable = true;
    root->Add<BoxCollider>(COLLIDER_ROUND_CENTER, COLLIDER_ROUND_SIZE);

    SceneObject* body = SceneObject::Create(QStringLiteral("Player3DPrefab"), root);
    body->SetLocalEuler({90, 180, 0});
    const auto add = [body](std::shared_ptr<Texture> texture, float size) {
        return body->Add<MeshRenderer>(BoardPictures::FaceUpQuad({size, size}), BoardPictures::MaterialFor(texture));
    };
    add(BoardPictures::DiscShadow(), DIAMETER * 1.25f);
    token->m_Disc = add(BoardPictures::Disc(), DIAMETER);
    token->m_Rim = add(BoardPictures::DiscRim(), DIAMETER);
    token->m_Number = add(nullptr, DIAMETER);
}

// ---- Looks

void PlayerGameObject::UpdatePlayerRenderers(const PlayerModel& player)
{
    if (const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock())
        currentShowingAppearance = team->m_Appearance;
}

void PlayerGameObject::UpdatePlayerVisualStyle(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!team)
        return;
    Color shirt = team->m_Color1;
    Color number = team->m_Color2;
    if (player.m_Position == 0) {
        shirt = team->m_GKColor1;
        number = team->m_GKColor2;
    } else if (player.m_Position == SportsPositions::COACH_POSITION_FOR_SPORT(BoardManager::m_CurrentSport)) {
        shirt = Color::Black();
        number = Color::White();
    }
    m_Disc->OwnMaterial()->SetMainColor(shirt);
    m_Number->OwnMaterial()->SetMainColor(number);
}

void PlayerGameObject::UpdatePlayerBib(std::optional<Color> bib)
{
    m_Rim->OwnMaterial()->SetMainColor(bib.value_or(Color::White()));
}

void PlayerGameObject::UpdatePlayerNumberTexture(std::shared_ptr<Texture> number, std::shared_ptr<Texture>,
                                                 std::optional<Vector2>)
{
    m_Number->OwnMaterial()->SetMainTexture(std::move(number));
}

void PlayerGameObject::RefreshNameTagAppearanceOnTop(bool) {}

void PlayerGameObject::TogglePlayerNameObject(bool) {}

void PlayerGameObject::RepositionObjects(const TeamModel&) {}

void PlayerGameObject::EnableFacing(bool) {}

// ---- The marker of where the body points

float PlayerGameObject::SetBodyOrientationAngle(float, float)
{
    return Numbers::NONE;
}

void PlayerGameObject::RefreshBodyAngleRotation() {}

// ---- Lights and the ball

void PlayerGameObject::SetGodFingerOutlineActive(bool active, Color color)
{
    hasGodfingerHighlight = active;
    if (active)
        lastHighlightColor = color;
}

void PlayerGameObject::ClearPossessedBall() {}

void PlayerGameObject::SetPossessedBallFromPlayerView() {}

void PlayerGameObject::UpdateBallPossessionToUserSetting() {}

// ---- Place, size and colour

void PlayerGameObject::SetObjectView(const std::shared_ptr<AnimatedObjectView>& view)
{
    ObjectGameObject::SetObjectView(view);
    hasGodfingerHighlight = false;
    lastHighlightColor = Color::White();
    hasPossessionHighlight = false;
}

void PlayerGameObject::SetPosition(float x, float y, float z)
{
    ObjectGameObject::SetPosition(x, y, z);
}

void PlayerGameObject::SetPosition(const AnimatedPlayerPlayBuffer& moment)
{
    ObjectGameObject::SetPosition(moment);
}

void PlayerGameObject::SetRotation(Vector3 eulerAngles)
{
    ObjectGameObject::SetRotation(eulerAngles);
}

void PlayerGameObject::MultiplyLocalScale(float factor)
{
    SetLocalScale(roundScale * factor);
}

void PlayerGameObject::SetLocalScale(Vector3 scale)
{
    roundScale = scale;
    Object()->SetLocalScale(scale);
}

void PlayerGameObject::RemoveFromField()
{
    ObjectGameObject::RemoveFromField();
    ClearPossessedBall();
}

void PlayerGameObject::Hide()
{
    ObjectGameObject::Hide();
    ClearPossessedBall();
}

void PlayerGameObject::OnDroppedInField() {}

void PlayerGameObject::SetBib(std::optional<Color> bib)
{
    const auto view = ViewAs<PlayerView>();
    if (!view)
        return;
    view->SetBibColor(bib);
    UpdatePlayerBib(bib);
}

void PlayerGameObject::SetColor(Color color)
{
    SetBib(color);
}

void PlayerGameObject::NullColor()
{
    SetBib(std::nullopt);
}

Color PlayerGameObject::GetCurrentColor() const
{
    const auto view = ViewAs<PlayerView>();
    return view ? view->bib.value_or(Color::Black()) : Color::Black();
}
