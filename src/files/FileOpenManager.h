#pragma once

#include "board/ink/StrokeAssociations.h"
#include "shell/ColorAttribute.h"

/// Reads project files. Not there yet, but for values that other files have in the same form.
class FileOpenManager : public ColorAttribute, public StrokeAssociations
{
};
