#pragma once

#include "board/PlayerModel.h"
#include "engine/Guid.h"
#include "engine/Vectors.h"

#include <QObject>

#include <vector>

struct Sprite;

/// One of the project's two teams, and the unit of the saved-team library: names, colours, jersey, token appearance,
/// pictures, players and their order. Shared by all boards of a project.
class TeamModel : public std::enable_shared_from_this<TeamModel>
{
    Q_GADGET

public:
    // All enumerations are stored by number.
    enum class JERSEY_STYLE
    {
        PLAIN = 0,
        VSTRIPED = 1,
        HSTRIPED = 2,
        DSTRIPED = 3,
        PHOTO = 4,
        AJAX = 5,
        BOCA = 6,
        COXA1 = 7,
        COXA2 = 8,
        GALA1 = 9,
        GALA2 = 10,
        GALA3 = 11,
        SPFC = 12,
        VASCO = 13,
        VELEZ1 = 14,
        VELEZ2 = 15,
        CHESS = 16,
        ONEFOURTH = 17,
        BARCELONA = 18,
        CORINTHIANS = 19,
        PORTUGAL = 20,
        PALMEIRAS = 21,
        TRICOLOR = 22,
        MAX_JERSEY = 23
    };
    Q_ENUM(JERSEY_STYLE)
    enum class PLAYER_3D_MODEL
    {
        ADULT_MALE = 0,
        ADULT_FEMALE = 1,
        KID_MALE = 2,
        KID_FEMALE = 3,
        CARTOON_LL = 4,
        VELKAN = 5,
        GLAD = 6,
        SKELETON = 7,
        BUTTON = 8,
        TRIANGLE = 9,
        CARTOON_LL_GIRL = 10,
        PLAYER_PICTURE = 11,
        CUSTOM_PICTURE = 12,
        SHIRT = 13,
        ROUND_PICTURE = 14,
        COUNT = 15,
        NONE = 9999
    };
    enum class APPEARANCE_GROUP
    {
        ROUND = 0,
        PICTURE = 1,
        TRIANGLE = 2,
        SHIRT = 3,
        FLAG_PREVIEW = 4,
        CUSTOM = 5,
        ROUND_PICTURE = 6
    };
    Q_ENUM(APPEARANCE_GROUP)
    /// How a player's token is drawn on the 2D board.
    enum class APPEARANCE
    {
        Name_Number = 0,
        Name = 1,
        Number = 2,
        None = 3,
        Photo_Name_Number = 4,
        Photo_Name = 5,
        Photo_Number = 6,
        Photo_None = 7,
        Position = 8,
        Position_Name = 9,
        Position_Number = 10,
        Position_Name_Number = 11,
        Triangle_Name_Number = 12,
        Triangle_Name = 13,
        Triangle_Number = 14,
        Triangle_None = 15,
        Triangle_Position = 16,
        Shirt_Name_Number = 17,
        Shirt_Name = 18,
        Shirt_Number = 19,
        Shirt_None = 20,
        Shirt_Position = 21,
        X = 22,
        O = 23,
        Triangle_X = 24,
        Triangle_O = 25,
        Shirt_X = 26,
        Shirt_O = 27,
        Shirt_Name_Number_Below = 28,
        Custom_Name_Number = 29,
        Custom_Name = 30,
        Custom_Number = 31,
        Custom_None = 32,
        Custom_Position = 33,
        Custom_X = 34,
        Custom_O = 35,
        Flag_Preview = 36,
        Round_Picture_Name_Number = 37,
        Round_Picture_Name = 38,
        Round_Picture_Number = 39,
        Round_Picture_None = 40,
        Count = 41
    };
    Q_ENUM(APPEARANCE)
    /// The number option of an appearance.
    enum class SHOW_NUMBER
    {
        NONE = 0,
        NUMBER = 1,
        X = 2,
        O = 3,
        POS = 4
    };
    /// The name option of an appearance. NO_BG: without the name tag's background.
    enum class SHOW_NAME
    {
        NONE = 0,
        NAME = 1,
        NAME_NO_BG = 2,
        NAME_NUMBER_BELOW = 3,
        NAME_NUMBER_BELOW_NO_BG = 4
    };
    enum class SORTING
    {
        position = 0,
        position_reverse = 1,
        name = 2,
        name_reverse = 3,
        number = 4,
        number_reverse = 5
    };

    static constexpr int TEAM_STARTER_COUNT = 11;
    static constexpr int TEAM_SUBS_COUNT = 8;
    static constexpr int TEAM_MAX_SIZE = 40;
    /// Body scale of the first four 3D models.
    static constexpr float PLAYER_3D_SCALE_TO_MALE[] = {1.0f, 0.9642f, 0.8356f, 0.8201f};
    /// Players of a sample team, by sport.
    static constexpr int DUMMY_PLAYER_LIST_SIZE[] = {18, 18, 21, 15, 15, 18, 18, 23, 18};

    // ---- Identity
    QString m_TeamName;
    QString m_TeamStoredName; ///< in the saved-team library
    QUuid m_TeamGuid = Guid::New();
    int m_LastModified = 0;
    std::optional<int> savedDate; ///< seconds since 1970

    // ---- Colours and jerseys
    Color m_Color1 = Color::Clear();
    Color m_Color2 = Color::Clear();
    Color m_Color3 = Color::Clear();
    Color m_OutterColor = Color::Clear(); ///< of the tokens' outline; worked out by the 2D scene
    bool m_GKColorsOverwritten = false;   ///< the user chose the goalkeeper's colours
    Color m_GKColor1 = Color::Clear();
    Color m_GKColor2 = Color::Clear();
    Color m_GKColor3 = Color::Clear();
    JERSEY_STYLE m_JerseyStyle = JERSEY_STYLE::PLAIN;
    JERSEY_STYLE m_GKJerseyStyle = JERSEY_STYLE::BOCA;
    APPEARANCE m_Appearance = APPEARANCE::Name_Number;
    bool appearanceHideNameTagBG = false;

    // ---- The 3D players
    Color m_3dColor1 = Color::Clear(); ///< worn unless the 2D colours are
    Color m_3dColor2 = Color::Clear();
    Color m_3dColor3 = Color::Clear();
    JERSEY_STYLE m_3dJerseyStyle = JERSEY_STYLE::PLAIN;
    bool use2dColorsIn3d = true;
    bool animateGoalkeeper = true;

    // ---- Players and their order. The place in the list is also the place of the player's view on every board.
    std::vector<std::shared_ptr<PlayerModel>> m_PlayerModelList;
    std::vector<int> m_TeamSort; ///< places in the list, in display order; kept by TeamModelSort
    QString m_TeamSortString;    ///< the same as files store it
    SORTING m_TeamSorting = SORTING::position;

    // ---- Pictures
    std::shared_ptr<Picture> m_TeamLogoImage;
    QByteArray m_TeamLogoImageBin;
    std::shared_ptr<Sprite> m_TeamPreviewSprite; ///< a token of the team, drawn by the 2D scene
    std::shared_ptr<Sprite> m_GoalkeeperPreviewSprite;
    std::optional<Vector2> m_TeamCustomAppearancePlayerTextureNumberOffset;
    QString m_iTeamCustomAppearancePlayerBin64; ///< custom token picture as read from a file, until it is decoded
    QString m_iTeamCustomAppearancePlayerGKBin64;

    TeamModel() = default;
    TeamModel(const TeamModel&) = delete;
    /// A copy of a team. Players need a shared team to belong to, so there is no copy constructor.
    static std::shared_ptr<TeamModel> CopyOf(const TeamModel& original, bool discardPlayerPicturesKeepBin,
                                             bool metadataOnly, bool copyPlayers);
    /// From now on, it is this version of the saved team.
    void ComesFrom(const TeamModel& saved);
    /// The first or second sample team of the current sport.
    static std::shared_ptr<TeamModel> GenerateDummyTeam(bool firstTeam);

    void Initialize(const QString& name, Color color1, Color color2, Color color3, JERSEY_STYLE jerseyStyle,
                    APPEARANCE appearance, std::optional<Vector2> customNumberOffset = {},
                    std::optional<Vector2> customNumberOffsetGK = {});
    void Initialize3dSettings(Color color1, Color color2, Color color3, JERSEY_STYLE style, bool use2dColors,
                              bool animateGoalkeeper, PLAYER_3D_MODEL player3dModel);
    /// Takes over another team's look and how it sorts its players; these and library data stay.
    void CopyTeamSettingsFromOtherTeamModel(const TeamModel& original, bool copyLogo);
    void ResetGKColors(bool resetStyle);

    // ---- Players. Callers keep the order in step, see TeamModelSort.
    void AddPlayerModel(std::shared_ptr<PlayerModel> player) { m_PlayerModelList.push_back(std::move(player)); }
    void RemovePlayerModel(const PlayerModel* player);
    /// In display order; none at places that the order does not fill.
    std::vector<std::shared_ptr<PlayerModel>> GetSortedPlayerModelList() const;
    std::shared_ptr<PlayerModel> GetPlayerByGuid(const QUuid& guid) const;
    void LoadPlayersPictures();
    bool IsHomeTeamModel() const;
    std::vector<Color> GetColorArray() const { return {m_Color1, m_Color2, m_Color3}; }

    PLAYER_3D_MODEL m_3dModel() const; ///< the model really used for the stored one
    void Set3dModel(PLAYER_3D_MODEL model) { m_i3dModel = model; }

    // ---- Logo and custom token pictures
    void SetLogo(std::shared_ptr<Picture> logo);
    Sprite GetTeamLogoSprite(); ///< an empty one without a logo
    void ResetTeamPreviewSprite() { m_TeamPreviewSprite.reset(); }
    bool HasCustomAppearance() const;
    std::shared_ptr<Picture> m_TeamCustomAppearancePlayerTexture();
    void SetTeamCustomAppearancePlayerTexture(std::shared_ptr<Picture> picture);
    std::shared_ptr<Picture> m_TeamCustomAppearancePlayerTextureGK(); ///< the players' where there is no other
    void SetTeamCustomAppearancePlayerTextureGK(std::shared_ptr<Picture> picture);
    std::optional<Vector2> m_TeamCustomAppearancePlayerTextureNumberOffsetGK() const;
    void SetTeamCustomAppearancePlayerTextureNumberOffsetGK(std::optional<Vector2> offset);
    std::optional<Vector2> GetAppearanceNumberOffset(bool goalkeeper) const;
    /// The players' picture and the goalkeeper's own, as files have them; empty where there is none.
    std::pair<QString, QString> CustomAppearanceImages() const;

    // ---- What an appearance shows
    static APPEARANCE_GROUP GroupOf(APPEARANCE appearance);
    static bool IsRoundAppearance(APPEARANCE appearance);
    static bool IsPhotoAppearance(APPEARANCE appearance);
    static bool IsRoundPictureAppearance(APPEARANCE appearance);
    static bool IsCustomAppearance(APPEARANCE appearance);
    static bool IsFlagPreviewAppearance(APPEARANCE appearance);
    static bool IsTriangleAppearance(APPEARANCE appearance);
    static bool IsShirtAppearance(APPEARANCE appearance);
    static bool IsPositionAppearance(APPEARANCE appearance);
    static bool IsXOAppearance(APPEARANCE appearance);
    static bool IsX(APPEARANCE appearance);
    static bool IsO(APPEARANCE appearance);
    static bool IsAppearanceWithNameTag(APPEARANCE appearance);
    static bool IsAppearanceWithNumberTexture(APPEARANCE appearance);
    static bool IsAppearanceWithNumberOnNameTag(APPEARANCE appearance);
    static bool CanShowPlayerName(APPEARANCE appearance);
    bool CanShowPlayerNumber() const { return IsAppearanceWithNumberTexture(m_Appearance); }
    bool CanShowPlayerName() const { return CanShowPlayerName(m_Appearance); }
    bool CanShowPlayerNumberOnTag() const { return IsAppearanceWithNumberOnNameTag(m_Appearance); }

    // ---- The number and name options of an appearance, and what it becomes when one of them is switched
    static SHOW_NUMBER GetShowNumberOptionFromJerseyAppearance(APPEARANCE appearance);
    static SHOW_NAME GetShowNameOptionFromJerseyAppearance(APPEARANCE appearance, bool hideBG);
    static bool IsShowNumberOptionSupported(APPEARANCE appearance, SHOW_NUMBER option);
    static bool IsShowNameOptionSupported(APPEARANCE appearance, SHOW_NAME option);
    static APPEARANCE GetResultingAppearanceFromChangeNumberOption(APPEARANCE original, SHOW_NUMBER option);
    static APPEARANCE GetResultingAppearanceFromChangeNameOption(APPEARANCE original, SHOW_NAME option);

private:
    void CopyLookFrom(const TeamModel& original);
    void CopyPicturesFrom(const TeamModel& original);
    void CopyLogoFrom(const TeamModel& original);

    PLAYER_3D_MODEL m_i3dModel = PLAYER_3D_MODEL::ADULT_MALE;
    std::shared_ptr<Picture> m_iTeamCustomAppearancePlayerTexture;
    std::shared_ptr<Picture> m_iTeamCustomAppearancePlayerTextureGK;
    std::optional<Vector2> m_iTeamCustomAppearancePlayerTextureNumberOffsetGK;
};
