#pragma once

#include "engine/ModelFormat.h"

#include <QByteArray>

#include <cstring>
#include <vector>

/// The bytes of a small model: a standing square, 2 wide and high, whose lower edge follows the first bone and whose
/// upper edge the second. The coarser levels lack its right half, then all.
class TestModel
{
public:
    TestModel()
    {
        m_Header.Magic = ModelFormat::MAGIC;
        for (const float x : {-1.0f, 0.0f, 1.0f})
            for (const float y : {0.0f, 2.0f})
                Vertices.push_back({{x, y, 0}, {0, 0, -32767}, 32767, {}, {std::uint8_t(y / 2)}, {255}});
        Indices = {0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5};
        m_Header.Levels[0] = {0, 12, 6};
        m_Header.Levels[1] = {0, 6, 4};
        m_Header.Levels[2] = {0, 3, 3};
        std::memcpy(m_Header.Lowest, std::vector{-1.0f, 0.0f, 0.0f}.data(), 12);
        std::memcpy(m_Header.Highest, std::vector{1.0f, 2.0f, 0.0f}.data(), 12);
    }

    std::vector<ModelFormat::Vertex> Vertices;
    std::vector<std::uint16_t> Indices;

    QByteArray Bytes() const
    {
        ModelFormat::Header header = m_Header;
        QByteArray bytes(sizeof(header), 0);
        const auto add = [&bytes](const auto& list) {
            bytes.append(QByteArray((16 - bytes.size() % 16) % 16, 0));
            const auto place = std::uint32_t(bytes.size());
            bytes.append(reinterpret_cast<const char*>(list.data()), qsizetype(list.size() * sizeof(list[0])));
            return place;
        };
        header.VertexCount = std::uint32_t(Vertices.size());
        header.VerticesAt = add(Vertices);
        header.IndexCount = std::uint32_t(Indices.size());
        header.IndicesAt = add(Indices);
        header.FileSize = std::uint32_t(bytes.size());
        std::memcpy(bytes.data(), &header, sizeof(header));
        return bytes;
    }

private:
    ModelFormat::Header m_Header = {};
};
