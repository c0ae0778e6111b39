#include "board/TextObjects.h"

#include "board/BoardManager.h"
#include "board/BoardView.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "tools/TextToolbarController.h"

std::shared_ptr<TextView> TextObjects::AddNewText(std::shared_ptr<ObjectModel> model, BoardView& board,
                                                  const TextView::TextProperties& properties, bool verifyFontSize)
{
    const bool animated = board.m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
    auto text = std::make_shared<TextView>(std::move(model), animated, false);
    text->SetTextProperties(properties);
    SceneObject* object = GameObjectManager::AddTextGameObject(*text);
    textList.push_back(text);
    text->currentScale2D = BoardManager::lastGlobalCamera.GetObjectScale();
    text->m_AssociatedGameObject = object;
    if (ObjectGameObject* component = text->Component())
        component->SetObjectView(text);
    text->SetGameObjectProperties(verifyFontSize);
    return text;
}

std::shared_ptr<TextView> TextObjects::AddNewText(std::shared_ptr<ObjectModel> model)
{
    return AddNewText(std::move(model), *BoardManager::m_CurrentBoardView, TextView::TextProperties::ForCurrentBoard(),
                      false);
}

std::shared_ptr<TextView> TextObjects::CopyText(const TextView& source, BoardView& board)
{
    const auto copy =
        AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT), board, source.properties, true);
    source.CopyObjectViewTo(*copy);
    return copy;
}

void TextObjects::RemoveText(const std::shared_ptr<TextView>& text)
{
    if (!std::erase(textList, std::shared_ptr(text)))
        return;
    TextToolbarController::ReleaseTextView(text);
    text->ReleaseGameObject();
}

void TextObjects::Clear()
{
    for (const auto& text : textList)
        text->ReleaseGameObject();
    textList.clear();
}
