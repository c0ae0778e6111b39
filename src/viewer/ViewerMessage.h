#pragma once

#include "engine/Color.h"

#include <QStringList>

#include <optional>

/// A line of the other program: a command and its fields. Reading a field that is missing, or not of its form, throws.
class ViewerMessage
{
public:
    explicit ViewerMessage(const QString& text) : m_Fields(text.split(QLatin1Char('|'))) {}

    const QString& Command() const { return m_Fields.front(); }
    bool Has(int field) const { return field < m_Fields.size(); }
    const QString& Text(int field) const;
    int Integer(int field) const;
    float Real(int field) const; ///< 1,500.5 has a thousand
    bool Flag(int field) const;
    Color Paint(int field) const; ///< "255 128 0"

private:
    template <class Value>
    const Value& Checked(const std::optional<Value>& value, int field) const;

    QStringList m_Fields;
};
