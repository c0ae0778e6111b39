#pragma once

#include "shell/ColorAttribute.h"

/// Writes project files. Not there yet, but for values that other files have in the same form.
class FileSaveManager : public ColorAttribute
{
};
