#pragma once

#include "scene2d/tokens/LateRenderer.h"

struct NameTagLook
{
    Color background;
    Color border;
    Color text;
    Color outline; ///< of the text, where there is no background
    bool hasBackground = true;

    bool operator==(const NameTagLook&) const = default;
};

/// The tag with a player's name below the token, as wide as the name.
class NameTagRenderer : public LateRenderer
{
public:
    void SetLook(const NameTagLook& look) { Change(m_Look, look); }
    /// The name in white.
    const std::shared_ptr<PictureTexture>& Name() const { return m_Name; }
    void SetName(std::shared_ptr<PictureTexture> name) { Change(m_Name, std::move(name)); }
    /// Over all tokens, or below those in front of its own.
    void SetOnTop(bool onTop) { Change(m_OnTop, onTop); }

    static constexpr int ROOM = 39; ///< for the name between the borders, in pixels of its picture
    /// With a white name.
    static std::shared_ptr<Picture> Draw(const NameTagLook& look, const Picture& name);

private:
    void Rebuild() override;

    NameTagLook m_Look;
    std::shared_ptr<PictureTexture> m_Name;
    bool m_OnTop = false;
};
