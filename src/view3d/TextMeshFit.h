#pragma once

#include <QString>

#include <functional>

/// Cuts a text to what has room on its label, and says so with three dots.
class TextMeshFit
{
public:
    /// The width of one character, as the label draws it; 0 for those that it cannot.
    using Advance = std::function<float(char32_t)>;

    TextMeshFit(float maxWidth, Advance advance) : maxWidth(maxWidth), m_Advance(std::move(advance)) {}

    /// What to show. Measured only when the text is another.
    const QString& SetText(const QString& text);

private:
    QString Fit(const QString& text) const;

    float maxWidth;
    Advance m_Advance;
    QString originalText;
    QString currentText;
};
