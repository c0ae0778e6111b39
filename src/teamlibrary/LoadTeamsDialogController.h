#pragma once

#include "engine/Json.h"
#include "teamlibrary/TeamRows.h"
#include "ui/DialogController.h"

#include <functional>

/// The saved teams: loads one into the project, saves the one that is being edited, chooses what new projects begin
/// with, and passes teams on as files.
class LoadTeamsDialogController : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QAbstractItemModel* teams READ Rows CONSTANT)
    Q_PROPERTY(int selectedTeam READ SelectedRow NOTIFY Changed) ///< -1: none
    Q_PROPERTY(int count READ Count NOTIFY Changed)

public:
    using LoadedTeamCallback = std::function<void(bool success)>;

    /// For a side of the project, and the team that is to be saved from there.
    void StartDialog(bool isHome, LoadedTeamCallback callback, std::shared_ptr<TeamModel> teamModel);
    void OkButtonClicked() override; ///< loads the selected team
    void CancelButtonClicked() override;

    Q_INVOKABLE void TeamSelected(int row);
    Q_INVOKABLE void FavoriteButtonClicked() { ToggleFavorite(true); }
    Q_INVOKABLE void FavoriteOppButtonClicked() { ToggleFavorite(false); }
    Q_INVOKABLE void DeleteButtonClicked();
    Q_INVOKABLE void SaveButtonClicked();
    Q_INVOKABLE void ImportButtonClicked();
    Q_INVOKABLE void ExportSingleButtonClicked();
    Q_INVOKABLE void ExportAllButtonClicked(); ///< those that a person ticks

    static Json State(); ///< of the library, for scripts

protected:
    void OnCreated() override;

private:
    void BuildTeamsScroll(const TeamModel* selected = nullptr);
    void ToggleFavorite(bool isHome);
    void EndDialog();
    Task ReadLibrary();
    Task LoadTeam(std::shared_ptr<TeamModel> team);
    Task DeleteTeam(std::shared_ptr<TeamModel> team);
    Task SaveFavorites();

    std::shared_ptr<TeamModel> SelectedTeam() const; ///< says so when there is none
    std::shared_ptr<TeamModel> ProjectTeam() const;  ///< whose place that takes
    QAbstractItemModel* Rows() { return &m_Rows; }
    int SelectedRow() const { return m_SelectedRow; }
    int Count() const { return int(m_Rows.All().size()); }

    TeamRows m_Rows;
    int m_SelectedRow = -1;
    bool isHomeTeam = true;
    LoadedTeamCallback loadedTeamCallback;
    std::shared_ptr<TeamModel> currentTeamModel; ///< the same, as whoever opened the dialog has it
};

namespace DialogController {
inline void OpenLoadTeamsDialog(bool isHome, LoadTeamsDialogController::LoadedTeamCallback callback,
                                std::shared_ptr<TeamModel> teamModel)
{
    Open<LoadTeamsDialogController>(isHome, std::move(callback), std::move(teamModel));
}
} // namespace DialogController
