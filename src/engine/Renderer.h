#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"
#include "engine/Material.h"
#include "engine/Mesh.h"

#include <vector>

/// What makes an object visible: a mesh and its materials, in the object's own space.
class Renderer : public Component
{
public:
    virtual std::shared_ptr<Mesh> CurrentMesh() = 0;
    virtual Bounds LocalBounds() { return CurrentMesh() ? CurrentMesh()->LocalBounds() : Bounds{}; }
    Bounds WorldBounds();

    const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return m_Materials; }
    std::shared_ptr<Material> SharedMaterial() const { return m_Materials.empty() ? nullptr : m_Materials.front(); }
    void SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
    void SetSharedMaterial(std::shared_ptr<Material> material) { SetSharedMaterials({std::move(material)}); }
    /// This renderer's own copy, made at the first call; the shared one stays as it is. None without material.
    std::shared_ptr<Material> OwnMaterial(int index = 0);

private:
    std::vector<std::shared_ptr<Material>> m_Materials;
    std::vector<bool> m_Own;
};

/// A mesh, fixed or rebuilt as often as its owner likes. All materials draw the whole mesh, one after the other.
class MeshRenderer : public Renderer
{
public:
    MeshRenderer() = default;
    MeshRenderer(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material);
    void SetMesh(std::shared_ptr<Mesh> mesh);
    std::shared_ptr<Mesh> CurrentMesh() override { return m_Mesh; }

private:
    std::shared_ptr<Mesh> m_Mesh;
};

/// A sprite in the object's x/y plane, pivot at the origin, sized by its pixels per unit.
class SpriteRenderer : public Renderer
{
public:
    SpriteRenderer();
    const Sprite& Current() const { return m_Sprite; }
    void SetSprite(Sprite sprite);
    std::shared_ptr<Mesh> CurrentMesh() override { return m_Mesh; }

private:
    Sprite m_Sprite;
    std::shared_ptr<Mesh> m_Mesh;
};

/// A line in the x/y plane through points, from one width and colour to another.
class LineRenderer : public Renderer
{
public:
    void SetPoints(std::vector<Vector3> points);
    const std::vector<Vector3>& Points() const { return m_Points; }
    void SetWidths(float start, float end);
    void SetColors(Color start, Color end);
    std::shared_ptr<Mesh> CurrentMesh() override { return m_Mesh; }

private:
    void Rebuild();

    std::vector<Vector3> m_Points;
    float m_StartWidth = 1.0f;
    float m_EndWidth = 1.0f;
    Color m_StartColor = Color::White();
    Color m_EndColor = Color::White();
    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
};

/// Text in the object's x/y plane, as it stands, without markup. Drawn crisp at its font size.
class TextRenderer : public Renderer
{
public:
    enum class Anchor
    {
        UPPER_LEFT,
        UPPER_CENTER,
        MIDDLE_LEFT,
        MIDDLE_CENTER,
        MIDDLE_RIGHT
    };

    TextRenderer();
    void SetText(const QString& text);
    const QString& Text() const { return m_Text; }
    void SetFontSize(int pixels);
    void SetColor(Color color);
    void SetAnchor(Anchor anchor);
    /// World units that one font pixel takes.
    void SetPixelSize(float units);
    std::shared_ptr<Mesh> CurrentMesh() override;

private:
    template <class T>
    void Change(T& value, const T& newValue);
    void Rebuild();

    QString m_Text;
    int m_FontSize = 20;
    Anchor m_Anchor = Anchor::UPPER_LEFT;
    float m_PixelSize = 0.1f;
    Color m_Color = Color::White();
    bool m_HasEmoji = false; ///< the picture has the text's color, and not the material
    bool m_Valid = false;
    std::shared_ptr<Mesh> m_Mesh;
};
