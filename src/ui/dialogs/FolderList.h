/*
 * Declares a flat list model of one folder with a single choice in it. Views get the rows through
 * the model's roles, and the name, places and choice through properties that share one signal.
 */
#pragma once

#include <QAbstractListModel>
#include <QFileInfo>
#include <QStringList>
#include <QtQml/qqmlregistration.h>

/// What lies in a folder, for a person to choose from: its folders, then the files of the wanted kind.
class FolderList : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(QString name READ Name NOTIFY Changed)
    Q_PROPERTY(QStringList places READ Places NOTIFY Changed) ///< where people keep files, sticks included
    Q_PROPERTY(bool hasParent READ HasParent NOTIFY Changed)
    Q_PROPERTY(int chosen READ ChosenRow NOTIFY Changed) ///< -1: none

public:
    using QAbstractListModel::QAbstractListModel;

    void Show(const QString& folder);
    void SetPatterns(const QStringList& patterns);
    Q_INVOKABLE void GoToPlace(int place);
    Q_INVOKABLE void GoUp();

    // Takes any number: -1 undoes the choice, and for a row that doesn't exist Chosen gives null.
    void Choose(int row);
    int ChosenRow() const { return m_Chosen; }
    QString Folder() const { return m_Folder; }
    const QFileInfo* Chosen() const;

    int rowCount(const QModelIndex& = {}) const override { return static_cast<int>(m_Entries.size()); }
    QHash<int, QByteArray> roleNames() const override
    {
        return {{Label, "name"}, {IsFolder, "isFolder"}, {Date, "date"}};
    }
    QVariant data(const QModelIndex& index, int role) const override;

Q_SIGNALS:
    // Tells of the properties; the rows are announced by the model's own reset.
    void Changed();

private:
    // A role added here also needs a name in roleNames, or QML can't reach it.
    enum Role
    {
        Label = Qt::UserRole,
        IsFolder,
        Date
    };
    QString Name() const;
    QStringList Places() const;
    bool HasParent() const;

    QString m_Folder;
    QStringList m_Patterns;
    // Row n of the model is entry n. It shows the folder as it was at the last Show.
    QFileInfoList m_Entries;
    QStringList m_Places; ///< their paths
    int m_Chosen = -1;
};
