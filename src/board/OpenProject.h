#pragma once

#include "board/VDCamera.h"
#include "board/View3DStadium.h"

#include <QString>

#include <memory>
#include <vector>

class AnimatedBoardView;
class BoardView;
class PlayerModel;
class QUuid;
class Taxonomies;
class TeamModel;

/// The open project: its teams, its boards, the one on show, and whether there is anything to save.
class OpenProject
{
public:
    // ---- Teams, which all boards share
    inline static std::shared_ptr<TeamModel> m_InitialTeam1Model; ///< what a new project starts with
    inline static std::shared_ptr<TeamModel> m_InitialTeam2Model;
    inline static std::shared_ptr<TeamModel> m_CurrentTeam1Model;
    inline static std::shared_ptr<TeamModel> m_CurrentTeam2Model;
    static std::shared_ptr<PlayerModel> GetPlayerModelByGuid(const QUuid& guid);
    static std::vector<std::shared_ptr<PlayerModel>> GetPlayerModelsByGuid(const std::vector<QUuid>& guids);
    static std::vector<std::shared_ptr<PlayerModel>> GetPlayerModelsByGuidByTeam(const std::vector<QUuid>& guids,
                                                                                 bool team1);

    // ---- Boards. Index 0 of both lists is a hidden template that is never shown or deleted.
    inline static std::vector<std::shared_ptr<BoardView>> m_BoardViewList;
    inline static std::vector<std::shared_ptr<BoardView>> m_AnimationBoardViewList;
    /// Static boards, then animated ones.
    static std::vector<std::shared_ptr<BoardView>> Boards(bool withTemplates = true);
    inline static std::shared_ptr<BoardView> m_CurrentBoardView;
    inline static int m_CurrentBoardIndex = -1;          ///< -1 while an animated board is on show
    inline static int m_CurrentAnimationBoardIndex = -1; ///< -1 while a static board is on show
    static bool IsCurrentBoardAnimated();
    static std::shared_ptr<AnimatedBoardView> GetCurrentBoardAsAnimated(); ///< none for a static board
    static Taxonomies GetProjectAggregatedTaxonomiesList();                ///< the tags of all boards
    inline static VDCamera lastGlobalCamera; ///< last applied; objects take their rotation and scale from it

    /// A project is being read beside this one: nothing shows it yet.
    inline static bool isReading = false;

    // ---- The file
    inline static bool m_CurrentFileEdited = true;
    inline static QString m_CurrentBoardFile; ///< empty: never saved
    inline static int m_CurrentProjectLumoId = -1;
    inline static QString m_CurrentProjectLumoBundleId;
    inline static bool m_LastOpenedBoardIsAnimated = false; ///< the board that an opened project wants on show
    inline static int m_LastOpenedBoardIndex = 0;
    inline static int m_Changes = 0; ///< goes up with each
    static void SetEdited(bool edited)
    {
        m_CurrentFileEdited = edited;
        ++m_Changes;
    }

    static View3DStadium::STADIUM_MODEL m_CurrentProjectStadium()
    {
        return View3DStadium::ValidateStadium(i_CurrentProjectStadium);
    }
    static void SetCurrentProjectStadium(View3DStadium::STADIUM_MODEL stadium) { i_CurrentProjectStadium = stadium; }

private:
    inline static View3DStadium::STADIUM_MODEL i_CurrentProjectStadium = View3DStadium::STADIUM_MODEL::NO_STADIUM;
};
