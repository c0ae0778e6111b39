#pragma once

#include "engine/PostEffect.h"

/// Its material makes the picture look as if someone had drawn it by hand. To begin with there is none.
class PencilPostEffect : public PostEffect
{
};
