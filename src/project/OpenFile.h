#pragma once

#include <QString>

/// The open project's file as this window opened or saved it last. Another window or device may have changed it since.
class OpenFile
{
public:
    inline static QString stamp; ///< by StampOf
    /// Where someone has saved last: they want it there, wherever that is.
    inline static QString chosen;
    /// What the file holds: drives and backups give it new dates without a change. Empty: there is none.
    static QString StampOf(const QString& path);
};
