#pragma once

#include "scene2d/SelectableObjectBehaviour.h"
#include "ui/Overlay.h"
#include "ui/widgets/DualToggle.h"

#include <QColor>
#include <QImage>

#include <memory>
#include <vector>

/// What is selected on the board: players, items, texts and strokes together. Whatever a person does to the selection
/// is done to each of them; the toolbar offers only what all of them can do.
class ItemToolbar : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the toolbar controller")
    Q_PROPERTY(QImage itemImage MEMBER itemImage NOTIFY Changed)     ///< of a single item
    Q_PROPERTY(QColor commonColor MEMBER commonColor NOTIFY Changed) ///< transparent: players without bibs
    Q_PROPERTY(bool canChangeColor MEMBER canChangeColor NOTIFY Changed)
    Q_PROPERTY(bool canShowIn3D MEMBER canShowIn3D NOTIFY Changed)
    Q_PROPERTY(bool canLock MEMBER canLock NOTIFY Changed)
    Q_PROPERTY(bool canRotate MEMBER canRotate NOTIFY Changed)
    Q_PROPERTY(bool canScale MEMBER canScale NOTIFY Changed)
    Q_PROPERTY(bool canCopy MEMBER canCopy NOTIFY Changed)
    Q_PROPERTY(bool hasGroups MEMBER hasGroups NOTIFY Changed) ///< there is something to align
    Q_PROPERTY(bool canAlign MEMBER canAlign NOTIFY Changed)
    Q_PROPERTY(bool canAlignSpace MEMBER canAlignSpace NOTIFY Changed)
    Q_PROPERTY(DualButton* colorSelection MEMBER colorSelection CONSTANT)
    Q_PROPERTY(DualButton* scaleDownButton MEMBER scaleDownButton CONSTANT)
    Q_PROPERTY(DualButton* scaleUpButton MEMBER scaleUpButton CONSTANT)
    Q_PROPERTY(DualButton* rotationButton MEMBER rotationButton CONSTANT)
    Q_PROPERTY(DualButton* copyButton MEMBER copyButton CONSTANT)
    Q_PROPERTY(DualButton* alignButton MEMBER alignButton CONSTANT)
    Q_PROPERTY(DualToggle* showIn3DToggle MEMBER showIn3DToggle CONSTANT)
    Q_PROPERTY(DualToggle* lockToggle MEMBER lockToggle CONSTANT)
    Q_PROPERTY(DualToggle* selectButton MEMBER selectButton CONSTANT)

public:
    static ItemToolbar* Instance(); ///< made with the first call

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
    using Groups = std::vector<std::shared_ptr<TargetGroup>>;

    static bool IsEditingObject(const std::shared_ptr<void>& object);
    static bool HasMultipleObjects() { return targets.size() > 1; }
    static const Targets& GetSelectedTargets() { return targets; } ///< in the order in which they were selected
    static Groups GetCurrentSelectionGroups();
    /// A ball, with the player who holds it, when he is selected, too.
    static bool GoesWithAnother(const SelectableObjectBehaviour& object);

    /// Each press adds its object, or takes it out. Every opening begins without.
    static bool IsMultipleSelecting() { return m_MultipleSelecting; }
    static void SetMultipleSelecting(bool on);

    // ---- For the toolbar controller
    using Selectables = std::vector<SelectableObjectBehaviour*>;
    /// Selected objects are taken out, others added; without `append`, instead of all that was selected. A selection
    /// that ends up empty closes the toolbar; a single text goes on to its own, a single player to his details.
    static void OpenToolbar(const Selectables& selectableObjects, bool append, bool dontChangeMode,
                            const Selectables& grouped);
    static void CloseToolbar();
    static void DeleteButtonClicked(); ///< what is locked stays

    // ---- What the buttons do
    void ColorClicked();
    void CopyButtonClicked(); ///< the copies are selected instead
    void ShowIn3DToggled(bool active);
    void LockToggledChanged(bool active);
    void OpenAlignPanel();

    enum class REF_ALIGN
    {
        TOP_OR_LEFT = 0,
        CENTER = 1,
        BOTTOM_OR_RIGHT = 2
    };
    Q_ENUM(REF_ALIGN)
    // Sides are those of the screen, however the camera turns the field.
    Q_INVOKABLE static void AlignObjectsHorizontal(REF_ALIGN anchor) { AlignObjects(false, anchor); }
    Q_INVOKABLE static void AlignObjectsVertical(REF_ALIGN anchor) { AlignObjects(true, anchor); }
    /// Between the two outermost, which stay.
    Q_INVOKABLE static void AlignObjectsDistance(bool vertical);

    DualButton* const colorSelection = new DualButton(this);
    DualButton* const scaleDownButton = new DualButton(this);
    DualButton* const scaleUpButton = new DualButton(this);
    DualButton* const rotationButton = new DualButton(this);
    DualButton* const copyButton = new DualButton(this);
    DualButton* const alignButton = new DualButton(this);
    DualToggle* const showIn3DToggle = new DualToggle(this);
    DualToggle* const lockToggle = new DualToggle(this);
    DualToggle* const selectButton = new DualToggle(this);

protected:
    void OnCreated() override;

private:
    static void AddNewTargetObject(const Selectables& targetObjects, bool removeIfFound, const Selectables& grouped);
    static void RemoveTargetObject(const std::shared_ptr<void>& object);
    static void ClearTargets();
    static void AlignObjects(bool vertical, REF_ALIGN anchor);
    void SetUpButtons();
    /// Does it to each, and marks the project as edited.
    template <class Edit>
    void EditAll(Edit edit);

    inline static Targets targets;
    inline static bool m_MultipleSelecting = false;

    QImage itemImage;
    QColor commonColor;
    bool canChangeColor = true;
    bool canShowIn3D = true;
    bool canLock = true;
    bool canRotate = true;
    bool canScale = true;
    bool canCopy = true;
    bool hasGroups = false;
    bool canAlign = true;
    bool canAlignSpace = true;
};
