#pragma once

#include <QByteArray>
#include <QString>

#include <map>
#include <optional>
#include <utility>

/// Lets several windows share one settings file: each writes what it has changed itself, and leaves what the others
/// changed. Knows the file as elements with attributes, and nothing of their meaning.
class SharedSettings
{
public:
    /// What the file held when it was read, if there was one, and what this run would write without a change.
    void Begin(const std::optional<QByteArray>& file, const QByteArray& own);
    /// What to write now. Accept() once it is written.
    QByteArray Merge(const QByteArray& own, const std::optional<QByteArray>& file);
    void Accept();

private:
    using Values = std::map<std::pair<QString, QString>, QString>; ///< by element and attribute
    Values m_Own;
    Values m_File;
    Values m_NextOwn;
    Values m_NextFile;
};
