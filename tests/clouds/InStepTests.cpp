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

InStep Notes()
{
    return InStep::OfFolder("drive", Folder());
}

/// What was here before whoever is signed in
QString Foreign()
{
    QStringList keys;
    for (const auto& [key, note] : Notes().Read())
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
    InStep::SignedIn("drive", "ana");
    constexpr int COUNT = 20;
    const auto write = [](const char* name) {
        return [name, notes = Notes()] {
            for (int i = 0; i < COUNT; ++i)
                notes.Write({{name + QString::number(i), InStep::Note()}});
        };
    };
    std::thread one(write("a"));
    std::thread other(write("b"));
    one.join();
    other.join();
    EXPECT_EQ(Notes().Read().size(), 2u * COUNT);
    InStep::SignedOut("drive");
    InStep::SignedIn("drive", "rui");
    EXPECT_TRUE(Notes().Read().empty());
}

TEST(NotesOfWhatIsInStep, TellWhatWasHereBeforeAnAccountCame)
{
    Make("Ana's.pej2");
    EXPECT_EQ(Foreign(), "") << "she was signed in before there were notes";
    InStep::SignedIn("drive", "ana");
    EXPECT_EQ(Foreign(), "");
    InStep::SignedOut("drive");

    InStep::SignedIn("drive", "rui");
    Make("Rui's.pej2");
    EXPECT_EQ(Foreign(), "ana's.pej2");
    Notes().Write({{"ana's.pej2", InStep::Note()}}); // it was sent all the same
    EXPECT_EQ(Foreign(), "");
    InStep::SignedOut("drive");

    InStep::SignedIn("drive", "ana");
    EXPECT_EQ(Foreign(), "ana's.pej2,rui's.pej2") << "neither was ever sent to hers";
    Notes().Write({{"ana's.pej2", InStep::Note()}});
    InStep::SignedOut("drive");
    InStep::SignedIn("drive", "ana");
    Make("New.pej2");
    EXPECT_EQ(Foreign(), "rui's.pej2");
}
