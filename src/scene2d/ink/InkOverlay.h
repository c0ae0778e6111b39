#pragma once

#include "engine/Handle.h"
#include "scene2d/ink/Ink.h"

class SceneObject;

/// The ink layer of one board: its ink over the field, what the pointer does to it, and whether it shows.
class InkOverlay
{
public:
    enum class InkOverlayEditingMode
    {
        Ink = 0,
        Delete = 1,
        Select = 2,
        None = 3
    };

    /// Over the field's core object, whose collider gives the ink rectangle.
    InkOverlay(SceneObject* field, std::shared_ptr<::Ink> ink);

    InkOverlayEditingMode EditingMode() const { return m_EditingMode; }
    void SetEditingMode(InkOverlayEditingMode mode) { m_EditingMode = mode; }
    const std::shared_ptr<::Ink>& Ink() const { return m_Ink; }
    void SetInk(std::shared_ptr<::Ink> ink) { m_Ink = std::move(ink); }
    bool Visible() const { return m_Visible; }
    void SetVisible(bool visible) { m_Visible = visible; }
    /// Shown from now on, but nothing is made for the strokes that are there.
    void VisibleEnableWithoutRendering() { m_Visible = true; }

    /// The ink rectangle as it is now.
    InkSpace Space() const;

    /// False for a locked stroke, which stays.
    bool DeleteStroke(const Stroke* stroke);

private:
    InkOverlayEditingMode m_EditingMode = InkOverlayEditingMode::None;
    Handle<SceneObject> m_ParentGameObject;
    std::shared_ptr<::Ink> m_Ink;
    bool m_Visible = false;
};
