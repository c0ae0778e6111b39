/*
 * Draws each training item and coach with an ItemPen as flat shapes around the origin, in world
 * units with y down, and passes what it does not know on to BallDrawings. SizeOf tells how large a
 * canvas an item needs and Draw fills it, so the two switches have to agree for each item. Goals
 * leave both switches early: GoalDirection recognises them, GoalSize measures them, and one
 * drawing is turned into place. PictureOf runs the whole chain: size, pen, Draw, multiplication by
 * the user's colour, and for coaches a second layer that keeps its own colours.
 */
#include "scene2d/items/ItemDrawings.h"

#include "engine/Numbers.h"
#include "scene2d/items/BallDrawings.h"

#include <cmath>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

// Slightly below full white, so a user's colour comes out a little darker in PictureOf: a channel
// of 200 gives 250 * 200 / 255 = 196.
const QColor WHITE(250, 250, 248);
const QColor DARK(34, 38, 40);
const QColor ORANGE(247, 120, 32);
const QColor YELLOW(250, 206, 44);
const QColor BLUE(42, 108, 184);
const QColor WOOD(214, 166, 104);
const QColor LEATHER(150, 92, 52);
const QColor SHADE(20, 24, 26, 120); ///< dark also on the user's colour

QPainterPath Ring(double radius)
{
    QPainterPath path;
    path.addEllipse(QPointF(0, 0), radius, radius);
    return path;
}

/// A cone that stands on a point, seen from the side.
void Cone(ItemPen& pen, double x, double bottom, double height)
{
    // All widths follow from the height. At 0.56 the widest half of the body is 0.2, and at(1)
    // leaves 22 percent of it, 0.044, for the tip.
    const double half = height * 0.36;
    const auto at = [&](double part) { return half * (1.0 - part * 0.78); }; // half the width at a part of the height
    pen.Box(x - half * 1.3, bottom - height * 0.13, half * 2.6, height * 0.13, ORANGE.darker(115));
    pen.Polygon({{x - at(0.1), bottom - height * 0.13},
                 {x - at(1), bottom - height},
                 {x + at(1), bottom - height},
                 {x + at(0.1), bottom - height * 0.13}},
                ORANGE);
    // The band takes its corners from the same at() as the body, so its ends lie exactly on the
    // slanted sides. It is a Mark, as an edge of its own would cut the cone in three.
    QPainterPath band;
    band.addPolygon(QPolygonF({{x - at(0.42), bottom - height * 0.42},
                               {x - at(0.68), bottom - height * 0.68},
                               {x + at(0.68), bottom - height * 0.68},
                               {x + at(0.42), bottom - height * 0.42}}));
    pen.Mark(band, WHITE);
}

void MarkerDisc(ItemPen& pen)
{
    // The second ellipse lies inside the first, and a painter path fills by the odd-even rule by
    // default, so it becomes a hole. Fill puts the dark edge round the hole as well.
    QPainterPath disc = Ring(0.24);
    disc.addEllipse(QPointF(0, 0), 0.09, 0.09);
    pen.Fill(disc, WHITE);
    pen.Line(Ring(0.165), 0.02, SHADE);
}

void Hoop(ItemPen& pen)
{
    // The wider dark line goes first and shows 0.0275 on both sides of the white one. Fill would
    // not do here, as it would colour the inside of the ring.
    pen.Line(Ring(0.46), 0.14, QColor(16, 20, 18, 215));
    pen.Line(Ring(0.46), 0.085, WHITE);
}

void Pole(ItemPen& pen, double x)
{
    // The foot comes before the pole, which then covers the foot's upper edge where they meet.
    // Negative y is up: the pole runs from -0.55 down to 0.51.
    pen.Box(x - 0.13, 0.5, 0.26, 0.07, DARK);
    pen.Box(x - 0.04, -0.55, 0.08, 1.06, WHITE);
    for (const double y : {-0.33, 0.02})
        pen.Painter().fillRect(QRectF(x - 0.04, y, 0.08, 0.16), SHADE);
}

void Flag(ItemPen& pen)
{
    // The pole moves left to make room for the cloth, which starts at -0.14, the right side of a
    // pole 0.08 wide centred on -0.18.
    Pole(pen, -0.18);
    pen.Polygon({{-0.14, -0.55}, {0.32, -0.37}, {-0.14, -0.17}}, WHITE);
}

void Ladder(ItemPen& pen)
{
    constexpr double LENGTH = 2.5;
    constexpr double WIDTH = 0.5;
    constexpr int FIELDS = 6;
    for (const int side : {-1, 1})
        pen.Rod({-LENGTH / 2, side * WIDTH / 2}, {LENGTH / 2, side * WIDTH / 2}, 0.045, WHITE);
    // Six fields need seven rungs, hence the <=. They run from x = -1.25 over 0 for i = 3 to 1.25,
    // and come after the rails so that they lie on top of them.
    for (int i = 0; i <= FIELDS; ++i) {
        const double x = (double(i) / FIELDS - 0.5) * LENGTH;
        pen.Rod({x, -WIDTH / 2}, {x, WIDTH / 2}, 0.07, YELLOW);
    }
}

void Quad(ItemPen& pen)
{
    constexpr double HALF = 0.5;
    // Three rods each way, the outer ones closing the square and the middle ones crossing at the
    // origin, give four fields of 0.5 each.
    for (const double at : {-HALF, 0.0, HALF}) {
        pen.Rod({-HALF, at}, {HALF, at}, 0.06, YELLOW);
        pen.Rod({at, -HALF}, {at, HALF}, 0.06, YELLOW);
    }
}

void Hurdle(ItemPen& pen)
{
    for (const double x : {-0.4, 0.4})
        pen.Rod({x, -0.2}, {x, 0.2}, 0.08, WHITE);
    pen.Box(-0.5, -0.085, 1.0, 0.17, WHITE);
    QPainterPath bar;
    bar.addRect(-0.5, -0.085, 1.0, 0.17);
    // The stripes reach to 0.145 above and below while the bar ends at 0.085, so the clip cuts off
    // their round ends and leaves slanted edges flush with the bar. The clip stays set on the
    // painter, which is why the stripes come last.
    pen.Painter().setClipPath(bar);
    for (int i = -2; i <= 2; ++i)
        pen.Line({i * 0.22 - 0.06, 0.145}, {i * 0.22 + 0.06, -0.145}, 0.07, SHADE);
}

void PoleOnCones(ItemPen& pen)
{
    for (const double x : {-0.6, 0.6}) {
        // Bases and cones come first, so the pole laid across at 0.8 to either side covers their
        // middle.
        pen.Box(x - 0.2, -0.2, 0.4, 0.4, ORANGE.darker(115), 0.08);
        pen.Circle(x, 0, 0.15, ORANGE);
        pen.Line(Ring(0.1).translated(x, 0), 0.035, WHITE);
    }
    pen.Rod({-0.8, 0}, {0.8, 0}, 0.07, WHITE);
    // Round caps add half the line width at both ends, so a stripe of 0.14 measures 0.21 along the
    // pole.
    for (const double x : {-0.3, 0.0, 0.3})
        pen.Line({x - 0.07, 0}, {x + 0.07, 0}, 0.07, QColor(210, 48, 44));
}

/// Seen from above, open towards the lower edge; the net leans to the back.
void Goal(ItemPen& pen, Vector2 size)
{
    // The back is narrower than the mouth by the factor 0.86. For a goal of 1.5 by 0.65 the
    // corners are at 0.75 in front and 0.645 behind, with the front at y = 0.325.
    const double half = size.x / 2;
    const double front = size.y / 2;
    const double narrow = half * 0.86;
    QPainterPath net;
    net.addPolygon(QPolygonF({{-half, front}, {-narrow, -front}, {narrow, -front}, {half, front}}));
    pen.Mark(net, QColor(250, 250, 248, 60));
    // Saved because the clip is for the mesh alone. Without the restore below, frame and posts
    // would lose the half of their width that lies outside the net.
    pen.Painter().save();
    pen.Painter().setClipPath(net);
    constexpr double MESH = 0.1;
    // Each thread keeps its share of the width on the way back, from x = -0.75 to -0.645 in the
    // example above, so the threads converge like the sides. The cross threads below simply span
    // the full width and are cut by the clip.
    for (double x = -half; x <= half; x += MESH)
        pen.Line({x, front}, {x * narrow / half, -front}, 0.012, QColor(250, 250, 248, 190));
    for (double y = front; y >= -front; y -= MESH)
        pen.Line({-half, y}, {half, y}, 0.012, QColor(250, 250, 248, 190));
    pen.Painter().restore();
    // Left open along the front, where the rod between the posts follows as the last and thickest
    // part. The dark line under the white one serves as its edge.
    QPainterPath frame(QPointF(-half, front));
    frame.lineTo(-narrow, -front);
    frame.lineTo(narrow, -front);
    frame.lineTo(half, front);
    pen.Line(frame, 0.075, QColor(16, 20, 18, 215));
    pen.Line(frame, 0.03, WHITE);
    pen.Rod({-half, front}, {half, front}, 0.085, WHITE);
}

void GymMat(ItemPen& pen)
{
    pen.Box(-0.75, -0.42, 1.5, 0.84, BLUE, 0.05);
    // Two folds at a quarter to either side divide the 1.5 into three parts of 0.5.
    for (const double x : {-0.25, 0.25})
        pen.Line({x, -0.42}, {x, 0.42}, 0.025, BLUE.darker(150));
}

/// Frames that grow narrower towards the top.
void VaultBox(ItemPen& pen)
{
    // The outermost frame comes first and each smaller one covers its middle: widths 1.04, 0.94
    // and 0.84. Comparing inset with 0.05 is exact, as it is the same literal unchanged, and
    // darkens just the middle frame.
    for (const double inset : {0.0, 0.05, 0.1})
        pen.Box(inset - 0.52, inset - 0.32, 1.04 - 2 * inset, 0.64 - 2 * inset,
                inset == 0.05 ? WOOD.darker(112) : WOOD);
    // The grips sit halfway between the edges of the first two frames, at 0.32 and 0.27.
    for (const double y : {-0.295, 0.295})
        pen.Line({-0.08, y}, {0.08, y}, 0.03, DARK);
    pen.Box(-0.37, -0.17, 0.74, 0.34, LEATHER, 0.08);
}

void Bench(ItemPen& pen)
{
    // The feet are wider than the board, 0.4 against 0.24, so their ends still show once the board
    // lies over them.
    for (const double x : {-0.8, 0.8})
        pen.Box(x - 0.06, -0.2, 0.12, 0.4, WOOD.darker(140));
    pen.Box(-1.0, -0.12, 2.0, 0.24, WOOD);
    pen.Line({-0.95, 0}, {0.95, 0}, 0.015, WOOD.darker(140));
}

void Step(ItemPen& pen)
{
    pen.Box(-0.5, -0.2, 1.0, 0.4, QColor(124, 92, 176), 0.07);
    pen.Box(-0.4, -0.13, 0.8, 0.26, QColor(60, 62, 70), 0.04);
    for (const double y : {-0.06, 0.0, 0.06})
        pen.Line({-0.34, y}, {0.34, y}, 0.018, QColor(150, 152, 160));
}

void Bosu(ItemPen& pen)
{
    pen.Circle(0, 0, 0.42, QColor(70, 76, 84));
    pen.Circle(0, 0, 0.34, QColor(38, 140, 212));
    for (const double radius : {0.12, 0.23})
        pen.Line(Ring(radius), 0.025, QColor(150, 210, 250));
}

void Trampoline(ItemPen& pen)
{
    pen.Circle(0, 0, 0.56, BLUE);
    pen.Circle(0, 0, 0.42, DARK);
    // The turns add up, 12 times 30 degrees, so the pen is back at its old angle after the loop.
    // Each tick lies on the blue rim, between the radii 0.42 and 0.56.
    for (int i = 0; i < 12; ++i) {
        pen.Turn(30);
        pen.Line({0.43, 0}, {0.53, 0}, 0.025, WHITE);
    }
}

void Rebounder(ItemPen& pen)
{
    // The legs come before the frame, which hides their upper ends.
    pen.Rod({-0.34, 0.3}, {-0.44, 0.42}, 0.06, DARK);
    pen.Rod({0.34, 0.3}, {0.44, 0.42}, 0.06, DARK);
    const QRectF frame(-0.38, -0.4, 0.76, 0.72);
    pen.Painter().fillRect(frame, QColor(250, 250, 248, 70));
    // Five threads each way, at 0.12 to 0.6. The limit of 0.7 stops the loop before 0.72, which
    // would fall on the lower edge of the frame.
    for (double at = 0.12; at < 0.7; at += 0.12) {
        pen.Line({frame.left() + at, frame.top()}, {frame.left() + at, frame.bottom()}, 0.014, WHITE);
        pen.Line({frame.left(), frame.top() + at}, {frame.right(), frame.top() + at}, 0.014, WHITE);
    }
    QPainterPath edge;
    edge.addRoundedRect(frame, 0.05, 0.05);
    pen.Line(edge, 0.13, QColor(16, 20, 18, 215));
    pen.Line(edge, 0.075, QColor(214, 52, 46));
}

void Dumbbell(ItemPen& pen)
{
    pen.Rod({-0.32, 0}, {0.32, 0}, 0.07, QColor(190, 196, 202));
    for (const int side : {-1, 1}) {
        // The outer plate is the smaller one. It ends at 0.29, where the inner one begins, and the
        // inner one follows so that its edge stays whole.
        pen.Box(side * 0.34 - 0.05, -0.13, 0.1, 0.26, QColor(70, 76, 84));
        pen.Box(side * 0.24 - 0.05, -0.2, 0.1, 0.4, QColor(70, 76, 84));
    }
}

/// What stands there until the user's own picture is put in its place.
void EmptyPicture(ItemPen& pen)
{
    pen.Box(-0.42, -0.34, 0.84, 0.68, WHITE, 0.06);
    pen.Mark(Ring(0.07).translated(-0.2, -0.14), YELLOW);
    QPainterPath hills;
    hills.addPolygon(QPolygonF({{-0.36, 0.26}, {-0.1, -0.02}, {0.06, 0.14}, {0.2, 0.0}, {0.36, 0.26}}));
    pen.Mark(hills, QColor(96, 148, 108));
}

// Used twice, filled white by Draw and outlined by DrawCoachDetails, so that the rim fits the
// coloured body exactly.
QPainterPath Shoulders()
{
    QPainterPath path(QPointF(-0.42, 0.46));
    path.quadTo({-0.42, 0.05}, {-0.12, 0.02});
    path.lineTo(0.12, 0.02);
    path.quadTo({0.42, 0.05}, {0.42, 0.46});
    path.closeSubpath();
    return path;
}

// Centre of the face, and the point from which the cap is measured, so both move together.
constexpr QPointF HEAD(0, -0.16);

/// With the peak to the right.
QPainterPath Cap()
{
    // This is the leftmost point of the arc's circle, whose centre is 0.02 above HEAD, so no extra
    // line joins them. The arc starts at 180 degrees and sweeps -180, which in Qt leads clockwise
    // over the top to the right side, where the peak goes on.
    QPainterPath path(HEAD + QPointF(-0.2, -0.02));
    path.arcTo(QRectF(HEAD.x() - 0.2, HEAD.y() - 0.22, 0.4, 0.4), 180, -180);
    path.lineTo(HEAD + QPointF(0.36, 0.0));
    path.quadTo(HEAD + QPointF(0.36, 0.06), HEAD + QPointF(0.28, 0.06));
    path.lineTo(HEAD + QPointF(-0.2, 0.06));
    path.closeSubpath();
    return path;
}

// Size of the upright rectangle round a turned one. The absolute values make it hold in all
// quadrants: 180 degrees gives the size back, 90 swaps its sides, and 1.6 by 0.75 at 45 degrees
// needs (1.6 + 0.75) * 0.707 = 1.66 both ways.
Vector2 Turned(Vector2 size, float degrees)
{
    const float cosine = std::fabs(std::cos(degrees * Numbers::RADIANS));
    const float sine = std::fabs(std::sin(degrees * Numbers::RADIANS));
    return {size.x * cosine + size.y * sine, size.x * sine + size.y * cosine};
}

} // namespace

// Also the test for being a goal: SizeOf, Draw and ItemSolids::Build branch on whether there is a
// value, so a new kind of goal has to be entered here first. Small and large minigoals have no
// direction in their type and count as 180, open downwards.
std::optional<float> ItemDrawings::GoalDirection(OBJECT_TYPE item)
{
    switch (item) {
    case OBJECT_TYPE::GOAL_BACK:
    case OBJECT_TYPE::MINIGOAL_BACK:
        return 0.0f;
    case OBJECT_TYPE::GOAL_45:
        return 45.0f;
    case OBJECT_TYPE::GOAL_RIGHT:
    case OBJECT_TYPE::MINIGOAL_RIGHT:
        return 90.0f;
    case OBJECT_TYPE::GOAL_135:
        return 135.0f;
    case OBJECT_TYPE::GOAL_FRONT:
    case OBJECT_TYPE::MINIGOAL_FRONT:
    case OBJECT_TYPE::MINIGOAL_SMALL:
    case OBJECT_TYPE::MINIGOAL_LARGE:
        return 180.0f;
    case OBJECT_TYPE::GOAL_225:
        return 225.0f;
    case OBJECT_TYPE::GOAL_LEFT:
    case OBJECT_TYPE::MINIGOAL_LEFT:
        return 270.0f;
    case OBJECT_TYPE::GOAL_315:
        return 315.0f;
    default:
        return std::nullopt;
    }
}

// Measures before any turning. The default is the full-sized goal and is returned for items that
// are no goal too, so ask GoalDirection first.
Vector2 ItemDrawings::GoalSize(OBJECT_TYPE item)
{
    switch (item) {
    case OBJECT_TYPE::MINIGOAL_SMALL:
        return {0.7f, 0.4f};
    case OBJECT_TYPE::MINIGOAL_LARGE:
        return {1.1f, 0.55f};
    case OBJECT_TYPE::MINIGOAL_FRONT:
    case OBJECT_TYPE::MINIGOAL_BACK:
    case OBJECT_TYPE::MINIGOAL_LEFT:
    case OBJECT_TYPE::MINIGOAL_RIGHT:
        return {0.9f, 0.45f};
    default:
        return {1.5f, 0.65f};
    }
}

Vector2 ItemDrawings::SizeOf(OBJECT_TYPE item)
{
    if (const std::optional<float> direction = GoalDirection(item)) {
        const Vector2 size = GoalSize(item);
        // The 0.1 gives the thick posts and frame 0.05 on each side. It is added before turning,
        // so that it lies along the goal's own sides.
        return Turned({size.x + 0.1f, size.y + 0.1f}, *direction);
    }
    // Sizes leave out the pen's margin, which ItemPen adds itself. Turned variants have the two
    // numbers of their partner swapped, matching the quarter turn in Draw.
    switch (item) {
    case OBJECT_TYPE::CONE:
        return {0.56f, 0.6f};
    case OBJECT_TYPE::DISC_BLUE:
    case OBJECT_TYPE::DISC_RED:
    case OBJECT_TYPE::DISC_YELLOW:
    case OBJECT_TYPE::DISC_GREEN:
        return {0.5f, 0.5f};
    case OBJECT_TYPE::RING_BLUE:
    case OBJECT_TYPE::RING_RED:
    case OBJECT_TYPE::RING_YELLOW:
        return {1.1f, 1.1f};
    case OBJECT_TYPE::STICK:
        return {0.3f, 1.2f};
    case OBJECT_TYPE::STICK_FLAG:
        return {0.7f, 1.2f};
    case OBJECT_TYPE::LADDER_H:
        return {2.6f, 0.6f};
    case OBJECT_TYPE::LADDER_V:
        return {0.6f, 2.6f};
    case OBJECT_TYPE::COACH_BLACK:
    case OBJECT_TYPE::COACH_BROWN:
    case OBJECT_TYPE::COACH_YELLOW:
        return {0.9f, 1.0f};
    case OBJECT_TYPE::HURDLE:
        return {1.1f, 0.6f};
    case OBJECT_TYPE::HPOLE:
        return {1.7f, 0.6f};
    case OBJECT_TYPE::GYM_MAT:
        return {1.55f, 0.9f};
    case OBJECT_TYPE::VAULT_BOX:
        return {1.1f, 0.7f};
    case OBJECT_TYPE::VAULT_BOX_90:
        return {0.7f, 1.1f};
    case OBJECT_TYPE::REBOUNDER:
        return {0.95f, 0.95f};
    case OBJECT_TYPE::TRAMPOLINE:
        return {1.2f, 1.2f};
    case OBJECT_TYPE::GYMNASTIC_BENCH:
        return {2.05f, 0.45f};
    case OBJECT_TYPE::GYMNASTIC_BENCH_90:
        return {0.45f, 2.05f};
    case OBJECT_TYPE::STEP:
        return {1.05f, 0.45f};
    case OBJECT_TYPE::STEP_90:
        return {0.45f, 1.05f};
    case OBJECT_TYPE::BOSU:
        return {0.9f, 0.9f};
    case OBJECT_TYPE::QUAD:
        return {1.1f, 1.1f};
    case OBJECT_TYPE::CUSTOM_ITEM:
        return {0.9f, 0.9f};
    case OBJECT_TYPE::WEIGHT:
        return {0.85f, 0.45f};
    default:
        return BallDrawings::SizeOf(item);
    }
}

void ItemDrawings::Draw(OBJECT_TYPE item, ItemPen& pen)
{
    if (const std::optional<float> direction = GoalDirection(item)) {
        // Goal draws the opening downwards, which is direction 180, so only the difference is
        // turned: 0 for GOAL_FRONT, 90 clockwise for GOAL_LEFT, whose opening then points left.
        pen.Turn(*direction - 180);
        return Goal(pen, GoalSize(item));
    }
    switch (item) {
    case OBJECT_TYPE::CONE:
        return Cone(pen, 0, 0.28, 0.56);
    case OBJECT_TYPE::DISC_BLUE:
    case OBJECT_TYPE::DISC_RED:
    case OBJECT_TYPE::DISC_YELLOW:
    case OBJECT_TYPE::DISC_GREEN:
        return MarkerDisc(pen);
    case OBJECT_TYPE::RING_BLUE:
    case OBJECT_TYPE::RING_RED:
    case OBJECT_TYPE::RING_YELLOW:
        return Hoop(pen);
    case OBJECT_TYPE::STICK:
        return Pole(pen, 0);
    case OBJECT_TYPE::STICK_FLAG:
        return Flag(pen);
    case OBJECT_TYPE::LADDER_V:
        // The turn applies to all that follows, so the upright variant falls through into the same
        // drawing. The other turned items work alike.
        pen.Turn(90);
        [[fallthrough]];
    case OBJECT_TYPE::LADDER_H:
        return Ladder(pen);
    case OBJECT_TYPE::COACH_BLACK:
    case OBJECT_TYPE::COACH_BROWN:
    case OBJECT_TYPE::COACH_YELLOW:
        // Just the parts that take the user's colour. Face, cord and whistle-sized circle come
        // from DrawCoachDetails, on a layer that is not multiplied.
        pen.Fill(Shoulders(), WHITE);
        return pen.Fill(Cap(), WHITE);
    case OBJECT_TYPE::HURDLE:
        return Hurdle(pen);
    case OBJECT_TYPE::HPOLE:
        return PoleOnCones(pen);
    case OBJECT_TYPE::GYM_MAT:
        return GymMat(pen);
    case OBJECT_TYPE::VAULT_BOX_90:
        pen.Turn(90);
        [[fallthrough]];
    case OBJECT_TYPE::VAULT_BOX:
        return VaultBox(pen);
    case OBJECT_TYPE::REBOUNDER:
        return Rebounder(pen);
    case OBJECT_TYPE::TRAMPOLINE:
        return Trampoline(pen);
    case OBJECT_TYPE::GYMNASTIC_BENCH_90:
        pen.Turn(90);
        [[fallthrough]];
    case OBJECT_TYPE::GYMNASTIC_BENCH:
        return Bench(pen);
    case OBJECT_TYPE::STEP_90:
        pen.Turn(90);
        [[fallthrough]];
    case OBJECT_TYPE::STEP:
        return Step(pen);
    case OBJECT_TYPE::BOSU:
        return Bosu(pen);
    case OBJECT_TYPE::QUAD:
        return Quad(pen);
    case OBJECT_TYPE::CUSTOM_ITEM:
        return EmptyPicture(pen);
    case OBJECT_TYPE::WEIGHT:
        return Dumbbell(pen);
    default:
        return BallDrawings::Draw(item, pen);
    }
}

void ItemDrawings::DrawCoachDetails(ItemPen& pen)
{
    // A bright rim keeps dark coaches apart from dark fields.
    pen.Line(Shoulders(), 0.035, WHITE);
    QPainterPath face;
    face.addEllipse(HEAD, 0.18, 0.18);
    // The cap is cut out of the face because this layer lies over the coloured one and would
    // otherwise hide the cap.
    pen.Fill(face.subtracted(Cap()), QColor(236, 190, 154));
    pen.Line(Cap(), 0.03, WHITE);
    QPainterPath cord(QPointF(-0.13, 0.05));
    cord.lineTo(0, 0.24);
    cord.lineTo(0.13, 0.05);
    pen.Line(cord, 0.03, WHITE);
    pen.Circle(0, 0.28, 0.05, YELLOW);
}

QImage ItemDrawings::PictureOf(OBJECT_TYPE item, QColor color, int pixels)
{
    const Vector2 size = SizeOf(item);
    // The margin counts on both sides, so the whole picture fits. A cone of 0.56 by 0.6 at 84
    // pixels gives 84 / (0.6 + 0.24) = 100 per unit, and a picture of 80 by 84.
    const double scale = pixels / (std::max(size.x, size.y) + 2 * ItemPen::MARGIN);
    ItemPen pen(size, scale);
    Draw(item, pen);
    QImage picture = pen.Finish()->ToImage();
    for (int y = 0; y < picture.height(); ++y) { // only white takes the colour, the shadow stays black
        uchar* pixel = picture.scanLine(y);
        for (int x = 0; x < picture.width(); ++x, pixel += 4) {
            // Each channel is scaled by the colour: 250 with 128 becomes 125, 0 stays 0, and a
            // colour channel of 255 changes nothing. The fourth byte is left as it is.
            pixel[0] = uchar(pixel[0] * color.red() / 255);
            pixel[1] = uchar(pixel[1] * color.green() / 255);
            pixel[2] = uchar(pixel[2] * color.blue() / 255);
        }
    }
    if (ObjectModel::IsCoach(item)) {
        // Same size and scale as the first pen, so both pictures have equal pixels and match at 0,
        // 0. There is no second shadow, as the first layer already has one.
        ItemPen details(size, scale);
        DrawCoachDetails(details);
        QPainter(&picture).drawImage(0, 0, details.Finish(false)->ToImage());
    }
    return picture;
}
