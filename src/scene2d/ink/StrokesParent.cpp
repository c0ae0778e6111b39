#include "scene2d/ink/StrokesParent.h"

#include "engine/Collider.h"
#include "project/BoardManager.h"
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

void StrokesParent::ChangeTo3D(const Collider& field)
{
    const Bounds from = BoardManager::m_LastColliderBounds;
    const Bounds to = field.WorldBounds();
    if (from.extents.x <= 0.0f)
        return;
    const float scale = to.extents.x / from.extents.x;
    SceneObject* ink = Instance();
    ink->SetPosition({-(to.center.x + from.center.x * scale), Y_POS_IN_3D, to.center.z - from.center.y * scale});
    ink->SetEuler({90, 0, 0});
    ink->SetLocalScale({scale, scale, scale});
}
