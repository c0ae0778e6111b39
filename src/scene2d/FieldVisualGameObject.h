#pragma once

#include "board/FieldModel.h"
#include "engine/Renderer.h"

class BoardView;

/// Paints the 2D field as a board's field model says: surface, lines or photo, and the goals' places; and places it for
/// the window's shape. There is one, on "2dView".
class FieldVisualGameObject : public Component
{
public:
    Handle<MeshRenderer> lineRenderer;              ///< the drawing's lines, or the photo
    Handle<MeshRenderer> primaryBackgroundRenderer; ///< the ground below them

    /// Unless ignored, the colours that the user wants for new fields stand in for what the board leaves open.
    void RefreshFieldVisual(BoardView& board, bool ignoreUserDefault);
    void RefreshFieldVisual(FieldModel& field, bool ignoreUserDefault);
    /// The same, with the goals, while colours are being chosen.
    void PreviewFieldTextureAndColors(FieldModel& field, bool ignoreUserDefault);
    bool ShowsPreview() const { return m_ShowsPreview; } ///< until a board is shown again
    Color ColorAround() const;                           ///< of the ground far from the field
    /// Leaves out the lines outside a part of the drawing, where goal models stand.
    void ShowLinesWithin(const Rect& part);

protected:
    void OnCreated() override;

private:
    void PaintGround(FieldModel& field, bool ignoreUserDefault);
    void PaintLines(const FieldModel& field, bool ignoreUserDefault);
    void ShowWatermark(bool isPhoto); ///< where the user wants it, but not on photos
    /// Fits the ground's picture to the field, which it goes on around.
    void PlaceGround();
    std::shared_ptr<Texture> TextureOf(const std::shared_ptr<Picture>& picture);

    std::vector<std::shared_ptr<PictureTexture>> m_RecentTextures; ///< boards often take turns
    bool m_ShowsPreview = false;
};
