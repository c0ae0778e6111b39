#pragma once

/// What the debug panel shows over the board and the 3D view. Nothing of it is there before it is first switched on.
namespace DebugTools {

void ShowBoxes(bool on);     ///< round what is selected: its frame on the screen, corners and middle in the scene
void ShowInkPoints(bool on); ///< of what is drawn on the board, a colour for each stroke
void ShowFootsteps(bool on); ///< of the players in the 3D view
void ShowLog(bool on);       ///< warnings and errors from now on

} // namespace DebugTools
