#include "engine/ModelFormat.h"
#include "engine/Vectors.h"
#include "view3d/PlayerParts.h"

#include <QDir>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <array>
#include <gtest/gtest.h>
#include <map>

using namespace ModelFormat;

namespace {

/// A file as its readers see it.
struct Built
{
    explicit Built(const QString& name) : Name(name.toStdString())
    {
        QFile file(QDir(MODELS).filePath(name + ".model"));
        if (file.open(QIODevice::ReadOnly))
            Bytes = file.readAll();
    }
    template <typename T>
    const T* At(std::uint32_t place) const
    {
        return reinterpret_cast<const T*>(Bytes.constData() + place);
    }
    const Header& Head() const { return *At<Header>(0); }
    const Vertex* Vertices() const { return At<Vertex>(Head().VerticesAt); }
    const Pose* Poses() const { return At<Pose>(Head().PosesAt); }

    std::string Name;
    QByteArray Bytes;
};

Vector3 ToVector(const float (&p)[3])
{
    return {p[0], p[1], p[2]};
}

Vector3 Moved(const Pose& pose, int bone, Vector3 p)
{
    const auto row = [&](int axis) {
        const float* r = pose.Rows[bone * 3 + axis];
        return r[0] * p.x + r[1] * p.y + r[2] * p.z + r[3];
    };
    return {row(0), row(1), row(2)};
}

const QStringList FIGURES{"man", "woman", "boy", "girl", "cartoon-boy", "cartoon-girl", "skeleton"};
const QStringList OTHERS{"shirt", "button", "button-keeper", "button-keeper-classic", "triangle", "picture"};

} // namespace

TEST(Models, AreClosedSurfacesWithinTheirBudget)
{
    for (const QString& name : FIGURES + OTHERS) {
        const Built model(name);
        SCOPED_TRACE(model.Name);
        ASSERT_GT(model.Bytes.size(), static_cast<int>(sizeof(Header)));
        ASSERT_EQ(model.Head().Magic, MAGIC);
        ASSERT_EQ(model.Head().FileSize, static_cast<std::uint32_t>(model.Bytes.size()));
        for (std::uint32_t i = 0; i < model.Head().VertexCount; ++i) {
            const Vertex& vertex = model.Vertices()[i];
            ASSERT_EQ(vertex.Weights[0] + vertex.Weights[1] + vertex.Weights[2] + vertex.Weights[3], 255);
            ASSERT_GE(vertex.Weights[0], vertex.Weights[1]);
        }
        const std::uint32_t budget[LEVELS] = {6000, 2000, 600};
        for (int i = 0; i < LEVELS; ++i) {
            const Level& level = model.Head().Levels[i];
            EXPECT_LE(level.IndexCount, budget[i] * 3);
            // Each edge is there once in each direction, wherever textures meet; and the inside is inside.
            std::map<std::array<long, 6>, int> edges;
            double volume = 0.0;
            const auto* indices = model.At<std::uint16_t>(model.Head().IndicesAt) + level.FirstIndex;
            for (std::uint32_t t = 0; t < level.IndexCount; t += 3) {
                Vector3 p[3];
                for (std::uint32_t c = 0; c < 3; ++c) {
                    ASSERT_LT(indices[t + c], level.VertexCount);
                    p[c] = ToVector(model.Vertices()[indices[t + c]].Position);
                }
                volume += static_cast<double>(Vector3::Dot(p[0], Vector3::Cross(p[1], p[2]))) / 6.0;
                const auto tenths = [](float metres) { return std::lround(metres * 10000.0f); };
                for (int c = 0; c < 3; ++c) {
                    const Vector3 a = p[c], b = p[(c + 1) % 3];
                    ++edges[{tenths(a.x), tenths(a.y), tenths(a.z), tenths(b.x), tenths(b.y), tenths(b.z)}];
                    --edges[{tenths(b.x), tenths(b.y), tenths(b.z), tenths(a.x), tenths(a.y), tenths(a.z)}];
                }
            }
            int open = 0;
            for (const auto& [edge, balance] : edges)
                open += balance != 0;
            EXPECT_EQ(open, 0) << "level " << i;
            EXPECT_GT(volume, 0.02) << "level " << i;
        }
    }
}

TEST(Models, TakePosesWithoutComingApart)
{
    const std::map<QString, float> heights{{"man", 1.82f},     {"woman", 1.75f},       {"boy", 1.56f},
                                           {"girl", 1.53f},    {"cartoon-boy", 1.45f}, {"cartoon-girl", 1.45f},
                                           {"skeleton", 1.80f}};
    for (const QString& name : FIGURES) {
        const Built model(name);
        ASSERT_FALSE(model.Bytes.isEmpty());
        EXPECT_NEAR(model.Head().Highest[1] - model.Head().Lowest[1], heights.at(name), 0.015f) << model.Name;
        std::map<PoseGroup, int> groups;
        for (std::uint32_t i = 0; i < model.Head().PoseCount; ++i) {
            const Pose& pose = model.Poses()[i];
            SCOPED_TRACE(model.Name + ": " + pose.Name);
            ++groups[static_cast<PoseGroup>(pose.Group)];
            for (int bone = 0; bone < BONES; ++bone) {
                // Bones turn, but neither grow nor flip; and each stays on its parent's end.
                const Vector3 origin = Moved(pose, bone, {});
                const Vector3 x = Moved(pose, bone, {1, 0, 0}) - origin;
                const Vector3 y = Moved(pose, bone, {0, 1, 0}) - origin;
                const Vector3 z = Moved(pose, bone, {0, 0, 1}) - origin;
                EXPECT_LT((Vector3::Cross(x, y) - z).Length(), 1e-3f) << "bone " << bone;
                EXPECT_NEAR(x.Length() * y.Length(), 1.0f, 1e-3f) << "bone " << bone;
                const Bone& own = model.Head().Bones[bone];
                if (own.Parent >= 0) {
                    const Vector3 joint = ToVector(own.Joint);
                    EXPECT_LT(Vector3::Distance(Moved(pose, bone, joint), Moved(pose, own.Parent, joint)), 1e-3f)
                        << bone;
                }
            }
            if (pose.Group != static_cast<std::uint32_t>(PoseGroup::Standing))
                continue;
            EXPECT_EQ(pose.Lowest[1], 0.0f);
            for (BodyBone foot : {BodyBone::RightToes, BodyBone::LeftToes}) {
                const int bone = static_cast<int>(foot);
                const Vector3 ball = ToVector(model.Head().Bones[bone].Joint);
                EXPECT_NEAR(Moved(pose, bone, ball).y, ball.y, 0.01f) << "he stands on both feet";
            }
        }
        EXPECT_EQ(groups[PoseGroup::Field], 12);
        EXPECT_EQ(groups[PoseGroup::Keeper], 6);
        EXPECT_EQ(groups[PoseGroup::Basketball], 4);
    }
}

/// Painters find cloth and skin where the views say.
TEST(Models, TextureShowsTheBodyFromFrontAndBack)
{
    struct
    {
        int View;
        float X, Y;
        Surface Expected;
    } const cases[] = {
        {0, 0.0f, 1.25f, Surface::Shirt},   {0, 0.1f, 1.25f, Surface::Shirt},    {1, -0.1f, 1.2f, Surface::Shirt},
        {1, 0.0f, 1.502f, Surface::Collar}, {2, -0.11f, 0.72f, Surface::Shorts}, {2, 0.11f, 0.43f, Surface::SockTop},
        {3, 0.11f, 0.15f, Surface::Socks},  {3, -0.118f, 0.06f, Surface::Boots}, {4, 0.45f, 1.16f, Surface::Arm},
        {5, 0.6f, 1.0f, Surface::Hand},     {5, 0.26f, 1.36f, Surface::Sleeve}};
    for (const char* name : {"man", "girl"}) {
        const Built model(name);
        ASSERT_FALSE(model.Bytes.isEmpty());
        const int size = static_cast<int>(model.Head().MapSize);
        for (const auto& expected : cases) {
            const View& view = model.Head().Views[expected.View];
            const auto along = [&](float place, int axis) {
                const float t = (place - view.Place[axis]) / (view.Place[axis + 2] - view.Place[axis]);
                return static_cast<int>((view.Texture[axis] + (view.Texture[axis + 2] - view.Texture[axis]) * t) *
                                        static_cast<float>(size));
            };
            const int texel = (size - 1 - along(expected.Y, 1)) * size + along(expected.X, 0);
            EXPECT_EQ(static_cast<Surface>(model.At<Texel>(model.Head().MapAt)[texel].Surface), expected.Expected)
                << model.Name << ", view " << expected.View << " at " << expected.X << ", " << expected.Y;
        }
    }
}

TEST(Models, AreTheSameEachTime)
{
    const QTemporaryDir folder;
    ASSERT_EQ(QProcess::execute(MODEL_TOOL, {folder.path()}), 0);
    for (const QString& name : FIGURES + OTHERS) {
        QFile again(folder.filePath(name + ".model"));
        ASSERT_TRUE(again.open(QIODevice::ReadOnly)) << name.toStdString();
        EXPECT_TRUE(again.readAll() == Built(name).Bytes) << name.toStdString();
    }
}
