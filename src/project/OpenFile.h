#pragma once

#include <QString>

/// The open project's file as this window opened or saved it last. Another window or device may have changed it since.
class OpenFile
{
public:
    inline static QString stamp; ///< by FileStamp
};
