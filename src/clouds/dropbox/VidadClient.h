#pragma once

#include "clouds/DriveAccount.h"

#include <vector>

/// Dropbox's HTTP API, as far as the program needs it. Whoever uses Dropbox has the same account. What fails says why,
/// Dropbox's status first: "409 Conflict -- path/not_found/".
class VidadClient
{
public:
    static void SetVerbose(bool on) { s_IsVerbose = on; } ///< each request is logged

    // ---- The account
    static DriveAccount& Account();
    /// Opens the page that lets the program in. It shows a code, which comes back to GetToken().
    static void Authorize();
    static TaskOf<TokenService::Reply> GetToken(QString code);

    struct Reply
    {
        QString error; ///< empty for a good answer
        Json json;     ///< what Dropbox says; of a failure, too
    };
    /// Whatever has no operation of its own here: "/2/files/delete".
    static TaskOf<Reply> Post(QString endpoint, Json arguments);

    // ---- Files, by their paths: "/Drills/Corner.pej2"
    struct Listing
    {
        QString error;
        std::vector<Json> entries; ///< as Dropbox describes them
    };
    static TaskOf<Listing> ListFolder(); ///< the app's, and all below
    using Progress = DriveAccount::Progress;
    /// Replaces what stands there, once all has arrived. Returns the error.
    static TaskOf<QString> Download(QString remotePath, QString localPath, Progress progress);
    /// `clientModified` ("2024-03-01T10:20:30Z") may be empty. The answer describes the file.
    static TaskOf<Reply> Upload(QString localPath, QString remotePath, QString clientModified, Progress progress);
    /// As Dropbox tells it of its own: of all blocks, the hashes' hash.
    static QString ContentHash(const QString& localPath);

private:
    inline static bool s_IsVerbose = false;
    inline static QString s_Secret; ///< of the sign-in under way
};
