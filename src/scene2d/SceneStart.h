#pragma once

/// Builds the objects of the 2D board's scene that stand there for the whole run.
void BuildScene2d();
