#pragma once

#include "board/ObjectModel.h"

class SceneObject;

/// Makes the templates of all 2D board objects known: players, items, balls and texts.
namespace ItemTemplates {

void Register();

/// Lifts the upper edge of a picture on the field towards a tilted camera, also when its item is turned.
void Raise(SceneObject* picture, ObjectModel::OBJECT_TYPE type, float turn);

} // namespace ItemTemplates
