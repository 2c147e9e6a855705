/*
 * Kills child processes while they write and checks that whatever they leave on disk is whole.
 * Each round writes one number into two sections, the player's name, a setting, AppData and a
 * saved run, and the next child reads them all back before it writes. As the number can be told
 * from each stored value, a torn, mixed or lost write shows up as a wrong one.
 */
#include "engine/settings/Settings.h"
#include "game/base/leadingNumber.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/sections/Sections.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"

#include <gmock/gmock.h>
#include <random>
#include <sys/mman.h>

using namespace korvan;

namespace {
constexpr int DEATHS = 100;
constexpr int ROWS = 20;

// Long enough to be cut anywhere, and different all along from the text of any other number.
std::string textOf(int number)
{
    // Number 1 gives "1" and 5000 times b. Number 27 gives the same letter, but its digits differ.
    return std::to_string(number) + std::string(number == 0 ? 0 : 5000, static_cast<char>('a' + number % 26));
}

// The number that a stored text tells, once it is seen to be whole. Nothing stored is 0.
int numberIn(const std::string& text)
{
    int number = leadingNumber(text);
    EXPECT_TRUE(text.empty() || text == textOf(number)) << "torn: " << text.size() << " bytes of " << number;
    return number;
}

struct SavedRun : AppDataSnapshot {
    std::string getIdentifier() override { return "BikeState"; }
    std::string toString() override { return state; }
    std::string state;
};

bool sendRows(int number)
{
    JsonPtr units = json::array();
    JsonPtr lineUp = json::array();
    for (int index = 0; index < ROWS; ++index) {
        JsonPtr unit = json::object({ { "a", std::to_string(index) }, { "number", number } });
        json::append(units, json::object({ { "operation", "update" }, { "data", unit } }));
        // Unit ids stay 0 to 19, so each round updates the same rows. Shop ids are new each time,
        // 20 to 39 in round 1 and 40 to 59 in round 2, so leftovers of an earlier list would make
        // more than ROWS rows.
        json::append(lineUp, json::object({ { "id", std::to_string(number * ROWS + index) }, { "number", number } }));
    }
    return applySections(json::object({ { "unit_box", units }, { "bike_shop_item", lineUp } }))
        == SectionsResult::Applied;
}

int numberInRows(const char* type)
{
    std::vector<JsonPtr> rows = UserData::getInstance()->findRows(type);
    if (rows.empty())
        return 0;

    int number = RowFields(rows[0]).integer("number");
    EXPECT_EQ(std::ssize(rows), ROWS) << type;
    for (const JsonPtr& row : rows)
        EXPECT_EQ(RowFields(row).integer("number"), number) << type;
    return number;
}

// Writes one store after another and stops at the first failure. A death in between leaves the
// earlier stores at number and the later ones at the number before.
bool writeEverything(int number)
{
    SavedRun run;
    run.state = textOf(number);
    return sendRows(number) && UserData::getInstance()->setName(textOf(number))
        && engine::Settings::getInstance()->setString("setting", textOf(number))
        && AppData::getInstance()->put("LAST_SIGNATURE", textOf(number)) && run.save();
}

std::vector<int> readEverything()
{
    return {
        numberInRows(UserData::TYPE_UNIT),
        numberInRows(UserData::TYPE_BIKE_SHOP_ITEM),
        numberIn(UserData::getInstance()->getName()),
        numberIn(engine::Settings::getInstance()->getString("setting")),
        numberIn(AppData::getInstance()->get("LAST_SIGNATURE")),
        numberIn(SavedRun().load()),
    };
}
}

TEST(SuddenDeath, LeavesEverySectionSettingAndFileWholeAndLosesNothingThatWasConfirmed)
{
    support::TempFolder folder;
    std::optional<support::Device> device;
    // Lies in memory shared between the processes, because a killed child's ordinary variables are
    // lost to the parent.
    struct Progress {
        std::atomic<int> confirmed = 0;
        std::atomic<long> microsecondsPerRound = 0;
    };
    void* sharedWithChildren =
        mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& [confirmed, microsecondsPerRound] = *new (sharedWithChildren) Progress;

    auto startAndCheck = [&] {
        device.emplace(folder);
        // With 7 confirmed, a store may hold 7, or 8 if the death came before round 8 was
        // confirmed. A 6 would be a confirmed write that was lost.
        EXPECT_THAT(readEverything(), testing::Each(testing::AnyOf(confirmed.load(), confirmed + 1)));
    };
    auto writeNext = [&] {
        auto start = std::chrono::steady_clock::now();
        ASSERT_TRUE(writeEverything(confirmed + 1));
        ++confirmed;
        microsecondsPerRound = (std::chrono::steady_clock::now() - start) / std::chrono::microseconds(1);
    };
    // One undisturbed round measures microsecondsPerRound, which is still 0 here and would make
    // the remainder below a division by zero.
    ASSERT_TRUE(support::runInChildProcess([&] {
        startAndCheck();
        writeNext();
    }));

    // Deaths are spread over two rounds of writes, however fast this machine is.
    std::mt19937 random(1);
    for (int death = 0; death < DEATHS; ++death) {
        std::chrono::microseconds delay(random() % (2 * microsecondsPerRound));
        ASSERT_TRUE(support::killChildProcessAfter(delay, startAndCheck, writeNext)) << "death " << death;
    }
    // Each child checks what the one before it left, so the last death needs a start of its own.
    EXPECT_TRUE(support::runInChildProcess(startAndCheck));
}
