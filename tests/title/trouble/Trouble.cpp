/*
 * Carries out the test for each pair of a moment and a trouble. A child process brings the veteran
 * home, notes the belongings in a file and runs into the trouble. This process then opens the game
 * on the same folder, comes home, and compares the belongings with the notes.
 */
#include "tests/title/trouble/Trouble.h"

#include "game/net/GameServerError.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/GameCalls.h"
#include "tests/title/expectOneMind.h"
#include "tests/title/trouble/CalmPlayer.h"

#include <fstream>

using namespace korvan;
using namespace support;
using namespace std::chrono_literals;

namespace {

// Indexed by the value of Trouble, so the order must be that of the enum.
constexpr const char* NAMES[] = { "Killed", "Lost", "Elsewhere", "Outdated" };

Belongings countBelongings()
{
    const UserData* player = UserData::getInstance();
    return {
        { "gems", player->getHC() },
        { "coins", player->getSC() },
        { "stamina", player->getStamina() },
        { "level", player->getLevel() },
        { "experience", player->getExperience() },
        { "units", player->getUnitBoxSize() },
    };
}

// The lives of the game are processes of their own, so what is to be remembered goes into a file.
void note(const std::string& file, const Belongings& belongings)
{
    std::ofstream notes(file);
    for (const auto& [name, count] : belongings)
        notes << name << ' ' << count << '\n';
}

Belongings readNotes(const std::string& file)
{
    std::ifstream notes(file);
    Belongings belongings;
    std::string name;
    // Names and counts are split at blanks, so a name has to be a single word.
    while (notes >> name)
        notes >> belongings[name];
    return belongings;
}

}

server::Fault faultOf(Trouble trouble)
{
    return trouble == Trouble::OUTDATED ? fault::error(GameServerError::MASTER_UPDATE_REQUIRED) : fault::lostAnswer();
}

TEST_P(Troubled, LosesNothingAndPaysOnce)
{
    const auto& [moment, trouble] = GetParam();
    const TempFolder folder;
    const std::string notes = folder.path("owned.txt");

    std::optional<Game> game;
    const auto meetTrouble = [&, &moment = moment, &trouble = trouble] {
        game.emplace(folder);
        game->allowInLog("");
        game->server.startAs("veteran");
        UserSettings::setCurrentShownTitle("13");
        ASSERT_TRUE(game->reachHome());
        game->settle();
        // Noted after the game has settled, so that what coming home itself changes isn't charged
        // to the moment.
        note(notes, countBelongings());

        // Coming home may have made the same call already, as with user_data. Hence the count is
        // compared with this one, and the fault is scripted only now, or it would strike the
        // start-up.
        const size_t callsBefore = game->server.arrivals(moment.call).size();
        game->server.script(moment.call, faultOf(trouble), 1);
        moment.begin(*game);
        EXPECT_TRUE(
            CalmPlayer(*game).playUntil([&] { return game->server.arrivals(moment.call).size() > callsBefore; }));
    };
    if (trouble == Trouble::KILLED) {
        ASSERT_TRUE(killChildProcessAfter(0ms, meetTrouble, [&] { game->step(); }));
    } else {
        ASSERT_TRUE(runInChildProcess([&, &trouble = trouble] {
            // An ASSERT inside the lambda leaves only the lambda, so its failure has to be passed
            // on here.
            ASSERT_NO_FATAL_FAILURE(meetTrouble());
            if (trouble == Trouble::ELSEWHERE) {
                game->settle();
                // A different call follows the lost answer, and after it the device must agree
                // with the server without a restart.
                EXPECT_TRUE(support::call("mail/get")->isSuccess());
                expectOneMind();
            }
            EXPECT_TRUE(CalmPlayer(*game).comeHome());
        }));
    }

    game.emplace(folder);
    game->allowInLog("");
    ASSERT_TRUE(CalmPlayer(*game).comeHome());
    game->settle();
    // Done before the comparison, because some changes, such as gems paid for but not confirmed,
    // are settled only by this step.
    if (moment.finish)
        moment.finish(*game);
    expectOneMind();

    const Belongings before = readNotes(notes);
    const Belongings after = countBelongings();
    // Only the names in the row are compared. Coins, for one, may change freely in a ride that
    // lists just gems and stamina.
    for (const auto& [name, change] : moment.changes)
        EXPECT_EQ(after.at(name) - before.at(name), change) << name;
}

std::string nameOfTrouble(const testing::TestParamInfo<Troubled::ParamType>& row)
{
    const auto& [moment, trouble] = row.param;
    // Gives names such as ContinueKilled. GoogleTest takes only letters, digits and underscores
    // here, and wants each name once, so the names of the rows must keep to that.
    return std::string(moment.name) + NAMES[static_cast<int>(trouble)];
}
