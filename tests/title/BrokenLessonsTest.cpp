/*
 * Checks that a tutorial lesson moves the player on by one step and gives its units once, even
 * when its closing call is lost or the player taps wildly. Each lesson runs through both tests.
 * makeDue() prepares the server's player, a Pupil follows the game's instructions until there are
 * none left, and expectTaughtOnce() compares the outcome with the lesson's row.
 */
#include "desktop/pilot/Pupil.h"
#include "game/Openers.h"
#include "game/ui/tutorial/TutorialFingerNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"
#include "tests/support/Rider.h"

#include <gtest/gtest.h>

using namespace support;

namespace {

constexpr char CALL[] = "tutorial/progress";

struct Lesson {
    const char* name;
    // The progress at which the lesson is due. Afterwards it must be one higher, so "deck" leads
    // from 2 to 3.
    int progress;
    const char* opener; // the quest that the lesson waits for
    // Comes on top of the five units that the pupil is expected to have: after "gacha" there must
    // be 5 + 1 = 6, and a gift given twice would make 7.
    int unitsGiven = 0;
};

constexpr Lesson LESSONS[] = {
    { "deck", 2, "10101" },
    { "gacha", 3, "10102", 1 },
    { "enhance", 4, "10103", 1 },
    { "evolve", 5, "10201", 1 },
    { "supporter", 6, "10202" },
    { "special_quest", 8, "10603" },
};

class BrokenLesson : public testing::TestWithParam<Lesson> {
protected:
    void makeDue(Game& game) const
    {
        // The player is chosen before being edited, and both happen before reachHome(), so that
        // the home finds the lesson due.
        game.server.startAs("pupil");
        game.server.editPlayer([lesson = GetParam()](server::Player& player) {
            player.info().set("tutorial_progress", lesson.progress);
            player.put("quest_book", "b", server::json::object({ { "b", lesson.opener }, { "a", "cleared" } }));
        });
    }

    // The first answer never comes and is asked for again; the second is on its way when the phone dies.
    void dieOverItsCall(Game& game) const
    {
        makeDue(game);
        game.server.script(CALL, fault::lostAnswer(), 1);
        game.server.script(CALL, fault::noAnswer(), 1);
        ASSERT_TRUE(game.reachHome());
        desktop::Pupil pupil(game);
        // Stops as soon as the second call has arrived, without waiting for its answer. A pupil
        // with nothing left to do before that fails the test instead of looping on.
        while (game.server.arrivals(CALL).size() < 2)
            ASSERT_TRUE(pupil.obey()) << "nothing leads to the end of the lesson";
    }

    static void expectTaughtOnce()
    {
        const auto* player = korvan::UserData::getInstance();
        EXPECT_EQ(player->getTutorialProgress(), GetParam().progress + 1);
        EXPECT_EQ(player->getUnitBoxSize(), 5 + GetParam().unitsGiven);
    }

    TempFolder phone;
};

}

TEST_P(BrokenLesson, IsOverAndHasGivenItsPartOnce)
{
    // The game in the child process is never deleted, so its destructor tidies nothing up. The
    // game below starts from the same folder and has to cope with what was left there.
    ASSERT_TRUE(runInChildProcess([this] { dieOverItsCall(*new Game(phone)); }));

    Game game(phone);
    ASSERT_TRUE(game.reachHome());
    desktop::Pupil pupil(game);
    while (pupil.obey()) {}
    expectTaughtOnce();
    EXPECT_TRUE(korvan::openers::isHomeLayerTouchable());
}

// Who taps twice, beside the finger and on the back key, and comes back to the game only to tap at once.
TEST_P(BrokenLesson, LeadsHastyPlayersToItsEndToo)
{
    Game game(phone);
    makeDue(game);
    ASSERT_TRUE(game.reachHome());
    desktop::Pupil pupil(game);
    std::optional<engine::Point> target;
    // Only notes where the finger points and disturbs the game. The second tap on that spot
    // follows in the loop below, once obey() has returned.
    pupil.onPointedAt = [&] {
        target = game.findFront<korvan::TutorialLayer>()->getFingerNode()->getPosition();
        game.back();
        game.tap({ 5, 5 });
        game.application.didEnterBackground();
        game.application.willEnterForeground();
    };
    while (pupil.obey()) {
        // The exchange empties target, so each spot gets just one extra tap.
        if (target)
            game.tap(*std::exchange(target, std::nullopt));
        game.back();
    }
    expectTaughtOnce();
}

// The lesson's name ends the test's name, as in
// Lessons/BrokenLesson.IsOverAndHasGivenItsPartOnce/deck, so it may hold only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(
    Lessons, BrokenLesson, testing::ValuesIn(LESSONS), [](const auto& row) { return std::string(row.param.name); });
