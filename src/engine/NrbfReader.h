#pragma once

#include <QByteArray>
#include <QString>

#include <deque>
#include <stdexcept>
#include <string_view>
#include <utility>
#include <vector>

/// The bytes are no graph, or not the graph that was expected.
class NrbfError : public std::runtime_error
{
    using runtime_error::runtime_error;
};

/// A class that its reader knows, with the members that it wants; any others are passed over. Names come without the
/// library in generic arguments: "List`1[[Stroke]]". Both point to constant text.
struct NrbfClass
{
    std::string_view Name;
    std::vector<std::string_view> Members;
};

/// An object graph read from MS-NRBF bytes, which may come from anyone: nothing in them is trusted before it is there,
/// and a class that is not known ends the reading. Everything that does not fit throws an NrbfError.
class NrbfGraph
{
public:
    class Value;

    NrbfGraph(const QByteArray& bytes, const std::vector<NrbfClass>& known);

    Value Root() const;

private:
    friend class NrbfReader;

    /// Small, since there is one for each coordinate of each point.
    struct Slot
    {
        enum Type : unsigned char
        {
            MISSING,
            NOTHING,
            INTEGER,
            REAL,
            TEXT,
            OBJECT,
            ARRAY,
            REFERENCE,
            OTHER ///< something that no one reads
        };
        Type type = MISSING;
        union {
            long long integer = 0; ///< also an index or an id
            double real;
        };
    };
    /// One shape of a class: streams may hold several, with other members.
    struct Layout
    {
        std::string_view className;
        std::vector<std::string_view> members; ///< those that are wanted
    };
    struct Object
    {
        const Layout* layout;
        size_t firstMember; ///< in m_Members
    };

    std::deque<Layout> m_Layouts; // each stays in place while others come
    std::vector<Object> m_Objects;
    std::vector<Slot> m_Members;
    std::vector<std::vector<Slot>> m_Arrays;
    std::vector<QString> m_Texts;
    std::vector<std::pair<int, Slot>> m_ById; ///< in order
    int m_RootId = 0;
};

/// One value of a graph, with references followed. Valid as long as the graph.
class NrbfGraph::Value
{
public:
    bool IsMissing() const { return m_Slot.type == Slot::MISSING; } ///< the record has no such member
    bool IsNull() const { return m_Slot.type == Slot::NOTHING; }
    bool IsInt() const { return m_Slot.type == Slot::INTEGER && m_Slot.integer == int(m_Slot.integer); }
    bool IsText() const { return m_Slot.type == Slot::TEXT; }
    bool IsArray() const { return m_Slot.type == Slot::ARRAY; }
    bool Is(std::string_view className) const;

    int ToInt() const;
    float ToFloat() const;
    QString ToText() const;

    /// Of an object.
    Value operator[](std::string_view member) const;

    /// Of an array.
    int Count() const;
    Value At(int index) const;

private:
    friend class NrbfGraph;
    Value(const NrbfGraph& graph, Slot slot);
    const std::vector<Slot>& Elements() const;

    const NrbfGraph* m_Graph;
    Slot m_Slot;
};
