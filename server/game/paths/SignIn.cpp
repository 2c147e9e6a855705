#include "game/base/LazyJSON.h"
#include "game/master/bonuses/DailySignBonusMaster.h"
#include "server/game/GameDay.h"
#include "server/game/Grants.h"
#include "server/game/Paths.h"

namespace server {

namespace json = korvan::json;
using Reward = korvan::DailySignBonusMaster;

namespace {

constexpr int NO_CALENDAR = 19110102;
constexpr int ALREADY_SIGNED = 19110103;
constexpr int NOT_A_PASSED_DAY = 19110104;
constexpr int TOO_FEW_GEMS = 19110105;
constexpr int TOO_FEW_DAYS = 19110107;
constexpr int ALREADY_TAKEN = 19110108;

constexpr int RESIGN_PRICE = 1;
constexpr size_t MONTH_REWARD_COUNT = 2;
constexpr const char* TICKET_TYPES[] = { "bronze", "silver", "gold", "rainbow" }; // by a reward's level, from 1

// A player's calendar of this month. That of an earlier month is dropped.
class Calendar {
public:
    explicit Calendar(Call& call)
        : today(GameDay::at(call.now))
        , monthRow(call.tables.find("daily_sign_bonus", today.getMonthText()))
    {
        json_t* notes = call.player->notes.get();
        if (!LazyJSON::getStringByPath(notes, "sign_in.date").starts_with(today.getMonthText()))
            json::set(
                notes, "sign_in", json::object({ { "signed_days", json::array() }, { "total_signed_bonus", 0 } }));
        state = json_object_get(notes, "sign_in");
        json::set(state, "date", today.getText());
    }

    json_t* getSignedDays() const { return json_object_get(state, "signed_days"); }
    json_t* findReward(int day) const
    {
        return LazyJSON::getObjectByPath(monthRow, "bonus_list." + std::to_string(day));
    }

    bool isSigned(int day) const
    {
        for (json_t* signedDay : json::items(getSignedDays())) {
            if (json_integer_value(signedDay) == day)
                return true;
        }
        return false;
    }

    const GameDay today;
    json_t* const monthRow;
    json_t* state; // as the client reads it
};

void grantTickets(Call& call, int level, int count)
{
    if (level < 1 || level > std::ssize(TICKET_TYPES))
        return;
    for (auto [id, ticket] : json::members(call.tables.all("gacha_ticket"))) {
        if (LazyJSON::getStringByPath(ticket, "type") == TICKET_TYPES[level - 1])
            return grantGachaTickets(call, std::string(id), count);
    }
}

void grant(Call& call, json_t* entry)
{
    const Reward reward(entry, false, 0, 0);
    const int count = reward.getcount();
    switch (reward.gettype()) {
    case Reward::UNIT:
        return grantUnits(call, std::to_string(reward.getID()), count, reward.getlevel(), reward.getskilllevel());
    case Reward::HC: return grantHc(call, count);
    case Reward::SC1: return grantSc1(call, count);
    case Reward::SC2: return grantSc2(call, count);
    case Reward::GACHA_TICKET: return grantTickets(call, reward.getlevel(), count);
    case Reward::QUEST_KEY: return grantQuestKeys(call, count);
    }
}

void sign(Call& call, const Calendar& calendar, int day, int price)
{
    if (!calendar.findReward(day))
        return call.refuse(NO_CALENDAR, "the day has no reward");
    if (calendar.isSigned(day))
        return call.refuse(ALREADY_SIGNED, "the day is signed");
    if (price > 0 && !spendHc(call, price))
        return call.refuse(TOO_FEW_GEMS, "too few gems");

    json::append(calendar.getSignedDays(), day);
    grant(call, calendar.findReward(day));
    call.set("date", calendar.today.getText());
}

}

void listSignIns(Call& call)
{
    for (auto [key, value] : json::members(Calendar(call).state))
        call.set(key, value);
}

void sendSignInSection(Call& call)
{
    call.send("sign_in", Calendar(call).state);
}

void signToday(Call& call)
{
    const Calendar calendar(call);
    sign(call, calendar, calendar.today.day, 0);
}

void signPassedDay(Call& call)
{
    const Calendar calendar(call);
    const int day = call.integer("day");
    if (day < 1 || day >= calendar.today.day)
        return call.refuse(NOT_A_PASSED_DAY, "the day has not passed");
    sign(call, calendar, day, RESIGN_PRICE);
}

void takeMonthRewards(Call& call)
{
    const Calendar calendar(call);
    const int signedCount = static_cast<int>(json_array_size(calendar.getSignedDays()));
    if (!calendar.monthRow)
        return call.refuse(NO_CALENDAR, "the month has no rewards");
    if (LazyJSON::getIntegerByPath(calendar.state, "total_signed_bonus") != 0)
        return call.refuse(ALREADY_TAKEN, "the rewards are taken");
    if (signedCount < LazyJSON::getIntegerByPath(calendar.monthRow, "month_bonus_days"))
        return call.refuse(TOO_FEW_DAYS, "too few days are signed");

    json::set(calendar.state, "total_signed_bonus", 1);
    json_t* rewards = json_object_get(calendar.monthRow, "month_bonus_list");
    for (size_t index = 0; index < std::min(json_array_size(rewards), MONTH_REWARD_COUNT); ++index)
        grant(call, json_array_get(rewards, index));
}

}
