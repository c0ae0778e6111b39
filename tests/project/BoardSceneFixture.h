#pragma once

#include "project/BoardScene.h"
#include "scene2d/SceneFixture.h"

/// The same scene with what works on it.
class BoardSceneFixture : public SceneFixture
{
protected:
    BoardSceneFixture() : SceneFixture(&BoardScene::Build) {}
};
