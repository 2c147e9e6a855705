/*
 * Turns the server's sign-in state and the month's master row into the calendar that the screen
 * and the badge read. init has to go in order: clear, date, signed days, month row, because the
 * days are checked against the month's length and each day's reward is created with its signed
 * status. That status is held twice, in signedDays and in the rewards, and makeOneDaySigned keeps
 * the two in step.
 */
#include "game/screens/home/signin/DailySignBonusMgr.h"

#include "game/base/LazyJSON.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/master/MasterData.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/userdata/player/OfPlayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

namespace korvan {

DailySignBonusMgr::Date DailySignBonusMgr::Date::parse(std::string_view digits)
{
    // Eight digits always fit an int, so the number can be split by division: 20240229 gives 2024,
    // 2 and 29. 20230229 fails because that February has 28 days, and month 13 fails because it
    // has none.
    if (digits.size() != 8 || digits.find_first_not_of("0123456789") != digits.npos)
        return {};
    const int number = leadingNumber(std::string(digits));
    const Date date{ number / 10000, number / 100 % 100, number % 100 };
    return date.day >= 1 && date.day <= getDaysOfyearMonth(date.year, date.month) ? date : Date{};
}

DailySignBonusMgr* DailySignBonusMgr::getInstance()
{
    static auto* instance = new OfPlayer<DailySignBonusMgr>;
    return &**instance;
}

void DailySignBonusMgr::init(const std::string& stateText)
{
    const JsonPtr state = json::parse(stateText);
    // The reward lists are filled by appending, so without this a second answer would add its days
    // to those of the first.
    setAsInvalid();
    date = Date::parse(LazyJSON::getStringByPath(state.get(), "date"));
    monthRewardTaken = LazyJSON::getIntegerByPath(state.get(), "total_signed_bonus") != 0;

    json_t* days = LazyJSON::getArrayByPath(state.get(), "signed_days");
    // An empty list means that no day is signed yet and is valid. A missing one is not.
    knowsSignedDays = days != nullptr;
    for (json_t* element : json::items(days)) {
        // Needs the date from above. Without one the month has 0 days and each entry is dropped.
        if (json_int_t day = json_integer_value(element); day >= 1 && day <= gethowmanyDays())
            signedDays.insert(static_cast<int>(day));
    }
    if (date)
        readMonthRow();
}

void DailySignBonusMgr::readMonthRow()
{
    // The month is padded to two digits: March 2024 is looked up as "202403".
    const JsonPtr row = MasterData::getInstance()->findByIdentifier(
        MasterData::TYPE_DAILY_SIGN_BONUS, fmt::format("{}{:02}", date.year, date.month));
    monthBonusDays = LazyJSON::getIntegerByPath(row.get(), "month_bonus_days");

    // One element is appended for each day, whether or not the row has an entry for it, so that
    // day 15 is at index 14.
    for (int day = 1; day <= gethowmanyDays(); ++day) {
        json_t* entry = LazyJSON::getObjectByPath(row.get(), fmt::format("bonus_list.{}", day));
        bonusList.push_back(DailySignBonusMaster::create(entry, true, day, signedDays.contains(day) ? SIGNED : 0));
    }
    for (json_t* entry : json::items(LazyJSON::getArrayByPath(row.get(), "month_bonus_list"))) {
        if (additionalBonusList.size() < MONTH_REWARD_COUNT)
            additionalBonusList.push_back(DailySignBonusMaster::create(entry, false, 0, 0));
    }
}

void DailySignBonusMgr::fetchQuietly(std::function<void()> onKnown)
{
    auto takeAnswer = [onKnown](GameServerRequest& answered) {
        getInstance()->init(json::dump(answered.getResponse()));
        callIfSet(onKnown);
    };
    HttpClient::getInstance()->send(std::make_shared<GameServerRequest>("sign_in/list"), takeAnswer, nullptr);
}

DailySignBonusMgr::Reward DailySignBonusMgr::getDayReward(int index) const
{
    return index >= 0 && index < getDaysCountOfMonths() ? bonusList[index] : nullptr;
}

int DailySignBonusMgr::getSomeDayHasSigned(int index) const
{
    const Reward reward = getDayReward(index);
    return reward ? reward->getsignStatus() : -1;
}

bool DailySignBonusMgr::makeOneDaySigned(int index)
{
    const Reward reward = getDayReward(index);
    if (!reward)
        return false;
    // Changes only this copy and sends nothing to the server.
    reward->setsignStatus(SIGNED);
    signedDays.insert(index + 1);
    return true;
}

int DailySignBonusMgr::getBadgeCount() const
{
    if (!isValid())
        return 0;
    // A goal of 0 would be met with no day signed at all, so it has to be at least 1 before the
    // month's rewards count.
    const bool monthRewardsWait = monthBonusDays >= 1 && hasEnoughSignedDays() && !monthRewardTaken;
    return (isTodaySigned() ? 0 : 1) + (monthRewardsWait ? 1 : 0);
}

int DailySignBonusMgr::getDaysOfyearMonth(int year, int month)
{
    // Also gives 0 for the all-zero date, which makes loops over the days of an unknown month do
    // nothing.
    if (month < 1 || month > 12)
        return 0;
    const auto lastDay = std::chrono::year(year) / month / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(lastDay.day()));
}

}
