#include "view3d/stadium/Soccer3DStand.h"

#include "engine/Clock.h"
#include "engine/Picture.h"
#include "view3d/stadium/StadiumPictures.h"

#include <QPainter>

namespace {

/// Whoever says nothing means the whole.
Vector2 OrWhole(Vector2 scale)
{
    return {scale.x == 0.0f ? 1.0f : scale.x, scale.y == 0.0f ? 1.0f : scale.y};
}

} // namespace

// ---- Colours

void Soccer3DStand::SetupBaseColors(const std::vector<Color>& colors, bool rainbow)
{
    using enum Settings::STAND_BASECOLOR_STYLE;
    m_Colors = colors;
    m_Rainbow = rainbow;
    for (int i = 0; i < COLORS && i < int(colors.size()); ++i) {
        Group& group = m_Groups[i];
        const Settings* const remote =
            SoccerStandDownloader::IsWanted() && group.appliedSettings ? &*group.appliedSettings : nullptr;
        if (remote && remote->baseColorStyle == SOLID)
            Paint(group, remote->baseColors[i].value_or(group.painted.first), false);
        else if (remote && remote->baseColorStyle == RAINBOW)
            Paint(group, group.painted.first, true);
        else
            Paint(group, colors[i], rainbow);
    }
}

void Soccer3DStand::Paint(Group& group, Color color, bool rainbow)
{
    if (group.rows.empty() || group.painted == std::pair(color, rainbow))
        return;
    group.painted = {color, rainbow};
    const std::shared_ptr<Texture> crowd =
        StadiumPictures::Tiled([=] { return StadiumPictures::Crowd(color, rainbow); });
    for (MeshRenderer* const rows : group.rows)
        rows->SharedMaterial()->SetMainTexture(crowd);
}

// ---- What comes from elsewhere

void Soccer3DStand::RefreshSettings()
{
    if (SoccerStandDownloader::IsWanted())
        return DownloadRemoteSettings();
    for (Group& group : m_Groups)
        ApplyTexture(group, nullptr);
    SetupBaseColors(m_Colors, m_Rainbow);
}

void Soccer3DStand::DownloadRemoteSettings()
{
    for (int i = 0; i < COLORS; ++i) {
        const auto apply = [this, i](const std::optional<Settings>& settings) {
            m_Groups[i].appliedSettings = settings;
            ApplyTexture(m_Groups[i], nullptr);
        };
        const auto cover = [stand = Handle<Soccer3DStand>(this), i](const std::shared_ptr<Picture>& picture) {
            if (stand && SoccerStandDownloader::IsWanted())
                stand->ApplyTexture(stand->m_Groups[i], picture.get());
        };
        SoccerStandDownloader::DownloadStandDefinition(QStringLiteral("default_stand_remote_%1").arg(i + 1), apply,
                                                       cover);
    }
    SetupBaseColors(m_Colors, m_Rainbow);
}

void Soccer3DStand::ApplyTexture(Group& group, const Picture* pixelTexture)
{
    group.sprites.clear();
    if (pixelTexture && group.appliedSettings) {
        constexpr double OPACITY = 0.8; // it is people who hold it up
        const QImage all = pixelTexture->ToImage();
        const int count = std::min(group.appliedSettings->numOfSprites, all.width());
        for (int i = 0; i < count; ++i) {
            QImage image(all.width() / count, all.height(), QImage::Format_ARGB32_Premultiplied);
            image.fill(Qt::transparent);
            QPainter painter(&image);
            painter.setOpacity(OPACITY);
            painter.drawImage(-i * image.width(), 0, all);
            painter.end();
            group.sprites.push_back(StadiumPictures::Tiled([image] { return Picture::FromImage(image); }));
            group.sprites.back()->Filtering = Texture::Filter::NEAREST;
        }
    }
    // The picture covers the people, as a second material of the same rows.
    for (MeshRenderer* const rows : group.rows) {
        std::vector<std::shared_ptr<Material>> materials{rows->SharedMaterial()};
        if (!group.sprites.empty())
            materials.push_back(materials.front()->Copy());
        rows->SetSharedMaterials(materials);
    }
    ShowSprite(group);
}

void Soccer3DStand::ShowSprite(const Group& group)
{
    if (group.sprites.empty())
        return;
    const Settings& settings = *group.appliedSettings;
    const double time = Clock::Time();
    const std::shared_ptr<Texture>& sprite = group.sprites[size_t(time * settings.spriteFPS) % group.sprites.size()];
    const Vector2 onStand = OrWhole(settings.positionOnStand.scale);
    const Vector2 inPicture = OrWhole(settings.standTexture.scale);
    const auto moved = [time](float offset, float speed) { return offset + float(std::fmod(time * speed, 1.0)); };
    const Vector2 from{moved(settings.positionOnStand.offset.x, settings.spriteSpeed.x),
                       moved(settings.positionOnStand.offset.y, settings.spriteSpeed.y)};
    for (MeshRenderer* const rows : group.rows) {
        Material& material = *rows->SharedMaterials()[1];
        material.SetMainTexture(sprite);
        material.SetTextureScale({onStand.x * inPicture.x, onStand.y * inPicture.y});
        material.SetTextureOffset({from.x * inPicture.x + settings.standTexture.offset.x,
                                   from.y * inPicture.y + settings.standTexture.offset.y});
    }
}

void Soccer3DStand::OnFrame()
{
    for (const Group& group : m_Groups)
        if (!group.sprites.empty() && (group.sprites.size() > 1 || !(group.appliedSettings->spriteSpeed == Vector2{})))
            ShowSprite(group);
}
