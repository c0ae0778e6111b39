#pragma once

#include <QString>

#include <functional>

/// Where exports go: each asks for its place in the system's dialog, which begins in the folder of the last one.
namespace ExportPlace {

/// The filter is as SystemFileDialog has it. The callback hears nothing when no place was chosen.
void Ask(const QString& name, const QString& filter, std::function<void(const QString& path)> callback);

} // namespace ExportPlace
