#pragma once

/// X11 tells of a held key as if it were let go and pressed again and again, and Qt does not always see through that.
/// From now on it only repeats the press.
void KeepHeldKeysDown();
