#pragma once

#include <QString>

#include <vector>

/// A user as repository servers describe him.
struct UserDefinition
{
    enum class USER_STATUS
    {
        INACTIVE = 1,
        REGISTERED = 2,
        ACTIVE = 3
    };
    enum class USER_ACCESS_LEVEL
    {
        GUEST = 1,
        USER = 2,
        EDITOR = 3,
        ADMIN = 4
    };

    qint64 id = -1;
    QString name;
    QString email;
    QString photo_url;
    USER_STATUS status{};
    USER_ACCESS_LEVEL access_level{};
    QString member_info;

    void Members(auto& member)
    {
        member("id", id);
        member("name", name);
        member("email", email);
        member("photo_url", photo_url);
        member("status", status);
        member("access_level", access_level);
        member("member_info", member_info);
    }
};

/// The user who is signed in to a repository, or one whom he looks up.
struct UserInfo
{
    qint64 id = -1;
    bool activeAndValidated = true;
    QString idString; ///< where ids are no numbers
    QString name = QString("");
    QString email;
    UserDefinition::USER_ACCESS_LEVEL accessLevel = UserDefinition::USER_ACCESS_LEVEL::GUEST;

    QString IdText() const { return idString.isEmpty() ? QString::number(id) : idString; }

    void Members(auto& member)
    {
        member("id", id);
        member("activeAndValidated", activeAndValidated);
        member("idString", idString);
        member("name", name);
        member("email", email);
        member("accessLevel", accessLevel);
    }
};
