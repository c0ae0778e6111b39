/*
 * Merges the settings of this run with those in the file, one attribute at a time. Begin records
 * two baselines, m_Own and m_File, against which Merge decides whose value counts. Merge only
 * prepares the next baselines and Accept puts them in force, so after a failed write the old ones
 * still hold.
 */
#include "shell/SharedSettings.h"

#include "engine/XmlOutput.h"

#include <QBuffer>
#include <QXmlStreamReader>

#include <vector>

namespace {

using Element = std::pair<QString, QXmlStreamAttributes>;

std::vector<Element> Read(const QByteArray& bytes)
{
    std::vector<Element> elements;
    QXmlStreamReader xml(bytes);
    // An error also makes atEnd() true, so damaged text yields the elements that stand before the
    // damage.
    while (!xml.atEnd())
        if (xml.readNext() == QXmlStreamReader::StartElement)
            elements.emplace_back(xml.name().toString(), xml.attributes());
    return elements;
}

auto ValuesOf(const std::vector<Element>& elements)
{
    std::map<std::pair<QString, QString>, QString> values;
    for (const auto& [element, attributes] : elements)
        for (const QXmlStreamAttribute& attribute : attributes)
            values[{element, attribute.name().toString()}] = attribute.value().toString();
    return values;
}

template <class Values>
std::optional<QString> Find(const Values& values, const typename Values::key_type& key)
{
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

} // namespace

void SharedSettings::Begin(const std::optional<QByteArray>& file, const QByteArray& own)
{
    m_File = ValuesOf(Read(file.value_or(QByteArray())));
    m_Own = ValuesOf(Read(own));
}

QByteArray SharedSettings::Merge(const QByteArray& own, const std::optional<QByteArray>& file)
{
    std::vector<Element> elements = Read(own);
    m_NextOwn = ValuesOf(elements);
    m_NextFile = m_NextOwn;
    if (!file)
        return own;
    const std::vector<Element> theirs = Read(*file);
    const Values inFile = ValuesOf(theirs);
    const auto isTheirs = [&](const std::pair<QString, QString>& key) {
        // With 1 in both baselines, own 1 and file 2 give 2, while own 3 and file 2 give 3. A
        // missing attribute compares as no value, so adding or removing one counts as a change
        // too.
        return Find(m_NextOwn, key) == Find(m_Own, key) && Find(inFile, key) != Find(m_File, key);
    };
    bool haveAny = false;
    for (auto& [element, attributes] : elements) {
        QXmlStreamAttributes merged;
        const auto take = [&, name = element](const QXmlStreamAttribute& attribute) {
            const std::pair key(name, attribute.name().toString());
            // The file's attributes are gone through after our own, to find those that only the
            // file has. One that is already merged must not be added twice.
            if (merged.hasAttribute(key.second))
                return;
            const std::optional<QString> value = isTheirs(key) ? Find(inFile, key) : Find(m_NextOwn, key);
            if (value)
                merged.append(key.second, *value);
            if (!isTheirs(key))
                return;
            haveAny = true;
            // So it counts as theirs the next time, too.
            if (const std::optional<QString> before = Find(m_File, key))
                m_NextFile[key] = *before;
            else
                m_NextFile.erase(key);
        };
        std::ranges::for_each(attributes, take);
        for (const auto& [name, others] : theirs)
            if (name == element)
                std::ranges::for_each(others, take);
        attributes = std::move(merged);
    }
    if (!haveAny)
        return own;

    QBuffer bytes;
    bytes.open(QIODevice::WriteOnly);
    XmlOutput xml(&bytes);
    // Read() keeps no depth, so each element after the first is written as a direct child of the
    // first, which stays open until Finish().
    for (size_t i = 0; i < elements.size(); ++i) {
        xml.Start(elements[i].first);
        for (const QXmlStreamAttribute& attribute : elements[i].second)
            xml.Attribute(attribute.name().toString(), attribute.value().toString());
        if (i > 0) // the first holds all others
            xml.End();
    }
    xml.Finish();
    return bytes.data();
}

void SharedSettings::Accept()
{
    m_Own = std::move(m_NextOwn);
    m_File = std::move(m_NextFile);
}
