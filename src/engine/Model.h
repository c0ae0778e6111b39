#pragma once

#include "engine/GraphicsCopy.h"
#include "engine/ModelFormat.h"

#include <QByteArray>
#include <QString>

#include <memory>
#include <span>
#include <vector>

/// A body that moves by its bones, in several levels of detail: a file of tools/models, kept as it is.
class Model
{
public:
    /// None, and a line in the log, if they are broken.
    static std::shared_ptr<Model> FromBytes(const QByteArray& bytes);
    /// One of those that stand beside the program, by name: "man". It stays from then on. None when there is none.
    static std::shared_ptr<Model> Load(const QString& name);

    const ModelFormat::Header& Header() const { return *At<ModelFormat::Header>(0); }
    std::span<const ModelFormat::Vertex> Vertices() const
    {
        return {At<ModelFormat::Vertex>(Header().VerticesAt), Header().VertexCount};
    }
    std::span<const std::uint16_t> Indices() const
    {
        return {At<std::uint16_t>(Header().IndicesAt), Header().IndexCount};
    }
    std::span<const ModelFormat::Pose> Poses() const
    {
        return {At<ModelFormat::Pose>(Header().PosesAt), Header().PoseCount};
    }
    std::span<const ModelFormat::Texel> Map() const
    {
        return {At<ModelFormat::Texel>(Header().MapAt), size_t(Header().MapSize) * Header().MapSize};
    }
    GraphicsSlot OnCard; ///< the renderer's own

private:
    template <class T>
    const T* At(size_t place) const
    {
        return reinterpret_cast<const T*>(m_Bytes.data() + place);
    }
    bool IsSound() const;

    std::vector<char> m_Bytes; ///< where vectors begin suits every type in them
};
