#include "board/View3DStadium.h"

#include "shell/Sports.h"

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
