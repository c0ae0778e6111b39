#pragma once

#include "export/LentCamera.h"
#include "shell/QualityDefines.h"

#include <QString>

/// A video of the animated board on show, while it is being made. Only when it is finished does it lie at its path.
class AnimationVideo
{
public:
    struct Wish
    {
        QString path; ///< VideoOutput::Create() says what it may be
        bool isVertical = false;
        bool supressDialogs = false;
        const QualityDefines::Preset* preset = nullptr;
    };

    AnimationVideo(const Wish& wish, int fps);
    ~AnimationVideo(); ///< without Finish(), nothing is left of the video
    AnimationVideo(const AnimationVideo&) = delete;

    /// The board as it stands there now. What stays is seen for a second more.
    void Add(int picture, bool stays);
    bool HasFailed() const { return m_HasFailed; }
    bool Finish(); ///< false when anything has failed

private:
    LentCamera m_Camera;
    const int m_PictureTime;
    qint64 m_TimeStayed = 0; ///< in milliseconds, as all times here
    bool m_HasFailed = false;
};
