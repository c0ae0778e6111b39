#pragma once

#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "shell/RecordingSpeed.h"

#include <memory>
#include <utility>
#include <vector>

class AnimatedObjectView;

/// Has everyone in the 3D view stand as the board says; on an animated board, as in the key frame on show. It does not
/// play yet.
class AnimatedBoard3DManager : public Component, public RecordingSpeed
{
public:
    void AddObject(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view);
    void InitializeAnimation(); ///< when all objects are there, in their sizes
    void CleanUp();             ///< they are about to go

private:
    std::vector<std::pair<Handle<SceneObject>, std::shared_ptr<AnimatedObjectView>>> m_Objects;
};
