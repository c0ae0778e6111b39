#pragma once

#include "shell/FileManagerSettings.h"

#include <cstdio>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

/// What happens in one run of the program, in a process of its own: settings are read once a run. All runs of a test
/// share the home.
template <class Function>
void InOneRun(Function run)
{
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        run();
        std::fflush(nullptr);
        _exit(testing::Test::HasFailure());
    }
    int status = 0;
    ASSERT_EQ(waitpid(child, &status, 0), child);
    EXPECT_EQ(status, 0) << "a run failed";
}
