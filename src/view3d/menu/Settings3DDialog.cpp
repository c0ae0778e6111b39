/*
 * Loads the settings of the 3D view into a dialog and writes them back when it is confirmed.
 * StartDialog copies the saved values into fields and toggles, the handlers change only those
 * copies, and ApplyChanges stores them and updates the board. Cancelling therefore has nothing to
 * undo. Sensitivity and name size go to Preferences under a key for each sport, the animation
 * limits to QualityDefines, and the rest to UserSettings.
 */
#include "view3d/menu/Settings3DDialog.h"

#include "board/OpenProject.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "mainscreen/dialogs/QualitySettingsDialog.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/menu/StadiumTile.h"
#include "view3d/stadium/StadiumDesign.h"

#include <QLocale>

#include <algorithm>

using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;

namespace {

/// Each sport has its own.
QString SensitivityKey()
{
    return QStringLiteral("3dsensitivity_") + Sports::NameOf(Sports::m_CurrentSport);
}

QString NameScaleKey()
{
    return QStringLiteral("3dnamescale_") + Sports::NameOf(Sports::m_CurrentSport);
}

// The range shown beside an input field of the animation limits. LIMITS, the texts in limits and
// the pointers in ApplyLimits share one order and must be changed together.
struct Limit
{
    float least;
    float most;
    const char* unit; ///< its text
};
/// In the order in which the dialog has them.
constexpr Limit LIMITS[] = {{0.1f, 10, "unitSeconds"},
                            {10, 50, "unitSpeed"},
                            {10, 150, "unitSpeed"},
                            {5, 30, "unitAcceleration"},
                            {2, 15, "unitMeters"}};

/// With the decimal sign of the person's country.
QString TextOf(float number)
{
    // QString::number writes a point in any locale, so 0.1 becomes 0,1 where a comma is usual.
    // ApplyLimits turns it back.
    return QString::number(number).replace('.', QLocale().decimalPoint());
}

// Builds the stadium once to see which of its own colours the parts use. The result is the highest
// colour surface plus one, so lower ones count even if unused: with surface 1 as the highest it is
// 2, and with none it is 0.
int ColorsOf(const StadiumDesign& stadium)
{
    int colors = 0;
    StadiumBuilder builder(stadium.plan);
    stadium.build(builder);
    for (const auto& [place, mesh] : builder.Take())
        if (place.second <= StadiumBuilder::Surface::THIRD_COLOR)
            colors = std::max(colors, int(place.second) + 1);
    return colors;
}

} // namespace

// Puts the multiplier 1 in the middle of the slider, at 0, with MIN_MULTIPLIER at -1 and
// MAX_MULTIPLIER at 1. Each side has its own slope, as the two limits need not be equally far from
// 1.
float Settings3DDialog::ToSlider(float multiplier)
{
    return multiplier > 1.0f ? (multiplier - 1.0f) / (MAX_MULTIPLIER - 1.0f)
                             : (multiplier - 1.0f) / (1.0f - MIN_MULTIPLIER);
}

// The inverse of ToSlider, and to be changed only with it. A slider at 0.5 gives the value halfway
// between 1 and MAX_MULTIPLIER.
float Settings3DDialog::ToMultiplier(float slider)
{
    return 1.0f + slider * (slider > 0.0f ? MAX_MULTIPLIER - 1.0f : 1.0f - MIN_MULTIPLIER);
}

float Settings3DDialog::Sensitivity()
{
    return Preferences::Float(SensitivityKey(), 1.0f);
}

const std::vector<StadiumSettingsButton>& Settings3DDialog::Buttons()
{
    // Made with the first call and then kept, since ColorsOf builds each stadium. The list does
    // not change afterwards, so indexes and the pointers from Chosen() stay valid.
    static const std::vector<StadiumSettingsButton> buttons = [] {
        std::vector<StadiumSettingsButton> all;
        for (const StadiumDesign& stadium : StadiumDesign::Available())
            all.push_back({stadium.id, false, ColorsOf(stadium)});
        // The entry without stands comes last, and is left out if the first stadium on offer is a
        // hall.
        if (!StadiumDesign::Available().front().isHall)
            all.push_back({STADIUM_MODEL::NO_STADIUM, true});
        return all;
    }();
    return buttons;
}

const StadiumSettingsButton* Settings3DDialog::Chosen() const
{
    // An index of -1 means that no button fits the stadium on show.
    return currentStadiumButton < 0 ? nullptr : &Buttons().at(currentStadiumButton);
}

QVariantList Settings3DDialog::Stadiums()
{
    constexpr QSize TILE(400, 256); // in pixels: enough for the largest screens
    QVariantList stadiums;
    for (const auto& [stadium, removeStands, colors] : Buttons())
        stadiums.append(QVariantMap{{"name", View3DStadium::NameOf(stadium)},
                                    {"picture", StadiumTile::Paint(StadiumDesign::Of(stadium), !removeStands, TILE)}});
    return stadiums;
}

Color Settings3DDialog::ColorOf(size_t stand) const
{
    // With no button chosen, the colours of the default stadium stand in for those not set by the
    // user.
    const STADIUM_MODEL stadium = Chosen() ? Chosen()->stadium : View3DStadium::GetDefaultStadium();
    return m_CustomColors.at(stand).value_or(StadiumDesign::Of(stadium).standColors[stand]);
}

QList<QColor> Settings3DDialog::Colors() const
{
    QList<QColor> colors;
    // Offers only as many colours as the chosen stadium uses, and none without a choice.
    for (int i = 0; Chosen() && i < Chosen()->colors; ++i)
        colors.append(ColorOf(i).ToQt());
    return colors;
}

bool Settings3DDialog::HasCustomColors() const
{
    return m_CustomColors[0] || m_CustomColors[1] || m_CustomColors[2];
}

void Settings3DDialog::ResetColors()
{
    // Empties every slot, so that ColorOf falls back to the colours of the design.
    m_CustomColors = {};
    Q_EMIT Changed();
}

bool Settings3DDialog::HasRemoteStands()
{
    return RemoteSettingsWrapper::GetBool(QStringLiteral("default_stand_remote_enabled"), false);
}

void Settings3DDialog::StartDialog()
{
    sensitivityScale = ToSlider(Sensitivity());
    nameScale = ToSlider(Preferences::Float(NameScaleKey(), 1.0f));
    applyCustomColors->SetToggleActive(UserSettings::m_ApplyColors3D);
    applyCustomStands->SetToggleActive(UserSettings::m_Enable3DRemoteStands);
    rainbowToggle->SetToggleActive(UserSettings::rainbowStadiumColor);
    m_CustomColors = UserSettings::customStadiumColors;

    const STADIUM_MODEL shown = Board3DManager::instance()->GetCurrentStadium();
    const auto button = std::ranges::find_if(Buttons(), [shown](const StadiumSettingsButton& offered) {
        // With stands switched on, or with a single button, the stadium on show decides. Otherwise
        // the entry that removes the stands is the current one, whichever stadium is loaded.
        return UserSettings::m_StadiumStand || Buttons().size() == 1 ? offered.stadium == shown : offered.removeStands;
    });
    // Both start out equal; ApplyStadium and HasOwnChanges compare them to see whether another
    // button was chosen.
    initialStadiumButton = currentStadiumButton = button == Buttons().end() ? -1 : int(button - Buttons().begin());

    offersEightBitMode = Board3DManager::OffersEightBitMode();
    eightBitMode->SetToggleActive(Board3DManager::inEightBitMode);
    isAnimated = OpenProject::IsCurrentBoardAnimated();
    // Stays last, because it emits Changed for all that was set above.
    ShowLimits(QualityDefines::GetCurrentAnimation3DSettings());
}

void Settings3DDialog::OnSetStadium(int button)
{
    currentStadiumButton = button;
    Q_EMIT Changed();
}

void Settings3DDialog::ColorClicked(int color)
{
    // The choice goes into this dialog's copy only, and the board is recoloured with OK. Slots
    // count from 0 but titles from 1, so slot 0 is shown as "Color 1".
    const auto choose = [this, color](Color chosen) {
        m_CustomColors.at(color) = chosen;
        Q_EMIT Changed();
    };
    PopUpController::OpenColorPickerPopUp({}, choose, ColorOf(color), QStringLiteral("Color %1").arg(color + 1));
}

void Settings3DDialog::ShowLimits(const QualityDefines::Animation3DSettings& settings)
{
    // In the order of LIMITS. Only the frame time can have a fraction and needs the local decimal
    // sign.
    limits = {TextOf(settings.minFrameTime), QString::number(settings.playerMaxSpeed),
              QString::number(settings.ballMaxSpeed), QString::number(settings.gravityAcc),
              QString::number(settings.maxHeight)};
    Q_EMIT Changed();
}

QStringList Settings3DDialog::LimitRanges()
{
    QStringList ranges;
    for (const Limit& limit : LIMITS)
        ranges.append(QStringLiteral("%1 – %2 %3")
                          .arg(TextOf(limit.least), TextOf(limit.most), QuendaManager::GetOwnText(limit.unit)));
    return ranges;
}

void Settings3DDialog::ResetAnimationSettings()
{
    // Only fills the fields with the defaults; they are saved with OK.
    ShowLimits(QualityDefines::GetDefaultAnimation3DSettings());
}

void Settings3DDialog::AdvancedButton()
{
    DialogController::OpenQualitySettingsDialog(this);
}

void Settings3DDialog::CancelButtonClicked()
{
    DialogController::Close<Settings3DDialog>();
}

void Settings3DDialog::OkButtonClicked()
{
    ApplyChanges();
    DialogController::Close<Settings3DDialog>();
}

bool Settings3DDialog::HasOwnChanges() const
{
    // Another button alone is not enough: the stadium that it leads to, once validated, must also
    // differ from that of the project.
    return Chosen() && currentStadiumButton != initialStadiumButton &&
           View3DStadium::ValidateStadium(Chosen()->stadium) != OpenProject::m_CurrentProjectStadium();
}

// ---- OK

void Settings3DDialog::ApplyChanges()
{
    Board3DManager* const board = Board3DManager::instance();
    // Both comparisons need the old settings, so they come before these are overwritten below.
    const bool otherColors = applyCustomColors->IsActive() != UserSettings::m_ApplyColors3D;
    const bool otherStands = applyCustomStands->IsActive() != UserSettings::m_Enable3DRemoteStands;
    UserSettings::m_ApplyColors3D = applyCustomColors->IsActive();
    UserSettings::m_Enable3DRemoteStands = applyCustomStands->IsActive();
    if (otherStands)
        board->RefreshCustomStands();
    if (Chosen())
        ApplyStadium(*Chosen());
    if (otherColors)
        board->RefreshPitchColors();
    // The limits are left alone if the board was not animated when the dialog started.
    if (isAnimated)
        ApplyLimits();
    UserSettings::SaveSettingsToFile();
    if (eightBitMode->IsActive() != Board3DManager::inEightBitMode)
        board->SetEightBitMode(eightBitMode->IsActive());

    // Stored for the sport and given to the orbit in use, if there is one. Other cameras read it
    // in CameraPopUpController::SetCurrentCamera.
    const float sensitivity = ToMultiplier(sensitivityScale);
    Preferences::SetFloat(SensitivityKey(), sensitivity);
    if (TBOrbit* orbit = Board3DManager::GetCurrentTBOrbit())
        orbit->SetExternalSensitivityMultiplier(sensitivity);
    board->nameSizeMultiplier = ToMultiplier(nameScale);
    Preferences::SetFloat(NameScaleKey(), board->nameSizeMultiplier);
}

// Writes the settings first and changes the view afterwards, because a newly loaded stadium takes
// its colours from them.
void Settings3DDialog::ApplyStadium(const StadiumSettingsButton& chosen)
{
    Board3DManager* const board = Board3DManager::instance();
    if (Buttons().size() > 1) // halls keep their seats
        UserSettings::m_StadiumStand = !chosen.removeStands;
    // Without stands there is nothing to colour, so the rainbow goes off, and own colours are
    // dropped below.
    UserSettings::rainbowStadiumColor = rainbowToggle->IsActive() && !chosen.removeStands;
    // Only three of them count.
    const bool hasOwnColors = UserSettings::rainbowStadiumColor || (HasCustomColors() && !chosen.removeStands);
    // The slots are filled together or emptied together. If the user changed only the second
    // colour, the first and third are stored with the colours of the design.
    for (size_t i = 0; i < m_CustomColors.size(); ++i)
        UserSettings::customStadiumColors[i] = hasOwnColors ? std::optional(ColorOf(i)) : std::nullopt;

    if (currentStadiumButton != initialStadiumButton) {
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DStadiumChanged"), QStringLiteral("stadium"),
                                        View3DStadium::NameOf(chosen.stadium));
        const STADIUM_MODEL stadium = View3DStadium::ValidateStadium(chosen.stadium);
        // Different buttons can lead to the stadium already loaded, for instance when only its
        // stands are removed. Then nothing is loaded, and the update below is enough.
        if (stadium != board->GetCurrentStadium()) {
            ProgramRun::Instance->StartTask(board->ChangeStadium(stadium)); // in the colours from here
            // The stadium on show is about to be replaced, so its stands and colours are not
            // updated any more.
            return;
        }
    }
    board->RefreshStandsVisibilty();
    if (hasOwnColors)
        board->SetStadiumColors(ColorOf(0), ColorOf(1), ColorOf(2), UserSettings::rainbowStadiumColor);
    else
        board->ResetStadiumColors();
}

/// What is no number, or out of range, stays as it was.
void Settings3DDialog::ApplyLimits()
{
    // Starts from the current values, so that each field that is refused below keeps its own.
    QualityDefines::Animation3DSettings settings = QualityDefines::GetCurrentAnimation3DSettings();
    // QString::toFloat reads only a point, so a comma and the local sign are both replaced: "0,5"
    // and "0.5" give 0.5.
    const float minFrameTime = QString(limits[0])
                                   .replace(',', '.')
                                   .replace(QLocale().decimalPoint(), QStringLiteral("."))
                                   .toFloat(); // 0 for what is none
    if (minFrameTime > 0.0f && minFrameTime <= LIMITS[0].most)
        settings.minFrameTime = minFrameTime;
    // In the order of LIMITS from its second entry on, hence the i - 1 below. They point into the
    // local copy, which is saved at the end.
    int* const numbers[] = {&settings.playerMaxSpeed, &settings.ballMaxSpeed, &settings.gravityAcc,
                            &settings.maxHeight};
    for (int i = 1; i < limits.size(); ++i) {
        // Gives 0 for text that is no whole number, such as "12.5", and 0 is below each of these
        // ranges. A player speed of 50 is taken, while 60 is refused.
        const int number = limits[i].toInt();
        if (float(number) >= LIMITS[i].least && float(number) <= LIMITS[i].most)
            *numbers[i - 1] = number;
    }
    QualityDefines::SaveAnimation3DSettings(settings);
}
