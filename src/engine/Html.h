#pragma once

#include <QString>

namespace Html {

/// Web services write "Pass &amp; move" where a page would show "Pass & move".
QString WithoutEntities(const QString& text);

} // namespace Html
