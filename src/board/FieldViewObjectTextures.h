#pragma once

#include "board/FieldModel.h"

/// The surfaces that fields lie on: grass, floors, ice and plain colours.
class FieldViewObjectTextures
{
public:
    enum class SHADER_TYPE
    {
        UNLIT = 0,     ///< one colour
        UNLIT_RGAA = 1 ///< two colours that take turns
    };

    struct FieldSurfaceTexture
    {
        FieldModel::FieldSurface surfaceType = FieldModel::FieldSurface::UNKNOWN;
        SHADER_TYPE shaderType = SHADER_TYPE::UNLIT;
        FieldModel::SurfaceColors surfaceShaderColor; ///< default colours, shared: clone before changing them
        bool remoteLoaded = false;
    };

    /// None for NONE; the sport's default surface for one that is unknown.
    static const FieldSurfaceTexture* GetSurfaceTexture(FieldModel::FieldSurface surface);
    static const FieldSurfaceTexture* GetDefaultSurfaceTexture();
    /// The surface under a drawing, or none.
    static const FieldSurfaceTexture* SurfaceOf(FieldModel::FieldTexture texture, bool primary);

    /// The ground under a drawing's lines, over the whole field plane. Its rim is of one colour, so that it goes on
    /// beyond the plane when the texture is clamped. Shared.
    static std::shared_ptr<Picture> Paint(FieldModel::FieldTexture texture, FieldModel::FieldSurface surface,
                                          const SURFACE_COLOR_SHADER& colors);
    static void Release(); ///< what is kept, at the program's end
};
