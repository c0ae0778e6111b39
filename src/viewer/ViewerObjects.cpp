/*
 * Keeps the objects on the field by their id and applies to them what holds for all: the size, and
 * for each team its direction, visibility and kit. Add reads a message, has ViewerFigures make the
 * object and brings it in line with the current settings. Later changes of a setting go through
 * the objects already there, so both ways lead to the same state. Seat and ShowOrHide are shared
 * by the two.
 */
#include "viewer/ViewerObjects.h"

#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "viewer/ViewerMessage.h"

namespace {

// Items have one tag whatever their team; people get the team appended, such as "Goleiro|Home" for
// the home goalkeeper, unless they have none.
QString TagOf(ItemType type, int team)
{
    static const std::map<ItemType, QString> s_Items = {
        {ItemType::SOCCER_BALL, QStringLiteral("Bola")},
        {ItemType::SOCCER_CONE, QStringLiteral("Cone")},
        {ItemType::SOCCER_DISCCONE, QStringLiteral("DiscCone")},
        {ItemType::SOCCER_STICK, QStringLiteral("Stick")},
        {ItemType::SOCCER_FLAGSTICK, QStringLiteral("FlagStick")},
        {ItemType::SOCCER_LADDERH, QStringLiteral("LadderH")},
        {ItemType::SOCCER_LADDERV, QStringLiteral("LadderV")},
        {ItemType::SOCCER_RING, QStringLiteral("Ring")},
    };
    if (const auto item = s_Items.find(type); item != s_Items.end())
        return item->second;
    const QString person = ViewerFigures::IsCoach(type)  ? QStringLiteral("Coach")
                           : type == ItemType::SOCCER_GK ? QStringLiteral("Goleiro")
                                                         : QStringLiteral("Jogador");
    return team == ViewerObjects::HOME   ? person + QStringLiteral("|Home")
           : team == ViewerObjects::AWAY ? person + QStringLiteral("|Away")
                                         : person;
}

} // namespace

void ViewerObjects::Add(const ViewerMessage& message)
{
    // An id that is taken keeps its object, and an unknown kind is passed over; neither throws,
    // unlike a field that cannot be read.
    const int id = message.Integer(1);
    if (m_Objects.contains(id))
        return;
    const int kind = message.Integer(2);
    if (kind <= int(ItemType::UNKNOW) || kind > int(ItemType::SOCCER_COACH_YELLOW))
        return;
    // All is read before anything is made: a broken line leaves nothing behind.
    Placed placed;
    placed.type = ItemType(kind);
    const bool isPlayer = ViewerFigures::IsPlayer(placed.type);
    const bool isPerson = isPlayer || ViewerFigures::IsCoach(placed.type);
    const float x = message.Real(3);
    const float z = message.Real(5);
    float yaw = isPerson ? message.Real(6) : 0.0f;
    // A player with no field 7, or with another number in it, has no team. Coaches count as away
    // without being asked.
    if (isPlayer && message.Has(7))
        placed.team = IsTeam(message.Integer(7)) ? message.Integer(7) : NO_TEAM;
    else if (ViewerFigures::IsCoach(placed.type))
        placed.team = AWAY;
    if (isPlayer && message.Has(8))
        placed.label = message.Text(8);
    // Field 8 has two meanings: the label of a player, or the colour of a disc cone or ring, which
    // must have it.
    const Color color = ViewerFigures::HasColor(placed.type) ? message.Paint(8) : Color::White();

    SceneObject* const object = m_Figures.Create(placed.type, placed.team, color, m_Field);
    object->Tag = TagOf(placed.type, placed.team);
    placed.object = object;
    // Who joins a flipped team is turned like the rest: 90 becomes -90.
    if (IsTeam(placed.team) && m_Sides[size_t(placed.team)].isFlipped)
        yaw = -yaw;
    object->SetLocalEuler({0, yaw, 0});
    Seat(placed, x, z);
    ShowOrHide(placed);
    m_Objects[id] = placed;
}

// The height stays, since it depends on kind and size. An unknown id throws, so ask Has first;
// Remove just ignores one.
void ViewerObjects::Move(int id, float x, float z)
{
    SceneObject* const object = m_Objects.at(id).object;
    object->SetLocalPosition({x, object->LocalPosition().y, z});
}

void ViewerObjects::Remove(int id)
{
    const auto found = m_Objects.find(id);
    if (found == m_Objects.end())
        return;
    found->second.object->Destroy();
    m_Objects.erase(found);
}

void ViewerObjects::Seat(const Placed& placed, float x, float z)
{
    placed.object->SetLocalScale(ViewerFigures::ScaleOf(placed.type, m_Scale));
    placed.object->SetLocalPosition({x, ViewerFigures::HeightOf(placed.type, m_Scale), z});
}

void ViewerObjects::ScaleObjects(int scale)
{
    if (scale < 0 || scale > 2 || scale == m_Scale)
        return;
    // Set before the loop, because Seat reads it.
    m_Scale = scale;
    for (const auto& [id, placed] : m_Objects)
        Seat(placed, placed.object->LocalPosition().x, placed.object->LocalPosition().z);
}

// ---- Teams

ViewerObjects::Side* ViewerObjects::Edit(int team)
{
    // Happens for any number, even if no side is returned.
    Scene::MarkChanged();
    return IsTeam(team) ? &m_Sides[size_t(team)] : nullptr;
}

void ViewerObjects::FlipTeam(int team, bool isFlipped)
{
    // Only a real change may go on: the loop negates each angle, so running it twice would undo
    // it.
    if (!IsTeam(team) || std::exchange(m_Sides[size_t(team)].isFlipped, isFlipped) == isFlipped)
        return;
    for (const auto& [id, placed] : m_Objects)
        if (placed.team == team)
            placed.object->SetLocalEuler({0, -placed.object->LocalEuler().y, 0});
}

void ViewerObjects::ShowTeam(int team, bool isShown)
{
    if (!IsTeam(team))
        return;
    m_Sides[size_t(team)].isShown = isShown;
    for (const auto& [id, placed] : m_Objects)
        ShowOrHide(placed);
}

// Only the renderer is switched, so a hidden player keeps its place in the list and can still be
// moved.
void ViewerObjects::ShowOrHide(const Placed& placed)
{
    if (IsTeam(placed.team) && ViewerFigures::IsPlayer(placed.type)) // coaches stay
        placed.object->FindBelow<Renderer>()->SetEnabled(m_Sides[size_t(placed.team)].isShown);
}

void ViewerObjects::SetKit(int slot, std::shared_ptr<Picture> picture)
{
    // Slots 0 and 1 are players, 2 and 3 goalkeepers; the remainder is the team, so 3 is the away
    // goalkeeper.
    if (slot >= 0 && slot < 4)
        m_Figures.SetKit(slot < 2 ? ItemType::SOCCER_PLAYER : ItemType::SOCCER_GK, slot % 2, std::move(picture));
}
