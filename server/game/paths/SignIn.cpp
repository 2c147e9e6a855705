/*
 * Keeps a player's sign-in calendar for the current month and pays its rewards. Each path builds a
 * Calendar from the player's notes, which starts a new one when the month has changed, and works
 * on that state directly. Signing today is free and signing a passed day costs a gem, but both go
 * through sign() and add to the same list of days. The length of that list decides whether the
 * month's extra rewards can be taken, once a month.
 */
#include "game/master/bonuses/DailySignBonusMaster.h"
#include "server/game/Area.h"
#include "server/game/GameDay.h"

namespace server {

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
    // Building a calendar already writes to the player's notes, even when the caller only wants to
    // read: it may replace last month's state, and it stamps today's date.
    explicit Calendar(Call& call)
        : today(GameDay::at(call.now))
        , monthRow(call.tables.find("daily_sign_bonus", today.getMonthText()))
    {
        const Row notes = call.player.notes;
        // The stamped date tells which month the state belongs to. A player who has never signed
        // in has no date that matches, and so gets a fresh calendar here as well.
        if (!notes.text("sign_in.date").starts_with(today.getMonthText()))
            notes.set("sign_in", json::object({ { "signed_days", json::array() }, { "total_signed_bonus", 0 } }));
        // The state is a handle on the notes, not a copy. What sign() and takeMonthRewards()
        // change through it is thereby stored, with no step to write it back.
        state = notes.object("sign_in");
        state.set("date", today.getText());
    }

    json_t* getSignedDays() const { return json_object_get(state, "signed_days"); }
    Row findReward(int day) const { return monthRow.object("bonus_list." + std::to_string(day)); }

    bool isSigned(int day) const
    {
        for (json_t* signedDay : json::items(getSignedDays())) {
            if (json_integer_value(signedDay) == day)
                return true;
        }
        return false;
    }

    // This has to stay declared before monthRow, whose initializer reads it.
    const GameDay today;
    const Row monthRow;
    Row state; // as the client reads it
};

// Nothing, for a level that no ticket has.
Item findTickets(Call& call, int level, int count)
{
    for (const Row& ticket : call.tables.all("gacha_ticket")) {
        // Levels count from 1 and the array from 0: level 1 is bronze, level 4 rainbow, and 0 or 5
        // matches no ticket. The bounds are tested first so that the array isn't read outside its
        // range.
        if (level >= 1 && level <= std::ssize(TICKET_TYPES) && ticket.text("type") == TICKET_TYPES[level - 1])
            return { Good::GachaTicket, count, ticket.text("id") };
    }
    return { Good::GachaTicket, 0 };
}

Item readReward(Call& call, json_t* entry)
{
    const Reward reward(entry, false, 0, 0);
    const int count = reward.getWholeCount();
    switch (reward.gettype()) {
    case Reward::UNIT:
        return { Good::Unit, count, std::to_string(reward.getID()), reward.getlevel(), reward.getskilllevel() };
    case Reward::HC: return { Good::Hc, count };
    case Reward::SC1: return { Good::Sc1, count };
    case Reward::SC2: return { Good::Sc2, count };
    case Reward::GACHA_TICKET: return findTickets(call, reward.getlevel(), count);
    case Reward::QUEST_KEY: return { Good::QuestKey, count };
    }
    // A type that isn't handled above becomes a count of zero, so the day can still be signed
    // although it brings nothing.
    return { Good::Sc1, 0 };
}

void sign(Call& call, const Calendar& calendar, int day, int price)
{
    require(calendar.findReward(day), NO_CALENDAR, "the day has no reward");
    require(!calendar.isSigned(day), ALREADY_SIGNED, "the day is signed");
    // Both checks come before the payment, so a day that has no reward or is already signed costs
    // no gem.
    take(call, { Good::Hc, price }, TOO_FEW_GEMS);

    json::append(calendar.getSignedDays(), day);
    giveOrPost(call, readReward(call, calendar.findReward(day)));
    call.answer.set("date", calendar.today.getText());
}

void listSignIns(Call& call)
{
    // The state's members go straight into the answer, not under a key of their own as in the user
    // data.
    json_object_update(call.answer, Calendar(call).state);
}

// A calendar means nothing to a client that lacks its month's row.
void sendSignInSection(Call& call)
{
    if (call.outdatedCode == 0)
        call.send("sign_in", Calendar(call).state);
}

void signToday(Call& call)
{
    const Calendar calendar(call);
    // Today is free: the price is 0.
    sign(call, calendar, calendar.today.day, 0);
}

void signPassedDay(Call& call)
{
    const Calendar calendar(call);
    const int day = call.params.integer("day");
    // On the 10th, days 1 to 9 can be signed here. Today is left to signToday(), and on the first
    // of a month no day passes.
    require(day >= 1 && day < calendar.today.day, NOT_A_PASSED_DAY, "the day has not passed");
    sign(call, calendar, day, RESIGN_PRICE);
}

void takeMonthRewards(Call& call)
{
    const Calendar calendar(call);
    const int signedCount = static_cast<int>(json_array_size(calendar.getSignedDays()));
    require(calendar.monthRow, NO_CALENDAR, "the month has no rewards");
    // Despite its name this is a flag and not a total: 0 until the rewards are taken, then 1, and
    // 0 again in the next month's new calendar.
    require(calendar.state.integer("total_signed_bonus") == 0, ALREADY_TAKEN, "the rewards are taken");
    // Days that were signed later for a gem count like the others, as sign() puts them into the
    // same list.
    require(signedCount >= calendar.monthRow.integer("month_bonus_days"), TOO_FEW_DAYS, "too few days are signed");

    calendar.state.set("total_signed_bonus", 1);
    json_t* rewards = json_object_get(calendar.monthRow, "month_bonus_list");
    // At most the first two entries are paid, and a month without a list pays none, since its size
    // is then 0.
    for (size_t index = 0; index < std::min(json_array_size(rewards), MONTH_REWARD_COUNT); ++index)
        giveOrPost(call, readReward(call, json_array_get(rewards, index)));
}

}

Area areaOfSignIn()
{
    return {
        .paths = {
            { "sign_in/list", listSignIns },
            { "sign_in/sign", signToday },
            { "sign_in/resign", signPassedDay },
            { "sign_in/bonus", takeMonthRewards },
        },
        .onUserData = sendSignInSection,
    };
}

}
