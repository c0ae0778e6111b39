#pragma once

#include "engine/Component.h"

/// The light over a selected object.
class MyHighlightEffect : public Component
{
public:
    void SetHighlighted(bool) {}
};
