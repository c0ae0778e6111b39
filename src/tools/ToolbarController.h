#pragma once

#include "board/EditingMode.h"
#include "ui/Overlay.h"
#include "ui/widgets/DualButton.h"

#include <memory>
#include <vector>

class ObjectView;
class SelectableObjectBehaviour;
class TextView;

/// The floating toolbars over what is selected on the 2D board, at most one at a time. Decides for every press on an
/// object or a stroke which toolbar opens, and whether the press replaces the selection or joins it. The panel of
/// themes is one of them, though it has nothing to do with the board.
///
/// A toolbar is an Overlay with a look of its name: a ToolbarPanel, which gets it as `toolbar`.
class ToolbarController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(qreal selectionEnd MEMBER m_SelectionEnd NOTIFY Changed)
    Q_PROPERTY(bool isDragging READ IsDragging NOTIFY Changed) ///< toolbars are out of the way meanwhile
    Q_PROPERTY(DualButton* deleteButton MEMBER deleteButton CONSTANT)

public:
    static ToolbarController* Instance(); ///< made with the first call

    enum class ToolbarTypes
    {
        none = 0,
        text = 1,
        item = 2,
        theme = 3
    };

    static ToolbarTypes GetOpenToolbarType() { return openToolbar; }
    static bool HasToolbarOpened() { return openToolbar != ToolbarTypes::none; }
    static bool IsToolbarOpen(ToolbarTypes toolbar) { return openToolbar == toolbar; }
    /// Each press adds its object to the selection, or takes it out.
    static bool IsMultipleItemSelecting();
    /// A board object's view, or a stroke.
    static bool IsEditingThisObject(const std::shared_ptr<void>& object);

    // ---- Presses. Without either flag nothing opens that is not open already. True: the object joined a selection.
    static bool PressedOnObject(const std::shared_ptr<ObjectView>& objectView, bool forceAppend, bool forceOpenToolbar);
    /// Takes everything along that is linked to the stroke.
    static bool PressedOnInk(SceneObject* ink, bool forceAppend, bool forceOpenToolbar);

    using Selectables = std::vector<SelectableObjectBehaviour*>;
    /// The grouped ones move, align and copy as one.
    static void OpenItemToolbar(const Selectables& selectableObjects, bool append, const Selectables& grouped = {});
    /// With a selectable object and items selected, the text joins those instead.
    static void OpenTextToolbar(const std::shared_ptr<TextView>& text, bool openEditing,
                                SelectableObjectBehaviour* selectableObject = nullptr);
    /// While several objects are dragged; leaves the editing mode as it is.
    static void AppendToItemToolbar(const std::shared_ptr<ObjectView>& objectView);
    static void RemovedObject(const std::shared_ptr<void>& object); ///< a view or a stroke leaves the board

    static void OpenThemeToolbar();
    static void CloseThemeToolbar();
    /// Whichever is open: for its cross, the Escape key, and another one that opens.
    Q_INVOKABLE static void CloseOpenToolbar();

    /// Before anything changes what the board shows. Nothing is selected afterwards, and no player's details are open.
    /// The panel of themes stays: one looks at all of the interface while choosing.
    static void CloseToolbars();
    static void CloseItemToolbar();
    static void CloseTextToolbar();

    static std::vector<SceneObject*> SelectedObjects(); ///< what the open toolbar is about
    /// Toolbars stand low, but not over what is selected: to be told when a person may have moved that.
    static void FollowSelection();
    /// Deletes what is selected, without asking.
    DualButton* const deleteButton = new DualButton(this);

Q_SIGNALS:
    void opened(Overlay* toolbar, const QString& name); ///< its look is loaded now, if it was not before
    void Changed();

protected:
    void OnCreated() override;

private:
    static void DeleteButtonClicked();
    template <class Toolbar>
    static void Show(bool shown)
    {
        SetShown(Overlay::OneBelow<Toolbar>(Instance()->Object()), shown);
    }
    static void SetShown(Overlay* toolbar, bool shown);
    static bool IsDragging() { return EditingMode::IsDragging(); }
    /// None when no text is being edited, or only an empty one, which is about to go.
    static SelectableObjectBehaviour* GetCurrentEditingTextAsSelectableObject();

    inline static ToolbarTypes openToolbar = ToolbarTypes::none;
    qreal m_SelectionEnd = 0; ///< how far down the screen it reaches, in interface units
};
