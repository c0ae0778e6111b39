#include "export/ExportPlace.h"

#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QFileInfo>

void ExportPlace::Ask(const QString& name, const QString& filter, std::function<void(const QString& path)> callback)
{
    static const QString FOLDER = QStringLiteral("EXPORT_FOLDER");
    const QString last = Preferences::String(FOLDER);
    const QString fileName = BoardExportManager::BestNameForFile(name);
    SystemFileDialog::Ask({.isOpen = false,
                           .title = QuendaText::EXPORT_LABEL(),
                           .filter = filter,
                           .folder = QFileInfo(last).isDir() ? last : Storage::DocumentsFolder(),
                           .name = fileName.isEmpty() ? QStringLiteral("Veldrin") : fileName},
                          [callback = std::move(callback)](const QString& path) {
                              if (path.isEmpty())
                                  return;
                              Preferences::SetString(FOLDER, QFileInfo(path).absolutePath());
                              callback(path);
                          });
}
