#pragma once

#include "teams/TeamSettingsSide.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

/// Both teams of the project side by side: names, logos, colours and tokens, the goalkeepers' too, and how large all
/// are drawn. Nothing reaches the project before OK.
class TeamSettingsDialogController : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TeamSettingsSide* home MEMBER home CONSTANT)
    Q_PROPERTY(TeamSettingsSide* away MEMBER away CONSTANT)
    Q_PROPERTY(bool hasGoalkeepers READ HasGoalkeepers CONSTANT)
    Q_PROPERTY(CustomToggle* diffGoalkeeperToggle MEMBER diffGoalkeeperToggle CONSTANT)
    Q_PROPERTY(CustomToggle* lockedScaleToggle MEMBER lockedScaleToggle CONSTANT)
    Q_PROPERTY(bool isSettingGKApp MEMBER isSettingGKApp NOTIFY Changed) ///< colours and tokens are the goalkeepers'
    // From the smallest size, 0, to the largest, 1. The first is that of all while the sizes are locked.
    Q_PROPERTY(qreal playerSize MEMBER scaleSlider NOTIFY Changed)
    Q_PROPERTY(qreal team2Size MEMBER team2Slider NOTIFY Changed)
    Q_PROPERTY(qreal itemSize MEMBER itemsSlider NOTIFY Changed)

public:
    void StartDialog();
    void OkButtonClicked() override;
    bool HasOwnChanges() const override { return home->IsChanged() || away->IsChanged(); } ///< sizes are settings
    void CancelButtonClicked() override { Close(); }
    void EscapePressed() override; ///< closes an open list first
    Q_INVOKABLE void GKSelectAppearanceButtonClicked();
    Q_INVOKABLE void SaveTeamButtonClicked(bool isHome); ///< as it is here, which the project takes over
    Q_INVOKABLE void LoadTeamButtonClicked(bool isHome);

    TeamSettingsSide* const home = new TeamSettingsSide(true, this);
    TeamSettingsSide* const away = new TeamSettingsSide(false, this);
    CustomToggle* const diffGoalkeeperToggle = new CustomToggle(this);
    CustomToggle* const lockedScaleToggle = new CustomToggle(this);

protected:
    void OnCreated() override;

private:
    static bool HasGoalkeepers();
    void SetGoalkeeperMode(bool on);
    void ApplyChanges(bool toHome, bool toAway);
    std::array<qreal, 4> Sizes() const
    {
        return {scaleSlider, team2Slider, itemsSlider, qreal(lockedScaleToggle->IsActive())};
    }
    void Close();

    bool isSettingGKApp = false;
    bool m_WasGoalkeeperDifferent = false; ///< when the dialog opened
    qreal scaleSlider = 0;
    qreal team2Slider = 0;
    qreal itemsSlider = 0;
    std::array<qreal, 4> m_SizesBefore{};
};

namespace DialogController {

inline void OpenTeamSettingsDialog()
{
    Open<TeamSettingsDialogController>();
}
inline void CloseTeamSettingsDialog()
{
    Close<TeamSettingsDialogController>();
}

} // namespace DialogController
