/*
 * Switches an object's outline through its highlight effect, which is looked up at the start
 * unless already set; without one, nothing happens.
 */
#include "scene2d/SelectableObjectBehaviour.h"

#include "engine/SceneObject.h"
#include "scene2d/MyHighlightEffect.h"

void SelectableObjectBehaviour::OnStarted()
{
    if (!highlightEffect)
        highlightEffect = Object()->Find<MyHighlightEffect>();
}

void SelectableObjectBehaviour::ShowOutline(bool show)
{
    if (highlightEffect)
        highlightEffect->SetHighlighted(show);
}
