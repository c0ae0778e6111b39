#pragma once

/// What scripts can see of the board's effects, and the dialogs that they open without a button.
namespace EffectsScript {
void Register();
}
