#pragma once

#include "engine/Json.h"
#include "engine/Task.h"
#include "engine/WebRequest.h"

#include <QDateTime>
#include <QString>

/// Signing in (OAuth 2), as far as all drives agree on it: forms posted to where a drive gives out its tokens. Nothing
/// that is sent or answered here reaches the log.
///
/// Name the form before you `co_await` one of these: GCC 12 destroys lists twice that stand within the expression.
class TokenService
{
public:
    struct Reply
    {
        QString accessToken;  ///< empty: none was given
        QString refreshToken; ///< empty: the one before stays good
        QDateTime expires;    ///< the access token; UTC, null when the service does not say
        Json values;          ///< whatever else came along: "account_id", "id_token"

        QString error;          ///< why there is none, for people; begins with the status, if there was an answer
        QString reason;         ///< the same in the service's own word: "invalid_grant"
        bool isRefused = false; ///< asking again would not help: one has to sign in anew
    };
    static TaskOf<Reply> Ask(QString address, WebRequest::Fields form);

    // ---- For devices without a browser: the code is typed on a page that may be opened elsewhere
    struct DeviceCode
    {
        QString userCode;
        QString page;
        QString message; ///< what to do with both, in the service's words; may be empty
        QString error;   ///< empty unless something is missing

        QString deviceCode;
        float interval = 5.0f; ///< seconds between two questions
    };
    static TaskOf<DeviceCode> AskForDevice(QString address, WebRequest::Fields form);
    /// Asks until the code was typed, refused or has run out; ends without a token as soon as `cancel` is true.
    static TaskOf<Reply> WaitForDevice(QString address, WebRequest::Fields form, DeviceCode code, const bool* cancel);

    // ---- Proofs that an answer belongs to who asked (PKCE, state)
    static QString Secret(); ///< 43 random characters, as addresses take them
    static QString Challenge(const QString& secret);
};

/// "401 Unauthorized", or what the line had to say; empty for a good answer. What went wrong with a drive begins so
/// everywhere.
QString FailureOf(const WebRequest& request);
