/*
 * Sorts HTTP status numbers into a few answers and gives a text for each. Several numbers can
 * share an answer: 502 and 504 both become RESTARTING, whose own number is 503, so the
 * enumerator's value need not be the status that came.
 */
#include "shell/ServerAnswer.h"

#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

std::optional<ServerAnswer> ServerAnswerOf(int status)
{
    switch (status) {
    case 404:
    case 410:
        return ServerAnswer::GONE;
    case 409:
    case 423:
        return ServerAnswer::IN_USE;
    case 413:
        return ServerAnswer::TOO_LARGE;
    case 429:
        return ServerAnswer::TOO_OFTEN;
    case 408: // it did not find the time to listen
    case 502:
    case 503:
    case 504:
        return ServerAnswer::RESTARTING;
    case 507:
        return ServerAnswer::NO_ROOM;
    default:
        return std::nullopt;
    }
}

QString TextOf(ServerAnswer answer)
{
    const auto own = [](const char* key) { return QuendaManager::GetOwnText(QString::fromLatin1(key)); };
    switch (answer) {
    case ServerAnswer::GONE:
        return QuendaText::RepositoryErrors::REMOTE_FILE_NOT_FOUND();
    case ServerAnswer::IN_USE:
        return own("usedElsewhere");
    case ServerAnswer::TOO_LARGE:
        return own("tooLargeOnline");
    case ServerAnswer::TOO_OFTEN:
        return own("askedTooOften");
    case ServerAnswer::RESTARTING:
        return own("serverRestarting");
    case ServerAnswer::NO_ROOM:
        return own("noRoomOnline");
    }
    // Reached only with a number that is no enumerator. The switch has no default, so compilers
    // can warn when a new answer lacks its text.
    return {};
}
