/*
 * Sends web requests through libcurl without blocking the caller. Headers, body and target file
 * are set first; Send() then adds the transfer to one shared multi handle, and StepFrame() has to
 * be called again and again to move all running transfers on, with the callbacks running inside
 * it. Every try ends in Finish(), whether it completed, was aborted or could not start, and m_Done
 * tells those who wait. Transfer() wraps this in a coroutine that tries again when a busy server
 * asks for it.
 */
#include "engine/WebRequest.h"

#include <algorithm>
#include <ctime>
#include <curl/curl.h>

namespace {

/// Carries all transfers. Never freed: requests may end after everything else.
CURLM* Transfers()
{
    static CURLM* const s_Transfers = curl_multi_init();
    return s_Transfers;
}

/// Escapes only what no address may hold; what is escaped already may be signed as it stands.
QByteArray EscapeRest(const QString& address)
{
    QByteArray escaped;
    // Bytes of UTF-8 beyond ASCII fail the test whether char is signed or not. "a b%20ü" becomes
    // "a%20b%20%C3%BC": the percent sign that was there stays as it is.
    for (const char c : address.toUtf8())
        escaped += c > ' ' && c < 127 ? QByteArray(1, c) : '%' + QByteArray(1, c).toHex().toUpper();
    return escaped;
}

QString ErrorText(CURLcode result)
{
    return result == CURLE_OK                    ? QString()
           : result == CURLE_ABORTED_BY_CALLBACK ? QStringLiteral("What was sent is wanted on another host")
                                                 : QString::fromUtf8(curl_easy_strerror(result));
}

// The total is 0 or -1 as long as curl does not know it, which counts as no progress; 50 of 200
// bytes give 0.25.
float Share(CURL* transfer, CURLINFO done, CURLINFO total)
{
    curl_off_t doneBytes = 0;
    curl_off_t totalBytes = 0;
    curl_easy_getinfo(transfer, done, &doneBytes);
    curl_easy_getinfo(transfer, total, &totalBytes);
    return totalBytes > 0 ? float(double(doneBytes) / double(totalBytes)) : 0.0f;
}

} // namespace

WebRequest::WebRequest(const QString& address, const QByteArray& method)
    : m_Transfer(curl_easy_init()), m_Address(QString::fromLatin1(EscapeRest(address))), m_IsPost(method == "POST")
{
    curl_easy_setopt(m_Transfer, CURLOPT_URL, EscapeRest(address).constData());
    if (m_IsPost) {
        curl_easy_setopt(m_Transfer, CURLOPT_POST, 1L);
        // A POST without a body is sent empty. Without a size curl would ask its read function for
        // data; SetBody() and Send() put the real size in its place.
        curl_easy_setopt(m_Transfer, CURLOPT_POSTFIELDSIZE, 0L);
    } else if (method != "GET")
        curl_easy_setopt(m_Transfer, CURLOPT_CUSTOMREQUEST, method.constData());

    // StepFrame() finds its way back from curl's handle to the request by this pointer, so the
    // object must stay where it is.
    curl_easy_setopt(m_Transfer, CURLOPT_PRIVATE, this);
    curl_easy_setopt(m_Transfer, CURLOPT_PROTOCOLS_STR, "http,https");
    // No redirection can lead to a local file or another protocol.
    curl_easy_setopt(m_Transfer, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(m_Transfer, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(m_Transfer, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(m_Transfer, CURLOPT_PREREQFUNCTION, MayGo);
    curl_easy_setopt(m_Transfer, CURLOPT_PREREQDATA, this);
    curl_easy_setopt(m_Transfer, CURLOPT_CONNECTTIMEOUT, 30L);
    curl_easy_setopt(m_Transfer, CURLOPT_LOW_SPEED_LIMIT, 1L); // bytes a second
    // Only silence ends a transfer here; a slow one that keeps moving may take as long as it likes
    // unless SetTimeLimit() is called.
    curl_easy_setopt(m_Transfer, CURLOPT_LOW_SPEED_TIME, long(LongestSilence));
    curl_easy_setopt(m_Transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(m_Transfer, CURLOPT_ACCEPT_ENCODING, "");      // whatever it can unpack
    curl_easy_setopt(m_Transfer, CURLOPT_BUFFERSIZE, 256L * 1024L); // one look a frame has to keep up with the line
    curl_easy_setopt(m_Transfer, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(m_Transfer, CURLOPT_WRITEDATA, this);
    SetHeader("Expect", ""); // large bodies go at once, without asking first
}

WebRequest::~WebRequest()
{
    // The handle has to leave the shared one before it is freed, and the headers and parts it
    // points to go after it.
    Abort();
    curl_easy_cleanup(m_Transfer);
    curl_slist_free_all(m_Headers);
    curl_mime_free(m_Parts);
}

// ---- What to send

void WebRequest::SetHeader(const QByteArray& name, const QByteArray& value)
{
    // Lines are added, not replaced, so a name set twice is sent twice. With an empty value curl
    // leaves out the header that it would otherwise send by itself.
    QByteArray line = name + ": " + value;
    line.replace('\r', "").replace('\n', ""); // a value must not bring headers of its own
    m_Headers = curl_slist_append(m_Headers, line.constData());
}

void WebRequest::SetBody(const QByteArray& bytes, const QByteArray& contentType)
{
    // Curl does not copy the bytes given as POSTFIELDS, so the request keeps them itself until the
    // transfer is over.
    m_Body = bytes;
    SetHeader("Content-Type", contentType);
    curl_easy_setopt(m_Transfer, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(m_Body.size()));
    curl_easy_setopt(m_Transfer, CURLOPT_POSTFIELDS, m_Body.constData());
}

void WebRequest::SetBodyFile(const QString& path, const QByteArray& contentType)
{
    // Opened only in Send(), anew for each try, so a file that cannot be read shows up there as an
    // error.
    m_BodyFile.setFileName(path);
    SetHeader("Content-Type", contentType);
}

void WebRequest::SetForm(const Fields& fields)
{
    QByteArray form;
    // The fields a = "x y" and b = "1&2" become "a=x+y&b=1%262".
    for (const auto& [name, value] : fields)
        form += (form.isEmpty() ? "" : "&") + Escape(name) + '=' + Escape(value);
    SetBody(form, "application/x-www-form-urlencoded");
}

void WebRequest::SetParts(const std::vector<Part>& parts)
{
    m_Parts = curl_mime_init(m_Transfer);
    for (const Part& part : parts) {
        curl_mimepart* added = curl_mime_addpart(m_Parts);
        curl_mime_name(added, part.name.constData());
        // Curl copies the bytes here, so the caller's parts need not outlive this call.
        curl_mime_data(added, part.bytes.constData(), size_t(part.bytes.size()));
        if (!part.fileName.isEmpty())
            curl_mime_filename(added, part.fileName.constData());
        if (!part.contentType.isEmpty())
            curl_mime_type(added, part.contentType.constData());
    }
    curl_easy_setopt(m_Transfer, CURLOPT_MIMEPOST, m_Parts);
    // What breaks off on a connection that was used before is sent again unasked, and would be there twice.
    curl_easy_setopt(m_Transfer, CURLOPT_FRESH_CONNECT, 1L);
}

void WebRequest::SaveTo(const QString& path)
{
    m_SaveTo = path;
}

void WebRequest::SetTimeLimit(float seconds)
{
    // Counts for each try from its start, connecting included; the rests between tries in
    // Transfer() are not part of it.
    curl_easy_setopt(m_Transfer, CURLOPT_TIMEOUT_MS, long(seconds * 1000.0f));
}

// ---- On its way

void WebRequest::Send()
{
    m_Done = false;
    m_Answer.clear();
    if (!m_BodyFile.fileName().isEmpty()) {
        // Nothing is running yet at this point, so Finish() leaves the shared handle and the count
        // alone.
        if (!m_BodyFile.open(QIODevice::ReadOnly))
            return Finish(QString::fromLatin1(NOT_READ));
        if (m_IsPost) {
            curl_easy_setopt(m_Transfer, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(m_BodyFile.size()));
        } else {
            curl_easy_setopt(m_Transfer, CURLOPT_UPLOAD, 1L); // a PUT, unless another method was named
            curl_easy_setopt(m_Transfer, CURLOPT_INFILESIZE_LARGE, curl_off_t(m_BodyFile.size()));
        }
        curl_easy_setopt(m_Transfer, CURLOPT_READFUNCTION, ReadBody);
        curl_easy_setopt(m_Transfer, CURLOPT_READDATA, this);
        // Curl has to go back to the start of the body when it must send it again, as after some
        // redirections.
        curl_easy_setopt(m_Transfer, CURLOPT_SEEKFUNCTION, SeekBody);
        curl_easy_setopt(m_Transfer, CURLOPT_SEEKDATA, this);
    }
    if (!m_SaveTo.isEmpty() && !m_AnswerFile.emplace(m_SaveTo).open(QIODevice::WriteOnly)) {
        m_CouldNotSave = true;
        return Finish(QString::fromLatin1(NOT_SAVED));
    }
    curl_easy_setopt(m_Transfer, CURLOPT_HTTPHEADER, m_Headers);
    // Only registers the transfer; StepFrame() does the sending. A request must be done before it
    // is sent again, or it would be counted twice.
    curl_multi_add_handle(Transfers(), m_Transfer);
    m_Running = true;
    ++s_Running;
}

void WebRequest::Abort()
{
    if (m_Running)
        Finish(QStringLiteral("Aborted"));
}

Wait::Awaitable WebRequest::Done() const
{
    // The condition looks into this request, which therefore has to outlive the wait.
    return {[this] { return m_Done; }};
}

float WebRequest::Progress() const
{
    if (m_Done)
        return 1.0f;
    // With a body only the sending is measured, so this can reach 1 while the answer is still to
    // come.
    const bool hasBody = m_Parts || !m_Body.isEmpty() || !m_BodyFile.fileName().isEmpty();
    return hasBody ? Share(m_Transfer, CURLINFO_SIZE_UPLOAD_T, CURLINFO_CONTENT_LENGTH_UPLOAD_T)
                   : Share(m_Transfer, CURLINFO_SIZE_DOWNLOAD_T, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
}

Task WebRequest::Transfer(std::function<void(float progress)> look)
{
    // m_Done is true during a rest as well, so others who look at Done() may see the end of a try
    // that is followed by another. The next Send() clears the answer of the last.
    for (int rests = 0;; ++rests) {
        Send();
        while (!m_Done) {
            if (look)
                look(Progress());
            co_await Wait::NextFrame();
        }
        const int rest = RestWanted(rests);
        if (rest == 0)
            co_return;
        co_await Wait::Seconds(float(rest));
    }
}

/// In seconds; 0: no other try.
int WebRequest::RestWanted(int rests) const
{
    constexpr int MOST_RESTS = 3;
    constexpr int LONGEST_REST = 300;
    const int status = Status();
    // Errors of the transfer itself are not tried again. With three rests there are at most four
    // tries.
    if (!m_Error.isEmpty() || (status != 429 && status != 503) || rests == MOST_RESTS)
        return 0;
    const QByteArray told = Header("Retry-After");
    if (told.isEmpty())
        return status == 429 ? 1 << rests : 0;
    bool isNumber = false;
    const int seconds = told.toInt(&isNumber);
    // The header holds either seconds or a date. "120" waits two minutes, "3600" is beyond the
    // longest rest and ends the tries, and a date already past gives one second.
    const qint64 rest = isNumber ? seconds : curl_getdate(told.constData(), nullptr) - time(nullptr);
    return rest <= LONGEST_REST ? int(std::max<qint64>(rest, 1)) : 0;
}

void WebRequest::StepFrame()
{
    if (s_Running == 0)
        return;
    int count = 0;
    curl_multi_perform(Transfers(), &count);
    while (const CURLMsg* message = curl_multi_info_read(Transfers(), &count)) {
        char* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        // The result is read before Finish() runs, as removing the handle makes curl's message
        // invalid.
        reinterpret_cast<WebRequest*>(request)->Finish(ErrorText(message->data.result));
    }
}

void WebRequest::Finish(const QString& error)
{
    // Only what was added to the shared handle is removed and counted down, and only once.
    if (std::exchange(m_Running, false)) {
        curl_multi_remove_handle(Transfers(), m_Transfer);
        --s_Running;
    }
    m_Done = true;
    m_Error = error;
    m_BodyFile.close();
    // A failed write stops the transfer with curl's general error, which gives way here to the one
    // about saving. The file is put in place only for a good answer.
    if (m_AnswerFile && (m_CouldNotSave || (IsOk() && !m_AnswerFile->commit()))) {
        m_CouldNotSave = true;
        m_Error = QString::fromLatin1(NOT_SAVED);
    }
    m_AnswerFile.reset(); // takes away what was not put in place
}

bool WebRequest::MayFollow(const QUrl& from, const QUrl& to)
{
    // An http address may move up to https on the same host, but https may not fall back to http.
    return to.host() == from.host() && (to.scheme() == from.scheme() || to.scheme() == QLatin1String("https"));
}

/// Asked before anything is sent, after each redirection, too.
int WebRequest::MayGo(void* request, char*, char*, int, int)
{
    const auto* self = static_cast<WebRequest*>(request);
    char* method = nullptr;
    char* place = nullptr;
    curl_easy_getinfo(self->m_Transfer, CURLINFO_EFFECTIVE_METHOD, &method);
    curl_easy_getinfo(self->m_Transfer, CURLINFO_EFFECTIVE_URL, &place);
    // A GET may go to any host. Other methods are compared with the first address, not with the
    // last stop. A POST that a 303 has turned into a GET counts as a GET.
    return qstrcmp(method, "GET") == 0 || MayFollow(self->m_Address, QUrl(QString::fromLatin1(place)))
               ? CURL_PREREQFUNC_OK
               : CURL_PREREQFUNC_ABORT;
}

size_t WebRequest::Receive(char* bytes, size_t size, size_t count, void* request)
{
    auto* self = static_cast<WebRequest*>(request);
    const auto length = qint64(size * count);
    // Only the body of a 2xx answer goes to the file; an error page is kept in memory, where it
    // can be read. Returning fewer bytes than were offered makes curl break off.
    if (self->m_AnswerFile && self->Status() / 100 == 2) {
        if (self->m_AnswerFile->pos() + length > LargestFile)
            return 0;
        self->m_CouldNotSave = self->m_AnswerFile->write(bytes, length) != length;
        return self->m_CouldNotSave ? 0 : size_t(length);
    }
    if (self->m_Answer.size() + length > LargestAnswer) {
        self->m_Answer.clear();
        return 0;
    }
    self->m_Answer.append(bytes, length);
    return size_t(length);
}

size_t WebRequest::ReadBody(char* bytes, size_t size, size_t count, void* request)
{
    const qint64 length = static_cast<WebRequest*>(request)->m_BodyFile.read(bytes, qint64(size * count));
    // A length of 0 at the end of the file ends the body; -1 must not be cast, as it would become
    // a huge size.
    return length < 0 ? CURL_READFUNC_ABORT : size_t(length);
}

int WebRequest::SeekBody(void* request, long long offset, int)
{
    // libcurl only ever counts from the start
    return static_cast<WebRequest*>(request)->m_BodyFile.seek(offset) ? CURL_SEEKFUNC_OK : CURL_SEEKFUNC_FAIL;
}

// ---- What came back

int WebRequest::Status() const
{
    long status = 0;
    curl_easy_getinfo(m_Transfer, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

QByteArray WebRequest::Header(const QByteArray& name) const
{
    curl_header* header = nullptr;
    // The -1 asks for the last response, so after redirections the headers of earlier stops do not
    // count. A header that is missing gives an empty value.
    curl_easy_header(m_Transfer, name.constData(), 0, CURLH_HEADER, -1, &header);
    return QByteArray(header ? header->value : nullptr);
}

QByteArray WebRequest::Escape(const QString& text)
{
    // Spaces are left out of the encoding and then become plus signs; a plus in the text is
    // already "%2B" by then, so the two cannot be confused.
    return QUrl::toPercentEncoding(text, " ").replace(' ', '+');
}
