#pragma once

#include "animation2d/AnimatedBoardManager.h"
#include "board/CurrentAnimation.h"
#include "engine/WebRequest.h"
#include "export/BoardExportManager.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "ui/ActivityIndicator.h"

#include <QDir>

/// A session to be published: two static boards, of which one is empty; an animated board with a single frame, and an
/// animation, of which the second frame is on show.
class SessionFixture : public ProjectFixture
{
protected:
    SessionFixture()
    {
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        WebRequest::LongestSilence = 1;
        AddItem(ObjectModel::OBJECT_TYPE::CONE);
        Current().m_BoardName = "Corner";
        BoardManager::SelectBoard(0);
        for (const char* name : {"Press", "Line up"}) {
            BoardManager::SelectAnimationBoard(0);
            AddItem(ObjectModel::OBJECT_TYPE::CONE);
            Current().m_BoardName = name;
        }
        AnimatedBoardManager::NextFrame(true);
        AnimatedBoardManager::NextFrame(true);
        AnimatedBoardManager::SelectFrame(1);
        OpenProject::SetEdited(false);
    }

    /// However it ended.
    static void ExpectNothingLeft()
    {
        EXPECT_FALSE(ActivityIndicator::IsShown());
        EXPECT_FALSE(BoardExportManager::IsBusy());
        EXPECT_EQ(Current().m_BoardName, "Line up");
        EXPECT_EQ(CurrentAnimation::GetCurrentAnimatedBoardFrame(), 1);
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
        EXPECT_TRUE(QDir(FileManagerSettings::GetApplicationPath() + ".Temp").isEmpty());
    }
};
