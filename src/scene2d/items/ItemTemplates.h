#pragma once

/// Makes the templates of all 2D board objects known: players, items, balls and texts.
namespace ItemTemplates {

void Register();

} // namespace ItemTemplates
