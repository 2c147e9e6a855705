/*
 * Decides what a tap on a day or on the prize button may do, sends the matching request and books
 * the answer into DailySignBonusMgr. A tap has to pass the local checks before anything is sent.
 * An accepted answer changes the calendar first, then the badge, and last the scene if it still
 * exists; a refused one fetches the calendar again. The request callbacks therefore hold the scene
 * weakly and carry their own copy of onBadgeChanged.
 */
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/signin/ContinueDialogForDailySign.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/shop/showGemShortage.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/gameDay.h"

#include <chrono>

namespace korvan {

using namespace engine;

namespace {

// In gems. The same number is compared with the player's balance, sent as "hc" and reported as the
// purchase price, so the three can't drift apart.
constexpr int RESIGN_PRICE = 1;

DailySignBonusMgr& calendar()
{
    return *DailySignBonusMgr::getInstance();
}

// Only units take up room in the box. A player who holds 50 of 50 is stopped, one with 49 of 50 is
// not.
bool lacksRoomFor(const DailySignBonusMaster& reward)
{
    const UserData* player = UserData::getInstance();
    return reward.gettype() == DailySignBonusMaster::UNIT
        && player->getUnitBoxSize() >= player->getLimitOfHoldingUnits();
}

// Rewards other than gems pass through without a report, so callers needn't check the type.
void reportGems(const DailySignBonusMaster& reward, const char* reason)
{
    if (reward.gettype() == DailySignBonusMaster::HC && reward.getWholeCount() >= 1)
        TDCCVirtualCurrency::onReward(reward.getWholeCount(), reason);
}

void recordSign(int index, bool isToday)
{
    // The index counts from 0 and the day from 1: a signed index of 14 makes the 15th today, even
    // if the calendar still stood at the 14th.
    if (isToday)
        calendar().setday(index + 1);
    // The gems are reported only if makeOneDaySigned returns true for this day.
    if (calendar().makeOneDaySigned(index))
        reportGems(*calendar().getDayReward(index), "dailysign");
    if (!isToday)
        TDCCItem::onPurchase("dailyResign", 1, RESIGN_PRICE);
}

void recordMonthRewards()
{
    for (const auto& reward : calendar().getAdditionalBonusList())
        reportGems(*reward, "monthsign");
    // From now on onGetPrizeBtnPressed answers with a hint instead of another request.
    calendar().setHasGetMonthReward(true);
}

// A missed day is named by its number alone, and the new month may have such a day too.
bool hasMonthEnded()
{
    // The game day is a count of days since 1970, turned into a date here to get its month. A
    // calendar for month 6 has ended once that date reads 1 July.
    const std::chrono::days today(gameDayOf(Time::now()));
    const std::chrono::year_month_day date{ std::chrono::sys_days(today) };
    return date.month() != std::chrono::month(calendar().getmonth());
}

// Midnight may have passed since the calendar came, and the server signs its own today. Nothing for a new month.
std::optional<int> findSignedIndex(const GameServerRequest& answered, int tappedIndex)
{
    // An answer without a readable date is taken to mean the day that was tapped.
    const auto date = DailySignBonusMgr::Date::parse(LazyJSON::getStringByPath(answered.getResponse().get(), "date"));
    if (!date)
        return tappedIndex;
    // With a calendar for month 6, an answer dated 15 June gives index 14, and one dated 1 July
    // gives nothing.
    return date.month == calendar().getmonth() ? std::optional(date.day - 1) : std::nullopt;
}

}

// The checks run from cheapest refusal to action: a busy scene or an index without a reward is
// ignored, a future day gets a hint, and a signed day stays silent. Room for a unit is checked
// before the two ways of signing part, so neither the free nor the paid one starts with a full
// box.
void DailySignScene::onGridPressed(int index)
{
    const auto reward = calendar().getDayReward(index);
    if (getAnimationState() || !reward)
        return;
    if (reward->getday() > calendar().getday())
        return showHints(tableText("dialog_daily_sign_message_future"), false);
    if (reward->getsignStatus() != 0)
        return;

    MenuSound::play(MenuSound::DECIDE01);
    if (lacksRoomFor(*reward))
        UnitBoxExceedsMaxDialog::create(nullptr)->show();
    else if (reward->getday() == calendar().getday())
        todaySign(index);
    else
        passedDayReSign(index);
}

// A refusal tells that the calendar is out of date: another day or month has begun, or another device has signed.
void DailySignScene::send(
    const std::shared_ptr<GameServerRequest>& request, std::function<void(GameServerRequest&)> onAnswer)
{
    LoadingLayer::send(request, std::move(onAnswer), [self = weak(this)](GameServerRequest& failed) {
        // A failure that carries no errors is not a refusal, and leaves the calendar as it is.
        const bool isRefused = !failed.getErrors().empty();
        failed.handleErrors([self, isRefused](bool) {
            if (const auto scene = self.lock(); scene && isRefused)
                scene->fetchAgain();
        });
    });
}

// Here and below, an answer changes the calendar and the badge even when the scene has gone meanwhile.
void DailySignScene::todaySign(int index)
{
    // The index to book comes from the answer, not from the tap: if the 14th was tapped just
    // before midnight and the server signed the 15th, index 14 is booked instead of 13.
    auto onSigned = [index, self = weak(this), badgeChanged = onBadgeChanged](GameServerRequest& answered) {
        if (auto signedIndex = findSignedIndex(answered, index))
            return updateUserPackage(self.lock(), *signedIndex, true, badgeChanged);
        // The signed day belongs to a month that this calendar doesn't hold, so nothing is
        // recorded in it; the new month is fetched instead.
        DailySignBonusMgr::fetchQuietly(badgeChanged);
        if (auto scene = self.lock())
            scene->leaveForNewMonth();
    };
    send(std::make_shared<GameServerRequest>("sign_in/sign"), onSigned);
}

// The scene is popped only after the hint has gone, so that the player can read why it closes.
void DailySignScene::leaveForNewMonth()
{
    showHints(tableText("dialog_daily_sign_message_new_month"), true, [] { Director::getInstance().popScene(); });
}

// A day that was signed while its answer got lost stamps itself as soon as the calendar knows.
void DailySignScene::fetchAgain()
{
    // The month is noted before the fetch replaces it, which lets the callback tell a newer state
    // of the same month from a new one.
    DailySignBonusMgr::fetchQuietly(whileAlive(this, [this, shownMonth = calendar().getmonth()] {
        callIfSet(onBadgeChanged);
        if (calendar().getmonth() != shownMonth)
            return leaveForNewMonth();
        updateSignedDaysAndTotalDay();
        showMonthRewardsTaken();
    }));
}

// The balance is checked after the player says yes, not before the dialog opens. At a price of 1,
// a balance of 0 leads to the shortage notice and a balance of 1 to the request.
void DailySignScene::passedDayReSign(int index)
{
    auto dialog = ContinueDialogForDailySign::create();
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [this, index] {
        if (UserData::getInstance()->getHC() < RESIGN_PRICE)
            showGemShortage(nullptr);
        else
            sendPassedDayResignRequest(index);
    })));
    dialog->show();
}

void DailySignScene::sendPassedDayResignRequest(int index)
{
    // Checked right before sending, because the dialog may have stayed open past midnight.
    // Otherwise a gem could pay for the same day number in the new month.
    if (hasMonthEnded()) {
        DailySignBonusMgr::fetchQuietly(onBadgeChanged);
        return leaveForNewMonth();
    }
    auto request = std::make_shared<GameServerRequest>("sign_in/resign");
    request->addParam("hc", RESIGN_PRICE);
    // The server counts days from 1, so index 2 is sent as 3.
    request->addParam("day", index + 1);
    send(request, [index, self = weak(this), badgeChanged = onBadgeChanged](GameServerRequest&) {
        updateUserPackage(self.lock(), index, false, badgeChanged);
    });
}

// Static, since the scene may be null by now. The record must come before the badge callback,
// which would otherwise see the old count.
void DailySignScene::updateUserPackage(
    const Ref<DailySignScene>& scene, int index, bool isToday, const Callback& badgeChanged)
{
    recordSign(index, isToday);
    callIfSet(badgeChanged);
    if (scene)
        scene->announceDayReward(index);
}

void DailySignScene::onGetPrizeBtnPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    // This has to be asked first: a month whose rewards were taken may still have enough signed
    // days, and would be requested again.
    if (calendar().hasGetMonthReward())
        showHints(tableText("dialog_daily_sign_message_present"), false);
    else if (calendar().hasEnoughSignedDays())
        monthBonusSign();
    else
        showHints(tableText("dialog_daily_sign_message_inactive"), false);
}

void DailySignScene::monthBonusSign()
{
    auto onTaken = [self = weak(this), badgeChanged = onBadgeChanged](GameServerRequest&) {
        recordMonthRewards();
        callIfSet(badgeChanged);
        if (auto scene = self.lock())
            scene->playGetMonthBonusAction();
    };
    send(std::make_shared<GameServerRequest>("sign_in/bonus"), onTaken);
}

}
