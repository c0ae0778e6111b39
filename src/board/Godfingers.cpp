/*
 * Holds the player highlights of a board and turns them into text and back. Entries are joined by
 * semicolons, and the fields of one by colons: player, colour, visibility, key frames. Reading is
 * all or nothing, since one bad entry empties the list.
 */
#include "board/Godfingers.h"

#include "board/StoredText.h"
#include "engine/Guid.h"

namespace {

std::shared_ptr<GodfingerView> ReadGodfinger(const QString& entry)
{
    const QStringList fields = entry.split(':');
    const std::optional<QUuid> player = Guid::FromText(fields.value(0));
    // Some have three parts only: the alpha is always the same.
    const std::optional<Color> color = StoredText::ToColor(fields.value(1).section(',', 0, 2) + QStringLiteral(",1"));
    const std::optional<bool> visible = StoredText::ToBool(fields.value(2));
    // Frames that do not read fall back to the defaults and do not reject the entry, unlike the
    // three fields before.
    const StoredText::Frames frames = StoredText::ToFrames(fields.value(3)).value_or(StoredText::Frames());
    if (!player || !color || !visible)
        return nullptr;
    // The stored alpha is dropped: "r,g,b,a" and "r,g,b" both end up at 0.15.
    return std::make_shared<GodfingerView>(
        GodfingerView{*player, *visible, color->WithAlpha(GodfingerView::DEFAULT_ALPHA), frames.start, frames.end});
}

} // namespace

std::shared_ptr<GodfingerView> Godfingers::AddGodfinger()
{
    return godfingerList.emplace_back(std::make_shared<GodfingerView>());
}

void Godfingers::CopyGodfinger(const GodfingerView& source)
{
    godfingerList.push_back(std::make_shared<GodfingerView>(source));
}

void Godfingers::RemoveGodfinger(const std::shared_ptr<GodfingerView>& view)
{
    // Erasing shifts elements while it still compares, so a view that refers into the list itself
    // would change under it. The copy keeps the value fixed.
    std::erase(godfingerList, std::shared_ptr(view));
}

void Godfingers::SwitchPlayerInAllGodfingers(const QUuid& oldPlayer, const QUuid& newPlayer)
{
    for (const auto& view : godfingerList)
        if (view->playerGuid == oldPlayer)
            view->playerGuid = newPlayer;
}

QString Godfingers::GetGodfingersString() const
{
    QStringList entries;
    for (const auto& view : godfingerList)
        entries +=
            QStringList{Guid::ToText(view->playerGuid), StoredText::FromColor(view->color),
                        StoredText::FromBool(view->isVisible), StoredText::FromFrames(view->startIndex, view->endIndex)}
                .join(':');
    return entries.join(';');
}

void Godfingers::ReadString(const QString& stored)
{
    Clear();
    for (const QString& entry : stored.split(';', Qt::SkipEmptyParts)) {
        std::shared_ptr<GodfingerView> view = ReadGodfinger(entry);
        if (!view)
            return Clear();
        godfingerList.push_back(std::move(view));
    }
}
