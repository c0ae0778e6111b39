#pragma once

#include "engine/Event.h"

#include <QDateTime>
#include <QString>

#include <functional>
#include <map>
#include <optional>
#include <vector>

class AccountRecord;

/// What was equal on both sides when it last was: here, and in an account with a drive or server. Dates alone can't
/// tell who has changed what. There is a set of notes for each account with each folder here, and with each sport's
/// library of squads; whatever transfers between the two shares it. They outlive signing out. Other windows write them,
/// too; other devices have their own, even for a projects folder that all share.
class InStep
{
public:
    struct Version
    {
        static constexpr qint64 NEVER = -1; ///< for a size: it was not there yet
        qint64 size = 0;                    ///< 0: not known, as of a squad in the library
        qint64 changed = 0;                 ///< milliseconds since 1970; 0: not known

        Version() = default;
        Version(qint64 size, const QDateTime& time) : size(size), changed(time.isValid() ? time.toMSecsSinceEpoch() : 0)
        {
        }
        QDateTime Time() const { return changed == 0 ? QDateTime() : QDateTime::fromMSecsSinceEpoch(changed, Qt::UTC); }
        bool operator==(const Version&) const = default;
    };
    struct Note
    {
        Version here;
        Version there;
        QString id;   ///< the other side's for it; empty where it goes by paths
        QString hash; ///< of the content, by the other side's rule; empty where it has none
        QString tags; ///< that it had here; of a squad, its name
        /// Nothing of the above: it came here, or was changed, by another account's hand, and was not sent since.
        bool isForeign = false;

        bool operator==(const Note&) const = default;
        /// It never came here: a squad of another sport, say, or one whose name is taken.
        bool IsLeftThere() const { return here.size == Version::NEVER; }
        /// What the other side's `other` was told of them; one that has come in its place, or none, knows nothing.
        QString TagsKnownTo(const QString& other) const { return !other.isEmpty() && other == id ? tags : QString(); }
    };
    using Notes = std::map<QString, Note>; ///< of projects by ProjectPaths::KeyOf: "drills/corner.pej2"

    using Here = std::map<QString, Version>; ///< what lies here now, by its keys

    // ---- Accounts take turns
    static void Begin(const AccountRecord& account);  ///< someone has signed in: what changes from now on is his
    static void End(const AccountRecord& account);    ///< he leaves, or is let in no more: what he has not sent is his
    inline static Event<const AccountRecord&> Ending; ///< the same, for whoever keeps notes of more than his projects
    /// A project or folder has another place here: whatever is another account's stays so.
    static void Follow(const QString& from, const QString& to);

    /// Between whoever is signed in and a place here.
    InStep(const AccountRecord& account, const QString& place, std::function<Here()> listHere);
    /// The projects in a folder and below.
    static InStep OfFolder(const AccountRecord& account, const QString& folder);

    // Both may run on any thread.
    Notes Read() const;
    using Changes = std::map<QString, std::optional<Note>>; ///< none: it is forgotten
    void Write(const Changes& changes) const;               ///< all other notes stay
    void End() const;                                       ///< the same as above, for this place alone

private:
    struct Content
    {
        int turn = 0; ///< how often the users had taken turns when the set was last looked at
        Here unsent;  ///< as it was when he last left
        Notes notes;
    };
    static Content ReadFile(const QString& path);
    static void ChangeFile(const QString& path, const std::function<void(Content&)>& change);
    void Change(const std::function<void(Content&)>& change) const;
    void MarkForeign(Content& content) const;

    QString m_Path;
    int m_Turn = 0;
    std::function<Here()> m_ListHere;
};
