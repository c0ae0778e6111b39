#pragma once

#include <QString>

/// Tidies what a person has written into a field of several lines.
struct InputFieldFixer
{
    /// A line break at the end was only the habit of ending with the Return key.
    static QString TrimString(const QString& text) { return text.endsWith('\n') ? text.trimmed() : text; }
};
