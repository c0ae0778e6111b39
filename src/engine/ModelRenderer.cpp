/*
 * Holds what is needed to draw a model in a pose, and picks its level of detail by its height in
 * the picture. SetModel goes back to the pose at rest, so SetPose has to come after it.
 */
#include "engine/ModelRenderer.h"

#include "engine/Scene.h"

#include <algorithm>

namespace {

/// Models that stand at least so high in the picture get a finer level.
constexpr float PIXELS[] = {400.0f, 110.0f};
// LevelFor counts the limits that are missed, so their number is also the highest level it can
// return.
static_assert(std::size(PIXELS) == ModelRenderer::COARSEST);

Bounds Box(const float (&lowest)[3], const float (&highest)[3])
{
    return Bounds::FromMinMax({lowest[0], lowest[1], lowest[2]}, {highest[0], highest[1], highest[2]});
}

} // namespace

ModelRenderer::ModelRenderer(std::shared_ptr<Model> model, std::shared_ptr<Material> material)
{
    SetModel(std::move(model));
    SetSharedMaterial(std::move(material));
}

void ModelRenderer::SetModel(std::shared_ptr<Model> model)
{
    m_Model = std::move(model);
    m_Box = m_Model ? Box(m_Model->Header().Lowest, m_Model->Header().Highest) : Bounds();
    // Three rows a bone, with 1 on the diagonal and no shift in the last column: every bone leaves
    // its points where they are at rest.
    for (int row = 0; row < int(std::size(m_Rows)); ++row)
        for (int column = 0; column < 4; ++column)
            m_Rows[row][column] = row % 3 == column ? 1.0f : 0.0f;
    Scene::MarkChanged();
}

void ModelRenderer::SetPose(const ModelFormat::Pose& pose)
{
    // The rows are copied, so the pose need not outlive this call.
    std::copy_n(&pose.Rows[0][0], std::size(m_Rows) * 4, &m_Rows[0][0]);
    m_Box = Box(pose.Lowest, pose.Highest);
    Scene::MarkChanged();
}

// Needs a model, as its header is read.
int ModelRenderer::LevelFor(const Camera::View& view)
{
    // By its height at rest: whoever falls down or jumps looks the same.
    const float height = (m_Model->Header().Highest[1] - m_Model->Header().Lowest[1]) * Object()->WorldScale().y;
    const float pixels = height * view.ScaleAt(WorldBounds().center);
    // 500 pixels miss no limit and give level 0, 250 miss the first and give 1, 50 miss both and
    // give 2.
    return int(std::ranges::count_if(PIXELS, [pixels](float least) { return pixels < least; }));
}
