/*
 * Keeps the month card in the player's notes, with its expiry and the day last paid, and gives its
 * gems once a day. payMonthCard acts only when a payment is due; sendMonthCard also tells of a
 * card that is paid or over.
 */
#include "server/game/goods/MonthCard.h"

#include "game/userdata/clock/Time.h"
#include "server/game/GameDay.h"
#include "server/game/goods/Goods.h"
#include "server/game/news.h"

namespace server {

namespace {

constexpr char MONTH_CARD[] = "month_card";
constexpr int CARD_DAYS = 30;
constexpr int GEMS_A_DAY = 10;

bool isRunning(const Call& call, const Row& card)
{
    return card.time("expires_at") >= call.now;
}

bool isPaidToday(const Call& call, const Row& card)
{
    return card.text("paid_on") == GameDay::at(call.now).getText();
}

}

void extendMonthCard(Call& call)
{
    using korvan::Time;
    const Row card = call.player.notes.open(MONTH_CARD);
    // Without a running card the count starts a day back, so that today is the first of the 30
    // days and the last is 29 days ahead. A running card gets 30 days more.
    const std::time_t lastDay = std::max(card.time("expires_at"), call.now - Time::DAY) + CARD_DAYS * Time::DAY;
    card.setTime("expires_at", GameDay::endOf(lastDay));
}

std::string getMonthCardExpiry(const Call& call)
{
    return GameDay::at(call.player.notes.object(MONTH_CARD).time("expires_at")).getText();
}

void sendMonthCard(Call& call)
{
    const Row card = call.player.notes.object(MONTH_CARD);
    if (!card)
        return;
    if (!isRunning(call, card)) {
        call.answer.set("month_card_bonus", json::array());
        return;
    }

    // On a day already paid, gems that the client hasn't heard of are told again but not given
    // again.
    int gems = isUnheard(call, card) ? GEMS_A_DAY : 0;
    if (!isPaidToday(call, card)) {
        gems = GEMS_A_DAY;
        card.set("paid_on", GameDay::at(call.now).getText());
        noteTold(call, card);
        give(call, { Good::Hc, gems });
    }
    call.send("month_card_bonus", json::object({ { "hc", gems }, { "expire_date", getMonthCardExpiry(call) } }));
}

void payMonthCard(Call& call)
{
    const Row card = call.player.notes.object(MONTH_CARD);
    if (isRunning(call, card) && !isPaidToday(call, card))
        sendMonthCard(call);
}

}
