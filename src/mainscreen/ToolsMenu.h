#pragma once

#include "engine/Component.h"
#include "mainscreen/AnimationTabController.h"
#include "mainscreen/EditTabController.h"

class BoardView;

/// What the main bar's tools tab shows: the page for editing or, on an animated board, the one for its key frames.
class ToolsMenu : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isAnimation READ IsAnimation NOTIFY Changed)
    Q_PROPERTY(DualToggle* editTabToggle MEMBER editTabToggle CONSTANT)
    Q_PROPERTY(DualToggle* animationTabToggle MEMBER animationTabToggle CONSTANT)
    Q_PROPERTY(EditTabController* editTabController READ EditTab CONSTANT)
    Q_PROPERTY(AnimationTabController* animationTabController READ AnimationTab CONSTANT)

public:
    enum class ActiveTab
    {
        edit = 0,
        animation = 1,
        none = 2
    };

    static ToolsMenu* Instance(); ///< made with the first call

    void OpenMenuInTab(bool anim); ///< otherwise in the page from before
    void EditTabButtonClicked();
    void AnimationTabButtonClicked(); ///< a static board may become an animated one for it
    bool IsEditTabActive() const { return activeTab == ActiveTab::edit; }

    // ---- While an animated board is played
    static void DisableButtonsForPlay();
    static void EnableButtonsAfterPlay();

    DualToggle* const editTabToggle = new DualToggle(this);
    DualToggle* const animationTabToggle = new DualToggle(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    bool IsAnimation() const { return activeTab == ActiveTab::animation; }
    EditTabController* EditTab() const { return EditTabController::Instance(); }
    AnimationTabController* AnimationTab() const { return AnimationTabController::Instance(); }
    void Open(ActiveTab tab);
    void FollowBoard();
    void ShowState();
    Task ConvertBoard();

    ActiveTab activeTab = ActiveTab::none;
    ActiveTab m_ChosenTab = ActiveTab::none; ///< static boards have only the one for editing
    std::weak_ptr<BoardView> m_Board;
};
