#pragma once

#include "scene2d/tokens/LateRenderer.h"
#include "scene2d/tokens/TokenDrawings.h"

/// The number on a token, or the letters in its place.
struct TokenNumber
{
    QString text;
    Color color = Color::White();
    Color outlineColor = Color::Black();
    Vector2 offset;       ///< on the team's own pictures
    float stretch = 1.0f; ///< upwards, where the token is seen from low down
    bool isShown = true;

    bool operator==(const TokenNumber&) const = default;
};

/// Shows a player's token with its number.
class TokenRenderer : public LateRenderer
{
public:
    const TokenLook& Look() const { return m_Look; }
    void SetLook(const TokenLook& look) { Change(m_Look, look); }
    const TokenNumber& Number() const { return m_Number; }
    void SetNumber(const TokenNumber& number) { Change(m_Number, number); }

    // ---- What tokens share, for as long as anybody shows it
    static std::shared_ptr<Picture> PictureOf(const TokenLook& look);
    struct NumberTextures
    {
        std::shared_ptr<Texture> number;
        std::shared_ptr<Texture> outline;
    };
    /// White letters, and what lies round them. None for an empty text.
    static NumberTextures TexturesOf(const QString& text);

private:
    void Rebuild() override;

    TokenLook m_Look;
    TokenNumber m_Number;
};
