/*
 * Turns a stream of MS-NRBF records into the flat tables of an NrbfGraph, then answers questions
 * about them through NrbfGraph::Value. The graph's constructor runs one NrbfReader over the bytes:
 * Read takes record after record, ReadValue branches by type, and objects and arrays call back
 * into it for what lies within them. Values become slots that hold a number or an index into a
 * table. References stay ids while reading, since their targets may come later; making a Value
 * looks them up, which needs the id table that Read sorts at its end.
 */
#include "engine/NrbfReader.h"

#include "engine/Log.h"
#include "engine/NrbfFormat.h"

#include <QtEndian>

#include <algorithm>
#include <deque>
#include <unordered_set>

using Nrbf::Kind;
using Nrbf::Primitive;
using Nrbf::Record;

/// Reads the records of one stream into a graph. Every count is followed by reading as many things, so it never asks
/// for more memory than a small multiple of what is there.
class NrbfReader
{
public:
    NrbfReader(NrbfGraph& graph, const QByteArray& bytes, const std::vector<NrbfClass>& known)
        : m_Graph(graph), m_Known(known), m_Next(bytes.constData()), m_End(m_Next + bytes.size())
    {
    }

    void Read()
    {
        if (ReadNumber<Record>() != Record::HEADER)
            throw NrbfError("no header");
        m_Graph.m_RootId = ReadNumber<int>();
        ReadBytes(12); // header id and version
        for (Record record = ReadRecordType(); record != Record::END; record = ReadRecordType())
            ReadValue(record, 0);
        // Lookups by id are binary searches and need this order. The sort is stable, so of several
        // entries with one id, the first registered is the one found.
        std::ranges::stable_sort(m_Graph.m_ById, {}, &std::pair<int, Slot>::first);
    }

private:
    using Slot = NrbfGraph::Slot;

    /// Inline objects lie within one another; no real graph goes deep.
    static constexpr int DEEPEST = 64;
    /// Runs of empty elements take no room in the stream: lists with spare capacity have some, never this many.
    static constexpr int MOST_EMPTY_ELEMENTS = 100'000;

    struct Member
    {
        int place; ///< among the members that are kept, -1 for one that no one wants
        Kind kind;
        Primitive primitive;
    };
    struct ClassRecord
    {
        const NrbfGraph::Layout* layout;
        std::vector<Member> members; ///< all of them, as they come
    };

    // Nothing else moves m_Next. The count is compared with what is left instead of being added to
    // the pointer first, so a huge count cannot overflow it.
    const char* ReadBytes(qsizetype count)
    {
        if (count < 0 || count > m_End - m_Next)
            throw NrbfError("the stream ends early");
        return std::exchange(m_Next, m_Next + count);
    }

    template <class T>
    T ReadNumber()
    {
        return qFromLittleEndian<T>(ReadBytes(sizeof(T)));
    }

    // The length comes in groups of seven bits, lowest first, with the top bit set while more
    // follow: 0xC8 0x01 is 72 + (1 << 7) = 200. The result points into the input bytes, so what is
    // kept has to be copied.
    std::string_view ReadText()
    {
        qint64 length = 0;
        for (int shift = 0;; shift += 7) {
            const auto part = ReadNumber<quint8>();
            length |= qint64(part & 0x7f) << shift;
            if (part < 0x80)
                break;
            if (shift == 28)
                throw NrbfError("broken text length");
        }
        return {ReadBytes(length), size_t(length)};
    }

    static Slot Integer(long long value) { return {Slot::INTEGER, {value}}; }
    static Slot Real(double value)
    {
        Slot slot{Slot::REAL, {}};
        slot.real = value;
        return slot;
    }
    template <class T>
    static Slot Index(Slot::Type type, const std::vector<T>& last)
    {
        return {type, {static_cast<long long>(last.size()) - 1}};
    }

    // The integers that are kept share one slot type, whatever their width in the stream. Types
    // that become OTHER still have their bytes consumed, or what follows would be read from the
    // wrong place.
    Slot ReadPrimitive(Primitive type)
    {
        switch (type) {
        case Primitive::BOOLEAN:
        case Primitive::BYTE:
            return Integer(ReadNumber<quint8>());
        case Primitive::SBYTE:
            return Integer(ReadNumber<qint8>());
        case Primitive::INT16:
            return Integer(ReadNumber<qint16>());
        case Primitive::UINT16:
            return Integer(ReadNumber<quint16>());
        case Primitive::INT32:
            return Integer(ReadNumber<qint32>());
        case Primitive::UINT32:
            return Integer(ReadNumber<quint32>());
        case Primitive::INT64:
            return Integer(ReadNumber<qint64>());
        case Primitive::SINGLE:
            return Real(ReadNumber<float>());
        case Primitive::DOUBLE:
            return Real(ReadNumber<double>());
        case Primitive::UINT64:
        case Primitive::TIME_SPAN:
        case Primitive::DATE_TIME:
            ReadBytes(8);
            return {Slot::OTHER, {}};
        case Primitive::CHAR: { // one character in UTF-8
            const auto first = ReadNumber<quint8>();
            // The first byte tells how many follow: 0xE2 is below 0xF0 but not below 0xE0, so two
            // more are skipped.
            ReadBytes(first < 0xc0 ? 0 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3);
            return {Slot::OTHER, {}};
        }
        case Primitive::DECIMAL:
            ReadText();
            return {Slot::OTHER, {}};
        case Primitive::STRING:
            return KeepText(ReadText());
        }
        throw NrbfError("unknown primitive");
    }

    Slot KeepText(std::string_view text)
    {
        m_Graph.m_Texts.push_back(QString::fromUtf8(text.data(), text.size()));
        return Index(Slot::TEXT, m_Graph.m_Texts);
    }

    /// The next record that is not a library.
    Record ReadRecordType()
    {
        for (;;) {
            const auto record = ReadNumber<Record>();
            if (record != Record::LIBRARY)
                return record;
            const int id = ReadNumber<int>();
            if (!ReadText().empty())
                m_Libraries.insert(id);
        }
    }

    // Expects the record's type to have been read already, since ReadArray has to see it first to
    // recognise runs of empty elements. The depth grows by one with each object or array entered,
    // which keeps the recursion bounded.
    Slot ReadValue(Record record, int depth)
    {
        if (depth > DEEPEST)
            throw NrbfError("nested too deep");
        switch (record) {
        case Record::CLASS_WITH_ID: {
            const int id = ReadNumber<int>();
            // The second id is that of an earlier object whose record spelled out the class;
            // objects in this short form are not entered in m_ClassById.
            const auto found = m_ClassById.find(ReadNumber<int>());
            if (found == m_ClassById.end())
                throw NrbfError("an object refers to an unknown class record");
            return ReadObject(id, *found->second, depth);
        }
        case Record::SYSTEM_CLASS_WITH_MEMBERS:
        case Record::CLASS_WITH_MEMBERS:
        case Record::SYSTEM_CLASS_WITH_MEMBERS_AND_TYPES:
        case Record::CLASS_WITH_MEMBERS_AND_TYPES: {
            const int id = ReadNumber<int>();
            const ClassRecord& classRecord = ReadClass(record);
            // Entered before the object's members are read, so that an object of the same class
            // inside it can already refer back.
            m_ClassById[id] = &classRecord;
            return ReadObject(id, classRecord, depth);
        }
        case Record::STRING: {
            const int id = ReadNumber<int>();
            return Register(id, KeepText(ReadText()));
        }
        case Record::TYPED_PRIMITIVE:
            return ReadPrimitive(ReadNumber<Primitive>());
        case Record::REFERENCE:
            return {Slot::REFERENCE, {ReadNumber<int>()}};
        case Record::NOTHING:
            return {Slot::NOTHING, {}};
        case Record::ARRAY: {
            const int id = ReadNumber<int>();
            const auto shape = ReadNumber<quint8>(); // 0 and 1 start at 0, 3 and 4 elsewhere; 2 and 5 are tables
            // The number of dimensions is read within the condition, after the shape has passed;
            // the length has to come next.
            if (shape > 4 || shape == 2 || ReadNumber<int>() != 1)
                throw NrbfError("an array of several dimensions");
            const int length = ReadNumber<int>();
            if (shape >= 3)
                ReadNumber<int>();
            const Member element = ReadKindDetails(ReadNumber<Kind>());
            return ReadArray(id, length, element, depth);
        }
        case Record::ARRAY_OF_PRIMITIVES: {
            const int id = ReadNumber<int>();
            const int length = ReadNumber<int>();
            return ReadArray(id, length, {0, Kind::PRIMITIVE, ReadNumber<Primitive>()}, depth);
        }
        case Record::ARRAY_OF_OBJECTS:
        case Record::ARRAY_OF_STRINGS: {
            const int id = ReadNumber<int>();
            const int length = ReadNumber<int>();
            return ReadArray(id, length, {0, Kind::OBJECT, {}}, depth);
        }
        default:
            throw NrbfError("unexpected record");
        }
    }

    Member ReadKindDetails(Kind kind)
    {
        Member member{0, kind, {}};
        if (kind > Kind::PRIMITIVE_ARRAY)
            throw NrbfError("unknown kind of member");
        if (kind == Kind::PRIMITIVE || kind == Kind::PRIMITIVE_ARRAY)
            member.primitive = ReadNumber<Primitive>();
        if (kind == Kind::CLASS || kind == Kind::SYSTEM_CLASS)
            ReadText(); // what is there says itself which class it is
        if (kind == Kind::CLASS)
            ReadNumber<int>();
        return member;
    }

    /// "List`1[[Stroke, Library, Version=1.0.0.0]]" becomes "List`1[[Stroke]]": the library plays no part.
    static std::string WithoutLibraries(std::string_view name)
    {
        std::string bare;
        const size_t lastBracket = name.rfind(']');
        for (size_t i = 0; i < name.size(); ++i) {
            // A comma right before a bracket separates two arguments and stays: "[[A, L],[B, L]]"
            // becomes "[[A],[B]]".
            const bool betweenArguments = i + 1 < name.size() && name[i + 1] == '[';
            // Skips to the bracket that closes the argument, which is then copied below. Because
            // lastBracket lies further on, find cannot fail here.
            if (name[i] == ',' && !betweenArguments && lastBracket != name.npos && lastBracket > i)
                i = name.find(']', i);
            bare += name[i];
        }
        return bare;
    }

    const NrbfClass& FindClass(std::string_view fullName) const
    {
        const std::string name = WithoutLibraries(fullName);
        const auto found = std::ranges::find(m_Known, name, &NrbfClass::Name);
        if (found != m_Known.end())
            return *found;
        // The name comes from the stream, so the log gets at most 200 bytes of it, with a question
        // mark for each character that cannot be printed.
        QString shown = QString::fromUtf8(name.data(), std::min<size_t>(name.size(), 200));
        std::ranges::replace_if(
            shown, [](QChar c) { return !c.isPrint(); }, u'?');
        Log::Warning(QStringLiteral("Exc: no class is known by the name \"%1\"").arg(shown));
        throw NrbfError("unknown class");
    }

    // The stream gives the class name, the number of members, their names, then all kinds, then
    // all details, and last the library id; the steps here have to keep that order. Names in the
    // layout come from m_Known, not from the stream, whose bytes the graph does not hold on to.
    const ClassRecord& ReadClass(Record record)
    {
        const NrbfClass& known = FindClass(ReadText());
        NrbfGraph::Layout& layout = m_Graph.m_Layouts.emplace_back(NrbfGraph::Layout{known.Name, {}});
        ClassRecord& classRecord = m_Classes.emplace_back(ClassRecord{&layout, {}});
        const int count = ReadNumber<int>();
        for (int i = 0; i < count; ++i) {
            const std::string_view name = ReadText();
            const auto wanted = std::ranges::find(known.Members, name);
            int place = -1;
            // Places count only wanted members, in stream order: if a, b and c come and b is not
            // wanted, they get 0, -1 and 1. A name that comes again also gets -1, so each place
            // has one source.
            if (wanted != known.Members.end() && std::ranges::find(layout.members, name) == layout.members.end()) {
                place = int(layout.members.size());
                layout.members.push_back(*wanted);
            }
            classRecord.members.push_back({place, Kind::OBJECT, {}});
        }
        if (record == Record::SYSTEM_CLASS_WITH_MEMBERS_AND_TYPES || record == Record::CLASS_WITH_MEMBERS_AND_TYPES) {
            for (Member& member : classRecord.members)
                member.kind = ReadNumber<Kind>();
            for (Member& member : classRecord.members)
                member.primitive = ReadKindDetails(member.kind).primitive;
        }
        // System classes carry no library id, so the number may be read only after the record type
        // has been checked.
        if ((record == Record::CLASS_WITH_MEMBERS || record == Record::CLASS_WITH_MEMBERS_AND_TYPES) &&
            !m_Libraries.contains(ReadNumber<int>()))
            throw NrbfError("a class of an unknown library");
        return classRecord;
    }

    Slot Register(int id, Slot slot)
    {
        m_Graph.m_ById.emplace_back(id, slot);
        return slot;
    }

    Slot ReadObject(int id, const ClassRecord& classRecord, int depth)
    {
        // The wanted members get one unbroken run of slots before the first is read. With 10 slots
        // in use and 3 wanted, they take 10 to 12, and an object nested inside starts at 13.
        const size_t first = m_Graph.m_Members.size();
        m_Graph.m_Members.resize(first + classRecord.layout->members.size());
        m_Graph.m_Objects.push_back({classRecord.layout, first});
        // The index has to be taken now: objects within this one are pushed behind it and would
        // change what is last.
        const Slot object = Register(id, Index(Slot::OBJECT, m_Graph.m_Objects));
        for (const Member& member : classRecord.members) {
            const Slot value = ReadDeclared(member, depth);
            if (member.place >= 0)
                m_Graph.m_Members[first + member.place] = value;
        }
        return object;
    }

    Slot ReadDeclared(const Member& member, int depth)
    {
        return member.kind == Kind::PRIMITIVE ? ReadPrimitive(member.primitive)
                                              : ReadValue(ReadRecordType(), depth + 1);
    }

    // The list grows as elements arrive and is not sized from the length, which is only a claim
    // until then. A length of 0 or less gives an empty array.
    Slot ReadArray(int id, int length, const Member& element, int depth)
    {
        std::vector<Slot> elements;
        while (int(elements.size()) < length) {
            if (element.kind == Kind::PRIMITIVE) {
                elements.push_back(ReadPrimitive(element.primitive));
                continue;
            }
            const Record record = ReadRecordType();
            if (record != Record::NOTHING_MULTIPLE && record != Record::NOTHING_MULTIPLE_256) {
                elements.push_back(ReadValue(record, depth + 1));
                continue;
            }
            const int count = record == Record::NOTHING_MULTIPLE ? ReadNumber<int>() : ReadNumber<quint8>();
            m_EmptyElements += std::max(0, count);
            // With 7 of 10 elements read, a run of 4 is refused. m_EmptyElements adds up over the
            // whole stream, so the limit holds for all arrays together.
            if (count < 1 || count > length - int(elements.size()) || m_EmptyElements > MOST_EMPTY_ELEMENTS)
                throw NrbfError("too many empty elements");
            elements.resize(elements.size() + count, {Slot::NOTHING, {}});
        }
        // Stored only now, because arrays inside this one were pushed in the meantime and Index
        // takes the last.
        m_Graph.m_Arrays.push_back(std::move(elements));
        return Register(id, Index(Slot::ARRAY, m_Graph.m_Arrays));
    }

    NrbfGraph& m_Graph;
    const std::vector<NrbfClass>& m_Known;
    const char* m_Next;
    const char* m_End;
    std::deque<ClassRecord> m_Classes; // each stays in place while others come
    std::unordered_map<int, const ClassRecord*> m_ClassById;
    std::unordered_set<int> m_Libraries;
    qint64 m_EmptyElements = 0;
};

NrbfGraph::NrbfGraph(const QByteArray& bytes, const std::vector<NrbfClass>& known)
{
    NrbfReader(*this, bytes, known).Read();
}

// Whether the root exists is found out here, not while reading: making the Value throws if its id
// was never registered.
NrbfGraph::Value NrbfGraph::Root() const
{
    return {*this, {Slot::REFERENCE, {m_RootId}}};
}

// One lookup is enough, since only objects, arrays and texts are registered, never another
// reference.
NrbfGraph::Value::Value(const NrbfGraph& graph, Slot slot) : m_Graph(&graph), m_Slot(slot)
{
    if (slot.type != Slot::REFERENCE)
        return;
    const auto target = std::ranges::lower_bound(graph.m_ById, int(slot.integer), {}, &std::pair<int, Slot>::first);
    if (target == graph.m_ById.end() || target->first != int(slot.integer))
        throw NrbfError("a reference to nothing");
    m_Slot = target->second;
}

bool NrbfGraph::Value::Is(std::string_view className) const
{
    return m_Slot.type == Slot::OBJECT && m_Graph->m_Objects[m_Slot.integer].layout->className == className;
}

int NrbfGraph::Value::ToInt() const
{
    if (!IsInt())
        throw NrbfError("not a 32-bit integer");
    return int(m_Slot.integer);
}

// Takes integers too, and narrows doubles. Beyond 24 bits digits are lost: 16777217 becomes
// 16777216.
float NrbfGraph::Value::ToFloat() const
{
    if (m_Slot.type == Slot::INTEGER)
        return float(m_Slot.integer);
    if (m_Slot.type != Slot::REAL)
        throw NrbfError("not a number");
    return float(m_Slot.real);
}

QString NrbfGraph::Value::ToText() const
{
    if (!IsText())
        throw NrbfError("not a text");
    return m_Graph->m_Texts[m_Slot.integer];
}

// A member that the class record did not have, or that NrbfClass does not list, comes back as
// missing instead of throwing. Its position in the layout is also its offset from firstMember.
NrbfGraph::Value NrbfGraph::Value::operator[](std::string_view member) const
{
    if (m_Slot.type != Slot::OBJECT)
        throw NrbfError("not an object");
    const Object& object = m_Graph->m_Objects[m_Slot.integer];
    const std::vector<std::string_view>& members = object.layout->members;
    const auto found = std::ranges::find(members, member);
    if (found == members.end())
        return {*m_Graph, {}};
    return {*m_Graph, m_Graph->m_Members[object.firstMember + (found - members.begin())]};
}

const std::vector<NrbfGraph::Slot>& NrbfGraph::Value::Elements() const
{
    if (!IsArray())
        throw NrbfError("not an array");
    return m_Graph->m_Arrays[m_Slot.integer];
}

int NrbfGraph::Value::Count() const
{
    return int(Elements().size());
}

NrbfGraph::Value NrbfGraph::Value::At(int index) const
{
    return {*m_Graph, Elements().at(index)};
}
