#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "view3d/stadium/SoccerStandDownloader.h"

/// The rows of seats of a stadium, in its three colours. The remote configuration may have other ones, and pictures
/// that cover the seats.
class Soccer3DStand : public Component
{
public:
    static constexpr int COLORS = 3;

    void AddRows(int color, MeshRenderer* rows) { m_Groups[color].rows.push_back(rows); }
    void SetupBaseColors(const std::vector<Color>& colors, bool rainbow);
    void RefreshSettings(); ///< after the user allowed or forbade what comes from elsewhere

protected:
    void OnStarted() override { DownloadRemoteSettings(); }
    void OnFrame() override;

private:
    using Settings = SoccerStandMaterialRemoteSettings;
    struct Group
    {
        std::vector<Handle<MeshRenderer>> rows;
        std::pair<Color, bool> painted{Color::Clear(), false}; ///< colour, or all of them
        std::optional<Settings> appliedSettings;
        std::vector<std::shared_ptr<Texture>> sprites;
    };
    void DownloadRemoteSettings();
    void Paint(Group& group, Color color, bool rainbow);
    void ApplyTexture(Group& group, const Picture* pixelTexture);
    void ShowSprite(const Group& group);

    std::array<Group, COLORS> m_Groups;
    std::vector<Color> m_Colors; ///< as last set
    bool m_Rainbow = false;
};
