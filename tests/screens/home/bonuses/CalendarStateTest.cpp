/*
 * Feeds the calendar's state with hand-written JSON and checks what it derives: validity, the
 * length of the month, signed days and the badge. The state is one shared instance, so each init
 * has to replace what the last one left, and a reference from an earlier call sees the new values.
 */
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

using namespace korvan;
using support::Masters;

DailySignBonusMgr& stateOf(std::string_view date, std::string_view signedDays = "", int taken = 0)
{
    auto& calendar = *DailySignBonusMgr::getInstance();
    // The days are pasted in unquoted, so a case can also smuggle in a string or a number out of
    // range.
    calendar.init(
        fmt::format(R"({{"date":"{}","signed_days":[{}],"total_signed_bonus":{}}})", date, signedDays, taken));
    return calendar;
}

TEST(CalendarState, HasOneRewardForEachDayEvenWithoutTheMonthsRow)
{
    Masters::loadEmpty();
    // 2000 is a leap year because 400 divides it; 2100 is not, as only 100 does.
    const std::pair<const char*, int> cases[] = { { "20160229", 29 }, { "20150201", 28 }, { "20000201", 29 },
        { "21000201", 28 }, { "20160430", 30 }, { "20161231", 31 } };
    for (auto [date, days] : cases) {
        auto& calendar = stateOf(date);
        EXPECT_TRUE(calendar.isValid()) << date;
        EXPECT_EQ(calendar.getDaysCountOfMonths(), days) << date;
        // Indexes start at 0, so the day count itself is already one past the end.
        EXPECT_EQ(calendar.getSomeDayHasSigned(days), -1);
        EXPECT_FALSE(calendar.makeOneDaySigned(days) || calendar.makeOneDaySigned(-1));
    }
}

TEST(CalendarState, IsNotValidAfterAMalformedState)
{
    Masters::loadEmpty();
    auto& calendar = *DailySignBonusMgr::getInstance();
    // "2016-7-1" has the right eight characters, so a check of the length alone would let it pass.
    for (const char* date : { "", "2016", "2016071", "201607123", "20161301", "20150229", "20160700", "2016-7-1" }) {
        // A good state comes first, to show that a bad one clears it.
        stateOf("20160712");
        EXPECT_FALSE(stateOf(date, "1").isValid()) << date;
        EXPECT_EQ(calendar.getBadgeCount() + calendar.getDaysCountOfMonths(), 0) << date;
    }
    for (const char* text : { "", "nonsense", "[]", R"({"date":"20160712"})" }) {
        calendar.init(text);
        EXPECT_FALSE(calendar.isValid()) << text;
    }
}

TEST(CalendarState, CountsWhatWaitsForTheBadge)
{
    Masters::loadEmpty();
    // July asks for two signed days, August names no number.
    Masters::put("daily_sign_bonus", R"([{ "id": "201608" }, { "id": "201607", "month_bonus_days": 2,
        "bonus_list": { "2": { "number": 7 } }, "month_bonus_list": [{ "number": 1 }, { "number": 2 }, {}] }])");
    // The badge adds one for an unsigned today and one for a month's reward that is earned but not
    // taken. With "1,2" on the 12th both apply, which makes 2; with "1,12" today is done and 1
    // remains.
    const struct {
        const char* date;
        const char* signedDays;
        int taken;
        int badge;
    } cases[] = {
        { "20160712", "", 0, 1 }, { "20160712", "1,2", 0, 2 }, { "20160712", "1,12", 0, 1 },
        { "20160712", "1,12", 1, 0 },
        { "20160712", R"(12,12,0,32,"3")", 0, 0 }, // only days of the month count, and each once
        { "20160812", "12", 0, 0 }, // a month that asks for no days
    };
    for (auto [date, signedDays, taken, badge] : cases)
        EXPECT_EQ(stateOf(date, signedDays, taken).getBadgeCount(), badge) << date << " " << signedDays;

    auto& calendar = stateOf("20160712");
    // Index 1 is day 2, the "2" of the row.
    EXPECT_EQ(calendar.getDayReward(1)->getcount(), 7);
    // The empty third entry is dropped.
    EXPECT_EQ(calendar.getAdditionalBonusList().size(), 2u);
}

}
