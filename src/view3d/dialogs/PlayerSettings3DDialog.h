#pragma once

#include "board/TeamModel.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "view3d/Board3DManager.h"
#include "view3d/dialogs/PlayerPreviewAnim.h"

#include <QColor>

#include <array>

/// How one team looks in the 3D view: who stands there for its players, and in which kit. Nothing reaches the team
/// before OK.
class PlayerSettings3DDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString teamName READ TeamName NOTIFY Started)
    Q_PROPERTY(PlayerPreviewAnim* preview MEMBER preview CONSTANT)
    Q_PROPERTY(QColor ground READ Ground NOTIFY Started)               ///< on which he stands
    Q_PROPERTY(bool canChooseModel READ CanChooseModel NOTIFY Started) ///< and its jersey
    // What there is to choose from: each has its `value` and `name`, and in the lists of pictures the same place.
    Q_PROPERTY(QVariantList models READ Models NOTIFY Started)
    Q_PROPERTY(QVariantList modelPictures MEMBER m_ModelPictures NOTIFY ModelDrawn)
    Q_PROPERTY(QVariantList styles READ Styles CONSTANT)
    Q_PROPERTY(QVariantList styleTokens READ StyleTokens NOTIFY Changed)
    Q_PROPERTY(int model READ Model NOTIFY Changed)
    Q_PROPERTY(int style READ Style NOTIFY Changed)
    Q_PROPERTY(QList<QColor> colors READ Colors NOTIFY Changed)
    Q_PROPERTY(QList<int> colorsByUse READ ColorsByUse NOTIFY Changed) ///< of shirt, trim and number
    Q_PROPERTY(CustomToggle* useCustomColorsToggle MEMBER useCustomColorsToggle CONSTANT)
    Q_PROPERTY(CustomToggle* animateGoalkeeperToggle MEMBER animateGoalkeeperToggle CONSTANT)
    Q_PROPERTY(bool canAnimateGoalkeeper READ CanAnimateGoalkeeper NOTIFY Changed)
    Q_PROPERTY(bool hasGKBotao READ HasGKBotao NOTIFY Changed)
    Q_PROPERTY(QVariantList gkBotaoPictures MEMBER m_GKBotaoPictures NOTIFY ModelDrawn)
    Q_PROPERTY(int gkBotao MEMBER gkBotao NOTIFY Changed) ///< which button keeps the goal; -1: none of those on offer

public:
    using PLAYER_3D_MODEL = TeamModel::PLAYER_3D_MODEL;
    using JERSEY_STYLE = TeamModel::JERSEY_STYLE;

    void StartDialog(bool isHome);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { Close(); }
    bool HasOwnChanges() const override { return m_Chosen != m_Before; }

    Q_INVOKABLE void ModelToggleSelected(int model);
    Q_INVOKABLE void StyleSelected(int style);
    Q_INVOKABLE void ColorButtonPressed(int index); ///< of the three, from 0; the team now has colours of its own in 3D
    Q_INVOKABLE void SetGKBotaoOption(int option);
    void UpdateColor(int index, Color color);

    QString TeamName() const { return currentTeam ? currentTeam->m_TeamName : QString(); }
    QVariantList Models() const;
    static QVariantList Styles();
    QVariantList StyleTokens() const;
    int Model() const { return static_cast<int>(m_Chosen.model); }
    int Style() const { return static_cast<int>(m_Chosen.style); }
    QList<QColor> Colors() const;
    QList<int> ColorsByUse() const { return JerseyStyles::ColorsByUse(m_Chosen.style); }
    /// In eight-bit mode all look the same but for their colours.
    static bool CanChooseModel() { return !Board3DManager::inEightBitMode; }
    bool CanAnimateGoalkeeper() const;
    bool HasGKBotao() const;
    static QColor Ground();

Q_SIGNALS:
    void Started(); ///< for another team
    void ModelDrawn();

protected:
    void OnCreated() override;

private:
    struct Look
    {
        PLAYER_3D_MODEL model = PLAYER_3D_MODEL::ADULT_MALE;
        JERSEY_STYLE style = JERSEY_STYLE::PLAIN;
        bool useCustomColors = true; ///< else those of the board
        std::array<Color, 3> colors;
        bool animateGoalkeeper = true;

        bool operator==(const Look&) const = default;
    };
    void Close();
    std::vector<Color> WornColors() const;
    void UseCustomColors(bool use);
    void UpdatePlayerPreview();
    PlayerPortrait& Dressed(PlayerPortrait& portrait) const;
    Task DrawModels();
    bool StoreGKBotao(); ///< true when it is another one now

    std::shared_ptr<TeamModel> currentTeam;
    Look m_Chosen;
    Look m_Before;
    std::shared_ptr<PlayerModel> m_PreviewPlayer; ///< stands for all of them
    QVariantList m_ModelPictures;
    QVariantList m_GKBotaoPictures;
    TaskHandle m_Drawing;
    TaskHandle m_Living;
    PlayerPreviewAnim* const preview = new PlayerPreviewAnim(this);
    CustomToggle* const useCustomColorsToggle = new CustomToggle(this);
    CustomToggle* const animateGoalkeeperToggle = new CustomToggle(this);
    int gkBotao = 1;
};

namespace DialogController {

void Open3DPlayerSettingsDialog(bool isHome);
void Close3DPlayerSettingsDialog();

} // namespace DialogController
