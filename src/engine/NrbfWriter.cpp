/*
 * Appends the records of an object graph to one growing byte string, in the order in which they
 * are called for. The constructor writes the header and the library, BeginObject and BeginArray
 * announce how many values follow, and the value methods then add them, bare or as small records.
 * Nothing here counts the values, so the caller has to supply as many as announced before Finish
 * closes the stream.
 */
#include "engine/NrbfWriter.h"

#include <QtEndian>

#include <algorithm>

using Nrbf::Kind;
using Nrbf::Record;

namespace {
// The root has 1 and the library 2, so NewId starts at 3.
constexpr int LIBRARY_ID = Nrbf::ROOT_ID + 1;
}

QString NrbfWriter::Library()
{
    return QStringLiteral("Veldrin, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null");
}

NrbfWriter::NrbfWriter() : m_NextId(LIBRARY_ID + 1)
{
    Number(Record::HEADER);
    for (const int number : {Nrbf::ROOT_ID, -1, 1, 0}) // root, header, version
        Number(number);
    Number(Record::LIBRARY);
    Number(LIBRARY_ID);
    Name(Library());
}

// The argument's type decides how many bytes go out: quint8(0) writes one, a plain 1 writes four.
template <class T>
void NrbfWriter::Number(T value)
{
    const T stored = qToLittleEndian(value);
    m_Bytes.append(reinterpret_cast<const char*>(&stored), sizeof(T));
}

// The length counts UTF-8 bytes and goes out seven bits at a time: 300 becomes 0xAC 0x02.
void NrbfWriter::Name(const QString& text)
{
    const QByteArray bytes = text.toUtf8();
    quint32 length = bytes.size();
    for (; length >= 0x80; length >>= 7)
        Number(quint8(length | 0x80));
    Number(quint8(length));
    m_Bytes.append(bytes.data(), size_t(bytes.size()));
}

void NrbfWriter::Details(const Type& type)
{
    if (type.kind == Kind::PRIMITIVE)
        Number(type.primitive);
    if (type.kind == Kind::CLASS || type.kind == Kind::SYSTEM_CLASS)
        Name(type.className);
    if (type.kind == Kind::CLASS)
        Number(LIBRARY_ID);
}

void NrbfWriter::BeginObject(int id, const Type& type, const std::vector<Member>& members)
{
    // Only the first layout of a type is kept. An object of that type with other members is
    // written out in full and not remembered.
    const auto first = std::ranges::find(m_Layouts, type, &Layout::type);
    if (first == m_Layouts.end()) {
        m_Layouts.push_back({type, members, id});
    } else if (first->members == members) {
        Number(Record::CLASS_WITH_ID);
        Number(id);
        Number(first->id);
        return;
    }
    Number(type.kind == Kind::CLASS ? Record::CLASS_WITH_MEMBERS_AND_TYPES
                                    : Record::SYSTEM_CLASS_WITH_MEMBERS_AND_TYPES);
    Number(id);
    Name(type.className);
    Number(int(members.size()));
    for (const Member& member : members)
        Name(member.name);
    for (const Member& member : members)
        Number(member.type.kind);
    for (const Member& member : members)
        Details(member.type);
    if (type.kind == Kind::CLASS)
        Number(LIBRARY_ID);
}

void NrbfWriter::BeginArray(int id, const Type& element, int length)
{
    Number(Record::ARRAY);
    Number(id);
    Number(quint8(0)); // starts at 0
    Number(1);         // dimension
    Number(length);
    Number(element.kind);
    Details(element);
}

void NrbfWriter::Int(int value)
{
    Number(value);
}

void NrbfWriter::Float(float value)
{
    Number(value);
}

void NrbfWriter::Byte(quint8 value)
{
    Number(value);
}

int NrbfWriter::Text(const QString& text)
{
    const int id = NewId();
    Number(Record::STRING);
    Number(id);
    Name(text);
    return id;
}

void NrbfWriter::Reference(int id)
{
    Number(Record::REFERENCE);
    Number(id);
}

// A count of 255 still fits the one-byte form, 256 takes four bytes, and 0 or less writes nothing.
void NrbfWriter::Nothing(int count)
{
    if (count == 1) {
        Number(Record::NOTHING);
    } else if (count > 1 && count < 256) {
        Number(Record::NOTHING_MULTIPLE_256);
        Number(quint8(count));
    } else if (count > 1) {
        Number(Record::NOTHING_MULTIPLE);
        Number(count);
    }
}

QByteArray NrbfWriter::Finish()
{
    Number(Record::END);
    return QByteArray(m_Bytes.data(), qsizetype(m_Bytes.size()));
}
