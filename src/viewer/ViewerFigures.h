#pragma once

#include "engine/SceneObject.h"
#include "view3d/items/ItemBodies.h"

#include <map>
#include <memory>

class Material;
class Picture;

/// As the other program numbers them.
enum class ItemType
{
    UNKNOW,
    SOCCER_PLAYER,
    SOCCER_GK,
    SOCCER_BALL,
    SOCCER_CONE,
    SOCCER_DISCCONE,
    SOCCER_STICK,
    SOCCER_FLAGSTICK,
    SOCCER_LADDERH,
    SOCCER_LADDERV,
    SOCCER_RING,
    SOCCER_COACH_BLACK,
    SOCCER_COACH_BROWN,
    SOCCER_COACH_YELLOW
};

/// Makes what stands on the viewer's field. All of a kind share their body, all of a team what they wear.
class ViewerFigures
{
public:
    static constexpr float UNITS_PER_METRE = 2.1f;
    static constexpr float GROUND = 0.48f; ///< its height

    static bool IsPlayer(ItemType type) { return type == ItemType::SOCCER_PLAYER || type == ItemType::SOCCER_GK; }
    static bool IsCoach(ItemType type) { return type >= ItemType::SOCCER_COACH_BLACK; }
    static bool HasColor(ItemType type) { return type == ItemType::SOCCER_DISCCONE || type == ItemType::SOCCER_RING; }

    /// How large it is, and how high it then stands, in the sizes small, medium and large.
    static Vector3 ScaleOf(ItemType type, int scale);
    static float HeightOf(ItemType type, int scale);

    SceneObject* Create(ItemType type, int team, Color color, SceneObject* parent);
    void SetKit(ItemType type, int team, std::shared_ptr<Picture> picture);

private:
    using Wearer = std::pair<ItemType, int>; ///< with the team
    void CreatePerson(Wearer wearer, SceneObject* root);
    void CreateItem(ItemType type, Color color, SceneObject* root);
    std::shared_ptr<Texture> Dress(Wearer wearer) const;

    std::map<ItemType, ItemBody> m_Bodies;
    std::map<Wearer, std::shared_ptr<Material>> m_Clothes;
    std::map<Wearer, std::shared_ptr<Picture>> m_Kits;
};
