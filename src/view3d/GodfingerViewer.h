#pragma once

#include "board/Godfingers.h"
#include "engine/Component.h"

/// Shows the highlighted players in the 3D view, each by a beam of light over him.
class GodfingerViewer : public Component
{
public:
    void CreateGodfingers(const Godfingers& godfingers); ///< in place of those before
    void DestroyGodfingers();
    void UpdateVisibilityForFrame(int keyFrame); ///< 0 on static boards

private:
    struct Beam
    {
        Handle<SceneObject> object;
        std::shared_ptr<const GodfingerView> light;
    };
    std::vector<Beam> m_Beams;
};
