#pragma once

#include "board/AnimatedPlayerFrameModel.h"
#include "board/PlayerBadges.h"
#include "engine/Color.h"
#include "playerdetails/Counter.h"
#include "teams/PlayerPreview.h"
#include "ui/PopUpController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/DualToggle.h"

class PlayerModel;
class PlayerView;
class SelectableObjectBehaviour;

/// Who a player is, and what the coach notes about him on this board: badges, bib, the way he faces. Every choice shows
/// on the board at once. That can be used meanwhile: a press on it closes the pop-up and acts there too, and the player
/// is held until then, so that the next one can join him.
class PlayerDetailsPopUp : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    // ---- The player
    Q_PROPERTY(QImage picture READ Photo NOTIFY Changed)
    Q_PROPERTY(QString name READ Name NOTIFY Changed)
    Q_PROPERTY(QStringList facts READ Facts NOTIFY Changed) ///< number, position, age and the like, where known
    Q_PROPERTY(QString notes READ Notes NOTIFY Changed)
    Q_PROPERTY(bool showsToken READ ShowsToken NOTIFY Changed) ///< not for players who stand there as photos
    Q_PROPERTY(TokenPreview token READ Token NOTIFY Changed)
    Q_PROPERTY(QColor bibColor READ BibColor NOTIFY Changed)   ///< transparent: none
    Q_PROPERTY(bool isOnLeft MEMBER m_IsOnLeft NOTIFY Changed) ///< of the screen: the pop-up keeps to the other half
    // ---- On this board
    Q_PROPERTY(DualToggle* inFieldToggle MEMBER inFieldToggle CONSTANT)
    Q_PROPERTY(DualToggle* outFieldToggle MEMBER outFieldToggle CONSTANT)
    Q_PROPERTY(DualToggle* captainToggle MEMBER captainToggle CONSTANT)
    Q_PROPERTY(DualToggle* hurtToggle MEMBER hurtToggle CONSTANT)
    Q_PROPERTY(Counter* goalCounter MEMBER goalCounter CONSTANT)
    Q_PROPERTY(Counter* ownGoalCounter MEMBER ownGoalCounter CONSTANT)
    Q_PROPERTY(Counter* yellowCardCounter MEMBER yellowCardCounter CONSTANT)
    Q_PROPERTY(Counter* redCardCounter MEMBER redCardCounter CONSTANT)
    // ---- The way he faces
    Q_PROPERTY(bool canTurn READ CanTurn NOTIFY Changed)
    Q_PROPERTY(DualToggle* rotateButton MEMBER rotateButton CONSTANT)
    Q_PROPERTY(CustomToggle* showBodyOrientationToggle MEMBER showBodyOrientationToggle CONSTANT)
    Q_PROPERTY(bool isMoving READ IsMoving NOTIFY Changed)      ///< in this key frame: he faces along his path, or not
    Q_PROPERTY(int orientation READ Orientation NOTIFY Changed) ///< BodyOrientation, along the path
    Q_PROPERTY(TokenPreview turnedToken READ TurnedToken NOTIFY Changed) ///< as seen on the screen

public:
    void OpenPopUp(const std::shared_ptr<PlayerView>& player);
    void FollowOpener() override;
    void OnClosed() override;

    static bool IsOpened();
    Q_INVOKABLE static void Close(); ///< if it is open
    /// Shown, or shown until a moment ago. None when he cannot be seen on the board.
    static SelectableObjectBehaviour* HeldPlayer();
    /// Closed, and still holding its player.
    static bool WasJustEditingPlayer();
    /// The press that closed the pop-up has done what it had to do: the next one has nothing to do with this player.
    static void FinishPlayerSelection();

    /// One badge alone, for its button.
    Q_INVOKABLE static QImage IconOf(int badge);

    // ---- From the look
    Q_INVOKABLE void EditNotesButtonClicked();
    Q_INVOKABLE void BibButtonClicked();
    Q_INVOKABLE void OnSubstitutePressed();
    Q_INVOKABLE void OnBodyOrientationStateSelected(int orientation);
    /// From the middle of the dial to the pointer, y down.
    Q_INVOKABLE void OnStaticBodyOrientationDrag(QPointF way);
    Q_INVOKABLE void TurnBy(float degrees); ///< clockwise

    DualToggle* const inFieldToggle = new DualToggle(this);
    DualToggle* const outFieldToggle = new DualToggle(this);
    DualToggle* const captainToggle = new DualToggle(this);
    DualToggle* const hurtToggle = new DualToggle(this);
    Counter* const goalCounter = new Counter(this);
    Counter* const ownGoalCounter = new Counter(this);
    Counter* const yellowCardCounter = new Counter(this);
    Counter* const redCardCounter = new Counter(this);
    DualToggle* const rotateButton = new DualToggle(this);
    CustomToggle* const showBodyOrientationToggle = new CustomToggle(this);

protected:
    void OnCreated() override;

private:
    Task ReleasePlayerReference();
    void EditedPlayer();
    void OnNotesEdited(const QString& newNotes, bool hasChanged);
    void OnBibColorSelected(std::optional<Color> color);
    void OnBodyOrientationEnabledChanged(bool isOn);
    void TurnedPlayer();

    std::shared_ptr<PlayerModel> Model() const;
    QImage Photo() const;
    QString Name() const;
    QStringList Facts() const;
    QString Notes() const;
    bool ShowsToken() const;
    TokenPreview Token() const;
    QColor BibColor() const;
    bool CanTurn() const;
    bool IsMoving() const;
    int Orientation() const;
    TokenPreview TurnedToken() const;
    /// Of the animated board's key frame on show; none on static boards.
    std::shared_ptr<AnimatedPlayerFrameModel> Frame() const;

    std::weak_ptr<PlayerView> playerView;
    TaskHandle m_Release;
    const std::pair<DualToggle*, bool PlayerBadges::*> m_Flags[4]{{inFieldToggle, &PlayerBadges::inField},
                                                                  {outFieldToggle, &PlayerBadges::outField},
                                                                  {captainToggle, &PlayerBadges::isCaptain},
                                                                  {hurtToggle, &PlayerBadges::isHurt}};
    const std::pair<Counter*, int PlayerBadges::*> m_Counts[4]{{goalCounter, &PlayerBadges::goalCount},
                                                               {ownGoalCounter, &PlayerBadges::ownGoalCount},
                                                               {yellowCardCounter, &PlayerBadges::yellowCardCount},
                                                               {redCardCounter, &PlayerBadges::redCardCount}};
    bool m_IsOnLeft = true;
};

namespace PopUpController {

/// The player joins what is selected or was on show right before, if he may and there is such a thing. Otherwise his
/// details open, and nothing else is selected.
void OpenPlayerDetailsPopUp(const std::shared_ptr<PlayerView>& player, bool forceAppend = false);
/// That player is still held.
inline bool WasJustEditingPlayer()
{
    return PlayerDetailsPopUp::WasJustEditingPlayer();
}

} // namespace PopUpController
