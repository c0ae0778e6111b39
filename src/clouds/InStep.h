#pragma once

#include <QDateTime>
#include <QString>

#include <functional>
#include <map>
#include <optional>

/// What was equal on both sides when it last was: here, and in an account with a drive or server. Dates alone can't
/// tell who has changed what. There is a set of notes for each account with each folder here, and with each sport's
/// library of squads; whatever transfers between the two shares it. They outlive signing out. Other windows write them,
/// too.
class InStep
{
public:
    struct Version
    {
        qint64 size = 0;    ///< 0: not known, as of a squad in the library
        qint64 changed = 0; ///< milliseconds since 1970

        Version() = default;
        Version(qint64 size, const QDateTime& time) : size(size), changed(time.isValid() ? time.toMSecsSinceEpoch() : 0)
        {
        }
        void Members(auto& member)
        {
            member("size", size);
            member("changed", changed);
        }
    };
    struct Note
    {
        Version here;
        Version there;
        QString id;   ///< the other side's for it; empty where it goes by paths
        QString hash; ///< of the content, by the other side's rule; empty where it has none
        QString tags; ///< that the other side got with it
        /// Nothing of the above: it lay here already when the account came after another one, and was not sent since.
        bool isForeign = false;

        void Members(auto& member)
        {
            member("here", here);
            member("there", there);
            member("id", id);
            member("hash", hash);
            member("tags", tags);
            member("isForeign", isForeign);
        }
    };
    using Notes = std::map<QString, Note>; ///< by their keys
    /// Devices write accents in different ways, and drives take letters of both cases for the same.
    static QString KeyOf(const QString& path);

    /// Someone has signed in, or is found to be: with which drive or server, and the other side's id for the user.
    static void SignedIn(const QString& service, const QString& user);

    InStep() = default; ///< no notes
    /// `place` is what the notes are about here, and `listHere` tells the keys of all that lies there now.
    InStep(const QString& service, const QString& user, const QString& place,
           std::function<std::vector<QString>()> listHere);
    /// The projects in a folder and below.
    static InStep OfFolder(const QString& service, const QString& user, const QString& folder);

    // Both may run on any thread.
    Notes Read() const;
    using Changes = std::map<QString, std::optional<Note>>; ///< none: it is forgotten
    void Write(const Changes& changes) const;               ///< all other notes stay

private:
    struct Content
    {
        int turn = 0; ///< how often the users had taken turns when the set was last looked at
        Notes notes;

        void Members(auto& member)
        {
            member("turn", turn);
            member("notes", notes);
        }
    };
    Content ReadFile() const;

    QString m_Path;
    int m_Turn = 0;
    std::function<std::vector<QString>()> m_ListHere;
};
