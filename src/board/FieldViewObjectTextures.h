#pragma once

#include "board/FieldModel.h"
#include "engine/Vectors.h"

class PictureTexture;

/// The surfaces that fields lie on: grass, floors, ice and plain colours.
class FieldViewObjectTextures
{
public:
    enum class SHADER_TYPE
    {
        UNLIT = 0,
        UNLIT_RGAA = 1 ///< each colour of the surface tints one channel of its picture
    };

    struct FieldSurfaceTexture
    {
        FieldModel::FieldSurface surfaceType = FieldModel::FieldSurface::UNKNOWN;
        FieldModel::SurfaceColors surfaceShaderColor; ///< default colours, shared: clone before changing them
        SHADER_TYPE shaderType = SHADER_TYPE::UNLIT;
        QString textureResourcePath; ///< empty: colour alone
        Vector2 textureScale{1, 1};
        Vector2 textureOffset;
        QString remoteSettingsColorKey; ///< remote configuration may replace the colours
        bool remoteLoaded = false;

        std::shared_ptr<PictureTexture> texture() const;
        void GetRemoteSettings();
    };

    /// None for NONE; the sport's default surface for one that is unknown.
    static const FieldSurfaceTexture* GetSurfaceTexture(FieldModel::FieldSurface surface);
    static const FieldSurfaceTexture* GetDefaultSurfaceTexture();
    /// The surface under a drawing, or none.
    static const FieldSurfaceTexture* SurfaceOf(FieldModel::FieldTexture texture, bool primary);
};
