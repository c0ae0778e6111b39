#pragma once

#include "board/VDCamera.h"
#include "engine/Event.h"
#include "engine/Handle.h"
#include "engine/Quaternion.h"

#include <optional>
#include <vector>

class Camera;
class SceneObject;

/// The camera that an export of the board on show is drawn with, on loan. Upright pictures see a whole field from its
/// end and a half from its side, and turn what has to be read: all is as before afterwards, whatever happened.
class LentCamera
{
public:
    /// As PresetCameras::GetThumbCamera() has them.
    LentCamera(bool validateIndex, bool isVertical, std::optional<float> aspectRatio,
               std::optional<float> expandedAspectRatio = {});
    ~LentCamera();
    LentCamera(const LentCamera&) = delete;

    Camera* Get() const { return m_Camera; }
    Camera* operator->() const { return m_Camera; }
    /// Predefined cameras are made for one shape: a narrower picture is to show the same width.
    void KeepWidth(float ownShape, float pictureShape);

private:
    void TurnWhatIsRead(int quarters);
    void TurnMark();
    void MoveTextsIn();

    const VDCamera m_Preset; ///< the board's own
    Handle<Camera> m_Camera;
    float m_FieldOfView; ///< the camera's own
    struct Placement
    {
        Handle<SceneObject> object;
        std::optional<Vector3> position;
        Quaternion rotation;
        Vector3 scale;
    };
    static void Remember(SceneObject& object, std::vector<Placement>& list);
    static void PutBack(std::vector<Placement>& list);
    std::vector<Placement> m_Turned;  ///< as it was
    std::vector<Placement> m_MovedIn; ///< the same for one picture
    Subscription m_BeforePicture;
    Subscription m_AfterPicture;
};
