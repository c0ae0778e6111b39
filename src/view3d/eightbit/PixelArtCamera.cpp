/*
 * Drives a camera without perspective that looks down on the field at a fixed slant, in few rows
 * and shades. OnFrame turns fingers, wheel and keys into goals: idealYaw, pan and ppuFloat. Apply,
 * in the late frame, lets rotation and m_Middle, which are what is shown now, glide towards them,
 * keeps the view within the field and places the camera on whole pixels.
 */
#include "view3d/eightbit/PixelArtCamera.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Numbers.h"
#include "engine/PostEffect.h"
#include "engine/Screen.h"
#include "ui/DialogController.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

namespace {

constexpr float YAW_SENSITIVITY = 25.0f; ///< degrees a centimetre
constexpr float ROTATION_SPEED = 4.0f;
constexpr float PANNING_SPEED = 2.0f;
constexpr float KEY_SPEED = 0.6f; ///< heights of the window a second
constexpr float ARRIVED = 0.005f; ///< degrees or units from where it glides to: nobody sees the rest

constexpr float MAX_PPU = 16.0f; ///< a penalty area
constexpr float MARGIN = 1.5f;   ///< units round the field
constexpr float KEEPER = 2.5f;   ///< units that he and his name stand above the ground in the picture
constexpr float MENU = 0.13f;    ///< of the picture's height, which the menu covers
constexpr float AWAY = 300.0f;   ///< without perspective it makes no difference

/// How high in the picture is what lies on the ground and is one unit deep.
float Slant()
{
    // About 0.64 at 40 degrees: ten units of depth take up some 6.4 units of the picture's height.
    return std::sin(PixelArtCamera::PITCH * Numbers::RADIANS);
}

float Aspect()
{
    return float(Screen::Width()) / float(Screen::Height());
}

Vector3 HalfField()
{
    // Extents are half the size, so without a collider the field counts as 100 by 70 units.
    return Board3DManager::fieldCollider ? Board3DManager::fieldCollider->WorldBounds().extents : Vector3(50, 0, 35);
}

/// From its middle to the edges of the field that someone sees who looks that way.
Vector2 HalfField(float yaw)
{
    // With halves of 50 and 35, a yaw of 0 gives 51.5 by 36.5 and a yaw of 90 gives 36.5 by 51.5,
    // margin included.
    const float along = std::fabs(std::cos(yaw * Numbers::RADIANS));
    const float across = std::fabs(std::sin(yaw * Numbers::RADIANS));
    const Vector3 half = HalfField();
    return {half.x * along + half.z * across + MARGIN, half.z * along + half.x * across + MARGIN};
}

float Glide(float from, float to, float speed)
{
    // Covers a share of what is left: at speed 4 and 60 frames a second about 7 percent each. The
    // clamp keeps a long frame from overshooting.
    return std::fabs(to - from) < ARRIVED ? to : Numbers::Mix(from, to, Numbers::Clamp01(Clock::DeltaTime() * speed));
}

} // namespace

QSize PixelArtCamera::PictureSize()
{
    // A window 1.75 times as wide as high gives 875, which becomes 874.
    return {int(Aspect() * ROWS) / 2 * 2, ROWS};
}

void PixelArtCamera::OnCreated()
{
    auto* const camera = Object()->Find<Camera>();
    camera->Orthographic = true;
    // The camera stands AWAY from the middle, so it sees as far behind it as in front.
    camera->FarPlane = 2.0f * AWAY;
    const auto fewColors = std::make_shared<Material>(PostEffect::FEW_COLORS);
    fewColors->Set(QStringLiteral("_Steps"), float(SHADES));
    m_Picture = Object()->Add<PostEffect>();
    m_Picture->SetMaterial(fewColors);
    m_Picture->SetRows(ROWS);
}

// The largest whole scale at which the field fits beside and above the menu. Halves of 50 and 35
// at a yaw of 90 in a 16:9 window: the far goal with its keeper needs 50 * 0.64 + 2.5 = 34.6, more
// than the field's 33.1. Height allows 217.5 / 34.6 = 6.3 and width 12.2, so the result is 6.
float PixelArtCamera::DefaultPPU() const
{
    constexpr float HALF = float(ROWS) / 2.0f;
    const Vector2 field = HalfField(idealYaw);
    const float farGoal = HalfField().x * std::fabs(std::sin(idealYaw * Numbers::RADIANS));
    const float height = std::max(field.y * Slant(), farGoal * Slant() + KEEPER);
    return std::clamp(std::floor(std::min(HALF * Aspect() / field.x, HALF * (1.0f - MENU) / height)), 1.0f, MAX_PPU);
}

int PixelArtCamera::PixelsPerUnit() const
{
    // The fraction stays in ppuFloat, so that a slow pinch adds up although the picture changes in
    // whole steps.
    return Numbers::Round(ppuFloat);
}

void PixelArtCamera::SetAngle(float angle)
{
    idealYaw = rotation = angle;
    Apply();
}

void PixelArtCamera::ResetPPU()
{
    ppuFloat = DefaultPPU();
    Apply();
}

void PixelArtCamera::SetNewTarget(SceneObject* newTarget, bool /*resetPanning*/, SceneObject* /*referenceCamera*/,
                                  bool /*ignoreCamera*/)
{
    target = newTarget ? newTarget : defaultTarget.Get();
    // Base already goes by the new target here, so the order of these two lines matters.
    pan = target == defaultTarget ? m_Middle - Base() : Vector3(); // let go of someone, the view stays where it is
}

void PixelArtCamera::SingleTap()
{
    // Makes what is shown now the goal, which stops all gliding.
    idealYaw = rotation;
    pan = m_Middle - Base();
}

// ---- Hands

void PixelArtCamera::OnFrame()
{
    gestures.Read();
    // Set anew in each frame, before Zoom and ReadArrowKeys may set it to true.
    m_IsHeld = gestures.Fingers() == 2;
    if (gestures.Fingers() == 1)
        Turn(gestures.Movement().x);
    if (m_IsHeld) {
        Pan(gestures.Movement());
        Zoom(gestures.Spread(), gestures.Position());
        // Fingers seldom lift together; without the pause the last one would turn the view.
        nextDragTime = Clock::Time() + PAUSE_AFTER_PINCH;
    }
    if (gestures.Wheel() != 0.0f)
        Zoom(std::pow(ZOOM_PER_STEP, gestures.Wheel()), Input::MousePosition());
    ReadArrowKeys();
}

void PixelArtCamera::Turn(float movement)
{
    // Goes by centimetres, not pixels: 160 pixels at 160 dpi are 2.54 cm and turn it by 63.5
    // degrees.
    if (Clock::Time() >= nextDragTime)
        idealYaw += movement * 2.54f / Screen::Dpi() * YAW_SENSITIVITY;
}

void PixelArtCamera::Pan(Vector2 movement)
{
    // With 10 pixels a unit and a window 1000 high, one pixel of the screen is 0.05 units. Upwards
    // it is more, as the slant shortens depth.
    const float units = float(ROWS) / float(PixelsPerUnit()) / float(Screen::Height());
    pan -= Quaternion::FromEuler({0, rotation, 0}) * Vector3(movement.x, 0, movement.y / Slant()) * units;
}

void PixelArtCamera::Zoom(float factor, Vector2 place)
{
    const Vector2 middle{float(Screen::Width()) / 2.0f, float(Screen::Height()) * (1.0f + MENU) / 2.0f};
    // Brings the place to the middle at the old scale and back at the new one, so the scale must
    // change between the two calls.
    Pan(middle - place);
    ppuFloat = std::clamp(ppuFloat * factor, DefaultPPU(), MAX_PPU);
    Pan(place - middle);
    m_IsHeld = true;
}

void PixelArtCamera::ReadArrowKeys()
{
    if (gestures.Pause || DialogController::IsDialogOpenAndBlocking())
        return;
    const auto pressed = [](Qt::Key more, Qt::Key less) {
        return float(Input::IsKeyHeld(more)) - float(Input::IsKeyHeld(less));
    };
    const Vector2 way{pressed(Qt::Key_Right, Qt::Key_Left), pressed(Qt::Key_Up, Qt::Key_Down)};
    if (way == Vector2())
        return;
    m_IsHeld = true;
    // Pan moves the ground, so the view goes the other way.
    Pan(-way * (KEY_SPEED * float(Screen::Height()) * Clock::DeltaTime()));
}

// ---- The camera's place

Vector3 PixelArtCamera::Base() const
{
    const Vector3 place = target ? target->Position() : Vector3();
    return {place.x, 0, place.z};
}

Vector3 PixelArtCamera::WithinField(Vector3 middle) const
{
    // Limits the middle along the axes of the view, counted from the origin, where the field has
    // to be centred. At 16 pixels a unit in a 16:9 window half the width is 27.8, so of 51.5 units
    // 23.7 are left to either side. Where the picture is larger than the field, the limit is 0.
    const float halfHeight = float(ROWS) / float(PixelsPerUnit()) / 2.0f;
    const Vector2 field = HalfField(rotation);
    const float x = std::max(0.0f, field.x - halfHeight * Aspect());
    const float z = std::max(0.0f, field.y - halfHeight * (1.0f - MENU) / Slant());
    const Quaternion turned = Quaternion::FromEuler({0, rotation, 0});
    const Vector3 seen = turned.Inverse() * middle;
    return turned * Vector3(std::clamp(seen.x, -x, x), 0, std::clamp(seen.z, -z, z));
}

void PixelArtCamera::Apply()
{
    rotation = Glide(rotation, idealYaw, ROTATION_SPEED);
    const Vector3 goal = WithinField(Base() + pan);
    // Drops what went beyond the edge; otherwise a drag back would first have to make up for it.
    pan = goal - Base();
    const float speed = m_IsHeld ? Numbers::NONE : PANNING_SPEED;
    m_Middle = {Glide(m_Middle.x, goal.x, speed), 0, Glide(m_Middle.z, goal.z, speed)};

    auto* const camera = Object()->Find<Camera>();
    camera->HalfHeight = float(ROWS) / float(PixelsPerUnit()) / 2.0f;
    Object()->SetEuler({PITCH, rotation, 0});
    // In steps of whole pixels, so that lines do not flicker while it moves.
    const float pixel =
        2.0f * camera->HalfHeight * float(m_Picture->PixelSize(Screen::Height())) / float(Screen::Height());
    // Rounding happens along the camera's own axes. Lowering it by the menu's share lifts the
    // middle into the part that stays visible.
    const Vector3 seen = Object()->Rotation().Inverse() * m_Middle;
    Object()->SetPosition(Object()->Rotation() *
                          Vector3(pixel * std::round(seen.x / pixel),
                                  pixel * std::round((seen.y - camera->HalfHeight * MENU) / pixel), seen.z - AWAY));
}
