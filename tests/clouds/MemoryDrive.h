/*
 * Keeps a drive's files in a map and lets one or more provider objects work on it, so that tests
 * can play several devices against one account without a network. Each drive holds a reference to
 * the account, so what one of them uploads is there for the next to list. Listings and transfers
 * wait for frames, ask the hooks that a test has set whether to fail, and report through the
 * callback they were given. Sync hands over to the CloudSync member, which gets its listing from
 * this drive's GetRemoteFiles.
 */
#pragma once

#include "clouds/CloudSync.h"
#include "engine/Storage.h"

#include <QCryptographicHash>

#include <functional>
#include <map>
#include <vector>

/// A drive's account in memory, for any number of devices. Paths go without letter case.
struct MemoryAccount
{
    struct File
    {
        QString path;
        QByteArray content;
        QDateTime changed;
    };
    // The key is the path in lower case, while File::path keeps the spelling of the last upload.
    // Whoever looks a file up has to lower the case first.
    std::map<QString, File> files;
    std::vector<QByteArray> earlier; ///< versions that were replaced

    void Put(const QString& path, const QByteArray& content, const QDateTime& changed)
    {
        // "/Corner.pej2" and then "/corner.PEJ2" make one entry under "/corner.pej2": the first
        // content goes to earlier, the second spelling stays. The old content has to be saved
        // before the assignment below overwrites it.
        if (const auto old = files.find(path.toLower()); old != files.end())
            earlier.push_back(old->second.content);
        files[path.toLower()] = {path, content, changed};
    }
};

/// One device's way to it. It does what the interface promises, and fails where a test wants it to.
class MemoryDrive : public SyncManagerProvider
{
public:
    explicit MemoryDrive(MemoryAccount& account, const QString& name = QStringLiteral("memory"))
        : account(account), m_Record(AccountRecord::OfDrive(name))
    {
    }

    // Not owned; it must outlive the drives that refer to it.
    MemoryAccount& account;
    bool isLogged = true;
    // Asked once for each listing. Only a null string means success; an empty one that is not null
    // is a failure without words.
    std::function<QString()> listingFails;                     ///< why; null for a good one
    std::function<QString(const QString& path)> transferFails; ///< the same
    bool isSilent = false;                                     ///< never says that a file is deleted
    bool isCutShort = false;                                   ///< half a project counts as a whole one
    std::function<int()> frames = [] { return 1; };            ///< that a transfer takes
    std::vector<QString> transfers;                            ///< "Download /Corner.pej2", as they began

    static QString Hash(const QByteArray& content)
    {
        return QString::fromLatin1(QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex());
    }

    bool IsLocked() const override { return m_Sync.IsLocked(); }
    bool IsLogged() const override { return isLogged; }
    AccountRecord& Record() const override { return m_Record; }
    Task Login(LoginOperationFinished callback) override
    {
        isLogged = true;
        callback(true, QStringLiteral("coach"), {});
        co_return;
    }
    Task Logout(LoginOperationFinished callback) override
    {
        isLogged = false;
        if (callback)
            callback(true, {}, {});
        co_return;
    }
    Task RefreshToken(TokenRefreshed callback) override
    {
        // Only two outcomes exist here, renewed or logged out. A renewal that fails just for the
        // moment does not occur.
        callback(isLogged, !isLogged);
        co_return;
    }
    Task Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString) override
    {
        return m_Sync.Run(std::move(callback), std::move(baseFolder), aShowUI);
    }
    Task GetRemoteFiles(ListOperationFinished callback, QString) override
    {
        // The account is read after this frame, so a change made meanwhile is in the list.
        co_await Wait::NextFrame();
        if (const QString error = listingFails ? listingFails() : QString(); !error.isNull()) {
            callback(0, 1, Error(Error::ERROR_TYPE::UNKNOWN, error), {});
            co_return;
        }
        std::vector<RemoteFile> files;
        for (const auto& [key, file] : account.files)
            files.push_back(Describe(file));
        callback(1, 0, {}, files);
    }
    TaskOf<FoundFile> FindFile(QString remotePath, QString, QString) override
    {
        FoundFile found;
        if (const auto file = account.files.find(remotePath.toLower()); file != account.files.end())
            found.file = Describe(file->second);
        co_return found;
    }
    Task DownloadFile(QString remotePath, QString localPath, SyncOperationFinished operationFinished,
                      ProgressCallback progressCallback, QString) override
    {
        // Noted before anything can fail, so transfers that are refused later are in the list too.
        transfers.push_back(QStringLiteral("Download ") + remotePath);
        // frames is asked once for each transfer; 0 or less lets it go through without waiting.
        for (int left = frames(); left > 0; --left) {
            if (progressCallback)
                progressCallback(0.5f);
            co_await Wait::NextFrame();
        }
        // Takes a path or an id from IdOf: "id:/corner.pej2" loses its prefix and gives the key.
        // The search comes after the waiting, so a file that another device deletes during the
        // transfer is missing here.
        const auto file = account.files.find(remotePath.toLower().remove("id:"));
        QString error = transferFails ? transferFails(remotePath) : QString();
        if (error.isNull() && file == account.files.end())
            error = QStringLiteral("409 Conflict");
        // The error is tested first because file may be the end of the map otherwise. With
        // isCutShort only the first 16 bytes are written, and the download still reports success.
        const bool isSaved =
            error.isNull() &&
            Storage::Write(localPath, file->second.content.left(isCutShort ? 16 : file->second.content.size()));
        operationFinished(isSaved, !isSaved, isSaved ? MaybeError() : Error(Error::ERROR_TYPE::UNKNOWN, error));
    }
    Task DeleteFile(QString remotePath, QString, OperationFinished operationFinished) override
    {
        // The file is gone before the waiting starts. With isSilent the account has changed, but
        // the caller hears nothing until a test sets the flag back.
        const bool isDeleted = account.files.erase(remotePath.toLower()) > 0;
        while (isSilent)
            co_await Wait::NextFrame();
        operationFinished(isDeleted, {});
    }
    Task UploadFile(QString remotePath, QString localPath, QString, QString modifiedDate, QString,
                    UploadOperationFinished operationFinished, ProgressCallback progressCallback, QString) override
    {
        transfers.push_back(QStringLiteral("Upload ") + remotePath);
        // Read before the waiting, so what is written to the local file during the transfer does
        // not get into the account.
        const std::optional<QByteArray> content = Storage::Read(localPath);
        for (int left = frames(); left > 0; --left) {
            if (progressCallback)
                progressCallback(0.5f);
            co_await Wait::NextFrame();
        }
        const QString error = transferFails ? transferFails(remotePath) : QString();
        if (error.isNull() && content)
            account.Put(remotePath, *content, QDateTime::fromString(modifiedDate, Qt::ISODate));
        operationFinished(error.isNull(), error.isNull() ? MaybeError() : Error(Error::ERROR_TYPE::UNKNOWN, error),
                          IdOf(remotePath));
    }
    Task ShareGetShareableLink(QString, QString, QString, ShareOperationFinished operationFinished, QString) override
    {
        operationFinished(false, {}, {}, {});
        co_return;
    }
    Task DeleteShare(QString, QString, std::vector<ShareDefinition>, QString, OperationFinished operationFinished,
                     QString) override
    {
        operationFinished(false, {});
        co_return;
    }
    Task RefreshShareInfo(QString, QString, ShareInfoRefreshed operationFinished, QString, QString,
                          QStringList) override
    {
        operationFinished(Error(Error::ERROR_TYPE::UNKNOWN, {}), {});
        co_return;
    }

    QString ContentHash(const QString& localPath) const override
    {
        // The same hash as in Describe, so a local file and a listed one with equal bytes match. A
        // file that cannot be read hashes like an empty one.
        return Hash(Storage::Read(localPath).value_or(QByteArray()));
    }

private:
    static QString IdOf(const QString& path) { return QStringLiteral("id:") + path.toLower(); }
    static RemoteFile Describe(const MemoryAccount::File& file)
    {
        RemoteFile listed;
        listed.fileid = IdOf(file.path);
        listed.fullpath = file.path;
        // "/Corner.pej2" gives "pej2". The case is kept, and a path without a dot is returned
        // whole.
        listed.extension = file.path.section('.', -1);
        listed.remoteModifiedDate = file.changed;
        listed.fileSize = file.content.size();
        listed.contentHash = Hash(file.content);
        return listed;
    }

    // mutable because Record is const and still hands out a reference that can be written to.
    mutable AccountRecord m_Record;
    // Holds this, directly and in the callback, so the drive must stay at its address for as long
    // as it lives.
    CloudSync m_Sync{
        {this, true, [this](ListOperationFinished callback) { return GetRemoteFiles(std::move(callback), {}); }}};
};
