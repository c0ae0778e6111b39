#pragma once

#include "board/ink/Stroke.h"
#include "engine/Component.h"

class InkCollector;
class MeshRenderer;

/// Shows the stroke that is being drawn, on whichever board, up to the pointer in every picture; and where a curve
/// takes its control point.
class InkPreview : public Component
{
protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    std::optional<Vector3> PlaceOfPointer(const InkCollector& collector);

    Handle<MeshRenderer> m_Line;
    std::optional<Vector2> m_LastTouch; ///< no pointer is left where a finger was lifted
    std::vector<Vector3> m_ShownPoints;
    DrawingAttributes m_ShownAttributes;
};
