#pragma once

#include "board/ObjectModel.h"
#include "engine/Color.h"

#include <QByteArray>
#include <QStringList>

#include <memory>
#include <optional>

class Picture;
class TeamModel;

/// A player of a team: the person behind the token. Owned by the team and shared by all boards.
class PlayerModel : public ObjectModel
{
public:
    enum class SkinTones
    {
        LIGHT = 0,
        DARK = 1,
        MEDIUM = 2,
        COUNT = 3
    };
    enum class LineupEnum
    {
        STARTER = 0,
        SUBS = 1,
        NONE = 2,
        LAST_INDEX = 3
    };
    /// Encoded photos beyond this size are dropped once they are decoded.
    static constexpr int MAX_KEPT_PHOTO_BYTES = 20000;

    PlayerModel();

    int m_Id = -1;            ///< carried by project and team files
    QUuid m_InternalPlayerId; ///< stays the same when a player is copied, unlike m_UniqueId
    QString m_Number;         ///< need not be a number
    int m_Position = -1;      ///< into the sport's positions; -1: none
    int m_SkinTone = 0;       ///< SkinTones
    int m_Model3D = -1;       ///< TeamModel::PLAYER_3D_MODEL; -1: the team's
    std::weak_ptr<TeamModel> m_TeamModel;
    LineupEnum m_Lineup = LineupEnum::NONE;
    QString m_Age;
    QString m_Weight;
    QString m_Height;
    QString m_FC1;
    QString m_FC2;
    QString m_FC3;
    QString m_FC4;
    QString m_Notes;
    std::shared_ptr<Picture> m_Photo;
    QByteArray m_PlayerImageBin; ///< the photo as encoded bytes: all there is of it until it is decoded
    std::optional<Color> bib;    ///< a player's view may override it
    QString displayName;         ///< the form of the name last drawn on the name tag

    /// A new record.
    void Initialize(const QString& number, const QString& name, const std::shared_ptr<TeamModel>& team);
    /// A copy of another player in a team. A photo that is not decoded yet stays so.
    void Initialize(const PlayerModel& player, const std::shared_ptr<TeamModel>& team, bool resetPlayerGuid);

    const QString& m_Name() const { return m_iName; }
    void SetName(const QString& name) { m_iName = name; }
    QString GetShortName() const;    ///< "A. M. Silva"
    QString GetShortestName() const; ///< "Silva"

    /// Decodes what is held as bytes or text.
    void LoadPhoto();
    /// The photo as PNG or JPEG, as it came in where possible; empty without one.
    QByteArray GetPhotoBytes() const;
    void DestroyPhoto();
    bool IsPlayerPhotoTransparent() const;

    // ---- Position abbreviations: the user's own by sport, position and language, or the default
    static QString GetPositionAbbreviation(int position);
    static QString GetOriginalPositionAbbreviation(int position);
    static void SetPositionAbbreviation(int position, const QString& abbreviation);
    static bool IsStringPositionAbbreviation(const QString& text);

    // ---- Labels in the current language
    static QStringList SKIN_STRINGS();
    static QStringList MODEL3D_STRINGS();

private:
    QString m_iName;
};
