#pragma once

#include "engine/Renderer.h"

struct NameTagLook
{
    Color background;
    Color border;
    Color text;
    Color outline; ///< of the text, where there is no background
    bool hasBackground = true;

    bool operator==(const NameTagLook&) const = default;
};

/// The tag with a player's name below the token, as wide as the name. Drawn when it is first seen.
class NameTagRenderer : public MeshRenderer
{
public:
    void SetLook(const NameTagLook& look);
    /// The name in white.
    const std::shared_ptr<PictureTexture>& Name() const { return m_Name; }
    void SetName(std::shared_ptr<PictureTexture> name);
    /// Over all tokens, or below those in front of its own.
    void SetOnTop(bool onTop);
    std::shared_ptr<Mesh> CurrentMesh() override;

private:
    void Rebuild();
    std::shared_ptr<Picture> Draw() const;

    NameTagLook m_Look;
    std::shared_ptr<PictureTexture> m_Name;
    bool m_OnTop = false;
    bool m_Valid = false;
};
