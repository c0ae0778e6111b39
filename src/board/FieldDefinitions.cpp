/*
 * Decides which ground, line colour and goals a field drawing gets in the current sport, and which
 * drawings the user is offered there. Ground picks the surfaces, Define then darkens the lines
 * where white would be lost, and Of keeps the results in a table built on its first call. That
 * table reads the sport and the default surface just once, so both must be settled before Of is
 * first called. The list of offered drawings, by contrast, follows the sport anew on each call.
 */
#include "board/FieldDefinitions.h"

#include "board/FieldViewObjectTextures.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "shell/Sports.h"

namespace {

using FieldDefinition = FieldDefinitions::FieldDefinition;
using FieldSurface = FieldModel::FieldSurface;
using FieldTexture = FieldModel::FieldTexture;
using SPORTID = Sports::SPORTID;

// Drawings are numbered from 0 to 43 without a gap, so that a number is also the index in the
// table of Of. A new drawing needs a higher count here, or Of answers with the full pitch for it.
constexpr int DRAWINGS = 44;

/// Goal models stand where the goals of these fields are.
bool SportHasGoals()
{
    const SPORTID sport = Sports::m_CurrentSport;
    return sport == SPORTID::SOCCER || sport == SPORTID::SOCIETY_SOCCER || sport == SPORTID::HANDBALL ||
           sport == SPORTID::FUTSAL;
}

// Decides in Ground whether the sport's own field has a court, and thus a second surface that can
// be coloured apart from its surroundings.
bool IsPlayedInHalls(SPORTID sport)
{
    return sport == SPORTID::HANDBALL || sport == SPORTID::BASKETBALL || sport == SPORTID::FUTSAL ||
           sport == SPORTID::VOLLEY;
}

/// Surface and goals; the rest follows from the lines.
FieldDefinition Ground(FieldTexture texture)
{
    const auto solid = [](int r, int g, int b, Color lines = Color::White()) {
        return FieldDefinition{FieldSurface::SOLID, FieldSurface::NONE, Color::FromBytes(r, g, b), lines};
    };
    // Sets the first surface alone. The rest keeps the defaults of the struct: no court and white
    // lines.
    const auto on = [](FieldSurface surface, bool goals = false) {
        FieldDefinition definition{surface};
        definition.hasGoal = goals;
        return definition;
    };
    // The floor is given twice, for the whole and for the court. A second surface other than NONE
    // is what FieldModel::HasCourt looks for.
    const auto court = [](FieldSurface floor, bool goals = false) {
        return FieldDefinition{floor, floor, Color::Black(), Color::White(), goals};
    };
    switch (texture) {
    case FieldTexture::FOUNDATION_PITCH:
    case FieldTexture::FUT7:
    case FieldTexture::GAA:
    case FieldTexture::GAA_2025:
    case FieldTexture::FUTSAL_GRASS:
        // These have goals whatever the current sport is, unlike the sport's own field below,
        // which asks SportHasGoals.
        return on(FieldSurface::GRASS, true);
    case FieldTexture::X1:
    case FieldTexture::X2:
    case FieldTexture::X3:
    case FieldTexture::X4:
    case FieldTexture::RUGBY:
    case FieldTexture::FIELDHOCKEY:
    case FieldTexture::LACROSSE:
    case FieldTexture::LACROSSE_MEN:
    case FieldTexture::LACROSSE_WOMEN:
    case FieldTexture::NFL:
        return on(FieldSurface::GRASS);
    case FieldTexture::HANDBALL_PITCH:
        return court(FieldSurface::WOOD_BLUE, true);
    case FieldTexture::INDOORHOCKEY:
        return on(FieldSurface::WOOD_BLUE);
    case FieldTexture::NETBALL:
        return court(FieldSurface::BASKET_COURT_SECOND_BG);
    case FieldTexture::FLOORBALL:
        return court(FieldSurface::FUTSAL_COURT_SECOND_BG);
    case FieldTexture::RINKHOCKEY:
        return on(FieldSurface::NOISE);
    case FieldTexture::BEACH_SOCCER:
        return solid(214, 186, 134, Color::FromBytes(30, 84, 160)); // tapes on the sand
    case FieldTexture::TENNIS:
        return solid(64, 112, 88);
    case FieldTexture::VOLLEY:
        return solid(44, 104, 112);
    case FieldTexture::BADMINTON:
        return solid(70, 78, 88);
    case FieldTexture::PICKLEBALL:
        return solid(62, 116, 92);
    case FieldTexture::PADEL:
        return solid(34, 66, 110);
    case FieldTexture::X5:
    case FieldTexture::TRIANGLE:
    case FieldTexture::CIRCLE:
    case FieldTexture::EMPTY:
    case FieldTexture::PHOTO:
        // The sport's default surface, but without goals and without a court, even for sports
        // played in halls.
        return on(FieldViewObjectTextures::GetDefaultSurfaceTexture()->surfaceType);
    default: { // the sport's own field, with or without zones
        const FieldSurface surface = FieldViewObjectTextures::GetDefaultSurfaceTexture()->surfaceType;
        // Handball thus gets a court with goals, basketball a court without, soccer a single
        // surface with goals and ice hockey a single surface without.
        return IsPlayedInHalls(Sports::m_CurrentSport) ? court(surface, SportHasGoals()) : on(surface, SportHasGoals());
    }
    }
}

/// Rinks have lines in several colours. White ones would be lost on the same ground.
bool NeedsDarkLines(FieldTexture texture, FieldSurface surface)
{
    // RINKHOCKEY lies on NOISE in every sport and so always gets dark lines. The three shapes get
    // them only where the sport's default surface is ICE or NOISE.
    return (surface == FieldSurface::ICE || surface == FieldSurface::NOISE) &&
           (texture == FieldTexture::RINKHOCKEY || texture == FieldTexture::X5 || texture == FieldTexture::TRIANGLE ||
            texture == FieldTexture::CIRCLE);
}

FieldDefinition Define(FieldTexture texture)
{
    // Has to come first, because the line colour depends on the surface chosen here.
    FieldDefinition definition = Ground(texture);
    if (NeedsDarkLines(texture, definition.backgroundSurface))
        definition.defaultLineColor = Color::FromBytes(44, 54, 66);
    return definition;
}

} // namespace

void FieldDefinitions::Initialize()
{
    // Loads just the user's colours. The table of drawings waits for the first call of Of.
    UserDefinedDefaultSurfaceAndLineColor::Load();
}

const FieldDefinition& FieldDefinitions::Of(FieldTexture texture)
{
    // A local static is built once, even when several threads arrive together, and does not change
    // afterwards. References handed out by Of therefore stay valid, but a later change of sport
    // does not show in them.
    static const std::vector<FieldDefinition> definitions = [] {
        std::vector<FieldDefinition> all;
        for (int i = 0; i < DRAWINGS; ++i)
            all.push_back(Define(static_cast<FieldTexture>(i)));
        return all;
    }();
    // A negative number turns into a huge index, so the one comparison below catches it as well as
    // NONE, which is 999.
    const size_t index = static_cast<size_t>(texture);
    return definitions[index < definitions.size() ? index : 0];
}

std::vector<FieldTexture> FieldDefinitions::fieldTexturesForSport()
{
    using enum FieldModel::FieldTexture;
    std::vector<FieldTexture> offered{FULL_PITCH,     PITCH_THIRDS,
                                      PITCH_QUARTERS, PITCH_CHANNELS,
                                      PITCH_HOR,      QUARTERS_AND_THIRDS,
                                      PITCH_NAG,      PITCH_14,
                                      PITCH_ASSISTS,  PITCH_BETWEEN_LINES,
                                      PITCH_QYN,      BRASTOLA,
                                      QOIN,           X5,
                                      TRIANGLE,       CIRCLE,
                                      EMPTY};
    const SPORTID sport = Sports::m_CurrentSport;
    // Futsal keeps these zones although it gets the additions of the halls further down.
    if (sport != SPORTID::SOCCER && sport != SPORTID::SOCIETY_SOCCER && sport != SPORTID::FUTSAL)
        std::erase_if(offered, [](FieldTexture zones) { // of soccer's own
            return zones == PITCH_14 || zones == PITCH_ASSISTS || zones == PITCH_QYN;
        });
    // Appends, so the common drawings stay in front of the sport's additions.
    const auto add = [&offered](std::initializer_list<FieldTexture> more) { offered.insert(offered.end(), more); };
    switch (sport) {
    case SPORTID::SOCCER:
    case SPORTID::SOCIETY_SOCCER:
        add({X1, X2, X3, X4, FUT7, FOUNDATION_PITCH, BEACH_SOCCER, FUTSAL_GRASS, GAA, GAA_2025, RUGBY, FIELDHOCKEY,
             LACROSSE, LACROSSE_MEN, LACROSSE_WOMEN, NFL});
        break;
    case SPORTID::RUGBY:
        add({NFL, GAA, GAA_2025, FIELDHOCKEY});
        break;
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        add({RINKHOCKEY, FLOORBALL, INDOORHOCKEY});
        break;
    default: // played in a hall
        // Handball and volleyball lose their own entry again below, since the full pitch already
        // stands for it. For other sports NONE is erased, which is not in the list, so nothing
        // happens.
        add({HANDBALL_PITCH, FLOORBALL, INDOORHOCKEY, RINKHOCKEY, NETBALL, VOLLEY, BADMINTON, TENNIS, PICKLEBALL,
             PADEL});
        // One of them is the sport's own field.
        std::erase(offered, sport == SPORTID::HANDBALL ? HANDBALL_PITCH : sport == SPORTID::VOLLEY ? VOLLEY : NONE);
    }
    return offered;
}
