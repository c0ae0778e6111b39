#include "scene2d/items/BallDrawings.h"

#include "shell/Sports.h"

#include <cmath>
#include <numbers>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using SPORTID = Sports::SPORTID;

constexpr float RADIUS = 0.25f;
constexpr float GYM_BALL_RADIUS = 0.45f;
constexpr float SMALL_RADIUS = 0.16f;
constexpr Vector2 OVAL{0.66f, 0.42f};

const QColor WHITE(250, 250, 248);
const QColor DARK(28, 32, 34);

QPointF At(double degrees, double radius)
{
    const double angle = degrees * std::numbers::pi / 180;
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

QPainterPath Disc(double radius)
{
    QPainterPath path;
    path.addEllipse(QPointF(0, 0), radius, radius);
    return path;
}

QPainterPath Arc(QPointF from, QPointF over, QPointF to)
{
    QPainterPath path(from);
    path.quadTo(over, to);
    return path;
}

QPainterPath Pentagon(QPointF center, double radius, double turn)
{
    QPolygonF corners;
    for (int i = 0; i < 5; ++i)
        corners << center + At(turn + i * 72, radius);
    QPainterPath path;
    path.addPolygon(corners);
    path.closeSubpath();
    return path;
}

/// Of pentagons and hexagons.
void Stitched(ItemPen& pen, double radius, QColor color, QColor pentagons)
{
    pen.Circle(0, 0, radius, color);
    pen.Painter().setClipPath(Disc(radius));
    pen.Mark(Pentagon({0, 0}, radius * 0.38, -90), pentagons);
    for (int i = 0; i < 5; ++i) {
        const double angle = -90 + i * 72;
        pen.Line(At(angle, radius * 0.3), At(angle, radius * 0.8), radius * 0.07, pentagons);
        pen.Mark(Pentagon(At(angle, radius * 1.02), radius * 0.36, angle + 180), pentagons);
    }
}

void Basketball(ItemPen& pen, double radius)
{
    pen.Circle(0, 0, radius, QColor(238, 124, 44));
    pen.Painter().setClipPath(Disc(radius));
    const double width = radius * 0.1;
    pen.Line({-radius, 0}, {radius, 0}, width, DARK);
    pen.Line({0, -radius}, {0, radius}, width, DARK);
    for (const int side : {-1, 1})
        pen.Line(Arc({side * radius * 0.75, -radius}, {side * radius * 0.1, 0}, {side * radius * 0.75, radius}), width,
                 DARK);
}

void Volleyball(ItemPen& pen, double radius)
{
    pen.Circle(0, 0, radius, WHITE);
    pen.Painter().setClipPath(Disc(radius));
    for (int i = 0; i < 3; ++i) {
        pen.Turn(120);
        QPainterPath panel(QPointF(0, 0));
        panel.quadTo(QPointF(radius * 0.55, -radius * 0.05), At(-55, radius * 1.1));
        panel.lineTo(At(-85, radius * 1.1));
        panel.quadTo(QPointF(radius * 0.3, -radius * 0.3), QPointF(0, 0));
        pen.Mark(panel, i == 1 ? QColor(245, 196, 40) : QColor(44, 96, 176));
        pen.Line(Arc({0, 0}, {radius * 0.55, -radius * 0.05}, At(-55, radius * 1.1)), radius * 0.07, DARK);
        pen.Line(Arc(At(20, radius * 0.45), At(-5, radius * 0.9), At(-25, radius * 1.1)), radius * 0.05, DARK);
    }
}

/// A ball with one seam that winds round it.
void Seamed(ItemPen& pen, double radius, QColor color, QColor seam, double width)
{
    pen.Circle(0, 0, radius, color);
    pen.Painter().setClipPath(Disc(radius));
    for (const int side : {-1, 1})
        pen.Line(Arc(At(side * 90 - 48, radius), {0, side * radius * 0.05}, At(side * 90 + 48, radius)), width, seam);
}

void Panelled(ItemPen& pen, double radius)
{
    pen.Circle(0, 0, radius, WHITE);
    pen.Painter().setClipPath(Disc(radius));
    const double third = radius * 0.36;
    for (const int side : {-1, 1}) {
        pen.Line({-radius, side * third}, {radius, side * third}, radius * 0.08, DARK);
        pen.Line({side * third, side * third}, {side * third, side * radius}, radius * 0.08, DARK);
        pen.Line({-side * third, side * third}, {-side * third, side * radius}, radius * 0.08, DARK);
    }
    pen.Line({-radius, 0}, {radius, 0}, radius * 0.05, DARK);
}

void Puck(ItemPen& pen, double radius, QColor color)
{
    pen.Circle(0, 0, radius, color);
    pen.Line(Disc(radius * 0.66), radius * 0.1, color.lighter(color.lightness() < 80 ? 260 : 80));
}

void Rugby(ItemPen& pen)
{
    pen.Turn(-32);
    QPainterPath oval(QPointF(-OVAL.x / 2, 0));
    oval.quadTo(QPointF(0, -OVAL.y * 0.92), QPointF(OVAL.x / 2, 0));
    oval.quadTo(QPointF(0, OVAL.y * 0.92), QPointF(-OVAL.x / 2, 0));
    pen.Fill(oval, WHITE);
    pen.Painter().setClipPath(oval);
    for (const int side : {-1, 1})
        pen.Line(Arc({side * 0.19, -0.2}, {side * 0.12, 0}, {side * 0.19, 0.2}), 0.045, DARK);
    pen.Line({-0.1, 0}, {0.1, 0}, 0.025, DARK);
    for (int i = -1; i <= 1; ++i)
        pen.Line({i * 0.07, -0.035}, {i * 0.07, 0.035}, 0.02, DARK);
}

void GymBall(ItemPen& pen)
{
    pen.Circle(0, 0, GYM_BALL_RADIUS, WHITE);
    for (const double part : {0.35, 0.58, 0.8})
        pen.Line(Disc(GYM_BALL_RADIUS * part), 0.025, QColor(28, 32, 34, 110));
}

void ReactionBall(ItemPen& pen)
{
    QPainterPath knobs = Disc(RADIUS * 0.7);
    for (int i = 0; i < 6; ++i) {
        QPainterPath knob;
        knob.addEllipse(At(i * 60 + 30, RADIUS * 0.66), RADIUS * 0.36, RADIUS * 0.36);
        knobs = knobs.united(knob);
    }
    pen.Fill(knobs, QColor(240, 72, 56));
    pen.Mark(Disc(RADIUS * 0.3), QColor(255, 160, 130));
}

void SportsBall(ItemPen& pen)
{
    switch (Sports::m_CurrentSport) {
    case SPORTID::BASKETBALL:
        return Basketball(pen, RADIUS);
    case SPORTID::HANDBALL:
        return Stitched(pen, RADIUS, QColor(252, 208, 48), QColor(32, 74, 160));
    case SPORTID::VOLLEY:
        return Volleyball(pen, RADIUS);
    case SPORTID::RUGBY:
        return Rugby(pen);
    case SPORTID::ICE_HOCKEY:
        return Puck(pen, 0.2, DARK);
    case SPORTID::INLINE_HOCKEY:
        return Puck(pen, 0.2, QColor(240, 96, 40));
    default:
        return Stitched(pen, RADIUS, WHITE, DARK);
    }
}

} // namespace

Vector2 BallDrawings::SizeOf(OBJECT_TYPE ball)
{
    const bool oval =
        ball == OBJECT_TYPE::RUGBY_BALL || (ball == OBJECT_TYPE::BALL && Sports::m_CurrentSport == SPORTID::RUGBY);
    if (oval)
        return OVAL;
    const float radius =
        ball == OBJECT_TYPE::LARGE_BALL ? GYM_BALL_RADIUS
        : ball == OBJECT_TYPE::SMALL_BALL || ball == OBJECT_TYPE::TENNIS_BALL || ball == OBJECT_TYPE::GAA_HURLING_BALL
            ? SMALL_RADIUS
            : RADIUS;
    return {2 * radius, 2 * radius};
}

void BallDrawings::Draw(OBJECT_TYPE ball, ItemPen& pen)
{
    switch (ball) {
    case OBJECT_TYPE::SMALL_BALL:
        return Seamed(pen, SMALL_RADIUS, WHITE, QColor(28, 32, 34, 120), 0.02);
    case OBJECT_TYPE::LARGE_BALL:
        return GymBall(pen);
    case OBJECT_TYPE::REACTION_BALL:
        return ReactionBall(pen);
    case OBJECT_TYPE::RUGBY_BALL:
        return Rugby(pen);
    case OBJECT_TYPE::TENNIS_BALL:
        return Seamed(pen, SMALL_RADIUS, QColor(214, 232, 64), WHITE, 0.035);
    case OBJECT_TYPE::VOLLEY_BALL:
        return Volleyball(pen, RADIUS);
    case OBJECT_TYPE::GENERIC_BALL:
        return Seamed(pen, RADIUS, WHITE, QColor(28, 32, 34, 150), 0.03);
    case OBJECT_TYPE::GAA_BALL:
        return Panelled(pen, RADIUS);
    case OBJECT_TYPE::GAA_HURLING_BALL:
        return Seamed(pen, SMALL_RADIUS, WHITE, DARK, 0.04);
    default:
        return SportsBall(pen);
    }
}
