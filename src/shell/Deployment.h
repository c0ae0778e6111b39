#pragma once

#include "engine/Json.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

/// What the program is told from outside and no code holds: addresses of services and help pages, accounts,
/// the key of encrypted files. One JSON file: assets/deployment.json, or the one that "--deployment FILE" names. A
/// service without an address is sent nothing.
class Deployment
{
public:
    /// Follows "--deployment FILE" and "--sport NAME" among the program's arguments, once, before anything reads the
    /// sport or a value below. True: the arguments name a sport. Throws an error for people to read when there is no
    /// such file or sport.
    static bool Read(const QStringList& arguments);

    /// What another start needs to be told the same; empty without "--deployment".
    static QStringList FileOption(const QStringList& arguments);

    /// What "--scene NAME" asks for in place of the board; empty for the board itself.
    static QString Scene(const QStringList& arguments);

    /// The other arguments: files, as whole paths, and links.
    static QStringList HandedOver(const QStringList& arguments);

    static const Json& Values();
    /// A text by its place in the file: "/online/projects". Empty when it is not set.
    static QString Text(const char* place);
    /// What encrypted files hang on: 176 bytes or more. Empty when it is not set.
    static QByteArray Key();
};
