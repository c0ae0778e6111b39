#include "board/TextView.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/BoardManager.h"
#include "board/BoardView.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/TextDrawing.h"

namespace {

int LinesOf(const QString& text)
{
    return static_cast<int>(text.count('\n')) + 1;
}

/// Stored scales go by tenths; whatever is beyond them counts as none.
float RoundScale(float value)
{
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

float CameraScale()
{
    return BoardManager::m_CurrentBoardView->m_Camera.GetObjectScale();
}

} // namespace

// ---- Properties

TextView::TextProperties TextView::TextProperties::ForCurrentBoard()
{
    const BoardView& board = *BoardManager::m_CurrentBoardView;
    const bool solid = board.m_FieldModel.IsSurfaceSolidColor();
    TextProperties properties;
    properties.fontColor = solid ? Color::White() : Color::Black();
    properties.bgColor = solid ? Color::Black() : Color::White();
    properties.angle2d = board.m_Camera.GetRotationAngle();
    return properties;
}

int TextView::TextProperties::ConvertColorToInt(float channel)
{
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
    if (auto* text = dynamic_cast<TextView*>(&destination))
        text->SetTextProperties(properties);
    ObjectView::CopyObjectViewTo(destination);
}

void TextView::SetTextProperties(const TextProperties& newProperties)
{
    properties = newProperties;
    SetAngle2d(properties.angle2d);
}

void TextView::SetGameObjectProperties(bool verifyFontSize)
{
    if (!m_AssociatedGameObject)
        return;
    if (TextRenderer* mesh = Mesh()) {
        mesh->SetText(properties.text);
        mesh->SetColor(NormalizeColor(properties.fontColor));
    }
    UpdateBackgroundColor();

    float scale = RoundScale(properties.height);
    if (verifyFontSize && std::fabs(scale * 10.0f - 10.0f - properties.fontSize) > 1.0f)
        scale = ConvertFontSizeToScale(properties.fontSize);
    else
        properties.fontSize = Numbers::Round(scale * 10.0f) - 10;
    properties.width = MeasuredWidth(properties.text);
    properties.height = scale;

    const float camera = CameraScale();
    m_AssociatedGameObject->SetLocalScale({scale * camera, scale * camera, camera});
    LayOutBackground(properties.width, 0.5f * LinesOf(properties.text));
    m_AssociatedGameObject->SetLocalEuler({0, 0, float(GetRotationAngle())});
    AdjustTextMeshForFont();
    SetOutlineActive(false);
}

void TextView::SetText(const QString& text)
{
    const int lines = LinesOf(text);
    const bool sameLines = lines == LinesOf(properties.text);
    properties.width = MeasuredWidth(text);
    properties.text = text;
    properties.height = GetObjectScale();
    const SceneObject* background = Part("Background");
    if (!background)
        return;
    Mesh()->SetText(text);
    LayOutBackground(properties.width, sameLines ? background->LocalScale().y : 0.5f * (lines - 0.025f * lines));
    AdjustTextMeshForFont();
    SetOutlineActive(false);
}

// ---- Angle

void TextView::SetAngle2d(int steps)
{
    if (steps == -1)
        steps = BoardManager::m_CurrentBoardView->m_Camera.cameraIndex == 0 ? 0 : 2;
    properties.angle2d = steps % 8;
    m_Angle = float(steps * TextProperties::ROTATION_ANGLE);
    SetAngleOfAllFrames(m_Angle);
}

void TextView::Rotate()
{
    SetAngle2d(properties.angle2d + 1);
    if (m_AssociatedGameObject)
        m_AssociatedGameObject->Rotate({0, 0, -float(TextProperties::ROTATION_ANGLE)});
}

void TextView::Mirror(bool vertically)
{
    const int steps = properties.angle2d;
    AnimatedObjectView::Mirror(vertically);
    SetAngle2d(steps); // it can still be read
    const SceneObject* background = Part("Background");
    if (!background)
        return;
    // The box hangs from its corner, and covers the mirrored place.
    const Vector3 middle = background->Position() - m_AssociatedGameObject->Position();
    const Vector3 way = vertically ? Vector3(0, -2 * middle.y) : Vector3(-2 * middle.x, 0);
    m_PositionX += way.x;
    m_PositionY += way.y;
    for (const auto& frame : m_FrameList)
        frame->m_Position += way;
}

// ---- Looks

void TextView::SetFontColor(Color color)
{
    properties.fontColor = color;
    if (TextRenderer* mesh = Mesh())
        mesh->SetColor(NormalizeColor(color));
}

void TextView::SetBackgroundColor(Color color)
{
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
    properties.bgColor.a = properties.isBgTransparent ? 0.0f : 1.0f;
    if (SceneObject* background = Part("Background")) {
        background->SetActive(!properties.isBgTransparent);
        background->Find<Renderer>()->OwnMaterial()->SetMainColor(NormalizeColor(properties.bgColor));
    }
}

void TextView::SetOutlineActive(bool active)
{
    if (SceneObject* outline = Part("Background Outline"))
        outline->SetActive(active);
}

void TextView::SetShadowActive(bool active)
{
    if (SceneObject* background = Part("Background"))
        background->Find<Renderer>()->OwnMaterial()->Set(QStringLiteral("_useShadow"), active ? 1.0f : 0.0f);
}

Color TextView::NormalizeColor(Color color)
{
    if (std::max({color.r, color.g, color.b}) > 1.0f)
        return {color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a};
    return color;
}

// ---- Size

bool TextView::IncreaseFontSize()
{
    if (properties.fontSize < MAX_FONT_SIZE)
        AdjustObjectForNewFontSize(properties.fontSize++);
    return properties.fontSize >= MAX_FONT_SIZE;
}

bool TextView::DecreaseFontSize()
{
    if (properties.fontSize > MIN_FONT_SIZE)
        AdjustObjectForNewFontSize(properties.fontSize--);
    return properties.fontSize <= MIN_FONT_SIZE;
}

Vector2 TextView::GetWidthHeightNormalized()
{
    if (m_AssociatedGameObject)
        properties.height = m_AssociatedGameObject->LocalScale().y / CameraScale();
    return {properties.width / BoardManager::m_ColliderWidth, properties.height / BoardManager::m_ColliderHeight};
}

void TextView::SetMovable(bool movable)
{
    if (!movable && !m_NotMovable && !m_FrameList.empty()) {
        // Pinned where it stands now.
        const AnimatedPlayerFrameModel& shown = *m_FrameList.at(AnimatedBoardManager::GetCurrentAnimatedBoardFrame());
        for (const auto& frame : m_FrameList)
            frame->m_Position = shown.m_Position;
    }
    m_NotMovable = !movable;
}

SceneObject* TextView::Part(const char* name) const
{
    return m_AssociatedGameObject ? m_AssociatedGameObject->FindChild(QString::fromLatin1(name)) : nullptr;
}

TextRenderer* TextView::Mesh() const
{
    const SceneObject* text = Part("Text");
    return text ? text->Find<TextRenderer>() : nullptr;
}

void TextView::AdjustObjectForNewFontSize(int previous)
{
    properties.height = GetObjectScale();
    if (!m_AssociatedGameObject)
        return;
    const float factor = GetObjectScale() / ConvertFontSizeToScale(previous);
    const Vector3 scale = m_AssociatedGameObject->LocalScale();
    m_AssociatedGameObject->SetLocalScale({scale.x * factor, scale.y * factor, 1.0f});
    AdjustTextMeshForFont();
}

void TextView::AdjustTextMeshForFont()
{
    TextRenderer* mesh = Mesh();
    if (!mesh)
        return;
    // The mesh stays as large as it is; the font grows, so that letters are never stretched.
    const Vector3 scale = m_AssociatedGameObject->LocalScale();
    const Vector3 constant = CONSTANT_TEXT_MESH_GLOBAL_SCALE;
    mesh->Object()->SetLocalScale({constant.x / scale.x, constant.y / scale.y, constant.z / scale.z});
    mesh->SetFontSize(static_cast<int>(scale.x * REFERENCE_FONT_SIZE));
}

void TextView::LayOutBackground(float width, float height)
{
    SceneObject* background = Part("Background");
    SceneObject* outline = Part("Background Outline");
    if (!background || !outline)
        return;
    const Vector3 center{POSITION_X_MULTIPLIER * width, -0.5f * height, BACKGROUND_Z};
    background->SetLocalScale({width, height, 1.0f});
    background->SetLocalPosition(center);
    outline->SetLocalScale({width + BACKGROUND_OUTLINE, height + BACKGROUND_OUTLINE, 1.0f});
    outline->SetLocalPosition({center.x, center.y, BACKGROUND_OUTLINE_Z});
    if (auto* collider = m_AssociatedGameObject->Find<BoxCollider>()) {
        collider->Center = center;
        collider->Size = {width, height, 1.0f};
    }
}

float TextView::MeasuredWidth(const QString& text) const
{
    const float width = TextDrawing::Width(text, TextDrawing::Font(REFERENCE_FONT_SIZE)) * WIDTH_MULTIPLIER;
    return width > 0.0f ? width : DEFAULT_WIDTH;
}
