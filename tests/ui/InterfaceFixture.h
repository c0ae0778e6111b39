#pragma once

#include "board/EditingMode.h"
#include "engine/Scene.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

/// Dialogs and pop-ups without a board below them: it is being drawn on.
class InterfaceFixture : public testing::Test
{
protected:
    using STATE = EditingMode::BOARDMANAGER_STATE;

    InterfaceFixture()
    {
        QuendaManager::Initialize(0);
        EditingMode::ChangeMode(STATE::INK);
    }
    ~InterfaceFixture() override { Scene::Clear(); }

    static STATE Mode() { return EditingMode::m_BoardManagerState; }
};
