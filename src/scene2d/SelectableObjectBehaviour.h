#pragma once

#include "engine/Component.h"

/// What makes a scene object selectable: players, balls, items, texts and ink strokes alike.
class SelectableObjectBehaviour : public Component
{
public:
    bool movable = false; ///< may be dragged; set by the object's template

    virtual bool canMove() const { return movable; }
};
