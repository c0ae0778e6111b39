#pragma once

#include "engine/Task.h"

#include <QByteArray>
#include <QFile>
#include <QSaveFile>
#include <QString>
#include <QUrl>

#include <functional>
#include <optional>
#include <vector>

struct curl_mime;
struct curl_slist;

/// One exchange with a web server. It runs beside the program and is looked after once a frame:
///
///     WebRequest request(address);
///     request.Send();
///     co_await request.Done();
///     if (request.IsOk())
///         Use(request.Answer());
///
/// Follows redirections, but takes neither the authorisation nor anything that it sends to another host, or from https
/// to http. Ends with the object, also on its way, when nothing has moved for half a minute, however long it takes in
/// all, and when the answer outgrows its limit.
class WebRequest
{
public:
    /// The whole address, http or https.
    explicit WebRequest(const QString& address, const QByteArray& method = "GET");
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;
    ~WebRequest();

    // ---- What to send. A request has one body at most.
    void SetHeader(const QByteArray& name, const QByteArray& value);
    void SetBody(const QByteArray& bytes, const QByteArray& contentType);
    void SetBodyFile(const QString& path, const QByteArray& contentType);
    using Fields = std::vector<std::pair<QString, QString>>;
    void SetForm(const Fields& fields);
    struct Part
    {
        QByteArray name;
        QByteArray bytes;
        QByteArray fileName; ///< empty: a plain text field
        QByteArray contentType;
    };
    void SetParts(const std::vector<Part>& parts); ///< "multipart/form-data", in this order

    /// Puts a good answer (status 2xx) into a file, once it has arrived whole. Others stay in Answer().
    void SaveTo(const QString& path);
    void SetTimeLimit(float seconds); ///< from sending to the last byte; none unless set

    // ---- On its way
    void Send();
    void Abort();
    bool IsDone() const { return m_Done; }
    /// For `co_await`, while the request lives.
    Wait::Awaitable Done() const;
    float Progress() const; ///< 0..1: of what it sends, if it has a body, else of what comes back
    /// Sends it, and ends with it. `look` hears in each frame how far it is. A server that is asked too much says when
    /// to come again: that is waited for.
    Task Transfer(std::function<void(float progress)> look);

    // ---- What came back
    bool IsOk() const { return m_Done && m_Error.isEmpty() && Status() / 100 == 2; }
    /// Why no whole answer arrived; empty when one did, whatever its status. Names no address, as that may hold
    /// secrets.
    const QString& Error() const { return m_Error; }
    inline static const char* const NOT_READ = "The file to send cannot be read"; ///< among these
    inline static const char* const NOT_SAVED = "The answer cannot be saved";
    bool CouldNotSave() const { return m_CouldNotSave; } ///< a full disk, say; Error() tells so, too
    int Status() const;                                  ///< 0 without an answer
    QByteArray Header(const QByteArray& name) const;
    const QByteArray& Answer() const { return m_Answer; }

    inline static int LongestSilence = 30; ///< seconds; tests have less patience
    // Counted once unpacked, as a few bytes may hold gigabytes. JSON and projects take several times as much when read.
    inline static qint64 LargestAnswer = 16 << 20;
    inline static qint64 LargestFile = 256 << 20; ///< see SaveTo()

    /// What is sent to one address may follow a redirection to another.
    static bool MayFollow(const QUrl& from, const QUrl& to);

    /// One of them is on its way.
    static bool IsAnyRunning() { return s_Running > 0; }

    /// As queries and forms want it, with "+" for blanks.
    static QByteArray Escape(const QString& text);

private:
    friend class MainLoop;
    static void StepFrame();
    void Finish(const QString& error);
    int RestWanted(int rests) const;
    static int MayGo(void* request, char*, char*, int, int);
    static size_t Receive(char* bytes, size_t size, size_t count, void* request);
    static size_t ReadBody(char* bytes, size_t size, size_t count, void* request);
    static int SeekBody(void* request, long long offset, int origin);

    void* m_Transfer; ///< libcurl's
    const QUrl m_Address;
    const bool m_IsPost;
    curl_slist* m_Headers = nullptr;
    curl_mime* m_Parts = nullptr;
    QByteArray m_Body;
    QFile m_BodyFile;
    QString m_SaveTo;
    std::optional<QSaveFile> m_AnswerFile; ///< while it runs
    QByteArray m_Answer;
    QString m_Error;
    bool m_Running = false;
    bool m_Done = false;
    bool m_CouldNotSave = false;
    inline static int s_Running = 0;
};
