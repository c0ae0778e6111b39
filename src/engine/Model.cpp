/*
 * Turns the bytes of a model file into a Model whose accessors point straight into them. FromBytes
 * copies the bytes and lets IsSound check them once; Load finds the file by name and keeps the
 * result for later calls. The accessors check nothing themselves, so they rely on that one check.
 */
#include "engine/Model.h"

#include "engine/Log.h"
#include "engine/Storage.h"

#include <QCoreApplication>
#include <QHash>

#include <algorithm>

std::shared_ptr<Model> Model::FromBytes(const QByteArray& bytes)
{
    const auto model = std::make_shared<Model>();
    model->m_Bytes.assign(bytes.begin(), bytes.end());
    if (model->IsSound())
        return model;
    Log::Error(QStringLiteral("This is no model, or a broken one"));
    return nullptr;
}

std::shared_ptr<Model> Model::Load(const QString& name)
{
    static QHash<QString, std::shared_ptr<Model>> s_Loaded;
    // A null entry counts as not loaded: a file that was broken is read again at the next call.
    if (const std::shared_ptr<Model> model = s_Loaded.value(name))
        return model;
    for (const char* const folder : {"/models/", "/../models/"}) { // tests stand one folder below the program
        const QString file = QCoreApplication::applicationDirPath() + folder + name + ".model";
        // The second folder is tried only when nothing could be read from the first. A broken file
        // ends the search.
        if (const std::optional<QByteArray> bytes = Storage::Read(file)) {
            std::shared_ptr<Model> model = FromBytes(*bytes);
            s_Loaded.insert(name, model);
            return model;
        }
    }
    Log::Error(QStringLiteral("There is no model \"%1\"").arg(name));
    return nullptr;
}

bool Model::IsSound() const
{
    const size_t size = m_Bytes.size();
    // The size is tested first, as Header() reads from the bytes. A file cut short fails by its
    // FileSize.
    if (size < sizeof(ModelFormat::Header) || Header().Magic != ModelFormat::MAGIC || Header().FileSize != size)
        return false;
    const auto fits = [size](size_t place, size_t count, size_t each) {
        // Divides instead of multiplying, so large counts cannot overflow. Of 1000 bytes, 40 are
        // left from place 960: one vertex of 32 bytes fits, two do not. Multiples of 16 keep each
        // part aligned for the types it is read as.
        return place % 16 == 0 && place <= size && count <= (size - place) / each;
    };
    // The order of the tests counts: Indices() and Vertices() are walked only after their ranges
    // are known to lie within the file.
    const ModelFormat::Header& header = Header();
    // What the graphics card is given has to be right: it may not look.
    return fits(header.VerticesAt, header.VertexCount, sizeof(ModelFormat::Vertex)) &&
           fits(header.IndicesAt, header.IndexCount, sizeof(std::uint16_t)) &&
           fits(header.PosesAt, header.PoseCount, sizeof(ModelFormat::Pose)) &&
           fits(header.MapAt, size_t(header.MapSize) * header.MapSize, sizeof(ModelFormat::Texel)) &&
           std::ranges::all_of(header.Levels,
                               [&](const ModelFormat::Level& level) {
                                   // Makes sure the subtraction below cannot wrap. Of 900 indices,
                                   // a level that starts at 600 may use up to 300.
                                   return level.FirstIndex <= header.IndexCount &&
                                          level.IndexCount <= header.IndexCount - level.FirstIndex;
                               }) &&
           std::ranges::all_of(Indices(), [&](std::uint16_t index) { return index < header.VertexCount; }) &&
           std::ranges::all_of(Vertices(), [](const ModelFormat::Vertex& vertex) {
               // Looks at all four bones, also those with weight 0.
               return std::ranges::all_of(vertex.Bones, [](int bone) { return bone < ModelFormat::BONES; });
           });
}
