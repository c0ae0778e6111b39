#pragma once

#include "board/FieldModel.h"
#include "engine/Renderer.h"

class BoardView;

/// Paints the 2D field as a board's field model says: surface, lines and photo; and places it for the window's shape.
/// There is one, on "2dView".
class FieldVisualGameObject : public Component
{
public:
    Handle<Renderer> lineRenderer;              ///< the drawing's lines, or the photo
    Handle<Renderer> primaryBackgroundRenderer; ///< the surface below them

    /// Unless ignored, the colours that the user wants for new fields stand in for what the board leaves open.
    void RefreshFieldVisual(const BoardView& board, bool ignoreUserDefault);
    void RefreshFieldVisual(FieldModel& field, bool ignoreUserDefault);
    /// The same, with the goals, while colours are being chosen.
    void PreviewFieldTextureAndColors(FieldModel& field, bool ignoreUserDefault);

private:
    void SetBackgroundToSolidColor(Color color);
    void ApplySolidBackgroundToVisual(FieldModel& field, const SURFACE_COLOR_SHADER& primary);
    void ApplyDefaultBackground(const FieldModel& field, const SURFACE_COLOR_SHADER& primary);
    void SetupBackgroundsSurfaces(const FieldModel& field, const SURFACE_COLOR_SHADER& primary);
    static void SetSurfaceColorsToBackground(Material& material, const SURFACE_COLOR_SHADER& colors);
    void ApplyLines(const FieldModel& field);
    void SetLineColor(Color color);
};
