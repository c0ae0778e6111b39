#pragma once

#include <memory>
#include <vector>

class Stroke;

/// One key frame of a board: the ink that belongs to it alone. Paths belong to the objects' frames.
class AnimatedBoardFrameModel
{
public:
    std::vector<std::shared_ptr<Stroke>> m_StrokeList;
    int m_NumberOfFrames = 0; ///< play frames in the last playback
    int m_FirstFrame = 0;     ///< number of its first play frame
};
