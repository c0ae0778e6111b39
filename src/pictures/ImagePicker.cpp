/*
 * Lets the person choose a picture file, reads it as an awaited piece of work and passes the
 * result to a callback, and also resamples pictures that are already in memory. PickImage sends
 * the chosen path on to PickImageFromPath, which starts Load as a task; Load waits for Read, calls
 * back and then reports a failure. Read refuses unwanted formats before it decodes anything.
 * ResizeTexture stands apart from this path and works on pixel bytes.
 */
#include "pictures/ImagePicker.h"

#include "engine/Log.h"
#include "engine/PictureReading.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QFileInfo>
#include <QImageReader>
#include <QStandardPaths>

#include <algorithm>

namespace {

/// Formats that hold nothing but a picture; others may refer to files and addresses.
bool IsPhoto(const QByteArray& format)
{
    // The comparison is exact. The reader gives an empty format for a file it does not recognise,
    // and that matches none of these either.
    static constexpr const char* FORMATS[] = {"jpeg", "jpg", "png", "webp", "bmp", "gif"};
    return std::ranges::any_of(FORMATS, [&format](const char* known) { return format == known; });
}

// Path and callback are taken by value because the coroutine goes on after its caller has
// returned; references could dangle after the first co_await.
Task Load(QString path, QSize maxSize, ImagePicker::PickImageFinishedDelegate callback)
{
    std::shared_ptr<Picture> picture;
    {
        // The inner block ends the activity before the callback runs, so whatever the callback
        // opens does not appear while the wait is still shown.
        const Activity activity(QuendaText::Activities::WAIT());
        auto read = [&] { picture = ImagePicker::Read(path, maxSize); };
        co_await Wait::Work(read);
    }
    // A failure reaches the callback too, as null, and the message is opened after the callback
    // has returned.
    callback(picture);
    if (picture)
        co_return;
    Log::Error(QStringLiteral("Pick image failed"));
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                             QuendaManager::GetOwnText(QStringLiteral("pictureNotRead")));
}

} // namespace

void ImagePicker::PickImage(PickImageFinishedDelegate callback, QSize maxSize)
{
    SystemFileDialog::Question question;
    question.title = QuendaText::CHOOSE_IMAGE_LABEL();
    question.filter = FileManagerSettings::IMAGE_FILES_WIN_FILTER();
    question.folder = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
    SystemFileDialog::Ask(FileManagerSettings::PathType::ImageImport, std::move(question),
                          [callback = std::move(callback), maxSize](const QString& path) {
                              // An empty path means that nothing was chosen. The callback still
                              // gets its null, but without the error message that Load shows.
                              if (path.isEmpty())
                                  callback(nullptr);
                              else
                                  PickImageFromPath(path, callback, maxSize);
                          });
}

void ImagePicker::PickImageFromPath(const QString& path, PickImageFinishedDelegate callback, QSize maxSize)
{
    ProgramRun::Instance->StartTask(Load(path, maxSize, std::move(callback)));
}

std::shared_ptr<Picture> ImagePicker::Read(const QString& path, QSize maxSize)
{
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true); // pictures from the web often have another's ending
    if (!IsPhoto(reader.format()))
        return nullptr;
    // A JPEG decoder may fill in a missing end and still report success, so the file's own bytes
    // are checked before decoding.
    if (reader.format() == "jpeg" && PictureReading::IsCutOff(Storage::Read(path).value_or(QByteArray())))
        return nullptr;
    // Applies the orientation stored in the file. It must be set before the image is read.
    reader.setAutoTransform(true);
    const QImage image = PictureReading::Read(reader, maxSize);
    return image.isNull() ? nullptr : Picture::FromImage(image);
}

// Each new pixel is blended from four old ones, first along two rows and then between them. The
// part must lie inside the source, since its coordinates are used unclipped.
std::shared_ptr<Picture> ImagePicker::ResizeTexture(const Picture& source, int width, int height,
                                                    Picture::Format format, const QRect& part)
{
    struct Between
    {
        int first;
        int second;
        float share; ///< of the second
    };
    // Where each of the new pixels lies among the old ones.
    const auto along = [](int start, int length, int count) {
        std::vector<Between> places;
        places.reserve(size_t(count));
        for (int i = 0; i < count; ++i) {
            // With 4 old pixels for 8 new ones, i = 3 gives place 1.5: half of pixel 1 and half of
            // pixel 2. At i = 7 the place is 3.5, and both neighbours become pixel 3, so nothing
            // beyond the edge is read.
            const float place = float(i) * (float(length) / float(count));
            const int first = std::min(int(place), length - 1);
            places.push_back({start + first, start + std::min(first + 1, length - 1), place - float(first)});
        }
        return places;
    };
    const QRect from = part.isNull() ? QRect(0, 0, source.Width(), source.Height()) : part;
    auto result = std::make_shared<Picture>(width, height, format);
    // A length of 0 would give the index -1 in the places above, so an empty part leaves the new
    // picture as it was made.
    if (from.isEmpty() || result->Bytes().empty())
        return result;
    const std::vector<Between> columns = along(from.x(), from.width(), width);
    const std::vector<Between> rows = along(from.y(), from.height(), height);
    const int size = source.BytesPerPixel();
    const int newSize = result->BytesPerPixel();
    // From four bytes to three the alpha is dropped. From three to four, three are blended and the
    // fourth is set to opaque below.
    const int shared = std::min(size, newSize);
    unsigned char* to = result->EditBytes().data();
    for (const Between& row : rows) {
        const unsigned char* const low = source.Bytes().data() + size_t(row.first) * source.Width() * size;
        const unsigned char* const high = source.Bytes().data() + size_t(row.second) * source.Width() * size;
        for (const Between& column : columns) {
            const int left = column.first * size;
            const int right = column.second * size;
            for (int i = 0; i < shared; ++i) {
                const float below = Numbers::Mix(low[left + i], low[right + i], column.share);
                const float above = Numbers::Mix(high[left + i], high[right + i], column.share);
                // The added half rounds to the nearest value where the cast alone would cut off:
                // 162.5 becomes 163, while 255 stays 255.
                to[i] = static_cast<unsigned char>(Numbers::Mix(below, above, row.share) + 0.5f);
            }
            if (newSize > size)
                to[3] = 255;
            to += newSize;
        }
    }
    return result;
}
