/*
 * Keeps GUID-keyed numbers in a vector and finds them by linear search, so the order of insertion
 * survives lookups and replacements. Add and both index operators go through Find.
 */
#include "board/ink/ExtendedProperties.h"

#include <algorithm>
#include <stdexcept>

const ExtendedProperty* ExtendedProperties::Find(const QUuid& id) const
{
    const auto found = std::ranges::find(m_Properties, id, &ExtendedProperty::Id);
    return found == m_Properties.end() ? nullptr : &*found;
}

const ExtendedProperty& ExtendedProperties::operator[](const QUuid& id) const
{
    if (const ExtendedProperty* property = Find(id))
        return *property;
    throw std::out_of_range("no such stroke property");
}

ExtendedProperty& ExtendedProperties::operator[](const QUuid& id)
{
    // The const overload searches and throws; the cast only gives back write access that this
    // non-const object already grants.
    return const_cast<ExtendedProperty&>(std::as_const(*this)[id]);
}

void ExtendedProperties::Add(const QUuid& id, int data)
{
    if (DoesPropertyExist(id))
        (*this)[id].Data = data;
    else
        m_Properties.push_back({id, data});
}

void ExtendedProperties::Remove(const QUuid& id)
{
    std::erase_if(m_Properties, [&id](const ExtendedProperty& property) { return property.Id == id; });
}
