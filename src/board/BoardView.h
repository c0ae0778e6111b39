#pragma once

#include "board/Connectors.h"
#include "board/FieldModel.h"
#include "board/Godfingers.h"
#include "board/Taxonomies.h"
#include "board/TeamView.h"
#include "board/TextObjects.h"
#include "board/Trails.h"
#include "board/TrainningItems.h"
#include "board/VDCamera.h"
#include "board/ink/InkSpace.h"
#include "board/ink/StrokeLinks.h"
#include "engine/Guid.h"

#include <map>
#include <utility>

class InkOverlay;
class YoutubeVideoList;

/// The 3D camera kept with a board. Files hold distance and pan offset at twice the scale used here.
struct BoardView3DCameraInfo
{
    float yaw = 0.0f;
    float pitch = 0.0f;
    float distance = 0.0f;
    Vector3 panOffset;

    BoardView3DCameraInfo GetCopyInCombatibilityScale() const;
    void ApplyCombatibilityScale();
};

/// One board of the project with all that stands on it. The two team models are the project's; everything else is the
/// board's own. Owned by the project's board lists.
class BoardView : public std::enable_shared_from_this<BoardView>
{
public:
    enum class BOARD_TYPE
    {
        FORMATION = 0, ///< a static board
        ANIMATION = 1
    };
    using Lights = std::vector<std::pair<const PlayerView*, Color>>;

    BoardView(BOARD_TYPE type, std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2);
    virtual ~BoardView();
    BoardView(const BoardView&) = delete;

    FieldModel m_FieldModel;
    TeamView m_TeamView1;
    TeamView m_TeamView2;
    TrainningItems m_TrainningItems;
    TextObjects m_TextObjects;
    Connectors m_Connectors;
    Trails m_Trails;
    Godfingers m_Godfingers;

    // ---- Zone overlay
    bool m_VoronoiEnabled = false;
    Connectors m_VoronoiHightlights; ///< player groups whose zones are highlighted
    Color m_VoronoiColor = Color::Black();

    // ---- Descriptions
    QString m_BoardName;
    static QString DefaultName(const QString& label, size_t number); ///< "BOARD 2"
    QString m_BoardComments;
    QString m_NotesPlayers;
    QString m_NotesSpace;
    QString m_NotesIntensity;
    QString m_NotesTime;
    QString m_NotesRest;
    QString m_NotesRepetition;
    QString m_FC1;
    QString m_FC2;
    QString m_FC3;
    QString m_FC4;
    std::shared_ptr<Ink> m_NotesInk; ///< drawn on the notes page
    std::shared_ptr<YoutubeVideoList> m_VideoList;
    std::optional<std::vector<int>> m_ActiveTaxonomyIndexes; ///< tags as older files have them
    std::optional<Taxonomies> m_ActiveTaxonomyIndexesForProvider;

    // ---- Identity
    int m_LumoraId = -1; ///< of the board's post online; -1: none
    QUuid m_InternalId = Guid::New();
    bool m_HasSavedInternalId = false;
    BOARD_TYPE m_BoardType;

    // ---- Views
    VDCamera m_Camera;
    std::optional<VDCamera> m_OwnCamera; ///< that it is stored with, while a video is made with another one
    std::optional<BoardView3DCameraInfo> m_Board3DCameraInfo;
    std::shared_ptr<Picture> m_ThumbnailImage;
    bool m_IsThumbnailOld = false; ///< the board has been on show since

    // ---- Ink
    std::shared_ptr<Ink> m_Ink = std::make_shared<Ink>(); ///< never none; see SetInk
    StrokeGroups m_DashStrokesHastable;
    std::shared_ptr<InkOverlay> m_InkOverlay; ///< that shows it, if anyone does
    void SetInk(std::shared_ptr<Ink> ink);    ///< none: an empty one
    InkSpace InkRectangle() const;            ///< in which it is measured, on show or not
    /// These were just drawn, maybe from an object on.
    virtual void StrokesAdded(const StrokeList&, const std::shared_ptr<AnimatedObjectView>&) {}
    /// Erases a stroke with all that is linked to it. False for what can't be erased, such as a locked one. The key
    /// frame (-1: the one on show) and the copies in later ones matter to animated boards.
    virtual bool DeleteStroke(std::shared_ptr<Stroke> stroke, int overrideFrameNumber = -1,
                              bool deleteCopiesOnNextFrames = true);
    virtual void DeleteAllStrokes(); ///< but the locked ones
    /// Copies strokes onto this board and links the copies to each other as the originals were.
    virtual StrokeList CopyStrokes(const StrokeList& strokes, bool show);
    /// Erases just this one, even if it is locked.
    void RemoveStroke(const std::shared_ptr<Stroke>& stroke);
    /// What is drawn meanwhile goes with the end of the playback, and changes nothing that is saved.
    virtual bool IsPlaying() const { return false; }
    /// The same stroke in the other key frames, from one on; each notes its frame. None on a static board.
    virtual StrokeList GetCopiedStrokesFromOtherFrames(const Stroke& stroke, int fromFrame) const;

    // ---- Told within the call that makes the change
    inline static Event<BoardView&> Made;
    inline static Event<BoardView&> InkRenewed;                     ///< all of it
    inline static Event<BoardView&, const StrokeList&, bool> Inked; ///< with more strokes; whether they are to be seen
    inline static Event<BoardView&, const std::shared_ptr<Stroke>&> StrokeErased;
    inline static Event<BoardView&, const Lights&> Lit; ///< the players who are highlighted now, no others
    inline static Event<BoardView&> ThumbnailWanted;
    inline static Event<BoardView&> ThumbnailMade;

    /// Lines, zones, lights and trails of each player (first) go to another one (second), of all at once: ids may
    /// cross. What that one had before, without being named here himself, is nobody's.
    void SwitchPlayers(const std::vector<std::pair<QUuid, QUuid>>& players);
    virtual void DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam);
    /// The board was put on show.
    virtual void OnSelected() {}

    TeamView& TeamViewOf(bool firstTeam) { return firstTeam ? m_TeamView1 : m_TeamView2; }
    /// The first in team order who is off the field; none when all play.
    std::shared_ptr<PlayerView> GetFirstAvailablePlayer(const TeamView& team) const;
    /// No item, no ink, nobody on the field in any key frame. Texts, lines and notes do not count.
    bool IsEmptyBoard() const;

    // ---- Copies onto another board
    /// What the board is about and how it is seen: notes, videos, tags, field and cameras.
    void CopyDescriptionTo(BoardView& destination) const;
    void CopyItems(BoardView& destination) const; ///< those on the field
    void CopyText(BoardView& destination) const;  ///< those on the field
    void CopyInk(BoardView& destination) const;   ///< in place of the ink there
    void CopyConnectors(BoardView& destination) const;
    void CopyTrails(BoardView& destination) const;
    void CopyGodfingers(BoardView& destination) const;
    void CopyVoronoi(BoardView& destination) const;
    std::optional<Taxonomies> CreateCopyOfTaxonomies() const { return m_ActiveTaxonomyIndexesForProvider; }
    void ConvertOldTaxonomiesToNewMode();

    void MirrorItemsHorizontally();
    void MirrorItemsVertically();
    void MirrorTextsHorizontally();
    void MirrorTextsVertically();
    void MirrorInk(bool alsoVertically);
    void MirrorCameras(bool alsoVertically); ///< they go on seeing what they saw

    /// Goals are drawn dark on a bright field of one colour, and on ice.
    void ChangeItemsColors(const FieldModel& field);
    void UpdateThumbnail() { ThumbnailWanted(*this); }
    /// Releases items, texts, lines and thumbnail before the board is dropped; the rest stays.
    void Clear();

protected:
    /// Erases just this one, unless it is locked.
    void Erase(const std::shared_ptr<Stroke>& stroke);
};
