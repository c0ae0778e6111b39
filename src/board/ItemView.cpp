/*
 * Gives items on a board their size, rotation, colour and custom picture. Rotation is held both as
 * an angle and as a step of 45 degrees counted from the kind's rest angle: SetRotation() derives
 * the angle from the step, TurnTo() and Mirror() the step from the angle. Size is a whole step
 * from which the multiplier is computed. Colour and size changes are stored first and then
 * announced through static events that carry the item.
 */
#include "board/ItemView.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Material.h"
#include "engine/Numbers.h"
#include "engine/Picture.h"

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

namespace {

float ToOneDecimal(float value)
{
    return static_cast<float>(std::nearbyint(double(value) * 10.0) /
                              10.0); // 16.5 in single precision is not quite 16.5
}

} // namespace

// ---- The user's own picture

void ItemView::CustomProperties::SetTexture(std::shared_ptr<Picture> texture)
{
    itemTexture = std::move(texture);
    if (!itemTexture)
        return;
    const float width = itemTexture->Width();
    const float height = itemTexture->Height();
    // The shorter side counts as 1: 400 by 200 pixels give {2, 1}, 200 by 400 give {1, 2}.
    scale = width > height ? Vector2{width / height, 1.0f} : Vector2{1.0f, height / width};
}

std::shared_ptr<Picture> ItemView::CustomProperties::GetItemTexture()
{
    // Decoding waits until the picture is first asked for. If none comes of the bytes, the next
    // call tries again.
    if (!itemTexture && !itemTextureBytes.isEmpty())
        SetTexture(Picture::FromFileBytes(itemTextureBytes));
    return itemTexture;
}

std::shared_ptr<Sprite> ItemView::CustomProperties::GetItemSprite()
{
    const std::shared_ptr<Picture> picture = GetItemTexture();
    if (!picture)
        return nullptr;
    return std::make_shared<Sprite>(
        Sprite{picture, {0, 0, float(picture->Width()), float(picture->Height())}, {0.5f, 0.5f}, 100.0f, itemName});
}

// ---- The item

ItemView::ItemView(std::shared_ptr<ObjectModel> model, bool animated) : AnimatedObjectView(std::move(model), animated)
{
    m_Angle = ObjectModel::RestAngle(m_ObjectType());
}

Vector3 ItemView::GetLocalScaleWithPlayerScale() const
{
    Vector3 scale = ObjectView::GetLocalScaleWithPlayerScale() * GetSizeMultiplier(true);
    // A scale of -1 means that no picture has set it yet. The picture's height goes to z, not y.
    if (customProp && customProp->scale.x > 0.0f) {
        scale.x *= customProp->scale.x;
        scale.z *= customProp->scale.y;
    }
    return scale;
}

void ItemView::SetRotation(int steps)
{
    m_Rotation = steps;
    SetAngleFromRotation();
}

void ItemView::SetAngleFromRotation()
{
    m_Angle = ObjectModel::RestAngle(m_ObjectType()) + ROTATION_ANGLE * m_Rotation;
    SetAngleOfAllFrames(m_Angle);
}

void ItemView::SetRotationFromAngle()
{
    // The mask brings negative steps into 0 to 7: with a rest angle of 90, an angle of 45 gives
    // -1, which becomes 7.
    m_Rotation = Numbers::Round((m_Angle - ObjectModel::RestAngle(m_ObjectType())) / ROTATION_ANGLE) & 7;
}

void ItemView::TurnTo(float angle)
{
    AnimatedObjectView::TurnTo(angle);
    SetRotationFromAngle();
}

void ItemView::SetRotationFromCameraIndex()
{
    if (m_ObjectModel->RotatesWithCamera)
        SetRotation(OpenProject::m_CurrentBoardView->m_Camera.GetRotationAngle());
}

Vector3 ItemView::GetRotationVector() const
{
    if (!m_ObjectModel->RotatesWithCamera)
        return {};
    // The scene object already has the camera's steps, so only the difference is left: step 1
    // under camera step 6 gives -5, then 3, so 135 degrees.
    const int steps = m_Rotation - OpenProject::m_CurrentBoardView->m_Camera.GetRotationAngle();
    return {0, float(ROTATION_ANGLE * (steps < 0 ? steps + 8 : steps)), 0};
}

void ItemView::Mirror(bool vertically)
{
    AnimatedObjectView::Mirror(vertically);
    // Kinds without a mirror axis keep their angle, so their step still fits.
    if (ObjectModel::symmetryAngle(m_ObjectType()) != -1)
        SetRotationFromAngle();
}

Color ItemView::defaultColor() const
{
    switch (m_ObjectType()) {
    case OBJECT_TYPE::DISC_BLUE:
    case OBJECT_TYPE::RING_BLUE:
        return {0, 0, 1};
    case OBJECT_TYPE::DISC_RED:
    case OBJECT_TYPE::RING_RED:
        return {1, 0, 0};
    case OBJECT_TYPE::DISC_YELLOW:
    case OBJECT_TYPE::RING_YELLOW:
        return {1, 1, 0};
    case OBJECT_TYPE::STICK:
    case OBJECT_TYPE::STICK_FLAG:
    case OBJECT_TYPE::MINIGOAL_SMALL:
    case OBJECT_TYPE::MINIGOAL_LARGE:
        return {0.823f, 0, 0};
    case OBJECT_TYPE::COACH_BLACK:
        return {0.0627f, 0.0627f, 0.0627f};
    case OBJECT_TYPE::COACH_BROWN:
        return {0.329f, 0.258f, 0};
    case OBJECT_TYPE::COACH_YELLOW:
        return {0.741f, 0.741f, 0};
    case OBJECT_TYPE::HURDLE:
        return {1, 0.87f, 0.086f};
    case OBJECT_TYPE::GENERIC_BALL:
        return {0.88f, 0.81f, 0.62f};
    default:
        return Color::White();
    }
}

void ItemView::SetCustomColor(Color color)
{
    if (!m_ObjectModel->HasCustomColor())
        return;
    customColor = color;
    overrideColor = true;
    ApplyCustomColor();
}

void ItemView::SetCustomProperties(const CustomProperties& properties)
{
    customProp = properties;
    // Decoding at once also fills in the scale of a picture that was held only as bytes.
    customProp->GetItemTexture();
}

bool ItemView::ChangeSize(bool up)
{
    // Noted even when nothing changes, so that GetTotalSizeMultiplier() is then 1 and not the
    // ratio of an earlier change.
    previousSize = size;
    if (size == (up ? MAX_SIZE : MIN_SIZE))
        return false;
    size = up ? GetNextUp(size) : GetNextDown(size);
    // True only for the change that arrives at the limit; an item already standing there has
    // answered false above.
    return size == (up ? MAX_SIZE : MIN_SIZE);
}

bool ItemView::ChangeItemScale(bool up)
{
    const bool limit = ChangeSize(up);
    UpdateItemScale();
    return limit;
}

int ItemView::GetNextUp(int current)
{
    // Aims at a tenth more, so large items grow by several steps: step 20 is 3.0, wants 3.3 and
    // gets step 23. Small ones still move by one, as the search starts at the next step.
    const float wanted = ToOneDecimal(GetSizeMultiplier(current) * 1.1f);
    for (int step = current + 1; step <= MAX_SIZE; ++step)
        if (GetSizeMultiplier(step) >= wanted)
            return step;
    return MAX_SIZE;
}

int ItemView::GetNextDown(int current)
{
    // The same downwards: step 20 is 3.0, wants 2.7 and gets step 17.
    const float wanted = ToOneDecimal(GetSizeMultiplier(current) / 1.1f);
    for (int step = current - 1; step >= MIN_SIZE; --step)
        if (GetSizeMultiplier(step) <= wanted)
            return step;
    return MIN_SIZE;
}

float ItemView::GetSizeMultiplier3D(bool current) const
{
    // MAX_SIZE gives 90 / 10 + 1 = 10, exactly this cap, so it takes effect only for a size set
    // beyond that limit.
    return std::min(GetSizeMultiplier(current), MAX_3D_SIZE_MULTIPLIER);
}
