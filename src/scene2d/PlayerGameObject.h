#pragma once

#include "engine/Color.h"
#include "scene2d/ObjectGameObject.h"

/// The token of a player.
class PlayerGameObject : public ObjectGameObject
{
public:
    /// The light round a highlighted player.
    virtual void SetGodFingerOutlineActive(bool, Color = Color::White()) {}
};
