#pragma once

#include "engine/Renderer.h"
#include "engine/Scene.h"

/// Makes its picture when it is first seen, so that a team that changes its looks many times over costs no more than
/// one that does once.
class LateRenderer : public MeshRenderer
{
public:
    std::shared_ptr<Mesh> CurrentMesh() final
    {
        if (!std::exchange(m_Valid, true))
            Rebuild();
        return MeshRenderer::CurrentMesh();
    }

protected:
    /// Of something that the picture shows.
    template <class T>
    void Change(T& value, T newValue)
    {
        if (value == newValue)
            return;
        value = std::move(newValue);
        m_Valid = false;
        Scene::MarkChanged();
    }

private:
    virtual void Rebuild() = 0;

    bool m_Valid = false;
};
