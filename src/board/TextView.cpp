/*
 * Holds what a text box says and how it looks, and raises an event after a change so that its
 * drawing can follow. The font size determines the scale, and properties.height repeats that scale
 * once SetGameObjectProperties has run. The angle is kept twice, as a step of 45 degrees in the
 * properties and in degrees in m_Angle. On animated boards, setting a step also turns the key
 * frames, and pinning gives them all one place.
 */
#include "board/TextView.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "engine/Numbers.h"
#include "engine/TextDrawing.h"

namespace {

/// Stored scales go by tenths; whatever is beyond them counts as none.
float RoundScale(float value)
{
    // Each limit lies 0.03 below a tenth, so 1.48 reads as 1.5 and 1.46 as 1.4. Anything below
    // 0.77 passes all thirteen limits and ends at 0.7.
    constexpr float STEPS[]{1.97f, 1.87f, 1.77f, 1.67f, 1.57f, 1.47f, 1.37f, 1.27f, 1.17f, 1.07f, 0.97f, 0.87f, 0.77f};
    if (value >= 2.1f)
        return 1.0f;
    int tenths = 20;
    for (const float step : STEPS) {
        if (value >= step)
            break;
        --tenths;
    }
    return tenths / 10.0f;
}

} // namespace

// ---- Properties

TextView::TextProperties TextView::TextProperties::ForCurrentBoard()
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    // A field of one solid colour gets white text on black, any other black on white.
    const bool solid = board.m_FieldModel.IsSurfaceSolidColor();
    TextProperties properties;
    properties.fontColor = solid ? Color::White() : Color::Black();
    properties.bgColor = solid ? Color::Black() : Color::White();
    properties.angle2d = board.m_Camera.GetRotationAngle();
    return properties;
}

int TextView::TextProperties::ConvertColorToInt(float channel)
{
    // Values above 0 and up to 1 are taken as fractions: 0.5 gives 127 and 1 gives 255. Others
    // pass unscaled, so 128 stays 128.
    return static_cast<int>(channel > 0.0f && channel <= 1.0f ? channel * 255.0f : channel);
}

QString TextView::TextProperties::ColorString(Color color)
{
    return QStringLiteral("%1/%2/%3")
        .arg(ConvertColorToInt(color.r))
        .arg(ConvertColorToInt(color.g))
        .arg(ConvertColorToInt(color.b));
}

// ---- The text box

TextView::TextView(std::shared_ptr<ObjectModel> model, bool animated, bool movable)
    : AnimatedObjectView(std::move(model), animated)
{
    m_NotMovable = !movable;
}

void TextView::CopyObjectViewTo(ObjectView& destination) const
{
    if (auto* text = dynamic_cast<TextView*>(&destination)) {
        // This sets the angle to a whole step, so m_Angle has to be copied after it.
        text->SetTextProperties(properties);
        text->m_Angle = m_Angle; // maybe between two steps
        text->m_NotMovable = m_NotMovable;
    }
    ObjectView::CopyObjectViewTo(destination);
}

void TextView::SetTextProperties(const TextProperties& newProperties)
{
    properties = newProperties;
    // Besides turning the box, this replaces a stored -1 by a real step and wraps steps from 8
    // upwards.
    SetAngle2d(properties.angle2d);
}

void TextView::SetGameObjectProperties(bool verifyFontSize)
{
    // RoundScale gives at most 2.0, while font sizes go up to 20, a scale of 3.0. With height 3.0
    // and size 20 it returns 1.0, which is 20 steps off, so the size decides if it is to be
    // verified. Within one step the height decides, and 1.5 gives size 5.
    float scale = RoundScale(properties.height);
    if (verifyFontSize && std::fabs(scale * 10.0f - 10.0f - properties.fontSize) > 1.0f)
        scale = ConvertFontSizeToScale(properties.fontSize);
    else
        properties.fontSize = Numbers::Round(scale * 10.0f) - 10;
    properties.bgColor.a = properties.isBgTransparent ? 0.0f : 1.0f;
    properties.width = MeasuredWidth(properties.text);
    properties.height = scale;
    LaidOut(*this);
}

void TextView::SetText(const QString& text)
{
    // The lines have to be counted before the old text is overwritten.
    const bool sameLines = text.count('\n') == properties.text.count('\n');
    properties.width = MeasuredWidth(text);
    properties.text = text;
    properties.height = GetObjectScale();
    Rewritten(*this, sameLines);
}

// ---- Angle

void TextView::SetAngle2d(int steps)
{
    // The first camera preset gives step 0, the others step 2, which is 90 degrees.
    if (steps == -1)
        steps = OpenProject::m_CurrentBoardView->m_Camera.cameraIndex == 0 ? 0 : 2;
    // Only the stored step wraps: turning on from step 7 stores step 0 but sets m_Angle to 360.
    properties.angle2d = steps % 8;
    m_Angle = float(steps * TextProperties::ROTATION_ANGLE);
    SetAngleOfAllFrames(m_Angle);
}

void TextView::TurnTo(float angle)
{
    AnimatedObjectView::TurnTo(angle);
    properties.angle2d = NearestStep(angle);
}

int TextView::NearestStep(float angle)
{
    // The mask wraps in both directions: 350 degrees round to step 8 and become 0, and -45 degrees
    // give -1 and become 7.
    return Numbers::Round(angle / TextProperties::ROTATION_ANGLE) & 7;
}

void TextView::Rotate()
{
    // SetAngle2d wraps the step and turns the key frames; Turned is raised here, once they are
    // done.
    SetAngle2d(properties.angle2d + 1);
    Turned(*this);
}

void TextView::Mirror(bool vertically)
{
    AnimatedObjectView::Mirror(vertically);
    MirroredAt(*this, vertically);
}

// ---- Looks

void TextView::SetFontColor(Color color)
{
    properties.fontColor = color;
    Recolored(*this);
}

void TextView::SetBackgroundColor(Color color)
{
    // The given alpha does not last, as UpdateBackgroundColor replaces it.
    properties.bgColor = color;
    UpdateBackgroundColor();
}

void TextView::SetTransparentBackground(bool shown)
{
    properties.isBgTransparent = !shown;
    UpdateBackgroundColor();
}

void TextView::UpdateBackgroundColor()
{
    // Only alpha changes, so a hidden background keeps its colour for when it is shown again.
    properties.bgColor.a = properties.isBgTransparent ? 0.0f : 1.0f;
    Recolored(*this);
}

// ---- Size

bool TextView::IncreaseFontSize()
{
    // A size already above the limit is kept, not pulled down: 19 becomes 20, 20 stays 20 and 25
    // stays 25.
    ChangeFontSize(std::min(properties.fontSize + 1, std::max(properties.fontSize, MAX_FONT_SIZE)));
    return properties.fontSize >= MAX_FONT_SIZE;
}

bool TextView::DecreaseFontSize()
{
    // The same downwards: -2 becomes -3, and a stored -5 stays -5.
    ChangeFontSize(std::max(properties.fontSize - 1, std::min(properties.fontSize, MIN_FONT_SIZE)));
    return properties.fontSize <= MIN_FONT_SIZE;
}

void TextView::ChangeFontSize(int size)
{
    const int previous = std::exchange(properties.fontSize, size);
    // At the limit the size does not change, and no event is raised.
    if (previous == size)
        return;
    // GetObjectScale reads the new font size, so the exchange above has to come first.
    properties.height = GetObjectScale();
    Resized(*this, previous);
}

Vector2 TextView::GetWidthHeightNormalized() const
{
    return {properties.width / FieldArea::m_ColliderWidth, GetObjectScale() / FieldArea::m_ColliderHeight};
}

void TextView::SetMovable(bool movable)
{
    const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock();
    // The frames are levelled only when a movable text becomes pinned. The place is copied before
    // the loop, which overwrites the frame it came from. A current frame below 0 counts as 0; one
    // past the end makes at() throw. Releasing the text later does not bring the old places or
    // paths back.
    if (!movable && !m_NotMovable && board && !m_FrameList.empty()) {
        // Pinned where it stands now.
        const Vector3 place = m_FrameList.at(std::max(board->m_CurrentFrame, 0))->m_Position;
        for (const auto& frame : m_FrameList) {
            frame->RemovePath(*board);
            frame->m_Position = place;
        }
        board->ShowInk();
    }
    m_NotMovable = !movable;
}

float TextView::MeasuredWidth(const QString& text)
{
    // Measured at the reference size whatever the font size is, so resizing leaves the width
    // alone. A text that measures nothing gets the default width.
    const float width = TextDrawing::Width(text, TextDrawing::Font(REFERENCE_FONT_SIZE)) * WIDTH_MULTIPLIER;
    return width > 0.0f ? width : DEFAULT_WIDTH;
}
