/*
 * Keeps the trails of one board and turns them into text and back. Entries are separated by
 * semicolons, and their target, colour, visibility and duration by colons; GetTrailsString and
 * ReadTrail have to agree on that order. Trails are shared pointers, and lookups compare the
 * pointers, not the contents.
 */
#include "board/Trails.h"

#include "board/StoredText.h"
#include "engine/Guid.h"

#include <algorithm>

namespace {

std::shared_ptr<TrailView> ReadTrail(const QString& entry)
{
    const QStringList fields = entry.split(':');
    // value() copes with an index past the end, so a short entry can be read without a check.
    const std::optional<QUuid> target = Guid::FromText(fields.value(0));
    const std::optional<Color> color = StoredText::ToColor(fields.value(1));
    const std::optional<bool> visible = StoredText::ToBool(fields.value(2));
    // An entry of three fields gets the default duration of 0.25; a fourth field that is there
    // must read.
    const std::optional<float> duration = fields.size() > 3 ? Text::ToFloat(fields[3]) : TrailView().duration;
    if (!target || !color || !visible || !duration)
        return nullptr;
    return std::make_shared<TrailView>(TrailView{*target, *visible, *color, *duration});
}

} // namespace

float TrailView::GetDurationValue() const
{
    // The stored fraction is scaled by 12 seconds and kept within 2 to 12: 0.25 gives 3 seconds,
    // while 0.1 gives 1.2 and is raised to 2.
    return std::clamp(duration * MAX_DURATION, MIN_DURATION, MAX_DURATION);
}

std::shared_ptr<TrailView> Trails::AddNewTrail()
{
    return trailList.emplace_back(std::make_shared<TrailView>());
}

void Trails::CopyTrail(const TrailView& source)
{
    // The list gets a trail of its own, so later changes to it do not reach the source.
    trailList.push_back(std::make_shared<TrailView>(source));
}

std::shared_ptr<TrailView> Trails::AddPlayerToTrail(int index, const QUuid& player)
{
    // An index outside the list, negative ones included, makes at() throw before anything changes,
    // so the plain access below is in range.
    trailList.at(index)->AddObject(player);
    return trailList[index];
}

std::shared_ptr<TrailView> Trails::AddPlayerToTrail(const std::shared_ptr<TrailView>& trail, const QUuid& player)
{
    // A trail from another list is left unchanged.
    if (std::find(trailList.begin(), trailList.end(), trail) == trailList.end())
        return nullptr;
    trail->AddObject(player);
    return trail;
}

void Trails::SwitchPlayerInAllGodfingers(const QUuid& oldPlayer, const QUuid& newPlayer)
{
    for (const auto& trail : trailList)
        if (trail->targetObject == oldPlayer)
            trail->targetObject = newPlayer;
}

void Trails::RemoveTrail(const std::shared_ptr<TrailView>& trail)
{
    // The argument may refer to an element of this very list, which erasing moves about; the copy
    // keeps the value to compare with steady.
    std::erase(trailList, std::shared_ptr(trail));
}

QString Trails::GetTrailsString() const
{
    QStringList entries;
    for (const auto& trail : trailList)
        entries += QStringList{Guid::ToText(trail->targetObject), StoredText::FromColor(trail->color),
                               StoredText::FromBool(trail->isVisible), Text::FromFloatExactly(trail->duration)}
                       .join(':');
    return entries.join(';');
}

void Trails::ReadString(const QString& stored)
{
    Clear();
    // Empty parts are skipped, so a closing semicolon does no harm. The first entry that does not
    // read also discards those read before it.
    for (const QString& entry : stored.split(';', Qt::SkipEmptyParts)) {
        std::shared_ptr<TrailView> trail = ReadTrail(entry);
        if (!trail)
            return Clear();
        trailList.push_back(std::move(trail));
    }
}
