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
};
