/*
 * Pins down the exact bytes that the JSON, XML and AES code writes, and which input it refuses.
 * JSON goes both ways, through WriteJson and ReadJson, while XmlOutput only writes, so its whole
 * output is compared with one string. Encryption is compared with a known block first and then
 * undone again for several lengths.
 */
#include "engine/Aes128.h"
#include "engine/Json.h"
#include "engine/XmlOutput.h"

#include <QBuffer>

#include <gtest/gtest.h>

namespace {

TEST(Json, KeepsOrderAndSinglePrecision)
{
    Json json;
    json["z"] = 0.1f;
    json["a"] = 1.0f;
    json["text"] = QString("é\n");
    json["none"] = nullptr;
    json["list"] = {1, nullptr};
    // Written as a double, 0.1f would become 0.10000000149; the shortest digits that give the same
    // float are expected. 1.0 keeps its fraction, so it stays a float when read again.
    EXPECT_EQ(WriteJson(json), "{\"z\":0.1,\"a\":1.0,\"text\":\"é\\n\",\"none\":null,\"list\":[1,null]}");
    // Without nulls the member "none" disappears, but the null in the list stays, since dropping
    // it would move the elements after it.
    EXPECT_EQ(WriteJson(json, {-1, false}), "{\"z\":0.1,\"a\":1.0,\"text\":\"é\\n\",\"list\":[1,null]}");
    EXPECT_EQ(WriteJson(*ReadJson("{\"b\":1,\"a\":{\"y\":0.3,\"x\":1700000000000}}")),
              "{\"b\":1,\"a\":{\"y\":0.3,\"x\":1700000000000}}");
    EXPECT_EQ(WriteJson(Json::parse("{\"a\":[1]}"), {2}), "{\n  \"a\": [\n    1\n  ]\n}");
}

TEST(Json, BrokenInputGivesNone)
{
    for (const char* broken : {"", "{", "{\"a\":1,}", "[1] 2", "\xff\xfe", "{\"a\":\"\xff\"}"})
        EXPECT_FALSE(ReadJson(broken)) << broken;
    // A byte order mark ahead of the text is accepted.
    EXPECT_TRUE(ReadJson("\xEF\xBB\xBF{}"));
    EXPECT_FALSE(ReadJson(QByteArray(200000, '[')));
}

TEST(Json, NestingHasAnEnd)
{
    // This text is well formed, so it is its depth alone that makes it fail.
    EXPECT_FALSE(ReadJson(QByteArray(200000, '[') + QByteArray(200000, ']')));
    EXPECT_FALSE(ReadJson(QByteArray("{\"a\":").repeated(200000)));
    // The brackets and the escaped quote stand inside strings; whoever counts depth must skip
    // them, or this list, only two levels deep, would be refused.
    const QByteArray list =
        "[" + QByteArray("[\"[{\\\"[\"],").repeated(1000) + "[]]"; // long and full of brackets, but flat
    EXPECT_TRUE(ReadJson(list));
}

TEST(Json, MembersOfAnotherKindGiveTheFallback)
{
    const Json json = *ReadJson(R"({"int":5,"big":5000000000,"float":1.5,"text":"t","null":null,"yes":true})");
    EXPECT_EQ(JsonMember(json, "int", 0), 5);
    // 5000000000 does not fit into 32 bits, so the fallback comes back instead of a truncated
    // number; the 64-bit call below gets it whole.
    EXPECT_EQ(JsonMember(json, "big", 1), 1);
    EXPECT_EQ(JsonMember(json, "big", qint64(1)), 5000000000);
    EXPECT_EQ(JsonMember(json, "float", 1), 1);
    EXPECT_EQ(JsonMember(json, "int", 0.0f), 5.0f);
    EXPECT_EQ(JsonMember(json, "text", QString()), "t");
    EXPECT_EQ(JsonMember(json, "null", QString("f")), "f");
    EXPECT_EQ(JsonMember(json, "missing", QString("f")), "f");
    EXPECT_EQ(JsonMember(json, "yes", false), true);
    EXPECT_EQ(JsonMember(json, "int", false), false);
    // A value that is no object has no members, so this gives 2 and not 3.
    EXPECT_EQ(JsonMember(Json(3), "int", 2), 2);
}

TEST(XmlOutput, WritesWhatReadersCompareByLetter)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    XmlOutput xml(&buffer);
    xml.Start("Board");
    // U+0001, U+FFFF and a lone surrogate are not allowed in XML and are left out. The line break
    // becomes &#10; because a reader would turn a plain one in an attribute into a space.
    xml.Attribute("name", QString("a\nb \"<&>\" \x01\uFFFF") + QChar(0xD800) + "é");
    xml.Attribute("angle", 0.5f);
    xml.Attribute("index", -3);
    xml.Attribute("locked", true);
    // A literal converts to bool more readily than to QString, so this must not come out as
    // "true".
    xml.Attribute("literal", "text");
    xml.Start("Note");
    xml.Text(QString::fromUtf8("\x0C<1> ⚽ 😀\n"));
    xml.End();
    xml.Start("Photo");
    xml.BytesAttribute("bytes", "\xFF\xD8\xFF");
    xml.BytesAttribute("none", {});
    // Attributes can still follow those made of bytes, as the start tag stays open until there is
    // content.
    xml.Attribute("last", 1);
    xml.BytesText("ab");
    xml.End();
    xml.Start("NoBytes");
    // Even empty content closes the start tag, which gives <NoBytes></NoBytes> and not the short
    // form of Empty.
    xml.BytesText({});
    xml.End();
    xml.Start("Empty");
    // Empty and Board are still open here; Finish closes them.
    EXPECT_TRUE(xml.Finish());
    EXPECT_EQ(buffer.data().toStdString(),
              "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"utf-8\"?>"
              "<Board name=\"a&#10;b &quot;&lt;&amp;&gt;&quot; é\" angle=\"0.5\" index=\"-3\" locked=\"true\""
              " literal=\"text\"><Note>&lt;1&gt; ⚽ 😀\n</Note><Photo bytes=\"/9j/\" none=\"\" last=\"1\">YWI=</Photo>"
              "<NoBytes></NoBytes><Empty/></Board>");

    // This buffer is never opened, so writing to it fails, and Finish has to report that.
    QBuffer closed;
    XmlOutput failing(&closed, false);
    failing.Start("Board");
    EXPECT_FALSE(failing.Finish());
}

TEST(Aes128, IsThePlainCipher)
{
    // The first block of the published CBC example for 128 bits; the padding adds a second one.
    const auto block = [](const char* hex) {
        // The hex text must have exactly 32 digits, because the copy takes its length from them
        // and not from the block.
        Aes128::Block block;
        const QByteArray bytes = QByteArray::fromHex(hex);
        std::copy(bytes.begin(), bytes.end(), block.begin());
        return block;
    };
    const Aes128::Block key = block("2b7e151628aed2a6abf7158809cf4f3c");
    const Aes128::Block iv = block("000102030405060708090a0b0c0d0e0f");
    const QByteArray plain = QByteArray::fromHex("6bc1bee22e409f96e93d7e117393172a");
    const QByteArray encrypted = Aes128::Encrypt(plain, key, iv);
    EXPECT_EQ(encrypted.size(), 32);
    EXPECT_EQ(encrypted.left(16).toHex(), "7649abac8119b246cee98e9b12e9197d");

    for (const int size : {0, 1, 15, 16, 17, 65535, 65536, 200000}) {
        const QByteArray text(size, 'x');
        const QByteArray hidden = Aes128::Encrypt(text, key, iv);
        // Padding always adds 1 to 16 bytes: 15 become 16, but 16 become 32.
        EXPECT_EQ(hidden.size(), size / 16 * 16 + 16);
        EXPECT_EQ(Aes128::Decrypt(hidden, key, iv), text);
        EXPECT_FALSE(Aes128::Decrypt(hidden.chopped(1), key, iv));
    }
    EXPECT_FALSE(Aes128::Decrypt("<?xml version=\"1.0\"?>", key, iv));
    // Nothing is no valid result of encryption either, as even an empty text gives 16 bytes.
    EXPECT_FALSE(Aes128::Decrypt("", key, iv));
    EXPECT_FALSE(Aes128::Decrypt(encrypted, iv, key));
}

} // namespace
