#include "ui/UIRoot.h"

#include "board/EditingMode.h"

SceneObject* UIRoot::Root()
{
    static Handle<SceneObject> root;
    if (!root)
        root = SceneObject::Create(QStringLiteral("Interface"));
    return root;
}

void UIRoot::BlockActivity(bool block)
{
    blockerCount += block ? 1 : -1;
    ActivityBlocked();
}

bool UIRoot::IsBlocked()
{
    return blockerCount > 0 || EditingMode::IsDragging();
}
