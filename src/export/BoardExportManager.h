#pragma once

#include "shell/QualityDefines.h"

#include <QString>

#include <optional>

class Camera;

/// Makes videos of what a camera sees, one at a time: start, add the pictures in the order of their times, finish. When
/// starting or adding fails, nothing is left of the video. For now each picture is a file of its own.
class BoardExportManager
{
public:
    using Preset = QualityDefines::Preset;

    /// As files can be called: "Saída de bola/2" becomes "Saida_de_bola-2".
    static QString BestNameForFile(const QString& boardName);
    /// Width by height of a video of the board on show. None: as much as the camera sees.
    static std::optional<float> GetExportVideoAspectRatio(bool vertical, const Preset* preset);

    /// Pictures go into the folder at the path, named after their time: "1041.png". Without a path, into one with the
    /// board's name among the exports.
    static bool ExportAnim_StartVideo(int width, int height, const QString& path, const QString& nameWithoutExt,
                                      Camera& recordCamera);
    static bool ExportAnim_AddCurrentFrame(qint64 timeInMs);
    static void ExportAnim_FinishVideoAndMoveToCameraRoll();
};
