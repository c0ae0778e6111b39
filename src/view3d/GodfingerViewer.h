#pragma once

#include "board/Godfingers.h"
#include "engine/Component.h"

/// Shows the highlighted players in the 3D view, each by a beam of light over him.
class GodfingerViewer : public Component
{
public:
    void CreateGodfingers(const Godfingers& /*godfingers*/) {}
    void DestroyGodfingers() {}
    void UpdateVisibilityForFrame(int /*keyFrame*/) {}
};
