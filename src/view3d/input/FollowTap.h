#pragma once

#include "engine/Component.h"
#include "engine/Handle.h"
#include "engine/Vectors.h"

#include <vector>

class Renderer;
class SceneObject;
class SelectionDisk;

/// On each camera of the 3D view: a tap on a player or an item makes the camera look at it and opens the tool for it; a
/// tap on the field lets it go. Or the camera looks through the player's eyes.
class FollowTap : public Component
{
public:
    Handle<SceneObject> defaultTarget; ///< looked at when nothing is chosen

    void SetTarget(SceneObject* target, bool eye);           ///< none: lets go
    void SetDiskCameraTarget(SceneObject* target, bool eye); ///< the disk and the camera alone
    void ClearTarget();

    static void CloseTools(); ///< those that a tap opens

    /// Through whose eyes the view is: it shows neither his body nor his name. None: he is seen again. Once more for
    /// the same one hides what he has got since.
    static void HideFromItself(SceneObject* player);
    inline static Handle<SceneObject> hiddenPlayer;

    inline static Handle<SelectionDisk> selectionDisk; ///< of all cameras

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnTap(Vector2 place);

    inline static std::vector<Handle<Renderer>> s_HiddenBody;
};
