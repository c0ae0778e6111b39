#pragma once

#include "engine/Json.h"
#include "support/WebListener.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QUrl>
#include <QUrlQuery>

#include <gtest/gtest.h>
#include <map>
#include <set>

/// What the stand-ins for cloud drives have in common: signing in with tokens that run out, and trouble on demand. They
/// speak as the service documents it, and refuse what it would refuse.
class DriveService : public WebListener
{
public:
    static constexpr const char* KEY = "app-key";
    static constexpr const char* CODE = "GOAL+11/4"; ///< what the sign-in page gives out

    // ---- Trouble
    /// Answers in the service's place, unless empty: WebListener::Answer("429 Too Many Requests").
    std::function<QByteArray(const Request&)> trouble = [](const Request&) { return QByteArray(); };
    /// What others do on the drive just before a request is answered.
    std::function<void(const Request&)> meanwhile = [](const Request&) {};
    qint64 clockIsOff = 0; ///< the service's, by so many seconds
    int requestsPerToken = 1000000;
    bool tellsUser = true;                                ///< who is signed in
    void ForgetTokens() { m_Tokens.clear(); }             ///< they have run out
    void Forget() { m_Tokens.clear(), m_Grants.clear(); } ///< the coach has thrown the program out

    DriveService()
    {
        answer = [this](const Request& request) {
            meanwhile(request);
            const QByteArray refusal = trouble(request);
            return refusal.isEmpty() ? Serve(request) : refusal;
        };
    }

    // ---- Requests, taken apart
    static QString Path(const Request& request) { return QUrl::fromEncoded(request.target).path(); }
    static QString Query(const Request& request, const char* name)
    {
        return Field(QUrl::fromEncoded(request.target).query(QUrl::FullyEncoded), name);
    }
    static QString Field(const QString& form, const char* name)
    {
        return QUrlQuery(QString(form).replace('+', "%20")).queryItemValue(QLatin1String(name), QUrl::FullyDecoded);
    }
    static QByteArray Header(const Request& request, const QByteArray& name)
    {
        for (const QByteArray& line : request.head.split('\n'))
            if (line.toLower().startsWith(name.toLower() + ':'))
                return line.mid(name.size() + 1).trimmed();
        return {};
    }

protected:
    virtual QByteArray Serve(const Request& request) = 0;

    static QByteArray Answered(const Json& json, const QByteArray& headers = {})
    {
        return Answer("200 OK", WriteJson(json), "Content-Type: application/json\r\n" + headers);
    }
    QDateTime Now() const { return QDateTime::currentDateTimeUtc().addSecs(clockIsOff); }

    // ---- Signing in
    /// The coach lets the program in, after whatever the page has asked.
    void Grant(const Request& request)
    {
        EXPECT_EQ(Query(request, "client_id"), KEY);
        EXPECT_EQ(Query(request, "response_type"), "code");
        EXPECT_EQ(Query(request, "code_challenge_method"), "S256");
        m_Challenge = Query(request, "code_challenge").toLatin1();
    }
    /// With a code that was typed elsewhere.
    virtual bool IsTyped(const QString& /*form*/) const { return false; }
    QByteArray GiveToken(const Request& request, const Json& more = Json::object())
    {
        const QString form = QString::fromLatin1(request.body);
        const QByteArray hash =
            QCryptographicHash::hash(Field(form, "code_verifier").toLatin1(), QCryptographicHash::Sha256)
                .toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals);
        const QString grant = Field(form, "grant_type");
        const bool isNew =
            (grant == "authorization_code" && Field(form, "code") == CODE && hash == m_Challenge) || IsTyped(form);
        const bool isKnown = grant == "refresh_token" && m_Grants.contains(Field(form, "refresh_token"));
        if (request.method != "POST" || Header(request, "Content-Type") != "application/x-www-form-urlencoded" ||
            Field(form, "client_id") != KEY || (!isNew && !isKnown))
            return Answer("400 Bad Request", R"({"error": "invalid_grant", "error_description": "no such code"})");
        const QString number = QString::number(++m_Count);
        m_Tokens["access-" + number] = requestsPerToken;
        Json reply{{"access_token", "access-" + number},
                   {"token_type", "bearer"},
                   {"expires_in", 14400},
                   {"account_id", "dbid:coach"}};
        reply.update(more);
        if (!tellsUser)
            reply.erase("account_id"), reply.erase("id_token");
        if (isNew) { // each code opens once
            m_Challenge.clear();
            m_Grants.insert("refresh-" + number);
            reply["refresh_token"] = "refresh-" + number;
        }
        return Answered(reply);
    }
    bool IsLetIn(const Request& request)
    {
        EXPECT_FALSE(request.target.contains("access-")) << "addresses end up in logs";
        const auto token = m_Tokens.find(QString::fromLatin1(Header(request, "Authorization").mid(7)));
        return Header(request, "Authorization").startsWith("Bearer ") && token != m_Tokens.end() && token->second-- > 0;
    }

private:
    QByteArray m_Challenge;
    std::set<QString> m_Grants;      ///< refresh tokens
    std::map<QString, int> m_Tokens; ///< and how many requests they are still good for
    int m_Count = 0;
};
