/*
 * Runs parts of a test in forked processes and reads their outcome from the exit status. Both
 * entry points go through `startChild`, whose child never returns to the caller, and then
 * `waitFor`, which also reaps it. The kill variant adds a pipe, over which the child reports that
 * its set-up is done.
 */
#include "tests/support/ChildProcess.h"

#include <csignal>
#include <cstdio>
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace support {

namespace {
// The child leaves without running destructors: the folders and servers that it sees belong to the parent.
pid_t startChild(const std::function<void()>& body)
{
    // Output still buffered at the fork would be copied into the child and printed twice.
    std::fflush(nullptr);
    pid_t child = ::fork();
    if (child != 0)
        return child;

    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    try {
        body();
    } catch (const std::exception& error) {
        ADD_FAILURE() << "The child process threw: " << error.what();
    }
    // `_exit` doesn't flush, so the child's messages would be lost.
    std::fflush(nullptr);
    ::_exit(testing::Test::HasFailure() ? 1 : 0);
}

int waitFor(pid_t child)
{
    int status = 0;
    while (::waitpid(child, &status, 0) < 0 && errno == EINTR) {}
    return status;
}
}

bool runInChildProcess(const std::function<void()>& body)
{
    pid_t child = startChild(body);
    if (child < 0)
        return false;

    int status = waitFor(child);
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

bool killChildProcessAfter(
    std::chrono::microseconds delay, const std::function<void()>& setUp, const std::function<void()>& step)
{
    int ends[2];
    if (::pipe(ends) != 0)
        return false;

    char ready = 0;
    pid_t child = startChild([&] {
        setUp();
        if (testing::Test::HasFailure() || ::write(ends[1], &ready, 1) != 1)
            return;
        while (!testing::Test::HasFailure())
            step();
    });
    ::close(ends[1]);
    // Ends without a byte when the child leaves early, because the parent has closed its own
    // writing end above.
    bool isSetUp = ::read(ends[0], &ready, 1) == 1;
    ::close(ends[0]);
    if (child < 0)
        return false;

    if (isSetUp) {
        std::this_thread::sleep_for(delay);
        ::kill(child, SIGKILL);
    }
    int status = waitFor(child);
    // A child whose expectation failed leaves the loop and exits by itself, so it doesn't count as
    // killed.
    return isSetUp && WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
}

}
