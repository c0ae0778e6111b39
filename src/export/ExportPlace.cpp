#include "export/ExportPlace.h"

#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QFileInfo>

void ExportPlace::Ask(const QString& name, const QString& filter, std::function<void(const QString& path)> callback)
{
    constexpr auto FOLDER = FileManagerSettings::PathType::Export;
    const QString last = FileManagerSettings::GetLastUsedPath(FOLDER);
    const QString fileName = BoardExportManager::BestNameForFile(name);
    SystemFileDialog::Ask({.isOpen = false,
                           .title = QuendaText::EXPORT_LABEL(),
                           .filter = filter,
                           .folder = QFileInfo(last).isDir() ? last : Storage::DocumentsFolder(),
                           .name = fileName.isEmpty() ? QStringLiteral("Veldrin") : fileName},
                          [callback = std::move(callback)](const QString& path) {
                              if (path.isEmpty())
                                  return;
                              FileManagerSettings::SaveLastUsedPath(path, FOLDER);
                              callback(path);
                          });
}
