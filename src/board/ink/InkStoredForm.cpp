/*
 * Stores an ink as a compressed object graph and reads it back. InkWriter puts a reference with a
 * fresh id wherever a part belongs and writes the part itself later under that id. InkReader walks
 * the parsed graph, checks class names and charges every list against a budget of bytes; what does
 * not fit ends in an NrbfError, which Load turns into null. Save keeps its last result together
 * with copies of the strokes it was made from, and compares those to decide whether to write
 * again.
 */
#include "board/ink/Ink.h"
#include "board/ink/InkDefines.h"
#include "engine/Guid.h"
#include "engine/Lzf.h"
#include "engine/NrbfReader.h"
#include "engine/NrbfWriter.h"

#include <algorithm>
#include <map>
#include <ranges>

// Ink in files: an object graph under the class names below, compressed. Names and members are what older files hold.

namespace {

#define VDINK "PelmoraApp.Pelmora.VDInk."
// ClassType and ArrayType take these constants as template arguments by reference, so each name
// gets a static type of its own, built on first use.
constexpr std::string_view INK = VDINK "Ink";
constexpr std::string_view STROKE_LIST = VDINK "VDList`1[[" VDINK "Stroke]]";
constexpr std::string_view STROKE = VDINK "Stroke";
constexpr std::string_view POINT = VDINK "Point";
constexpr std::string_view ATTRIBUTES = VDINK "DrawingAttributes";
constexpr std::string_view COLOR = VDINK "Color";
constexpr std::string_view PROPERTIES = VDINK "ExtendedProperties";
constexpr std::string_view DICTIONARY = VDINK "VDDictionary";
constexpr std::string_view PROPERTY = VDINK "ExtendedProperty";
#undef VDINK

// Small files can unpack to much, and refer to one part from many places: what was written as ink does neither, however
// large it is. Its records differ in their ids, so they never pack better than this, ...
constexpr qsizetype SMALL = 1 << 20; ///< bytes that any file may unpack to
constexpr qsizetype BEST_PACKING = 16;
// ... and each part takes at least so many bytes.
constexpr qsizetype BYTES_OF_STROKE = 40;
constexpr qsizetype BYTES_OF_POINT = 5;
constexpr qsizetype BYTES_OF_PROPERTY = 5;

/// Notes the stroke's Id, and replaces a width of the older unit by the medium one.
void BringToCurrentForm(Stroke& stroke)
{
    // An Id noted earlier stays, even if the stroke has been given another since.
    if (!stroke.ExtendedProperties.DoesPropertyExist(InkDefines::ARROW_OLD_STROKEID))
        stroke.ExtendedProperties.Add(InkDefines::ARROW_OLD_STROKEID, stroke.Id);
    // The negated comparison is also true for a width that is not a number, so such a width is
    // replaced too.
    if (stroke.DrawingAttributes && !(stroke.DrawingAttributes->Width >= 10.0f))
        stroke.DrawingAttributes->Width = 4.0f / Stroke::InkWidthScale;
}

// ---- Writing

using Type = NrbfWriter::Type;

template <const std::string_view& NAME>
const Type& ClassType()
{
    static const Type type = Type::Class(QString::fromLatin1(NAME.data(), NAME.size()));
    return type;
}

template <const std::string_view& ELEMENT>
const Type& ArrayType()
{
    static const Type type = Type::Class(ClassType<ELEMENT>().className + QStringLiteral("[]"));
    return type;
}

/// Writes one ink. Parts are written after whoever refers to them.
class InkWriter
{
public:
    QByteArray Write(const Ink& ink)
    {
        // The list's class name contains the library of its element type, which comes from the
        // writer at run time; hence no ClassType here.
        const Type list =
            Type::Class(QStringLiteral("PelmoraApp.Pelmora.VDInk.VDList`1[[PelmoraApp.Pelmora.VDInk.Stroke, "
                                       "%1]]")
                            .arg(NrbfWriter::Library()));
        m_Writer.BeginObject(
            Nrbf::ROOT_ID, ClassType<INK>(),
            {{QStringLiteral("ExtendedProperties"), ClassType<PROPERTIES>()}, {QStringLiteral("Strokes"), list}});
        // References are values of the object just begun, so they have to follow in the order in
        // which its members were declared.
        const int properties = Refer();
        const int strokes = Refer();
        Write(properties, ink.ExtendedProperties);

        m_Writer.BeginObject(strokes, list, {{QStringLiteral("m_Array"), ArrayType<STROKE>()}});
        m_Writer.BeginArray(Refer(), ClassType<STROKE>(), int(ink.Strokes.size()));
        // The array holds references only. They must all be out before the first stroke is
        // written, and ids[i] then ties each stroke to its place in the array.
        std::vector<int> ids;
        for (size_t i = 0; i < ink.Strokes.size(); ++i)
            ids.push_back(Refer());
        for (size_t i = 0; i < ink.Strokes.size(); ++i)
            Write(ids[i], *ink.Strokes[i]);
        return m_Writer.Finish();
    }

private:
    /// A value that stands for a part, which is to be written under the id.
    int Refer()
    {
        const int id = m_Writer.NewId();
        m_Writer.Reference(id);
        return id;
    }

    void Write(int id, const Stroke& stroke)
    {
        // The member list varies with the stroke: empty point lists and absent attributes are not
        // declared at all. The values written after BeginObject must match this list in number,
        // order and type.
        std::vector<NrbfWriter::Member> members;
        if (!stroke.m_Points.empty())
            members.push_back({QStringLiteral("Points"), ArrayType<POINT>()});
        if (!stroke.m_BezierPoints.empty())
            members.push_back({QStringLiteral("Bezier"), ArrayType<POINT>()});
        members.push_back({QStringLiteral("Id"), Type::Int()});
        members.push_back({QStringLiteral("ExtendedProperties"), ClassType<PROPERTIES>()});
        if (stroke.DrawingAttributes)
            members.push_back({QStringLiteral("Attributes"), ClassType<ATTRIBUTES>()});

        m_Writer.BeginObject(id, ClassType<STROKE>(), members);
        // 0 marks a part that was not declared. It never reaches the writer, since Write returns
        // at once for empty points and the attributes are tested again below.
        const int points = stroke.m_Points.empty() ? 0 : Refer();
        const int bezier = stroke.m_BezierPoints.empty() ? 0 : Refer();
        m_Writer.Int(stroke.Id);
        const int properties = Refer();
        const int attributes = stroke.DrawingAttributes ? Refer() : 0;

        Write(points, stroke.m_Points);
        Write(bezier, stroke.m_BezierPoints);
        Write(properties, stroke.ExtendedProperties);
        if (stroke.DrawingAttributes)
            Write(attributes, *stroke.DrawingAttributes);
    }

    void Write(int id, const std::vector<Point>& points)
    {
        if (points.empty())
            return;
        const Type& type = ClassType<POINT>();
        static const std::vector<NrbfWriter::Member> members{{QStringLiteral("X"), Type::Float()},
                                                             {QStringLiteral("Y"), Type::Float()}};
        m_Writer.BeginArray(id, type, int(points.size()));
        for (const Point& point : points) { // values: they stand in the array itself
            // Each point uses up an id although nothing refers to it. Its two floats follow at
            // once, in the order of the members.
            m_Writer.BeginObject(m_Writer.NewId(), type, members);
            m_Writer.Float(point.X);
            m_Writer.Float(point.Y);
        }
    }

    void Write(int id, const ExtendedProperties& properties)
    {
        // An object without members stands for an empty set; ReadProperties finds no dictionary in
        // it and leaves the set empty.
        if (properties.Count() == 0) {
            m_Writer.BeginObject(id, ClassType<PROPERTIES>(), {});
            return;
        }
        m_Writer.BeginObject(id, ClassType<PROPERTIES>(), {{QStringLiteral("Properties"), ClassType<DICTIONARY>()}});
        // Refer runs while the arguments are evaluated, before BeginObject itself. So the
        // reference lands behind the header of the object before, as its only value, and the same
        // id then opens the new object. The next line repeats this for the array.
        m_Writer.BeginObject(Refer(), ClassType<DICTIONARY>(), {{QStringLiteral("m_Array2"), ArrayType<PROPERTY>()}});
        m_Writer.BeginArray(Refer(), ClassType<PROPERTY>(), properties.Count());
        std::vector<int> ids;
        for (int i = 0; i < properties.Count(); ++i)
            ids.push_back(Refer());
        auto next = ids.begin();
        for (const ExtendedProperty& property : properties) {
            m_Writer.BeginObject(*next++, ClassType<PROPERTY>(),
                                 {{QStringLiteral("Id"), Type::Text()}, {QStringLiteral("Data"), Type::Int()}});
            m_Writer.Text(Guid::ToText(property.Id));
            m_Writer.Int(property.Data);
        }
    }

    void Write(int id, const DrawingAttributes& attributes)
    {
        std::vector<NrbfWriter::Member> members{{QStringLiteral("W"), Type::Float()},
                                                {QStringLiteral("H"), Type::Float()},
                                                {QStringLiteral("T"), Type::Byte()}};
        // The three parts of a colour are declared together or not at all, and the condition must
        // stay the same as the one around their values below.
        if (attributes.m_Color)
            for (const auto& name : {QStringLiteral("R"), QStringLiteral("G"), QStringLiteral("B")})
                members.push_back({name, Type::Float()});
        m_Writer.BeginObject(id, ClassType<ATTRIBUTES>(), members);
        m_Writer.Float(attributes.Width);
        m_Writer.Float(attributes.Height);
        m_Writer.Byte(attributes.Transparency);
        if (attributes.m_Color) {
            m_Writer.Float(attributes.m_Color->r);
            m_Writer.Float(attributes.m_Color->g);
            m_Writer.Float(attributes.m_Color->b);
        }
    }

    NrbfWriter m_Writer;
};

// ---- Reading

using Value = NrbfGraph::Value;

// Load hands this to the graph parser. Names must agree with those that InkReader asks for. The
// colour class and the Color member are listed for reading only, as InkWriter stores R, G and B
// directly.
const std::vector<NrbfClass>& KnownClasses()
{
    static const std::vector<NrbfClass> s_Classes{
        {INK, {"ExtendedProperties", "Strokes"}},
        {STROKE_LIST, {"m_Array"}},
        {STROKE, {"Points", "Bezier", "Id", "ExtendedProperties", "Attributes"}},
        {POINT, {"X", "Y"}},
        {ATTRIBUTES, {"Color", "W", "H", "T", "R", "G", "B"}},
        {COLOR, {"r", "g", "b"}},
        {PROPERTIES, {"Properties"}},
        {DICTIONARY, {"m_Array2"}},
        {PROPERTY, {"Id", "Data"}},
    };
    return s_Classes;
}

/// Makes one ink from a graph that may come from anyone.
class InkReader
{
public:
    // The budget starts with the unpacked size of the file.
    explicit InkReader(qsizetype bytes) : m_BytesLeft(bytes) {}

    std::shared_ptr<Ink> Read(const NrbfGraph& graph)
    {
        const Value root = Expect(graph.Root(), INK);
        const Value list = Expect(root["Strokes"], STROKE_LIST);
        const Value strokes = list["m_Array"];
        auto ink = std::make_shared<Ink>();
        // Properties of another class are passed over here, whereas those of a stroke go through
        // Expect and fail the whole ink.
        if (const Value properties = root["ExtendedProperties"]; properties.Is(PROPERTIES))
            ReadProperties(properties, ink->ExtendedProperties);
        if (strokes.IsMissing())
            return ink;
        // Charged before the loop, so an excessive count fails before any stroke is made. 1,000
        // unpacked bytes pay for 25 strokes at most, and for fewer once points and properties draw
        // on the same budget.
        Count(strokes.Count(), BYTES_OF_STROKE);
        for (int i = 0; i < strokes.Count(); ++i) {
            ink->Strokes.push_back(ReadStroke(Expect(strokes.At(i), STROKE)));
            // Strokes go straight into the list here, past AddStroke and its search through all
            // earlier ones, so MAX_ID has to be kept up by hand. CreateStroke counts on from it.
            ink->MAX_ID = std::max(ink->MAX_ID, ink->Strokes.back()->Id);
        }
        return ink;
    }

private:
    static Value Expect(Value value, std::string_view className)
    {
        if (!value.Is(className))
            throw NrbfError("an object of another class");
        return value;
    }

    void Count(int parts, qsizetype bytesOfEach)
    {
        // The count is widened to qsizetype by the multiplication. Nothing is ever paid back, so a
        // part that many places refer to is charged at each of them.
        m_BytesLeft -= parts * bytesOfEach;
        if (m_BytesLeft < 0)
            throw NrbfError("more parts than were written");
    }

    std::shared_ptr<Stroke> ReadStroke(Value record)
    {
        auto stroke = std::make_shared<Stroke>();
        stroke->m_Points = ReadPoints(record["Points"]);
        stroke->m_BezierPoints = ReadPoints(record["Bezier"]);
        stroke->Id = record["Id"].ToInt();
        if (const Value properties = record["ExtendedProperties"]; !properties.IsMissing())
            ReadProperties(Expect(properties, PROPERTIES), stroke->ExtendedProperties);
        if (const Value attributes = record["Attributes"]; attributes.Is(ATTRIBUTES))
            stroke->DrawingAttributes = ReadAttributes(attributes);
        // Has to follow the reading of Id and properties: an older Id from the file is then kept,
        // and a stroke without one notes the Id just read.
        BringToCurrentForm(*stroke);
        return stroke;
    }

    /// Points that lie nowhere are left out: older files may hold some, made from dashes without length.
    std::vector<Point> ReadPoints(Value array)
    {
        std::vector<Point> points;
        if (array.IsMissing() || array.IsNull())
            return points;
        Count(array.Count(), BYTES_OF_POINT);
        points.reserve(array.Count());
        for (int i = 0; i < array.Count(); ++i) {
            const Value record = Expect(array.At(i), POINT);
            const Point point{record["X"].ToFloat(), record["Y"].ToFloat()};
            // Drops infinities as well as values that are not numbers; the rest of the stroke
            // stays in order.
            if (std::isfinite(point.X) && std::isfinite(point.Y))
                points.push_back(point);
        }
        return points;
    }

    void ReadProperties(Value record, ExtendedProperties& properties)
    {
        const Value dictionary = record["Properties"];
        if (dictionary.IsMissing())
            return;
        const Value array = Expect(dictionary, DICTIONARY)["m_Array2"];
        if (!array.IsArray())
            return;
        Count(array.Count(), BYTES_OF_PROPERTY);
        std::vector<ExtendedProperty> read;
        std::map<QUuid, size_t> places; // of keys that came already: there may be very many
        for (int i = 0; i < array.Count(); ++i) {
            const Value property = array.At(i);
            // Leaves the target as it was: what has been read so far is assigned only after the
            // whole array has proved good.
            if (!property.Is(PROPERTY))
                return;
            const Value id = property["Id"];
            const Value data = property["Data"];
            // Keys that are not text or cannot be parsed all become the null QUuid, so several of
            // them end up as one property.
            const QUuid key = id.IsText() ? Guid::FromText(id.ToText()).value_or(QUuid()) : QUuid();
            // The first coming of a key fixes its place and the last one its number: A=1, B=2, A=3
            // gives A=3, B=2. For a known key try_emplace returns the old place, and the resize
            // below changes nothing. This also keeps each key single, as the constructor of
            // ExtendedProperties asks.
            const size_t place = places.try_emplace(key, read.size()).first->second;
            read.resize(std::max(read.size(), place + 1));
            read[place] = {key, data.IsInt() ? data.ToInt() : 0};
        }
        properties = ExtendedProperties(std::move(read));
    }

    static DrawingAttributes ReadAttributes(Value record)
    {
        DrawingAttributes attributes;
        // Black is what remains if the file names no colour. A Color object replaces it, and R, G
        // and B replace both, but only when all three are present.
        attributes.m_Color = Color::Black();
        if (const Value color = record["Color"]; color.Is(COLOR))
            attributes.m_Color = Color{Part(color["r"]), Part(color["g"]), Part(color["b"])};
        if (!record["R"].IsMissing() && !record["G"].IsMissing() && !record["B"].IsMissing())
            attributes.m_Color = Color{record["R"].ToFloat(), record["G"].ToFloat(), record["B"].ToFloat()};
        attributes.Height = record["H"].ToFloat();
        attributes.Width = record["W"].ToFloat();
        // Keeps the low eight bits: 300 would become 44.
        attributes.Transparency = std::uint8_t(record["T"].ToInt());
        return attributes;
    }

    static float Part(Value value) { return value.IsMissing() ? 0.0f : value.ToFloat(); }

    qsizetype m_BytesLeft;
};

} // namespace

QByteArray Ink::Save()
{
    if (Strokes.empty())
        return {};
    // Has to come before the comparison, because it may change strokes; the copies kept from last
    // time were taken in the current form.
    for (const auto& stroke : Strokes)
        BringToCurrentForm(*stroke);
    // Looks through the pointers, so that strokes are compared by content. Returning a reference
    // avoids a copy of each stroke for every comparison.
    const auto strokes = std::views::transform(Strokes, [](const auto& stroke) -> const Stroke& { return *stroke; });
    if (!std::ranges::equal(strokes, m_SavedStrokes)) {
        m_SavedStrokes.assign(strokes.begin(), strokes.end());
        m_Saved = Lzf::Compress(InkWriter().Write(*this));
    }
    return m_Saved;
}

std::shared_ptr<Ink> Ink::Load(const QByteArray& data, PersistenceFormat format)
{
    if (format != PersistenceFormat::VeldrinInk)
        return nullptr;
    // The limit is 1 MiB for data of up to 64 KiB, and 16 times the packed size beyond that: 1 MiB
    // may unpack to 16 MiB.
    const std::optional<QByteArray> bytes = Lzf::Decompress(data, std::max(SMALL, data.size() * BEST_PACKING));
    if (!bytes)
        return nullptr;
    try {
        // One bad stroke is enough to lose the whole ink; no partly read ink is returned.
        return InkReader(bytes->size()).Read(NrbfGraph(*bytes, KnownClasses()));
    } catch (const NrbfError&) {
        return nullptr;
    }
}
