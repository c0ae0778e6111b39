#pragma once

#include "board/FieldModel.h"
#include "board/View3DStadium.h"
#include "engine/Component.h"

#include <optional>
#include <vector>

class BoxCollider;

/// What the team plays in: a stadium, of which there is one at a time, and the ground with the board's field drawing.
class View3D : public Component
{
public:
    using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;
    using FieldTexture = FieldModel::FieldTexture;

    // ---- The stadium
    /// Builds it unless it stands already, and takes over its light, its haze and its limits for cameras.
    void SetupStadiumSync(STADIUM_MODEL stadium, FieldTexture field);
    Task ChangeStadiumAsync(STADIUM_MODEL stadium, FieldTexture field);
    void ReleaseCurrentStadium();
    std::optional<STADIUM_MODEL> GetCurrentStadium() const;
    void ApplyEnvironmentSettings(FieldTexture field);
    void ShowStands(bool visible);
    void SetStandsColors(const std::vector<Color>& colors, bool rainbow);
    void RefreshCustomStands();

    // ---- The ground
    void SetFieldTexture();               ///< shows the drawing of the current board's field, …
    void SetCustomFieldTexture();         ///< … or its photo
    void SetupCollider(BoxCollider* box); ///< as large as the current board's field
    float GetFieldTextureElementsScaleMultiplier() const;
    bool FieldTextureMayHaveStands() const { return GetFieldTextureElementsScaleMultiplier() == 1.0f; }
};
