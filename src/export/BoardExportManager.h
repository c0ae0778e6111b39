#pragma once

#include "shell/QualityDefines.h"

#include <QString>

#include <optional>

class Camera;

/// Makes videos of what a camera sees, one at a time: start, add the pictures in the order of their times, finish. When
/// anything fails, nothing is left of the video.
class BoardExportManager
{
public:
    using Preset = QualityDefines::Preset;

    /// As files can be called: "Saída de bola/2" becomes "Saida_de_bola-2".
    static QString BestNameForFile(const QString& boardName);
    /// Width by height of a video of the board on show. None: as much as the camera sees.
    static std::optional<float> GetExportVideoAspectRatio(bool vertical, const Preset* preset);

    /// What the path may be: VideoOutput::Create(). Meanwhile the window shows what is recorded.
    static bool ExportAnim_StartVideo(int width, int height, const QString& path, Camera& recordCamera);
    static bool ExportAnim_AddCurrentFrame(qint64 timeInMs);
    static bool ExportAnim_FinishVideoAndMoveToCameraRoll();
};
