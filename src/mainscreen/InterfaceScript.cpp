#include "mainscreen/InterfaceScript.h"

#include "board/OpenProject.h"
#include "engine/Interface.h"
#include "engine/MainLoop.h"
#include "engine/Script.h"
#include "export/ExportQualitySettings.h"
#include "files/BoardImportManager.h"
#include "files/FileDialog.h"
#include "files/FileDialogListener.h"
#include "notes/NotesDialog.h"
#include "project/ProjectTasks.h"
#include "shell/localisation/QuendaManager.h"
#include "teamlibrary/LoadTeamsDialogController.h"
#include "teams/TeamSettingsDialogController.h"
#include "ui/ActivityIndicator.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/NewFeatureDialog.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "ui/dialogs/TextInputDialog.h"
#include "ui/themes/ThemeManager.h"
#include "videos/VideoDialog.h"

#include <QFileInfo>
#include <QGuiApplication>
#include <QMetaEnum>
#include <QQuickItem>
#include <QQuickWindow>

#include <stdexcept>

namespace {

void OpenConfirmationDialog(const QStringList& arguments)
{
    bool isType = false;
    const int type = QMetaEnum::fromType<ConfirmationDialog::DialogType>().keyToValue(
        arguments.value(0).toLatin1().constData(), &isType);
    if (!isType || arguments.size() < 2)
        throw std::runtime_error("usage: OpenConfirmationDialog yesNo|cancel|ok|progress TEXT [CHECKBOX]");
    if (arguments.size() == 2)
        DialogController::OpenConfirmationDialog(ConfirmationDialog::DialogType(type), arguments[1]);
    else
        DialogController::OpenConfirmationDialogWithCheckbox(ConfirmationDialog::DialogType(type), arguments[1],
                                                             arguments[2], true, {});
}

void OpenTextInputDialog(const QStringList& arguments)
{
    DialogController::OpenTextInputDialog(arguments.value(0), arguments.value(1), true, {});
}

void OpenNewFeatureDialog(const QStringList& arguments)
{
    DialogController::OpenNewFeatureDialog(arguments.value(0), arguments.value(1), QUrl(arguments.value(2)));
}

void OpenLoadTeamsDialog(const QStringList& arguments)
{
    const bool isHome = arguments.value(0) != "AWAY";
    DialogController::OpenLoadTeamsDialog(isHome, {},
                                          isHome ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model);
}

/// Without a label it goes.
void ShowActivity(const QStringList& arguments)
{
    ActivityIndicator::Show(!arguments.isEmpty(), arguments.value(0));
}

void SetTheme(const QStringList& arguments)
{
    const QString name = arguments.value(0);
    if (name == "dark" || name == "light")
        ThemeManager::SetPresetTheme(name == "dark");
    else if (name == "plain" || name == "icons")
        ThemeManager::ApplyPresetTheme(name == "plain" ? ThemeManager::THEMES::DEFAULT_NO_BG
                                                       : ThemeManager::THEMES::DEFAULT_NO_BG_NO_TEXT);
    else
        throw std::runtime_error("usage: SetTheme dark|light|plain|icons");
}

void SetLanguage(const QStringList& arguments)
{
    if (!QuendaManager::availableLanguages().contains(arguments.value(0)))
        throw std::runtime_error("usage: SetLanguage English|Português|…");
    QuendaManager::SetLanguage(arguments[0]);
}

/// Over the dialog on top.
void OpenExportQualitySettingsDialog(const QStringList&)
{
    if (!DialogController::IsDialogOpen())
        throw std::runtime_error("it opens from another dialog");
    DialogController::OpenExportQualitySettingsDialog(DialogStack::Instance()->Stack().back());
}

/// Without a path the dialog is cancelled.
void PickFile(const QStringList& arguments)
{
    SystemFileDialog::Answer(arguments.isEmpty() ? QString() : QFileInfo(arguments[0]).absoluteFilePath());
    if (auto* browser = DialogController::Get<FileDialog>(); browser->IsShown())
        browser->OtherPlaceButtonClicked();
}

/// Where a text's letters stand: its place may be larger, and fonts leave room above and below them.
QRectF PaintedWords(const QQuickItem& text)
{
    const QSizeF size(text.property("contentWidth").toDouble(), text.property("contentHeight").toDouble());
    const QSizeF rest = text.size() - size;
    const int across = text.property("effectiveHorizontalAlignment").toInt();
    const int down = text.property("verticalAlignment").toInt();
    const double x = across == Qt::AlignRight ? rest.width() : across == Qt::AlignHCenter ? rest.width() / 2 : 0;
    const double y = down == Qt::AlignBottom ? rest.height() : down == Qt::AlignVCenter ? rest.height() / 2 : 0;
    const double rim = size.height() / std::max(1, text.property("lineCount").toInt()) / 6;
    return text.mapRectToScene(QRectF(QPointF(x, y), size).adjusted(0, rim, 0, -rim));
}

/// What words have around them.
struct Ground
{
    QRectF room;                  ///< the panel, as far as the window shows it
    QRectF seen;                  ///< what is left of that where things scroll
    std::vector<QRectF>* painted; ///< the words on it so far
};

/// Words that are shown without their end, or run out of their place, their panel or the window, or into others. What
/// can be scrolled to is not cut.
void CollectCut(const QQuickItem& item, Ground ground, Json& words)
{
    if (!item.isVisible() || item.opacity() == 0)
        return;
    constexpr double ROUNDING = 1;
    const QRectF window(QPointF(), item.window()->size());
    const QRectF place = item.mapRectToScene(QRectF(QPointF(), item.size()));
    std::vector<QRectF> onPanel;
    if (item.property("solid").toBool())
        ground = {place & window, place & window, &onPanel};
    if (item.clip())
        ground.seen &= place;

    const QString text = item.property("text").toString();
    if (item.inherits("QQuickText") && !text.isEmpty()) {
        const auto number = [&item](const char* name) { return item.property(name).toDouble(); };
        const QRectF painted = PaintedWords(item);
        const bool isScrolled = ground.seen != ground.room;
        const bool leavesRoom = !isScrolled && window.intersects(painted) &&
                                !ground.room.adjusted(-ROUNDING, -ROUNDING, ROUNDING, ROUNDING).contains(painted);
        const bool meetsOthers = std::ranges::any_of(*ground.painted, [&](const QRectF& other) {
            const QRectF both = other & painted & ground.seen;
            return both.width() > 2 * ROUNDING && both.height() > 2 * ROUNDING;
        });
        if (item.property("truncated").toBool() || number("contentWidth") > item.width() + ROUNDING ||
            (number("lineCount") > 1 && number("contentHeight") > item.height() + ROUNDING) || leavesRoom ||
            meetsOthers)
            words.push_back(text.toStdString());
        ground.painted->push_back(painted & ground.seen);
    }
    for (const QQuickItem* child : item.childItems())
        CollectCut(*child, ground, words);
}

/// The element that takes them, or what it belongs to; none while another window has them.
Json KeysGoTo()
{
    const QQuickWindow* window = Interface::Window();
    if (!window || QGuiApplication::focusWindow() != window)
        return {};
    const QQuickItem* item = window->activeFocusItem();
    while (item && item->objectName().isEmpty())
        item = item->parentItem();
    return item ? item->objectName().toStdString() : std::string();
}

} // namespace

void InterfaceScript::Register()
{
    Script::Register(QStringLiteral("OpenConfirmationDialog"), OpenConfirmationDialog);
    Script::Register(QStringLiteral("OpenTextInputDialog"), OpenTextInputDialog);
    Script::Register(QStringLiteral("OpenNewFeatureDialog"), OpenNewFeatureDialog);
    Script::Register(QStringLiteral("OpenLoadTeamsDialog"), OpenLoadTeamsDialog);
    Script::Register(QStringLiteral("ShowActivity"), ShowActivity);
    Script::Register(QStringLiteral("SetTheme"), SetTheme);
    Script::Register(QStringLiteral("SetLanguage"), SetLanguage);
    Script::Register(QStringLiteral("PickFile"), PickFile);
    Script::Register(QStringLiteral("OpenExportQualitySettingsDialog"), OpenExportQualitySettingsDialog);
    Script::Register(QStringLiteral("OpenVideoDialog"), [](const auto&) { DialogController::OpenVideoDialog(); });
    Script::Register(QStringLiteral("Pause"), [](const auto&) { MainLoop::SetPaused(true); });
    Script::Register(QStringLiteral("Resume"), [](const auto&) { MainLoop::SetPaused(false); });
    Script::Register(QStringLiteral("open"),
                     [](const auto& arguments) { FileDialogListener::OpenBoardFile(arguments.value(0)); });
    Script::Register(QStringLiteral("save"),
                     [](const auto& arguments) { FileDialogListener::SaveBoardFile(arguments.value(0)); });
    Script::Register(QStringLiteral("ImportAllBoards"), [](const auto& arguments) {
        ProjectTasks::StartProjectTask(BoardImportManager::ImportAllBoardsFromProject(arguments.value(0)));
    });
    Script::RegisterState(QStringLiteral("title"), [] {
        const QQuickWindow* window = Interface::Window();
        return window ? Json(window->title().toStdString()) : Json();
    });
    Script::RegisterState(QStringLiteral("cut"), [] {
        Json words = Json::array();
        if (const QQuickWindow* window = Interface::Window()) {
            const QRectF all(QPointF(), window->size());
            std::vector<QRectF> painted;
            CollectCut(*window->contentItem(), {all, all, &painted}, words);
        }
        return words;
    });
    Script::RegisterState(QStringLiteral("keys"), &KeysGoTo);
    Script::RegisterState(QStringLiteral("dialogs"), [] {
        Json names = Json::array();
        for (const auto& dialog : DialogStack::Instance()->Stack())
            names.push_back(dialog->Object()->Name);
        return names;
    });
    Script::RegisterState(QStringLiteral("browser"), &FileDialog::State);
    Script::RegisterState(QStringLiteral("notes"), &NotesDialog::State);
    Script::RegisterState(QStringLiteral("library"), &LoadTeamsDialogController::State);
    Script::RegisterState(QStringLiteral("videos"), &VideoDialog::State);
    Script::RegisterState(QStringLiteral("message"), [] {
        const ConfirmationDialog* dialog = DialogController::OpenQuestion();
        return dialog ? Json(dialog->property("dialogText").toString().toStdString()) : Json();
    });
    Script::RegisterState(QStringLiteral("theme"),
                          [] { return ReadJson(ThemeManager::Shown().ToJson().toUtf8()).value_or(Json()); });
    Script::RegisterState(QStringLiteral("popup"), [] {
        const PopUp* top = PopUpController::Top();
        return top ? Json(top->Object()->Name) : Json();
    });
}
