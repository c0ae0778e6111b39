#include "project/BoardScript.h"

#include "animation2d/AnimatedBoardManager.h"
#include "animation2d/BoardPlayback.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "engine/Script.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "export/ExportDialog.h"
#include "project/BoardManager.h"
#include "project/ProjectTasks.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "view3d/Board3DManager.h"

#include <QMetaEnum>

#include <stdexcept>

namespace {

using STATE = EditingMode::BOARDMANAGER_STATE;

constexpr const char* LINEUPS[] = {"STARTER", "SUBS", "NONE"};
constexpr const char* MODES[] = {"MOVE_MODE",  "DRAGGING",          "INK",     "INK_ERASE", "FAST_MODE1",
                                 "FAST_MODE2", "CAMERA_NAVIGATION", "LOADING", "DIALOG",    "TEXT_MODE"};
static_assert(std::size(MODES) == size_t(STATE::NUM_OF_MODES), "a mode has no name here");

[[noreturn]] void Fail(const QString& message)
{
    throw std::runtime_error(message.toStdString());
}

int NumberAt(const QStringList& arguments, int place)
{
    bool valid = false;
    const int number = arguments.value(place).toInt(&valid);
    if (!valid)
        Fail(QStringLiteral("\"%1\" is no whole number").arg(arguments.value(place)));
    return number;
}

/// A board by its place in the list, which may be "animated"; 1 is the first that people see.
std::shared_ptr<BoardView> BoardAt(const QStringList& arguments)
{
    const auto& boards = arguments.contains(QStringLiteral("animated")) ? OpenProject::m_AnimationBoardViewList
                                                                        : OpenProject::m_BoardViewList;
    const int index = NumberAt(arguments, 0);
    if (index < 1 || index >= static_cast<int>(boards.size()))
        Fail(QStringLiteral("there is no board %1").arg(index));
    return boards[index];
}

void DuplicateBoard(const QStringList& arguments)
{
    const std::shared_ptr<BoardView> board = BoardAt(arguments);
    if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board))
        BoardManager::SelectAnimationBoard(AnimatedBoardManager::CloneAnimatedBoard(*animated, true));
    else
        BoardManager::DuplicateBoardAndSelect(board);
}

void MirrorBoard(const QStringList& arguments)
{
    const std::shared_ptr<BoardView> board = BoardAt(arguments);
    const bool copies = arguments.contains(QStringLiteral("copy"));
    if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board))
        BoardManager::SelectAnimationBoard(AnimatedBoardManager::MirrorAnimatedBoard(animated, true, copies));
    else
        BoardManager::MirrorBoardAndSelect(board, copies);
}

/// ShowPaths HOME|AWAY|BALLS on|off: while an animation plays.
void ShowPaths(const QStringList& arguments)
{
    const QString whose = arguments.value(0);
    bool* const setting = whose == "HOME"    ? &UserSettings::m_ShowInkTeam1
                          : whose == "AWAY"  ? &UserSettings::m_ShowInkTeam2
                          : whose == "BALLS" ? &UserSettings::m_ShowInkPathBall
                                             : nullptr;
    if (!setting)
        Fail(QStringLiteral("usage: ShowPaths HOME|AWAY|BALLS on|off"));
    *setting = arguments.value(1) == "on";
    AnimatedBoardManager::RefreshPaths();
}

/// ExportAnimation FOLDER|VIDEO.mp4 [vertical]: into a folder, each picture is a file of its own. In the 3D view it
/// films that.
void ExportAnimation(const QStringList& arguments)
{
    if (!OpenProject::GetCurrentBoardAsAnimated() || arguments.isEmpty())
        Fail(QStringLiteral("usage, with an animated board on show: ExportAnimation FOLDER|VIDEO.mp4 [vertical]"));
    if (Board3DManager::IsShown())
        ProgramRun::Instance->StartTask(AnimatedBoard3DManager::RecordVideo(arguments[0]));
    else
        AnimatedBoardManager::ExportAnimVideoToCamera(arguments[0], arguments.value(1) == "vertical", nullptr);
}

void SelectBoard(const QStringList& arguments)
{
    if (!BoardManager::SelectBoard(NumberAt(arguments, 0)))
        Fail(QStringLiteral("there is no board %1").arg(arguments[0]));
}

void SelectAnimationBoard(const QStringList& arguments)
{
    const int index = NumberAt(arguments, 0);
    if (index < 0 || index >= static_cast<int>(OpenProject::m_AnimationBoardViewList.size()))
        Fail(QStringLiteral("there is no animated board %1").arg(index));
    BoardManager::SelectAnimationBoard(index);
}

void ChangeMode(const QStringList& arguments)
{
    const auto mode = std::ranges::find(MODES, arguments.value(0));
    if (mode == std::end(MODES))
        Fail(QStringLiteral("no such mode: ") + arguments.value(0));
    EditingMode::ChangeMode(static_cast<STATE>(mode - std::begin(MODES)));
}

void ChangeCamera(const QStringList& arguments)
{
    BoardCameras::ChangeCamera(NumberAt(arguments, 0), arguments.contains(QStringLiteral("perspective")),
                               arguments.contains(QStringLiteral("reverse")));
}

/// The list may be "animated".
void SaveThumbnail(const QStringList& arguments)
{
    const auto& boards = arguments.contains(QStringLiteral("animated")) ? OpenProject::m_AnimationBoardViewList
                                                                        : OpenProject::m_BoardViewList;
    const int index = NumberAt(arguments, 0);
    if (index < 0 || index >= static_cast<int>(boards.size()) || !boards[index]->m_ThumbnailImage)
        Fail(QStringLiteral("board %1 has no thumbnail").arg(index));
    Storage::Write(arguments.value(1), boards[index]->m_ThumbnailImage->ToPng());
}

// ---- State

Json Board()
{
    const std::shared_ptr<BoardView>& board = OpenProject::m_CurrentBoardView;
    if (!board)
        return {};
    const std::shared_ptr<AnimatedBoardView> animated = OpenProject::GetCurrentBoardAsAnimated();
    Json state = {{"kind", animated ? "animated" : "static"},
                  {"index", animated ? OpenProject::m_CurrentAnimationBoardIndex : OpenProject::m_CurrentBoardIndex},
                  {"name", board->m_BoardName.toStdString()},
                  {"frame", animated ? animated->m_CurrentFrame : 0}};
    if (animated) {
        state["frames"] = animated->m_NumberOfFrames;
        state["speed"] = animated->GetSpeedFactor();
        const bool is3D = Board3DManager::IsShown();
        const bool isPlaying = is3D ? AnimatedBoard3DManager::isPlaying : animated->m_Playing;
        const bool isPaused = is3D ? Animated3DObject::isPaused : animated->m_Paused;
        state["playback"] = !isPlaying ? "stopped" : isPaused ? "paused" : "playing";
    }
    return state;
}

Json BoardNames()
{
    const auto names = [](const auto& boards) {
        Json list = Json::array();
        for (size_t i = 1; i < boards.size(); ++i) // not the hidden template
            list.push_back(boards[i]->m_BoardName.toStdString());
        return list;
    };
    return {{"static", names(OpenProject::m_BoardViewList)},
            {"animated", names(OpenProject::m_AnimationBoardViewList)}};
}

template <class Enum>
std::string NameOf(Enum value)
{
    return QMetaEnum::fromType<Enum>().valueToKey(static_cast<int>(value));
}

Json Colors(const std::vector<Color>& colors)
{
    Json list = Json::array();
    for (const Color color : colors)
        list.push_back(color.ToHex().toStdString());
    return list;
}

Json Teams()
{
    Json teams = Json::array();
    for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model}) {
        if (!team)
            continue;
        const std::shared_ptr<Picture> logo = team->GetTeamLogoSprite().picture;
        Json players = Json::array();
        for (const auto& player : team->m_PlayerModelList)
            players.push_back({{"number", player->m_Number.toStdString()},
                               {"name", player->m_Name().toStdString()},
                               {"position", player->m_Position},
                               {"lineup", LINEUPS[static_cast<int>(player->m_Lineup)]}});
        teams.push_back({{"name", team->m_TeamName.toStdString()},
                         {"colors", Colors({team->m_Color1, team->m_Color2, team->m_Color3})},
                         {"jersey", NameOf(team->m_JerseyStyle)},
                         {"appearance", NameOf(team->m_Appearance)},
                         {"goalkeeper",
                          {{"colors", Colors({team->m_GKColor1, team->m_GKColor2, team->m_GKColor3})},
                           {"jersey", NameOf(team->m_GKJerseyStyle)}}},
                         {"logo", logo ? Json{logo->Width(), logo->Height()} : Json()},
                         {"order", TeamModelSort::GetStringOrder(*team).toStdString()},
                         {"players", players}});
    }
    return teams;
}

Json Field()
{
    if (!OpenProject::m_CurrentBoardView)
        return {};
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    const auto surface = [](const FieldModel::SurfaceColors& colors) {
        return Colors(colors ? colors->BlendColors() : std::vector<Color>());
    };
    const std::shared_ptr<Picture> photo = field.fieldPhotoTexture();
    return {{"drawing", FieldModel::NameOf(field.currentTexture).toStdString()},
            {"goals", field.includeGoals},
            {"photo", photo ? Json{photo->Width(), photo->Height()} : Json()},
            {"colors",
             {surface(field.primaryBackgroundCustomColors), surface(field.secondaryBackgroundCustomColors),
              Colors(field.foregroundColor ? std::vector{*field.foregroundColor} : std::vector<Color>())}}};
}

Json CameraPreset()
{
    const VDCamera& preset = OpenProject::lastGlobalCamera;
    return {{"index", preset.cameraIndex}, {"perspective", preset.perspective}, {"reverse", preset.reverse}};
}

} // namespace

void BoardScript::Register()
{
    const auto add = [](const char* name, Script::Operation operation) {
        Script::Register(QString::fromLatin1(name), std::move(operation));
    };
    Script::RegisterBusy(&ProjectTasks::IsProjectBusy);
    Script::RegisterBusy(&BoardPlayback::IsExporting);
    Script::RegisterBusy(&BoardExportManager::IsBusy);
    add("SelectBoard", &SelectBoard); // 0 adds one
    add("SelectAnimationBoard", &SelectAnimationBoard);
    add("DuplicateBoard", &DuplicateBoard);
    add("MirrorBoard", &MirrorBoard);
    add("SetFrameDuringPlay",
        [](const auto& arguments) { AnimatedBoardManager::SetFrameDuringPlay(NumberAt(arguments, 0)); });
    add("ShowPaths", &ShowPaths);
    add("ExportAnimation", &ExportAnimation);
    add("ExportAllCameras", [](const auto& arguments) {
        ProgramRun::Instance->StartTask(DialogController::Get<ExportDialog>()->ExportAllCameras(arguments.value(0)));
    });
    add("MoveBoard", [](const auto& arguments) {
        BoardManager::MoveBoardView(NumberAt(arguments, 0), NumberAt(arguments, 1), false);
    });
    add("DeleteBoard", [](const auto& arguments) { BoardManager::DeleteBoard(BoardAt(arguments)); });
    add("RenameBoard", [](const auto& arguments) { BoardAt(arguments)->m_BoardName = arguments.value(1); });
    add("UpdateThumbnail", [](const auto& arguments) { BoardAt(arguments)->UpdateThumbnail(); });
    add("SaveThumbnail", &SaveThumbnail);
    add("ChangeMode", &ChangeMode);
    add("ChangeCamera", &ChangeCamera);

    const auto show = [](const char* name, std::function<Json()> read) {
        Script::RegisterState(QString::fromLatin1(name), std::move(read));
    };
    show("mode", [] { return Json(MODES[static_cast<int>(EditingMode::m_BoardManagerState)]); });
    show("board", &Board);
    show("boards", &BoardNames);
    show("teams", &Teams);
    show("field", &Field);
    show("camera", &CameraPreset);
    show("edited", [] { return Json(OpenProject::m_CurrentFileEdited); });
    show("file", [] { return Json(OpenProject::m_CurrentBoardFile.toStdString()); });
}
