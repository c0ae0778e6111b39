#pragma once

/// The 2D board's fixed scene: the field with its ground and goals, the place for board objects, and the cameras. It is
/// built once, before any other view, and stands for the whole run.
namespace Scene2d {

constexpr float FIELD_SIZE = 10.0f; ///< sides of the field plane in its own units

void Build();
/// Places field and cameras for the window's shape. All positions hang on it, so it is decided once, at start-up.
void LayOut();
/// What is measured in the window's pixels, whenever it changes its size.
void FollowWindow();
/// In the window's pixels. Pictures of the board leave it out.
float BottomBarHeight();
/// Keeps taps on the bottom bar off the board, as the main camera sees it now.
void SetupButtonsColliders();

} // namespace Scene2d
