#pragma once

#include <memory>

/// What the graphics card holds of a texture or a mesh; made by the renderer at first use.
class GraphicsCopy
{
public:
    virtual ~GraphicsCopy() = default;
};

/// Where a texture or mesh keeps its copy, which is freed along with it. A duplicate starts without.
class GraphicsSlot
{
public:
    GraphicsSlot() = default;
    GraphicsSlot(const GraphicsSlot&) {}
    GraphicsSlot& operator=(const GraphicsSlot&) { return *this; }

    /// None unless the context has made one.
    template <class T, class Context>
    T* Find(const Context& context) const
    {
        T* const copy = static_cast<T*>(m_Copy.get());
        return copy && copy->BelongsTo(context) ? copy : nullptr;
    }
    template <class T, class Context>
    T& Get(Context& context)
    {
        if (!Find<T>(context))
            m_Copy = std::make_unique<T>(context);
        return static_cast<T&>(*m_Copy);
    }

private:
    std::unique_ptr<GraphicsCopy> m_Copy;
};
