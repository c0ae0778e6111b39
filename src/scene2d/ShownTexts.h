#pragma once

class TextView;

/// What text boxes look like on the board: letters on a background that fits them, with an outline while one writes.
namespace ShownTexts {

/// From now on every text box follows what its view says.
void Start();

void SetOutlineActive(const TextView& text, bool active);
void SetShadowActive(const TextView& text, bool active);

} // namespace ShownTexts
