/*
 * Keeps the state of the controls over the 3D picture and works out where the small map lies. The
 * map's place is stored as shares, not as a rectangle: Overview turns them into one for the
 * present window, and Put does the reverse after a drag or a resize. Both measure against the
 * boundary from Limits, and this is why they agree. Whatever alters the result emits Changed, so
 * that QML reads the properties again.
 */
#include "view3d/menu/ThreeDUI.h"

#include "engine/Interface.h"
#include "engine/Screen.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/PlayerOverview.h"
#include "view3d/dialogs/PosesDialog.h"

namespace {

constexpr double BAR = 108; ///< the menu's height

QSizeF WindowSize()
{
    return QSizeF(Screen::Width(), Screen::Height()) / Interface::UnitScale();
}

} // namespace

ThreeDUI* ThreeDUI::Instance()
{
    return UIRoot::Part<ThreeDUI>("3D overlay");
}

void ThreeDUI::OnCreated()
{
    eyeCamera->OnClick = [] { Board3DManager::instance()->OnEyeCameraPressed(); };
    openOverViewButton->OnClick = [this] { OpenCameraOverview(); };
    // Overview depends on the window's size and on whether the poses are shown, so both events
    // have to announce a change though no field here is altered.
    Keep(Screen::SizeChanged.Subscribe([this] { Q_EMIT Changed(); }));
    connect(DialogStack::Instance(), &DialogStack::Changed, this, &ThreeDUI::Changed);
}

void ThreeDUI::ShowEyeCamera(bool offered, bool isOn)
{
    eyeCamera->SetOn(isOn);
    hasEyeCamera = offered;
    Q_EMIT Changed();
}

// ---- The small map

void ThreeDUI::OpenCameraOverview()
{
    isOverviewEnabled = true;
    Q_EMIT Changed();
}

void ThreeDUI::CloseCameraOverview()
{
    isOverviewEnabled = false;
    Q_EMIT Changed();
}

Rect ThreeDUI::Room(bool hasMenu)
{
    constexpr double MARGIN = 24; ///< names stand over heads
    const double below = hasMenu ? BAR + MARGIN / 2 : MARGIN;
    return ShareOfWindow(QRectF({}, WindowSize()).marginsRemoved({MARGIN, MARGIN, MARGIN, below}));
}

RectResizer ThreeDUI::Limits(bool inPicture)
{
    constexpr double MARGIN = 8;
    constexpr double POSES = 304; // they take the right side
    const double right = !inPicture && DialogController::Get<PosesDialog>()->IsShown() ? POSES + MARGIN : 0;
    return {QRectF({}, WindowSize()).marginsRemoved({MARGIN, MARGIN, right + MARGIN, BAR + MARGIN}), 160};
}

QRectF ThreeDUI::Overview(bool inPicture) const
{
    if (!Board3DManager::IsShown())
        return {};
    const QRectF room = Limits(inPicture).boundary;
    const double aspect = PlayerOverview::Aspect();
    // The wish in m_Size stays as it is when the room is too small, so the map grows back later.
    // In a window of 1200 by 800 with an aspect of 1.5 it is 300 wide and, in the upper right
    // corner, begins at x = 892 and y = 8.
    const double width = std::min({m_Size * WindowSize().width(), room.width(), room.height() * aspect});
    const QSizeF size(width, width / aspect);
    return {room.x() + m_Corner.x() * (room.width() - size.width()),
            room.y() + m_Corner.y() * (room.height() - size.height()), size.width(), size.height()};
}

Rect ThreeDUI::ShareOfWindow(const QRectF& place)
{
    const QSizeF window = WindowSize();
    // Shares count from the window's lower edge, places from the upper one, hence the turn.
    return {float(place.x() / window.width()), float(1 - place.bottom() / window.height()),
            float(place.width() / window.width()), float(place.height() / window.height())};
}

void ThreeDUI::Drag(QPointF way)
{
    // Starts from the rectangle that BeginMove held, so `way` is the whole movement since then and
    // not the last step.
    Put(Limits().Dragged(m_Held, way));
}

void ThreeDUI::Resize(QPointF way, int corner)
{
    Put(Limits().Resized(m_Held, way, RectResizer::Corner(corner)));
}

void ThreeDUI::Put(const QRectF& overview)
{
    const QRectF room = Limits().boundary;
    // A map as wide or as high as its room has nowhere to go; 0 avoids the division by zero.
    const auto share = [](double place, double all) { return all > 0 ? place / all : 0; };
    m_Size = overview.width() / WindowSize().width();
    m_Corner = {share(overview.x() - room.x(), room.width() - overview.width()),
                share(overview.y() - room.y(), room.height() - overview.height())};
    Q_EMIT Changed();
}
