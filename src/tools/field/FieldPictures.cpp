#include "tools/field/FieldPictures.h"

#include "engine/Picture.h"
#include "engine/Quaternion.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "scene2d/FieldController.h"
#include "scene2d/Scene2d.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"

namespace {

/// The ground is darker round the field, as on the board. The area is where the field lies, from the lower left corner.
/// Returns the colour of the ground that goes on beside the picture.
QColor Paint(QImage& picture, const FieldModel& field, const Rect& area)
{
    const bool isPhoto = field.currentTexture == FieldModel::FieldTexture::PHOTO;
    const std::optional<Vector2> metres = FieldDrawings::SizeOf(field.currentTexture);
    const auto colorOf = [&](const FieldModel::SurfaceColors& ground) {
        return isPhoto && field.fieldPhotoBGIsBlack ? field.photoBGColor
               : ground                             ? ground->GetMainColor()
                                                    : Color::White();
    };
    const Color color = colorOf(field.GetPlayedColors(false));
    const Color floor = colorOf(field.GetCurrentShaderColorSettings(true, false));
    const Color around = floor == color ? Color::Mix(Color::Black(), color, 0.85f) : floor;
    const QColor beside = (metres ? around : color).ToQt();
    picture.fill(beside);
    if (isPhoto && field.fieldPhotoTexture())
        QPainter(&picture).drawImage(0, 0,
                                     field.fieldPhotoTexture()->ToImage().scaled(picture.size(), Qt::IgnoreAspectRatio,
                                                                                 Qt::SmoothTransformation));
    if (!metres)
        return beside;
    const QSizeF size = picture.size();
    const QRectF played(area.x * size.width(), (1 - area.YMax()) * size.height(), area.width * size.width(),
                        area.height * size.height());
    const double corners = FieldDrawings::CornersOf(field.currentTexture).value_or(0) * played.width() / metres->x;
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing, corners > 0);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color.ToQt());
    painter.drawRoundedRect(played, corners, corners);
    painter.end();                     // the pen has one of its own
    constexpr float LINE = 1 / 130.0f; // of the picture's width: wider than on the board, or they would be lost
    FieldPen pen(picture, area, *metres, LINE * float(picture.width()));
    pen.SetColor(field.GetCurrentLineColor());
    FieldDrawings::Draw(field.currentTexture, pen);
    return beside;
}

/// A picture of the whole field plane.
QImage ThroughCamera(const QImage& plane, const QColor& beside, const VDCamera& preset, QSize size)
{
    // The plane as the camera sees it: from its upper left corner one way to the right and one down.
    const Quaternion turn = Quaternion::FromEuler(preset.GetRotation()).Inverse();
    const auto seen = [&](float right, float down) {
        const Vector3 place = Vector3(0.5f - right, 0, down - 0.5f) * Scene2d::FIELD_SIZE;
        return turn * (FieldController::GetFieldCoreGameObject()->PointToWorld(place) - preset.GetPosition());
    };
    const Vector3 corner = seen(0, 0);
    const Vector3 right = (seen(1, 0) - corner) / float(plane.width());
    const Vector3 down = (seen(0, 1) - corner) / float(plane.height());

    // The picture has all of the window above the bar, which may be wider, in its middle.
    const float height = float(Screen::Height());
    const float shown = height - Scene2d::BottomBarHeight();
    const float scale = std::min(float(size.height()) / shown, float(size.width()) / float(Screen::Width()));
    const Vector2 middle{float(size.width()) / 2, (float(size.height()) + scale * (height - shown)) / 2};
    const float distance = scale * height / 2 / std::tan(preset.GetFov() / 2 / Numbers::DEGREES);
    const auto across = [&](Vector3 v) { return middle.x * v.z + distance * v.x; };
    const auto upright = [&](Vector3 v) { return middle.y * v.z - distance * v.y; };
    QImage picture(size, QImage::Format_RGB32);
    picture.fill(beside);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.setTransform(QTransform(across(right), upright(right), right.z, across(down), upright(down), down.z,
                                    across(corner), upright(corner), corner.z));
    painter.drawImage(0, 0, plane);
    return picture;
}

} // namespace

QImage FieldPictures::Tile(const FieldModel& field, QSize size)
{
    constexpr float FILLED = 0.88f;
    const Vector2 metres = FieldDrawings::SizeOf(field.currentTexture).value_or(Vector2{105, 68});
    const Vector2 room{float(size.width()) / metres.x, float(size.height()) / metres.y}; // pixels for each metre
    const float scale = FILLED * std::min(room.x, room.y);
    const Vector2 part{scale / room.x, scale / room.y};
    QImage picture(size, QImage::Format_RGB32);
    Paint(picture, field, {(1 - part.x) / 2, (1 - part.y) / 2, part.x, part.y});
    return picture;
}

std::vector<QImage> FieldPictures::ThroughCameras(const FieldModel& field, const std::vector<VDCamera>& presets,
                                                  QSize size)
{
    QImage plane(2 * size.width(), 2 * size.width() * FieldLines::HEIGHT / FieldLines::WIDTH, QImage::Format_RGB32);
    const QColor beside = Paint(plane, field, FieldLines::FieldArea(field.currentTexture));
    std::vector<QImage> pictures;
    for (const VDCamera& preset : presets)
        pictures.push_back(ThroughCamera(plane, beside, preset, size));
    return pictures;
}
