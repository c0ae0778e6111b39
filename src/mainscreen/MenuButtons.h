#pragma once

#include "engine/Component.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/widgets/DualButton.h"

/// The tab for what concerns the whole project and program. Asks before unsaved changes would be lost.
class MenuButtons : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualButton* newProjectButton MEMBER newProjectButton CONSTANT)
    Q_PROPERTY(DualButton* openButton MEMBER openButton CONSTANT)
    Q_PROPERTY(DualButton* saveButton MEMBER saveButton CONSTANT)
    Q_PROPERTY(DualButton* saveAsButton MEMBER saveAsButton CONSTANT)
    Q_PROPERTY(DualButton* boardButton MEMBER boardButton CONSTANT)
    Q_PROPERTY(DualButton* fieldButton MEMBER fieldButton CONSTANT)
    Q_PROPERTY(DualButton* view3DButton MEMBER view3DButton CONSTANT)
    Q_PROPERTY(DualButton* exportButton MEMBER exportButton CONSTANT)
    Q_PROPERTY(DualButton* lumoraButton MEMBER lumoraButton CONSTANT)
    Q_PROPERTY(bool hasRepositories READ HasRepositories CONSTANT) ///< the deployment knows who vouches for them
    Q_PROPERTY(DualButton* settingsButton MEMBER settingsButton CONSTANT)
    Q_PROPERTY(DualButton* helpButton MEMBER helpButton CONSTANT)
    Q_PROPERTY(DualButton* videoAnalysisButton MEMBER videoAnalysisButton CONSTANT)
    Q_PROPERTY(bool hasVideoAnalysis READ HasVideoAnalysis CONSTANT) ///< few have that program

public:
    static MenuButtons* Instance(); ///< made with the first call

    DualButton* const newProjectButton = new DualButton(this);
    DualButton* const openButton = new DualButton(this);
    DualButton* const saveButton = new DualButton(this);
    DualButton* const saveAsButton = new DualButton(this);
    DualButton* const boardButton = new DualButton(this);
    DualButton* const fieldButton = new DualButton(this);
    DualButton* const view3DButton = new DualButton(this);
    DualButton* const exportButton = new DualButton(this);
    DualButton* const lumoraButton = new DualButton(this);
    DualButton* const settingsButton = new DualButton(this);
    DualButton* const helpButton = new DualButton(this);
    DualButton* const videoAnalysisButton = new DualButton(this);

    static void NewProjectButtonClicked();
    static void OpenButtonClicked();
    static void SaveButtonClicked(); ///< asks for a name when the project has no file of its own
    static void SaveAsButtonClicked();
    static void BoardsButtonClicked();
    static void FieldButtonClicked();
    static void View3DButtonClicked();
    static void LumoraButtonClicked(); ///< projects of repositories
    static void SettingsButtonClicked();
    static void HelpButtonClicked();
    static void VideoAnalysisButtonClicked(); ///< once the project has a file
    static void ExportButtonClicked();

    // ---- The end of the program
    static void AskToQuit();   ///< the Escape key
    static void CloseWindow(); ///< the window's button, which asks only where something would be lost
    static void Quit();

Q_SIGNALS:
    void saved(); ///< with the button, which says so

protected:
    void OnCreated() override;

private:
    static bool HasVideoAnalysis();
    static bool HasRepositories();
    using DialogResult = ConfirmationDialog::DialogResult::Value;
    static void NewProjectCallback(DialogResult result);
    static void OpenProjectCallback(DialogResult result);
    static void ExitSaveConfirmation(DialogResult result);
};
