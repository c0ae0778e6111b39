/*
 * Owns the text boxes of one board, from creation and duplication to removal. A new text enters
 * the list, gets its properties, is announced through ObjectView::Made and is then laid out; a
 * copy goes through the same steps before it takes over the source's state. Scene objects are
 * released here explicitly, both for a single text and for the whole list.
 */
#include "board/TextObjects.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"

std::shared_ptr<TextView> TextObjects::AddNewText(std::shared_ptr<ObjectModel> model, BoardView& board,
                                                  const TextView::TextProperties& properties, bool verifyFontSize)
{
    const bool animated = board.m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
    // The last argument makes the text start as not movable. The local pointer is a share of its
    // own, so it stays valid if the list reallocates.
    const auto text = textList.emplace_back(std::make_shared<TextView>(std::move(model), animated, false));
    text->SetTextProperties(properties);
    text->currentScale2D = OpenProject::lastGlobalCamera.GetObjectScale();
    ObjectView::Made(*text);
    // Must follow SetTextProperties, as it works out size and width from those properties.
    text->SetGameObjectProperties(verifyFontSize);
    return text;
}

std::shared_ptr<TextView> TextObjects::AddNewText(std::shared_ptr<ObjectModel> model)
{
    // With false the font size is derived from the height: the default height of 1 gives size 0.
    return AddNewText(std::move(model), *OpenProject::m_CurrentBoardView, TextView::TextProperties::ForCurrentBoard(),
                      false);
}

std::shared_ptr<TextView> TextObjects::CopyText(const TextView& source, BoardView& board)
{
    // The copy gets a model of its own. Passing true lets the stored font size win where it
    // disagrees with the height.
    const auto copy =
        AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT), board, source.properties, true);
    // Comes after AddNewText, which would otherwise reset the angle and the pinned state taken
    // from the source.
    source.CopyObjectViewTo(*copy);
    copy->m_IsLocked = source.m_IsLocked;
    copy->m_NotMovable = source.m_NotMovable;
    return copy;
}

void TextObjects::RemoveText(const std::shared_ptr<TextView>& text)
{
    // A text that is not in this list is left alone: no event, no release.
    if (!std::erase(textList, std::shared_ptr(text)))
        return;
    if (const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock())
        text->LeaveAnimation(*board);
    Removed(text);
    text->ReleaseGameObject();
}

void TextObjects::Clear()
{
    // Unlike RemoveText, this neither raises Removed nor takes the texts out of the animation.
    for (const auto& text : textList)
        text->ReleaseGameObject();
    textList.clear();
}
