#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "view3d/stadium/StadiumBuilder.h"

#include <array>
#include <vector>

/// Lets cameras outside look in: what stands between them and the field is hidden whole, unless they look down on
/// it.
class OpenSides : public Component
{
public:
    void Add(StadiumBuilder::Quarter side, MeshRenderer* part) { m_Parts[side].push_back(part); }

protected:
    void OnCreated() override;

private:
    void Show(StadiumBuilder::Quarter side, bool isSeen);

    std::array<std::vector<Handle<MeshRenderer>>, 4> m_Parts;
};
