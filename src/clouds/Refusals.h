#pragma once

#include <QString>
#include <QStringList>

/// Why projects did not get across in a run of transfers, for the message that ends it.
class Refusals
{
public:
    void Add(const QString& project, const QString& reason);
    /// A line for each of the first ones; empty when all went well.
    QString Text() const;

private:
    QStringList m_Lines;
};
