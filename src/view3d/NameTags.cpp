/*
 * Keeps a tag for each player who has something to show, paints them all on one sheet and lays
 * them over the finished picture of each camera that sees this layer. Renew collects the texts and
 * colours but paints nothing. Draw, called after a camera has drawn, repaints the sheet if the
 * scale differs from the painted one, finds each player's place on the screen and adds the tags
 * from far to near. The places on the sheet that Paint stores in the tags are what Draw later cuts
 * out.
 */
#include "view3d/NameTags.h"

#include "board/ExtensionMethods.h"
#include "board/PlayerView.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "engine/TextDrawing.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"
#include "view3d/eightbit/PixelObject.h"
#include "view3d/input/FollowTap.h"

#include <QPainter>

#include <algorithm>

namespace {

// In pixels of a picture that is 768 high.
constexpr float PICTURE_HEIGHT = 768.0f;
constexpr float LETTERS = 13.0f;
constexpr float HEIGHT = 20.0f;
constexpr float MARGIN = 6.0f;
constexpr float MAX_TEXT_WIDTH = 120.0f;

} // namespace

void NameTags::OnCreated()
{
    m_Sheet.emplace(Object());
    Keep(Camera::AfterDrawing.Subscribe([this](Camera* camera) {
        const bool liesFlat = !camera->Panoramic; // that one's picture bends
        if (!m_Tags.empty() && IsActiveAndEnabled() && liesFlat && (camera->Mask & Layers::Mask(Object()->Layer)))
            Draw(*camera);
    }));
}

void NameTags::OnLateFrame()
{
    // The exchange stores the new multiplier and returns the old one, so the scene is marked once
    // for each change. Draw then arrives at another scale and repaints.
    if (std::exchange(m_ShownMultiplier, m_Manager.nameSizeMultiplier) != m_Manager.nameSizeMultiplier)
        Scene::MarkChanged();
}

// ---- What they say

void NameTags::Renew()
{
    m_Tags.clear();
    // No scale above zero equals this, so the next Draw paints the new tags.
    m_PaintedPixels = 0.0f;
    m_IsOverOutline = RemoteSettingsWrapper::GetBool(QStringLiteral("NAME3D_USECOLLIDERINSCREEN"), true);
    // Before the early return, so that tags that were just cleared disappear from the picture too.
    Scene::MarkChanged();
    if (!Board3DManager::IsPlayerNamesActive())
        return;
    for (const Board3DManager::Entry& entry : m_Manager.view3DItems()) {
        const auto* const view = dynamic_cast<const PlayerView*>(entry.view.get());
        const QString text = view ? TextFor(*view->Player()) : QString();
        if (text.isEmpty())
            continue;
        // TextFor gives an empty text when the team is gone, and such players were skipped above,
        // so the pointer can be followed here.
        const std::vector<Color> colors = Board3DManager::ColorsOf(*view->Player()->m_TeamModel.lock());
        m_Tags.push_back({entry.object->FindBelow<Collider>(true),
                          text,
                          ExtensionMethods::MadeReadable(colors[2], colors[1]),
                          colors[1],
                          {}});
    }
}

QString NameTags::TextFor(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!team)
        return {};
    const bool isHome = team->IsHomeTeamModel();
    QStringList parts;
    if (Board3DManager::ShallShowNumberTag(isHome) && !player.m_Number.isEmpty())
        parts << player.m_Number;
    if (isHome ? UserSettings::m_ShowHomeTeamName3D : UserSettings::m_ShowAwayTeamName3D)
        parts << player.GetShortName();
    // Number 7 and name Ann give "7-Ann"; one part alone has no dash, and no parts give the empty
    // text that makes Renew skip the player.
    return parts.join(QLatin1Char('-'));
}

// ---- How they look

void NameTags::Paint(float pixels)
{
    m_PaintedPixels = pixels;
    // At least 1, since in a very low picture the size would round to 0.
    const QFont font = TextDrawing::Font(std::max(1, Numbers::Round(LETTERS * pixels)), true);
    const int height = Numbers::Round(HEIGHT * pixels);
    const float alpha = RemoteSettingsWrapper::GetFloat(QStringLiteral("NAME3D_ALPHA"), 0.8f);
    int width = 1;
    std::vector<QString> texts;
    for (Tag& tag : m_Tags) {
        const QString text = texts.emplace_back(TextDrawing::Shortened(tag.text, font, MAX_TEXT_WIDTH * pixels));
        // Rows are counted from the bottom of the sheet, as LabelSheet expects: with a height of
        // 20 the third tag starts at 40. Its width is that of the shortened text and a margin on
        // both sides.
        tag.place = {0, float(height) * float(texts.size() - 1),
                     std::ceil(TextDrawing::Width(text, font) + 2 * MARGIN * pixels), float(height)};
        width = std::max(width, int(tag.place.width));
    }
    QImage image(width, std::max(1, height * int(m_Tags.size())), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setFont(font);
    const double line = std::max(1.0f, pixels);
    for (size_t i = 0; i < m_Tags.size(); ++i) {
        const Tag& tag = m_Tags[i];
        // The painter counts from the top, so the row is turned over: with three tags of height 20
        // the image is 60 high, and the first tag's box starts at 40.
        const QRectF box(tag.place.x, image.height() - tag.place.YMax(), tag.place.width, tag.place.height);
        painter.setPen(QPen(tag.letters.WithAlpha(alpha).ToQt(), line));
        painter.setBrush(tag.ground.WithAlpha(alpha).ToQt());
        // A pen paints half of its width outside the outline; drawn further in by that half, the
        // border stays within its own row of the sheet.
        const double inset = line / 2;
        painter.drawRoundedRect(box.adjusted(inset, inset, -inset, -inset), 4 * pixels, 4 * pixels);
        painter.setPen(tag.letters.ToQt());
        TextDrawing::PaintLine(painter, box, texts[i]);
    }
    painter.end();
    m_Sheet->SetSheet(image);
}

// ---- Where they are

std::optional<Vector3> NameTags::PlaceOver(const Collider& player, const Camera::View& view) const
{
    const Bounds body = player.WorldBounds();
    if (!player.IsActiveAndEnabled() || !view.Sees(body))
        return {};
    if (const auto* const pixels = Board3DManager::inEightBitMode ? player.Object()->FindBelow<PixelObject>() : nullptr)
        return view.ToScreen(pixels->Top());
    const Vector3 middle = view.ToScreen(body.center);
    // The middle must lie beyond the near plane, or its place on the screen would mean nothing.
    if (middle.z <= view.Near())
        return {};
    if (!m_IsOverOutline)
        return view.ToScreen({body.center.x, body.Max().y, body.center.z});
    // Of two corners, the near one and the far one, whichever is seen higher.
    const Vector3 forward = view.LineOfSight(body.center);
    // The box's half size takes the signs of the line of sight, which picks the corner pointing
    // away from the camera: looking towards negative x with an extent of 0.5 gives -0.5.
    const Vector3 away(std::copysign(body.extents.x, forward.x), 0, std::copysign(body.extents.z, forward.z));
    const Vector3 top(body.center.x, body.Max().y, body.center.z);
    return Vector3(middle.x, std::max(view.ToScreen(top + away).y, view.ToScreen(top - away).y), middle.z);
}

void NameTags::Draw(const Camera& camera)
{
    // A picture 1536 high with a multiplier of 1 gives 2, so letters of 13 are painted 26 high.
    const float pixels = float(camera.PixelHeight()) / PICTURE_HEIGHT * m_Manager.nameSizeMultiplier;
    if (pixels != m_PaintedPixels)
        Paint(pixels);
    const SceneObject* const self = FollowTap::hiddenPlayer; // whose eyes these are
    const Camera::View view(camera);
    std::vector<std::pair<Vector3, const Tag*>> seen;
    for (const Tag& tag : m_Tags)
        if (tag.player && !(self && tag.player->Object()->IsBelow(self)))
            if (const std::optional<Vector3> place = PlaceOver(*tag.player, view))
                seen.emplace_back(*place, &tag);
    // Farthest first, because what is added later lies over the rest. Tags at equal depth keep the
    // order of m_Tags, so they don't swap from one picture to the next.
    std::ranges::stable_sort(seen, std::greater(), [](const auto& entry) { return entry.first.z; });

    m_Sheet->Begin(camera);
    for (const auto& [place, tag] : seen)
        m_Sheet->Add({place.x - tag->place.width / 2, place.y}, tag->place);
    m_Sheet->Draw();
}
