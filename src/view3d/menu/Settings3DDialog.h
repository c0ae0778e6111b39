#pragma once

#include "board/View3DStadium.h"
#include "engine/Color.h"
#include "shell/QualityDefines.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <QColor>
#include <QVariantList>

#include <array>
#include <optional>

/// One of the stadiums that the settings of the 3D view offer. The last is the open ground, without stands.
struct StadiumSettingsButton
{
    View3DStadium::STADIUM_MODEL stadium;
    bool removeStands = false;
    int colors = 0; ///< that its stands have
};

/// How the 3D view looks and feels: the stadium and the colours of its stands, the size of names, how fast the camera
/// answers and, on an animated board, the limits of what moves. What is chosen here takes effect with OK.
class Settings3DDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    // From -1 to 1; in the middle nothing is changed.
    Q_PROPERTY(float sensitivityScale MEMBER sensitivityScale NOTIFY Changed)
    Q_PROPERTY(float nameScale MEMBER nameScale NOTIFY Changed)
    Q_PROPERTY(QVariantList stadiums READ Stadiums CONSTANT)           ///< each with `name` and `picture`
    Q_PROPERTY(int stadium MEMBER currentStadiumButton NOTIFY Changed) ///< of these; -1: none
    Q_PROPERTY(bool hasStands READ HasStands NOTIFY Changed)
    Q_PROPERTY(QList<QColor> colors READ Colors NOTIFY Changed) ///< of the stands
    Q_PROPERTY(bool hasCustomColors READ HasCustomColors NOTIFY Changed)
    Q_PROPERTY(bool hasRemoteStands READ HasRemoteStands NOTIFY Changed)
    Q_PROPERTY(bool isAnimated MEMBER isAnimated NOTIFY Changed)
    Q_PROPERTY(QStringList limits MEMBER limits NOTIFY Changed) ///< of playing, as they are written
    Q_PROPERTY(QStringList limitRanges READ LimitRanges CONSTANT)
    Q_PROPERTY(CustomToggle* rainbowToggle MEMBER rainbowToggle CONSTANT)
    Q_PROPERTY(CustomToggle* applyCustomColors MEMBER applyCustomColors CONSTANT)
    Q_PROPERTY(CustomToggle* applyCustomStands MEMBER applyCustomStands CONSTANT)
    Q_PROPERTY(CustomToggle* eightBitMode MEMBER eightBitMode CONSTANT)
    Q_PROPERTY(bool offersEightBitMode MEMBER offersEightBitMode NOTIFY Changed)

public:
    static constexpr float MIN_MULTIPLIER = 0.3f; ///< at the left end of both sliders
    static constexpr float MAX_MULTIPLIER = 3.0f;

    CustomToggle* const rainbowToggle = new CustomToggle(this);
    CustomToggle* const applyCustomColors = new CustomToggle(this); ///< the board's field colours in 3D, too
    CustomToggle* const applyCustomStands = new CustomToggle(this); ///< decorated by the deployment
    CustomToggle* const eightBitMode = new CustomToggle(this);

    void StartDialog();
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    bool HasOwnChanges() const override; ///< the stadium is the project's, all else are settings
    Q_INVOKABLE void OnSetStadium(int button);
    Q_INVOKABLE void ColorClicked(int color); ///< of the stands, from 0
    Q_INVOKABLE void ResetColors();           ///< to the stadium's own
    Q_INVOKABLE void Write(int limit, const QString& text) { limits[limit] = text; }
    Q_INVOKABLE void ResetAnimationSettings();
    Q_INVOKABLE void AdvancedButton(); ///< how good things look

    static float Sensitivity(); ///< of the 3D view's cameras, in this sport

    static float ToSlider(float multiplier);
    static float ToMultiplier(float slider);

private:
    static const std::vector<StadiumSettingsButton>& Buttons(); ///< those that the sport has
    const StadiumSettingsButton* Chosen() const;
    static QVariantList Stadiums();
    bool HasStands() const { return Chosen() && !Chosen()->removeStands; }
    bool HasCustomColors() const;
    Color ColorOf(size_t stand) const;
    QList<QColor> Colors() const;
    static bool HasRemoteStands();
    static QStringList LimitRanges();

    void ShowLimits(const QualityDefines::Animation3DSettings& settings);
    void ApplyChanges();
    void ApplyStadium(const StadiumSettingsButton& chosen);
    void ApplyLimits();

    float sensitivityScale = 0.0f;
    float nameScale = 0.0f;
    int initialStadiumButton = -1;
    int currentStadiumButton = -1;
    std::array<std::optional<Color>, 3> m_CustomColors; ///< of the stands; else they have the stadium's own
    bool isAnimated = false;
    bool offersEightBitMode = false;
    QStringList limits;
};

namespace DialogController {

inline void OpenSettings3DDialog()
{
    Open<Settings3DDialog>();
}

} // namespace DialogController
