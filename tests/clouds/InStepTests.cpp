#include "clouds/InStep.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QDir>

#include <gtest/gtest.h>
#include <thread>

namespace {

QString Folder()
{
    return FileManagerSettings::GetApplicationProjectsPath();
}

InStep NotesOf(const char* user)
{
    return InStep::OfFolder({"drive", user}, Folder());
}

QString ForeignTo(const char* user)
{
    QStringList keys;
    for (const auto& [key, note] : NotesOf(user).Read())
        if (note.isForeign)
            keys.append(key);
    return keys.join(',');
}

void Make(const QString& name)
{
    ASSERT_TRUE(Storage::Write(Folder() + name, "x"));
}

} // namespace

/// Two windows write at once.
TEST(NotesOfWhatIsInStep, NoneOfAnotherWindowIsLost)
{
    FileManagerSettings::Init();
    constexpr int COUNT = 50;
    const auto write = [](const char* name) {
        return [name, notes = NotesOf("ana")] {
            for (int i = 0; i < COUNT; ++i)
                notes.Write({{name + QString::number(i), InStep::Note()}});
        };
    };
    std::thread one(write("a"));
    std::thread other(write("b"));
    one.join();
    other.join();
    EXPECT_EQ(NotesOf("ana").Read().size(), 2u * COUNT);
    EXPECT_TRUE(NotesOf("rui").Read().empty());
}

TEST(NotesOfWhatIsInStep, TellWhatWasHereBeforeAnAccountCame)
{
    InStep::SignedIn({"drive", "ana"});
    Make("Ana's.pej2");
    EXPECT_EQ(ForeignTo("ana"), "");

    InStep::SignedIn({"drive", "rui"});
    Make("Rui's.pej2");
    EXPECT_EQ(ForeignTo("rui"), "ana's.pej2");
    NotesOf("rui").Write({{"ana's.pej2", InStep::Note()}}); // it was sent all the same
    EXPECT_EQ(ForeignTo("rui"), "");

    NotesOf("ana").Write({{"ana's.pej2", InStep::Note()}});
    InStep::SignedIn({"drive", "ana"});
    EXPECT_EQ(ForeignTo("ana"), "rui's.pej2");
    InStep::SignedIn({"drive", "ana"});
    Make("New.pej2");
    EXPECT_EQ(ForeignTo("ana"), "rui's.pej2");
}
