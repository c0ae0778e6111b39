#pragma once

#include "engine/Color.h"
#include "engine/Texture.h"
#include "engine/Vectors.h"

#include <QString>

#include <map>
#include <memory>
#include <variant>

/// How a surface looks: a shader by name and its named properties ("_Color", "_MainTex", "_ZTest", …). The properties
/// stay when the shader is exchanged. Renderers share materials; a renderer's MaterialCopy() makes its own.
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

    /// Lower queues are drawn first; within one, far before near, then in order of creation.
    int Queue() const { return m_Queue; }
    void SetQueue(int queue);

private:
    QString m_Shader;
    int m_Queue;
    std::map<QString, std::variant<float, Color, Vector3, std::shared_ptr<Texture>>> m_Properties;
    Vector2 m_TextureScale{1, 1};
    Vector2 m_TextureOffset;
};

/// The shaders there are.
namespace Shaders {
constexpr QLatin1StringView UNLIT{"Unlit"}; ///< colour x texture x vertex colour; writes depth where it is opaque
constexpr QLatin1StringView TRANSPARENT{"Transparent"}; ///< the same, blended, writes no depth
constexpr QLatin1StringView LIT{"Lit"};                 ///< one sun and an even sky
} // namespace Shaders
