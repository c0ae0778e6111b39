/*
 * Posts OAuth forms to a drive's token address and turns the JSON answers into plain structs, with
 * failures told as text instead of thrown. Ask makes one request; WaitForDevice repeats it with
 * the code from AskForDevice until there is a token, a final refusal or a cancel. Both requests
 * take their error text from FailureOf, and an answer that succeeds but lacks what is needed
 * becomes an error too.
 */
#include "clouds/TokenService.h"

#include "engine/Clock.h"
#include "engine/WallClock.h"

#include <QCryptographicHash>
#include <QRandomGenerator>

#include <array>
#include <map>

namespace {

// This alphabet has '-' and '_' in place of '+' and '/', and with no '=' at the end the text fits
// into an address unescaped.
QString ToBase64Url(const QByteArray& bytes)
{
    return QString::fromLatin1(bytes.toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals));
}

} // namespace

TaskOf<TokenService::Reply> TokenService::Ask(QString address, WebRequest::Fields form)
{
    WebRequest request(address, "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();

    Reply reply;
    // An answer that is not JSON becomes an empty object, so each member read below falls back to
    // its default.
    reply.values = ReadJson(request.Answer()).value_or(Json::object());
    reply.reason = JsonMember(reply.values, "error", QString());
    reply.error = FailureOf(request);
    if (!reply.error.isEmpty()) {
        const int status = request.Status();
        // 400 and 401 count as refused. 503 does not, so WaitForDevice goes on asking after it.
        reply.isRefused = status / 100 == 4 && status != 408 && status != 429; // late, or too often
        co_return reply;
    }
    reply.accessToken = JsonMember(reply.values, "access_token", QString());
    reply.refreshToken = JsonMember(reply.values, "refresh_token", QString());
    if (const int seconds = JsonMember(reply.values, "expires_in", 0); seconds > 0)
        reply.expires = WallClock::Utc().addSecs(seconds);
    if (reply.accessToken.isEmpty())
        reply.error = QStringLiteral("200 The answer holds no token");
    co_return reply;
}

TaskOf<TokenService::DeviceCode> TokenService::AskForDevice(QString address, WebRequest::Fields form)
{
    WebRequest request(address, "POST");
    request.SetForm(form);
    request.Send();
    co_await request.Done();

    const Json values = ReadJson(request.Answer()).value_or(Json::object());
    DeviceCode code;
    code.error = FailureOf(request);
    if (!code.error.isEmpty())
        co_return code;
    code.userCode = JsonMember(values, "user_code", QString());
    code.deviceCode = JsonMember(values, "device_code", QString());
    // Services differ in the name of this member; the second is used where the first is missing.
    code.page = JsonMember(values, "verification_uri", JsonMember(values, "verification_url", QString()));
    code.message = JsonMember(values, "message", QString());
    // Without an interval in the answer the default of 5 seconds stays; 0 is raised to 1, so that
    // the polling cannot run without a pause.
    code.interval = std::max(JsonMember(values, "interval", code.interval), 1.0f);
    if (code.userCode.isEmpty() || code.deviceCode.isEmpty() || code.page.isEmpty())
        code.error = QStringLiteral("200 The answer holds no code");
    co_return code;
}

// `cancel` is read again after each wait, so it must outlive the task. If it turns true during a
// request, that answer is still awaited, and a token in it is returned.
TaskOf<TokenService::Reply> TokenService::WaitForDevice(QString address, WebRequest::Fields form, DeviceCode code,
                                                        const bool* cancel)
{
    form.emplace_back(QStringLiteral("grant_type"), QStringLiteral("urn:ietf:params:oauth:grant-type:device_code"));
    form.emplace_back(QStringLiteral("device_code"), code.deviceCode);
    float interval = code.interval;
    for (;;) {
        // Counted anew after each answer, so a slow request does not shorten the pause before the
        // next.
        const double start = Clock::Time();
        const auto isTime = [&] { return *cancel || Clock::Time() - start >= interval; };
        co_await Wait::Until(isTime);
        Reply reply;
        if (*cancel) {
            reply.error = QStringLiteral("Cancel");
            co_return reply;
        }
        reply = co_await Ask(address, form);
        // Has to be tested first, as it comes with a status that counts as refused. The longer
        // pause stays for all later rounds: 5, 10, 15 seconds.
        if (reply.reason == QLatin1String("slow_down"))
            interval += 5.0f;
        // A line that is gone for a moment does not end the waiting; the service says when the code has run out.
        else if (reply.error.isEmpty() || (reply.isRefused && reply.reason != QLatin1String("authorization_pending")))
            co_return reply;
    }
}

QString TokenService::Secret()
{
    // 8 numbers of 4 bytes make 32 bytes, which Base64 writes as 43 characters and one '=' that is
    // left off.
    std::array<quint32, 8> numbers;
    QRandomGenerator::system()->fillRange(numbers.data(), numbers.size());
    return ToBase64Url(QByteArray(reinterpret_cast<const char*>(numbers.data()), sizeof(numbers)));
}

QString TokenService::Challenge(const QString& secret)
{
    // Hashes the characters of the secret, not the bytes that they encode, as PKCE's S256 method
    // asks.
    return ToBase64Url(QCryptographicHash::hash(secret.toLatin1(), QCryptographicHash::Sha256));
}

QString FailureOf(const WebRequest& request)
{
    // Newer versions of HTTP send the number alone.
    static const std::map<int, const char*> PHRASES = {
        {400, "Bad Request"},         {401, "Unauthorized"},          {403, "Forbidden"},
        {404, "Not Found"},           {408, "Request Timeout"},       {409, "Conflict"},
        {429, "Too Many Requests"},   {500, "Internal Server Error"}, {502, "Bad Gateway"},
        {503, "Service Unavailable"}, {504, "Gateway Timeout"},       {507, "Insufficient Storage"}};
    // The order matters: a text from the request itself goes before the status. A number that is
    // not in the table still gives a full line, such as "418 No Success".
    if (request.IsOk())
        return {};
    if (!request.Error().isEmpty())
        return request.Error();
    const auto phrase = PHRASES.find(request.Status());
    return QString::number(request.Status()) + QLatin1Char(' ') +
           QLatin1String(phrase != PHRASES.end() ? phrase->second : "No Success");
}
