#pragma once

#include "scene2d/SelectableObjectBehaviour.h"

#include <QUuid>

class AnimatedObjectView;
class ItemView;
class ObjectView;
struct AnimatedPlayerPlayBuffer;

/// On the scene object of a player, item or text: holds the view that the object shows, keeps the view's place in step
/// with the object's, and does for items and texts what a selection can do. A player's object shows another view on
/// each board; items and texts keep theirs.
class ObjectGameObject : public SelectableObjectBehaviour
{
public:
    std::weak_ptr<AnimatedObjectView> m_CurrentObjectView;

    /// The selection that it belongs to was moved there, or deleted (off the field): it is to be dropped as by hand.
    inline static Event<const std::shared_ptr<AnimatedObjectView>&, Vector2, bool> LetGo;

    /// What shows a view, or none.
    static ObjectGameObject* Of(const ObjectView& view);
    static std::shared_ptr<AnimatedObjectView> ViewOf(const SceneObject* object); ///< none for what is no board object
    template <class View>
    static ObjectGameObject* Of(const std::shared_ptr<View>& view)
    {
        return view ? Of(*view) : nullptr;
    }

    /// Puts the object where the view is, or out of sight for a view off the field.
    virtual void SetObjectView(const std::shared_ptr<AnimatedObjectView>& view);
    /// Moves the object and its view.
    virtual void SetPosition(float x, float y, float z);
    void SetPosition(float x, float y); ///< at the depth that it has
    void SetPosition(Vector3 position) { SetPosition(position.x, position.y, position.z); }
    /// Moves the object alone, as playback wants it.
    virtual void SetPosition(const AnimatedPlayerPlayBuffer& moment);
    /// While it is pulled out of the interface: on the board it has not moved yet.
    void CarryTo(Vector3 place);
    virtual void SetRotation(Vector3 eulerAngles);
    virtual void MultiplyLocalScale(float factor);
    virtual void SetLocalScale(Vector3 scale);
    virtual void RemoveFromField();
    virtual void Hide();
    void Show(bool show);
    /// The user, or a file, has just put the object on the field.
    virtual void OnDroppedInField() {}

    QUuid GetGuid() const;
    /// A button is held or a finger is down.
    static bool IsUserInputPresent();

    bool canMove() const override;
    std::shared_ptr<void> GetAssociatedObject() const override;
    SceneObject* GetRootGameObject() const override { return Object(); }
    QString GetObjectDebugName() const override;
    std::optional<Sprite> GetPreviewSprite() const override;
    void Rotate() override;
    SelectableObjectBehaviour* Duplicate(Vector3 way) override;
    void SetColor(Color color) override;
    void SetShowIn3D(bool show) override;
    void SetLocked(bool locked) override;
    bool ScaleUp() override { return ChangeScale(true); }
    bool ScaleDown() override { return ChangeScale(false); }
    void Delete() override;
    void Move(Vector3 way) override;
    Vector3 GetObjectPosition(POSITION_REF reference) const override;
    void SetObjectPosition(Vector3 position, POSITION_REF reference) override;
    bool WouldMoveRemoveObject(Vector3 way) const override;
    void FinishDragAndReleaseObject(bool inField, Vector3 way) override;
    bool GetCurrentLocked() const override;
    Color GetCurrentColor() const override;
    bool GetCurrentShowIn3D() const override;

protected:
    template <class View>
    std::shared_ptr<View> ViewAs() const
    {
        return std::dynamic_pointer_cast<View>(m_CurrentObjectView.lock());
    }

private:
    bool ChangeScale(bool up);
    static std::optional<Sprite> MakeSpriteForRegularObject(const ItemView& item);
};
