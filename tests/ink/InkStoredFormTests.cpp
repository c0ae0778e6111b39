#include "board/ink/Ink.h"
#include "board/ink/InkDefines.h"
#include "engine/Lzf.h"
#include "engine/NrbfWriter.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

using Type = NrbfWriter::Type;

const QString VDINK = QStringLiteral("PelmoraApp.Pelmora.VDInk.");

Type Own(const char* name)
{
    return Type::Class(VDINK + QLatin1String(name));
}

/// An ink of one stroke, whose record a test writes itself, as other programs may.
std::shared_ptr<Ink> LoadStroke(const std::vector<NrbfWriter::Member>& members,
                                const std::function<void(NrbfWriter&)>& writeRest)
{
    NrbfWriter writer;
    const Type list = Type::Class(VDINK + QStringLiteral("VDList`1[[") + VDINK +
                                  QStringLiteral("Stroke, Other, Version=7.1.0.0, Culture=neutral]]"));
    const int listId = writer.NewId();
    const int arrayId = writer.NewId();
    writer.BeginObject(Nrbf::ROOT_ID, Own("Ink"), {{QStringLiteral("Strokes"), list}});
    writer.Reference(listId);
    writer.BeginObject(listId, list, {{QStringLiteral("m_Array"), Own("Stroke[]")}});
    writer.Reference(arrayId);
    writer.BeginArray(arrayId, Own("Stroke"), 1);
    writer.BeginObject(writer.NewId(), Own("Stroke"), members);
    writeRest(writer);
    return Ink::Load(Lzf::Compress(writer.Finish()));
}

const NrbfWriter::Member ID{QStringLiteral("Id"), Type::Int()};

} // namespace

TEST(InkStoredForm, GivesBackWhatWasSaved)
{
    Ink ink;
    const auto line = ink.CreateStroke({{0.3f, 0.5f}, {0.4f, -0.5f}});
    line->DrawingAttributes = {Color{0.011f, 0.102f, 0.294f}, 3.0f, 80, 150.0f};
    line->ExtendedProperties.Add(InkDefines::STROKE_LOCKED, -5);
    line->ExtendedProperties.Add(InkDefines::ARROW_LINE_GUID, 2);
    line->m_BezierPoints = {{1.0f, 2.0f}};
    const auto old = ink.CreateStroke({});
    old->Id = 20;
    old->DrawingAttributes.emplace().Width = 4.0f;

    const QByteArray data = ink.Save();
    EXPECT_FLOAT_EQ(old->DrawingAttributes->Width, 90.909091f); // the older unit, replaced in memory too
    const auto loaded = Ink::Load(data);
    ASSERT_TRUE(loaded);
    ASSERT_EQ(loaded->Strokes.size(), 2u);
    EXPECT_EQ(loaded->MAX_ID, 20);
    old->DrawingAttributes->m_Color = Color::Black(); // none is stored as none, and read as black
    for (int i = 0; i < 2; ++i) {
        const Stroke& was = *ink.Strokes[i];
        const Stroke& is = *loaded->Strokes[i];
        EXPECT_EQ(is.Id, was.Id);
        EXPECT_EQ(is.m_Points, was.m_Points);
        EXPECT_EQ(is.m_BezierPoints, was.m_BezierPoints);
        EXPECT_EQ(is.DrawingAttributes, was.DrawingAttributes);
        EXPECT_EQ(is.ExtendedProperties, was.ExtendedProperties);
        EXPECT_EQ(is.ExtendedProperties[InkDefines::ARROW_OLD_STROKEID].Data, was.Id);
    }
}

TEST(InkStoredForm, SavesEachChange)
{
    Ink ink;
    const auto line = ink.CreateStroke({{0.3f, 0.5f}, {0.4f, -0.5f}});
    line->DrawingAttributes = DrawingAttributes{Color::Black(), 3.0f, 80, 150.0f};
    const std::function<void()> changes[] = {
        [&] { line->m_Points[1].Y += 0.001f; },
        [&] { line->DrawingAttributes->Transparency = 81; },
        [&] { line->ExtendedProperties.Add(InkDefines::STROKE_LOCKED, 1); },
        [&] {
            ink.CreateStroke({{0.1f, 0.2f}});
        },
        [&] { std::swap(ink.Strokes[0], ink.Strokes[1]); },
        [&] { ink.DeleteStroke(line); },
    };
    for (const auto& change : changes) {
        const QByteArray before = ink.Save();
        EXPECT_EQ(ink.Save(), before);
        change();
        EXPECT_NE(ink.Save(), before) << &change - changes;
        EXPECT_EQ(ink.Save(), ink.Clone()->Save()) << "which has never been saved";
    }
}

TEST(InkStoredForm, StaysWhatFilesHold)
{
    const QByteArray inFiles = QByteArray::fromBase64(
        "BQABAAAA/yAAQAdAAAEMAiAFEz5WZWxkcmluLCBWZXJzaW9uPTAuYAEfLCBDdWx0dXJlPW5ldXRyYWwsIFB1YmxpY0tleVRva2UGbj1u"
        "dWxsBUBMCxxQZWxtb3JhQXBwLqAKBi5WREluay4gA0BkFhJFeHRlbmRlZFByb3BlcnRpZXMHU3RyIEUDcwQEK6Ay4Ak94Ak1QEwBhAHg"
        "EDAJVkRMaXN0YDFbW+AQIoB2QO3gM/YBXV1AiUADAQkDIUQBCQQgBAAFQAngI8wgM2BCAAVAPeB91UHNCQdtX0FycmF5BCHhFkQAW+EB"
        "BAAFIMoAB0AEAABAQUADAQQf4BY9YTwABiAxAAVABOAXLUBbEAZQb2ludHMGQmV6aWVyAklk4gpWCApBdHRyaWJ1dEJZAwAEBCDgEIVg"
        "TIDC4BwkAAjhI9pA3AAq4BB6BkRyYXdpbmfgAapALkADAQkHIQ8BCQggBGAIAAkgCAEJCiAEAAdADmFWQCUBBB7gEFlg1EAjAQULIDDg"
        "GicHAVgBWQAACwtAMwMAAIA+IAQCPwEMIAVAPwMAAEA/IBQBvwdAkWB+YdngG1YADSAwgEIAgCBCAgBABUDL4SNBQGkACuQBLgEEJeAQ"
        "8wVWRERpY3QkuQJhcnlAxkADAQkOIHQABUAE4B03QG0ACKL3ADLkIZEAeYI/YHEADyBxAAdABGEkQBIBBCngELPkBtlgtwEJECA7AQkR"
        "IAQABUAJ4CU8Iw0HBERhdGEBAAhAegEGEiBGASQwgAABYS0gBwBmQAQKYy0wODAyLTAyMDMgEgMwMGIwIDAgsEB0QHMBBhMgDeAENgBi"
        "oDYCMDAxgDYGNDA1MDYwOUKQAAVCmuIi5UPnCwFXAUgBVAFSAUcBQiBrIAAiewALIAMgCQMAABZDIioBQFAiNGKIIAwBPws=");
    const auto ink = Ink::Load(inFiles);
    ASSERT_TRUE(ink);
    const Stroke& stroke = *ink->Strokes.at(0);
    EXPECT_EQ(stroke.Id, 7);
    EXPECT_EQ(stroke.m_Points, (std::vector<Point>{{0.25f, 0.5f}, {0.75f, -1.0f}}));
    EXPECT_EQ(stroke.m_BezierPoints, (std::vector<Point>{{1.0f, 2.0f}}));
    EXPECT_EQ(stroke.DrawingAttributes, (DrawingAttributes{Color{0.25f, 0.5f, 0.75f}, 3.0f, 80, 150.0f}));
    EXPECT_TRUE(stroke.IsLocked());
    EXPECT_EQ(Lzf::Decompress(ink->Save(), 1 << 20), Lzf::Decompress(inFiles, 1 << 20));
}

TEST(InkStoredForm, WhatCanBeWrittenCanBeRead)
{
    Ink many;
    for (int i = 0; i < 20'000; ++i)
        many.CreateStroke({});
    for (int i = 0; i < 1'001; ++i)
        many.Strokes[0]->ExtendedProperties.Add(QUuid(unsigned(i), 0, 0, 0, 0, 0, 0, 0, 0, 0, 0), i);
    Ink large; // packs as well as ink can
    large.CreateStroke(std::vector<Point>(200'000));
    for (Ink* ink : {&many, &large}) {
        const auto read = Ink::Load(ink->Save());
        ASSERT_TRUE(read);
        EXPECT_EQ(read->Strokes.size(), ink->Strokes.size());
        EXPECT_EQ(read->Strokes[0]->m_Points.size(), ink->Strokes[0]->m_Points.size());
        EXPECT_EQ(read->Strokes[0]->ExtendedProperties, ink->Strokes[0]->ExtendedProperties);
    }
}

TEST(InkStoredForm, NothingComesOfNothingAndOfOtherForms)
{
    Ink ink;
    EXPECT_TRUE(ink.Save().isEmpty());
    EXPECT_FALSE(Ink::Load({}));
    ink.CreateStroke({});
    EXPECT_FALSE(Ink::Load(ink.Save(), PersistenceFormat::Gif));
}

TEST(InkStoredForm, EveryCutStreamGivesNothing)
{
    Ink ink;
    ink.CreateStroke({{0.1f, 0.2f}, {0.3f, 0.4f}})->DrawingAttributes = DrawingAttributes{};
    const QByteArray data = ink.Save();
    const QByteArray graph = Lzf::Decompress(data, 1 << 20).value();
    for (int length = 0; length < data.size(); ++length)
        EXPECT_FALSE(Ink::Load(data.left(length))) << length;
    for (int length = 1; length < graph.size(); ++length)
        EXPECT_FALSE(Ink::Load(Lzf::Compress(graph.left(length)))) << length;
}

TEST(InkStoredForm, ReadsWhatOthersWrote)
{
    const auto ink = LoadStroke(
        {{QStringLiteral("Comment"), Type::Text()},
         ID,
         {QStringLiteral("Attributes"), Own("DrawingAttributes")},
         {QStringLiteral("ExtendedProperties"), Own("ExtendedProperties")},
         {QStringLiteral("Points"), Own("Point[]")}},
        [](NrbfWriter& writer) {
            writer.Text(QStringLiteral("a member that no one knows"));
            writer.Int(5);
            writer.Reference(-1);
            writer.Reference(-2);
            writer.Nothing();
            // The older form of a colour, in an object of its own that lacks a part.
            const std::vector<NrbfWriter::Member> attributes{{QStringLiteral("Color"), Own("Color")},
                                                             {QStringLiteral("W"), Type::Float()},
                                                             {QStringLiteral("H"), Type::Float()},
                                                             {QStringLiteral("T"), Type::Byte()}};
            writer.BeginObject(-1, Own("DrawingAttributes"), attributes);
            writer.BeginObject(-3, Own("Color"), {{QStringLiteral("g"), Type::Float()}});
            writer.Float(0.5f);
            writer.Float(50.0f);
            writer.Float(0.0f);
            writer.Byte(255);
            // The same key twice, and a key that is none.
            writer.BeginObject(-2, Own("ExtendedProperties"), {{QStringLiteral("Properties"), Own("VDDictionary")}});
            writer.BeginObject(-4, Own("VDDictionary"), {{QStringLiteral("m_Array2"), Own("ExtendedProperty[]")}});
            writer.Reference(-5);
            writer.BeginArray(-5, Own("ExtendedProperty"), 3);
            for (const char* key :
                 {"0000000a-000f-000c-0802-020300000b0a", "{0000000A000F000C0802020300000B0A}", "nonsense"}) {
                writer.BeginObject(writer.NewId(), Own("ExtendedProperty"),
                                   {{QStringLiteral("Data"), Type::Int()}, {QStringLiteral("Id"), Type::Text()}});
                writer.Int(int(strlen(key)));
                writer.Text(QString::fromLatin1(key));
            }
        });
    ASSERT_TRUE(ink);
    const Stroke& stroke = *ink->Strokes.at(0);
    EXPECT_EQ(stroke.Id, 5);
    EXPECT_TRUE(stroke.m_Points.empty());
    EXPECT_EQ(stroke.DrawingAttributes, (DrawingAttributes{Color{0.0f, 0.5f, 0.0f}, 0.0f, 255, 50.0f}));
    EXPECT_EQ(stroke.ExtendedProperties[InkDefines::STROKE_LOCKED].Data, 34);
    EXPECT_EQ(stroke.ExtendedProperties[QUuid()].Data, 8);
}

TEST(InkStoredForm, RefusesWhatIsNoInk)
{
    const NrbfWriter::Member points{QStringLiteral("Points"), Own("Point[]")};
    const struct
    {
        const char* why;
        std::vector<NrbfWriter::Member> members;
        std::function<void(NrbfWriter&)> rest;
    } cases[]{
        {"a stroke without Id", {}, [](NrbfWriter&) {}},
        {"a point without Y",
         {ID, points},
         [](NrbfWriter& writer) {
             writer.Int(1);
             writer.BeginArray(90, Own("Point"), 1);
             writer.BeginObject(91, Own("Point"), {{QStringLiteral("X"), Type::Float()}});
             writer.Float(1.0f);
         }},
        {"an unknown class, though no one wants the member",
         {ID, {QStringLiteral("Other"), Type{}}},
         [](NrbfWriter& writer) {
             writer.Int(1);
             writer.BeginObject(90, Type::SystemClass(QStringLiteral("System.Object")), {});
         }},
        {"a reference to nothing",
         {ID, points},
         [](NrbfWriter& writer) {
             writer.Int(1);
             writer.Reference(99);
         }},
        {"a count without the things",
         {ID, points},
         [](NrbfWriter& writer) {
             writer.Int(1);
             writer.BeginArray(90, Own("Point"), 0x7fffffff);
         }},
        {"two thousand million empty points",
         {ID, points},
         [](NrbfWriter& writer) {
             writer.Int(1);
             writer.BeginArray(90, Own("Point"), 0x7fffffff);
             writer.Nothing(0x7fffffff);
         }},
    };
    for (const auto& c : cases)
        EXPECT_FALSE(LoadStroke(c.members, c.rest)) << c.why;
    EXPECT_TRUE(LoadStroke({ID}, [](NrbfWriter& writer) { writer.Int(1); })); // the frame itself is sound
}

TEST(Lzf, UnpacksWhatGrowsAndRefusesWhatGrowsTooMuch)
{
    const QByteArray plain(100'000, 'a');
    const QByteArray packed = Lzf::Compress(plain);
    EXPECT_LT(packed.size(), 2'000);
    EXPECT_EQ(Lzf::Decompress(packed, 100'000), plain);
    EXPECT_FALSE(Lzf::Decompress(packed, 99'999));
    EXPECT_FALSE(Lzf::Decompress(QByteArray::fromHex("2005"), 100)); // points before the start
    QByteArray noise;
    for (unsigned i = 0, state = 1; i < 5'000; ++i, state = state * 1664525u + 1013904223u)
        noise += char(state >> 24);
    EXPECT_EQ(Lzf::Decompress(Lzf::Compress(noise), 5'000), noise);
}
