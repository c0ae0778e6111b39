#pragma once

#include "engine/Camera.h"
#include "engine/Model.h"
#include "engine/Renderer.h"

/// Shows a model in a pose: from near by in all its triangles, from afar in few.
class ModelRenderer : public Renderer
{
public:
    ModelRenderer(std::shared_ptr<Model> model, std::shared_ptr<Material> material);

    const std::shared_ptr<Model>& CurrentModel() const { return m_Model; }
    void SetModel(std::shared_ptr<Model> model); ///< stands at rest
    /// One of the model's, or one made for the moment: its rows and its box count.
    void SetPose(const ModelFormat::Pose& pose);
    using Rows = float[ModelFormat::BONES * 3][4];
    const Rows& PoseRows() const { return m_Rows; }

    /// The level of detail for a camera, 0 the finest.
    int LevelFor(const Camera::View& view);
    static constexpr int COARSEST = ModelFormat::LEVELS - 1;

    std::shared_ptr<Mesh> CurrentMesh() override { return nullptr; } ///< the model is drawn as it is
    Bounds LocalBounds() override { return m_Box; }

private:
    std::shared_ptr<Model> m_Model;
    Rows m_Rows = {};
    Bounds m_Box;
};
