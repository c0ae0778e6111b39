#include "export/ExportPlace.h"

#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/SystemFileDialog.h"

void ExportPlace::Ask(const QString& name, const QString& filter, std::function<void(const QString& path)> callback)
{
    const QString fileName = BoardExportManager::BestNameForFile(name);
    SystemFileDialog::Ask(FileManagerSettings::PathType::Export,
                          {.isOpen = false,
                           .title = QuendaText::EXPORT_LABEL(),
                           .filter = filter,
                           .folder = Storage::DocumentsFolder(),
                           .name = fileName.isEmpty() ? QStringLiteral("Veldrin") : fileName},
                          [callback = std::move(callback)](const QString& path) {
                              if (!path.isEmpty())
                                  callback(path);
                          });
}
