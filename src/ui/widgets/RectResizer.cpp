#include "ui/widgets/RectResizer.h"

#include <algorithm>
#include <cmath>

QRectF RectResizer::Dragged(const QRectF& rect, QPointF way) const
{
    const auto held = [](double place, double least, double most) { return std::max(least, std::min(place, most)); };
    const QPointF corner(held(rect.x() + way.x(), boundary.left(), boundary.right() - rect.width()),
                         held(rect.y() + way.y(), boundary.top(), boundary.bottom() - rect.height()));
    return {corner, rect.size()};
}

QRectF RectResizer::Resized(const QRectF& rect, QPointF way, Corner corner) const
{
    const bool isLeft = corner == TopLeft || corner == BottomLeft;
    const bool isTop = corner == TopLeft || corner == TopRight;
    const double aspect = rect.width() / rect.height();
    // Whichever side the finger takes further leads.
    const double across = isLeft ? -way.x() : way.x();
    const double upright = (isTop ? -way.y() : way.y()) * aspect;
    const double growth = std::fabs(across) >= std::fabs(upright) ? across : upright;
    const double room = std::min(isLeft ? rect.right() - boundary.left() : boundary.right() - rect.left(),
                                 aspect * (isTop ? rect.bottom() - boundary.top() : boundary.bottom() - rect.top()));
    const double width = std::min(std::max(rect.width() + growth, minWidth), room);
    QRectF resized(rect.topLeft(), QSizeF(width, width / aspect));
    if (isLeft)
        resized.moveRight(rect.right());
    if (isTop)
        resized.moveBottom(rect.bottom());
    return resized;
}
