/*
 * Checks how text is compared, searched, decoded and turned into numbers and back, and how guids
 * and random numbers are made. Many cases stand in small tables of input and expected result, so a
 * new one needs only another row. Random is tested itself and also supplies the floats that are
 * written and read back, with fixed seeds that repeat the same draws in each run.
 */
#include "engine/Guid.h"
#include "engine/Random.h"
#include "engine/Text.h"

#include <QStringList>

#include <cstring>
#include <gtest/gtest.h>
#include <limits>

namespace {

TEST(Text, ChangesCaseCharacterByCharacter)
{
    // One character gives one character, so ß stays as it is instead of becoming SS.
    EXPECT_EQ(Text::ToUpper("Straße é ç 12"), QString("STRAßE É Ç 12"));
    EXPECT_EQ(Text::ToLower("ÀÉÎ Straße"), QString("àéî straße"));
    EXPECT_EQ(Text::CompareIgnoringCase("Équipe", "éQUIPE"), 0);
    // Shows that upper case is what gets compared: the underscore lies between Z and a, so it
    // comes after Z but would come before z.
    EXPECT_GT(Text::CompareIgnoringCase("_a", "Za"), 0);
    EXPECT_LT(Text::CompareIgnoringCase("a", "B"), 0);
}

TEST(Text, IsFoundWithoutItsMarks)
{
    // Case and marks are ignored on both sides, so either the text or the part may carry them.
    for (const auto& [text, part] : {std::pair("Sessão 3", "sessao"), {"SESSAO", "sessão"}, {"خطة الأسبوع", "الاسبوع"}})
        EXPECT_TRUE(Text::Holds(QString::fromUtf8(text), QString::fromUtf8(part))) << text;
    EXPECT_FALSE(Text::Holds(QStringLiteral("Session"), QStringLiteral("sessao")));
}

TEST(Text, OrdersAsPeopleDo)
{
    // By character codes Zulu would come before alpha, and école last.
    const QStringList sorted = {"alpha", "Bravo", "école", "Zulu"};
    for (int i = 1; i < sorted.size(); ++i)
        EXPECT_LT(Text::CompareCollated(sorted[i - 1], sorted[i]), 0) << sorted[i].toStdString();

    // Numbers count by value, 2 before 10, and spaces don't matter. In the case compared as text,
    // 9 against 1 decides.
    struct
    {
        const char *a, *b;
        int order;
    } const cases[] = {
        {"file2", "file10", -1},
        {"file 2", "file2", 0},
        {"file10", "file", -1}, // what goes on with a number comes first
        {"a1b2", "a1b10", -1},
        {"10 alpha", "9 Bravo", 1},
        {"99999999999", "100000000000", 1}, // too long for numbers: as text
        {"Same", "Same", 0},
    };
    for (const auto& c : cases) {
        // Only the sign has a meaning, so it is reduced to -1, 0 or 1. The reverse comparison must
        // give the opposite, as sorting relies on it.
        const int order = Text::CompareNatural(c.a, c.b);
        EXPECT_EQ((order > 0) - (order < 0), c.order) << c.a << " " << c.b;
        const int reverse = Text::CompareNatural(c.b, c.a);
        EXPECT_EQ((reverse > 0) - (reverse < 0), -c.order) << c.a << " " << c.b;
    }
}

TEST(Text, WritesFloats)
{
    // The first text is rounded to seven digits, the second has as many as the same float needs:
    // 16777216 gives 1.677722E+07 and 16777216.
    struct
    {
        float value;
        const char *seven, *exact;
    } const cases[] = {
        {0.65f, "0.65", "0.65"},
        {1.0f, "1", "1"},
        {-0.1f, "-0.1", "-0.1"},
        {254.0f, "254", "254"},
        {0.0001f, "0.0001", "0.0001"},
        {0.00001f, "1E-05", "1E-05"},
        {1000000.0f, "1000000", "1000000"},
        {10000000.0f, "1E+07", "1E+07"},
        {1.0f / 3.0f, "0.3333333", "0.33333334"},
        {16777216.0f, "1.677722E+07", "16777216"},
        {3.4028235e38f, "3.402823E+38", "3.4028235E+38"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Text::FromFloat(c.value).toStdString(), c.seven);
        EXPECT_EQ(Text::FromFloatExactly(c.value).toStdString(), c.exact);
    }
    Random random(1);
    for (int i = 0; i < 20000; ++i) {
        const unsigned bits = random.Bits();
        float value;
        // Takes the bits as they are instead of converting the number, so tiny, huge and negative
        // floats all turn up. Infinity and NaN are skipped, since ToFloat refuses them.
        std::memcpy(&value, &bits, sizeof value);
        if (std::isfinite(value)) {
            ASSERT_EQ(Text::ToFloat(Text::FromFloatExactly(value)), value);
        }
    }
}

TEST(Text, ReadsNumbersAndNothingElse)
{
    EXPECT_EQ(Text::ToFloat(" -1.5e2\n"), -150.0f);
    // Too small a number becomes 0, whereas one too large for a float, such as 1e60, is refused.
    EXPECT_EQ(Text::ToFloat("1e-60"), 0.0f);
    EXPECT_EQ(Text::ToInt(" +7 "), 7);
    for (const char* text : {"", " ", "1,5", "1.5x", "nan", "inf", "1e60", "0x10"})
        EXPECT_FALSE(Text::ToFloat(text)) << text;
    // 2147483648 is one more than the largest int.
    for (const char* text : {"", "1.0", "2147483648", "0x10", "1 2"})
        EXPECT_FALSE(Text::ToInt(text)) << text;
}

TEST(Text, ReadsFilesByTheirByteOrderMark)
{
    EXPECT_EQ(Text::FromFile("\xC3\xA9"), QString("é"));
    EXPECT_EQ(Text::FromFile("\xEF\xBB\xBF\xC3\xA9"), QString("é"));
    // FF FE marks UTF-16 with the low byte first, so E9 00 is é. The length is given because the
    // text would otherwise end at the zero byte.
    EXPECT_EQ(Text::FromFile(QByteArray("\xFF\xFE\xE9\x00", 4)), QString("é"));
}

TEST(Guid, IsReadInAllItsForms)
{
    const QString text = "0f8fad5b-d9cb-469f-a165-70867728950e";
    const std::optional<QUuid> guid = Guid::FromText(text);
    ASSERT_TRUE(guid);
    EXPECT_EQ(Guid::ToText(*guid), text);
    for (const char* form : {"{0F8FAD5B-D9CB-469F-A165-70867728950E}", "0f8fad5bd9cb469fa16570867728950e",
                             "(0f8fad5b-d9cb-469f-a165-70867728950e)", " 0f8fad5b-d9cb-469f-a165-70867728950e "})
        EXPECT_EQ(Guid::FromText(form), guid) << form;
    // The guid of zeros is a value like others, not a failure to read.
    EXPECT_EQ(Guid::FromText(Guid::ToText(QUuid())), QUuid());
    for (const char* broken : {"", "{}", "0f8fad5b-d9cb-469f-a165-70867728950", "0f8fad5b-d9cb-469f-a165-70867728950g",
                               "0f8fad5bd-9cb-469f-a165-70867728950e", "------------------------------------"})
        EXPECT_FALSE(Guid::FromText(broken)) << broken;
}

TEST(Guid, CanBeMadeRepeatable)
{
    EXPECT_NE(Guid::New(), Guid::New());
    Guid::MakeRepeatable(5);
    const QUuid first = Guid::New();
    EXPECT_NE(Guid::New(), first);
    // Repeatable guids must still carry the version and variant of random ones.
    EXPECT_EQ(first.version(), QUuid::Random);
    EXPECT_EQ(first.variant(), QUuid::DCE);
    Guid::MakeRepeatable(5);
    EXPECT_EQ(Guid::New(), first);
}

TEST(Random, StaysInItsRange)
{
    Random random(3);
    bool seen[3] = {};
    for (int i = 0; i < 1000; ++i) {
        const int value = random.Int(-1, 2);
        // The upper end is left out for Int, so the values -1, 0 and 1 lead to the indexes 0 to 2.
        // Float may reach both ends.
        ASSERT_TRUE(value >= -1 && value < 2);
        seen[value + 1] = true;
        const float fraction = random.Float(2, 3);
        ASSERT_TRUE(fraction >= 2 && fraction <= 3);
    }
    EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
    // An empty range gives its lower end.
    EXPECT_EQ(random.Int(4, 4), 4);
    // The width of this range, 4294967295, doesn't fit an int.
    EXPECT_GE(random.Int(INT_MIN, INT_MAX), INT_MIN);
    EXPECT_EQ(Random(7).Bits(), Random(7).Bits());
}

} // namespace
