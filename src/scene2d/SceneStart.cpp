/*
 * Builds a small scene from a container, a view, a main camera and a plain green field, with
 * camera and field both under the view.
 */
#include "scene2d/SceneStart.h"

#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"

void BuildScene2d()
{
    SceneObject* container = SceneObject::Create(QStringLiteral("2dViewContainer"));
    SceneObject* view = SceneObject::Create(QStringLiteral("2dView"), container);
    SceneObject* cameraObject = SceneObject::Create(QStringLiteral("Main Camera"), view);
    // On the negative z side, 16 units from the view's origin, where the field quad is left.
    cameraObject->SetLocalPosition({0.0759f, 0.0f, -16.0f});
    Camera* camera = cameraObject->Add<Camera>();
    camera->ClearColor = Color::FromBytes(24, 28, 26);
    Camera::SetMain(camera);

    SceneObject* field = SceneObject::Create(QStringLiteral("Campo"), view);
    auto grass = std::make_shared<Material>(QString(Shaders::UNLIT));
    grass->SetMainColor(Color::FromBytes(70, 140, 62));
    field->Add<MeshRenderer>(Mesh::QuadXY(21.278f, 15.653f), grass);
}
