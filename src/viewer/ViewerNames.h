#pragma once

#include "engine/Camera.h"
#include "view3d/LabelSheet.h"
#include "viewer/ViewerObjects.h"

/// Numbers and names over the viewer's players: smaller over those who are further away, and in front of everything.
class ViewerNames : public Component
{
public:
    explicit ViewerNames(const ViewerObjects& objects) : m_Objects(objects) {}

    /// What is seen over a player; empty for none. Behind the camera, no one has a label.
    QString TextOver(const ViewerObjects::Placed& placed) const;

    void SetGround(int team, const QImage& picture); ///< fills the label, in place of the program's own drawing
    void SetColor(int team, Color letters);

protected:
    void OnCreated() override;

private:
    struct Look
    {
        QImage ground;
        Color letters;
    };
    struct Label
    {
        QString text;
        int team;
        int distance; ///< 0 near, 1 in the middle, 2 far
        std::weak_ordering operator<=>(const Label&) const = default;
    };

    QString TextOf(const ViewerObjects::Placed& placed) const;
    void Draw(const Camera& camera);
    void Paint(const std::vector<Label>& labels, float pixelRatio);
    void PaintLabel(QPainter& painter, const QRectF& box, const Label& label, float pixelRatio) const;
    void Renew();

    const ViewerObjects& m_Objects;
    std::optional<LabelSheet> m_Sheet;
    std::map<Label, Rect> m_Painted; ///< where on the sheet
    float m_PixelRatio = 0.0f;       ///< as painted
    std::array<Look, 2> m_Looks{{{{}, Color::White()}, {{}, Color::FromBytes(24, 28, 36)}}};
};
