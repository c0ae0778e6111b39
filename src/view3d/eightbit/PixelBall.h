#pragma once

#include "engine/Component.h"
#include "engine/Handle.h"

/// The ball in eight-bit mode: white, and never so small that nobody sees it. It stands below the body of the real one
/// and takes its place while it is active.
class PixelBall : public Component
{
protected:
    void OnCreated() override;
    void OnEnabled() override { ShowReal(false); }
    void OnDisabled() override { ShowReal(true); }

private:
    void ShowReal(bool isShown);
};
