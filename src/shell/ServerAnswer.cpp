#include "shell/ServerAnswer.h"

#include "engine/WebRequest.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <QLocale>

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
    const auto later = [&own](const char* reason) {
        const QDateTime next = WebRequest::NextTry();
        const QString when = next.isValid()
                                 ? own("tryAgainAt").arg(QLocale().toString(next.time(), QLocale::ShortFormat))
                                 : own("tryAgainSoon");
        return own(reason) + QLatin1Char(' ') + when;
    };
    switch (answer) {
    case ServerAnswer::GONE:
        return QuendaText::RepositoryErrors::REMOTE_FILE_NOT_FOUND();
    case ServerAnswer::IN_USE:
        return own("usedElsewhere");
    case ServerAnswer::TOO_LARGE:
        return own("tooLargeOnline");
    case ServerAnswer::TOO_OFTEN:
        return later("askedTooOften");
    case ServerAnswer::RESTARTING:
        return later("serverRestarting");
    case ServerAnswer::NO_ROOM:
        return own("noRoomOnline");
    }
    return {};
}
