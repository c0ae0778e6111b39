#pragma once

#include "engine/Component.h"
#include "engine/Material.h"

class RenderTarget;

/// Beside a camera: what becomes of its finished picture, before anything is drawn over that.
class PostEffect : public Component
{
public:
    /// A shader for this alone: it holds the picture to "_Steps" shades each of red, green and blue.
    static constexpr QLatin1StringView FEW_COLORS{"FewColors"};

    /// The picture goes through a material. None: it stays as it is.
    void SetMaterial(std::shared_ptr<Material> newMaterial);
    /// The picture has about so many rows of pixels, and is enlarged without smoothing. 0: as many as there is room
    /// for.
    int Rows() const { return m_Rows; }
    void SetRows(int rows);
    /// Of the target's pixels, how many one of the picture is wide and high.
    int PixelSize(int targetHeight) const;

private:
    friend class SceneRenderer;
    std::shared_ptr<Material> material;
    int m_Rows = 0;
    std::shared_ptr<RenderTarget> m_Unfinished; ///< the picture as the camera drew it
};
