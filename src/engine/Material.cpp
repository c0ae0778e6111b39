/*
 * Keeps a surface's properties by name, each as one of four types. Reads go through ValueOr and
 * writes through SetProperty, which reports to the scene only what differs. The other setters
 * report every call, even with the same value.
 */
#include "engine/Material.h"

#include "engine/Scene.h"

namespace {

template <class T, class Properties>
T ValueOr(const Properties& properties, const QString& name, T missing)
{
    const auto found = properties.find(name);
    // A property of another type counts as missing: one set as a float and asked for as a Color
    // gives the fallback.
    const T* const value = found == properties.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : missing;
}

} // namespace

float Material::Float(const QString& property, float missing) const
{
    return ValueOr(m_Properties, property, missing);
}

Color Material::ColorOf(const QString& property, Color missing) const
{
    return ValueOr(m_Properties, property, missing);
}

Vector3 Material::Vector(const QString& property) const
{
    return ValueOr(m_Properties, property, Vector3());
}

std::shared_ptr<Texture> Material::TextureOf(const QString& property) const
{
    return ValueOr(m_Properties, property, std::shared_ptr<Texture>());
}

// Values that stay the same draw nothing anew: many are set in every frame.

template <class T>
void Material::SetProperty(const QString& property, T value)
{
    Property& known = m_Properties[property];
    // Null when the property held another type, so a change of type is stored without comparing.
    const T* const before = std::get_if<T>(&known);
    // Textures are compared by pointer: setting the same one again changes nothing here, whatever
    // has been painted on it since.
    if (before && std::equal_to<T>()(*before, value))
        return;
    known = std::move(value);
    Scene::MarkChanged();
}

void Material::Set(const QString& property, float value)
{
    SetProperty(property, value);
}

void Material::Set(const QString& property, Color value)
{
    SetProperty(property, value);
}

void Material::Set(const QString& property, Vector3 value)
{
    SetProperty(property, value);
}

void Material::Set(const QString& property, std::shared_ptr<Texture> value)
{
    SetProperty(property, std::move(value));
}

void Material::SetShader(const QString& shader)
{
    m_Shader = shader;
    Scene::MarkChanged();
}

void Material::SetTextureScale(Vector2 scale)
{
    m_TextureScale = scale;
    Scene::MarkChanged();
}

void Material::SetTextureOffset(Vector2 offset)
{
    m_TextureOffset = offset;
    Scene::MarkChanged();
}

// Both are set together: a call that leaves out the rank puts it back to 0.
void Material::SetQueue(int queue, int rank)
{
    m_Queue = queue;
    m_Rank = rank;
    Scene::MarkChanged();
}
