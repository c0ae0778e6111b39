#include "board/View3DStadium.h"

#include "shell/Sports.h"

QString View3DStadium::NameOf(STADIUM_MODEL stadium)
{
    switch (stadium) {
    case STADIUM_MODEL::COLISEUM_SOCCER:
        return QStringLiteral("COLISEUM_SOCCER");
    case STADIUM_MODEL::ORVA_SOCCER:
        return QStringLiteral("ORVA_SOCCER");
    case STADIUM_MODEL::VUROVURI_SOCCER:
        return QStringLiteral("VUROVURI_SOCCER");
    case STADIUM_MODEL::DEFAULT_FUTSAL:
        return QStringLiteral("DEFAULT_FUTSAL");
    case STADIUM_MODEL::DEFAULT_BASKET:
        return QStringLiteral("DEFAULT_BASKET");
    case STADIUM_MODEL::NO_STADIUM:
        return QStringLiteral("NO_STADIUM");
    default:
        return QStringLiteral("DEFAULT_SOCCER");
    }
}

View3DStadium::STADIUM_MODEL View3DStadium::GetDefaultStadium()
{
    switch (Sports::m_CurrentSport) {
    case Sports::SPORTID::FUTSAL:
        return STADIUM_MODEL::DEFAULT_FUTSAL;
    case Sports::SPORTID::BASKETBALL:
        return STADIUM_MODEL::DEFAULT_BASKET;
    default:
        return STADIUM_MODEL::DEFAULT_SOCCER;
    }
}

bool View3DStadium::IsDefault(STADIUM_MODEL stadium)
{
    return stadium == STADIUM_MODEL::DEFAULT_SOCCER || stadium == STADIUM_MODEL::DEFAULT_FUTSAL ||
           stadium == STADIUM_MODEL::DEFAULT_BASKET;
}

View3DStadium::STADIUM_MODEL View3DStadium::ValidateStadium(STADIUM_MODEL stadium)
{
    if (stadium == STADIUM_MODEL::COLISEUM_SOCCER)
        return STADIUM_MODEL::DEFAULT_SOCCER;
    return stadium < STADIUM_MODEL::COUNT ? stadium : GetDefaultStadium();
}
