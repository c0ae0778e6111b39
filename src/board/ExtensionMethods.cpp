/*
 * Measures how points and lines lie to one another, turns colours into figures for lightness and
 * contrast, and makes small conversions of texts and orientations. The functions keep no state, so
 * they can be called in any order. Colour work starts from linear light: Luminance feeds
 * Constrast, and OfMoreContrast and MadeReadable build on that. InvertLuminosity goes through the
 * Lab space and back.
 */
#include "board/ExtensionMethods.h"

namespace {

// Undoes the sRGB curve, since only linear light may be weighted and added: 0.5 becomes about
// 0.214. Near black a straight piece replaces the power.
float ToLinear(float channel)
{
    return channel > 0.04045f ? std::pow((channel + 0.055f) / 1.055f, 2.4f) : channel / 12.92f;
}

// Switches at 0.0031308 = 0.04045 / 12.92, the same colour as ToLinear, so the two undo each
// other. Negative input takes the straight piece and never reaches std::pow.
float FromLinear(float channel)
{
    return channel > 0.0031308f ? 1.055f * std::pow(channel, 1.0f / 2.4f) - 0.055f : 12.92f * channel;
}

// The eye's own space: lightness 0..100, then green to red and blue to yellow. White is that of daylight.
constexpr Vector3 WHITE(95.047f, 100.0f, 108.883f);
// Lets the straight piece meet the cube root at 0.008856, where both give about 0.2069.
constexpr float OFFSET = 16.0f / 116.0f;

Vector3 ToLab(Color color)
{
    // Scaled to 0..100 because WHITE is. White then gets lightness 116 * 1 - 16 = 100.
    const float r = ToLinear(color.r) * 100.0f;
    const float g = ToLinear(color.g) * 100.0f;
    const float b = ToLinear(color.b) * 100.0f;
    const auto part = [](float value) { return value > 0.008856f ? std::cbrt(value) : 7.787f * value + OFFSET; };
    const float x = part((0.4124f * r + 0.3576f * g + 0.1805f * b) / WHITE.x);
    const float y = part((0.2126f * r + 0.7152f * g + 0.0722f * b) / WHITE.y);
    const float z = part((0.0193f * r + 0.1192f * g + 0.9505f * b) / WHITE.z);
    return {116.0f * y - 16.0f, 500.0f * (x - y), 200.0f * (y - z)};
}

Color FromLab(Vector3 lab)
{
    const auto part = [](float value) {
        const float cube = value * value * value;
        return cube > 0.008856f ? cube : (value - OFFSET) / 7.787f;
    };
    // Solves the lightness formula of ToLab for its middle part: lightness 50 gives 66 / 116,
    // about 0.569. The other two parts are offsets from it.
    const float middle = (lab.x + 16.0f) / 116.0f;
    const float x = part(lab.y / 500.0f + middle) * WHITE.x / 100.0f;
    const float y = part(middle) * WHITE.y / 100.0f;
    const float z = part(middle - lab.z / 200.0f) * WHITE.z / 100.0f;
    return {FromLinear(3.2406f * x - 1.5372f * y - 0.4986f * z), FromLinear(-0.9689f * x + 1.8758f * y + 0.0415f * z),
            FromLinear(0.0557f * x - 0.2040f * y + 1.0570f * z)};
}

} // namespace

// ---- Lines

ExtensionMethods::NearestPoint ExtensionMethods::FindNearestPointOnLine(Vector2 origin, Vector2 end, Vector2 point)
{
    const float length = Vector2::Distance(origin, end);
    const Vector2 direction = (end - origin).Normalized();
    // A distance along the line, not a fraction. From (0,0) to (10,0) the point (13,4) has its
    // foot at 13: it is held at 10, lies outside, and the parameter is 1.
    const float foot = Vector2::Dot(point - origin, direction);
    const float held = std::clamp(foot, 0.0f, length);
    return {origin + direction * held, foot >= 0.0f && foot <= length, length > 0.0f ? held / length : 0.0f};
}

ExtensionMethods::ClosestPoints ExtensionMethods::GetLinesClosestPointAndDistance(Vector3 a, Vector3 b, Vector3 c,
                                                                                  Vector3 d)
{
    const Vector3 u = b - a;
    const Vector3 v = d - c;
    const Vector3 w = a - c;
    const float uv = Vector3::Dot(u, v);
    const float vv = v.LengthSquared();
    const float denominator = u.LengthSquared() * vv - uv * uv;

    // Parallel lines are as close anywhere, and a segment without length has only one point.
    ClosestPoints result{};
    // Both parameters follow from the connecting line being perpendicular to u and v. They stay
    // unclamped in the result, as the onSegment flags are judged by them; only p0 and p1 are held
    // within the ends.
    result.t0 = denominator != 0.0f ? (Vector3::Dot(w, v) * uv - Vector3::Dot(w, u) * vv) / denominator : 0.0f;
    result.t1 = vv != 0.0f ? (Vector3::Dot(w, v) + uv * result.t0) / vv : 0.0f;
    result.onSegment0 = result.t0 >= 0.0f && result.t0 <= 1.0f;
    result.onSegment1 = result.t1 >= 0.0f && result.t1 <= 1.0f;
    result.distanceInfiniteIntersecttion = Vector3::Distance(a + u * result.t0, c + v * result.t1);
    result.p0 = a + u * Numbers::Clamp01(result.t0);
    result.p1 = c + v * Numbers::Clamp01(result.t1);
    result.minDistanceInSegments = Vector3::Distance(result.p0, result.p1);
    result.intersects = Numbers::Approximately(result.minDistanceInSegments, 0.0f);
    return result;
}

// ---- Colours

float ExtensionMethods::Luminance(Color color)
{
    return 0.2126f * ToLinear(color.r) + 0.7152f * ToLinear(color.g) + 0.0722f * ToLinear(color.b);
}

float ExtensionMethods::Constrast(Color color, Color color2)
{
    // The list form of std::minmax returns values, not references to the temporaries. It also
    // makes the order of the two colours irrelevant.
    const auto [darker, lighter] = std::minmax({Luminance(color), Luminance(color2)});
    // The 0.05 prevents a division by zero on black and sets the upper limit: 1.05 / 0.05 = 21.
    return (lighter + 0.05f) / (darker + 0.05f);
}

Color ExtensionMethods::OfMoreContrast(Color ground)
{
    // Black wins above a luminance of about 0.179; a tie goes to white.
    return Constrast(Color::Black(), ground) > Constrast(Color::White(), ground) ? Color::Black() : Color::White();
}

Color ExtensionMethods::MadeReadable(Color color, Color beside)
{
    constexpr float LEAST = 4.5f;
    const Color end = OfMoreContrast(beside);
    Color readable = color;
    // Each step mixes from the original colour, so share is the whole portion of end and not an
    // addition to the last step. Even on the least favourable ground, black or white reaches about
    // 4.58, just above LEAST.
    for (float share = 0.05f; Constrast(readable, beside) < LEAST && share <= 1; share += 0.05f)
        readable = Color::Mix(color, end, share);
    return readable;
}

Color ExtensionMethods::InvertLuminosity(Color color)
{
    const Vector3 lab = ToLab(color);
    return FromLab({100.0f - lab.x, lab.y, lab.z});
}

Color ExtensionMethods::OverlayWith(Color bottomColor, Color overlayColor, float alpha)
{
    // Alpha is mixed like the other channels; the overlay's own alpha is no weight. With 0.2
    // below, 0.8 above and alpha 0.25 the result is 0.35.
    const auto mix = [alpha](float bottom, float overlay) { return bottom * (1.0f - alpha) + overlay * alpha; };
    return {mix(bottomColor.r, overlayColor.r), mix(bottomColor.g, overlayColor.g), mix(bottomColor.b, overlayColor.b),
            mix(bottomColor.a, overlayColor.a)};
}

// ---- Texts

QString ExtensionMethods::ConcatToString(const std::vector<int>& list, const QString& separator)
{
    QStringList texts;
    for (const int item : list)
        texts.append(QString::number(item));
    return texts.join(separator);
}

bool ExtensionMethods::IsHex(QChar c)
{
    // std::isxdigit is only defined for values that fit an unsigned char, so the range has to be
    // tested first.
    return c.unicode() < 128 && std::isxdigit(c.unicode());
}

QString ExtensionMethods::EncodeToPngBase64(const Picture* picture)
{
    return picture ? QString::fromLatin1(picture->ToPng().toBase64()) : QString();
}

// ---- Objects

BodyOrientation ExtensionMethods::InvertOrientation(BodyOrientation orientation)
{
    switch (orientation) {
    case BodyOrientation::Front:
        return BodyOrientation::Back;
    case BodyOrientation::RightFoot:
        return BodyOrientation::LeftFoot;
    case BodyOrientation::LeftFoot:
        return BodyOrientation::RightFoot;
    // Back ends here, and so does any other value.
    default:
        return BodyOrientation::Front;
    }
}
