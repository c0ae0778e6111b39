/*
 * Turns a player, his view on a board or a bare team into a plain value that holds all a token
 * shows, and paints that value with QPainter. The Of functions collect colours, texts and
 * pictures; Draw then needs neither player nor team, fits token, marker and tag into the box by
 * one common scale, and hands back the pictures it used. The item at the end keeps the value and
 * those pictures between paints, which matters because the name tag's cache holds its picture
 * weakly.
 */
#include "teams/PlayerPreview.h"

#include "board/PlayerView.h"
#include "board/SportsPositions.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/items/ItemPen.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "scene2d/tokens/NameTagRenderer.h"

namespace {

constexpr double TAG_WIDTH = 1.96;
constexpr double TAG_HEIGHT = 0.4;
constexpr double GAP = 0.03; ///< between token and tag, less than on the field

// The area's y is its lower edge with y up, so the upper edge becomes Qt's top: y 0 and height 2
// give top -2 and bottom 0.
QRectF ToQt(const Rect& area) ///< y down
{
    return {area.x, -area.y - area.height, area.width, area.height};
}

/// Shrunk first, since painters lose thin lines of pictures that are much larger than their place. White ones may get a
/// colour.
void DrawPicture(QPainter& painter, const QRectF& place, const Picture& picture, std::optional<Color> tint = {})
{
    QImage image = picture.ToImage().convertToFormat(QImage::Format_ARGB32_Premultiplied);
    // The painter's whole transform counts, so this is the size in device pixels. A place that
    // rounds to none skips the shrinking, and a picture narrower than its place is left for
    // drawImage to stretch.
    const QSize pixels = painter.deviceTransform().mapRect(place).size().toSize();
    if (pixels.width() > 0 && pixels.height() > 0 && image.width() > pixels.width())
        image = image.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    painter.drawImage(place, tint ? TokenDrawings::Tinted(std::move(image), *tint) : image);
}

/// The last one is there for all that still show it: in lists and dialogs it is often the next one, too.
std::shared_ptr<Picture> NameTagPicture(const NameTagLook& look, const QString& name)
{
    static NameTagLook lastLook;
    static QString lastName;
    static std::weak_ptr<Picture> last;
    std::shared_ptr<Picture> tag = last.lock();
    // Look and name together are the key. Once nobody keeps the picture, the weak pointer is empty
    // and the tag is drawn anew even for the same key.
    if (!tag || lastLook != look || lastName != name) {
        tag = NameTagRenderer::Draw(look, *GameObjectManager::DrawNameTag(name));
        lastLook = look;
        lastName = name;
        last = tag;
    }
    return tag;
}

} // namespace

TokenPreview TokenPreview::Of(PlayerModel& player)
{
    TokenPreview token;
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    // Without a team there is nobody to ask for colours: the token keeps its defaults, with
    // neither number nor name.
    if (!team)
        return token;
    const bool isGoalkeeper = PlayerGameObject::HasGoalkeeperLook(player);
    // Has to come before LookOf, from which the token takes its picture.
    if (TeamModel::IsPhotoAppearance(team->m_Appearance) || TeamModel::IsRoundPictureAppearance(team->m_Appearance))
        player.LoadPhoto();
    const TokenLook look = PlayerGameObject::LookOf(player);
    token.appearance = team->m_Appearance;
    token.jerseyStyle = look.jersey;
    token.color1 = look.color1;
    token.color2 = look.color2;
    token.color3 = look.color3;
    token.bib = look.bib;
    token.picture = look.picture;
    token.number = GameObjectManager::NumberOn(player);
    token.name = GameObjectManager::NameTagOf(player);
    token.numberOffset = team->GetAppearanceNumberOffset(isGoalkeeper).value_or(Vector2());
    token.hideNameTagBackground = team->appearanceHideNameTagBG;
    token.skinColor = PlayerGameObject::SkinColor(player);
    return token;
}

TokenPreview TokenPreview::Of(const PlayerView& view)
{
    const std::shared_ptr<PlayerModel> player = view.Player();
    if (!player)
        return {};
    TokenPreview token = Of(*player);
    // Replaces the bib that came with the model's look, since the view may differ from it.
    token.bib = view.WornBib();
    return token;
}

TokenPreview TokenPreview::Of(TeamModel& team, bool goalkeeper)
{
    TokenPreview token;
    token.appearance = team.m_Appearance;
    token.jerseyStyle = goalkeeper ? team.m_GKJerseyStyle : team.m_JerseyStyle;
    token.color1 = goalkeeper ? team.m_GKColor1 : team.m_Color1;
    token.color2 = goalkeeper ? team.m_GKColor2 : team.m_Color2;
    token.color3 = goalkeeper ? team.m_GKColor3 : team.m_Color3;
    // Other appearances leave the picture null: there is no player here whose photo could fill it.
    if (TeamModel::IsCustomAppearance(team.m_Appearance))
        token.picture =
            goalkeeper ? team.m_TeamCustomAppearancePlayerTextureGK() : team.m_TeamCustomAppearancePlayerTexture();
    token.numberOffset = team.GetAppearanceNumberOffset(goalkeeper).value_or(Vector2());
    token.hideNameTagBackground = team.appearanceHideNameTagBG;
    token.SetSampleTexts();
    return token;
}

// Goes by the appearance, which has to be set before. With name and number both on the tag, the
// round group gives 10-VELDRIN and other shapes 9-VELDRIN; a position's letters take precedence
// over X and O.
void TokenPreview::SetSampleTexts()
{
    const bool isRound = TeamModel::GroupOf(appearance) == TeamModel::APPEARANCE_GROUP::ROUND;
    const QString sample = isRound ? QStringLiteral("10") : QStringLiteral("9");
    number = TeamModel::IsPositionAppearance(appearance) ? PlayerModel::GetPositionAbbreviation(0)
             : TeamModel::IsXOAppearance(appearance)
                 ? (TeamModel::IsX(appearance) ? QStringLiteral("X") : QStringLiteral("O"))
                 : sample;
    const bool hasName = TeamModel::CanShowPlayerName(appearance);
    const bool hasNumber = TeamModel::IsAppearanceWithNumberOnNameTag(appearance);
    name = hasName && hasNumber ? sample + QStringLiteral("-VELDRIN")
           : hasName            ? QStringLiteral("VELDRIN")
           : hasNumber          ? sample
                                : QString();
}

TokenLook TokenPreview::Look() const
{
    // Filled by position, so the order here has to follow the fields of TokenLook.
    TokenLook look{TeamModel::GroupOf(appearance), jerseyStyle, color1, color2, color3, bib, picture};
    if (TeamModel::IsPhotoAppearance(appearance) || TeamModel::IsRoundPictureAppearance(appearance))
        look.bib.reset();
    return look;
}

TokenPreview::Parts TokenPreview::Draw(QPainter& painter, const QRectF& box, bool hasTagRoom) const
{
    using GROUP = TeamModel::APPEARANCE_GROUP;
    const GROUP shape = TeamModel::GroupOf(appearance);
    // The marker shuts out the tag: a round token with a body angle has no name below it, whatever
    // its name says.
    const bool hasMarker = bodyAngle && TeamModel::IsRoundAppearance(appearance);
    const bool hasTag = !name.isEmpty() && TeamModel::IsAppearanceWithNameTag(appearance) && !hasMarker;
    const bool isPhoto = shape == GROUP::PICTURE || shape == GROUP::ROUND_PICTURE;

    // In units of the token, y down: the token, below it the tag, which keeps its size beside larger shapes.
    const QRectF body = ToQt(TokenDrawings::AreaOf(shape));
    // Ties the tag to the height of the body: 1 for a body 1.06 high, 2 for one of 2.12, whose tag
    // is then 3.92 wide.
    const double tagScale = body.height() / 1.06;
    QRectF all = body;
    // Takes in body and tag, for a body centred on x = 0. A body 1.06 wide and high gives 1.96 by
    // 1.49; in a box of 98 by 149 the scale is the smaller of 50 and 100, so 50.
    if (hasTag || hasTagRoom)
        all = QRectF(std::min(body.left(), -TAG_WIDTH * tagScale / 2), body.top(),
                     std::max(body.width(), TAG_WIDTH * tagScale), body.height() + (GAP + TAG_HEIGHT) * tagScale);
    // Replaces the area above, tag room included. The square about the origin is the same for
    // every angle, so a turning player keeps his size.
    if (hasMarker)
        all = QRectF(-1, -1, 2, 2);
    const double scale = std::min(box.width() / all.width(), box.height() / all.height());
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // The transforms reach a point in reverse order: the middle of the whole goes to the origin,
    // is scaled there, and lands in the middle of the box.
    painter.translate(box.center());
    painter.scale(scale, scale);
    painter.translate(-all.center());

    if (hasMarker) {
        // A save of its own, so that token and number are not turned along. The marker is painted
        // first and lies beneath the token.
        painter.save();
        painter.rotate(*bodyAngle);
        painter.setPen(Qt::NoPen);
        for (const TokenDrawings::MarkerPart& part : TokenDrawings::Marker(color3, skinColor)) {
            painter.setBrush(part.color.ToQt());
            // A triangle with its base at from and its tip at to on the x axis, so angle 0 points
            // right and, with y down, 90 points down.
            painter.drawPolygon(QPolygonF({{part.from, -part.halfHeight}, {part.from, part.halfHeight}, {part.to, 0}}));
        }
        painter.restore();
    }
    const Color outline = GameObjectManager::GetOutterColor(color2);
    const std::shared_ptr<Picture> token = TokenRenderer::PictureOf(Look());
    // The picture reaches beyond the body by its margin; drawn into the bare area, the token would
    // come out too small.
    DrawPicture(painter, ToQt(TokenDrawings::WithMargin(TokenDrawings::AreaOf(shape))), *token);
    Parts parts{token};
    // Photos go without a number, except for a round one that shows its body angle and so has no
    // name tag.
    if (TeamModel::IsAppearanceWithNumberTexture(appearance) && (!isPhoto || hasMarker))
        if (const auto texts = TokenRenderer::TexturesOf(number); texts.number) {
            const QRectF place = ToQt(TokenDrawings::NumberAreaOf(shape, numberOffset));
            const auto draw = [&](const std::shared_ptr<Texture>& text, Color color) {
                // The cast is unchecked: it relies on TexturesOf handing out textures of this
                // type.
                DrawPicture(painter, place, *static_cast<const PictureTexture&>(*text).Source(), color);
            };
            // The outline goes first, or it would cover the number, which has the same place.
            draw(texts.outline, outline);
            draw(texts.number, color2);
            parts.insert(parts.end(), {texts.number, texts.outline});
        }
    if (hasTag) {
        const bool isInverted = JerseyStyles::HasInvertedBorder(jerseyStyle);
        // An inverted border swaps the first and third colour, on the tag as well.
        const NameTagLook look{isInverted ? color1 : color3, isInverted ? color3 : color1, color2, outline,
                               !hideNameTagBackground};
        const std::shared_ptr<Picture> tag = NameTagPicture(look, name);
        // The tag's picture has a margin on both sides, so it is drawn larger about the same
        // centre. At scale 1 that centre is 0.23 below the body, and the tag itself reaches from
        // 0.03 to 0.43.
        const double width = (TAG_WIDTH + 2 * ItemPen::MARGIN) * tagScale;
        const double height = (TAG_HEIGHT + 2 * ItemPen::MARGIN) * tagScale;
        DrawPicture(painter,
                    {-width / 2, body.bottom() + (GAP + TAG_HEIGHT / 2) * tagScale - height / 2, width, height}, *tag);
        parts.push_back(tag);
    }
    painter.restore();
    return parts;
}

PlayerPreview::PlayerPreview(QQuickItem* parent) : QQuickPaintedItem(parent)
{
    // A change of hasTagRoom arrives here too, since that property shares the signal.
    connect(this, &PlayerPreview::tokenChanged, this, [this] { update(); });
}

void PlayerPreview::SetToken(const TokenPreview& token)
{
    // An equal token causes neither a signal nor a repaint, so callers may set it as often as they
    // like.
    if (m_Token == token)
        return;
    m_Token = token;
    Q_EMIT tokenChanged();
}

void PlayerPreview::paint(QPainter* painter)
{
    // The former parts are let go after Draw has returned, so an unchanged name tag is still alive
    // for the cache to find.
    m_Parts = m_Token.Draw(*painter, boundingRect(), m_HasTagRoom);
}
