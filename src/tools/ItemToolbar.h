#pragma once

#include "scene2d/SelectableObjectBehaviour.h"
#include "ui/Overlay.h"

#include <memory>
#include <vector>

/// What is selected on the board: players, items, texts and strokes together. Whatever a person does to the selection
/// is done to each of them.
class ItemToolbar : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the toolbar controller")

public:
    struct TargetGroup;
    /// One selected object.
    struct Target
    {
        std::shared_ptr<void> objectReference; ///< the board object's view, or the stroke
        Handle<SelectableObjectBehaviour> selectableObject;
        std::shared_ptr<TargetGroup> associatedTargetGroup;
    };
    /// What moves, aligns and copies as one, such as an arrow with its head.
    struct TargetGroup
    {
        std::vector<std::weak_ptr<Target>> targets;
    };
    using Targets = std::vector<std::shared_ptr<Target>>;

    static bool IsEditingObject(const std::shared_ptr<void>& object);
    static bool HasMultipleObjects() { return targets.size() > 1; }
    static const Targets& GetSelectedTargets() { return targets; } ///< in the order in which they were selected
    static std::vector<std::shared_ptr<TargetGroup>> GetCurrentSelectionGroups();

    /// Each press adds its object, or takes it out. Every opening begins without.
    static bool IsMultipleSelecting() { return m_MultipleSelecting; }
    static void SetMultipleSelecting(bool on) { m_MultipleSelecting = on; }

    // ---- For the toolbar controller
    using Selectables = std::vector<SelectableObjectBehaviour*>;
    /// Selected objects are taken out, others added; without `append`, instead of all that was selected. A selection
    /// that ends up empty closes the toolbar; a single text or player goes on to its own.
    static void OpenToolbar(const Selectables& selectableObjects, bool append, bool dontChangeMode,
                            const Selectables& grouped);
    static void CloseToolbar() { ClearTargets(); }
    static void DeleteButtonClicked();

private:
    static void AddNewTargetObject(const Selectables& targetObjects, bool removeIfFound, const Selectables& grouped);
    static void RemoveTargetObject(const std::shared_ptr<void>& object);
    static void ClearTargets();

    inline static Targets targets;
    inline static bool m_MultipleSelecting = false;
};
