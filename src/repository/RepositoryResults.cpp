#include "repository/RepositoryResults.h"

#include "engine/WebRequest.h"
#include "shell/localisation/QuendaManager.h"

using InterfaceModels::MethodResult;
using Texts = QuendaText::RepositoryErrors;

namespace {

/// The kinds of failures that all results share, though each has numbers of its own. `Result` lacks some of them: those
/// become what `other` says.
template <class Result>
Result FromAnswer(const InterfaceModels::ResponseStatus& status, Result notFound, Result forbidden, Result unauthorized,
                  Result other)
{
    switch (status.result) {
    case MethodResult::OK:
        return Result::SUCCESS;
    case MethodResult::CONNECTION_ERROR:
        return Result::NETWORK_ERROR;
    case MethodResult::NOT_FOUND:
        return notFound;
    case MethodResult::FORBIDDEN:
        return forbidden;
    case MethodResult::UNAUTHORIZED:
        return unauthorized;
    case MethodResult::BAD_REQUEST:
    case MethodResult::CONFLICT:
    case MethodResult::INTERNAL_ERROR:
    case MethodResult::UNKNOWN:
        return Result::REMOTE_ERROR;
    default:
        return ServerAnswerOf(int(status.result)) ? Result(status.result) : other;
    }
}

/// Those texts that all results share; else `own`.
template <class Result>
QString TextFor(Result result, const QString& own)
{
    const std::optional<ServerAnswer> answer = ServerAnswerOf(int(result));
    return answer ? TextOf(*answer) : own;
}

} // namespace

ErrorExtensionMethods::ResponseStatus ErrorExtensionMethods::ToStatus(const WebRequest& request)
{
    if (request.CouldNotSave())
        return {MethodResult::FAILED_TO_WRITE_LOCAL, request.Error(), {}};
    if (!request.Error().isEmpty())
        return {MethodResult::CONNECTION_ERROR, request.Error(), {}};
    const int status = request.Status();
    ResponseStatus answer{MethodResult::UNKNOWN, {}, QString::number(status)};
    if (const std::optional<ServerAnswer> known = ServerAnswerOf(status))
        answer.result = MethodResult(*known);
    for (const MethodResult result : {MethodResult::OK, MethodResult::BAD_REQUEST, MethodResult::UNAUTHORIZED,
                                      MethodResult::FORBIDDEN, MethodResult::CONFLICT, MethodResult::INTERNAL_ERROR})
        if (int(result) == status)
            answer.result = result;
    return answer;
}

LOGIN_RESULT ErrorExtensionMethods::ToLoginResult(const ResponseStatus& status)
{
    using enum LOGIN_RESULT;
    return FromAnswer(status, NOT_FOUND, REMOTE_ERROR, FAILED, INTERNAL_ERROR);
}

USER_INFO_RESULT ErrorExtensionMethods::ToUserInfoResult(const ResponseStatus& status)
{
    using enum USER_INFO_RESULT;
    return FromAnswer(status, NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR, INTERNAL_ERROR);
}

SYNC_OPERATION_RESULT ErrorExtensionMethods::ToSyncOperationResult(const ResponseStatus& status)
{
    using enum SYNC_OPERATION_RESULT;
    const SYNC_OPERATION_RESULT other = status.result == MethodResult::FAILED_TO_READ_LOCAL    ? FAILED_TO_READ_LOCAL
                                        : status.result == MethodResult::FAILED_TO_WRITE_LOCAL ? FAILED_TO_WRITE_LOCAL
                                        : status.result == MethodResult::INVALID_DATA          ? REMOTE_ERROR
                                                                                               : UNKNOWN_ERROR;
    return FromAnswer(status, REMOTE_NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR, other);
}

GROUP_REFRESH_RESULT ErrorExtensionMethods::ToGrouRefreshResult(const ResponseStatus& status)
{
    using enum GROUP_REFRESH_RESULT;
    return FromAnswer(status, REMOTE_NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR, UNKNOWN_ERROR);
}

SHARE_OPERATION_RESULT ErrorExtensionMethods::ToShareOperationResult(const ResponseStatus& status)
{
    using enum SHARE_OPERATION_RESULT;
    return FromAnswer(status, REMOTE_FILE_NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR, UNKNOWN_ERROR);
}

PUBLISH_RESULT ErrorExtensionMethods::ToPublishOperationResult(const ResponseStatus& status)
{
    using enum PUBLISH_RESULT;
    const PUBLISH_RESULT other = status.result == MethodResult::FAILED_TO_READ_LOCAL    ? FAILED_TO_READ_LOCAL
                                 : status.result == MethodResult::FAILED_TO_WRITE_LOCAL ? FAILED_TO_WRITE_LOCAL
                                                                                        : UNKNOWN_ERROR;
    return FromAnswer(status, REMOTE_NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR, other);
}

GET_FILTERS_RESULT ErrorExtensionMethods::ToGetFiltersResult(const ResponseStatus& status)
{
    using enum GET_FILTERS_RESULT;
    return FromAnswer(status, REMOTE_NOT_FOUND, PERMISSION_ERROR, UNAUTHORIZED_ERROR,
                      status.result == MethodResult::INVALID_DATA ? INVALID_DATA : UNKNOWN_ERROR);
}

VALIDATION_RESULT ErrorExtensionMethods::ToValidationResult(const ResponseStatus& status)
{
    switch (status.result) {
    case MethodResult::CONNECTION_ERROR:
        return VALIDATION_RESULT::NETWORK_ERROR;
    case MethodResult::BAD_REQUEST:
    case MethodResult::UNAUTHORIZED:
    case MethodResult::FORBIDDEN:
    case MethodResult::NOT_FOUND:
    case MethodResult::INVALID_DATA:
    case MethodResult::CONFLICT:
    case MethodResult::INTERNAL_ERROR:
    case MethodResult::UNKNOWN:
        return VALIDATION_RESULT::REMOTE_ERROR;
    default:
        return ServerAnswerOf(int(status.result)) ? VALIDATION_RESULT(status.result)
                                                  : VALIDATION_RESULT::INTERNAL_ERROR;
    }
}

LOGIN_RESULT ErrorExtensionMethods::MapValidationToLoginResult(VALIDATION_RESULT result)
{
    switch (result) {
    case VALIDATION_RESULT::VALID:
        return LOGIN_RESULT::SUCCESS;
    case VALIDATION_RESULT::NOT_VALID:
        return LOGIN_RESULT::SERVER_NOT_VALIDATED;
    case VALIDATION_RESULT::REMOTE_ERROR:
        return LOGIN_RESULT::REMOTE_ERROR;
    case VALIDATION_RESULT::NETWORK_ERROR:
        return LOGIN_RESULT::NETWORK_ERROR;
    case VALIDATION_RESULT::INTERNAL_ERROR:
        break;
    }
    return ServerAnswerOf(int(result)) ? LOGIN_RESULT(result) : LOGIN_RESULT::INTERNAL_ERROR;
}

PUBLISH_RESULT ErrorExtensionMethods::MapSyncToPublishResult(SYNC_OPERATION_RESULT result)
{
    switch (result) {
    case SYNC_OPERATION_RESULT::SUCCESS:
        return PUBLISH_RESULT::SUCCESS;
    case SYNC_OPERATION_RESULT::FAILED_TO_READ_LOCAL:
        return PUBLISH_RESULT::FAILED_TO_READ_LOCAL;
    case SYNC_OPERATION_RESULT::FAILED_TO_WRITE_LOCAL:
        return PUBLISH_RESULT::FAILED_TO_WRITE_LOCAL;
    case SYNC_OPERATION_RESULT::REMOTE_NOT_FOUND:
        return PUBLISH_RESULT::REMOTE_NOT_FOUND;
    case SYNC_OPERATION_RESULT::REMOTE_ERROR:
        return PUBLISH_RESULT::REMOTE_ERROR;
    case SYNC_OPERATION_RESULT::PERMISSION_ERROR:
        return PUBLISH_RESULT::PERMISSION_ERROR;
    case SYNC_OPERATION_RESULT::UNAUTHORIZED_ERROR:
        return PUBLISH_RESULT::UNAUTHORIZED_ERROR;
    case SYNC_OPERATION_RESULT::NETWORK_ERROR:
        return PUBLISH_RESULT::NETWORK_ERROR;
    default:
        return ServerAnswerOf(int(result)) ? PUBLISH_RESULT(result) : PUBLISH_RESULT::UNKNOWN_ERROR;
    }
}

QString ErrorExtensionMethods::ToFriendlyString(LOGIN_RESULT result)
{
    switch (result) {
    case LOGIN_RESULT::SUCCESS:
        return QString("");
    case LOGIN_RESULT::FAILED:
        return Texts::LOGIN_RESULT_FAILED();
    case LOGIN_RESULT::NOT_FOUND:
        return Texts::USER_NOT_FOUND();
    case LOGIN_RESULT::REMOTE_ERROR:
        return Texts::REMOTE_ERROR();
    case LOGIN_RESULT::NETWORK_ERROR:
        return Texts::NETWORK_ERROR();
    case LOGIN_RESULT::SERVER_NOT_VALIDATED:
        return QuendaText::Repositories::VALIDATION_ERROR();
    case LOGIN_RESULT::INTERNAL_ERROR:
        break;
    }
    return TextFor(result, Texts::INTERNAL_ERROR());
}

QString ErrorExtensionMethods::ToFriendlyString(USER_INFO_RESULT result)
{
    switch (result) {
    case USER_INFO_RESULT::SUCCESS:
        return QString("");
    case USER_INFO_RESULT::REMOTE_ERROR:
        return Texts::REMOTE_ERROR();
    case USER_INFO_RESULT::NOT_FOUND:
        return Texts::USER_NOT_FOUND();
    case USER_INFO_RESULT::PERMISSION_ERROR:
        return Texts::PERMISSION_ERROR();
    case USER_INFO_RESULT::NETWORK_ERROR:
        return Texts::NETWORK_ERROR();
    case USER_INFO_RESULT::UNAUTHORIZED_ERROR:
        return Texts::NOT_AUTH_EXPIRED();
    case USER_INFO_RESULT::INTERNAL_ERROR:
        return Texts::INTERNAL_ERROR();
    case USER_INFO_RESULT::UNKNOWN_ERROR:
        break;
    }
    return TextFor(result, Texts::UNKNOWN_ERROR());
}

QString ErrorExtensionMethods::ToFriendlyString(VALIDATION_RESULT result)
{
    return ToFriendlyString(MapValidationToLoginResult(result));
}

QString ErrorExtensionMethods::ToFriendlyString(SYNC_OPERATION_RESULT result)
{
    switch (result) {
    case SYNC_OPERATION_RESULT::SUCCESS:
        return QString("");
    case SYNC_OPERATION_RESULT::FAILED_TO_READ_LOCAL:
        return Texts::FAILED_TO_READ_LOCAL();
    case SYNC_OPERATION_RESULT::FAILED_TO_WRITE_LOCAL:
        return Texts::FAILED_TO_WRITE_LOCAL();
    case SYNC_OPERATION_RESULT::REMOTE_NOT_FOUND:
        return Texts::REMOTE_FILE_NOT_FOUND();
    case SYNC_OPERATION_RESULT::REMOTE_ERROR:
        return Texts::REMOTE_ERROR();
    case SYNC_OPERATION_RESULT::PERMISSION_ERROR:
        return Texts::PERMISSION_ERROR();
    case SYNC_OPERATION_RESULT::UNAUTHORIZED_ERROR:
        return Texts::NOT_AUTH_EXPIRED();
    case SYNC_OPERATION_RESULT::NETWORK_ERROR:
        return Texts::NETWORK_ERROR();
    case SYNC_OPERATION_RESULT::FAILED_TO_DELETE_LOCAL:
        return Texts::FAILED_TO_DELETE_LOCAL();
    case SYNC_OPERATION_RESULT::NOT_AGREED:
        return QuendaManager::GetOwnText(QStringLiteral("changedMeanwhile"));
    case SYNC_OPERATION_RESULT::DAMAGED:
        return QuendaManager::GetOwnText(QStringLiteral("damagedThere"));
    case SYNC_OPERATION_RESULT::TOO_OFTEN:
    case SYNC_OPERATION_RESULT::NO_ROOM:
    case SYNC_OPERATION_RESULT::UNKNOWN_ERROR:
        break;
    }
    return TextFor(result, QuendaText::Repositories::OPERATION_FAILED());
}

QString ErrorExtensionMethods::ToFriendlyString(SHARE_OPERATION_RESULT result)
{
    switch (result) {
    case SHARE_OPERATION_RESULT::SUCCESS:
        return QString("");
    case SHARE_OPERATION_RESULT::REMOTE_FILE_NOT_FOUND:
        return Texts::REMOTE_FILE_NOT_FOUND();
    case SHARE_OPERATION_RESULT::REMOTE_ERROR:
        return Texts::REMOTE_ERROR();
    case SHARE_OPERATION_RESULT::PERMISSION_ERROR:
        return Texts::PERMISSION_ERROR();
    case SHARE_OPERATION_RESULT::UNAUTHORIZED_ERROR:
        return Texts::NOT_AUTH_EXPIRED();
    case SHARE_OPERATION_RESULT::NETWORK_ERROR:
        return Texts::NETWORK_ERROR();
    case SHARE_OPERATION_RESULT::INTERNAL_ERROR:
        return Texts::INTERNAL_ERROR();
    case SHARE_OPERATION_RESULT::NOT_SUPPORTED:
        return Texts::NOT_SUPPORTED();
    case SHARE_OPERATION_RESULT::UNKNOWN_ERROR:
        break;
    }
    return TextFor(result, Texts::UNKNOWN_ERROR());
}

QString ErrorExtensionMethods::ToFriendlyString(PUBLISH_RESULT result)
{
    switch (result) {
    case PUBLISH_RESULT::SUCCESS:
        return QString("");
    case PUBLISH_RESULT::FAILED_TO_WRITE_LOCAL:
        return Texts::FAILED_TO_WRITE_LOCAL();
    case PUBLISH_RESULT::FAILED_TO_READ_LOCAL:
        return Texts::FAILED_TO_READ_LOCAL();
    case PUBLISH_RESULT::REMOTE_ERROR:
        return Texts::REMOTE_ERROR();
    case PUBLISH_RESULT::PERMISSION_ERROR:
        return Texts::PERMISSION_ERROR();
    case PUBLISH_RESULT::UNAUTHORIZED_ERROR:
        return Texts::NOT_AUTH_EXPIRED();
    case PUBLISH_RESULT::REMOTE_NOT_FOUND:
        return Texts::REMOTE_FILE_NOT_FOUND();
    case PUBLISH_RESULT::FAILED_TO_EXPORT_CONTENT:
        return Texts::FAILED_EXPORT_OR_WRITE_LOCAL();
    case PUBLISH_RESULT::NETWORK_ERROR:
        return Texts::NETWORK_ERROR();
    case PUBLISH_RESULT::UNKNOWN_ERROR:
        break;
    }
    return TextFor(result, Texts::UNKNOWN_ERROR());
}
