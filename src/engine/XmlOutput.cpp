/*
 * Turns calls for elements, attributes and text into XML on a device. Strings pass through
 * Allowed() and then the writer, which escapes them, while Base64 goes around both through
 * WriteDirectly(). Both ways end in the same device, so the order of calls is the order in the
 * file. Start() and End() count the open elements, from which Finish() closes what is left before
 * it joins the errors of both ways.
 */
#include "engine/XmlOutput.h"

#include "engine/Text.h"

#include <QIODevice>

#include <algorithm>

namespace {

// Works on UTF-16 units: a surrogate pair stays whole, while a lone half, U+FFFE and U+FFFF are
// dropped. "a", U+0001, "b" and a vertical tab become "ab" and a line feed.
QString Allowed(const QString& text)
{
    const auto isPlain = [](QChar c) { return c >= u' ' && c < QChar(0xd800); };
    if (std::ranges::all_of(text, isPlain)) // nearly always
        return text;
    QString allowed;
    allowed.reserve(text.size());
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar c = text[i];
        if (c.isHighSurrogate() && i + 1 < text.size() && text[i + 1].isLowSurrogate()) {
            allowed += c;
            allowed += text[++i];
        } else if (c == u'\t' || c == u'\n' || c == u'\r' || (c >= u' ' && !c.isSurrogate() && c < QChar(0xfffe)))
            allowed += c;
        else if (c == u'\v') // how presentations hand over the end of a line
            allowed += u'\n';
    }
    return allowed;
}

} // namespace

XmlOutput::XmlOutput(QIODevice* device, bool byteOrderMark) : m_Writer(device)
{
    // Through the writer, so that a full disk is noticed. It would spell the encoding in capitals by itself.
    if (byteOrderMark)
        m_Writer.writeDTD(QString(QChar::ByteOrderMark));
    m_Writer.writeDTD(QStringLiteral("<?xml version=\"1.0\" encoding=\"utf-8\"?>"));
}

void XmlOutput::Start(const QString& element)
{
    m_Writer.writeStartElement(element);
    ++m_OpenElements;
}

void XmlOutput::End()
{
    m_Writer.writeEndElement();
    --m_OpenElements;
}

void XmlOutput::Attribute(const QString& name, const QString& value)
{
    m_Writer.writeAttribute(name, Allowed(value));
}

void XmlOutput::Attribute(const QString& name, int value)
{
    m_Writer.writeAttribute(name, QString::number(value));
}

void XmlOutput::Attribute(const QString& name, float value)
{
    m_Writer.writeAttribute(name, Text::FromFloat(value));
}

void XmlOutput::Text(const QString& text)
{
    m_Writer.writeCharacters(Allowed(text));
}

void XmlOutput::BytesAttribute(const QString& name, const QByteArray& bytes)
{
    // The writer leaves a start tag open until content follows, so this has to come after Start()
    // or another attribute, before any text or child. Base64 holds nothing that needs escaping.
    WriteDirectly(' ' + name.toUtf8() + "=\"");
    WriteDirectly(bytes.toBase64());
    WriteDirectly("\"");
}

void XmlOutput::BytesText(const QByteArray& bytes)
{
    m_Writer.writeCharacters({}); // ends the element's start
    WriteDirectly(bytes.toBase64());
}

void XmlOutput::WriteDirectly(const QByteArray& text)
{
    // A failed write returns -1 and a short one fewer bytes: both differ from the size, and the
    // flag then stays set.
    m_HasError |= m_Writer.device()->write(text) != text.size();
}

bool XmlOutput::Finish()
{
    while (m_OpenElements > 0) // the writer's own way adds a line feed
        End();
    return !m_Writer.hasError() && !m_HasError;
}
