#pragma once

#include "engine/Random.h"

#include <chrono>
#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

/// Has a child process do something over and over, and kills it at some moment of it, however long it takes here.
template <class Action>
void KillDuring(Random& random, Action action)
{
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    if (child == 0) {
        const auto start = std::chrono::steady_clock::now();
        action();
        const auto time = std::chrono::steady_clock::now() - start;
        const int microseconds = int(std::chrono::duration_cast<std::chrono::microseconds>(time).count());
        if (write(ends[1], &microseconds, sizeof(microseconds)) != sizeof(microseconds))
            _exit(1);
        while (true)
            action();
    }
    close(ends[1]);
    int once = 0;
    const bool began = read(ends[0], &once, sizeof(once)) == sizeof(once);
    close(ends[0]);
    if (began)
        usleep(unsigned(random.Int(0, 2 * once + 200)));
    kill(child, SIGKILL);
    int status = 0;
    ASSERT_EQ(waitpid(child, &status, 0), child);
    ASSERT_TRUE(began && WIFSIGNALED(status)) << "the child did not get to its end once";
}
