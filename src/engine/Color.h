#pragma once

#include "engine/Numbers.h"

#include <QColor>
#include <QString>

#include <array>
#include <optional>

/// A colour as four numbers from 0 to 1, not multiplied by its alpha. Some files round to bytes in their own way.
struct Color
{
    float r = 0.0f;
    float g = 0.0f;
    float b = 0.0f;
    float a = 1.0f;

    static constexpr Color White() { return {1.0f, 1.0f, 1.0f, 1.0f}; }
    static constexpr Color Black() { return {0.0f, 0.0f, 0.0f, 1.0f}; }
    static constexpr Color Clear() { return {0.0f, 0.0f, 0.0f, 0.0f}; }
    static constexpr Color FromBytes(int r, int g, int b, int a = 255)
    {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    /// "RRGGBB" or "RRGGBBAA", with or without "#".
    static std::optional<Color> FromHex(const QString& text);

    std::array<unsigned char, 4> ToBytes() const; ///< halves to even
    QString ToHex() const;                        ///< "RRGGBB" in capitals
    QColor ToQt() const { return QColor::fromRgbF(ToUnit(r), ToUnit(g), ToUnit(b), ToUnit(a)); }
    /// As bright as it looks, 0 to 1, whatever the alpha.
    constexpr float Brightness() const { return 0.3f * r + 0.59f * g + 0.11f * b; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr bool operator==(Color c) const
    {
        return (r - c.r) * (r - c.r) + (g - c.g) * (g - c.g) + (b - c.b) * (b - c.b) + (a - c.a) * (a - c.a) <
               9.9999994e-11f;
    }
    static Color Mix(Color from, Color to, float t)
    {
        return {Numbers::Mix(from.r, to.r, t), Numbers::Mix(from.g, to.g, t), Numbers::Mix(from.b, to.b, t),
                Numbers::Mix(from.a, to.a, t)};
    }

private:
    static float ToUnit(float value) { return Numbers::Clamp01(value); }
};
