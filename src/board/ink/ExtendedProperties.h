#pragma once

#include <QUuid>

#include <vector>

/// One number kept with a stroke under a GUID.
struct ExtendedProperty
{
    QUuid Id;
    int Data = 0;

    bool operator==(const ExtendedProperty&) const = default;
};

/// The numbers kept with a stroke, in the order in which their keys first came: files keep that order.
class ExtendedProperties
{
public:
    ExtendedProperties() = default;
    /// Each key once.
    explicit ExtendedProperties(std::vector<ExtendedProperty> properties) : m_Properties(std::move(properties)) {}

    int Count() const { return static_cast<int>(m_Properties.size()); }
    bool DoesPropertyExist(const QUuid& id) const { return Find(id) != nullptr; }
    /// Throws std::out_of_range for a key that does not exist; ask DoesPropertyExist first.
    ExtendedProperty& operator[](const QUuid& id);
    const ExtendedProperty& operator[](const QUuid& id) const;
    /// The property, or none.
    const ExtendedProperty* Find(const QUuid& id) const;

    /// Replaces the number of a key that exists, in its place.
    void Add(const QUuid& id, int data);
    void Remove(const QUuid& id);
    void Clear() { m_Properties.clear(); }

    auto begin() const { return m_Properties.begin(); }
    auto end() const { return m_Properties.end(); }
    bool operator==(const ExtendedProperties&) const = default;

private:
    std::vector<ExtendedProperty> m_Properties;
};
