#pragma once

#include "scene2d/tokens/JerseyStyles.h"
#include "teams/PlayerPreview.h"

#include <QVariantList>

#include <array>

class TeamView;

/// One team as the settings dialog has it. What is chosen here reaches the project when it is applied.
class TeamSettingsSide : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the team settings")
    Q_PROPERTY(bool isHome MEMBER isHome CONSTANT)
    Q_PROPERTY(QString teamName MEMBER teamName NOTIFY Changed)
    Q_PROPERTY(QImage logo READ Logo NOTIFY LogoChanged)
    Q_PROPERTY(QList<QColor> colors READ Colors NOTIFY LookChanged)
    Q_PROPERTY(QList<int> colorsByUse READ ColorsByUse NOTIFY LookChanged) ///< of shirt, trim and number
    Q_PROPERTY(TokenPreview token READ Token NOTIFY LookChanged)           ///< of any player, or of the goalkeeper
    Q_PROPERTY(TokenPreview jersey READ Jersey NOTIFY LookChanged)         ///< as a flag
    Q_PROPERTY(bool hasOwnImage READ HasOwnImage NOTIFY Changed)
    Q_PROPERTY(bool canChooseAppearance READ CanChooseAppearance NOTIFY Changed)
    // Those that the appearance can have. The places are those of SHOW_NUMBER and SHOW_NAME.
    Q_PROPERTY(int numberOption READ NumberOption NOTIFY Changed)
    Q_PROPERTY(int nameOption READ NameOption NOTIFY Changed)
    Q_PROPERTY(QList<bool> numberOptions READ NumberOptions NOTIFY Changed)
    Q_PROPERTY(QList<bool> nameOptions READ NameOptions NOTIFY Changed)
    Q_PROPERTY(QString positionSample READ PositionSample NOTIFY Changed)
    Q_PROPERTY(OpenList openList MEMBER openList NOTIFY ListChanged)
    Q_PROPERTY(QVariantList choices MEMBER choices NOTIFY ListChanged)

public:
    using APPEARANCE = TeamModel::APPEARANCE;
    using JERSEY_STYLE = TeamModel::JERSEY_STYLE;

    enum OpenList
    {
        NoList,
        Appearances,
        Jerseys
    };
    Q_ENUM(OpenList)

    TeamSettingsSide(bool isHome, QObject* parent);

    void Initialize();      ///< from the project
    bool IsChanged() const; ///< since then
    void SetGoalkeeperMode(bool on);
    /// Into the project. Someone may just have chosen that goalkeepers look like the others: then their own kit is
    /// forgotten. True when that changed the team.
    bool Apply(bool isGoalkeeperDifferent, bool forgetsGoalkeeper, bool refreshAll);
    void RedrawPlayers(); ///< as they are in the project
    /// The same, but to a copy of the team outside the project.
    std::shared_ptr<TeamModel> ApplyChangesToNewTeamModel() const;
    void ReleaseResources();

    // ---- Looks
    Q_INVOKABLE void ColorButtonSelected(int index); ///< of the three, from 0
    Q_INVOKABLE void OnShowNumberChanged(int option);
    Q_INVOKABLE void OnShowNameChanged(int option);
    void ColorSelected(int index, Color color);

    // ---- Lists of tokens to choose from
    Q_INVOKABLE void AppearanceComboBoxClicked();
    Q_INVOKABLE void JerseyStyleButtonClicked();
    Q_INVOKABLE void Choose(int index); ///< from the open list
    Q_INVOKABLE void CloseList();

    Q_INVOKABLE void TeamRosterButtonClicked(); ///< the editor shows the team as it is here

    // ---- Pictures
    Q_INVOKABLE void LogoButtonClicked();
    Q_INVOKABLE void UploadCustomImageButtonClicked();
    Q_INVOKABLE void OnRemoveCustomAppearanceImageClicked();
    void SetLogo(std::shared_ptr<Picture> picture);
    void SetCustomAppearance(std::shared_ptr<Picture> picture, bool showNumber, bool showName,
                             std::optional<Vector2> numberOffset);
    void SetCustomAppearanceGK(std::shared_ptr<Picture> picture, std::optional<Vector2> numberOffset);

    const QString& TeamName() const { return teamName; }
    QImage Logo() const { return logo ? logo->ToImage() : QImage(); }
    QList<QColor> Colors() const;
    QList<int> ColorsByUse() const { return JerseyStyles::ColorsByUse(Shown().jerseyStyle); }
    TokenPreview Token() const { return TokenIn(appearance, Shown().jerseyStyle); }
    TokenPreview Jersey() const { return TokenIn(APPEARANCE::Flag_Preview, Shown().jerseyStyle); }
    bool HasOwnImage() const { return Shown().customImage != nullptr; }
    bool CanChooseAppearance() const { return !isSettingGKApp || TeamModel::IsCustomAppearance(appearance); }
    static QString PositionSample() { return PlayerModel::GetPositionAbbreviation(0); }
    bool IsListOpen() const { return openList != NoList; }
    int NumberOption() const;
    int NameOption() const;
    QList<bool> NumberOptions() const;
    QList<bool> NameOptions() const;

    const bool isHome;

Q_SIGNALS:
    void Changed();
    void LookChanged(); ///< with everything, or the colours alone: those change with each move of a finger
    void LogoChanged();
    void ListChanged();

private:
    /// What the players wear, or the goalkeeper.
    struct Kit
    {
        std::array<Color, 3> colors;
        JERSEY_STYLE jerseyStyle = JERSEY_STYLE::PLAIN;
        std::shared_ptr<Picture> customImage; ///< the goalkeeper may have none of his own
        std::optional<Vector2> numberOffset;  ///< on that picture

        bool operator==(const Kit&) const = default;
    };
    const Kit& Shown() const { return isSettingGKApp ? goalkeeper : players; }
    TeamModel& Team() const;
    TeamView& View() const; ///< on the board on show
    TokenPreview TokenIn(APPEARANCE shownAppearance, JERSEY_STYLE style) const;
    std::vector<APPEARANCE> AppearanceChoices() const;
    bool ApplyGoalkeeper(bool isDifferent, bool isForgotten);
    /// While the team still has its old jersey: in 3D, it changes along, unless that has one of its own.
    void ApplyNamePicturesAnd3D(TeamModel& team) const;

    QString teamName;
    std::shared_ptr<Picture> logo;
    auto Chosen() const { return std::tie(teamName, players, goalkeeper, appearance, appearanceHideNameTagBG); }
    std::tuple<QString, Kit, Kit, APPEARANCE, bool> m_Before; ///< the same, as the project has it
    bool wasLogoChanged = false;
    bool wasCustomImageAppChanged = false;
    Kit players;
    Kit goalkeeper;
    bool GKColorsOverwritten = false; ///< chosen by hand; otherwise they follow the players'
    APPEARANCE appearance = APPEARANCE::Name_Number;
    bool appearanceHideNameTagBG = false;
    bool isSettingGKApp = false; ///< the goalkeeper is on show
    OpenList openList = NoList;
    QVariantList choices;
};
