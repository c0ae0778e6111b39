/*
 * Draws the lines of sports fields and training grids with a FieldPen, in metres. A table built at
 * the first lookup gives each texture its size, corner radius and drawing function, and SizeOf,
 * CornersOf and Draw all go through it. Plain pen coordinates start at the middle of the field;
 * inside AtBothEnds, x counts from the end line into the field and y from the middle of that line.
 * Colour, width and dashes stay set on the pen until changed, so functions that switch to dashes
 * switch back before they return. Textures with zones draw the current sport's own field first and
 * their zones over it.
 */
#include "scene2d/field/FieldDrawings.h"

#include "shell/Sports.h"

#include <map>

namespace {

using FieldTexture = FieldModel::FieldTexture;
using SPORTID = Sports::SPORTID;

constexpr Color RED{0.78f, 0.16f, 0.2f};
constexpr Color BLUE{0.16f, 0.36f, 0.72f};
constexpr Color BOARDS{0.27f, 0.33f, 0.4f}; // round a rink
constexpr Color CREASE{0.6f, 0.8f, 0.96f};

// Size has the length in x and the width in y. Corners is the radius of the outline: 0 means
// square corners, and an empty value that the shape has no such outline, like the triangle.
struct Drawing
{
    Vector2 size; // metres
    void (*draw)(FieldPen&);
    std::optional<float> corners = 0.0f;
};

// ---- What several sports share

void Corners(FieldPen& end, float radius)
{
    // Angles run from the x axis towards y, so 0 to 90 on one side and -90 to 0 on the other both
    // open into the field.
    const float side = end.Size().y / 2;
    end.Arc(0, -side, radius, 0, 90);
    end.Arc(0, side, radius, -90, 90);
}

// Depths and the spot are measured from the goal line, widths across it with the goal in the
// middle. The field functions fill this by position, so the order of the members matters.
struct SoccerEnd
{
    float boxDepth, boxWidth;
    float areaDepth, areaWidth;
    float spot;
    float circle; // round the spot, and in the middle of the field
    float goal;
};

constexpr SoccerEnd ELEVEN{16.5f, 40.32f, 5.5f, 18.32f, 11.0f, 9.15f, 7.32f};

void SoccerField(FieldPen& pen, const SoccerEnd& measures)
{
    pen.Outline();
    pen.Across(0);
    pen.Circle(0, 0, measures.circle);
    pen.Spot(0, 0);
    pen.AtBothEnds([&measures](FieldPen& end) {
        end.Box(0, measures.boxDepth, measures.boxWidth);
        end.Box(0, measures.areaDepth, measures.areaWidth);
        end.Spot(measures.spot, 0);
        // Only the part outside the box is drawn. On a full-size field the circle reaches 11 +
        // 9.15 = 20.15 m, so 3.65 m of it stand out.
        end.ArcBeyond(measures.boxDepth, measures.spot, measures.circle);
        Corners(end, 1);
        end.Goal(measures.goal);
    });
}

/// An area round the goal: quarter circles from the posts, joined by a straight line.
void GoalCircle(FieldPen& end, float radius, float goal, bool dashed = false)
{
    // The dashes are switched off again at the end whatever they were before, so a caller that
    // wants them for its next lines has to set them anew.
    end.SetDashed(dashed);
    // The whole shape is as wide as the goal plus twice the radius: 3 + 2 * 6 = 15 m in handball.
    end.Arc(0, -goal / 2, radius, -90, 90);
    end.Line(radius, -goal / 2, radius, goal / 2);
    end.Arc(0, goal / 2, radius, 0, 90);
    end.SetDashed(false);
}

/// Short marks across the side line where the benches are, on both sides of the middle.
void BenchMarks(FieldPen& pen, std::initializer_list<float> places, float length)
{
    // Only the side line with positive y gets marks, each lying half inside and half outside the
    // field. A place of 5 gives marks at -5 and 5.
    const float side = pen.Size().y / 2;
    for (const float x : places)
        for (const float place : {-x, x})
            pen.Line(place, side - length / 2, place, side + length / 2);
}

/// Two posts with a bar between them, and no net.
void Posts(FieldPen& end, float x)
{
    // Posts are objects rather than lines on the ground, so a pen that doesn't draw bodies skips
    // them.
    if (!end.DrawsBodies)
        return;
    for (const float y : {-2.8f, 2.8f})
        end.Spot(x, y);
    end.Line(x, -2.8f, x, 2.8f);
}

/// A court that stands out from the ground around it.
void Court(FieldPen& pen, Color ground)
{
    // The ground comes before any line, since it would cover what is already there. Callers
    // therefore start with this.
    pen.Fill(-pen.Size().x / 2, -pen.Size().y / 2, pen.Size().x, pen.Size().y, ground);
    pen.Outline();
}

// ---- Each sport's own field

void Soccer(FieldPen& pen)
{
    SoccerField(pen, ELEVEN);
}

void SevenASide(FieldPen& pen)
{
    SoccerField(pen, {12, 24, 4, 12, 8, 6, 5});
}

void Foundation(FieldPen& pen)
{
    SoccerField(pen, {11.9f, 26.5f, 4.5f, 12.8f, 8.2f, 6.4f, 4.88f});
}

void BeachSoccer(FieldPen& pen)
{
    pen.Outline();
    pen.SetDashed(true);
    pen.Across(0);
    // Drawn apart from the goals below, so that the dashes apply to these lines only.
    pen.AtBothEnds([](FieldPen& end) { end.Line(9, -end.Size().y / 2, 9, end.Size().y / 2); });
    pen.SetDashed(false);
    pen.AtBothEnds([](FieldPen& end) { end.Goal(5.5f); });
}

void Futsal(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.Circle(0, 0, 3);
    pen.Spot(0, 0);
    pen.AtBothEnds([](FieldPen& end) {
        // The straight piece is 0.16 m longer than the goal is wide, which is 0.08 m for the post
        // on either side.
        GoalCircle(end, 6, 3.16f);
        end.Spot(6, 0);
        end.Spot(10, 0);
        for (const float y : {-5.0f, 5.0f}) // how far opponents keep away from the second mark
            end.Line(10, y - 0.2f, 10, y + 0.2f);
        Corners(end, 0.25f);
        end.Goal(3);
    });
    BenchMarks(pen, {5, 10}, 0.8f);
}

void Handball(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        GoalCircle(end, 6, 3);
        // The free-throw line ends at the side lines.
        end.SetDashed(true);
        // The angle at which the 9 m arc meets the side line. On a field 20 m wide that is
        // acos(8.5 / 9), about 19.2 degrees, which leaves 70.8 for each arc. The width may not
        // exceed 21 m, or acos has no result.
        const float angle = std::acos((end.Size().y / 2 - 1.5f) / 9) * Numbers::DEGREES;
        end.Arc(0, -1.5f, 9, -90 + angle, 90 - angle);
        end.Line(9, -1.5f, 9, 1.5f);
        end.Arc(0, 1.5f, 9, 0, 90 - angle);
        end.SetDashed(false);
        end.Line(7, -0.5f, 7, 0.5f);
        end.Line(4, -0.15f, 4, 0.15f);
        // A thicker stroke over the goal line; SetWidth without a value brings back the usual one
        // for the goal.
        end.SetWidth(0.16f); // between the posts
        end.Line(0, -1.5f, 0, 1.5f);
        end.SetWidth();
        end.Goal(3);
    });
    BenchMarks(pen, {4.5f}, 0.6f);
}

void Basketball(FieldPen& pen)
{
    pen.Outline();
    // The middle line passes the side lines by 0.15 m on both sides.
    const float beyond = pen.Size().y / 2 + 0.15f;
    pen.Line(0, -beyond, 0, beyond);
    pen.Circle(0, 0, 1.8f);
    pen.AtBothEnds([](FieldPen& end) {
        constexpr float BASKET = 1.575f;
        constexpr float SIDE = 6.6f; // of the three-point line, where it runs straight
        constexpr float REACH = 6.75f;
        end.Box(0, 5.8f, 4.9f);
        end.ArcBeyond(5.8f, 5.8f, 1.8f);
        // Along the lane, where players line up for free throws; a block keeps two of the places apart.
        constexpr float LANE = 2.45f;
        constexpr float MARK = 0.2f;
        for (const float x : {1.75f, 3.85f, 4.7f})
            for (const float side : {-1.0f, 1.0f})
                end.Line(x, side * LANE, x, side * (LANE + MARK));
        // Fill starts from the low corner, so the block on the negative side begins at -2.65 and
        // ends at the lane, while the other begins at the lane.
        for (const float y : {-LANE - MARK, LANE})
            end.Fill(2.6f, y, 0.4f, MARK, Color::White());
        // Where the straight line touches the arc: sqrt(6.75² - 6.6²) = 1.415, so the lines end
        // 2.99 m from the end line and the arc takes over there without a gap.
        const float corner = BASKET + std::sqrt(REACH * REACH - SIDE * SIDE);
        end.Line(0, -SIDE, corner, -SIDE);
        end.Line(0, SIDE, corner, SIDE);
        end.ArcBeyond(corner, BASKET, REACH);
        end.ArcBeyond(BASKET, BASKET, 1.25f);
        for (const float y : {-1.25f, 1.25f})
            end.Line(1.2f, y, BASKET, y);
        // The board and the ring hang above the floor and are no lines on it.
        if (end.DrawsBodies) {
            end.Line(1.2f, -0.9f, 1.2f, 0.9f);
            end.Circle(BASKET, 0, 0.23f);
        }
    });
    // For throw-ins, opposite the benches.
    for (const float x : {-1.0f, 1.0f}) {
        // On a court 28 m long the marks are at 14 - 8.325 = 5.675 m from the middle. They lie
        // wholly outside the side line.
        const float place = x * (pen.Size().x / 2 - 8.325f);
        pen.Line(place, -beyond - 0.15f, place, -pen.Size().y / 2);
    }
}

constexpr float RINK_CORNERS = 8.5f;

/// A spot with its circle, and the marks where players stand.
void FaceOffCircle(FieldPen& end, float x, float y)
{
    constexpr float RADIUS = 4.5f;
    end.Circle(x, y, RADIUS);
    end.Spot(x, y);
    // The signs mirror one set of strokes into the four quarters around the spot.
    for (const float ahead : {-1.0f, 1.0f})
        for (const float aside : {-1.0f, 1.0f}) {
            const auto line = [&](float x1, float y1, float x2, float y2) {
                end.Line(x + ahead * x1, y + aside * y1, x + ahead * x2, y + aside * y2);
            };
            constexpr float HASH = 0.85f; // half the way from one to the other
            // The height of the circle above the hash mark's x: sqrt(4.5² - 0.85²) = 4.42. The
            // mark starts there, so it touches the circle from outside.
            const float rim = std::sqrt(RADIUS * RADIUS - HASH * HASH);
            line(HASH, rim, HASH, rim + 0.6f);
            line(0.6f, 0.3f, 1.8f, 0.3f);
            line(0.6f, 0.3f, 0.6f, 1.2f);
        }
}

// The pen's colour changes from red to blue to that of the boards, and the order of the calls
// follows these groups. The last colour stays on the pen, so zones drawn over a rink get it as
// well.
void HockeyRink(FieldPen& pen, bool zones)
{
    constexpr float GOAL_LINE = 4;
    constexpr float ZONE = 22.86f; // its blue line included
    constexpr float WIDE = 0.3f;
    constexpr float CREASE_RADIUS = 1.8f;
    pen.SetColor(RED);
    pen.SetWidth(WIDE);
    pen.Across(0);
    pen.SetWidth();
    // Half a circle from the side line into the rink: 180 to 360 degrees points away from positive
    // y.
    pen.Arc(0, pen.Size().y / 2, 3, 180, 180); // the referees'
    pen.AtBothEnds([](FieldPen& end) {
        // The crease is filled before its rim and the goal line, so that both remain visible on
        // it.
        end.FillBeyond(GOAL_LINE, GOAL_LINE, CREASE_RADIUS, CREASE);
        end.ArcBeyond(GOAL_LINE, GOAL_LINE, CREASE_RADIUS);
        // Where the goal line meets the rounded corner.
        const float corner = RINK_CORNERS - GOAL_LINE;
        // How far the corner has drawn the side in at the goal line: 8.5 - sqrt(8.5² - 4.5²) =
        // 1.29. On a rink 30 m wide the line thus ends at 13.71 instead of 15.
        const float inset = RINK_CORNERS - std::sqrt(RINK_CORNERS * RINK_CORNERS - corner * corner);
        const float side = end.Size().y / 2 - inset;
        end.Line(GOAL_LINE, -side, GOAL_LINE, side);
        for (const float y : {-7.0f, 7.0f}) {
            FaceOffCircle(end, GOAL_LINE + 6, y);
            end.Spot(ZONE + 1.5f, y);
        }
        end.Goal(1.83f, GOAL_LINE);
    });
    pen.SetColor(BLUE);
    pen.Circle(0, 0, 4.5f);
    pen.Spot(0, 0);
    if (zones) {
        pen.SetWidth(WIDE);
        pen.AtBothEnds([](FieldPen& end) {
            // The stroke is centred on X, so half its width is taken off to have the far edge at
            // 22.86.
            constexpr float X = ZONE - WIDE / 2;
            end.Line(X, -end.Size().y / 2, X, end.Size().y / 2);
        });
    }
    pen.SetColor(BOARDS);
    // Comes last, so that the boards cover the ends of the lines that run up to them. The radius
    // has to agree with the corners that FieldOf gives for a rink.
    pen.Outline(RINK_CORNERS);
}

void IceHockey(FieldPen& pen)
{
    HockeyRink(pen, true);
}

void InlineHockey(FieldPen& pen)
{
    HockeyRink(pen, false);
}

void Rugby(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.Line(-0.6f, 0, 0.6f, 0); // the middle
    pen.AtBothEnds([](FieldPen& end) {
        // The length of 120 includes these 10 m at both ends, which leaves 100 between the goal
        // lines.
        constexpr float IN_GOAL = 10;
        const float side = end.Size().y / 2;
        end.Line(IN_GOAL, -side, IN_GOAL, side);
        end.Line(IN_GOAL + 22, -side, IN_GOAL + 22, side);
        // With a width of 70 the marks lie at 2.8, 20 and 30 m to either side of the middle.
        for (const float y : {2.8f, side - 15, side - 5}) // before the posts and where the long lines begin
            for (const float place : {-y, y})
                end.Line(IN_GOAL + 5, place - 1, IN_GOAL + 5, place + 1);
        end.SetDashed(true);
        end.Line(IN_GOAL + 40, -side, IN_GOAL + 40, side);
        for (const float y : {5.0f, 15.0f}) {
            // Ends at 10 + 50 = 60 m, the middle of a field 120 m long, where the lines from the
            // other end meet these.
            end.Line(IN_GOAL + 5, y - side, IN_GOAL + 50, y - side);
            end.Line(IN_GOAL + 5, side - y, IN_GOAL + 50, side - y);
        }
        end.SetDashed(false);
        Posts(end, IN_GOAL);
    });
}

void Volleyball(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    const Vector2 half = pen.Size() / 2;
    for (const float x : {-3.0f, 3.0f}) {
        pen.Across(x);
        pen.SetDashed(true); // the attack line goes on beside the court
        // Starts 0.2 m outside the side line and ends at 1.75, so the dashes don't run into the
        // solid line across the court.
        for (const float side : {-1.0f, 1.0f})
            pen.Line(x, side * (half.y + 0.2f), x, side * (half.y + 1.75f));
        pen.SetDashed(false);
    }
    // Behind the end lines, between two short marks, players serve.
    for (const float x : {-1.0f, 1.0f})
        for (const float y : {-half.y, half.y})
            pen.Line(x * (half.x + 0.2f), y, x * (half.x + 0.35f), y);
    // What follows is the net and its posts, so pens for lines alone stop here. Anything added to
    // the ground has to go above.
    if (!pen.DrawsBodies)
        return;
    // The net, between posts beside the court.
    const float post = half.y + 1;
    pen.SetWidth(0.12f);
    pen.Line(0, -post, 0, post);
    pen.SetWidth();
    pen.Spot(0, -post);
    pen.Spot(0, post);
}

// ---- Fields of other sports

void GaaField(FieldPen& pen)
{
    pen.Outline();
    pen.Line(0, -5, 0, 5);
    pen.AtBothEnds([](FieldPen& end) {
        const float side = end.Size().y / 2;
        for (const float line : {13.0f, 20.0f, 45.0f, 65.0f})
            end.Line(line, -side, line, side);
        end.Box(0, 4.5f, 14);
        end.Box(0, 13, 19);
        end.ArcBeyond(20, 20, 13);
        end.Spot(11, 0);
        end.Goal(6.5f);
    });
}

void GaaField2025(FieldPen& pen)
{
    GaaField(pen);
    pen.Across(0);
    // Measured from the middle of the goal line, but drawn only beyond the 20 m line, which it
    // meets sqrt(40² - 20²) = 34.6 m to either side.
    pen.AtBothEnds([](FieldPen& end) { end.ArcBeyond(20, 0, 40); });
}

void FieldHockey(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        const float side = end.Size().y / 2;
        end.Line(22.9f, -side, 22.9f, side);
        GoalCircle(end, 14.63f, 3.66f);
        // The same shape 5 m further out, dashed; GoalCircle goes back to solid lines for the spot
        // and goal.
        GoalCircle(end, 19.63f, 3.66f, true);
        end.Spot(6.4f, 0);
        end.Goal(3.66f);
    });
}

void IndoorHockey(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        GoalCircle(end, 9, 3);
        end.Spot(7, 0);
        end.Goal(3);
    });
}

void RinkHockey(FieldPen& pen)
{
    // The radius is given again as the corners of this texture in the table, and both have to
    // change together. The same goes for Floorball.
    pen.Outline(3);
    pen.Across(0);
    pen.Circle(0, 0, 3);
    pen.Spot(0, 0);
    pen.AtBothEnds([](FieldPen& end) {
        // Box takes its start, depth and width: this one runs from the goal line at 2.7 to 8.1,
        // where the spot lies on its edge.
        end.Box(2.7f, 5.4f, 9);
        end.ArcBeyond(2.7f, 2.7f, 1.5f);
        end.Spot(8.1f, 0);
        end.Goal(1.7f, 2.7f);
    });
}

void Floorball(FieldPen& pen)
{
    pen.Outline(3);
    pen.Across(0);
    pen.Spot(0, 0);
    pen.AtBothEnds([](FieldPen& end) {
        end.Box(2.85f, 4, 5);
        end.Box(3.5f, 1, 2.5f);
        end.Goal(1.6f, 3.5f);
        for (const float y : {-8.5f, 8.5f})
            end.Spot(3.5f, y);
    });
}

void Tennis(FieldPen& pen)
{
    Court(pen, {0.2f, 0.42f, 0.64f});
    pen.Along(-4.115f);
    pen.Along(4.115f);
    pen.Across(0);
    pen.Line(-6.4f, 0, 6.4f, 0);
    pen.AtBothEnds([](FieldPen& end) {
        // The service line is 6.4 m from the net, while an end counts from the base line: 11.885 -
        // 6.4 = 5.485.
        const float service = end.Size().x / 2 - 6.4f;
        end.Line(service, -4.115f, service, 4.115f);
        end.Line(0, 0, 0.3f, 0);
    });
}

void Badminton(FieldPen& pen)
{
    Court(pen, {0.17f, 0.5f, 0.4f});
    pen.Along(-2.59f);
    pen.Along(2.59f);
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        const float side = end.Size().y / 2;
        const float service = end.Size().x / 2 - 1.98f;
        end.Line(0.76f, -side, 0.76f, side);
        end.Line(service, -side, service, side);
        // Stops at the service line, 1.98 m short of the net, so the area in front of it stays
        // undivided.
        end.Line(0, 0, service, 0);
    });
}

void Pickleball(FieldPen& pen)
{
    Court(pen, {0.24f, 0.4f, 0.66f});
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        const float kitchen = end.Size().x / 2 - 2.13f;
        end.Line(kitchen, -end.Size().y / 2, kitchen, end.Size().y / 2);
        end.Line(0, 0, kitchen, 0);
    });
}

void Padel(FieldPen& pen)
{
    Court(pen, {0.15f, 0.38f, 0.67f});
    pen.Across(0);
    pen.Across(-6.95f);
    pen.Across(6.95f);
    pen.Line(-6.95f, 0, 6.95f, 0);
}

void VolleyballCourt(FieldPen& pen)
{
    Court(pen, {0.85f, 0.52f, 0.27f});
    // Draws the outline once more, which does no harm; the ground has to be there before it.
    Volleyball(pen);
}

void Netball(FieldPen& pen)
{
    pen.Outline();
    pen.Circle(0, 0, 0.45f);
    pen.AtBothEnds([](FieldPen& end) {
        const float third = end.Size().x / 3;
        end.Line(third, -end.Size().y / 2, third, end.Size().y / 2);
        end.ArcBeyond(0, 0, 4.9f);
        end.Spot(0, 0);
    });
}

void AmericanFootball(FieldPen& pen)
{
    constexpr float YARD = 0.9144f;
    const float side = pen.Size().y / 2;
    // The field is 120 yards long with the end zones, so these cover -60 to -50 and 50 to 60. They
    // are filled before the lines that border them.
    pen.Fill(-60 * YARD, -side, 10 * YARD, 2 * side, BLUE.WithAlpha(0.75f));
    pen.Fill(50 * YARD, -side, 10 * YARD, 2 * side, RED.WithAlpha(0.75f));
    pen.Outline();
    for (int yards = -50; yards <= 50; yards += 5)
        pen.Across(yards * YARD);
    // The numbers count up to the middle: -40 and 40 read 10, and 0 reads 50.
    for (int yards = -40; yards <= 40; yards += 10)
        for (const float y : {-side + 10, side - 10})
            pen.Text(QString::number(50 - std::abs(yards)), yards * YARD, y, 2.4f);
    // Strokes of 0.6 m at every yard. The two rows with positive y start 0.6 earlier, so that the
    // rows mirror each other and the outer ones stay inside the field.
    for (int yards = -49; yards < 50; ++yards)
        for (const float y : {-side, -2.82f, 2.82f - 0.6f, side - 0.6f})
            pen.Line(yards * YARD, y, yards * YARD, y + 0.6f);
    pen.AtBothEnds([](FieldPen& end) { Posts(end, 0); });
}

struct LacrosseField
{
    float goalLine; // from the end line
    float crease;
    float arc; // in front of the goal; 0: a box instead
};

void Lacrosse(FieldPen& pen, const LacrosseField& field)
{
    pen.Outline();
    pen.Across(0);
    pen.Spot(0, 0);
    pen.AtBothEnds([&field](FieldPen& end) {
        const float side = end.Size().y / 2;
        end.Circle(field.goalLine, 0, field.crease);
        // 18.3 m from the middle, measured from the end line: 50.3 - 18.3 = 32 on a field 100.6 m
        // long.
        const float restraining = end.Size().x / 2 - 18.3f;
        end.Line(restraining, -side, restraining, side);
        // An arc of 8 gives a second one at 12 m. With 0, two lines along the field close a box
        // with the line drawn above.
        if (field.arc > 0.0f) {
            end.ArcBeyond(field.goalLine, field.goalLine, field.arc);
            end.ArcBeyond(field.goalLine, field.goalLine, field.arc * 1.5f);
        } else {
            end.Line(0, -18.3f, restraining, -18.3f);
            end.Line(0, 18.3f, restraining, 18.3f);
        }
        end.Goal(1.83f, field.goalLine);
    });
}

void LacrosseUnified(FieldPen& pen)
{
    // Passes 0 to get the box and then adds the 8 m arc itself; passing 8 would replace the box
    // and bring the 12 m arc along.
    Lacrosse(pen, {13.7f, 2.74f, 0});
    pen.AtBothEnds([](FieldPen& end) { end.ArcBeyond(13.7f, 13.7f, 8); });
}

void LacrosseMen(FieldPen& pen)
{
    Lacrosse(pen, {13.7f, 2.74f, 0});
}

void LacrosseWomen(FieldPen& pen)
{
    Lacrosse(pen, {13.7f, 2.6f, 8});
}

// ---- The sport's own field

Drawing FieldOf(SPORTID sport)
{
    switch (sport) {
    case SPORTID::SOCIETY_SOCCER:
        return {{60, 40}, SevenASide};
    case SPORTID::HANDBALL:
        return {{40, 20}, Handball};
    case SPORTID::BASKETBALL:
        return {{28, 15}, Basketball};
    case SPORTID::FUTSAL:
        return {{40, 20}, Futsal};
    case SPORTID::ICE_HOCKEY:
        return {{60, 30}, IceHockey, RINK_CORNERS};
    case SPORTID::INLINE_HOCKEY:
        return {{60, 30}, InlineHockey, RINK_CORNERS};
    case SPORTID::RUGBY:
        return {{120, 70}, Rugby};
    case SPORTID::VOLLEY:
        return {{18, 9}, Volleyball};
    // Sports without a case of their own get the full-size soccer field.
    default:
        return {{105, 68}, Soccer};
    }
}

const Drawing& OwnField()
{
    // Set by the sport at the first call and kept for the rest of the run. A later change of the
    // sport doesn't reach it.
    static const Drawing own = FieldOf(Sports::m_CurrentSport);
    return own;
}

// ---- Its field with zones to train in

/// Equal parts, as many as there are columns and rows.
void Zones(FieldPen& pen, int columns, int rows)
{
    pen.SetDashed(true);
    // Starts at 1 because the outline already draws the edges, so a count of 1 adds no line. Three
    // columns on 105 m give lines at -17.5 and 17.5. The cast keeps i / columns from being a
    // division of whole numbers.
    for (int i = 1; i < columns; ++i)
        pen.Across(pen.Size().x * (float(i) / columns - 0.5f));
    for (int i = 1; i < rows; ++i)
        pen.Along(pen.Size().y * (float(i) / rows - 0.5f));
    pen.SetDashed(false);
}

// The counts are template parameters because Drawing holds a plain function pointer, which can't
// carry values along.
template <int COLUMNS, int ROWS>
void WithZones(FieldPen& pen)
{
    OwnField().draw(pen);
    Zones(pen, COLUMNS, ROWS);
}

/// Five lanes: wings, half-spaces and centre.
void Lanes(FieldPen& pen)
{
    pen.SetDashed(true);
    // Shares of the width, from the middle. On 68 m they are 9.18 and 20.13, close to the edges of
    // the goal area (9.16) and the box (20.16), so the lanes go on from those lines.
    for (const float y : {0.135f, 0.296f}) {
        pen.Along(pen.Size().y * y);
        pen.Along(pen.Size().y * -y);
    }
    pen.SetDashed(false);
}

void Channels(FieldPen& pen)
{
    OwnField().draw(pen);
    Lanes(pen);
}

/// Where the lines of a team leave room between them.
void BetweenLines(FieldPen& pen)
{
    OwnField().draw(pen);
    const Vector2 size = pen.Size();
    // Left edges of three strips, each 0.12 of the length: -0.3 to -0.18, -0.06 to 0.06 and 0.18
    // to 0.3.
    for (const float x : {-0.3f, -0.06f, 0.18f})
        pen.Shade(size.x * x, -size.y / 2, size.x * 0.12f, size.y);
}

/// Lanes that the outer thirds cut and the middle one leaves open.
void PositionalGrid(FieldPen& pen)
{
    OwnField().draw(pen);
    Lanes(pen);
    pen.SetDashed(true);
    // On 105 m, 0.343 is 36 m from the middle, where the box begins (52.5 - 16.5); 0.17 is 17.85
    // m.
    for (const float x : {-0.343f, -0.17f, 0.17f, 0.343f})
        pen.Across(pen.Size().x * x);
    pen.SetDashed(false);
}

void Diagonals(FieldPen& pen)
{
    OwnField().draw(pen);
    const Vector2 half = pen.Size() / 2;
    pen.SetDashed(true);
    pen.Line(-half.x, -half.y, half.x, half.y);
    pen.Line(-half.x, half.y, half.x, -half.y);
    pen.SetDashed(false);
}

void HalfSpaces(FieldPen& pen)
{
    OwnField().draw(pen);
    const Vector2 size = pen.Size();
    // Fills the lanes between the lines that Lanes would draw: 0.161 is 0.296 - 0.135, so the
    // strips run from -0.296 to -0.135 and from 0.135 to 0.296.
    for (const float y : {-0.296f, 0.135f})
        pen.Shade(-size.x / 2, size.y * y, size.x, size.y * 0.161f);
}

/// Six by three zones, the one before the box marked.
void Fourteen(FieldPen& pen)
{
    WithZones<6, 3>(pen);
    const Vector2 zone{pen.Size().x / 6, pen.Size().y / 3};
    // The fifth column from the left in the middle row: on 105 by 68 m, x from 17.5 to 35 and y
    // from -11.3 to 11.3. Counted column by column it is 4 * 3 + 2 = 14.
    pen.Shade(zone.x, -zone.y / 2, zone.x, zone.y);
}

/// Beside the box, where most last passes come from.
void Assists(FieldPen& pen)
{
    OwnField().draw(pen);
    const Vector2 size = pen.Size();
    // Two areas from the outer lane lines to the side lines, over the last fifth of the length;
    // the third one below lies in the middle lane before them.
    for (const float y : {-0.5f, 0.296f})
        pen.Shade(size.x * 0.3f, size.y * y, size.x * 0.2f, size.y * 0.204f);
    pen.Shade(size.x * 0.17f, size.y * -0.135f, size.x * 0.13f, size.y * 0.27f);
}

// ---- Parts of a soccer field, and shapes

/// The end of a full-size field, its goal on the right.
void SoccerPart(FieldPen& pen)
{
    // There is one goal only, so this works from the middle of the drawing instead of with
    // AtBothEnds. The measures stay those of a full-size field whatever the size, so the width
    // must have room for the box.
    const float goalLine = pen.Size().x / 2;
    pen.Outline();
    pen.Box(goalLine - ELEVEN.boxDepth, ELEVEN.boxDepth, ELEVEN.boxWidth);
    pen.Box(goalLine - ELEVEN.areaDepth, ELEVEN.areaDepth, ELEVEN.areaWidth);
    pen.Spot(goalLine - ELEVEN.spot, 0);
    // Half the opening of the arc before the box: acos(5.5 / 9.15) is about 53 degrees. It runs
    // from 127 to 233 degrees, around the direction away from the goal.
    const float half = std::acos((ELEVEN.boxDepth - ELEVEN.spot) / ELEVEN.circle) * Numbers::DEGREES;
    pen.Arc(goalLine - ELEVEN.spot, 0, ELEVEN.circle, 180 - half, 2 * half);
    // The goal stands behind the line, outside the field's size.
    if (pen.DrawsBodies)
        pen.Box(goalLine, 2, ELEVEN.goal);
}

void HalfField(FieldPen& pen)
{
    SoccerPart(pen);
    // The left edge is the middle line here, so the half of the centre circle on this side shows.
    pen.Arc(-pen.Size().x / 2, 0, ELEVEN.circle, -90, 180);
}

void TwoBoxes(FieldPen& pen)
{
    pen.Outline();
    pen.Across(0);
    pen.AtBothEnds([](FieldPen& end) {
        end.Box(0, ELEVEN.boxDepth, ELEVEN.boxWidth);
        end.Box(0, ELEVEN.areaDepth, ELEVEN.areaWidth);
        end.Spot(ELEVEN.spot, 0);
        end.Goal(ELEVEN.goal);
    });
}

void Square(FieldPen& pen)
{
    pen.Outline();
    Zones(pen, 2, 2);
}

void Triangle(FieldPen& pen)
{
    const Vector2 half = pen.Size() / 2;
    pen.Line(-half.x, half.y, half.x, half.y);
    pen.Line(half.x, half.y, 0, -half.y);
    pen.Line(0, -half.y, -half.x, half.y);
}

void Circles(FieldPen& pen)
{
    // Touches the edges of the square drawing. The radius of 15 in the table is half of its 30 m,
    // which makes the rounded outline this same circle.
    pen.Circle(0, 0, pen.Size().y / 2);
    pen.SetDashed(true);
    pen.Circle(0, 0, pen.Size().y / 4);
    pen.SetDashed(false);
}

const Drawing* Find(FieldTexture texture)
{
    // Takes size and corners from the sport's own field, so that zones fit a rink as well as a
    // pitch.
    const auto own = [](void (*draw)(FieldPen&)) { return Drawing{OwnField().size, draw, OwnField().corners}; };
    // Built once, at the first lookup, so the entries made with own stay with the sport of that
    // moment. The map doesn't change afterwards, and pointers into it remain valid.
    static const std::map<FieldTexture, Drawing> drawings{
        {FieldTexture::FULL_PITCH, OwnField()},
        {FieldTexture::FOUNDATION_PITCH, {{73, 46}, Foundation}},
        {FieldTexture::PITCH_THIRDS, own(WithZones<3, 1>)},
        {FieldTexture::PITCH_QUARTERS, own(WithZones<4, 1>)},
        {FieldTexture::PITCH_CHANNELS, own(Channels)},
        {FieldTexture::PITCH_BETWEEN_LINES, own(BetweenLines)},
        {FieldTexture::QUARTERS_AND_THIRDS, own(WithZones<4, 3>)},
        {FieldTexture::X1, {{52.5f, 68}, HalfField}},
        {FieldTexture::X2, {{35, 68}, SoccerPart}},
        {FieldTexture::X3, {{25, 45}, SoccerPart}},
        {FieldTexture::X4, {{60, 45}, TwoBoxes}},
        {FieldTexture::X5, {{30, 20}, Square}},
        {FieldTexture::BRASTOLA, own(PositionalGrid)},
        {FieldTexture::QOIN, own(Diagonals)},
        {FieldTexture::GAA, {{140, 85}, GaaField}},
        {FieldTexture::HANDBALL_PITCH, {{40, 20}, Handball}},
        {FieldTexture::RUGBY, {{120, 70}, Rugby}},
        {FieldTexture::FIELDHOCKEY, {{91.4f, 55}, FieldHockey}},
        {FieldTexture::TENNIS, {{23.77f, 10.97f}, Tennis}},
        {FieldTexture::VOLLEY, {{18, 9}, VolleyballCourt}},
        {FieldTexture::FUT7, {{60, 40}, SevenASide}},
        {FieldTexture::TRIANGLE, {{30, 26}, Triangle, {}}},
        {FieldTexture::CIRCLE, {{30, 30}, Circles, 15.0f}},
        {FieldTexture::FLOORBALL, {{40, 20}, Floorball, 3.0f}},
        {FieldTexture::LACROSSE, {{100.6f, 54.9f}, LacrosseUnified}},
        {FieldTexture::BADMINTON, {{13.4f, 6.1f}, Badminton}},
        {FieldTexture::NFL, {{109.7f, 48.8f}, AmericanFootball}},
        {FieldTexture::PITCH_QYN, own(HalfSpaces)},
        {FieldTexture::PITCH_NAG, own(WithZones<3, 3>)},
        {FieldTexture::PITCH_HOR, own(WithZones<1, 4>)},
        {FieldTexture::PITCH_14, own(Fourteen)},
        {FieldTexture::PITCH_ASSISTS, own(Assists)},
        {FieldTexture::LACROSSE_MEN, {{100.6f, 54.9f}, LacrosseMen}},
        {FieldTexture::LACROSSE_WOMEN, {{100.6f, 54.9f}, LacrosseWomen}},
        {FieldTexture::BEACH_SOCCER, {{36, 27}, BeachSoccer}},
        {FieldTexture::FUTSAL_GRASS, {{40, 20}, Futsal}},
        {FieldTexture::NETBALL, {{30.5f, 15.25f}, Netball}},
        {FieldTexture::INDOORHOCKEY, {{44, 22}, IndoorHockey}},
        {FieldTexture::RINKHOCKEY, {{40, 20}, RinkHockey, 3.0f}},
        {FieldTexture::PICKLEBALL, {{13.41f, 6.1f}, Pickleball}},
        {FieldTexture::PADEL, {{20, 10}, Padel}},
        {FieldTexture::GAA_2025, {{140, 85}, GaaField2025}},
    };
    const auto found = drawings.find(texture);
    // A texture without an entry, such as a photo, gives null, which the functions below turn into
    // an empty value or no drawing.
    return found == drawings.end() ? nullptr : &found->second;
}

} // namespace

std::optional<Vector2> FieldDrawings::SizeOf(FieldTexture texture)
{
    const Drawing* drawing = Find(texture);
    return drawing ? std::optional(drawing->size) : std::nullopt;
}

std::optional<float> FieldDrawings::CornersOf(FieldTexture texture)
{
    const Drawing* drawing = Find(texture);
    // Empty for an unknown texture and for the triangle alike; SizeOf tells the two apart.
    return drawing ? drawing->corners : std::nullopt;
}

void FieldDrawings::Draw(FieldTexture texture, FieldPen& pen)
{
    // The pen should have the size that SizeOf gives: outlines follow the pen, but many marks are
    // at fixed distances in metres.
    if (const Drawing* drawing = Find(texture))
        drawing->draw(pen);
}
