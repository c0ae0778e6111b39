#pragma once

#include "engine/Handle.h"
#include "engine/Quaternion.h"

#include <memory>

class Camera;
class Picture;

/// What can be seen from a camera's place all round, as one picture: a degree to the side or up is as many pixels
/// everywhere. In its middle lies what the camera looks at, or what is below or above that on the horizon. Six square
/// pictures are put into it one after the other, so that no more than one is there at a time.
class Panorama
{
public:
    static constexpr int SIDES = 6;

    Panorama(const Camera& camera, int width, int samples = 1);
    ~Panorama();
    Panorama(const Panorama&) = delete;

    std::shared_ptr<Picture> Draw(int side);    ///< on the main thread
    void Add(int side, const Picture& picture); ///< on any
    const Picture& Whole() const { return *m_Whole; }

private:
    Handle<Camera> m_Camera; ///< of its own
    Quaternion m_Ahead;
    std::shared_ptr<Picture> m_Whole;
};
