/*
 * Decides whether a run may begin, by checks that stop at the first failure, so the player meets
 * one obstacle at a time. A raid is tested for its price, its expiry and the cost of the deck, any
 * other quest for stamina, and both for the deck rule. The checks also prepare the start: they
 * write the raid's id, campaign and last seen price into the pending choice, which the request is
 * later built from.
 */
#include "game/screens/quest/confirm/checkStart.h"

#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/confirm/DeckChoice.h"
#include "game/screens/quest/confirm/PendingQuest.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

// Practice costs nothing, but it is only for who could hold the price.
bool validateStamina(PendingQuest& pending)
{
    if (!pending.isTrainingMode)
        return checkStamina(pending.token, pending.choice.stamina, pending.lock.hold());
    const int maximum = StaminaUpdateController::getMaximum();
    // The larger of maximum and current stamina counts. With a maximum of 50 and 20 left, a price
    // of 40 passes and 60 is refused, but someone holding 70 passes at 60 too.
    if (std::max<long>(maximum, UserData::getInstance()->getStamina()) >= pending.choice.stamina)
        return true;
    pending.refuse(tableText("dialog_stamina_is_not_enough_practice", maximum, pending.choice.stamina));
    return false;
}

bool validateRaidCost(PendingQuest& pending)
{
    RaidChoice& raid = *pending.choice.raid;
    const auto campaign =
        raid.event ? RaidCampaignMaster::getEnableCampaign(raid.event->getID(), RaidCampaignMaster::COST) : nullptr;
    // Set before the early return below, so a ride that is already paid for gets its campaign as
    // well, and an ended campaign is cleared.
    raid.campaignId = campaign ? campaign->getId() : "";
    // A start whose battle never began is paid for.
    if (UserSettings::getIsFailedRaidQuestStart(raid.id))
        return true;
    const int price = raid.getPrice();
    // Remembers the new price while comparing it with the one before. If 3 was seen and it is now
    // 5, the player is told once; the next press compares 5 with 5 and goes on. A first look or a
    // lower price passes without notice.
    if (price > std::exchange(raid.seenPrice, price).value_or(price)) {
        pending.refuse(tableText("raid_cost_has_changed", price));
        return false;
    }
    const auto held = RaidCost::get();
    if (held && held->getCost() >= price)
        return true;
    RaidCostRecoverDialog::open(pending.lock.hold());
    return false;
}

bool validateRaidBattleExpiredAt(PendingQuest& pending)
{
    const std::string& expiry = pending.choice.raid->battleExpiredAt;
    // An empty expiry means no limit. With an expiry of 1000, a start at 999 passes and one at
    // 1000 is refused.
    if (expiry.empty() || Time::now() < leadingNumber<long>(expiry))
        return true;
    pending.refuse(tableText("raid_rescue_list_expired"), [&pending] { pending.leaveEndedRaid(); });
    return false;
}

// The way to other quests begins with a check of all decks.
bool validateRaidDeckCost(PendingQuest& pending, const DeckChoice& decks)
{
    const auto box = DeckBox::get();
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    const bool bringsParty = pending.choice.quest->hasFixedParty();
    // A deck that costs exactly the maximum is allowed. A quest with its own party skips the
    // check, and so does a player whose decks or level can't be found.
    if (bringsParty || !box || !level || box->getDeckById(decks.getCurrentDeckId()).getCost() <= level->getMaxCost())
        return true;
    pending.refuse(tableText("dialog_modal81.cost_over"));
    return false;
}

bool validateDeckRule(PendingQuest& pending, const DeckChoice& decks)
{
    if (decks.isAllowed())
        return true;
    pending.refuse(tableText("quest_quest_deck_rule_notification", DeckRules::of(*pending.choice.quest).description));
    return false;
}

}

bool checkStart(PendingQuest& pending, const DeckChoice& decks)
{
    auto& raid = pending.choice.raid;
    // The id has to be found first, because the price check uses it to look up whether an earlier
    // start was paid for.
    if (raid)
        raid->id = raid->findId();
    const bool canPay =
        raid ? validateRaidCost(pending) && validateRaidBattleExpiredAt(pending) : validateStamina(pending);
    const bool passes = canPay && (!raid || validateRaidDeckCost(pending, decks)) && validateDeckRule(pending, decks);
    if (!passes)
        MenuSound::play(MenuSound::DECIDE01); // a start has sounds of its own
    return passes;
}

}
