#pragma once

#include "board/FieldModel.h"
#include "engine/SceneObject.h"

/// What stands on a field for good: goals, posts, baskets, nets and the boards of rinks, as large as the field's
/// drawing has them.
class FieldEquipment
{
public:
    explicit FieldEquipment(SceneObject* parent) : m_Parent(parent) {}

    void Show(const FieldModel& field, bool eightBit); ///< with posts that are seen in large pixels
    void Clear();                                      ///< photos have what they show
    std::vector<Bounds> Goals() const;                 ///< or baskets, or posts: what stands at the ends

    /// Across the middle, in metres; 0 where there is none.
    static float NetHeight(FieldModel::FieldTexture drawing);
    static bool IsBehindGoalLine(Vector3 place, FieldModel::FieldTexture drawing); ///< never on fields without goals
    static bool IsInGoal(Vector3 place, FieldModel::FieldTexture drawing);
    static std::optional<Vector3> BasketOver(Vector3 place, FieldModel::FieldTexture drawing);

private:
    Handle<SceneObject> m_Parent;
    Handle<SceneObject> m_Shown;
    FieldModel::FieldTexture m_Drawing = FieldModel::FieldTexture::NONE;
    bool m_HasGoals = false;
    bool m_IsEightBit = false;
};
