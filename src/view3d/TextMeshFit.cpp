#include "view3d/TextMeshFit.h"

const QString& TextMeshFit::SetText(const QString& text)
{
    if (text != originalText) {
        originalText = text;
        currentText = Fit(text);
    }
    return currentText;
}

QString TextMeshFit::Fit(const QString& text) const
{
    constexpr size_t DOTS_ROOM = 4; ///< characters that make way for the dots, with the one that had no room
    const std::u32string characters = text.toStdU32String();
    float width = 0.0f;
    for (size_t count = 1; count <= characters.size(); ++count) {
        width += m_Advance(characters[count - 1]);
        if (width > maxWidth)
            return QString::fromStdU32String(characters.substr(0, count > DOTS_ROOM ? count - DOTS_ROOM : 1)) +
                   QStringLiteral("...");
    }
    return text;
}
