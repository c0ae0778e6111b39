#pragma once

#include "engine/Handle.h"
#include "engine/Picture.h"
#include "viewer/ViewerFigures.h"

#include <array>
#include <map>

class ViewerMessage;

/// What the other program has placed on the field, by its numbers, and how both teams look.
class ViewerObjects
{
public:
    enum Team
    {
        HOME,
        AWAY,
        NO_TEAM
    };
    struct Placed
    {
        Handle<SceneObject> object;
        ItemType type = ItemType::UNKNOW;
        int team = NO_TEAM;
        QString label; ///< number, "-", name
    };
    struct Side
    {
        bool isFlipped = false; ///< faces the other way than at first: home to the left, away to the right
        bool isShown = true;
        bool showsNumbers = true;
        bool showsNames = false;
    };

    static bool IsTeam(int team) { return team == HOME || team == AWAY; }

    /// Below an object in whose space the viewer's units count.
    explicit ViewerObjects(SceneObject* field) : m_Field(field) {}

    const std::map<int, Placed>& All() const { return m_Objects; }
    const Side& Of(int team) const { return m_Sides[size_t(team)]; }
    Side* Edit(int team); ///< what labels show; none for other numbers

    void Add(const ViewerMessage& message); ///< all or nothing
    void Move(int id, float x, float z);
    bool Has(int id) const { return m_Objects.contains(id); }
    void Remove(int id);

    int Scale() const { return m_Scale; }
    void ScaleObjects(int scale); ///< 0 small, 1 medium, 2 large; others change nothing
    void FlipTeam(int team, bool isFlipped);
    void ShowTeam(int team, bool isShown);
    /// Of the home players, the away players, and both goalkeepers.
    void SetKit(int slot, std::shared_ptr<Picture> picture);

private:
    void Seat(const Placed& placed, float x, float z);
    void ShowOrHide(const Placed& placed);

    Handle<SceneObject> m_Field;
    ViewerFigures m_Figures;
    std::map<int, Placed> m_Objects;
    std::array<Side, 2> m_Sides;
    int m_Scale = 0;
};
