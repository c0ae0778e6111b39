#pragma once

#include "engine/Color.h"
#include "engine/Texture.h"
#include "engine/Vectors.h"

#include <QString>

#include <map>
#include <memory>
#include <variant>

/// How a surface looks: a shader by name and its named properties ("_Color", "_MainTex", "_ZTest", …). The properties
/// stay when the shader is exchanged. "_Offset" brings a small surface so much nearer to the eye, without moving it in
/// the picture: it lies over what it would sink into. "_Once" lets each place be covered once: where a half transparent
/// mesh overlaps itself, it does not get denser, and the first triangle counts. With "_ZWrite" 0 a solid body hides
/// nothing. With "_OneSided" 1 triangles are seen only from where their corners run counterclockwise: a room shows its
/// inside also to who stands outside. Renderers share materials; a renderer's OwnMaterial() makes its own.
class Material
{
public:
    explicit Material(const QString& shader, int queue = 2000) : m_Shader(shader), m_Queue(queue) {}
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const QString& Shader() const { return m_Shader; }
    void SetShader(const QString& shader);

    bool Has(const QString& property) const { return m_Properties.contains(property); }
    float Float(const QString& property, float missing = 0.0f) const;
    Color ColorOf(const QString& property, Color missing = Color::White()) const;
    Vector3 Vector(const QString& property) const;
    std::shared_ptr<Texture> TextureOf(const QString& property) const;
    void Set(const QString& property, float value);
    void Set(const QString& property, Color value);
    void Set(const QString& property, Vector3 value);
    void Set(const QString& property, std::shared_ptr<Texture> value); ///< none draws as absent

    Color MainColor() const { return ColorOf(QStringLiteral("_Color")); }
    void SetMainColor(Color color) { Set(QStringLiteral("_Color"), color); }
    std::shared_ptr<Texture> MainTexture() const { return TextureOf(QStringLiteral("_MainTex")); }
    void SetMainTexture(std::shared_ptr<Texture> texture) { Set(QStringLiteral("_MainTex"), std::move(texture)); }
    /// Which part of the main texture fills the surface.
    Vector2 TextureScale() const { return m_TextureScale; }
    Vector2 TextureOffset() const { return m_TextureOffset; }
    void SetTextureScale(Vector2 scale);
    void SetTextureOffset(Vector2 offset);

    /// Lower queues are drawn first; within one, lower ranks, then far before near, then in order of creation. What
    /// crosses in one plane needs ranks, else it would depend on the camera what lies on top.
    int Queue() const { return m_Queue; }
    int Rank() const { return m_Rank; }
    void SetQueue(int queue, int rank = 0);

private:
    using Property = std::variant<float, Color, Vector3, std::shared_ptr<Texture>>;
    template <class T>
    void SetProperty(const QString& property, T value);

    QString m_Shader;
    int m_Queue;
    int m_Rank = 0;
    std::map<QString, Property> m_Properties;
    Vector2 m_TextureScale{1, 1};
    Vector2 m_TextureOffset;
};

/// The shaders there are.
namespace Shaders {
/// Colour x texture x vertex colour, for flat things. Where it is opaque, it hides what later queues draw behind it.
/// Also stands in for shaders that are not known.
constexpr QLatin1StringView UNLIT{"Unlit"};
constexpr QLatin1StringView TRANSPARENT{"Transparent"}; ///< the same, hides nothing
/// Solid bodies: on the board under one sun and an even sky, in the open by the camera's Daylight.
constexpr QLatin1StringView LIT{"Lit"};
/// Besides a body's own material: its shadow in "_Color" on the ground, y = 0, in the camera's Daylight only. Where the
/// shadows of one queue overlap, it does not get darker.
constexpr QLatin1StringView SHADOW{"Shadow"};
/// Leaves the shape alone, which is where the texture's alpha reaches "_CutOff", and paints a ring around it, over all
/// that is drawn already: "_Color", "_OutlineWidth" pixels wide, with a thin rim in "_OutlineColor". Shapes that touch
/// have one ring.
constexpr QLatin1StringView HIGHLIGHT{"Highlight"};
} // namespace Shaders
