#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/SceneObject.h"
#include "mainscreen/MacShortcuts.h"

#include <QStringList>

#include <gtest/gtest.h>

namespace {

void Press(Qt::Key key)
{
    Input::AddKey(key, true);
    MainLoop::StepFrame();
}

TEST(MacShortcutsTests, SaysWhatItSawAndLeavesUnusedKeysToOthers)
{
    SceneObject::Create("Main")->Add<MacShortcuts>();
    QStringList lines;
    const Subscription written = Log::Written.Subscribe([&](const Log::Message& message) { lines += message.text; });
    Press(Qt::Key_S); // perhaps a letter of a password
    Press(Qt::Key_Meta);
    Press(Qt::Key_E);
    EXPECT_EQ(lines,
              QStringList({"Input: E", "State status: \nCommand: True\nShift: False\nAlt: False\nControl: False\n"
                                       "Dialog: False\nis2dView: True"}));

    Press(Qt::Key_Escape); // nothing to leave: its release may ask whether to quit
    Input::AddKey(Qt::Key_Escape, false);
    MainLoop::StepFrame();
    EXPECT_TRUE(Input::IsKeyUp(Qt::Key_Escape));
}

} // namespace
