/*
 * Keeps one table of field surfaces with their shader and colours and hands out pointers into it.
 * A lookup by surface type first lets remotely configured colours replace the built-in ones, then
 * returns the entry; a type without an entry gets the surface of the current sport. A drawing's
 * texture goes through FieldModel to a surface type and then takes the same path. Remote colours
 * are written into the shared colour object, so holders of an entry obtained earlier see them too.
 */
#include "board/FieldViewObjectTextures.h"

#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"

namespace {

using FieldSurface = FieldModel::FieldSurface;
using FieldSurfaceTexture = FieldViewObjectTextures::FieldSurfaceTexture;
// The second colour decides the shader: with one, as for GRASS, the entry becomes UNLIT_RGAA,
// without it UNLIT.
FieldSurfaceTexture Surface(FieldSurface type, Color color, std::optional<Color> second = {})
{
    auto colors = std::make_shared<SURFACE_COLOR_SHADER>();
    colors->textureColorBlend = color;
    if (second)
        colors->multipleTextureColorBlend = {color, *second};
    colors->isSolidColor = colors->flatShader = type == FieldSurface::SOLID;
    using SHADER_TYPE = FieldViewObjectTextures::SHADER_TYPE;
    return {type, second ? SHADER_TYPE::UNLIT_RGAA : SHADER_TYPE::UNLIT, colors, false};
}

std::vector<FieldSurfaceTexture>& Surfaces()
{
    // Built on the first call and not resized afterwards, which keeps the pointers that
    // GetSurfaceTexture() hands out valid.
    static std::vector<FieldSurfaceTexture> surfaces{
        Surface(FieldSurface::GRASS, Color::FromBytes(65, 127, 79), Color::FromBytes(61, 120, 74)),
        Surface(FieldSurface::SOLID, Color::Black()),
        Surface(FieldSurface::NOISE, Color::FromBytes(201, 208, 214)),
        Surface(FieldSurface::WOOD_BROWN, Color::FromBytes(190, 146, 96)),
        Surface(FieldSurface::WOOD_BLUE, Color::FromBytes(62, 110, 158)),
        Surface(FieldSurface::ICE, Color::FromBytes(226, 236, 243)),
        Surface(FieldSurface::BASKET_COURT_SECOND_BG, Color::FromBytes(158, 84, 62)),
        Surface(FieldSurface::FUTSAL_COURT_SECOND_BG, Color::FromBytes(54, 118, 128)),
    };
    return surfaces;
}

/// Colours from the remote configuration replace those of the surface for the rest of the run.
void ReadRemoteColors(FieldSurfaceTexture& surface)
{
    const std::string key = "SURFACE_COLORS_" + std::to_string(static_cast<int>(surface.surfaceType));
    const QString text = RemoteSettingsWrapper::GetString(key.c_str(), {});
    if (text.isEmpty())
        return; // it may still arrive
    // Set before the text is parsed: text that does not parse leaves the built-in colours and is
    // not tried again.
    surface.remoteLoaded = true;
    if (const auto colors = SURFACE_COLOR_SHADER::Deserialize(text)) {
        surface.surfaceShaderColor->textureColorBlend = colors->textureColorBlend;
        surface.surfaceShaderColor->multipleTextureColorBlend = colors->multipleTextureColorBlend;
        surface.surfaceShaderColor->flatShader = JsonMember(ReadJson(text.toUtf8()).value(), "flat", false);
    }
}

FieldSurface DefaultSurface()
{
    switch (Sports::m_CurrentSport) {
    case Sports::SPORTID::HANDBALL:
        return FieldSurface::WOOD_BLUE;
    case Sports::SPORTID::FUTSAL: // whose home team wears blue
    case Sports::SPORTID::BASKETBALL:
    case Sports::SPORTID::VOLLEY:
        return FieldSurface::WOOD_BROWN;
    case Sports::SPORTID::ICE_HOCKEY:
        return FieldSurface::ICE;
    case Sports::SPORTID::INLINE_HOCKEY:
        return FieldSurface::NOISE;
    default:
        return FieldSurface::GRASS;
    }
}

} // namespace

const FieldSurfaceTexture* FieldViewObjectTextures::GetSurfaceTexture(FieldSurface type)
{
    if (type == FieldSurface::NONE)
        return nullptr;
    for (FieldSurfaceTexture& surface : Surfaces())
        if (surface.surfaceType == type) {
            if (!surface.remoteLoaded)
                ReadRemoteColors(surface);
            return &surface;
        }
    // This calls back into GetSurfaceTexture() and ends there because every surface that
    // DefaultSurface() can name has a row in the table. A new default without a row would recurse
    // without end.
    return GetDefaultSurfaceTexture();
}

const FieldSurfaceTexture* FieldViewObjectTextures::GetDefaultSurfaceTexture()
{
    return GetSurfaceTexture(DefaultSurface());
}

const FieldSurfaceTexture* FieldViewObjectTextures::SurfaceOf(FieldModel::FieldTexture texture, bool primary)
{
    return GetSurfaceTexture(FieldModel::GetSurfaceTypeFromFieldTexture(texture, primary));
}
