#pragma once

#include "board/ObjectModel.h"

/// The templates of balls, training items and texts in the 3D view. Each has its mesh, a collider and an
/// Object3DManipulator; balls, and what can be moved by an animation, an Animated3DObject of their kind, too.
namespace ItemTemplates3D {

void Register();                               ///< when the view first opens
QString PathOf(ObjectModel::OBJECT_TYPE item); ///< empty for what is not shown in 3D; coaches are players
constexpr QLatin1StringView TEXT{"Items/Prefabs/text"};

} // namespace ItemTemplates3D
