#pragma once

#include "engine/Camera.h"
#include "view3d/Board3DManager.h"
#include "view3d/LabelSheet.h"

#include <optional>

class PlayerModel;

/// Names and numbers over the players of the 3D view, in the colours of their teams: as large for those who are far
/// away as for those who are near, and over all else in the picture.
class NameTags : public Component
{
public:
    explicit NameTags(const Board3DManager& manager) : m_Manager(manager) {}
    /// The players, their names or colours are others, or the user wants other tags.
    void Renew();
    /// Empty for one who has none.
    static QString TextFor(const PlayerModel& player);

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    struct Tag
    {
        Handle<Collider> player;
        QString text;
        Color ground;
        Color letters;
        Rect place; ///< on the sheet
    };

    void Paint(float pixels); ///< for one of the tag's own
    void Draw(const Camera& camera);
    std::optional<Vector3> PlaceOver(const Collider& player, const Camera::View& view) const;

    const Board3DManager& m_Manager;
    std::vector<Tag> m_Tags;
    bool m_IsOverOutline = true;  ///< over all that is seen of the player, or else over his middle
    float m_PaintedPixels = 0.0f; ///< 0: not painted yet
    float m_ShownMultiplier = 1.0f;
    std::optional<LabelSheet> m_Sheet;
};
