#include "clouds/InStep.h"
#include "engine/Storage.h"
#include "shell/AccountRecord.h"
#include "shell/FileManagerSettings.h"
#include "shell/UserSettings.h"

#include <QDir>
#include <QFileInfo>

#include <gtest/gtest.h>
#include <thread>

namespace {

/// One device, with the program's projects folder, on which several people use a drive.
struct NotesOfWhatIsInStep : testing::Test
{
    NotesOfWhatIsInStep()
    {
        FileManagerSettings::Init();
        UserSettings::m_UserGuid = QUuid::createUuid();
    }

    void SignIn(const char* user)
    {
        account.SignIn({"a", "r"}, user);
        InStep::Begin(account);
    }
    void SignOut()
    {
        InStep::End(account);
        account.SignOut();
    }
    static QString Folder() { return FileManagerSettings::GetApplicationProjectsPath(); }
    InStep Notes() const { return InStep::OfFolder(account, Folder()); }
    /// What is not known to be this account's
    QString Foreign() const
    {
        QStringList keys;
        for (const auto& [key, note] : Notes().Read())
            if (note.isForeign)
                keys.append(key);
        return keys.join(',');
    }
    static void Make(const char* name, const char* content = "x")
    {
        ASSERT_TRUE(Storage::Write(Folder() + name, content));
    }
    void NoteInStep(const char* name) const
    {
        const QFileInfo file(Folder() + name);
        InStep::Note note;
        note.here = {file.size(), file.lastModified()};
        Notes().Write({{QString(name).toLower(), note}});
    }

    AccountRecord account = AccountRecord::OfDrive("drive");
};

/// Two windows write at once.
TEST_F(NotesOfWhatIsInStep, NoneOfAnotherWindowIsLost)
{
    SignIn("ana");
    constexpr int COUNT = 20;
    const auto write = [this](const char* name) {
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
    SignOut();
    SignIn("rui");
    EXPECT_TRUE(Notes().Read().empty());
}

TEST_F(NotesOfWhatIsInStep, TellWhoseProjectsTheseAre)
{
    Make("Ana's.pej2");
    SignIn("ana");
    EXPECT_EQ(Foreign(), "");
    SignOut();

    SignIn("rui");
    Make("Rui's.pej2");
    EXPECT_EQ(Foreign(), "ana's.pej2");
    NoteInStep("Ana's.pej2"); // it was sent all the same
    EXPECT_EQ(Foreign(), "");
    SignOut();

    SignIn("ana");
    EXPECT_EQ(Foreign(), "rui's.pej2") << "hers is as she had left it";
    NoteInStep("Rui's.pej2");
    SignOut();
    SignIn("ana");
    Make("New.pej2");
    EXPECT_EQ(Foreign(), "");
}

TEST_F(NotesOfWhatIsInStep, WhatAnotherAccountHasChangedIsNotThisOnes)
{
    for (const char* name : {"Corner.pej2", "Press.pej2", "Kick.pej2"})
        Make(name);
    SignIn("ana");
    for (const char* name : {"Corner.pej2", "Press.pej2", "Kick.pej2"})
        NoteInStep(name);
    Make("Press.pej2", "Ana's, not sent yet");
    Make("Kick.pej2", "Ana's, not sent yet");
    SignOut();
    SignIn("rui");
    Make("Corner.pej2", "Rui's");
    Make("Kick.pej2", "Rui's");
    SignOut();
    SignIn("ana");
    EXPECT_EQ(Foreign(), "corner.pej2,kick.pej2");
    EXPECT_TRUE(Notes().Read().contains("press.pej2")) << "it goes on from the version that was in step";
}

TEST_F(NotesOfWhatIsInStep, TheMarkOfAnotherAccountGoesWhereItsProjectGoes)
{
    Make("Corner.pej2");
    SignIn("ana");
    SignOut();
    SignIn("rui");
    for (const auto& [from, to] : {std::pair("Corner.pej2", "Ana's.pej2"), std::pair("Ana's.pej2", "ANA'S.pej2")}) {
        ASSERT_TRUE(Storage::Replace(Folder() + from, Folder() + to));
        InStep::Follow(Folder() + from, Folder() + to);
    }
    Make("Corner.pej2", "Rui's");
    EXPECT_EQ(Foreign(), "ana's.pej2");
    ASSERT_TRUE(Storage::Replace(Folder() + "Corner.pej2", Folder() + "Ana's.pej2"));
    InStep::Follow(Folder() + "Corner.pej2", Folder() + "Ana's.pej2");
    EXPECT_EQ(Foreign(), "");
}

} // namespace
