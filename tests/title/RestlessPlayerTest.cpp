/*
 * Lets a seeded random player loose in the game and demands that the home's board can be reached
 * again from wherever a stretch ends, with no negative amount on the server or the device. A life
 * is a starter, a seed and a number of moves, cut into stretches. A stretch sets out, may change
 * the tables and the line, and makes its moves; then the line is mended and the world checked. A
 * separate test covers a notice that lies under a slow download.
 */
#include "tests/title/RestlessPlayer.h"
#include "desktop/Folders.h"
#include "desktop/pilot/fixChances.h"
#include "engine/files/Files.h"
#include "game/assets/AssetFileUtils.h"
#include "game/title/steps/Installation.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "tests/support/Masters.h"

#include <cstdlib>
#include <sstream>

using namespace engine;
using namespace korvan;
using namespace support;

namespace {

constexpr int MOVES_IN_A_STRETCH = 60;

// What the line does to every so many requests.
struct Weather {
    const char* name;
    server::Fault fault;
    int every;
};

const Weather WEATHERS[] = {
    { "clear", nullptr, 0 },
    { "slow", fault::slow(std::chrono::milliseconds(200)), 2 },
    { "no answers", fault::noAnswer(), 4 },
    { "lost answers", fault::lostAnswer(), 4 },
    { "broken answers", fault::status(500), 4 },
    { "refusals", fault::error(1), 4 },
    { "silence", fault::silence(), 12 },
};

constexpr size_t ROWS_TO_A_MISSING_ONE = 12;

// Walks the tree depth first and notes the path of each negative number: in {"a": [5, -2]} that is
// /a/1. Jansson's loops run zero times over a value of another type, so no check of the type is
// needed. A number that is kept as a string isn't seen.
void collectNegatives(json_t* value, const std::string& path, std::vector<std::string>& negatives)
{
    if (json_is_number(value) && json_number_value(value) < 0)
        negatives.push_back(fmt::format("{} is {}", path, json_number_value(value)));
    const char* key;
    json_t* member;
    json_object_foreach(value, key, member) collectNegatives(member, path + "/" + key, negatives);
    size_t index;
    json_array_foreach(value, index, member) collectNegatives(member, path + "/" + std::to_string(index), negatives);
}

struct Life {
    std::string player;
    unsigned seed;
    int moves;
    bool lacksRows = false; // in its tables
};

class Restless : public testing::TestWithParam<Life> {
protected:
    void setOut()
    {
        // Three rolls in five take a road. Its counter starts at the seed and goes on from stretch
        // to stretch, so lives with other seeds begin with another number.
        switch (player.roll(5)) {
        case 0: return player.startRide();
        case 1: return player.startEvent();
        default: return player.startRoad(road++);
        }
    }

    void changeWeather()
    {
        const Weather& weather = WEATHERS[player.roll(std::size(WEATHERS))];
        player.note(fmt::format("the weather is {}", weather.name));
        if (!weather.fault)
            return;
        game.allowInLog("Failed to download from URL");
        game.allowInLog("is not installed: the archive can't be downloaded");
        game.server.script("*", weather.fault, server::Faults::ALWAYS, weather.every);
    }

    void changeTables()
    {
        if (player.roll(3) == 0) {
            player.note("there is new master data");
            installation::requireMasterUpdate();
        }
        if (life.lacksRows)
            Masters::thinOut(ROWS_TO_A_MISSING_ONE, player.roll(ROWS_TO_A_MISSING_ONE));
    }

    // The line is mended first, since the player is to get home over a working one. The result is
    // kept so that the picture is taken before the assertion leaves the function.
    void checkWorld()
    {
        game.server.behave();
        player.note("look for the way home");
        const bool isHome = player.findWayHome();
        if (!isHome)
            game.savePicture("restless-" + name);
        ASSERT_TRUE(isHome) << "see build/test/restless/" << name << ".log";
        ASSERT_EQ(findNegatives(), std::vector<std::string>());
    }

    std::vector<std::string> findNegatives()
    {
        std::vector<std::string> negatives;
        game.server.editPlayer([&](server::Player& row) { collectNegatives(row.sections.get(), "", negatives); });
        UserData* device = UserData::getInstance();
        for (long amount : { device->getSC(), device->getSC2(), device->getHC(), device->getStamina() }) {
            if (amount < 0)
                negatives.push_back("an amount on the device");
        }
        return negatives;
    }

    // Members are built in this order: the name and the road need the life, and the player needs
    // the game and the name.
    const Life life = GetParam();
    const std::string name = fmt::format("{}-{}", life.player, life.seed);
    size_t road = life.seed;
    Game game;
    RestlessPlayer player{ game, name, life.seed };
};

// Also when the title has the player back, a stretch ends.
TEST_P(Restless, GetsHomeFromEverywhereAndOwesNothing)
{
    game.server.startAs(life.player);
    game.server.game.seed(life.seed);
    desktop::fixChances(life.seed);
    ASSERT_TRUE(game.reachHome() && player.findWayHome());

    if (life.lacksRows)
        game.allowInLog("");

    // The outer loop doesn't count. A stretch that the title ends after 25 moves lets the next one
    // run from 25 to 85, and the last one may pass the life's number of moves.
    for (int move = 0; move < life.moves;) {
        setOut();
        changeTables();
        changeWeather();
        for (int end = move + MOVES_IN_A_STRETCH; move < end && !game.title(); ++move)
            player.makeMove();
        ASSERT_NO_FATAL_FAILURE(checkWorld());
    }
}

// The steps home pass in game time: all of them fit into one second of a real download.
TEST(RestlessPlayerOverASlowLine, WaitsForADownloadThatCoversANotice)
{
    Game game;
    game.server.startAs("veteran");
    RestlessPlayer player(game, "slow-line", 1);
    ASSERT_TRUE(game.reachHome() && player.findWayHome());

    game.server.script("assets/*", fault::slow(std::chrono::seconds(1)));
    AssetFileUtils::prepareAssets({ "ui/tips/tip_04.png" }, [](const AssetToken&) {});
    CommonDialog::create(nullptr, "There is news.")->show();
    EXPECT_TRUE(player.findWayHome());
    const std::string diary = files::read(desktop::buildFolder() / "restless/slow-line.log").value_or("");
    // This line would mean that the player took a way out of the download's layer instead of
    // waiting.
    EXPECT_EQ(diary.find("AssetDownloadLayer: calmly"), diary.npos) << diary;
}

// For a long one: RESTLESS='veteran 7 3000' build/test/bin/test-title --gtest_filter='*Restless*'
std::vector<Life> chooseLives()
{
    if (const char* wanted = std::getenv("RESTLESS")) {
        // Words that are missing leave zeros: without a third one the life has no moves. A fourth
        // word, "incomplete", thins out the tables.
        Life life{};
        std::string tables;
        std::istringstream(wanted) >> life.player >> life.seed >> life.moves >> tables;
        life.lacksRows = tables == "incomplete";
        return { life };
    }
    return { { "graduate", 1, 120 }, { "veteran", 1, 120 }, { "veteran", 2, 120 }, { "veteran", 3, 120, true } };
}

INSTANTIATE_TEST_SUITE_P(Home, Restless, testing::ValuesIn(chooseLives()));

}
