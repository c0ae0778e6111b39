#pragma once

#include "repository/IRepositoryProvider.h"

#include <QAbstractListModel>
#include <QImage>

#include <optional>
#include <set>
#include <vector>

/// One thing in the project browser: a project, a saved team, or a folder of one's own projects.
struct ProjectCard
{
    std::shared_ptr<ProjectDefinition> project; ///< none for a folder
    std::shared_ptr<SyncEntry> entry;           ///< shared with the repository's table
    FolderAdditionalInfo folder;                ///< itself, or where the project lies
    std::set<QString> lists;                    ///< that hold it: an empty name is the main one, others are categories
    QImage picture;

    bool IsFolder() const { return !project; }
    bool IsTeam() const { return project && project->is_team_file; }
    /// Only a web page tells how to get it.
    bool IsLocked() const { return project && project->post && project->post->locked && !(entry && entry->localCopy); }
    QString WebPage() const; ///< where it is published
    QString Place() const;   ///< "Drills/Corner.pej2"; posts of the online service lie nowhere and have their title
    QString Title() const;   ///< what it is published as, if it is, else its name
    QString Name() const;    ///< its own: the file's or the squad's
    QString Author() const;  ///< empty for a folder, and for what another account has left here
    QDateTime Date() const;
    QString Contents() const; ///< of a project: how much there is in it, if somebody has counted
    bool HasWord(const QString& word) const;
    /// What was sent meanwhile has another id, another date and other tags than the list told.
    void FollowEntry();

    /// What its button does. `isOffline`: the list may be old, so only what is here can be opened.
    SyncEntry::USER_SAFE_ACTION DefaultAction(bool isReadOnly, bool isOffline) const;
    /// Empty: no button.
    QString ActionText(bool isReadOnly, bool isOffline) const;

    /// Servers write names as web pages want them: "Cats &amp; dogs".
    static QString Decode(const QString& text);
};

/// The cards in sight, in order.
class ProjectCards : public QAbstractListModel
{
public:
    using Card = std::shared_ptr<ProjectCard>;
    enum class Dates
    {
        NAME = 0,
        DATE_DESC = 1,
        AUTHOR = 2
    };

    using QAbstractListModel::QAbstractListModel;

    bool isReadOnly = false;
    bool isOffline = false;

    const std::vector<Card>& Cards() const { return m_Cards; }
    void Set(std::vector<Card> cards, Dates order);
    void Renew(const Card& card); ///< it has changed

    int rowCount(const QModelIndex&) const override { return int(m_Cards.size()); }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    std::vector<Card> m_Cards;
};
