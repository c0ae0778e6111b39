#pragma once

#include <QString>

/// How exchanges with a repository server end.
namespace InterfaceModels {

enum class MethodResult
{
    NOT_INITIALIZED = 0,
    OK = 200,
    BAD_REQUEST = 400,
    UNAUTHORIZED = 401,
    FORBIDDEN = 403,
    NOT_FOUND = 404,
    CONFLICT = 490,
    INTERNAL_ERROR = 500,
    SERVICE_UNAVAILABLE = 503, ///< this and what else a ServerAnswer may be
    CONNECTION_ERROR = -1,
    INVALID_DATA = -2,
    FAILED_TO_WRITE_LOCAL = -3,
    FAILED_TO_READ_LOCAL = -4,
    UNKNOWN = -100
};

struct ResponseStatus
{
    MethodResult result = MethodResult::OK;
    QString message; ///< for people: the server's words or the reason why it can't be reached
    QString code;

    bool IsOk() const { return result == MethodResult::OK; }
    /// Asking again would get the same answer.
    bool IsRefusal() const
    {
        return result == MethodResult::BAD_REQUEST || result == MethodResult::UNAUTHORIZED ||
               result == MethodResult::FORBIDDEN || result == MethodResult::NOT_FOUND;
    }
    /// Trying again may help.
    bool IsNetworkOrInternalError() const
    {
        return result == MethodResult::CONNECTION_ERROR || result == MethodResult::INTERNAL_ERROR ||
               result == MethodResult::SERVICE_UNAVAILABLE;
    }
};

} // namespace InterfaceModels
