#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Storage.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/Scene2d.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "support/Fuzz.h"

#include <QTemporaryDir>

// Projects are passed on among coaches, by mail and over drives: no file may end the program.

namespace {

QString File()
{
    static const QTemporaryDir folder;
    return folder.filePath("a.pej2");
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    Storage::Write(File(), QByteArray(reinterpret_cast<const char*>(data), qsizetype(size)));
    FileOpenManager::ReadBoardDataFromFilePath(File());
    const std::optional<ReadProject> project = FileOpenManager::OpenBoardFile(File()).project;
    if (!project)
        return 0;
    // What opens can be saved, and opened again.
    OpenProject::m_BoardViewList.resize(1);
    OpenProject::m_BoardViewList.insert(OpenProject::m_BoardViewList.end(), project->boards.begin(),
                                        project->boards.end());
    if (!FileSaveManager::SaveBoards(File()) || !FileOpenManager::OpenBoardFile(File()).project)
        std::abort();
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    QuendaManager::Initialize(0);
    BoardScene::Build();
    Scene2d::LayOut();
    BoardManager();
    const auto& board = OpenProject::m_CurrentBoardView;
    for (const auto type : {ObjectModel::OBJECT_TYPE::CONE, ObjectModel::OBJECT_TYPE::BALL})
        board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type))->SetNormPosition({0.5f, 0.5f}, true);
    board->m_Ink->CreateStroke({{0.3f, 0.5f}, {0.4f, -0.5f}});
    board->m_FieldModel.fieldPhotoTextureBytes = QByteArray(1000, 'x'); // long enough to be read apart
    board->m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::PHOTO);
    FileManagerSettings::m_Encrypt = false;
    FileSaveManager::SaveBoards(File());
    const QByteArray whole = Storage::Read(File()).value_or(QByteArray());
    return {whole.toStdString()};
}
