#pragma once

#include <QString>

#include <optional>

/// What a server or a drive may answer to whatever it is asked, by the number of its status. All kinds of results have
/// these under the same numbers, and there is one text for each.
enum class ServerAnswer
{
    GONE = 404,
    IN_USE = 409, ///< elsewhere
    TOO_LARGE = 413,
    TOO_OFTEN = 429, ///< it was asked, and still is after the rests that it wanted
    RESTARTING = 503,
    NO_ROOM = 507
};

/// Several statuses may say the same. None: only the answer's own words tell what it is.
std::optional<ServerAnswer> ServerAnswerOf(int status);
/// For people.
QString TextOf(ServerAnswer answer);
