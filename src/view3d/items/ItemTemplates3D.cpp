#include "view3d/items/ItemTemplates3D.h"

// A first draft: the items' owner writes it.
void ItemTemplates3D::Register() {}
QString ItemTemplates3D::PathOf(ObjectModel::OBJECT_TYPE)
{
    return {};
}
