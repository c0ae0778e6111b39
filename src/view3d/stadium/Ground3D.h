#pragma once

#include "board/FieldModel.h"
#include "engine/Event.h"
#include "engine/Handle.h"
#include "engine/Renderer.h"

#include <array>

class Camera;

/// The ground of the 3D view: a board's field drawing or photo with what lies around it, all in one plane. It is drawn
/// before everything else and hides nothing, so nothing that lies on it can flicker.
class Ground3D
{
public:
    explicit Ground3D(SceneObject* parent);
    /// Of all that the small map shows: the ground without its details, and what lies flat on it.
    static int Layer();

    /// As wide as lines are to be, in units. None for what has no drawing. What they go round has colours only while
    /// they have none.
    static std::shared_ptr<Picture> DrawLines(FieldModel::FieldTexture drawing, float pixelsPerUnit, float lineWidth,
                                              bool areColored, bool isSmooth = true);
    static Color LineColor(const FieldModel& field);

    void SetReach(float toEachSide);
    /// From the next drawing on: no grass, and lines that are seen in a picture of few pixels.
    void SetPlain(bool plain);
    /// In the colours of the board where the user wants them in 3D. Otherwise grass is as the stadium has it, and the
    /// rest as it comes.
    void ShowDrawing(const FieldModel& field, const std::array<Color, 2>& grass);
    void ShowPhoto(const FieldModel& field, const std::array<Color, 2>& grass);

    // ---- Where things are. Positions on the board become positions here by the area where objects may stand.
    static constexpr Vector2 AREA{107.76f, 79.27f};
    static constexpr Vector2 PHOTO_AREA{118.02f, 75.50f};
    static constexpr float STRETCH = 1.015f; ///< of the drawing, and so of the places on it
    /// How many units a metre of a drawing is long: 1 on full soccer pitches.
    static float UnitsPerMetre(FieldModel::FieldTexture drawing);

private:
    void Paint(const FieldModel& field, const std::array<Color, 2>& grass);
    void ShowBlades(const Camera& camera);

    Handle<MeshRenderer> m_Ground;
    Handle<MeshRenderer> m_Turf;   ///< makes grass of it
    Handle<MeshRenderer> m_Blades; ///< round whoever looks at it from near by
    Handle<MeshRenderer> m_Drawing;
    Subscription m_BeforePicture;
    bool m_IsPlain = false;
    FieldModel::FieldTexture m_Drawn = FieldModel::FieldTexture::NONE;
    bool m_HasColoredLines = false;
};
