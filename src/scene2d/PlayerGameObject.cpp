/*
 * Builds the scene object of a player and keeps its token, name tag, direction marker, light and
 * held ball in step with the player's model and view. UpdatePlayerRenderers sets shape and
 * picture, UpdatePlayerVisualStyle the colours, and each leaves the other's part of the look
 * alone. Much depends on the appearance now shown and on whether the marker is active, so these
 * are set before the refreshes that read them. Possession exists twice: as the ball held in the
 * scene and as an id stored in the view or in an animation frame, and several methods drop the
 * first while keeping the second.
 */
#include "scene2d/PlayerGameObject.h"

#include "board/BoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/CameraFacing.h"
#include "engine/Clock.h"
#include "engine/Collider.h"
#include "scene2d/AnimatedPlayerPlayBuffer.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/MyHighlightEffect.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "scene2d/tokens/NameTagRenderer.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "scene2d/tokens/TokenRenderer.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

namespace {

using APPEARANCE = TeamModel::APPEARANCE;

// Upright shapes are shown at this part of the size that round ones have.
constexpr float UPRIGHT_SCALE = 0.8f;
constexpr float TAG_TOP = 0.42f; ///< upper edge of the name tag, from the height given for it
constexpr float TAG_Y = -0.17f;  ///< its middle from there: tags hang down, and cover no number in tilted views

bool IsUpright(APPEARANCE appearance)
{
    return TokenDrawings::IsUpright(TeamModel::GroupOf(appearance));
}

void Light(MeshRenderer& renderer, TeamModel::APPEARANCE_GROUP shape, Color color)
{
    static std::map<TeamModel::APPEARANCE_GROUP, std::weak_ptr<Texture>> known;
    // The texture of a shape is shared as long as some material still holds it, and is drawn again
    // once the last one has let go. The material is new on each call, so two players with the same
    // shape can be lit in different colours.
    std::shared_ptr<Texture> texture = known[shape].lock();
    if (!texture)
        known[shape] = texture = std::make_shared<PictureTexture>(TokenDrawings::DrawLight(shape));
    const auto material = std::make_shared<Material>(Shaders::UNLIT);
    material->SetMainTexture(texture);
    material->SetMainColor(color);
    renderer.SetSharedMaterial(material);
    renderer.SetMesh(BoardPictures::QuadOver(TokenDrawings::WithMargin(TokenDrawings::AreaOf(shape))));
}

std::shared_ptr<Mesh> MarkerMesh(Color jersey, Color skin)
{
    auto mesh = std::make_shared<Mesh>();
    for (const TokenDrawings::MarkerPart& part : TokenDrawings::Marker(jersey, skin)) {
        // Each part is a triangle with two corners at its start and the tip at its end. Indices
        // count from the points already there: the second part starts at 3 and uses 3, 4 and 5.
        // Points are not shared, so each part keeps a flat colour.
        const int first = int(mesh->Points.size());
        mesh->Points.insert(mesh->Points.end(),
                            {{part.from, -part.halfHeight}, {part.from, part.halfHeight}, {part.to, 0}});
        mesh->Colors.insert(mesh->Colors.end(), 3, part.color);
        mesh->Indices.insert(mesh->Indices.end(), {first, first + 1, first + 2});
    }
    return mesh;
}

} // namespace

PlayerGameObject* PlayerGameObject::Of(const PlayerView& view)
{
    return view.m_AssociatedGameObject ? view.m_AssociatedGameObject->FindBelow<PlayerGameObject>(true) : nullptr;
}

void PlayerGameObject::Build(SceneObject* root)
{
    // The collider starts with the round measures; FitToCamera replaces them once the appearance
    // is known.
    auto* token = root->Add<PlayerGameObject>();
    token->movable = true;
    token->colorChangeable = true;
    token->scalable = false;
    token->duplicatable = false;
    token->lockable = true;
    root->Add<BoxCollider>(COLLIDER_ROUND_CENTER, COLLIDER_ROUND_SIZE);

    // What is created first lies below.
    SceneObject* body = SceneObject::Create(QStringLiteral("Token"), root);
    token->m_TokenFacing = body->Add<CameraFacing>();
    token->m_Light = SceneObject::Create(QStringLiteral("Light"), body)->Add<MeshRenderer>();
    SceneObject* marker = SceneObject::Create(QStringLiteral("Orientation"), root);
    token->m_Marker = marker->Add<MeshRenderer>(nullptr, std::make_shared<Material>(Shaders::UNLIT));
    // Off until a view asks for the body's direction. The number and the name tag read this state,
    // so it has to be definite from the start.
    marker->SetActive(false);
    token->m_Token = body->Add<TokenRenderer>();
    token->m_Badges = SceneObject::Create(QStringLiteral("Badges"), body)->Add<PlayerObjectBadges>();

    SceneObject* nameParent = SceneObject::Create(QStringLiteral("Name"), root);
    token->m_NameParent = nameParent->Add<CameraFacing>();
    SceneObject* tag = SceneObject::Create(QStringLiteral("Tag"), nameParent);
    tag->SetLocalPosition({0, TAG_Y, 0});
    token->m_NameTag = tag->Add<NameTagRenderer>();
    auto* highlight = root->Add<MyHighlightEffect>();
    highlight->targetRenderers = {token->m_Token.Get(), token->m_NameTag.Get()};
    highlight->topRenderer = token->m_Badges.Get();
    highlight->highlightColor.a = 0.15f; // the rim is enough; jerseys keep their colours
}

// ---- Looks

bool PlayerGameObject::HasGoalkeeperLook(const PlayerModel& player)
{
    return SportsPositions::IsGoalkeeper(player.m_Position) && UserSettings::useDifferentAppearenceForGoalkeeper;
}

Color PlayerGameObject::SkinColor(const PlayerModel& player)
{
    switch (static_cast<PlayerModel::SkinTones>(player.m_SkinTone)) {
    case PlayerModel::SkinTones::DARK:
        return Color::FromBytes(113, 70, 53);
    case PlayerModel::SkinTones::MEDIUM:
        return Color::FromBytes(201, 147, 121);
    default:
        return Color::FromBytes(232, 200, 179);
    }
}

TokenLook PlayerGameObject::LookOf(const PlayerModel& player)
{
    TokenLook look;
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    // The team is held weakly. Once it is gone, a default look is all that can be given.
    if (!team)
        return look;
    look.shape = TeamModel::GroupOf(team->m_Appearance);
    if (TeamModel::IsCustomAppearance(team->m_Appearance))
        look.picture = HasGoalkeeperLook(player) ? team->m_TeamCustomAppearancePlayerTextureGK()
                                                 : team->m_TeamCustomAppearancePlayerTexture();
    else if (TeamModel::IsPhotoAppearance(team->m_Appearance) ||
             TeamModel::IsRoundPictureAppearance(team->m_Appearance))
        look.picture = player.m_Photo;
    look.color1 = team->m_Color1;
    look.color2 = team->m_Color2;
    look.color3 = team->m_Color3;
    look.jersey = team->m_JerseyStyle;
    // The goalkeeper look is asked for first, so the coach's black and white applies just to
    // players without it. The coach keeps the team's jersey style.
    if (HasGoalkeeperLook(player)) {
        look.color1 = team->m_GKColor1;
        look.color2 = team->m_GKColor2;
        look.color3 = team->m_GKColor3;
        look.jersey = team->m_GKJerseyStyle;
    } else if (player.m_Position == SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport)) {
        look.color1 = look.color3 = Color::Black();
        look.color2 = Color::White();
    }
    look.bib = player.bib;
    return look;
}

void PlayerGameObject::UpdatePlayerRenderers(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!team)
        return;
    // The new appearance must be stored first, because SetLocalScale reads it to decide on the
    // upright factor. The scale is set again just when the token changes between round and
    // upright, from the unreduced scale in m_RoundScale.
    if (const APPEARANCE previous = std::exchange(currentShowingAppearance, team->m_Appearance);
        IsUpright(previous) != IsUpright(currentShowingAppearance))
        SetLocalScale(m_RoundScale);
    // Starts from the look the token has, so that its colours and the bib survive a change of
    // shape or picture.
    TokenLook look = m_Token->Look();
    const TokenLook worn = LookOf(player);
    look.shape = worn.shape;
    look.picture = worn.picture;
    m_Token->SetLook(look);
    m_Badges->SetShape(look.shape);
    m_Token->Object()->SetLocalPosition({0, TokenDrawings::FootOf(look.shape), 0});
    RefreshNumberVisibility();

    // Hidden tokens stay so: they are asked again when they are shown.
    m_Token->SetEnabled(GameObjectManager::IsGameObjectVisible(Object()));
    TogglePlayerNameObject(team->CanShowPlayerName() || team->CanShowPlayerNumberOnTag());
    UpdateFacing();
    // The light is shown just with an enabled token, so this has to follow the SetEnabled above.
    // The marker comes last, as it decides anew on the number and the name tag.
    RefreshHighlightVisibility();
    RefreshBodyAngleVisibility();
}

void PlayerGameObject::UpdatePlayerVisualStyle(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!team)
        return;
    TokenLook look = LookOf(player);
    // Shape and picture are left to UpdatePlayerRenderers. The bib stays as worn now, since a
    // board may have given the player another one than the model holds.
    look.shape = m_Token->Look().shape;
    look.picture = m_Token->Look().picture;
    look.bib = m_Token->Look().bib;
    const Color outline = GameObjectManager::GetOutterColor(look.color2);
    m_Token->SetLook(look);
    TokenNumber number = m_Token->Number();
    number.color = look.color2;
    number.outlineColor = outline;
    m_Token->SetNumber(number);

    const bool isInverted = JerseyStyles::HasInvertedBorder(team->m_JerseyStyle);
    // An inverted border swaps the first two colours of the tag, so it matches the jersey.
    m_NameTag->SetLook({isInverted ? look.color1 : look.color3, isInverted ? look.color3 : look.color1, look.color2,
                        outline, !team->appearanceHideNameTagBG});
    m_NameTag->SetOnTop(UserSettings::m_NameTagOnTop);
    m_Marker->SetMesh(MarkerMesh(look.color3, SkinColor(player)));
}

void PlayerGameObject::UpdatePlayerBib(std::optional<Color> bib)
{
    TokenLook look = m_Token->Look();
    look.bib = bib;
    m_Token->SetLook(look);
}

void PlayerGameObject::UpdatePlayerNumberTexture(const QString& text, Vector2 offset)
{
    TokenNumber number = m_Token->Number();
    number.text = text;
    number.offset = offset;
    m_Token->SetNumber(number);
}

void PlayerGameObject::RefreshNumberVisibility()
{
    // Photos have it on the name tag, unless the marker of the body takes its place.
    const bool isPhoto = TeamModel::IsPhotoAppearance(currentShowingAppearance) ||
                         TeamModel::IsRoundPictureAppearance(currentShowingAppearance);
    TokenNumber number = m_Token->Number();
    // A photo shows its number on the token just while the marker is active, for then the name tag
    // is hidden. Other appearances follow the rule of their kind alone.
    number.isShown = TeamModel::IsAppearanceWithNumberTexture(currentShowingAppearance) &&
                     (!isPhoto || m_Marker->Object()->IsActive());
    m_Token->SetNumber(number);
}

void PlayerGameObject::UpdatePlayerNameTexture(std::shared_ptr<PictureTexture> name)
{
    m_NameTag->SetName(std::move(name));
}

std::shared_ptr<PictureTexture> PlayerGameObject::GetPlayerNameTexture() const
{
    return m_NameTag->Name();
}

void PlayerGameObject::RefreshNameTagAppearanceOnTop(bool onTop)
{
    m_NameTag->SetOnTop(onTop);
}

// The argument is a wish: the tag also stays off while the object is hidden or the marker is
// active. ShowMarker can therefore ask for true each time and leave the decision to this method.
void PlayerGameObject::TogglePlayerNameObject(bool shown)
{
    // Below a round token is no room for both the name and the marker of the body.
    m_NameTag->SetEnabled(shown && GameObjectManager::IsGameObjectVisible(Object()) && !m_Marker->Object()->IsActive());
}

void PlayerGameObject::RepositionObjects(const TeamModel& team)
{
    const bool isUpright = IsUpright(team.m_Appearance);
    Vector3 place = m_NameParent->Object()->LocalPosition();
    place.y = TAG_TOP + (isUpright ? NAME_TAG_PICTURE_Y : NAME_TAG_REGULAR_Y);
    m_NameParent->Object()->SetLocalPosition(place);
    // Undoes the smaller scale of upright tokens for the tag below them: 0.8 * 1.25 = 1.
    m_NameParent->Object()->SetLocalScale(Vector3(1, 1, 1) * (isUpright ? 1 / UPRIGHT_SCALE : 1.0f)); // equal letters
    FitToCamera();
}

void PlayerGameObject::FitToCamera()
{
    const bool isUpright = IsUpright(currentShowingAppearance);
    auto* box = Object()->Find<BoxCollider>();
    // Size and centre are set back on each call, because the tilted case below changes both and
    // would otherwise build on its own last result.
    box->Size = isUpright ? COLLIDER_PICTURE_SIZE : COLLIDER_ROUND_SIZE;
    box->Center = isUpright ? COLLIDER_PICTURE_CENTER : COLLIDER_ROUND_CENTER;
    const Camera* camera = Camera::Main();
    // The camera's up direction as seen from the object: y tells how far the view looks straight
    // down on the board, z how far it is tilted.
    const Vector3 up = camera ? Object()->Rotation().Inverse() * camera->Object()->Up() : Vector3(0, 1, 0);
    TokenNumber number = m_Token->Number();
    // Numbers on round tokens are stretched against the foreshortening of a tilted view. With up.y
    // = 0.8 the factor is 1.25; below 0.625 it stays at 1.6, so that digits do not grow without
    // end.
    number.stretch = isUpright ? 1.0f : std::clamp(1 / up.y, 1.0f, 1.6f);
    m_Token->SetNumber(number);
    if (!isUpright || up.z > -0.01f)
        return;
    // In tilted views the shape rises from its foot towards the camera. A box that has it as its diagonal covers the
    // same place in the window.
    const float foot = box->Center.y - box->Size.y / 2;
    // With a length of 2 and up = (0, 0.6, -0.8) the box becomes 1.2 high and 1.6 deep, and its
    // diagonal is 2 again. The foot stays in place, and the centre moves by half the depth, so the
    // box grows from there towards negative z.
    const float length = TokenDrawings::AreaOf(m_Token->Look().shape).height;
    box->Size.y = length * up.y;
    box->Size.z = length * -up.z;
    box->Center.y = foot + box->Size.y / 2;
    box->Center.z -= box->Size.z / 2;
}

void PlayerGameObject::EnableFacing(bool enable)
{
    m_FacingEnabled = enable;
    UpdateFacing();
}

void PlayerGameObject::UpdateFacing()
{
    // Round tokens lie flat on the board and do not turn to the camera, but their name tags do.
    m_TokenFacing->Activate(m_FacingEnabled && IsUpright(currentShowingAppearance));
    m_NameParent->Activate(m_FacingEnabled);
}

// ---- The marker of where the body points

float PlayerGameObject::SetBodyOrientationAngle(float angle, float previousAngle)
{
    // The angle returned is the one shown now, which may still be on its way to the one asked for;
    // passing it back as the previous angle continues the turn. NONE means that no direction is
    // shown.
    const auto view = m_CurrentObjectView.lock();
    if (angle == Numbers::NONE || !view || !view->m_ShowPlayerBodyOrientation)
        return Numbers::NONE;
    if (angle < 0)
        angle += 360;
    if (previousAngle != Numbers::NONE && previousAngle != angle) {
        // Turns the shorter way round. From 350 to 10 the start becomes -10, a way of 20 degrees
        // and not 340; from 10 to 350 the target becomes -10. A result may thus be negative, which
        // the same test handles on the next call.
        if (angle < previousAngle && previousAngle - angle > 180)
            previousAngle -= 360;
        if (angle > previousAngle && angle - previousAngle > 180)
            angle -= 360;
        // Dividing by the way left makes the speed even: at 100 degrees a second, a frame of 0.01
        // seconds covers 1 degree, whether 20 or 90 are left.
        angle =
            Numbers::Mix(previousAngle, angle, Clock::DeltaTime() * ROTATION_SPEED / std::fabs(angle - previousAngle));
    }
    m_Marker->Object()->SetEuler({0, 0, -angle});
    ShowBodyAngleRotation();
    return angle;
}

void PlayerGameObject::ShowBodyAngleRotation()
{
    // Just round appearances have the marker; for others this switches it off even if the view
    // asks for a direction.
    ShowMarker(TeamModel::IsRoundAppearance(currentShowingAppearance));
}

void PlayerGameObject::RemoveBodyAngleRotation()
{
    ShowMarker(false);
}

void PlayerGameObject::ShowMarker(bool shown)
{
    // The marker's state has to change first, since both the number and the name tag are decided
    // from it.
    m_Marker->Object()->SetActive(shown);
    RefreshNumberVisibility();
    if (TeamModel::IsAppearanceWithNameTag(currentShowingAppearance))
        TogglePlayerNameObject(true);
}

void PlayerGameObject::RefreshBodyAngleVisibility()
{
    const auto view = ViewAs<PlayerView>();
    if (!view)
        return;
    if (view->m_ShowPlayerBodyOrientation)
        ShowBodyAngleRotation();
    else
        RemoveBodyAngleRotation();
}

void PlayerGameObject::RefreshBodyAngleRotation()
{
    if (const auto view = ViewAs<PlayerView>())
        view->RefreshCurrentBodyOrientation(false);
}

// ---- The light round the token

void PlayerGameObject::SetPossessionOutlineActive(bool active)
{
    m_HasPossessionHighlight = active;
    RefreshHighlightVisibility();
    // The held ball is lit and darkened together with its holder.
    if (possessedBall)
        possessedBall->SetOutlineActive(active);
}

void PlayerGameObject::SetGodFingerOutlineActive(bool active, Color color)
{
    m_HasGodfingerHighlight = active;
    if (active)
        m_LastHighlightColor = color;
    RefreshHighlightVisibility();
}

void PlayerGameObject::RefreshHighlightVisibility()
{
    // Both reasons for the light are kept apart, so that ending one does not put out the other. If
    // both hold, the given colour wins over the white of possession.
    const bool isLit = (m_HasPossessionHighlight || m_HasGodfingerHighlight) && m_Token->IsEnabled();
    m_Light->SetEnabled(isLit);
    if (isLit)
        Light(*m_Light, m_Token->Look().shape, m_HasGodfingerHighlight ? m_LastHighlightColor : Color::White());
}

// ---- The ball that the player holds

void PlayerGameObject::WithoutBall(const std::function<void()>& change)
{
    // Turning and scaling the player go through here, so that a held ball can be kept out of the
    // change.
    possessedBall ? possessedBall->Apart(change) : change();
}

void PlayerGameObject::ReleaseBall()
{
    // The field is emptied before the ball is told, so anything it calls back finds no ball held.
    // The stored id is kept: a later refresh can find the ball again.
    if (BallGameObject* ball = std::exchange(possessedBall, {}))
        ball->ClearPossessingPlayer();
    SetPossessionOutlineActive(false);
}

void PlayerGameObject::SetPossessedBall(BallGameObject* ball)
{
    if (ball != possessedBall.Get()) {
        // What the board remembers yields to the user alone, not to a refresh.
        const QUuid stored = GetPossessedBallGuid();
        // If the board remembers ball A and a refresh offers ball B, nothing changes. With a
        // button held or a finger down, B replaces A and its id is stored.
        if (!IsUserInputPresent() && !stored.isNull() && stored != ball->GetGuid())
            return;
        // The old ball goes first, because clearing it also wipes the stored id, which is written
        // for the new ball below.
        if (possessedBall)
            ClearPossessedBall();
        possessedBall = ball;
        ball->SetPossessingPlayer(this);
        SetPossessedBallGuid(ball->GetGuid());
    }
    SetPossessionOutlineActive(true);
}

void PlayerGameObject::ClearPossessedBall()
{
    // Unlike ReleaseBall alone, this also forgets the ball on the board, so no refresh brings it
    // back.
    ReleaseBall();
    SetPossessedBallGuid({});
}

QUuid PlayerGameObject::GetPossessedBallGuid() const
{
    const auto view = ViewAs<PlayerView>();
    if (!view)
        return {};
    // The id belongs to the view itself while no animation is current or the view has no frames,
    // otherwise to the current frame. SetPossessedBallGuid makes the same choice, and the two must
    // agree.
    if (CurrentAnimation::m_CurrentAnimatedBoardView.expired() || view->m_FrameList.empty())
        return view->possessedBallId;
    const int frame = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    return frame >= 0 && frame < int(view->m_FrameList.size()) ? view->m_FrameList[size_t(frame)]->m_PossessedBallId
                                                               : QUuid();
}

void PlayerGameObject::SetPossessedBallGuid(const QUuid& ball)
{
    const auto view = ViewAs<PlayerView>();
    if (!view)
        return;
    if (CurrentAnimation::m_CurrentAnimatedBoardView.expired() || view->m_FrameList.empty())
        view->possessedBallId = ball;
    else
        SetPossessedBallGuidOnFrame(CurrentAnimation::GetCurrentAnimatedBoardFrame(), ball);
}

void PlayerGameObject::SetPossessedBallGuidOnFrame(int frame, const QUuid& ball)
{
    const auto view = ViewAs<PlayerView>();
    // A frame outside the list is ignored, as the current frame need not exist for this player.
    if (view && frame >= 0 && frame < int(view->m_FrameList.size()))
        view->m_FrameList[size_t(frame)]->m_PossessedBallId = ball;
}

BallGameObject* PlayerGameObject::FindBallWithGuid(const QUuid& id)
{
    if (id.isNull() || !OpenProject::m_CurrentBoardView)
        return nullptr;
    for (const auto& item : OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList)
        if (item->m_InField && item->m_ObjectModel->m_UniqueId == id)
            return dynamic_cast<BallGameObject*>(ObjectGameObject::Of(*item));
    return nullptr;
}

void PlayerGameObject::SetPossessedBallFromPlayerView()
{
    const QUuid stored = GetPossessedBallGuid();
    // With the setting off the ball is released but its id stays stored, so switching the setting
    // on again can restore possession.
    BallGameObject* ball = UserSettings::defineBallPossession ? FindBallWithGuid(stored) : nullptr;
    if (ball)
        SetPossessedBall(ball);
    else
        ReleaseBall();
}

void PlayerGameObject::UpdateBallPossessionToUserSetting()
{
    if (OpenProject::IsCurrentBoardAnimated())
        SetPossessedBallFromPlayerView();
}

// ---- Place and size

void PlayerGameObject::SetObjectView(const std::shared_ptr<AnimatedObjectView>& view)
{
    // Just the scene's link is cut; clearing the stored id here would make the old board forget
    // its ball.
    ReleaseBall(); // it belongs to the board shown before
    ObjectGameObject::SetObjectView(view);
    m_HasGodfingerHighlight = false;
    m_LastHighlightColor = Color::White();
    m_HasPossessionHighlight = false;
    // Both flags are reset before this, so a light from the former view goes out.
    RefreshHighlightVisibility();
    RefreshBodyAngleVisibility();
}

void PlayerGameObject::SetPosition(float x, float y, float z)
{
    ObjectGameObject::SetPosition(x, y, z);
    // A held ball takes the player's layer, and its place is set anew from where its scene object
    // is after the move.
    if (possessedBall) {
        possessedBall->Object()->SetLayerOfAll(Object()->Layer);
        possessedBall->SetPositionAndSkipPlayerCheck(possessedBall->Object()->Position());
    }
}

void PlayerGameObject::SetPosition(const AnimatedPlayerPlayBuffer& moment)
{
    ObjectGameObject::SetPosition(moment);
    // Playback shows no light of possession. The ball is still held, as just the flag is reset.
    SetPossessionOutlineActive(false);
}

/// So that he is read. Where he faces stays.
void PlayerGameObject::SetRotation(Vector3 eulerAngles)
{
    // The marker hangs below the object and would turn with it, so its rotation is saved before
    // and put back after.
    const Quaternion facing = m_Marker->Object()->Rotation();
    WithoutBall([&] { ObjectGameObject::SetRotation(eulerAngles); });
    m_Marker->Object()->SetRotation(facing);
}

void PlayerGameObject::MultiplyLocalScale(float factor)
{
    // Multiplies the scale kept for round tokens, not the one shown. With a kept scale of 1 and a
    // factor of 2, an upright token gets 2 * 0.8 = 1.6; starting from the shown 0.8 would apply
    // the reduction twice and give 1.28.
    SetLocalScale(m_RoundScale * factor);
}

void PlayerGameObject::SetLocalScale(Vector3 scale)
{
    m_RoundScale = scale;
    WithoutBall([&] { Object()->SetLocalScale(IsUpright(currentShowingAppearance) ? scale * UPRIGHT_SCALE : scale); });
}

void PlayerGameObject::RemoveFromField()
{
    // Remembered here because clearing possession empties the field, while the ball must go back
    // after it has been released.
    BallGameObject* ball = possessedBall;
    ClearPossessedBall();
    if (ball)
        ball->ReturnToKeyFrame(); // he may have carried it off
    ObjectGameObject::RemoveFromField();
}

void PlayerGameObject::Hide()
{
    ObjectGameObject::Hide();
    // The id stays stored, so a player who is shown again can get the ball back through a refresh.
    ReleaseBall();
}

void PlayerGameObject::OnDroppedInField()
{
    // Without a held ball, the stored id may still name one on the field; that ball is told to
    // forget its lost holder.
    if (possessedBall)
        possessedBall->OnDroppedInFieldByPlayer();
    else if (BallGameObject* ball = FindBallWithGuid(GetPossessedBallGuid()))
        ball->ForgetLostHolder();
}

// ---- The bib on this board

void PlayerGameObject::SetBib(std::optional<Color> bib)
{
    const auto view = ViewAs<PlayerView>();
    if (!view)
        return;
    // The bib goes to the view, not to the player's model, so it holds for this board; the token
    // is updated at once to match.
    view->SetBibColor(bib);
    UpdatePlayerBib(bib);
}

void PlayerGameObject::SetColor(Color color)
{
    // A player's jersey colours come from the team, so choosing a colour for him means giving him
    // a bib.
    SetBib(color);
}

void PlayerGameObject::NullColor()
{
    SetBib(std::nullopt);
}

Color PlayerGameObject::GetCurrentColor() const
{
    const auto view = ViewAs<PlayerView>();
    // Black stands both for a player without a bib and for a missing view, so the result does not
    // tell whether a bib is worn.
    return view ? view->WornBib().value_or(Color::Black()) : Color::Black();
}
