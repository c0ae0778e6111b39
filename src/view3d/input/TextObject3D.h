#pragma once

#include "board/TextView.h"
#include "view3d/input/Object3DManipulator.h"

/// A text of the board in 3D: a panel that lies on the field, or stands there and faces the camera.
class TextObject3D : public Object3DManipulator
{
public:
    void SetText(const std::shared_ptr<TextView>& /*text*/) {}
    void UpdateScale(float /*generalScale*/) {}
};
