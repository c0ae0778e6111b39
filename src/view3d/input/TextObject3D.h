#pragma once

#include "view3d/input/Object3DManipulator.h"

class TextView;

/// A text of the board in 3D: a panel that lies on the field where it lies on the board, or stands there and faces the
/// camera.
class TextObject3D : public Object3DManipulator
{
public:
    void SetText(const std::shared_ptr<TextView>& text);
    void UpdateScale(float generalScale); ///< of everyone in the 3D view
    void UpdateBillboardState() override;

private:
    Handle<SceneObject> m_Panel; ///< its middle is that of the text
    std::weak_ptr<TextView> m_OriginalTextView;
};
