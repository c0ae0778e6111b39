#pragma once

class SoccerScript;

/// What the scripted user can do and see in the viewer.
namespace ViewerScript {

void Register(SoccerScript& viewer);

} // namespace ViewerScript
