/*
 * Gives each test an orthographic camera aimed at its own small render target, quads to put in
 * front of it, and the drawn pixels to compare. Draw renders the camera and reads the target back,
 * so a change to the scene is seen at the next call of Draw or Middle. TearDown empties the scene
 * before it shuts the renderer down.
 */
#pragma once

#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"

#include <gtest/gtest.h>
#include <ostream>

inline void PrintTo(const Color& color, std::ostream* out)
{
    *out << color.ToHex().toStdString() << " alpha " << color.a;
}

/// A camera that shows 64 x 64 units on as many pixels, the world's origin in the middle.
class Drawing : public testing::Test
{
protected:
    static constexpr int SIZE = 64;

    void SetUp() override
    {
        // GTEST_SKIP leaves only this function, so m_Camera is still null afterwards; a derived
        // SetUp has to ask IsSkipped before it uses the camera.
        if (!qEnvironmentVariableIsSet("DISPLAY"))
            GTEST_SKIP() << "needs a display: start the tests under xvfb-run";
        ASSERT_TRUE(SceneRenderer::IsAvailable()) << "there is a display, but no OpenGL";
        m_Camera = AddCamera("Camera");
        m_Camera->SetTarget(m_Target);
    }

    void TearDown() override
    {
        Scene::Clear();
        SceneRenderer::Shutdown();
    }

    static Camera* AddCamera(const QString& name)
    {
        SceneObject* const object = SceneObject::Create(name);
        object->SetLocalPosition({0, 0, -10});
        auto* const camera = object->Add<Camera>();
        camera->Orthographic = true;
        // 32 units up and 32 down on 64 pixels make one unit one pixel: a quad of size 40 covers
        // pixels 12 to 51.
        camera->HalfHeight = SIZE / 2.0f;
        camera->ClearColor = Color::White();
        camera->SetEnabled(false);
        return camera;
    }

    static MeshRenderer* AddQuad(Color color, float z = 0.0f, int queue = 2000, const QString& shader = Shaders::UNLIT,
                                 float size = 40.0f)
    {
        auto material = std::make_shared<Material>(shader, queue);
        material->SetMainColor(color);
        SceneObject* const object = SceneObject::Create("Quad");
        object->SetLocalPosition({0, 0, z});
        return object->Add<MeshRenderer>(Mesh::QuadXY(size, size), material);
    }

    std::shared_ptr<Picture> Draw()
    {
        m_Camera->Render();
        return m_Target->Read();
    }
    Color Middle() { return Draw()->Pixel(SIZE / 2, SIZE / 2); }

    std::shared_ptr<RenderTarget> m_Target = std::make_shared<RenderTarget>(SIZE, SIZE, 4);
    Camera* m_Camera = nullptr;
};
