#pragma once

#include "board/ObjectModel.h"
#include "engine/Event.h"
#include "engine/Handle.h"
#include "engine/Vectors.h"

#include <memory>

class BoardView;
class SceneObject;
class Stroke;

/// The place of one object on one board: where it stands, which way it faces and whether it is on the field. Owned by
/// the list that holds it: a team view, the items or the texts of a board. Whoever shows it hears of every change.
class ObjectView : public std::enable_shared_from_this<ObjectView>
{
public:
    static constexpr float HIDDEN_Z = 100.0f; ///< where objects wait that are not on the field

    explicit ObjectView(std::shared_ptr<ObjectModel> model);
    virtual ~ObjectView() = default;

    std::shared_ptr<ObjectModel> m_ObjectModel;
    float m_PositionX = 0.0f;
    float m_PositionY = 0.0f;
    float m_PositionZ = HIDDEN_Z;
    float m_Angle = 0.0f;  ///< facing, in degrees
    float m_Height = 0.0f; ///< above the field in 3D; their kind's own until a hand raises them
    int poseIndex = 0;     ///< the player's 3D pose
    bool isPoseMirrored = false;
    bool m_InField = false;
    bool m_CanFly = false;
    bool m_IsFlying = false;
    bool m_IsLocked = false;                    ///< by the user, against editing while it is on the field
    Handle<SceneObject> m_AssociatedGameObject; ///< that shows it, if anyone does

    // ---- Told within the call that makes the change
    inline static Event<ObjectView&> Made;                        ///< something is to show it, as it is now
    inline static Event<ObjectView&, const ObjectView&> MadeLike; ///< as large as another, and turned like it
    inline static Event<ObjectView&, bool> Dropped;               ///< onto the field; whether it is to be seen there
    inline static Event<ObjectView&, bool> TakenOff;              ///< the field; whether it is to be seen no more

    ObjectModel::OBJECT_TYPE m_ObjectType() const { return m_ObjectModel->type; }
    Vector3 Position() const { return {m_PositionX, m_PositionY, m_PositionZ}; }
    /// As fractions of the field: (0, 0) is its upper left corner, (1, 1) its lower right one.
    Vector2 NormPosition() const;
    /// Drops the object there, or off the field for a place outside it.
    void SetNormPosition(Vector2 position, bool updateStrokes);
    bool isTeam2() const;
    void ReleaseGameObject();

    /// The local scale that the scene object should have, by the user's sizes for players and items.
    virtual Vector3 GetLocalScaleWithPlayerScale() const;
    /// Placement and flags only; angle, height, lock and pose stay as they are.
    virtual void CopyObjectViewTo(ObjectView& destination) const;
    virtual void MirrorVertically(BoardView& board);
    virtual void MirrorHorizontally(BoardView& board);
    virtual void DropPlayerInField(bool updateGameObject, float x, float y, bool updateStrokes);
    virtual void DropPlayerOutOfField(bool updateGameObject);
    /// An ink stroke began on this object. True when the object takes it as its path.
    virtual bool OnStrokeStartedOver(const std::shared_ptr<Stroke>& stroke);

protected:
    /// About the middle of the field.
    static Vector3 Mirrored(Vector3 position, bool vertically);
    /// About the kind's own axis; whole degrees from 0 to 359.
    float Mirrored(float angle, bool vertically) const;
    /// Place and angle, and what follows from them.
    virtual void Mirror(bool vertically);
};
