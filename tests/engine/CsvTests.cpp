/*
 * Reads and writes CSV records and checks the choices made for unclear input: the separator,
 * quotes and the encoding. SeparatorOf looks at the whole text first, then Csv reads record by
 * record until IsAtEnd. Unclosed belongs to the latest Read, so it has to be asked before the next
 * one.
 */
#include "engine/Csv.h"

#include <gtest/gtest.h>

namespace {

using Rows = QList<QStringList>;

Rows Read(const QString& text)
{
    Rows table;
    for (Csv csv(text, Csv::SeparatorOf(text)); !csv.IsAtEnd();)
        table.append(csv.Read());
    return table;
}

TEST(CsvTests, WhatIsWrittenReadsTheSame)
{
    const QStringList fields{"plain",      "",       "a,b",       "5\" pipe", "\"", "\"whole\"",
                             "two\nlines", " blank", "end \"\" ", "semi;x",   ";",  "x,\"\n"};
    for (int first = 0; first < fields.size(); ++first) {
        // Turning the list around puts each field once at the start and once at the end of a
        // record.
        const QStringList record = fields.mid(first) + fields.mid(0, first);
        // The second record shows whether the first ended where it should, despite line breaks
        // within quotes.
        Csv csv(Csv::Write(record) + '\n' + Csv::Write(fields));
        EXPECT_EQ(csv.Read(), record);
        EXPECT_EQ(csv.Read(), fields) << "after " << first;
        EXPECT_TRUE(csv.IsAtEnd());
    }
}

TEST(CsvTests, ReadsWhatSpreadsheetsWrite)
{
    // The semicolon wins in the first text although a comma comes earlier. An empty line is a
    // record of one empty field, while ";;" has three. A "sep=" line names the separator and is no
    // record itself, but "sep=x1" is ordinary text, as more than one character follows.
    const std::pair<const char*, Rows> table[] = {
        {"Silva, Rui;7\r\nCosta;8", {{"Silva, Rui", "7"}, {"Costa", "8"}}},
        {"Silva;Rui,7,2\rCosta,8\r", {{"Silva;Rui", "7", "2"}, {"Costa", "8"}}},
        {"\"Silva; \"\"Rui\"\"\";7\n\n;;\n", {{"Silva; \"Rui\"", "7"}, {""}, {"", "", ""}}},
        {"a,\"b \"c\" d\",e\n", {{"a", "b \"c\" d", "e"}}},
        {"\"Silva, Rui\" , \"7\" \n a, b", {{"Silva, Rui", "7"}, {" a", " b"}}},
        {"Silva\t7\tfast, tall\n", {{"Silva", "7", "fast, tall"}}},
        {"one", {{"one"}}},
        {"sep=;\r\nSilva, Rui;7\r\n", {{"Silva, Rui", "7"}}},
        {"SEP=|\na,b;c|7\n", {{"a,b;c", "7"}}},
        {"sep=,", {}},
        {"sep=x1,7\n", {{"sep=x1", "7"}}},
        {"", {}},
    };
    for (const auto& [text, records] : table)
        EXPECT_EQ(Read(text), records) << text;
}

TEST(CsvTests, AQuoteThatNothingClosesTakesItsLineOnly)
{
    Csv csv("a,\"open,x\nb,\"closed\"\n\"c,2\nd\n");
    EXPECT_EQ(csv.Read().first(), "a");
    EXPECT_EQ(csv.Unclosed(), QString()) << "the next line seems to close it";
    Csv damaged("a,\"open,x\nb,2\n\"c,3\nd,4");
    // The damaged field itself is empty; its raw text is handed out by Unclosed, and reading goes
    // on at the next line.
    EXPECT_EQ(damaged.Read(), (QStringList{"a", ""}));
    EXPECT_EQ(damaged.Unclosed(), "open,x");
    EXPECT_EQ(damaged.Read(), (QStringList{"b", "2"}));
    EXPECT_TRUE(damaged.Unclosed().isNull());
    EXPECT_EQ(damaged.LineNumber(), 2);
    damaged.Read();
    EXPECT_EQ(damaged.Unclosed(), "c,3");
    EXPECT_EQ(damaged.Read(), (QStringList{"d", "4"}));
}

TEST(CsvTests, KnowsOldEncodings)
{
    EXPECT_EQ(Csv::ReadingsOf("\xEF\xBB\xBFJo\xC3\xA3o").first(), QStringLiteral("João"));
    EXPECT_EQ(Csv::ReadingsOf("Jo\xE3o;7").first(), QStringLiteral("João;7"));
    EXPECT_EQ(Csv::ReadingsOf("\xE3\xCD\xE3\xCF;7").first(), QStringLiteral("محمد;7"));
    // These bytes are control characters in Latin-1 but printable in Windows-1252.
    EXPECT_EQ(Csv::ReadingsOf("O\x92Neil \x80 \x9F").first(), QStringLiteral("O’Neil € Ÿ"));
    // The length is given because the text contains a zero byte, where a C string would end.
    EXPECT_EQ(Csv::ReadingsOf(QByteArray("\xFF\xFEJ\0", 4)).first(), QStringLiteral("J"));
}

} // namespace
