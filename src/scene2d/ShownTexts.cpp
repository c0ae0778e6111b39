#include "scene2d/ShownTexts.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "scene2d/ObjectGameObject.h"

namespace {

SceneObject* Part(const TextView& text, const char* name)
{
    return text.m_AssociatedGameObject ? text.m_AssociatedGameObject->FindChild(QString::fromLatin1(name)) : nullptr;
}

TextRenderer* Letters(const TextView& text)
{
    const SceneObject* letters = Part(text, "Text");
    return letters ? letters->Find<TextRenderer>() : nullptr;
}

int LinesOf(const TextView& text)
{
    return static_cast<int>(text.properties.text.count('\n')) + 1;
}

/// The letters stay as large as they are; the font grows, so that they are never stretched.
void FitFont(const TextView& text)
{
    TextRenderer* mesh = Letters(text);
    if (!mesh)
        return;
    const Vector3 scale = text.m_AssociatedGameObject->LocalScale();
    const Vector3 constant = TextView::CONSTANT_TEXT_MESH_GLOBAL_SCALE;
    mesh->Object()->SetLocalScale({constant.x / scale.x, constant.y / scale.y, constant.z / scale.z});
    mesh->SetFontSize(static_cast<int>(scale.x * TextView::REFERENCE_FONT_SIZE));
}

/// A rim only, or a text without a background would seem to have one. It reaches a little below the background.
void LayOutOutline(SceneObject& outline, Vector2 size)
{
    constexpr float RIM = TextView::BACKGROUND_OUTLINE / 2;
    constexpr float OVERLAP = 0.01f;
    Mesh& mesh = *outline.Find<MeshRenderer>()->CurrentMesh();
    mesh.Clear();
    for (const float reach : {RIM, -OVERLAP}) {
        const Vector2 corner = size / 2 + Vector2{reach, reach};
        for (const Vector2 side : {Vector2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
            mesh.Points.emplace_back(corner.x * side.x, corner.y * side.y);
    }
    for (int i = 0; i < 4; ++i) {
        const int next = (i + 1) % 4;
        mesh.Indices.insert(mesh.Indices.end(), {i, next, i + 4, next, next + 4, i + 4});
    }
    mesh.Changed();
}

void LayOutBackground(const TextView& text, float height)
{
    SceneObject* background = Part(text, "Background");
    SceneObject* outline = Part(text, "Background Outline");
    if (!background || !outline)
        return;
    const float width = text.properties.width;
    const Vector3 center{TextView::POSITION_X_MULTIPLIER * width, -0.5f * height, TextView::BACKGROUND_Z};
    background->SetLocalScale({width, height, 1.0f});
    background->SetLocalPosition(center);
    LayOutOutline(*outline, {width, height});
    outline->SetLocalPosition({center.x, center.y, TextView::BACKGROUND_OUTLINE_Z});
    if (auto* collider = text.m_AssociatedGameObject->Find<BoxCollider>()) {
        collider->Center = center;
        collider->Size = {width, height, 1.0f};
    }
}

void Recolor(TextView& text)
{
    if (TextRenderer* mesh = Letters(text))
        mesh->SetColor(text.properties.fontColor);
    if (SceneObject* background = Part(text, "Background")) {
        background->SetActive(!text.properties.isBgTransparent);
        background->Find<Renderer>()->OwnMaterial()->SetMainColor(text.properties.bgColor);
    }
}

void LayOut(TextView& text)
{
    if (!text.m_AssociatedGameObject)
        return;
    if (TextRenderer* mesh = Letters(text))
        mesh->SetText(text.properties.text);
    Recolor(text);
    const float scale = text.properties.height;
    const float camera = OpenProject::lastGlobalCamera.GetObjectScale();
    text.m_AssociatedGameObject->SetLocalScale({scale * camera, scale * camera, camera});
    LayOutBackground(text, 0.5f * LinesOf(text));
    text.m_AssociatedGameObject->SetLocalEuler({0, 0, float(text.GetRotationAngle())});
    FitFont(text);
    ShownTexts::SetOutlineActive(text, false);
}

/// In all key frames.
void Shift(TextView& text, Vector3 way)
{
    text.m_PositionX += way.x;
    text.m_PositionY += way.y;
    for (const auto& frame : text.m_FrameList)
        frame->m_Position += way;
}

/// With its paths.
void ShiftShown(TextView& text, Vector3 way)
{
    Shift(text, way);
    ObjectGameObject::Of(text)->SetPosition(text.m_PositionX, text.m_PositionY);
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    if (!board || text.GetIsPinned())
        return;
    for (int frame = 0; frame < static_cast<int>(text.m_FrameList.size()); ++frame)
        text.CreateStrokeToNextFrame(*board, frame);
    board->ShowInk();
}

/// Where Arabic begins.
Vector3 RightEdge(const SceneObject& background)
{
    return background.PointToWorld({0.5f, 0.5f, 0});
}

/// The right edge of Arabic stays: also while there is no letter left, or none yet.
void Rewrite(TextView& text, bool sameLines)
{
    const SceneObject* background = Part(text, "Background");
    if (!background)
        return;
    TextRenderer& letters = *Letters(text);
    const bool growsLeft = letters.Text().isRightToLeft() || text.properties.text.isRightToLeft();
    const Vector3 before = RightEdge(*background);
    letters.SetText(text.properties.text);
    const int lines = LinesOf(text);
    LayOutBackground(text, sameLines ? background->LocalScale().y : 0.5f * (lines - 0.025f * lines));
    FitFont(text);
    ShownTexts::SetOutlineActive(text, false);
    if (growsLeft)
        ShiftShown(text, before - RightEdge(*background));
}

void Resize(TextView& text, int previousFontSize)
{
    const SceneObject* background = Part(text, "Background");
    if (!background)
        return;
    const Vector3 before = RightEdge(*background);
    const float factor = text.GetObjectScale() / TextView::ConvertFontSizeToScale(previousFontSize);
    const Vector3 scale = text.m_AssociatedGameObject->LocalScale();
    text.m_AssociatedGameObject->SetLocalScale({scale.x * factor, scale.y * factor, 1.0f});
    FitFont(text);
    if (text.properties.text.isRightToLeft())
        ShiftShown(text, before - RightEdge(*background));
}

void Turn(TextView& text)
{
    if (text.m_AssociatedGameObject)
        text.m_AssociatedGameObject->Rotate({0, 0, -float(TextView::TextProperties::ROTATION_ANGLE)});
}

/// The box hangs from its corner, and covers the mirrored place.
void Mirror(TextView& text, bool vertically)
{
    const SceneObject* background = Part(text, "Background");
    if (!background)
        return;
    const Vector3 middle = background->Position() - text.m_AssociatedGameObject->Position();
    Shift(text, vertically ? Vector3(0, -2 * middle.y) : Vector3(-2 * middle.x, 0));
}

} // namespace

void ShownTexts::Start()
{
    static const Subscription subscriptions[] = {
        TextView::LaidOut.Subscribe(LayOut), TextView::Rewritten.Subscribe(Rewrite),
        TextView::Resized.Subscribe(Resize), TextView::Recolored.Subscribe(Recolor),
        TextView::Turned.Subscribe(Turn),    TextView::MirroredAt.Subscribe(Mirror),
    };
}

void ShownTexts::SetOutlineActive(const TextView& text, bool active)
{
    if (SceneObject* outline = Part(text, "Background Outline"))
        outline->SetActive(active);
}

void ShownTexts::SetShadowActive(const TextView& text, bool active)
{
    if (SceneObject* background = Part(text, "Background"))
        background->Find<Renderer>()->OwnMaterial()->Set(QStringLiteral("_useShadow"), active ? 1.0f : 0.0f);
}
