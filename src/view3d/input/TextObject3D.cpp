#include "view3d/input/TextObject3D.h"

#include "animation3d/Animated3DObject.h"
#include "board/TextView.h"
#include "engine/Renderer.h"
#include "engine/TextDrawing.h"
#include "view3d/Board3DManager.h"

namespace {

/// World units of the board, where letters of REFERENCE_FONT_SIZE pixels stand in lines half a unit high.
constexpr float LETTER_SIZE = TextView::REFERENCE_FONT_SIZE * 0.02f;
constexpr float LINE_HEIGHT = 0.5f;

constexpr int FONT_SIZE = 48;             ///< sharp also from near
constexpr float WIDEST_PICTURE = 1300.0f; ///< of its pixels

// On the ground, on shapes that are filled there and on each other, without sinking in.
constexpr float ABOVE_GROUND = 0.03f;
constexpr int GROUND_QUEUE = 1996;

std::shared_ptr<Material> Painted(int order)
{
    auto material = std::make_shared<Material>(Shaders::UNLIT);
    material->SetQueue(GROUND_QUEUE, order + 2);
    material->Set(QStringLiteral("_Offset"), ABOVE_GROUND * float(order + 1));
    return material;
}

} // namespace

void TextObject3D::SetText(const std::shared_ptr<TextView>& text)
{
    m_OriginalTextView = text;
    if (m_Panel)
        m_Panel->Destroy();
    const TextView::TextProperties& properties = text->properties;
    const Vector2 size{properties.width, LINE_HEIGHT * float(properties.text.count('\n') + 1)};
    m_Panel = SceneObject::Create(QStringLiteral("Panel"), Object());
    m_Panel->Layer = Object()->Layer;
    m_Panel->SetLocalPosition({TextView::POSITION_X_MULTIPLIER * size.x, 0, -size.y / 2});
    m_Panel->Add<BoxCollider>(Vector3(), Vector3(size));
    if (!properties.isBgTransparent)
        m_Panel->Add<MeshRenderer>(Mesh::QuadXY(size.x, size.y), Painted(0))
            ->OwnMaterial()
            ->SetMainColor(properties.bgColor);

    SceneObject* const line = SceneObject::Create(QStringLiteral("Letters"), m_Panel);
    line->Layer = m_Panel->Layer;
    line->SetLocalPosition({-TextView::POSITION_X_MULTIPLIER * size.x, size.y / 2, 0});
    const float pixels = TextDrawing::Width(properties.text, TextDrawing::Font(FONT_SIZE));
    const int fontSize = int(FONT_SIZE * std::min(1.0f, WIDEST_PICTURE / std::max(pixels, 1.0f)));
    auto* const letters = line->Add<TextRenderer>();
    letters->SetSharedMaterial(Painted(1));
    letters->SetFontSize(fontSize);
    letters->SetPixelSize(LETTER_SIZE / float(std::max(fontSize, 1)));
    letters->SetText(properties.text);
    letters->SetColor(properties.fontColor);
    UpdateScale(Animated3DObject::modelScale);
    UpdateBillboardState();
}

void TextObject3D::UpdateScale(float generalScale)
{
    const auto text = m_OriginalTextView.lock();
    if (!text)
        return;
    const float unit = Vector3::Distance(Board3DManager::Convert2DPoint({1, 0}, false, false),
                                         Board3DManager::Convert2DPoint({}, false, false));
    float scale = unit * text->currentScale2D * text->GetObjectScale() * generalScale;
    if (Board3DManager::fieldCollider) // long lines stay within the stadium
        scale = std::min(scale, Board3DManager::fieldCollider->WorldBounds().Size().x / text->properties.width);
    Object()->SetLocalScale(Vector3(1, 1, 1) * scale);
}

void TextObject3D::UpdateBillboardState()
{
    if (const auto text = m_OriginalTextView.lock(); text && m_Panel)
        Stand(*m_Panel, text->properties.isBillboard);
}
