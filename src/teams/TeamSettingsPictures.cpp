// The team's logo, and the pictures of its own that its tokens show.

#include "pictures/ImageCropDialog.h"
#include "pictures/ImagePicker.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "teams/TeamSettingsSide.h"

using APPEARANCE = TeamModel::APPEARANCE;

void TeamSettingsSide::LogoButtonClicked()
{
    // Picking and cropping both answer through callbacks: a null pick opens no crop dialog, and a
    // null crop is dropped by SetLogo, so the old logo stays in either case.
    ImagePicker::PickImage([this](const std::shared_ptr<Picture>& picked) {
        if (picked)
            DialogController::OpenImageCropDialog(
                picked, ImageCropDialog::teamLogo,
                [this](const std::shared_ptr<Picture>& cropped, auto&&...) { SetLogo(cropped); });
    });
}

void TeamSettingsSide::SetLogo(std::shared_ptr<Picture> picture)
{
    if (!picture)
        return;
    logo = std::move(picture);
    // The logo is not among the values that Chosen() compares, so without this flag neither
    // IsChanged nor Apply would notice the new one.
    wasLogoChanged = true;
    Q_EMIT LogoChanged();
}

void TeamSettingsSide::UploadCustomImageButtonClicked()
{
    CloseList();
    ImagePicker::PickImage([this](const std::shared_ptr<Picture>& picked) {
        if (!picked)
            return;
        ImageCropDialog::TeamColors colors = Shown().colors;
        // Works on the local copy alone: players' colours {a, b, c} are shown as {c, b, a}, and
        // the goalkeeper's kit is not altered.
        if (isSettingGKApp && !isHome) // that goalkeeper's number is tried on in the colours of his team
            std::ranges::reverse_copy(players.colors, colors.begin());
        const auto cropped = [this](const std::shared_ptr<Picture>& picture, std::optional<Color>, bool showNumber,
                                    bool showName, std::optional<Vector2> numberOffset) {
            // Asked when the cropping is done, so the picture goes to whichever kit is on show at
            // that moment.
            if (isSettingGKApp)
                SetCustomAppearanceGK(picture, numberOffset);
            else
                SetCustomAppearance(picture, showNumber, showName, numberOffset);
        };
        DialogController::OpenImageCropDialog(picked, ImageCropDialog::customImageAppearance, cropped, appearance,
                                              isSettingGKApp, colors, std::nullopt);
    });
}

void TeamSettingsSide::SetCustomAppearance(std::shared_ptr<Picture> picture, bool showNumber, bool showName,
                                           std::optional<Vector2> numberOffset)
{
    if (!picture)
        return;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("CustomImageAppearance"));
    const bool isMarked = TeamModel::IsCustomAppearance(appearance) &&
                          (TeamModel::IsPositionAppearance(appearance) || TeamModel::IsXOAppearance(appearance));
    // Both flags together give Custom_Name_Number, and neither gives Custom_None.
    if (showNumber && showName)
        appearance = APPEARANCE::Custom_Name_Number;
    else if (!showNumber && !showName)
        appearance = APPEARANCE::Custom_None;
    else if (!isHome || !isMarked)
        appearance = showNumber ? APPEARANCE::Custom_Number : APPEARANCE::Custom_Name;
    players.customImage = std::move(picture);
    players.numberOffset = numberOffset;
    // Needed although the picture is part of the kit: ApplyNamePicturesAnd3D writes pictures and
    // number offsets only when this is set.
    wasCustomImageAppChanged = true;
    Q_EMIT Changed();
}

// Leaves the appearance alone, because the goalkeeper shares the team's kind of token and differs
// only in picture and number offset.
void TeamSettingsSide::SetCustomAppearanceGK(std::shared_ptr<Picture> picture, std::optional<Vector2> numberOffset)
{
    if (!picture)
        return;
    goalkeeper.customImage = std::move(picture);
    goalkeeper.numberOffset = numberOffset;
    wasCustomImageAppChanged = true;
    Q_EMIT Changed();
}

void TeamSettingsSide::OnRemoveCustomAppearanceImageClicked()
{
    CloseList();
    wasCustomImageAppChanged = true;
    // The goalkeeper's picture goes in either mode. In goalkeeper mode the players keep theirs,
    // and TokenIn then falls back to it for him; otherwise both are removed.
    goalkeeper.customImage = nullptr;
    goalkeeper.numberOffset.reset();
    if (!isSettingGKApp) {
        players.customImage = nullptr;
        players.numberOffset.reset();
        // A custom appearance needs a picture, so it gives way to the plain one with the same
        // number and name: Custom_Name_Number becomes Name_Number.
        if (TeamModel::IsCustomAppearance(appearance)) {
            const bool hasNumber = TeamModel::IsAppearanceWithNumberTexture(appearance);
            const bool hasName = TeamModel::IsAppearanceWithNameTag(appearance);
            appearance = hasNumber && hasName ? APPEARANCE::Name_Number
                         : hasName            ? APPEARANCE::Name
                         : hasNumber          ? APPEARANCE::Number
                                              : APPEARANCE::None;
        }
    }
    Q_EMIT Changed();
}
