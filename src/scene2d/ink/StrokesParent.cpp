#include "scene2d/ink/StrokesParent.h"

#include "scene2d/ink/InkPreview.h"

SceneObject* StrokesParent::Instance()
{
    static Handle<SceneObject> instance;
    if (!instance) {
        instance = SceneObject::Create(QStringLiteral("StrokesParent"));
        SceneObject* preview = SceneObject::Create(QStringLiteral("InkPreview"), instance);
        preview->Layer = Layers::WINDOW_ONLY;
        preview->Add<InkPreview>();
    }
    return instance;
}

void StrokesParent::ChangeTo2D()
{
    SceneObject* ink = Instance();
    ink->SetPosition({});
    ink->SetEuler({});
    ink->SetLocalScale({1, 1, 1});
}

void StrokesParent::ChangeTo3D(const SceneObject& ground)
{
    SceneObject* ink = Instance();
    ink->SetPosition(ground.Position());
    ink->SetRotation(ground.Rotation());
    ink->SetLocalScale(ground.WorldScale());
}
