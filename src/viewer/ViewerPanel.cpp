/*
 * Describes the viewer's control bar as a list model: a fixed table of controls, their places for
 * a given window width, and what clicking or holding them does to the cameras and objects. The
 * pointer functions record what is pointed at and held, or act at once on a click. StepFrame,
 * meant to run once per frame, passes the held control on to the cameras, compares each control's
 * place and light with what was last reported, and signals the differences. The view then fetches
 * them through data().
 */
#include "viewer/ViewerPanel.h"

#include "engine/Assets.h"
#include "engine/Json.h"

#include <algorithm>
#include <array>

namespace {

using FreeMode = ViewerCameras::FreeMode;

// Numbers the edges that GroupsIn returns, from left to right. HOME and AWAY are groups here, 3
// and 5; the teams, 0 and 1, go by HOME_TEAM and AWAY_TEAM.
enum Group
{
    CAMERAS,
    MOVES,
    TURNS,
    HOME,
    SIZES,
    AWAY,
    ZOOMS,
    EXPORT
};

// Click handles the kinds that act once, StepFrame those that act as long as they are held. IsLit
// decides by the same kinds, so a new one may need a case in all three.
enum class Does
{
    NOTHING,
    CAMERA, ///< what follows takes a number: which one, in which direction, of which team
    MOVE,
    TURN,
    STEER,
    ZOOM,
    RESIZE,
    NAME,
    NUMBER,
    FACE_LEFT,
    FACE_RIGHT,
    SHOW,
    EXPORT_PICTURE
};

constexpr int WIDE = 701; ///< windows below have less of the teams
// Windows from here on have the zoom buttons.
constexpr int ZOOMED = 901;
// Windows from here on have the slider between them too.
constexpr int ROOMY = 1000;
constexpr int CENTERED = 1280; ///< windows above have margins

// One row of the table. Its index is the control's number in the pointer functions and its row in
// the model, so reordering the table renumbers both.
struct Control
{
    const char* name;
    // A key for Text, not the words themselves.
    const char* tip;
    ViewerPanel::Kind kind;
    const char* icon;
    int iconSize;
    int iconTurn; ///< degrees
    Group group;
    QRectF place; ///< from the group's left edge
    Does does = Does::NOTHING;
    // Directions start at 1, because 0 tells the cameras that nothing is held.
    int value = 0;
    int narrowest = 0; ///< window that has it
};

using enum ViewerPanel::Kind;
constexpr auto HOME_TEAM = ViewerObjects::HOME;
constexpr auto AWAY_TEAM = ViewerObjects::AWAY;

// clang-format off
const Control CONTROLS[] = {
    {"Camera Frame", "cameras", PICTURE, "", 0, 0, CAMERAS, {0, 7, 107, 64}},
    {"Camera Button 0", "side", SWITCH, "camera-above", 18, 0, CAMERAS, {46, 53, 15, 24}, Does::CAMERA, 0},
    {"Camera Button 1", "oppositeSide", SWITCH, "camera-above", 18, 180, CAMERAS, {46, 1, 15, 24}, Does::CAMERA, 1},
    {"Camera Button 2", "rightHome", SWITCH, "camera-above", 18, 40, CAMERAS, {-7, 55, 24, 24}, Does::CAMERA, 2},
    {"Camera Button 3", "leftHome", SWITCH, "camera-above", 18, 140, CAMERAS, {-7, 0, 24, 24}, Does::CAMERA, 3},
    {"Camera Button 4", "rightAway", SWITCH, "camera-above", 18, 220, CAMERAS, {90, 0, 24, 24}, Does::CAMERA, 4},
    {"Camera Button 5", "leftAway", SWITCH, "camera-above", 18, 320, CAMERAS, {90, 53, 24, 24}, Does::CAMERA, 5},
    {"Camera Button 6", "backHome", SWITCH, "camera-above", 18, 90, CAMERAS, {-5, 28, 24, 24}, Does::CAMERA, 6},
    {"Camera Button 7", "backAway", SWITCH, "camera-above", 18, 270, CAMERAS, {90, 28, 24, 24}, Does::CAMERA, 7},
    {"Camera Button 8", "aerial", SWITCH, "camera", 15, 0, CAMERAS, {47, 30, 15, 22}, Does::CAMERA, 8},

    {"Move Left", "moveLeft", HELD, "arrow", 18, 180, MOVES, {0, 24, 16, 24}, Does::MOVE, 1},
    {"Move Right", "moveRight", HELD, "arrow", 18, 0, MOVES, {44, 24, 16, 24}, Does::MOVE, 2},
    {"Move Forward", "moveForward", HELD, "arrow", 18, 270, MOVES, {17, 6, 26, 16}, Does::MOVE, 3},
    {"Move Backward", "moveBackward", HELD, "arrow", 18, 90, MOVES, {17, 50, 26, 16}, Does::MOVE, 4},
    {"Free Move", "moveFreely", HELD, "move", 18, 0, MOVES, {22, 28, 16, 16}, Does::STEER, int(FreeMode::MOVING)},
    {"Move Up", "moveUp", HELD, "raise", 18, 0, MOVES, {70, 2, 18, 32}, Does::MOVE, 5},
    {"Move Down", "moveDown", HELD, "raise", 18, 180, MOVES, {70, 38, 18, 32}, Does::MOVE, 6},

    {"Rotate Left", "turnLeft", HELD, "turn", 18, 180, TURNS, {0, 24, 16, 24}, Does::TURN, 1},
    {"Rotate Right", "turnRight", HELD, "turn", 18, 0, TURNS, {45, 24, 16, 24}, Does::TURN, 2},
    {"Rotate Up", "turnUp", HELD, "turn", 18, 270, TURNS, {17, 6, 26, 16}, Does::TURN, 3},
    {"Rotate Down", "turnDown", HELD, "turn", 18, 90, TURNS, {18, 50, 26, 16}, Does::TURN, 4},
    {"Free Rotate", "turnFreely", HELD, "rotate", 18, 0, TURNS, {23, 28, 16, 16}, Does::STEER, int(FreeMode::ROTATING)},

    {"Home Frame", "", FRAME, "", 0, 0, HOME, {12, 3, 102, 70}, Does::NOTHING, HOME_TEAM, WIDE},
    {"Home Logo", "", LOGO, "", 0, 0, HOME, {-36, 0, 36, 72}, Does::NOTHING, HOME_TEAM},
    {"Home Names", "homeNames", SWITCH, "name-tag", 22, 0, HOME, {16, 5, 24, 28}, Does::NAME, HOME_TEAM},
    {"Home Numbers", "homeNumbers", SWITCH, "number", 22, 0, HOME, {16, 39, 24, 28}, Does::NUMBER, HOME_TEAM},
    {"Home Flip-Left Arrow", "homeFlip", SWITCH, "play", 16, 180, HOME, {61, 25, 14, 16}, Does::FACE_LEFT, HOME_TEAM, WIDE},
    {"Home Players", "homePlayers", SWITCH, "player", 30, 0, HOME, {82, 16, 14, 34}, Does::SHOW, HOME_TEAM, WIDE},
    {"Home Flip-Right Arrow", "homeFlip", SWITCH, "play", 16, 0, HOME, {98, 25, 14, 16}, Does::FACE_RIGHT, HOME_TEAM, WIDE},

    {"Small Scale", "small", SWITCH, "player", 18, 0, SIZES, {0, 25, 15, 44}, Does::RESIZE, 0},
    {"Medium Scale", "medium", SWITCH, "player", 28, 0, SIZES, {15, 16, 24, 52}, Does::RESIZE, 1},
    {"Large Scale", "large", SWITCH, "player", 40, 0, SIZES, {40, 8, 22, 56}, Does::RESIZE, 2},

    {"Away Frame", "", FRAME, "", 0, 0, AWAY, {14, 3, 98, 70}, Does::NOTHING, AWAY_TEAM, WIDE},
    {"Away Flip-Left Arrow", "awayFlip", SWITCH, "play", 16, 180, AWAY, {18, 25, 14, 16}, Does::FACE_LEFT, AWAY_TEAM, WIDE},
    {"Away Players", "awayPlayers", SWITCH, "player", 30, 0, AWAY, {39, 16, 14, 34}, Does::SHOW, AWAY_TEAM, WIDE},
    {"Away Flip-Right Arrow", "awayFlip", SWITCH, "play", 16, 0, AWAY, {55, 25, 14, 16}, Does::FACE_RIGHT, AWAY_TEAM, WIDE},
    {"Away Names", "awayNames", SWITCH, "name-tag", 22, 0, AWAY, {87, 5, 24, 28}, Does::NAME, AWAY_TEAM},
    {"Away Numbers", "awayNumbers", SWITCH, "number", 22, 0, AWAY, {87, 39, 24, 28}, Does::NUMBER, AWAY_TEAM},
    {"Away Logo", "", LOGO, "", 0, 0, AWAY, {112, 0, 36, 72}, Does::NOTHING, AWAY_TEAM},

    {"Zoom Out", "zoomOut", HELD, "minus", 20, 0, ZOOMS, {0, 20, 24, 32}, Does::ZOOM, 1, ZOOMED},
    {"Zoom Slider", "", SLIDER, "", 0, 0, ZOOMS, {35, 33, 106, 6}, Does::NOTHING, 0, ROOMY},
    {"Zoom In", "zoomIn", HELD, "plus", 20, 0, ZOOMS, {152, 20, 24, 32}, Does::ZOOM, 2, ZOOMED},
    {"Export Icon", "export", BUTTON, "export", 22, 0, EXPORT, {0, 20, 24, 32}, Does::EXPORT_PICTURE},
};
// clang-format on

constexpr float TEAM_WIDTH = 112; ///< without the logo
constexpr float LOGO_WIDTH = 36;
constexpr float SWITCH_WIDTH = 24;

/// Left edges of the groups: each a gap from the end of the one before.
std::array<float, 8> GroupsIn(float window)
{
    // Works from left to right, as each edge builds on the one before. The numbers added are the
    // widths of the groups in CONTROLS, so they must change along with the places there.
    const bool isNarrow = window < WIDE;
    // Picks one of five columns in the lists below: up to 701, 901, 1000, 1200, and beyond.
    const size_t range = isNarrow ? 0 : window < ZOOMED ? 1 : window < ROOMY ? 2 : window < 1200 ? 3 : 4;
    const float share = window / CENTERED;
    // Widths are meant for a window of 1280 and shrink or grow with it, but never below 2. At 800,
    // a width of 90 becomes 0.625 * 90 = 56.25.
    const auto gap = [&](std::array<float, 5> widths) { return std::max(2.0f, share * widths[range]); };

    std::array<float, 8> left;
    // From 1280 on, half of what is left over: 160 for a window of 1600.
    const float margin =
        window < CENTERED ? share * std::array<float, 5>{5, 5, 20, 20, 45}[range] : std::floor((window - CENTERED) / 2);
    // The farthest button begins at -7, so 8 leaves it 1 from the window's edge.
    left[CAMERAS] = std::max(8.0f, margin); // one of its buttons stands out to the left
    // The camera group ends at 90 + 24 = 114, the next one at 70 + 18 = 88.
    left[MOVES] = left[CAMERAS] + 114 + gap({5, 5, 15, 30, 45});
    left[TURNS] = left[MOVES] + 88 + gap({5, 5, 15, 20, 32});
    // Outside narrow windows the home logo stands 36 to the left of its group, so this gap has to
    // hold it. In narrow ones the right turn button is moved by 1, hence 62.
    left[HOME] = left[TURNS] + (isNarrow ? 62 : 61) + gap({5, 90, 90, 90, 58});
    left[SIZES] = left[HOME] + (isNarrow ? 2 + LOGO_WIDTH + SWITCH_WIDTH : TEAM_WIDTH) + gap({5, 5, 5, 5, 22});
    left[AWAY] = left[SIZES] + 62 + gap({5, 5, 5, 5, 26});
    left[ZOOMS] = left[AWAY] + TEAM_WIDTH + LOGO_WIDTH + gap({5, 5, 35, 20, 38});
    // Follows whatever comes last at this width: the away logo, the two zoom buttons side by side,
    // or the buttons with the slider between them.
    left[EXPORT] = (isNarrow          ? left[AWAY] + SWITCH_WIDTH + 2 + LOGO_WIDTH
                    : window < ZOOMED ? left[AWAY] + TEAM_WIDTH + LOGO_WIDTH
                    : window < ROOMY  ? left[ZOOMS] + 24 + 2 + 24
                                      : left[ZOOMS] + 152 + 24) +
                   gap({30, 40, 40, 10, 32});
    return left;
}

} // namespace

// One state for each control from the start, as data() looks them up by row even before the first
// StepFrame.
ViewerPanel::ViewerPanel(ViewerCameras& cameras, ViewerObjects& objects)
    : m_Cameras(cameras), m_Objects(objects), m_Shown(std::size(CONTROLS))
{
}

QRectF ViewerPanel::PlaceOf(int control, float windowWidth)
{
    const Control& which = CONTROLS[control];
    // An empty rectangle stands for a control that this window does not have.
    if (windowWidth < float(which.narrowest))
        return {};
    QRectF place = which.place;
    // Only the left edge changes. The home logo goes to 0 and its switches from 16 to 38; on the
    // away side the switches go to 0 and the logo to 26.
    if (windowWidth < WIDE) { // logo and switches stand side by side
        if (which.group == HOME)
            place.moveLeft(which.kind == LOGO ? 0 : 2 + LOGO_WIDTH);
        else if (which.group == AWAY)
            place.moveLeft(which.kind == LOGO ? SWITCH_WIDTH + 2 : 0);
        else if (which.does == Does::TURN && which.value == 2)
            place.moveLeft(46);
    } else if (windowWidth < ROOMY && which.does == Does::ZOOM && which.value == 2) {
        place.moveLeft(24 + 2 * 2); // there is no slider between
    }
    return place.translated(GroupsIn(windowWidth)[which.group], 0);
}

// ---- The pointer

void ViewerPanel::PointAt(int control)
{
    m_Pointed = control;
}

// Clears only its own mark. When the pointer goes straight to a neighbour, entering that one may
// be reported before leaving this one, and must not be undone.
void ViewerPanel::LeaveAlone(int control)
{
    if (m_Pointed == control)
        m_Pointed = -1;
}

// Letting go counts only for the control that is held now, so a late release cannot end the hold
// of another.
void ViewerPanel::Hold(int control, bool isHeld)
{
    if (isHeld)
        m_Held = control;
    else if (m_Held == control)
        m_Held = -1;
    // Only pressing sets the mode; letting go leaves it as it is.
    if (isHeld && CONTROLS[control].does == Does::STEER)
        m_Cameras.Free = FreeMode(CONTROLS[control].value);
}

void ViewerPanel::Click(int control)
{
    const auto& [does, value] = std::pair(CONTROLS[control].does, CONTROLS[control].value);
    // Null where the value is not a team, as with most cameras. The cases that use it have a team
    // as their value in CONTROLS.
    ViewerObjects::Side* const side = m_Objects.Edit(value);
    switch (does) {
    case Does::CAMERA:
        m_Cameras.MoveToCamera(value);
        break;
    case Does::RESIZE:
        m_Objects.ScaleObjects(value);
        break;
    case Does::NAME:
        side->showsNames = !side->showsNames;
        break;
    case Does::NUMBER:
        side->showsNumbers = !side->showsNumbers;
        break;
    case Does::SHOW:
        // Goes through ShowTeam, since the players' renderers must be switched as well. Names and
        // numbers need only the setting, which the labels read as they are drawn.
        m_Objects.ShowTeam(value, !side->isShown);
        break;
    case Does::FACE_LEFT:
        // Flipped means left for home but right for away. So facing left flips home and puts away
        // back; a second click finds nothing to change.
        m_Objects.FlipTeam(value, value == HOME_TEAM);
        break;
    case Does::FACE_RIGHT:
        m_Objects.FlipTeam(value, value == AWAY_TEAM);
        break;
    case Does::EXPORT_PICTURE:
        // Only leaves a note; no picture is made here.
        m_IsPictureWanted = true;
        break;
    default: // acts while it is held
        break;
    }
}

// ---- What is seen

void ViewerPanel::SetLanguage(int language)
{
    // The number later picks an entry from each text's list, so others are refused.
    if (language < 0 || language > 2)
        return;
    m_Language = language;
    // Tips are part of every row, hence the whole range.
    Q_EMIT dataChanged(index(0), index(rowCount() - 1));
}

QString ViewerPanel::Text(const QString& key) const
{
    // Read once, at first use, and kept. If the asset is missing or cannot be parsed, there are no
    // texts and each key gives an empty one.
    static const Json s_Texts = ReadJson(Assets::Bytes(QStringLiteral("Viewer/texts")).value_or("{}")).value_or(Json());
    const auto texts = s_Texts.find(key.toStdString());
    // Picked by position, so each key needs a text for every language.
    return texts == s_Texts.end() ? QString() : texts->at(size_t(m_Language)).get<QString>();
}

void ViewerPanel::SetLogo(int team, const QImage& logo)
{
    if (team != HOME_TEAM && team != AWAY_TEAM)
        return;
    m_Logos[size_t(team)] = logo;
    Q_EMIT dataChanged(index(0), index(rowCount() - 1));
}

bool ViewerPanel::IsLit(int control) const
{
    const int value = CONTROLS[control].value;
    // Looked up only in the cases that call it: Of does not check its number, and a camera's value
    // can be as high as 8, while there are two sides.
    const auto side = [&]() -> const ViewerObjects::Side& { return m_Objects.Of(value); };
    switch (CONTROLS[control].does) {
    case Does::CAMERA:
        return m_Cameras.Preset() == value;
    case Does::RESIZE:
        return m_Objects.Scale() == value;
    case Does::NAME:
        return side().showsNames;
    case Does::NUMBER:
        return side().showsNumbers;
    case Does::SHOW:
        return side().isShown;
    case Does::FACE_LEFT:
        // Of the two arrows of a team exactly one is lit. Home starts unflipped with the right one
        // on, away with the left one.
        return side().isFlipped == (value == HOME_TEAM);
    case Does::FACE_RIGHT:
        return side().isFlipped == (value == AWAY_TEAM);
    default:
        return m_Held == control;
    }
}

// Steering goes before pointing, so the tip explains the mouse even while it is over a control.
QString ViewerPanel::TipNow() const
{
    if (!IsShown())
        return {};
    if (IsSteered())
        return Text(m_Cameras.Free == FreeMode::MOVING ? QStringLiteral("mouseMoves") : QStringLiteral("mouseTurns"));
    return m_Pointed < 0 ? QString() : Text(QString::fromLatin1(CONTROLS[m_Pointed].tip));
}

void ViewerPanel::StepFrame()
{
    // A hidden panel may never hear of the release, and the camera would go on moving.
    if (!IsShown())
        m_Held = -1;
    // Built anew in each call, so that movement stops in the first frame after letting go. With
    // one control held at a time, at most one of the three is set.
    m_Cameras.Held = {};
    if (m_Held >= 0) {
        const Control& held = CONTROLS[m_Held];
        m_Cameras.Held = {.moving = held.does == Does::MOVE ? held.value : 0,
                          .turning = held.does == Does::TURN ? held.value : 0,
                          .zooming = held.does == Does::ZOOM ? held.value : 0};
    }

    for (int i = 0; i < rowCount(); ++i) {
        const State now{PlaceOf(i, float(m_Width)), IsLit(i)};
        // The new state is stored before the signal goes out, as data() answers from m_Shown.
        // Unchanged rows stay silent.
        if (now != std::exchange(m_Shown[size_t(i)], now))
            Q_EMIT dataChanged(index(i), index(i));
    }
    const QString tip = TipNow();
    const std::tuple told(IsShown(), HasWatermark(), IsSteered(), FieldOfView());
    // One signal covers all that is not part of a row, and is sent only if some of it differs from
    // the last time.
    if (std::exchange(m_Tip, tip) != tip || std::exchange(m_Told, told) != told)
        Q_EMIT Changed();
}

// ---- As a list

int ViewerPanel::rowCount(const QModelIndex&) const
{
    // Never changes: controls that a window lacks remain as rows, with an empty place.
    return int(std::size(CONTROLS));
}

// The row must be a valid one. Place and light come from the last StepFrame, the rest straight
// from the table.
QVariant ViewerPanel::data(const QModelIndex& index, int role) const
{
    const Control& control = CONTROLS[index.row()];
    const State& state = m_Shown[size_t(index.row())];
    switch (role - Qt::UserRole) {
    case 0:
        return QString::fromLatin1(control.name);
    case 1:
        return Text(QString::fromLatin1(control.tip));
    case 2:
        return control.kind;
    case 3:
        return state.place;
    case 4:
        return state.isOn;
    case 5:
        return QString::fromLatin1(control.icon);
    case 6:
        return control.iconSize;
    case 7:
        return control.iconTurn;
    default:
        // Reached by the logo role and any other number. The value of a logo control is its team.
        return control.kind == LOGO ? m_Logos[size_t(control.value)] : QImage();
    }
}

QHash<int, QByteArray> ViewerPanel::roleNames() const
{
    QHash<int, QByteArray> names;
    // Each name gets the next free number, from 0 for "name" to 8 for "logo". The order must match
    // the cases in data().
    for (const char* name : {"name", "tip", "kind", "place", "isOn", "icon", "iconSize", "iconTurn", "logo"})
        names[Qt::UserRole + int(names.size())] = name;
    return names;
}
