#include "scene2d/tokens/JerseyStyles.h"

namespace {

using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
using Bars = std::initializer_list<std::pair<double, double>>; ///< where each begins and ends

QPainterPath Boxes(std::initializer_list<QRectF> boxes)
{
    QPainterPath path;
    for (const QRectF& box : boxes)
        path.addRect(box);
    return path;
}

QPainterPath Upright(Bars bars)
{
    QPainterPath path;
    for (const auto& [from, to] : bars)
        path.addRect(from, 0, to - from, 1);
    return path;
}

QPainterPath Level(Bars bars)
{
    QPainterPath path;
    for (const auto& [from, to] : bars)
        path.addRect(0, from, 1, to - from);
    return path;
}

QPainterPath Area(const QPolygonF& corners)
{
    QPainterPath path;
    path.addPolygon(corners);
    path.closeSubpath();
    return path;
}

/// From the upper left to the lower right; measured along the upper edge, where the middle one begins at 0.
QPainterPath Diagonal(Bars bars)
{
    QPainterPath path;
    for (const auto& [from, to] : bars)
        path.addPath(Area({{from, 0}, {to, 0}, {to + 1, 1}, {from + 1, 1}}));
    return path;
}

/// Two slopes that meet in the middle.
QPainterPath Chevron(double top, double width)
{
    constexpr double DROP = 0.45;
    return Area({{0, top}, {0.5, top + DROP}, {1, top}, {1, top + width}, {0.5, top + DROP + width}, {0, top + width}});
}

QPainterPath Chess()
{
    constexpr int FIELDS = 4;
    QPainterPath path;
    for (int x = 0; x < FIELDS; ++x)
        for (int y = x % 2; y < FIELDS; y += 2)
            path.addRect(double(x) / FIELDS, double(y) / FIELDS, 1.0 / FIELDS, 1.0 / FIELDS);
    return path;
}

} // namespace

QPainterPath JerseyStyles::FirstLayer(JERSEY_STYLE style)
{
    switch (style) {
    case JERSEY_STYLE::VSTRIPED:
        return Upright({{0.16, 0.34}, {0.66, 0.84}});
    case JERSEY_STYLE::HSTRIPED:
        return Level({{0.16, 0.34}, {0.66, 0.84}});
    case JERSEY_STYLE::DSTRIPED:
        return Diagonal({{-0.73, -0.47}, {-0.13, 0.13}, {0.47, 0.73}});
    case JERSEY_STYLE::PHOTO: {
        QPainterPath path;
        path.addEllipse(QRectF(0.2, 0.2, 0.6, 0.6));
        return path;
    }
    case JERSEY_STYLE::AJAX:
        return Upright({{0.25, 0.75}});
    case JERSEY_STYLE::BOCA:
        return Level({{0.3, 0.7}});
    case JERSEY_STYLE::COXA1:
        return Level({{0.18, 0.28}, {0.72, 0.82}});
    case JERSEY_STYLE::COXA2:
        return Level({{0.16, 0.26}, {0.74, 0.84}});
    case JERSEY_STYLE::GALA1:
        return Boxes({{0, 0, 0.5, 1}});
    case JERSEY_STYLE::GALA2:
        return Boxes({{0.5, 0, 0.5, 1}});
    case JERSEY_STYLE::GALA3:
        return Area({{0, 0}, {1, 1}, {0, 1}});
    case JERSEY_STYLE::SPFC:
        return Level({{0.14, 0.28}});
    case JERSEY_STYLE::VASCO:
        return Diagonal({{-0.19, 0.19}});
    case JERSEY_STYLE::VELEZ1:
        return Chevron(0.05, 0.3);
    case JERSEY_STYLE::VELEZ2:
        return Chevron(0.0, 0.2);
    case JERSEY_STYLE::CHESS:
        return Chess();
    case JERSEY_STYLE::ONEFOURTH:
        return Boxes({{0, 0, 0.5, 0.5}, {0.5, 0.5, 0.5, 0.5}});
    case JERSEY_STYLE::BARCELONA:
        return Upright({{0.0, 0.2}, {0.4, 0.6}, {0.8, 1.0}});
    case JERSEY_STYLE::CORINTHIANS:
        return Upright({{0.12, 0.17}, {0.3, 0.35}, {0.475, 0.525}, {0.65, 0.7}, {0.83, 0.88}});
    case JERSEY_STYLE::PORTUGAL:
        return Boxes({{0.4, 0, 0.2, 1}, {0, 0.4, 0.4, 0.2}, {0.6, 0.4, 0.4, 0.2}});
    case JERSEY_STYLE::PALMEIRAS:
        return Level({{0.12, 0.17}, {0.3, 0.35}, {0.475, 0.525}, {0.65, 0.7}, {0.83, 0.88}});
    case JERSEY_STYLE::TRICOLOR:
        return Upright({{0.0, 0.28}});
    default:
        return {};
    }
}

QPainterPath JerseyStyles::SecondLayer(JERSEY_STYLE style)
{
    switch (style) {
    case JERSEY_STYLE::COXA2:
        return Level({{0.1, 0.16}, {0.84, 0.9}});
    case JERSEY_STYLE::GALA1:
        return Upright({{0.47, 0.53}});
    case JERSEY_STYLE::SPFC:
        return Level({{0.72, 0.86}});
    case JERSEY_STYLE::VELEZ2:
        return Chevron(0.28, 0.1);
    case JERSEY_STYLE::TRICOLOR:
        return Upright({{0.72, 1.0}});
    default:
        return {};
    }
}

bool JerseyStyles::IsMostlyPattern(JERSEY_STYLE style)
{
    return style == JERSEY_STYLE::AJAX || style == JERSEY_STYLE::VASCO || style == JERSEY_STYLE::VELEZ1;
}

QList<int> JerseyStyles::ColorsByUse(JERSEY_STYLE style)
{
    const bool hasBroadStripe = style == JERSEY_STYLE::AJAX;
    return hasBroadStripe ? QList{0, 2, 1} : QList{2, 0, 1};
}

bool JerseyStyles::HasInvertedBorder(JERSEY_STYLE style)
{
    return style == JERSEY_STYLE::VASCO || style == JERSEY_STYLE::VELEZ1 || style == JERSEY_STYLE::PORTUGAL;
}
