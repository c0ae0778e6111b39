#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"
#include "ui/widgets/DualToggle.h"
#include "ui/widgets/RectResizer.h"

/// What lies over the picture of the 3D view: the toggle that looks through the chosen player's eyes, and the small
/// map. That keeps its place and its size until the program ends. Places are in interface units.
class ThreeDUI : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualToggle* eyeCamera MEMBER eyeCamera CONSTANT)
    Q_PROPERTY(bool hasEyeCamera MEMBER hasEyeCamera NOTIFY Changed)
    Q_PROPERTY(DualButton* openOverViewButton MEMBER openOverViewButton CONSTANT)
    Q_PROPERTY(bool isOverviewEnabled MEMBER isOverviewEnabled NOTIFY Changed)
    Q_PROPERTY(QRectF overview READ Overview NOTIFY Changed)
    Q_PROPERTY(qreal frameWidth MEMBER FRAME CONSTANT)

public:
    static ThreeDUI* Instance(); ///< made with the first call

    /// Offers the toggle, as long as someone is chosen, and shows whether the camera looks through his eyes.
    void ShowEyeCamera(bool offered, bool isOn);
    DualToggle* const eyeCamera = new DualToggle(this); ///< a person's click goes to Board3DManager

    static Rect Room(bool hasMenu = true); ///< the share of the window that menu and names leave

    // ---- The small map
    DualButton* const openOverViewButton = new DualButton(this);
    bool isOverviewEnabled = false;
    void OpenCameraOverview();
    Q_INVOKABLE void CloseCameraOverview();

    /// With its frame. It makes way for a tool, but not in pictures, which show none.
    QRectF Overview(bool inPicture = false) const;
    QRectF OverviewMap(bool inPicture = false) const
    {
        return Overview(inPicture).marginsRemoved({FRAME, FRAME, FRAME, FRAME});
    }
    static Rect ShareOfWindow(const QRectF& place);

    Q_INVOKABLE void BeginMove() { m_Held = Overview(); } ///< a finger went down; it moves by so much:
    Q_INVOKABLE void Drag(QPointF way);
    Q_INVOKABLE void Resize(QPointF way, int corner); ///< RectResizer::Corner

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    inline static const double FRAME = 4;
    static RectResizer Limits(bool inPicture = false);
    void Put(const QRectF& overview);

    bool hasEyeCamera = false;
    // Whatever size the window has, a map in a corner is there.
    double m_Size = 0.25;       ///< its width, as a share of the window's
    QPointF m_Corner{1.0, 0.0}; ///< where it is between the edges: 0 left or up, 1 right or down
    QRectF m_Held;
};
