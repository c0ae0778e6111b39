#pragma once

#include "board/FieldModel.h"
#include "engine/Camera.h"

#include <array>

class Animated3DPlayer;
class Board3DManager;
class Mesh;
class Renderer;

/// The small map of the 3D view: the field from above with its ink and zones, and a disk for each player and each ball,
/// whatever their sizes. Whoever has a ball stands out. No other camera sees the disks.
class PlayerOverview : public Component
{
public:
    static constexpr QLatin1StringView CAMERA{"Overview Camera"}; ///< that of the window

    explicit PlayerOverview(const Board3DManager& manager) : m_Manager(manager) {}
    /// Width by height of what the map shows.
    static float Aspect();
    /// For pictures of the view: its frame, then the map. Each leaves the rest of the picture as it is.
    std::array<Camera*, 2> PictureCameras(Rect frame, Rect map, Color frameColor) const;

protected:
    void OnCreated() override;

private:
    Camera* AddCamera(const QString& name);
    void Show(Camera& camera);
    void ShowLines();
    void AddPerson(const Animated3DPlayer& person);
    void AddDisk(Vector3 place, float radius, Color color);

    const Board3DManager& m_Manager;
    Camera* m_PictureFrame = nullptr;
    Camera* m_PictureCamera = nullptr;
    std::shared_ptr<Mesh> m_Mesh;
    Renderer* m_Disks = nullptr;
    Renderer* m_Lines = nullptr; ///< bolder than the field's, which would hardly be seen
    FieldModel::FieldTexture m_Drawn = FieldModel::FieldTexture::NONE;
};
