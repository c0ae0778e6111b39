/*
 * Paints the labels of the viewer's players onto one sheet and, after the main camera has drawn,
 * places the matching parts of it on the screen. Draw collects the texts in each frame and calls
 * Paint only if one of them is not on the sheet or the pixel ratio is another. Changing a team's
 * look empties the map of painted labels, which makes the next Draw paint again. What a label says
 * follows from the switches of its side in ViewerObjects.
 */
#include "viewer/ViewerNames.h"

#include "engine/Interface.h"
#include "engine/Scene.h"
#include "engine/TextDrawing.h"

#include <QPainter>
#include <QPainterPath>
#include <QQuickWindow>

#include <algorithm>

namespace {

constexpr int DISTANCES = 3;
constexpr float ENDS[]{170.0f, 230.0f}; ///< of what is near, and of the middle; in the viewer's units
constexpr int LETTERS[DISTANCES]{14, 12, 10};

// In whole pixels: size 14 at a pixel ratio of 1 gives 16.1, so 16.
float LetterHeight(int distance, float pixelRatio)
{
    return std::round(1.15f * float(LETTERS[distance]) * pixelRatio);
}

QFont FontFor(int distance, float pixelRatio)
{
    return TextDrawing::Font(Numbers::Round(float(LETTERS[distance]) * pixelRatio), true);
}

} // namespace

void ViewerNames::OnCreated()
{
    // Must come before the subscription, since Draw uses the sheet.
    m_Sheet.emplace(Object());
    Keep(Camera::AfterDrawing.Subscribe([this](const Camera* camera) {
        if (camera == Camera::Main())
            Draw(*camera);
    }));
}

// ---- What they say

QString ViewerNames::TextOf(const ViewerObjects::Placed& placed) const
{
    // Who has no team is not subject to any side's switches.
    if (placed.team == ViewerObjects::NO_TEAM)
        return placed.label;
    const ViewerObjects::Side& side = m_Objects.Of(placed.team);
    if (!side.isShown || !(side.showsNumbers || side.showsNames))
        return {};
    // The first hyphen counts: "10-Silva" gives "10" and "Silva". Without one, end is -1, and both
    // left(-1) and mid(0) give the whole label.
    const qsizetype end = placed.label.indexOf(QLatin1Char('-')); // of the number
    return side.showsNumbers && side.showsNames ? placed.label
           : side.showsNumbers                  ? placed.label.left(end)
                                                : placed.label.mid(end + 1);
}

QString ViewerNames::TextOver(const ViewerObjects::Placed& placed) const
{
    const Camera* const camera = Camera::Main();
    return camera && camera->WorldToScreen(placed.object->Position()).z >= 0 ? TextOf(placed) : QString();
}

// ---- How they look

void ViewerNames::SetGround(int team, const QImage& picture)
{
    m_Looks[size_t(team)].ground = picture;
    Renew();
}

void ViewerNames::SetColor(int team, Color letters)
{
    m_Looks[size_t(team)].letters = letters;
    Renew();
}

void ViewerNames::Renew()
{
    // Draw then misses its labels in the map and has them painted anew.
    m_Painted.clear();
    Scene::MarkChanged();
}

// Replaces the whole sheet, so labels that are not passed are gone from it afterwards.
void ViewerNames::Paint(const std::vector<Label>& labels, float pixelRatio)
{
    constexpr float WIDEST = 2048; // any graphics card takes that
    m_PixelRatio = pixelRatio;
    m_Painted.clear();
    // For each distance, so that a camera that moves finds them painted. Row by row, from the top.
    Vector2 end;
    float rowHeight = 0;
    for (Label label : labels)
        for (label.distance = 0; label.distance < DISTANCES; ++label.distance) {
            const float letters = TextDrawing::Width(label.text, FontFor(label.distance, pixelRatio));
            // In proportion to the text: letters 60 wide and 16 high get a box of 87 by 46. The
            // upper limit keeps even the longest label within one row.
            const Vector2 size{std::ceil(std::clamp(letters * 87 / 60, 20.0f * pixelRatio, WIDEST)),
                               std::ceil(LetterHeight(label.distance, pixelRatio) * 43 / 15)};
            // Starts a new row below the highest label of this one. A label at the left edge
            // always fits, as none is wider than the sheet.
            if (end.x + size.x > WIDEST) {
                end = {0, end.y + rowHeight};
                rowHeight = 0;
            }
            m_Painted[label] = {end.x, end.y, size.x, size.y};
            end.x += size.x;
            rowHeight = std::max(rowHeight, size.y);
        }
    QImage sheet(int(WIDEST), std::max(1, int(end.y + rowHeight)), QImage::Format_ARGB32_Premultiplied);
    sheet.fill(Qt::transparent);
    QPainter painter(&sheet);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    for (auto& [label, part] : m_Painted) {
        PaintLabel(painter, {part.x, part.y, part.width, part.height}, label, pixelRatio);
        // Painting counts from the top, the sheet's parts from the bottom: on a sheet 100 high, a
        // label 46 high in the top row ends up at 54. This has to follow the painting, which needs
        // the old value.
        part.y = float(sheet.height()) - part.YMax();
    }
    painter.end();
    m_Sheet->SetSheet(sheet);
}

void ViewerNames::PaintLabel(QPainter& painter, const QRectF& box, const Label& label, float pixelRatio) const
{
    const Look& look = m_Looks[size_t(label.team)];
    const QFont font = FontFor(label.distance, pixelRatio);
    const double height = LetterHeight(label.distance, pixelRatio);
    // With letters 16 high at a pixel ratio of 1, they begin 10 below the top of the box, and the
    // plate reaches from 8 to 28.
    const QRectF letters(box.x(), box.y() + height - 6 * pixelRatio, box.width(), height);
    if (!look.ground.isNull()) {
        painter.drawImage(box, look.ground);
    } else { // a plate with a point towards the player
        const bool isHome = label.team == ViewerObjects::HOME;
        const double middle = box.center().x();
        // The outline is one pixel ratio wide and half of it lies outside the plate, hence the
        // room left in the box.
        const double width = std::min(box.width() - pixelRatio, TextDrawing::Width(label.text, font) + height * 0.8);
        const double point = 4 * pixelRatio;
        QPainterPath plate;
        plate.addRoundedRect(QRectF(middle - width / 2, letters.y() - 2 * pixelRatio, width, height + 4 * pixelRatio),
                             point, point);
        const double end = plate.boundingRect().bottom();
        QPainterPath tip;
        // Begins 1 above the plate's lower edge, so that both overlap and united() gives a single
        // outline.
        tip.addPolygon(QPolygonF({{middle - point, end - 1}, {middle + point, end - 1}, {middle, box.bottom() - 1}}));
        tip.closeSubpath();
        painter.setPen(QPen(isHome ? QColor(120, 136, 170) : QColor(130, 136, 146), pixelRatio)); // tells two apart
        painter.setBrush(isHome ? QColor(28, 44, 74) : QColor(250, 250, 250));
        painter.drawPath(plate.united(tip));
    }
    painter.setFont(font);
    painter.setPen(look.letters.ToQt());
    TextDrawing::PaintLine(painter, letters, TextDrawing::Shortened(label.text, font, float(box.width())));
}

// ---- Where they are

void ViewerNames::Draw(const Camera& camera)
{
    const QQuickWindow* const window = Interface::Window();
    const auto pixelRatio = float(window ? window->effectiveDevicePixelRatio() : 1.0);
    const float gap = 4 * pixelRatio;
    const Camera::View view(camera);
    std::vector<Label> labels;
    std::vector<std::pair<Vector3, Label>> seen;
    for (const auto& [id, placed] : m_Objects.All()) {
        const QString text = TextOf(placed);
        if (text.isEmpty())
            continue;
        // Measured between local positions, to be in the same units as ENDS. This presumes that
        // the camera and the objects share the space they are placed in.
        const float away = (placed.object->LocalPosition() - camera.Object()->LocalPosition()).Length();
        // Those without a team look like the away team, which also keeps the index into m_Looks
        // within its two entries.
        const int team = placed.team == ViewerObjects::HOME ? ViewerObjects::HOME : ViewerObjects::AWAY;
        // Labels behind the camera are listed too, so that turning towards them needs no new
        // painting.
        labels.push_back({text, team, away <= ENDS[0] ? 0 : away <= ENDS[1] ? 1 : 2});
        if (const Vector3 place = view.ToScreen(placed.object->Position()); place.z >= 0)
            seen.emplace_back(place, labels.back());
    }
    const auto isPainted = [this](const Label& label) { return m_Painted.contains(label); };
    // The ratio starts at 0, so the first Draw paints in any case.
    if (pixelRatio != m_PixelRatio || !std::ranges::all_of(labels, isPainted))
        Paint(labels, pixelRatio);
    if (seen.empty())
        return;
    const auto distance = [](const auto& label) { return label.first.z; };
    // The farthest come first and are drawn over by nearer ones. At equal depth the order of the
    // ids stays, so labels do not swap places between frames.
    std::ranges::stable_sort(seen, std::ranges::greater(), distance); // where they overlap, the near one is read
    m_Sheet->Begin(camera);
    for (const auto& [place, label] : seen) {
        const Rect& part = m_Painted.at(label);
        m_Sheet->Add({place.x - part.width / 2, place.y + gap}, part);
    }
    m_Sheet->Draw();
}
