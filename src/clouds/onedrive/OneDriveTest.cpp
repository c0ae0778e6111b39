/*
 * Runs a fixed series of Microsoft Graph requests through one OneDriveClient and writes the
 * answers to the log. OnStarted sets the client up and starts Auth, which shows the device code in
 * messageToShow. RunAll, begun from the interface, first makes sure of refreshed tokens and then
 * awaits the requests one after another. GetMe, ListFiles and ListGroups log an error and end
 * quietly, while DownloadFile throws.
 */
#include "clouds/onedrive/OneDriveTest.h"

#include "clouds/onedrive/GraphValues.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/Deployment.h"

#include <stdexcept>

using namespace GraphValues;

namespace {

// Logs the error as a side effect, so callers need nothing but an early return.
bool IsError(const OneDriveClient::Reply& reply)
{
    if (reply.error)
        Log::Info(QStringLiteral("Error: ") + reply.error->message);
    return reply.error.has_value();
}

} // namespace

void OneDriveTest::OnStarted()
{
    oneDriveClient.clientId = Deployment::Text("/clouds/onedrive/key");
    oneDriveClient.grantScopes = QStringList{QStringLiteral("User.Read"), QStringLiteral("Files.ReadWrite.All")};
    Log::Info(QStringLiteral("Has refreshed Tokens: ") +
              (oneDriveClient.HasRefreshedTokens() ? QStringLiteral("True") : QStringLiteral("False")));
    StartTask(Auth());
}

void OneDriveTest::Show(const QString& message)
{
    messageToShow = message;
    Q_EMIT Changed();
}

// ---- Signing in

Task OneDriveTest::Auth()
{
    const OneDriveClient::CodeIsThere show = [this](const TokenService::DeviceCode& code) {
        Show(code.message);
        Log::Info(code.message);
        Log::Info(code.page);
    };
    // Nothing here sets this. It lives in the coroutine's frame, so its address stays valid until
    // the sign-in ends.
    bool cancel = false;
    co_await oneDriveClient.AuthorizeWithUserInteraction(show, &cancel);
    if (oneDriveClient.HasRefreshedTokens())
        Show(QStringLiteral("Logged in"));
}

Task OneDriveTest::RenewToken()
{
    co_await oneDriveClient.SilentRenewAccessTokenForUser();
}

// ---- A little of everything

Task OneDriveTest::RunAll()
{
    if (!oneDriveClient.HasRefreshedTokens()) {
        // A cached token is renewed without the user and awaited. Otherwise Auth runs as a task of
        // its own; RunAll does not wait for it and ends below unless tokens are there by then, so
        // the tests have to be started again after the sign-in.
        if (oneDriveClient.HasCachedToken())
            co_await RenewToken();
        else
            StartTask(Auth());
    }
    if (!oneDriveClient.HasRefreshedTokens())
        co_return;
    co_await GetMe();
    co_await ListFiles();
    co_await ListGroups();
    // Comes last: its exception would keep later requests from running.
    co_await DownloadFile();
}

Task OneDriveTest::GetMe()
{
    const OneDriveClient::Reply reply = co_await oneDriveClient.Ask("GET", QStringLiteral("/me"));
    if (!IsError(reply))
        Log::Info(QStringLiteral("Ny name: ") + TextAt(reply.json, "/displayName"));
}

// Follows the links from page to page and hands the entries to look. Three pages carry two links,
// so look runs three times and the missing third link gives an empty place, which ends the loop.
// An error ends it too, after the earlier pages were looked at.
Task OneDriveTest::WalkPages(QString place, std::function<void(const Json::array_t& entries)> look)
{
    while (!place.isEmpty()) {
        const OneDriveClient::Reply reply = co_await oneDriveClient.Ask("GET", place);
        if (IsError(reply))
            co_return;
        if (At(reply.json, "/value").is_array())
            look(ListAt(reply.json, "/value"));
        place = JsonMember(reply.json, "@odata.nextLink", QString());
    }
}

Task OneDriveTest::ListFiles()
{
    const std::function<void(const Json::array_t&)> own = [](const Json::array_t& entries) {
        // Counted for each page: 250 entries in pages of 200 log 200, then 50.
        Log::Info(QStringLiteral("Files: %1").arg(entries.size()));
        for (const Json& entry : entries)
            Log::Info((entry.contains("file") ? QStringLiteral("File: ") : QStringLiteral("Folder: ")) +
                      TextAt(entry, "/name"));
    };
    const std::function<void(const Json::array_t&)> shared = [](const Json::array_t& entries) {
        Log::Info(QStringLiteral("Shared Files: %1").arg(entries.size()));
    };
    // The selection has to name file, because an entry without that member is logged as a folder.
    co_await WalkPages(QStringLiteral("/me/drive/root/children?$select=name, createdBy, fileSystemInfo,size, file, "
                                      "folder,parentReference"),
                       own);
    co_await WalkPages(QStringLiteral("/me/drive/microsoft.graph.sharedWithMe"), shared);
}

/// Those on the first page.
Task OneDriveTest::ListGroups()
{
    const OneDriveClient::Reply reply = co_await oneDriveClient.Ask("GET", QStringLiteral("/me/memberOf?$select=Id"));
    if (IsError(reply))
        co_return;
    for (const Json& entry : ListAt(reply.json, "/value")) {
        if (JsonMember(entry, "@odata.type", QString()) != QLatin1String("#microsoft.graph.group"))
            continue;
        const QString id = TextAt(entry, "/id");
        const OneDriveClient::Reply site = co_await oneDriveClient.Ask(
            "GET", QStringLiteral("/groups/") + id + QStringLiteral("/sites/root?$select=DisplayName"));
        const QString name = TextAt(site.json, "/displayName");
        // The loop goes on with the next group; a single failure does not end the list.
        if (site.error) {
            Log::Info(QStringLiteral("Group not found: ") + id);
        } else if (!name.isEmpty()) {
            Log::Info(QStringLiteral("Member of: ") + id);
            Log::Info(QStringLiteral("Group name: ") + name);
        }
    }
}

Task OneDriveTest::DownloadFile()
{
    const QString place = QStringLiteral("/drives/") + Deployment::Text("/clouds/onedrive/drive") +
                          QStringLiteral("/items/") + Deployment::Text("/clouds/onedrive/item") +
                          QStringLiteral("/content");
    const OneDriveClient::Reply reply = co_await oneDriveClient.Ask("GET", place);
    if (reply.error)
        throw std::runtime_error(reply.error->message.toStdString());
    Log::Info(Text::FromFile(reply.bytes));
}
