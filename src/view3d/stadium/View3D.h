#pragma once

#include "board/FieldModel.h"
#include "board/View3DStadium.h"
#include "engine/Component.h"
#include "engine/Daylight.h"

#include <memory>
#include <optional>
#include <vector>

class BoxCollider;
class FieldEquipment;
class Ground3D;
class MeshRenderer;
struct StadiumDesign;
struct View3DEnvironmentSettings;

/// What the team plays in: a stadium, of which there is one at a time, and the ground with the board's field drawing.
class View3D : public Component
{
public:
    using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;
    using FieldTexture = FieldModel::FieldTexture;

    View3D();
    ~View3D() override;

    // ---- The stadium
    /// Builds it unless it stands already, and takes over its light, its haze and its limits for cameras. What is new
    /// has no colours yet.
    void SetupStadiumSync(STADIUM_MODEL stadium, FieldTexture field);
    Task ChangeStadiumAsync(STADIUM_MODEL stadium, FieldTexture field);
    void ReleaseCurrentStadium();
    /// What stands, which in some sports is not the one that was asked for.
    std::optional<STADIUM_MODEL> GetCurrentStadium() const;
    void ApplyEnvironmentSettings(FieldTexture field);
    void ShowStands(bool visible); ///< in eight-bit mode there is nothing round the field
    /// The first three count; without them the stands have the stadium's own.
    void SetStandsColors(const std::vector<Color>& colors, bool rainbow);
    std::array<Color, 3> DefaultStandsColors() const;
    void RefreshCustomStands();

    // ---- The ground
    void SetFieldTexture();               ///< shows the drawing of the current board's field, …
    void SetCustomFieldTexture();         ///< … or its photo
    void SetDefaultShader(bool eightBit); ///< from the next drawing on: plain colours, and lines that stay visible
    void SetupCollider(BoxCollider* box); ///< as large as the current board's field
    float GetFieldTextureElementsScaleMultiplier() const;
    std::vector<Bounds> Goals() const; ///< that belong to the field
    /// They are as large as the sport's own field; round another, people would be giants, or dwarfs.
    bool FieldTextureMayHaveStands() const;

protected:
    void OnCreated() override;

private:
    void Build(const StadiumDesign& design);
    void LimitCameras();
    void ShowBoards(bool visible);

    std::unique_ptr<Ground3D> m_Ground;
    std::unique_ptr<FieldEquipment> m_Equipment;
    Handle<MeshRenderer> m_Sky;
    Handle<SceneObject> m_Stadium;
    Handle<SceneObject> m_OpenGround; ///< in place of the stands
    FieldTexture m_OpenField = FieldTexture::NONE;
    bool m_IsEightBit = false;
    const StadiumDesign* m_Design = nullptr; ///< of the stadium; stays when that has gone
    const View3DEnvironmentSettings* m_Environment = nullptr;
    std::shared_ptr<const Daylight> m_Light; ///< of that
};
