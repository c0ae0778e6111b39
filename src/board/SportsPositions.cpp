/*
 * Answers what depends on the sport or on the camera preset. The sport half treats a playing
 * position as a plain index into the name list of its sport, so the lists, the soccer ranks, the
 * coach numbers and the goalkeeper test have to agree on one order. The camera half is constant
 * tables with one entry per preset: reading position, rotation, angle and name at the same index
 * gives one matching view. The field setters write straight into the collider or scene object they
 * are handed. IsGoalkeeper alone depends on the current sport; the other sport functions take
 * theirs as an argument.
 */
#include "board/SportsPositions.h"

#include "engine/Collider.h"
#include "shell/localisation/QuendaText.h"

using Floats = SportsPositions::Floats;
using Ints = SportsPositions::Ints;
using Names = SportsPositions::Names;
using SPORTID = Sports::SPORTID;
using Vectors = SportsPositions::Vectors;

// A position is its index in the returned list, so reordering names changes what a position number
// means. A name added before the coach moves the coach up by one, and the number in
// COACH_POSITION_FOR_SPORT has to follow.
QStringList SportsPositions::SPORTS_POSITIONS(SPORTID sport)
{
    using Text = QuendaText::SportsPositions;
    switch (sport) {
    case SPORTID::HANDBALL:
        return {Text::POSITIONS_HANDBALL_Goalkeeper(), Text::POSITIONS_HANDBALL_Far(),
                Text::POSITIONS_HANDBALL_Half(),       Text::POSITIONS_HANDBALL_Center(),
                Text::POSITIONS_HANDBALL_Pivot(),      Text::POSITIONS_COACH()};
    case SPORTID::BASKETBALL:
        return {Text::POSITIONS_BASKETBALL_Point_Guard(),   Text::POSITIONS_BASKETBALL_Shoot_Guard(),
                Text::POSITIONS_BASKETBALL_Small_Forward(), Text::POSITIONS_BASKETBALL_Power_Forward(),
                Text::POSITIONS_BASKETBALL_Center(),        Text::POSITIONS_COACH()};
    // Four handball names fill indexes 4 to 7 between the striker and the coach. Taking them out
    // would move the coach from 8 to 4.
    case SPORTID::FUTSAL:
        return {
            Text::POSITIONS_FUTSAL_Goalkeeper(), Text::POSITIONS_FUTSAL_Defender(), Text::POSITIONS_FUTSAL_Midfielder(),
            Text::POSITIONS_FUTSAL_Striker(),    Text::POSITIONS_HANDBALL_Far(),    Text::POSITIONS_HANDBALL_Half(),
            Text::POSITIONS_HANDBALL_Center(),   Text::POSITIONS_HANDBALL_Pivot(),  Text::POSITIONS_COACH()};
    // Both hockey sports share one list, so their coach numbers are both 3.
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        return {Text::POSITIONS_HOCKEY_Goalie(), Text::POSITIONS_HOCKEY_Defender(), Text::POSITIONS_HOCKEY_Forward(),
                Text::POSITIONS_COACH()};
    // Two entries stand for a pair of numbers, so index and number drift apart: RUGBY_POSITION9 is
    // index 6, RUGBY_POSITION15 is 12 and the coach is 13.
    case SPORTID::RUGBY:
        return {Text::RUGBY_POSITION1(),  Text::RUGBY_POSITION2(),  Text::RUGBY_POSITION34(), Text::RUGBY_POSITION56(),
                Text::RUGBY_POSITION7(),  Text::RUGBY_POSITION8(),  Text::RUGBY_POSITION9(),  Text::RUGBY_POSITION10(),
                Text::RUGBY_POSITION11(), Text::RUGBY_POSITION12(), Text::RUGBY_POSITION13(), Text::RUGBY_POSITION14(),
                Text::RUGBY_POSITION15(), Text::POSITIONS_COACH()};
    case SPORTID::VOLLEY:
        return {Text::VOLLEY_POSITION1(), Text::VOLLEY_POSITION25(), Text::VOLLEY_POSITION3(),
                Text::VOLLEY_POSITION4(), Text::VOLLEY_POSITION6(),  Text::POSITIONS_COACH()};
    // Both soccer sports come here, as would a sport without a case of its own.
    default:
        return {Text::POSITIONS_SOCCER_GK(),     Text::POSITIONS_SOCCER_CB(), Text::POSITIONS_SOCCER_SB(),
                Text::POSITIONS_SOCCER_DM(),     Text::POSITIONS_SOCCER_OM(), Text::POSITIONS_SOCCER_F(),
                Text::POSITIONS_SOCCER_RB(),     Text::POSITIONS_SOCCER_LB(), Text::POSITIONS_SOCCER_CM(),
                Text::POSITIONS_SOCCER_WINGER(), Text::POSITIONS_COACH()};
    }
}

// Turns a position into its place in a sorted listing; the position number itself stays as it is.
// Soccer needs the table because its list order is not the display order, while in other sports
// rank and position are equal.
int SportsPositions::PositionRank(SPORTID sport, int position)
{
    // Soccer lists its two outer backs, its midfielder and its winger where they play, though they were added last.
    static constexpr int SOCCER_RANKS[]{0, 1, 4, 5, 7, 9, 2, 3, 6, 8, 10};
    const bool soccer = sport == SPORTID::SOCCER || sport == SPORTID::SOCIETY_SOCCER;
    // Sorting by these ranks gives the indexes 0, 1, 6, 7, 2, 3, 8, 4, 9, 5, 10. The right back,
    // index 6, gets rank 2 and so comes straight after the centre back. A position outside the
    // table is returned unchanged instead of being looked up.
    return soccer && position >= 0 && position < int(std::size(SOCCER_RANKS)) ? SOCCER_RANKS[position] : position;
}

int SportsPositions::COACH_POSITION_FOR_SPORT(SPORTID sport)
{
    // Indexed by the numeric value of the sport, so the entries must keep the order of SPORTID,
    // and a new sport needs an entry here. Each number is the last index of the sport's list:
    // rugby has 14 names, hence 13. Unlike the switch above there is no default, so the sport has
    // to be one of these nine.
    static constexpr int COACHES[]{10, 10, 5, 5, 8, 3, 3, 13, 5};
    return COACHES[static_cast<int>(sport)];
}

bool SportsPositions::HasGoalkeepers(SPORTID sport)
{
    // Written as a list of exceptions: a sport added later counts as having goalkeepers until it
    // is named here.
    return sport != SPORTID::BASKETBALL && sport != SPORTID::RUGBY && sport != SPORTID::VOLLEY;
}

bool SportsPositions::IsGoalkeeper(int position)
{
    // Index 0 alone is not enough, since in basketball it is the point guard. A position of some
    // other sport is still judged by the current one.
    return position == 0 && HasGoalkeepers(Sports::m_CurrentSport);
}

// Sets the same bounds as SetPhotoFieldColliderBounds does with false.
void SportsPositions::SetFieldColliderBounds(BoxCollider& collider)
{
    collider.Center = SOCCER_COLLIDER_CENTER;
    collider.Size = SOCCER_COLLIDER_SIZE;
}

// Writes both properties in either case, so a collider can be switched back and forth with no
// trace of its earlier bounds. The two centres are equal at present; the size differs in x alone,
// 10.05 against 8.65.
void SportsPositions::SetPhotoFieldColliderBounds(BoxCollider& collider, bool newPhotoCollider)
{
    collider.Center = newPhotoCollider ? PHOTO_COLLIDER_CENTER : SOCCER_COLLIDER_CENTER;
    collider.Size = newPhotoCollider ? PHOTO_COLLIDER_SIZE : SOCCER_COLLIDER_SIZE;
}

// Places the field for the window's shape; field must not be null. The wider shape uses the 4:3
// scale times 1.025 on each axis, for example 2.45989 * 1.025 = 2.521387, so the proportions of
// the field hold.
void SportsPositions::SetFieldTransform(SceneObject* field, bool is43)
{
    // The height order of the field is kept by handing its current z back; only x and y are set.
    field->SetLocalPosition({61.53412f, is43 ? 121.2f : 120.86f, field->LocalPosition().z});
    field->SetLocalScale(is43 ? Vector3(2.45989f, 0.962f, 1.656382f) : Vector3(2.521387f, 0.98605f, 1.6977915f));
}

// Counterpart of SetFieldTransform for photo fields, also leaving z alone. Here the two shapes are
// not one scale apart: x grows by about 1.036 from 4:3 to 16:9, but y by 1.025.
void SportsPositions::SetFieldTransformForPhoto(SceneObject* field, bool is43)
{
    field->SetLocalPosition({is43 ? 61.59f : 61.57f, is43 ? 121.2f : 120.875f, field->LocalPosition().z});
    field->SetLocalScale(is43 ? Vector3(2.47f, 0.962f, 1.64f) : Vector3(2.56f, 0.98605f, 1.6977915f));
}

// Brings any preset to one that is offered: 2 becomes 1, 4 becomes 3 and 5 becomes 0. Offered
// presets map to themselves, so applying it twice does no harm. The index must already lie between
// 0 and 5.
const Ints SportsPositions::CameraMapOldIndexes{0, 1, 1, 3, 3, 0};

// ---- Where the main camera stands
const Vectors SportsPositions::CamerasPositions43{{{0.07587814f, 0, -16},
                                                   {-6.218919f, 1.539664f, -16},
                                                   {-6.218919f, 1.539664f, -16},
                                                   {4.2f, 1.539664f, -16},
                                                   {4.2f, 1.539664f, -16},
                                                   {0.07587814f, 0, -16}}};
const Vectors SportsPositions::CamerasPositions169{{{0.07587814f, 0, -16},
                                                    {-6.361947f, 1.17f, -16},
                                                    {-6.361947f, 1.17f, -16},
                                                    {4.77f, 1.17f, -16},
                                                    {4.77f, 1.17f, -16},
                                                    {0.07587814f, 0, -16}}};
// Position and tilt work as a pair with CamerasRotationPerspective. Preset 0 drops to y -6.12 to
// go with its -19.1 about x. Presets 1 and 3 move towards negative x, for example from -6.22 to
// -13.68, to go with their 30 and 33 about y. Changing one table without the other aims the camera
// off the board.
const Vectors SportsPositions::CamerasPositions43Perspective{{{0.1258774f, -6.119858f, -14.58147f},
                                                              {-13.68412f, 1.530144f, -12.38148f},
                                                              {-13.68412f, 1.530144f, -12.38148f},
                                                              {-5.084122f, 1.530144f, -12.38148f},
                                                              {-5.084122f, 11.530144f, -12.38148f},
                                                              {0.1258774f, -6.119858f, -14.58147f}}};
// From the other side, left and right trade roles: preset 1 at x 5.22 nearly mirrors perspective
// preset 3 at -5.08, and preset 3 at 13.92 nearly mirrors preset 1 at -13.68. Preset 0 has no such
// partner and looks in from the side, at x -18.58.
const Vectors SportsPositions::CamerasPositions43PerspectiveInv{{{-18.58412f, 1.530144f, -12.38148f},
                                                                 {5.215874f, 1.530144f, -12.38148f},
                                                                 {5.215874f, 1.530144f, -12.38148f},
                                                                 {13.91588f, 1.530144f, -12.38148f},
                                                                 {13.91588f, 1.530144f, -12.38148f},
                                                                 {-18.58412f, 1.530144f, -18.58412f}}};
// The rotations are those of the 4:3 view, so the shape is met by distance: preset 1 goes from x
// -13.68 to -14.98 and from z -12.38 to -13.68.
const Vectors SportsPositions::CamerasPositions169Perspective{{{0.06587601f, -6.219856f, -13.68147f},
                                                               {-14.98412f, 1.15f, -13.68147f},
                                                               {-14.98412f, 1.15f, -13.68147f},
                                                               {-5.184124f, 1.15f, -13.68147f},
                                                               {-5.184124f, 1.15f, -13.68147f},
                                                               {0.06587601f, -6.219856f, -13.68147f}}};
// Mirrors the table above with presets 1 and 3 swapped: 15.12 against -14.98, and 5.37 against
// -5.18.
const Vectors SportsPositions::CamerasPositions169PerspectiveInv{{{-19.78412f, 1.080139f, -13.68147f},
                                                                  {5.365875f, 1.15f, -13.68147f},
                                                                  {5.365875f, 1.15f, -13.68147f},
                                                                  {15.11588f, 1.15f, -13.68147f},
                                                                  {15.11588f, 1.15f, -13.68147f},
                                                                  {-19.78412f, 1.15f, -13.68147f}}};
// The wider photo collider is 10.05 / 8.65 = 1.16 times the usual width, and x of presets 1 to 4
// grows by nearly the same factor: 6.22 to 7.26 and 4.2 to 4.9. The distance in z stays 16.
const Vectors SportsPositions::PhotoCamerasPositions43{{{0.07587814f, 0, -16},
                                                        {-7.26f, 1.539664f, -16},
                                                        {-7.26f, 1.539664f, -16},
                                                        {4.9f, 1.539664f, -16},
                                                        {4.9f, 1.539664f, -16},
                                                        {0.07587814f, 0, -16}}};
const Vectors SportsPositions::PhotoCamerasPositions169{{{0.07587814f, 0, -16},
                                                         {-7.09f, 1.098096f, -16},
                                                         {7.09f, 1.098096f, -16},
                                                         {5.2f, 1.15f, -16},
                                                         {5.2f, 1.15f, -16},
                                                         {0.07587814f, 0, -16}}};
// Preset 0 backs away by about 1.18 in both y and z, -6.12 to -7.24 and -14.58 to -17.11, so the
// shared tilt of -19.1 still fits.
const Vectors SportsPositions::PhotoCamerasPositions43Perspective{{{0.1258774f, -7.24f, -17.11f},
                                                                   {-15.4f, 1.530144f, -13.4f},
                                                                   {-15.4f, 1.530144f, -13.4f},
                                                                   {-5.8f, 1.530144f, -13.9f},
                                                                   {-5.8f, 11.530144f, -13.9f},
                                                                   {0.1258774f, -7.24f, -17.11f}}};
// The camera stands farther off than for an ordinary field in x and z alike; preset 3, for
// example, goes from x 13.92 to 15.5 and from z -12.38 to -13.5.
const Vectors SportsPositions::PhotoCamerasPositions43PerspectiveInv{{{-20.47f, 1.530144f, -13.1f},
                                                                      {5.9f, 1.530144f, -13.9f},
                                                                      {5.9f, 1.530144f, -13.9f},
                                                                      {15.5f, 1.530144f, -13.5f},
                                                                      {15.5f, 1.530144f, -13.5f},
                                                                      {-20.47f, 1.530144f, -13.1f}}};
// Presets 0 and 5 repeat CamerasPositions169Perspective. The side presets spread apart instead, 1
// from x -14.98 to -16.2 and 3 from -5.18 to -4.59.
const Vectors SportsPositions::PhotoCamerasPositions169Perspective{{{0.06587601f, -6.219856f, -13.68147f},
                                                                    {-16.2f, 1.080139f, -13.68147f},
                                                                    {-16.2f, 1.080139f, -13.68147f},
                                                                    {-4.59f, 1.080139f, -13.68147f},
                                                                    {-4.59f, 1.080139f, -13.68147f},
                                                                    {0.06587601f, -6.219856f, -13.68147f}}};
// The side presets spread as in the table above, mirrored: 4.85 and 16.35 answer to -4.59 and
// -16.2.
const Vectors SportsPositions::PhotoCamerasPositions169PerspectiveInv{{{-21.2f, 1.080139f, -14.2f},
                                                                       {4.85f, 1.080139f, -13.68147f},
                                                                       {4.85f, 1.080139f, -13.68147f},
                                                                       {16.35f, 1.080139f, -13.68147f},
                                                                       {16.35f, 1.080139f, -13.68147f},
                                                                       {-21.2f, 1.080139f, -14.2f}}};

// ---- Where it looks, how wide and how far
const Vectors SportsPositions::CamerasRotation{
    {{0, 0, 0}, {0, 0, -90}, {0, 0, -90}, {0, 0, -90}, {0, 0, -90}, {0, 0, 0}}};
// There is one rotation table for both window shapes and for photo fields, so a change here
// touches four position tables. The -90 about z gives presets 1 to 4 the same quarter turn as in
// CamerasRotation.
const Vectors SportsPositions::CamerasRotationPerspective{
    {{-19.1f, 0, 0}, {0, 30, -90}, {0, 30, -90}, {0, 33, -90}, {0, 33, -90}, {-19.1f, 0, 0}}};
// -270 about z equals 90, half a turn from the -90 of the other side. The angles about y are those
// above with the sign changed and presets 1 and 3 swapped. Preset 0 keeps -90, which makes it a
// sideways view here, and the Inv tables for players, objects and texts treat it as one.
const Vectors SportsPositions::CamerasRotationPerspectiveInv{
    {{0, 46.8f, -90}, {0, -33, -270}, {0, -33, -270}, {0, -30, -270}, {0, -30, -270}, {0, 46.8f, -90}}};
const Floats SportsPositions::CameraFov43{60, 50, 50, 50, 50, 60};
// Equal to CameraFov43: the flat views answer the window's shape by position, not by angle.
const Floats SportsPositions::CameraFov169{60, 50, 50, 50, 50, 60};
const Floats SportsPositions::CameraFov43Perspective{60, 50, 50, 43, 43, 60};
// The 50 and 43 of the side presets trade places with the table above, as their positions do.
// Preset 0 takes 43 instead of 60, in keeping with its greater distance.
const Floats SportsPositions::CameraFov43PerspectiveInv{43, 43, 43, 50, 50, 43};
const Floats SportsPositions::CameraFov169Perspective{60, 40.6f, 40.6f, 40.6f, 37.2f, 60};
// Narrower than at 4:3 in each preset, which offsets the camera standing farther out.
const Floats SportsPositions::CameraFov169PerspectiveInv{41, 37.8f, 37.8f, 39.9f, 39.9f, 41};
const Floats SportsPositions::CameraFar{2.59f, 20.59f, 20.59f, 20.59f, 20.59f, 20.59f};
const Floats SportsPositions::CameraFarPerspective{25, 22, 22, 25, 25, 25};
// Presets 0 and 5 need the most reach: at x -19.78 and z -13.68 the camera is about 24 units from
// the origin, so 25 would cut off what lies much beyond it. The 22 and 25 of the side presets are
// swapped against the table above.
const Floats SportsPositions::CameraFarPerspectiveInv{35, 25, 25, 22, 22, 35};

// ---- The narrowest shape that shows the whole board
const Floats SportsPositions::CameraMinimumAspectratio{1.45f, 1.33f, 1.33f, 1.33f, 1.33f, 1.45f};
const Floats SportsPositions::CameraMinimumAspectratioPerspective{1.6f, 1.5f, 1.5f, 1.6f, 1.6f, 1.6f};
// Presets 1 and 3 swap their limits with the table above, following the swapped positions.
const Floats SportsPositions::CameraMinimumAspectratioPerspectiveInv{1.4f, 1.6f, 1.6f, 1.5f, 1.5f, 1.4f};
const Floats SportsPositions::CameraMinimumAspectratio169{1.46f, 1.32f, 1.32f, 1.32f, 1.32f, 1.46f};
// These lie just under 16:9, which is 1.78; a 16:10 window, 1.6, falls below all of them.
const Floats SportsPositions::CameraMinimumAspectratioPerspective169{1.73f, 1.66f, 1.66f, 1.75f, 1.75f, 1.73f};
const Floats SportsPositions::CameraMinimumAspectratioPerspectiveInv169{1.43f, 1.75f, 1.75f, 1.66f, 1.66f, 1.43f};
// A 4:3 window, 1.33, meets the 1.24 of presets 1 to 4 but not the 1.6 of 0 and 5.
const Floats SportsPositions::CameraMinimumAspectratioPhoto{1.6f, 1.24f, 1.24f, 1.24f, 1.24f, 1.6f};
const Floats SportsPositions::CameraMinimumAspectratioPhotoPerspective{1.6f, 1.5f, 1.5f, 1.5f, 1.5f, 1.6f};
const Floats SportsPositions::CameraMinimumAspectratioPhotoPerspectiveInv{1.4f, 1.5f, 1.5f, 1.5f, 1.5f, 1.4f};
const Floats SportsPositions::CameraMinimumAspectratioPhoto169{1.6f, 1.6f, 1.6f, 1.6f, 1.6f, 1.6f};
// Above 16:9 in each preset: even a 1.78 window is below 1.83.
const Floats SportsPositions::CameraMinimumAspectratioPhotoPerspective169{2, 1.83f, 1.83f, 1.83f, 1.83f, 2};
const Floats SportsPositions::CameraMinimumAspectratioPhotoPerspectiveInv169{1.54f, 1.83f, 1.83f, 1.83f, 1.83f, 1.54f};

// ---- How board objects follow
const Floats SportsPositions::CameraObjectScales{1, 0.72f, 0.72f, 0.72f, 0.72f, 1};
// The same angles as CamerasRotation: a player turned as far as the camera appears upright.
const Vectors SportsPositions::CameraPlayerRotation{
    {{0, 0, 0}, {0, 0, -90}, {0, 0, -90}, {0, 0, -90}, {0, 0, -90}, {0, 0, 0}}};
// Follows the roll of CamerasRotationPerspectiveInv, with its -270 written as 90.
const Vectors SportsPositions::CameraPlayerRotationInv{
    {{0, 0, -90}, {0, 0, 90}, {0, 0, 90}, {0, 0, 90}, {0, 0, 90}, {0, 0, -90}}};
const Vectors SportsPositions::CameraObjectsRotation{
    {{90, -180, 0}, {0, -90, 90}, {0, -90, 90}, {0, -90, 90}, {0, -90, 90}, {90, -180, 0}}};
// Preset 0 takes the sideways angles that presets 1 to 4 have in CameraObjectsRotation.
const Vectors SportsPositions::CameraObjectsRotationInv{
    {{0, -90, 90}, {0, -270, -90}, {0, -270, -90}, {0, -270, -90}, {0, -270, -90}, {0, -90, 90}}};
// Only x changes with the preset, 90 or 180, a quarter turn apart.
const Vectors SportsPositions::CameraObjectsRotationXAxis{
    {{90, 90, -90}, {180, 90, -90}, {180, 90, -90}, {180, 90, -90}, {180, 90, -90}, {90, 90, -90}}};
const Vectors SportsPositions::CameraObjectsRotationInvXAxis{
    {{180, 90, -90}, {0, 90, -90}, {0, 90, -90}, {0, 90, -90}, {0, -90, -90}, {180, 90, -90}}};
const Vectors SportsPositions::CameraTextRotation{
    {{0, 0, 0}, {0, 0, 90}, {0, 0, 270}, {0, 0, 270}, {0, 0, 270}, {0, 0, 0}}};
const Ints SportsPositions::CameraVerticalRotation{-1, 1, 1, 1, 1, -1};
// Two steps are 90 degrees, making up for the quarter turn of the camera.
const Ints SportsPositions::CameraTextAngle{0, 2, 2, 2, 2, 0};
const Ints SportsPositions::CameraTextAnglePerspective{0, 2, 2, 2, 2, 0};
// Six steps are 270 degrees, half a turn past the two of the other side; preset 0 needs only the
// 90 of a sideways view.
const Ints SportsPositions::CameraTextAnglePerspectiveInv{2, 6, 6, 6, 6, 2};

// ---- Cameras that draw images
const Names SportsPositions::CameraThumbs{"ThumbCamera",  "ThumbCamera1", "ThumbCamera1",
                                          "ThumbCamera2", "ThumbCamera2", "ThumbCamera"};
const Names SportsPositions::PhotoCameraThumbs43{"PhotoThumbCamera",     "PhotoThumbCamera1_43", "PhotoThumbCamera1_43",
                                                 "PhotoThumbCamera2_43", "PhotoThumbCamera2_43", "ThumbCamera"};
const Names SportsPositions::PhotoCameraThumbs169{"PhotoThumbCamera",  "PhotoThumbCamera1", "PhotoThumbCamera1",
                                                  "PhotoThumbCamera2", "PhotoThumbCamera2", "ThumbCamera"};
// The names must match the cameras in the scene letter for letter. Presets that share a view share
// a camera, so 1 and 2 give the same image.
const Names SportsPositions::CameraThumbs43Perspective{"Perspective0_43", "Perspective1_43", "Perspective1_43",
                                                       "Perspective2_43", "Perspective2_43", "Perspective0_43"};
const Names SportsPositions::CameraThumbs43PerspectiveInv{"Perspective0_43_inv", "Perspective1_43_inv",
                                                          "Perspective1_43_inv", "Perspective2_43_inv",
                                                          "Perspective2_43_inv", "Perspective0_43_inv"};
const Names SportsPositions::CameraThumbs169Perspective{"Perspective0_169", "Perspective1_169", "Perspective1_169",
                                                        "Perspective2_169", "Perspective2_169", "Perspective0_169"};
const Names SportsPositions::CameraThumbs169PerspectiveInv{"Perspective0_169_inv", "Perspective1_169_inv",
                                                           "Perspective1_169_inv", "Perspective2_169_inv",
                                                           "Perspective2_169_inv", "Perspective0_169_inv"};
// Presets 0 and 5 use the same Perspective0_43 as ordinary fields, so changing that scene camera
// alters both kinds of image.
const Names SportsPositions::PhotoCameraThumbs43Perspective{"Perspective0_43",      "PhotoPerspective1_43",
                                                            "PhotoPerspective1_43", "PhotoPerspective2_43",
                                                            "PhotoPerspective2_43", "Perspective0_43"};
const Names SportsPositions::PhotoCameraThumbs43PerspectiveInv{"PhotoPerspective0_43_inv", "PhotoPerspective1_43_inv",
                                                               "PhotoPerspective1_43_inv", "PhotoPerspective2_43_inv",
                                                               "PhotoPerspective2_43_inv", "PhotoPerspective0_43_inv"};
const Names SportsPositions::PhotoCameraThumbs169Perspective{"PhotoPerspective0_169", "PhotoPerspective1_169",
                                                             "PhotoPerspective1_169", "PhotoPerspective2_169",
                                                             "PhotoPerspective2_169", "PhotoPerspective0_169"};
const Names SportsPositions::PhotoCameraThumbs169PerspectiveInv{
    "PhotoPerspective0_169_inv", "PhotoPerspective1_169_inv", "PhotoPerspective1_169_inv",
    "PhotoPerspective2_169_inv", "PhotoPerspective2_169_inv", "PhotoPerspective0_169_inv"};
