#pragma once

#include "board/ObjectModel.h"

/// The templates of balls, training items and texts in the 3D view. Each has its body, a collider as large, and an
/// Object3DManipulator; what an animation moves has an Animated3DObject, all else a Static3DObject. At half of its
/// template's scale it has its real size.
namespace ItemTemplates3D {

void Register();                               ///< when the view first opens
QString PathOf(ObjectModel::OBJECT_TYPE item); ///< empty for what is not shown in 3D; coaches are players
constexpr QLatin1StringView TEXT{"Items/Prefabs/text"};

} // namespace ItemTemplates3D
