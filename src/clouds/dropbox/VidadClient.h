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
    static Task GetToken(QString code, TokenService::Reply* reply);

    // ---- Files, by their paths: "/Drills/Corner.pej2"
    /// All entries in the app's folder and below, as Dropbox describes them.
    static Task ListFolder(std::vector<Json>* entries, QString* error);
    using Progress = std::function<void(float)>;
    /// Replaces what stands there, once all has arrived.
    static Task Download(QString remotePath, QString localPath, Progress progress, QString* error);
    /// `clientModified` ("2024-03-01T10:20:30Z") may be empty. The answer describes the file.
    static Task Upload(QString localPath, QString remotePath, QString clientModified, Progress progress, Json* metadata,
                       QString* error);
    /// As Dropbox tells it of its own: of all blocks, the hashes' hash.
    static QString ContentHash(const QString& localPath);

    /// All else: "/2/files/delete". A failure's answer may tell more.
    static Task Post(QString endpoint, Json arguments, Json* answer, QString* error);

private:
    inline static bool s_IsVerbose = false;
    inline static QString s_Secret; ///< of the sign-in under way
};
