#pragma once

#include <QXmlStreamWriter>

#include <concepts>

/// Writes the program's own XML files: UTF-8 without indentation, behind a declaration that readers compare letter by
/// letter to tell plain files from encrypted ones. Characters that XML forbids are left out, so that a name pasted
/// from elsewhere never makes a file unreadable.
class XmlOutput
{
public:
    explicit XmlOutput(QIODevice* device, bool byteOrderMark = true);

    void Start(const QString& element);
    void End();
    void Attribute(const QString& name, const QString& value);
    void Attribute(const QString& name, int value);
    void Attribute(const QString& name, float value); ///< with seven digits
    /// "true" or "false". Takes nothing else, or each text literal would be one.
    template <std::same_as<bool> Bool>
    void Attribute(const QString& name, Bool value)
    {
        Attribute(name, value ? QStringLiteral("true") : QStringLiteral("false"));
    }
    void Text(const QString& text);

    // In Base64, straight to the device: photos are most of a file, and the writer would look at each of their letters.
    void BytesAttribute(const QString& name, const QByteArray& bytes);
    void BytesText(const QByteArray& bytes);

    /// Ends all open elements. False when anything so far could not be written.
    bool Finish();

private:
    void WriteDirectly(const QByteArray& text);

    QXmlStreamWriter m_Writer;
    bool m_HasError = false; ///< besides the writer's
    int m_OpenElements = 0;
};
