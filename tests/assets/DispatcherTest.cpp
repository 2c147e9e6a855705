/*
 * Checks the order, retries and giving up of Dispatcher without a network. The fixture's begin
 * callback records each started name and keeps its completion, and nothing ends until the test
 * calls it. Jobs write what they are told into one shared list, so the tests can compare the exact
 * sequence across jobs. Since completing a transfer can start the next within the same call, the
 * records are up to date as soon as end() returns.
 */
#include "game/assets/Dispatcher.h"

#include "tests/support/LogCapture.h"

#include <gmock/gmock.h>

using autoasset::Arrival;
using autoasset::Dispatcher;
using testing::ElementsAre;

namespace {

// A dispatcher whose transfers end when the test says so.
class DispatcherTest : public testing::Test {
protected:
    DispatcherTest()
    {
        dispatcher.setBeginFileDownloadCallback([this](const std::string& name, auto&, auto&, auto done) {
            started.push_back(name);
            running[name] = done;
        });
    }

    void schedule(const std::string& job, const std::set<std::string>& names, unsigned priority = 1)
    {
        dispatcher.scheduleJob(
            names, Dispatcher::Priority(priority),
            [=, this](const std::string& name) { heard.push_back(job + " has " + name); },
            [=, this](bool success) { heard.push_back(job + (success ? " done" : " failed")); });
    }

    // The name must be running. Its entry is taken out before the completion is called, because
    // that call may start the same file again and store a new completion under the same name.
    void end(const std::string& name, Arrival arrival = true) { running.extract(name).mapped()(arrival); }

    support::LogCapture log;
    Dispatcher dispatcher;
    std::vector<std::string> started;
    std::vector<std::string> heard;
    std::map<std::string, Dispatcher::TransferCompletion> running;
};

}

TEST_F(DispatcherTest, ServesTheUrgentFirstAndFetchesASharedFileOnce)
{
    dispatcher.setConcurrentDownload(1);
    schedule("first", { "w" });
    schedule("A", { "x", "y" }, 1);
    schedule("B", { "z" }, 2);
    schedule("C", { "y" }, 4);
    // "w" holds the single slot while the others queue. "y" belongs to A and C and takes the
    // higher priority, 4, so it goes before "z" with 2 and "x" with 1.
    for (const char* name : { "w", "y", "z", "x" }) {
        ASSERT_THAT(running, ElementsAre(testing::Key(name)));
        end(name);
    }
    EXPECT_THAT(heard,
        ElementsAre(
            "first has w", "first done", "A has y", "C has y", "C done", "B has z", "B done", "A has x", "A done"));
}

TEST_F(DispatcherTest, WhilePausedStartsOnlyWhatAScreenWaitsFor)
{
    schedule("early", { "a" });
    dispatcher.pause();
    schedule("ahead", { "b", "shared" }, Dispatcher::PRIORITY_UPCOMING);
    // The pause leaves the running "a" alone and holds back "b". "shared" was queued as upcoming,
    // and the screen's request lifts it so that it starts at once.
    schedule("screen", { "shared" }, Dispatcher::PRIORITY_SCREEN);
    end("a");
    end("shared");
    EXPECT_THAT(
        heard, ElementsAre("early has a", "early done", "ahead has shared", "screen has shared", "screen done"));
    EXPECT_THAT(running, testing::IsEmpty());
    dispatcher.resume();
    end("b");
    EXPECT_EQ(heard.back(), "ahead done");
}

TEST_F(DispatcherTest, GivesUpOnAFileAfterThreeAttemptsAndStillFetchesTheRest)
{
    dispatcher.setUrlPrefix("http://host");
    schedule("A", { "bad", "good" });
    // The job learns of the failure only after its other file has ended, so "good" is still
    // delivered.
    for (int attempt = 0; attempt < 3; ++attempt)
        end("bad", false);
    EXPECT_THAT(running, ElementsAre(testing::Key("good")));
    end("good");
    EXPECT_THAT(heard, ElementsAre("A has good", "A failed"));
    EXPECT_EQ(log.count("Failed to download from URL: http://host/bad"), 3);
}

TEST_F(DispatcherTest, GivesUpOnAllOnceNothingGetsThroughAndBeginsAnewWhenAsked)
{
    const auto failAll = [&] {
        // Takes the whole batch out first, so that transfers started by done(false) land in the
        // emptied map and wait for the next round.
        for (const auto& [name, done] : std::exchange(running, {}))
            done(false);
    };
    dispatcher.setConcurrentDownload(6);
    std::set<std::string> names;
    for (char name = 'a'; name <= 'z'; ++name)
        names.insert({ name });

    // As long as the host answers, each file is asked for.
    schedule("quick", names);
    while (!running.empty())
        failAll();
    EXPECT_EQ(started.size(), 3 * names.size());

    dispatcher.setPatience(std::chrono::seconds(0));
    for (const char* order : { "A", "again" }) {
        started.clear();
        schedule(order, names);
        int rounds = 0;
        for (; !running.empty(); ++rounds)
            failAll();
        // With at most six at a time, 6 + 6 + 6 + 5 starts make 23, far from the 78 that three
        // attempts for 26 files would take. The second order gets the same allowance afresh.
        EXPECT_EQ(rounds, 4);
        EXPECT_EQ(started.size(), 3 * 6 + 5u);
    }
    EXPECT_THAT(heard, ElementsAre("quick failed", "A failed", "again failed"));
}

TEST_F(DispatcherTest, AsksForNoMoreOnceThirtyFilesInARowHaveFailedUntilTheNextRequest)
{
    dispatcher.setConcurrentDownload(6);
    // Stays running throughout, so one of the six slots is taken and the loop below stops at one
    // transfer. A new request must reset the count although the dispatcher never falls idle.
    schedule("other", { "slow" });
    std::set<std::string> names;
    for (int number = 0; number < 100; ++number)
        names.insert(std::to_string(number));
    const auto countAsked = [&](int missingOfTen) {
        started.clear();
        schedule("A", names);
        while (running.size() > 1) {
            const std::string name = running.begin()->first;
            // Names whose last digit is below missingOfTen fail: 10 fails all, and 3 fails 30 of
            // the 100.
            end(name, name.back() - '0' >= missingOfTen);
        }
        return started.size();
    };
    // Thirty files fail three times each, and the other four slots hold files begun once. With 3,
    // successes break the row, so 30 files are tried three times and 70 once.
    EXPECT_EQ(countAsked(10), 3 * 30 + 4u);
    EXPECT_EQ(countAsked(10), 3 * 30 + 4u);
    EXPECT_EQ(countAsked(3), 3 * 30 + 70u);
}

TEST_F(DispatcherTest, FilesThatArrivedDamagedDontKeepTheOthersAway)
{
    std::set<std::string> damaged;
    for (int number = 0; number < 40; ++number) {
        // A good arrival before each damaged one shows that the line works, so the damage is held
        // against the file.
        schedule("A", { "good" });
        end("good");
        schedule("A", { std::to_string(number) });
        end(*damaged.insert(std::to_string(number)).first, Arrival(false, true));
    }
    started.clear();
    // Pausing gets both jobs queued before anything starts. The damaged files have the higher
    // priority and number more than thirty, yet they must be skipped without stopping "good".
    dispatcher.pause();
    schedule("first", damaged, 2);
    schedule("then", { "good" }, 1);
    dispatcher.resume();
    EXPECT_THAT(started, ElementsAre("good"));
}

TEST_F(DispatcherTest, AHotspotThatAnswersWithItsLoginPageTellsNothingOfTheFiles)
{
    std::set<std::string> names;
    for (int number = 0; number < 20; ++number)
        names.insert(std::to_string(number));
    for (const auto priority : { Dispatcher::PRIORITY_PRELOAD, Dispatcher::PRIORITY_SCREEN }) {
        schedule("in the hotspot", names, priority);
        while (!running.empty()) {
            // Iterates over a copy, because end() changes the map.
            for (const auto& [name, done] : std::map(running))
                end(name, Arrival(false, true));
        }
        EXPECT_EQ(started.size(), names.size() * (priority == Dispatcher::PRIORITY_SCREEN ? 3 : 1));

        started.clear();
        schedule("on a good line", names);
        while (!running.empty())
            end(running.begin()->first);
        // No whole file came in between, so the damage says little about the files and they are
        // asked for again. One may still be left out.
        EXPECT_GE(started.size(), names.size() - 1);
        started.clear();
    }
}

TEST_F(DispatcherTest, FilesThatAreDamagedOnTheHostAreNotFetchedAheadForEver)
{
    const std::set<std::string> names{ "1", "2", "3", "4", "5" };
    for (int ride = 0; ride < 3; ++ride) {
        started.clear();
        schedule("after a ride", names);
        while (!running.empty())
            end(running.begin()->first, Arrival(false, true));
    }
    // Even without a good arrival, repeated damage counts in the end: the third ride asks for
    // nothing.
    EXPECT_THAT(started, testing::IsEmpty());
}

TEST_F(DispatcherTest, CancelsTheQueuedAtOnceAndWaitsForTheRunning)
{
    dispatcher.setConcurrentDownload(2);
    schedule("running", { "a", "b" });
    schedule("queued", { "c" });
    dispatcher.cancelAllJobs([&] { heard.push_back("cancelled"); });
    // A job that comes while the cancelling waits for running transfers fails at once, and "d" is
    // never started.
    schedule("late", { "d" });
    end("a");
    EXPECT_THAT(heard, ElementsAre("queued failed", "late failed"));
    end("b", false); // and isn't tried again
    EXPECT_THAT(heard, ElementsAre("queued failed", "late failed", "running failed", "cancelled"));

    schedule("after", { "c" });
    EXPECT_THAT(started, ElementsAre("a", "b", "c"));
}

TEST_F(DispatcherTest, SurvivesThousandsOfTransfersThatEndInsideTheCall)
{
    // Each transfer ends before its start returns. If every completion started the next one from
    // within, 20000 nested calls could exhaust the stack.
    dispatcher.setBeginFileDownloadCallback([](auto&, auto&, auto&, auto done) { done(true); });
    std::set<std::string> names;
    for (int number = 0; number < 20000; ++number)
        names.insert(std::to_string(number));
    dispatcher.scheduleJob(names, Dispatcher::PRIORITY_TIPS, {}, [&](bool) { schedule("next", { "0" }); });
    EXPECT_THAT(heard, ElementsAre("next has 0", "next done"));
}
