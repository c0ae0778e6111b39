#include "scene2d/tokens/PlayerObjectBadges.h"

#include "board/PlayerView.h"
#include "engine/TextDrawing.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/items/BallDrawings.h"
#include "scene2d/items/ItemPen.h"
#include "scene2d/tokens/TokenDrawings.h"
#include "shell/Sports.h"

#include <map>

namespace {

using GROUP = TeamModel::APPEARANCE_GROUP;
using BADGE = PlayerBadges::BadgesEnum;

constexpr double RADIUS = 0.16;
constexpr double STEP = 0.13; ///< to the second of two alike

const QColor WHITE(255, 255, 255);
const QColor INK(24, 28, 32);
const QColor GREEN(34, 150, 84);
const QColor RED(214, 40, 40);
const QColor YELLOW(255, 209, 46);

/// Badges reach out of the token.
Rect AreaOf(GROUP shape)
{
    return TokenDrawings::WithMargin(TokenDrawings::WithMargin(TokenDrawings::AreaOf(shape)));
}

void DrawCaptain(ItemPen& pen)
{
    pen.Circle(0, 0, RADIUS, YELLOW);
    QPainterPath letter;
    letter.addText(0, 0, TextDrawing::Font(100, true), QStringLiteral("C"));
    const QRectF size = letter.boundingRect();
    const double scale = 1.15 * RADIUS / size.height();
    pen.Mark(QTransform::fromScale(scale, scale).map(letter.translated(-size.center())), INK);
}

void DrawHurt(ItemPen& pen)
{
    constexpr double ARM = 0.1;
    pen.Circle(0, 0, RADIUS, WHITE);
    pen.Line(QPointF(-ARM, 0), QPointF(ARM, 0), 0.07, RED);
    pen.Line(QPointF(0, -ARM), QPointF(0, ARM), 0.07, RED);
}

/// Up: comes onto the field.
void DrawChange(ItemPen& pen, bool in)
{
    pen.Circle(0, 0, RADIUS, in ? GREEN : RED);
    const double tip = in ? -0.095 : 0.095;
    QPainterPath arrow(QPointF(0, -tip));
    arrow.lineTo(0, tip);
    arrow.moveTo(-0.07, tip * 0.25);
    arrow.lineTo(0, tip);
    arrow.lineTo(0.07, tip * 0.25);
    pen.Line(arrow, 0.045, WHITE);
}

void DrawSoccerBall(ItemPen& pen, QColor color)
{
    constexpr int CORNERS = 5;
    pen.Circle(0, 0, RADIUS, color);
    QPolygonF patch;
    for (int i = 0; i < CORNERS; ++i) {
        const double angle = 2 * std::numbers::pi * i / CORNERS;
        const QPointF way(std::sin(angle), -std::cos(angle));
        patch << way * 0.07;
        pen.Line(way * 0.07, way * (RADIUS - 0.02), 0.025, INK);
    }
    QPainterPath path;
    path.addPolygon(patch);
    pen.Mark(path, INK);
}

/// The sport's ball or puck; for an own goal, on red.
void DrawGoal(ItemPen& pen, bool isOwn)
{
    using enum Sports::SPORTID;
    constexpr auto BALL = ObjectModel::OBJECT_TYPE::BALL;
    const Sports::SPORTID sport = Sports::m_CurrentSport;
    if (sport == SOCCER || sport == SOCIETY_SOCCER || sport == FUTSAL)
        return DrawSoccerBall(pen, isOwn ? RED : WHITE);
    pen.Circle(0, 0, RADIUS, isOwn ? RED : sport == RUGBY ? GREEN : WHITE); // its ball is white
    const double scale = (isOwn ? 1.4 : 1.8) * RADIUS / BallDrawings::SizeOf(BALL).x;
    pen.Painter().scale(scale, scale);
    BallDrawings::Draw(BALL, pen);
}

void DrawCard(ItemPen& pen, QColor color)
{
    pen.Box(-0.1, -0.14, 0.2, 0.28, color, 0.03);
}

void DrawIcon(ItemPen& pen, BADGE badge)
{
    switch (badge) {
    case BADGE::IN_FIELD:
        return DrawChange(pen, true);
    case BADGE::OUT_FIELD:
        return DrawChange(pen, false);
    case BADGE::GOAL_COUNT:
        return DrawGoal(pen, false);
    case BADGE::OWN_GOAL_COUNT:
        return DrawGoal(pen, true);
    case BADGE::YELLOW_CARD_COUNT:
        return DrawCard(pen, YELLOW);
    case BADGE::RED_CARD_COUNT:
        return DrawCard(pen, RED);
    case BADGE::CAPTAIN:
        return DrawCaptain(pen);
    case BADGE::HURT:
        return DrawHurt(pen);
    case BADGE::BADGES_COUNT:
        break;
    }
}

} // namespace

void PlayerObjectBadges::SetBadges(const PlayerView& player)
{
    const SceneObject* token = player.m_AssociatedGameObject;
    if (auto* badges = token ? token->FindBelow<PlayerObjectBadges>(true) : nullptr)
        badges->Show(player.badges);
}

void PlayerObjectBadges::Rebuild()
{
    if (!m_Badges.HasBadges()) {
        SetMesh(nullptr);
        return;
    }
    SetSharedMaterial(BoardPictures::MaterialFor(std::make_shared<PictureTexture>(Draw(m_Badges, m_Shape))));
    SetMesh(BoardPictures::QuadOver(TokenDrawings::WithMargin(AreaOf(m_Shape))));
}

std::shared_ptr<Picture> PlayerObjectBadges::Draw(const PlayerBadges& badges, GROUP shape)
{
    const Rect area = TokenDrawings::AreaOf(shape);
    const bool isRound = shape == GROUP::ROUND || shape == GROUP::ROUND_PICTURE;
    const bool isSlim = shape == GROUP::SHIRT || shape == GROUP::TRIANGLE;
    const QPointF reach(area.width / (isSlim ? 3.0 : 2.0), area.height / 2.0);
    ItemPen pen(AreaOf(shape).Size());
    // Towards a corner or side of the token; two alike side by side.
    const auto add = [&](int count, double x, double y, BADGE badge) {
        const double length = isRound ? std::hypot(x, y) : 1.0;
        for (int i = std::min(count, 2) - 1; i >= 0; --i) {
            pen.Painter().save();
            pen.MoveTo(reach.x() * x / length + i * (x < 0 ? -STEP : STEP), reach.y() * y / length);
            DrawIcon(pen, badge);
            pen.Painter().restore();
        }
    };
    add(badges.isHurt, -1, 0, BADGE::HURT);
    add(badges.inField, -0.6, 0.8, BADGE::IN_FIELD);
    add(badges.outField, 0.6, 0.8, BADGE::OUT_FIELD);
    add(badges.isCaptain, -1, -1, BADGE::CAPTAIN);
    add(badges.ownGoalCount, 0, -1, BADGE::OWN_GOAL_COUNT);
    add(badges.goalCount, 1, -1, BADGE::GOAL_COUNT);
    add(badges.yellowCardCount, 1, 0, BADGE::YELLOW_CARD_COUNT);
    add(badges.redCardCount > 0, 1, 0.3, BADGE::RED_CARD_COUNT);
    return pen.Finish();
}

QImage PlayerObjectBadges::IconOf(BADGE badge)
{
    static std::map<std::pair<Sports::SPORTID, BADGE>, QImage> icons;
    QImage& icon = icons[{Sports::m_CurrentSport, badge}];
    if (!icon.isNull())
        return icon;
    constexpr double REACH = RADIUS + 0.04; // with the edge
    constexpr double PIXELS_PER_UNIT = 240; // enough for the largest screens
    ItemPen pen(Vector2(1, 1) * float(2 * REACH), PIXELS_PER_UNIT);
    DrawIcon(pen, badge);
    const QImage drawn = pen.Finish(false)->ToImage();
    const int margin = int(ItemPen::MARGIN * PIXELS_PER_UNIT);
    return icon = drawn.copy(drawn.rect().adjusted(margin, margin, -margin, -margin));
}
