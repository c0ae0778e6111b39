#pragma once

#include "repository/InterfaceModels.h"
#include "shell/ServerAnswer.h"
#include "shell/localisation/QuendaText.h"

#include <QString>

class WebRequest;

// What the operations of repositories report, each with its text for people. The numbers are fixed. Beside those that
// are named, any of them may be a ServerAnswer, by its number.

enum class LOGIN_RESULT
{
    SUCCESS = 0,
    FAILED = 1,
    NOT_FOUND = 2,
    REMOTE_ERROR = 3,
    NETWORK_ERROR = 4,
    SERVER_NOT_VALIDATED = 5,
    INTERNAL_ERROR = 6
};
enum class USER_INFO_RESULT
{
    SUCCESS = 0,
    REMOTE_ERROR = 1,
    NOT_FOUND = 2,
    PERMISSION_ERROR = 3,
    NETWORK_ERROR = 4,
    UNAUTHORIZED_ERROR = 5,
    INTERNAL_ERROR = 6,
    UNKNOWN_ERROR = 7
};
enum class VALIDATION_RESULT
{
    VALID = 0,
    NOT_VALID = 1,
    REMOTE_ERROR = 2,
    NETWORK_ERROR = 3,
    INTERNAL_ERROR = 4
};
enum class SYNC_OPERATION_RESULT
{
    SUCCESS = 0,
    FAILED_TO_READ_LOCAL = 1,
    FAILED_TO_WRITE_LOCAL = 2,
    REMOTE_NOT_FOUND = 3,
    REMOTE_ERROR = 4,
    PERMISSION_ERROR = 5,
    UNAUTHORIZED_ERROR = 6,
    NETWORK_ERROR = 7,
    FAILED_TO_DELETE_LOCAL = 8,
    UNKNOWN_ERROR = 9,
    NOT_AGREED = 11, ///< it would have replaced what the user has not been asked about
    DAMAGED = 12,    ///< what has arrived
    TOO_OFTEN = int(ServerAnswer::TOO_OFTEN),
    NO_ROOM = int(ServerAnswer::NO_ROOM) ///< there
};
enum class SHARE_OPERATION_RESULT
{
    SUCCESS = 0,
    REMOTE_FILE_NOT_FOUND = 1,
    REMOTE_ERROR = 2,
    PERMISSION_ERROR = 3,
    UNAUTHORIZED_ERROR = 5,
    NETWORK_ERROR = 6,
    INTERNAL_ERROR = 7,
    UNKNOWN_ERROR = 8,
    NOT_SUPPORTED = 9
};
enum class GET_FILTERS_RESULT
{
    SUCCESS = 0,
    REMOTE_ERROR = 1,
    REMOTE_NOT_FOUND = 2,
    PERMISSION_ERROR = 3,
    UNAUTHORIZED_ERROR = 4,
    NETWORK_ERROR = 5,
    UNKNOWN_ERROR = 6,
    INVALID_DATA = 7
};
enum class GROUP_REFRESH_RESULT
{
    SUCCESS = 0,
    REMOTE_ERROR = 2,
    REMOTE_NOT_FOUND = 3,
    PERMISSION_ERROR = 4,
    UNAUTHORIZED_ERROR = 5,
    NETWORK_ERROR = 6,
    UNKNOWN_ERROR = 7
};
enum class PUBLISH_RESULT
{
    SUCCESS = 0,
    FAILED_TO_WRITE_LOCAL = 1,
    FAILED_TO_READ_LOCAL = 2,
    REMOTE_ERROR = 3,
    PERMISSION_ERROR = 4,
    UNAUTHORIZED_ERROR = 5,
    REMOTE_NOT_FOUND = 6,
    FAILED_TO_EXPORT_CONTENT = 7,
    NETWORK_ERROR = 8,
    UNKNOWN_ERROR = 9
};

/// From the answers of servers to these results, and from there to words. No words for success.
class ErrorExtensionMethods
{
public:
    using ResponseStatus = InterfaceModels::ResponseStatus;

    static ResponseStatus ToStatus(const WebRequest& request); ///< only 200 is OK

    static LOGIN_RESULT ToLoginResult(const ResponseStatus& status);
    static USER_INFO_RESULT ToUserInfoResult(const ResponseStatus& status);
    static SYNC_OPERATION_RESULT ToSyncOperationResult(const ResponseStatus& status);
    static GROUP_REFRESH_RESULT ToGrouRefreshResult(const ResponseStatus& status);
    static SHARE_OPERATION_RESULT ToShareOperationResult(const ResponseStatus& status);
    static PUBLISH_RESULT ToPublishOperationResult(const ResponseStatus& status);
    static GET_FILTERS_RESULT ToGetFiltersResult(const ResponseStatus& status);
    static VALIDATION_RESULT ToValidationResult(const ResponseStatus& status); ///< of one that is not OK

    static LOGIN_RESULT MapValidationToLoginResult(VALIDATION_RESULT result);
    static PUBLISH_RESULT MapSyncToPublishResult(SYNC_OPERATION_RESULT result);

    static QString ToFriendlyString(LOGIN_RESULT result);
    static QString ToFriendlyString(USER_INFO_RESULT result);
    static QString ToFriendlyString(VALIDATION_RESULT result);
    static QString ToFriendlyString(SYNC_OPERATION_RESULT result);
    static QString ToFriendlyString(SHARE_OPERATION_RESULT result);
    static QString ToFriendlyString(PUBLISH_RESULT result);
};
