#include "scene2d/BoardPictures.h"

#include "engine/Texture.h"

#include <QPainter>

namespace {

constexpr int SIZE = 192;
constexpr double RIM = 0.07; ///< part of the diameter

template <class Draw>
std::shared_ptr<Texture> Make(Draw draw)
{
    QImage image(SIZE, SIZE, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.scale(SIZE, SIZE);
    draw(painter);
    painter.end();
    return std::make_shared<PictureTexture>(Picture::FromImage(image));
}

} // namespace

std::shared_ptr<Mesh> BoardPictures::FaceUpQuad(Vector2 size)
{
    // Board objects are turned half round, so that their y axis points at the camera.
    return Mesh::QuadXZ(-size.x, -size.y);
}

std::shared_ptr<Mesh> BoardPictures::QuadOver(const Rect& area)
{
    std::shared_ptr<Mesh> mesh = Mesh::QuadXY(area.width, area.height);
    for (Vector3& point : mesh->Points)
        point += area.Center();
    return mesh;
}

std::shared_ptr<Material> BoardPictures::MaterialFor(std::shared_ptr<Texture> texture)
{
    auto material = std::make_shared<Material>(Shaders::UNLIT);
    material->SetMainTexture(std::move(texture));
    return material;
}

std::shared_ptr<Texture> BoardPictures::Disc()
{
    static std::weak_ptr<Texture> known;
    std::shared_ptr<Texture> texture = known.lock();
    if (!texture)
        known = texture = Make([](QPainter& painter) {
            painter.setBrush(Qt::white);
            painter.drawEllipse(QRectF(0.02, 0.02, 0.96, 0.96));
        });
    return texture;
}

std::shared_ptr<Texture> BoardPictures::Ring()
{
    static std::weak_ptr<Texture> known;
    std::shared_ptr<Texture> texture = known.lock();
    if (!texture)
        known = texture = Make([](QPainter& painter) {
            painter.setBrush(Qt::NoBrush);
            painter.setPen(QPen(Qt::white, RIM));
            painter.drawEllipse(QRectF(RIM / 2 + 0.01, RIM / 2 + 0.01, 0.98 - RIM, 0.98 - RIM));
        });
    return texture;
}
