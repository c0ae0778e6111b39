/*
 * Makes textures from pictures that are painted in the background or loaded from packaged files,
 * and reads render targets back into pictures. A painted texture starts its work on a pool of its
 * own at construction and keeps a future that Source() empties at first use. Load() keeps what it
 * found, or that it found nothing, by path and width.
 */
#include "engine/Texture.h"

#include "engine/Assets.h"
#include "engine/SceneRenderer.h"

#include <QCoreApplication>
#include <QPainter>
#include <QSvgRenderer>
#include <QThreadPool>

#include <map>

namespace {

std::shared_ptr<Picture> DrawSvg(const QByteArray& bytes, int width)
{
    QSvgRenderer renderer(bytes);
    const QSizeF size = renderer.viewBoxF().size();
    if (!renderer.isValid() || size.isEmpty())
        return nullptr;
    // The height follows the view box: 100 by 50 at a width of 256 gives 256 by 128. A very flat
    // drawing still gets one row.
    QImage image(width, std::max(1, qRound(width * size.height() / size.width())), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    renderer.render(&painter);
    painter.end();
    return Picture::FromImage(image);
}

/// Apart from the common pool, where transfers may keep all threads waiting.
QThreadPool& Painters()
{
    static QThreadPool pool;
    static const bool ends = [] {
        qAddPostRoutine([] { pool.waitForDone(); }); // they need the application's fonts
        return true;
    }();
    Q_UNUSED(ends)
    return pool;
}

} // namespace

PictureTexture::PictureTexture(std::function<std::shared_ptr<Picture>()> paint)
{
    // A packaged task can only be moved, while the pool's function has to be copyable, hence the
    // shared pointer.
    const auto task = std::make_shared<std::packaged_task<std::shared_ptr<Picture>()>>(std::move(paint));
    m_Painting = task->get_future();
    Painters().start([task] { (*task)(); });
}

std::shared_ptr<PictureTexture> PictureTexture::Load(const QString& path, int svgWidth)
{
    // There is no lock around this map, so calls must not overlap.
    static std::map<std::pair<QString, int>, std::shared_ptr<PictureTexture>> loaded; // also those that do not exist
    const auto [place, isNew] = loaded.try_emplace({path, svgWidth});
    if (!isNew)
        return place->second;
    std::shared_ptr<Picture> picture;
    if (const std::optional<QByteArray> bytes = Assets::Bytes(path, {".png", ".jpg"}))
        picture = Picture::FromFileBytes(*bytes);
    else if (const std::optional<QByteArray> drawing = Assets::Bytes(path, {".svg"}))
        picture = DrawSvg(*drawing, svgWidth);
    if (picture)
        place->second = std::make_shared<PictureTexture>(picture);
    return place->second;
}

std::shared_ptr<Picture> RenderTarget::Read(Rect part, Picture::Format format) const
{
    const int width = std::max(0, int(part.width));
    const int height = std::max(0, int(part.height));
    auto picture = std::make_shared<Picture>(width, height, format);
    std::vector<unsigned char>& bytes = picture->EditBytes();
    if (bytes.empty() || SceneRenderer::Read(*this, int(part.x), int(part.y), *picture))
        return picture;
    picture->SetPixel(0, 0, m_ClearColor);
    const size_t pixel = picture->BytesPerPixel();
    // Each byte repeats the one a pixel before it, which spreads the first pixel over the whole
    // picture: with four bytes a pixel, byte 4 takes byte 0 and byte 8 takes byte 4.
    for (size_t i = pixel; i < bytes.size(); ++i)
        bytes[i] = bytes[i - pixel];
    return picture;
}
