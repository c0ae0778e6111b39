/*
 * Tells what a token of each appearance draws, and which appearance results when its number or
 * name option is switched. All answers come from one constant table, LOOKS, indexed by the stored
 * number of the appearance; the static methods read a row through Of and hold no state. Switching
 * an option goes the other way: With searches the table for a row of the same group that has the
 * wanted pair of options. The position labels belong to the round group in the table, so code that
 * means round tokens has to exclude them.
 */
#include "board/TeamModel.h"

#include <iterator>

namespace {

using APPEARANCE = TeamModel::APPEARANCE;
using GROUP = TeamModel::APPEARANCE_GROUP;
using SHOW_NAME = TeamModel::SHOW_NAME;
using SHOW_NUMBER = TeamModel::SHOW_NUMBER;

// What is drawn with a token.
constexpr unsigned TAG = 1;           // a name tag
// Apart from TAG because neither implies the other: Photo_Number has a tag without a name,
// Position_Name a name without a tag.
constexpr unsigned NAME = 2;          // the name, on the tag
constexpr unsigned NUMBER = 4;        // number, position, X or O on the token
// Can stand beside NUMBER, as for the photos, or alone, as for Shirt_Name_Number_Below.
constexpr unsigned NUMBER_ON_TAG = 8; // the number on the tag

// One row of the table. What is drawn and which options are reported are separate facts:
// Flag_Preview draws none of the four parts but reports NUMBER and NAME, while Position_Name draws
// a name but reports NONE.
struct Look
{
    GROUP group;
    unsigned shows;
    SHOW_NUMBER numberOption = SHOW_NUMBER::NONE;
    SHOW_NAME nameOption = SHOW_NAME::NONE;
};

// The row's place is the enumeration's number, so rows must stand in the order of APPEARANCE:
// Triangle_X is 24 and has the 25th row. Files store these numbers, so new rows go before Count
// and existing ones stay where they are.
constexpr Look LOOKS[] = {
    {GROUP::ROUND, TAG | NAME | NUMBER, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},                   // Name_Number
    {GROUP::ROUND, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},                              // Name
    {GROUP::ROUND, NUMBER, SHOW_NUMBER::NUMBER},                                                 // Number
    {GROUP::ROUND, 0},                                                                           // None
    {GROUP::PICTURE, TAG | NAME | NUMBER | NUMBER_ON_TAG, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME}, // Photo_Name_Number
    {GROUP::PICTURE, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},                            // Photo_Name
    {GROUP::PICTURE, TAG | NUMBER | NUMBER_ON_TAG, SHOW_NUMBER::NUMBER},                         // Photo_Number
    {GROUP::PICTURE, 0},                                                                         // Photo_None
    {GROUP::ROUND, NUMBER, SHOW_NUMBER::POS},                                                    // Position
    {GROUP::ROUND, NAME},                                                                        // Position_Name
    {GROUP::ROUND, 0},                                                                           // Position_Number
    {GROUP::ROUND, NAME},                                                                        // Position_Name_Number
    {GROUP::TRIANGLE, TAG | NAME | NUMBER, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},                // Triangle_Name_Number
    {GROUP::TRIANGLE, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},                           // Triangle_Name
    {GROUP::TRIANGLE, NUMBER, SHOW_NUMBER::NUMBER},                                              // Triangle_Number
    {GROUP::TRIANGLE, 0},                                                                        // Triangle_None
    {GROUP::TRIANGLE, NUMBER, SHOW_NUMBER::POS},                                                 // Triangle_Position
    {GROUP::SHIRT, TAG | NAME | NUMBER, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},                   // Shirt_Name_Number
    {GROUP::SHIRT, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},                              // Shirt_Name
    {GROUP::SHIRT, NUMBER, SHOW_NUMBER::NUMBER},                                                 // Shirt_Number
    {GROUP::SHIRT, 0},                                                                           // Shirt_None
    {GROUP::SHIRT, NUMBER, SHOW_NUMBER::POS},                                                    // Shirt_Position
    {GROUP::ROUND, NUMBER, SHOW_NUMBER::X},                                                      // X
    {GROUP::ROUND, NUMBER, SHOW_NUMBER::O},                                                      // O
    {GROUP::TRIANGLE, NUMBER, SHOW_NUMBER::X},                                                   // Triangle_X
    {GROUP::TRIANGLE, NUMBER, SHOW_NUMBER::O},                                                   // Triangle_O
    {GROUP::SHIRT, NUMBER, SHOW_NUMBER::X},                                                      // Shirt_X
    {GROUP::SHIRT, NUMBER, SHOW_NUMBER::O},                                                      // Shirt_O
    {GROUP::SHIRT, TAG | NAME | NUMBER_ON_TAG, SHOW_NUMBER::NONE, SHOW_NAME::NAME_NUMBER_BELOW}, // ..._Number_Below
    {GROUP::CUSTOM, TAG | NAME | NUMBER, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},                  // Custom_Name_Number
    {GROUP::CUSTOM, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},                             // Custom_Name
    {GROUP::CUSTOM, NUMBER, SHOW_NUMBER::NUMBER},                                                // Custom_Number
    {GROUP::CUSTOM, 0},                                                                          // Custom_None
    {GROUP::CUSTOM, NUMBER, SHOW_NUMBER::POS},                                                   // Custom_Position
    {GROUP::CUSTOM, NUMBER, SHOW_NUMBER::X},                                                     // Custom_X
    {GROUP::CUSTOM, NUMBER, SHOW_NUMBER::O},                                                     // Custom_O
    {GROUP::FLAG_PREVIEW, 0, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},                              // Flag_Preview
    {GROUP::ROUND_PICTURE, TAG | NAME | NUMBER | NUMBER_ON_TAG, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME},
    {GROUP::ROUND_PICTURE, TAG | NAME, SHOW_NUMBER::NONE, SHOW_NAME::NAME},    // Round_Picture_Name
    {GROUP::ROUND_PICTURE, TAG | NUMBER | NUMBER_ON_TAG, SHOW_NUMBER::NUMBER}, // Round_Picture_Number
    {GROUP::ROUND_PICTURE, 0},                                                 // Round_Picture_None
};
// Catches a row too few or too many, but not two rows in the wrong order.
static_assert(std::size(LOOKS) == static_cast<size_t>(APPEARANCE::Count));

// The row of an appearance. Numbers outside the table, such as Count or one read from a file, get
// a fallback row, so callers need no range check.
const Look& Of(APPEARANCE appearance)
{
    // Static, since a reference to it is returned.
    static constexpr Look UNKNOWN{GROUP::FLAG_PREVIEW, 0, SHOW_NUMBER::NUMBER, SHOW_NAME::NAME};
    // A negative number turns into a huge unsigned one, so the single comparison below covers both
    // ends.
    const size_t index = static_cast<size_t>(appearance);
    return index < std::size(LOOKS) ? LOOKS[index] : UNKNOWN;
}

/// A label in place of a token; no option changes it.
bool IsPositionLabel(APPEARANCE appearance)
{
    // Relies on the three labels being neighbours, 9 to 11.
    return appearance >= APPEARANCE::Position_Name && appearance <= APPEARANCE::Position_Name_Number;
}

/// The appearance of a family with these options; the given one where the family has none such.
APPEARANCE With(APPEARANCE original, SHOW_NUMBER number, SHOW_NAME name)
{
    // Takes the first match. From Triangle_Name_Number with POS and NONE, it passes the round and
    // photo rows and stops at Triangle_Position, 16. None and the labels share both the group and
    // the pair NONE, NONE; the labels are skipped, so a round token that loses both options
    // becomes None.
    for (size_t i = 0; i < std::size(LOOKS); ++i) {
        const APPEARANCE candidate = static_cast<APPEARANCE>(i);
        const Look& look = LOOKS[i];
        if (look.group == Of(original).group && look.numberOption == number && look.nameOption == name &&
            !IsPositionLabel(candidate))
            return candidate;
    }
    // For example, photos have no row with X, so Photo_Name stays Photo_Name.
    return original;
}

} // namespace

TeamModel::APPEARANCE_GROUP TeamModel::GroupOf(APPEARANCE appearance)
{
    return Of(appearance).group;
}

bool TeamModel::IsRoundAppearance(APPEARANCE appearance)
{
    // Wider than the group ROUND in one way and narrower in another: round pictures count although
    // they have their own group, position labels do not although they are in ROUND.
    return (GroupOf(appearance) == GROUP::ROUND && !IsPositionLabel(appearance)) ||
           IsRoundPictureAppearance(appearance);
}

bool TeamModel::IsPhotoAppearance(APPEARANCE appearance)
{
    // Round pictures are not included; callers that mean both must ask for both.
    return GroupOf(appearance) == GROUP::PICTURE;
}

bool TeamModel::IsRoundPictureAppearance(APPEARANCE appearance)
{
    return GroupOf(appearance) == GROUP::ROUND_PICTURE;
}

bool TeamModel::IsCustomAppearance(APPEARANCE appearance)
{
    // Looks at the appearance alone. Whether the team has a picture for it is answered by
    // HasCustomAppearance.
    return GroupOf(appearance) == GROUP::CUSTOM;
}

bool TeamModel::IsFlagPreviewAppearance(APPEARANCE appearance)
{
    // Compares the value and not the group, because Of gives unknown numbers the group
    // FLAG_PREVIEW too.
    return appearance == APPEARANCE::Flag_Preview;
}

bool TeamModel::IsTriangleAppearance(APPEARANCE appearance)
{
    return GroupOf(appearance) == GROUP::TRIANGLE;
}

bool TeamModel::IsShirtAppearance(APPEARANCE appearance)
{
    return GroupOf(appearance) == GROUP::SHIRT;
}

bool TeamModel::IsPositionAppearance(APPEARANCE appearance)
{
    // Goes by the option, so Position, Triangle_Position, Shirt_Position and Custom_Position
    // count, but not the position labels, whose option is NONE.
    return Of(appearance).numberOption == SHOW_NUMBER::POS;
}

bool TeamModel::IsXOAppearance(APPEARANCE appearance)
{
    return IsX(appearance) || IsO(appearance);
}

bool TeamModel::IsX(APPEARANCE appearance)
{
    return Of(appearance).numberOption == SHOW_NUMBER::X;
}

bool TeamModel::IsO(APPEARANCE appearance)
{
    return Of(appearance).numberOption == SHOW_NUMBER::O;
}

bool TeamModel::IsAppearanceWithNameTag(APPEARANCE appearance)
{
    // Here and in the next methods, a set bit of whatever value converts to true.
    return Of(appearance).shows & TAG;
}

bool TeamModel::IsAppearanceWithNumberTexture(APPEARANCE appearance)
{
    // Also true for X, O and positions, which are drawn on the token in place of a number.
    return Of(appearance).shows & NUMBER;
}

bool TeamModel::IsAppearanceWithNumberOnNameTag(APPEARANCE appearance)
{
    return Of(appearance).shows & NUMBER_ON_TAG;
}

bool TeamModel::CanShowPlayerName(APPEARANCE appearance)
{
    // True for Position_Name and Position_Name_Number as well, which have no name tag.
    return Of(appearance).shows & NAME;
}

TeamModel::SHOW_NUMBER TeamModel::GetShowNumberOptionFromJerseyAppearance(APPEARANCE appearance)
{
    // NONE for Shirt_Name_Number_Below, whose number belongs to its name option.
    return Of(appearance).numberOption;
}

TeamModel::SHOW_NAME TeamModel::GetShowNameOptionFromJerseyAppearance(APPEARANCE appearance, bool hideBG)
{
    // The table only knows the options with a background; hideBG turns them into their NO_BG twins
    // here. NONE stays NONE.
    const SHOW_NAME option = Of(appearance).nameOption;
    if (hideBG && option == SHOW_NAME::NAME)
        return SHOW_NAME::NAME_NO_BG;
    if (hideBG && option == SHOW_NAME::NAME_NUMBER_BELOW)
        return SHOW_NAME::NAME_NUMBER_BELOW_NO_BG;
    return option;
}

bool TeamModel::IsShowNumberOptionSupported(APPEARANCE appearance, SHOW_NUMBER option)
{
    // The two picture groups have no rows with these marks, so With could not find a result for
    // them. NONE and NUMBER are reported as supported for every appearance.
    const bool mark = option == SHOW_NUMBER::X || option == SHOW_NUMBER::O || option == SHOW_NUMBER::POS;
    return !mark || !(IsPhotoAppearance(appearance) || IsRoundPictureAppearance(appearance));
}

bool TeamModel::IsShowNameOptionSupported(APPEARANCE appearance, SHOW_NAME option)
{
    // Rows with X, O or a position have no name, so every name option is refused for them, even
    // NONE.
    const bool marked = IsPositionAppearance(appearance) || IsXOAppearance(appearance);
    const bool below = option == SHOW_NAME::NAME_NUMBER_BELOW || option == SHOW_NAME::NAME_NUMBER_BELOW_NO_BG;
    return !marked && (!below || IsShirtAppearance(appearance));
}

TeamModel::APPEARANCE TeamModel::GetResultingAppearanceFromChangeNumberOption(APPEARANCE original, SHOW_NUMBER option)
{
    if (IsPositionLabel(original))
        return original;
    // Position, X and O leave no room for a name.
    const bool keepsName = option == SHOW_NUMBER::NONE || option == SHOW_NUMBER::NUMBER;
    // Any name option counts as a name and is reduced to NAME, the form that has rows with a
    // number. Shirt_Name_Number_Below with NUMBER therefore becomes Shirt_Name_Number, and
    // Name_Number with X becomes plain X.
    const bool named = keepsName && Of(original).nameOption != SHOW_NAME::NONE;
    return With(original, option, named ? SHOW_NAME::NAME : SHOW_NAME::NONE);
}

TeamModel::APPEARANCE TeamModel::GetResultingAppearanceFromChangeNameOption(APPEARANCE original, SHOW_NAME option)
{
    if (IsPositionLabel(original))
        return original;
    // Has to come before the general case, which would reduce both options to NAME. They give the
    // same appearance because the background is not part of it.
    if (option == SHOW_NAME::NAME_NUMBER_BELOW || option == SHOW_NAME::NAME_NUMBER_BELOW_NO_BG)
        return IsShirtAppearance(original) ? APPEARANCE::Shirt_Name_Number_Below : original;
    // NAME_NO_BG is looked up as NAME for the same reason. Name_Number with NONE becomes Number; X
    // with NAME finds no row and stays X.
    return With(original, Of(original).numberOption, option == SHOW_NAME::NONE ? SHOW_NAME::NONE : SHOW_NAME::NAME);
}
