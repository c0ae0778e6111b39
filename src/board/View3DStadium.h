#pragma once

#include <QString>

/// The stadiums of the 3D view, by the numbers that project files hold.
class View3DStadium
{
public:
    enum class STADIUM_MODEL
    {
        DEFAULT_SOCCER = 0,
        COLISEUM_SOCCER = 1,
        ORVA_SOCCER = 2,
        VUROVURI_SOCCER = 3,
        COUNT = 4,
        DEFAULT_FUTSAL = 100,
        DEFAULT_BASKET = 200,
        NO_STADIUM = 999
    };

    static QString NameOf(STADIUM_MODEL stadium); ///< "ORVA_SOCCER"
    static STADIUM_MODEL GetDefaultStadium();     ///< of the current sport
    static bool IsDefault(STADIUM_MODEL stadium);
    /// The stadium to use for a stored one.
    static STADIUM_MODEL ValidateStadium(STADIUM_MODEL stadium);
};
