/*
 * Checks which gachas are offered to a signed-in player, in which order, and what is said about
 * their remaining time and draws. The fixture first gives the device a registration time, draw
 * counts, a ticket and schedules, all set against one reading of the clock. Each test then puts
 * gacha rows into the master tables and asks GachaUtil, mostly through list(), which joins the
 * offered ids into one string.
 */
#include "game/master/gacha/GachaUtil.h"

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using namespace korvan;
using support::Masters;

namespace {

// The player has registered 71 hours ago, and drawn from "x": five times in all, with two draws of ten.
class GachaOffers : public testing::Test {
protected:
    GachaOffers()
    {
        device.signIn(fmt::format(R"({{ "created_at": "{}" }})", now - 71 * Time::HOUR));
        device.update("lottery_count",
            fmt::format(R"({{ "user_id": "{}", "lottery_count": [
                {{ "gacha_id": "x", "count": 5, "single": 3, "multiple": 2 }},
                {{ "gacha_id": "y", "count": 2, "single": 0, "multiple": 2 }}] }})",
                UserData::getInstance()->getID()));
        device.update("gacha_ticket", R"({ "gacha_ticket_master_id": "held", "count": 1 })");
        putSchedule("open", now - 100, now + 100);
        putSchedule("over", now - 100, now - 50);
        // This window surrounds the registration 71 hours ago but closed 70 hours ago, which tells
        // a check against the registration time from a check against the present.
        putSchedule("at_registration", now - 72 * Time::HOUR, now - 70 * Time::HOUR);
        Masters::put(
            "gacha_ticket", R"([{ "id": "held" }, { "id": "lacking" }, { "id": "always", "display_type": "always" }])");
        // Each simple gacha costs the ticket of its own id. "lacking" is a ticket the player does
        // not hold, while "unknown" has no ticket row at all.
        for (const char* ticket : { "held", "lacking", "always", "unknown" })
            Masters::put("simple_gacha",
                fmt::format(R"([{{ "id": "{0}", "spend_unit": "ticket", "spend_ticket_master_id": "{0}" }}])", ticket));
    }

    // Puts one row per call, so the fixture relies on Masters::put keeping the rows of other ids
    // from earlier calls.
    static void putSchedule(const std::string& id, long openAt, long closeAt)
    {
        Masters::put(
            "schedule", fmt::format(R"([{{ "id": "{}", "open_at": {}, "close_at": {} }}])", id, openAt, closeAt));
    }

    static std::string list()
    {
        std::string ids;
        for (const auto& gacha : GachaUtil::getSortedGachaList("", Time::now()))
            ids += gacha->getID();
        return ids;
    }

    support::Device device;
    // Declared after device, so the device is already set up when the clock is read.
    const long now = Time::now();
};

}

// One open schedule is enough, and a missing one counts as closed. At 71 hours a period of 72
// still runs and one of 71 has ended. Given together with a period, schedules are held against the
// registration time, so "open" fails and "at_registration" passes. With five draws made, a limit
// of 6 leaves one and a limit of 5 none.
TEST_F(GachaOffers, FollowSchedulesLimitsTicketsAndTurns)
{
    // In a loop, the draws of ten of all its members choose whose turn it is. Here x and y have
    // two each and z none, so 4 % 3 = 1 picks the second id: x in the first list, y in the next. A
    // list of one picks y.
    const std::pair<const char*, bool> CASES[] = {
        { R"("schedule_ids": [])", true },
        { R"("schedule_ids": ["over", "open"])", true },
        { R"("schedule_ids": ["over", "missing"])", false },
        { R"("period_after_registration": 72)", true },
        { R"("period_after_registration": 71)", false },
        { R"("period_after_registration": 72, "schedule_ids": ["open"])", false },
        { R"("period_after_registration": 72, "schedule_ids": ["at_registration"])", true },
        { R"("lottery_count": 6)", true },
        { R"("lottery_count": 5)", false },
        { R"("lottery_count": 6, "schedule_ids": ["over"])", false },
        { R"("lottery_count": 5, "period_after_registration": 72)", false },
        { R"("lottery_count": 6, "period_after_registration": 72, "schedule_ids": ["at_registration"])", true },
        { R"("gacha_menu_type": "ring")", false },
        { R"("gacha_details": [{ "ui_type": "single", "type": "simple", "id": "held" }])", true },
        { R"("gacha_details": [{ "ui_type": "single", "type": "simple", "id": "lacking" }])", false },
        { R"("gacha_details": [{ "ui_type": "single", "type": "simple", "id": "always" }])", true },
        { R"("gacha_details": [{ "ui_type": "single", "type": "simple", "id": "unknown" }])", false },
        { R"("loop_gacha_master_ids": ["y", "x", "z"])", true }, // four draws of ten in all
        { R"("loop_gacha_master_ids": ["x", "y", "z"])", false },
        { R"("loop_gacha_master_ids": ["y"])", false },
        { R"("hidden_gacha_master_ids": ["x"])", false },
    };
    for (const auto& [fields, isOffered] : CASES) {
        // The row keeps the id "x", so each case replaces the one before it.
        Masters::put("gacha2", fmt::format(R"([{{ "id": "x", {} }}])", fields));
        EXPECT_EQ(list(), isOffered ? "x" : "") << fields;
    }
}

TEST_F(GachaOffers, HideOthersAndSortByTheirOrder)
{
    // A row without an order comes first, and a and c keep their sequence at equal order. Being
    // hidden does not stop a row from hiding others: d hides e, yet e still hides f. A row out of
    // its schedule does not hide, so g leaves a in place.
    Masters::put("gacha2", R"([{ "id": "a", "order": 2 }, { "id": "b", "order": 1 }, { "id": "c", "order": 2 },
        { "id": "d", "hidden_gacha_master_ids": ["e"] }, { "id": "e", "hidden_gacha_master_ids": ["f"] }, { "id": "f" },
        { "id": "g", "schedule_ids": ["over"], "hidden_gacha_master_ids": ["a"] }])");
    EXPECT_EQ(list(), "dbac");
}

TEST_F(GachaOffers, AScratchGachaGoesWhenBothItsLimitsAreUsedUp)
{
    Masters::put("gacha2", R"([{ "id": "x", "gacha_details": [
        { "ui_type": "single", "scratch_master_id": "1", "scratch_lottery_count": 2 },
        { "ui_type": "multiple", "scratch_master_id": "1", "scratch_lottery_count": 1 }] }])");
    // The limits are two single draws and one multiple. At (2, 0) a multiple draw is left and at
    // (1, 1) a single one; at (2, 1) nothing is left and the gacha goes.
    for (const auto& [single, multiple, ids] : { std::tuple(2, 0, "x"), { 1, 1, "x" }, { 2, 1, "" } }) {
        device.put(UserData::TYPE_SCRATCH_LOTTERY_COUNT, "1",
            fmt::format(R"({{ "scratch_master_id": "1", "single": {}, "multiple": {} }})", single, multiple));
        EXPECT_EQ(list(), ids);
    }
}

TEST_F(GachaOffers, TellWhatIsLeftOfThem)
{
    Masters::put("gacha2", R"([{ "id": "x", "lottery_count": 6, "period_after_registration": 147 },
        { "id": "y", "lottery_count": 1 }])");
    const rows::Gacha2 row = rows::Gacha2::find("x");
    // 147 - 71 = 76 hours are left, and they are not turned into days.
    EXPECT_EQ(GachaUtil::getWelcomeGachaTimeLimitStringFormat(row), "76:00:00");
    // Six allowed less five drawn leaves 1. For y the two draws already exceed the limit of 1, and
    // the result is empty text, not a negative number.
    EXPECT_EQ(GachaUtil::getCountGachaRestCountString(row), "1");
    EXPECT_EQ(GachaUtil::getCountGachaRestCountString(rows::Gacha2::find("y")), "");
    EXPECT_EQ(GachaUtil::getDrewCountByUiType("x", GachaUiType::SINGLE), 3);
    // No draws are recorded for z, which counts as 0.
    EXPECT_EQ(GachaUtil::getDrewCountByUiType("z", GachaUiType::MULTIPLE), 0);
}
