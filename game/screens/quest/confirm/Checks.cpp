// What the start button asks before anything begins. Whatever says no tells the player why.
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

// The checks run from left to right and stop at the first that fails, so the player gets one
// refusal at a time. The deck's rule comes last, after the price. What follows is either the
// question about a rescue, for a SPOT raid or for the host, or the start itself.
void QuestConfirmLayer::onStartPressed()
{
    if (!begin())
        return;
    // Has to be known before validateRaidCost, which looks up a failed start by this id.
    if (choice.raid)
        choice.raid->id = choice.raid->findId();
    const bool canPay = choice.raid ? validateRaidCost() && validateRaidBattleExpiredAt() : validateStamina();
    if (!canPay || !validateDeckRule())
        return;

    if (!choice.raid)
        greet();
    if (choice.raid && (choice.raid->type == RaidQuestType::SPOT || choice.raid->isHost))
        askForRescue();
    else
        start();
}

// Practice costs nothing, but it is only for who could hold the price.
bool QuestConfirmLayer::validateStamina()
{
    if (!isTrainingMode) {
        const bool canPay = checkStamina(token, choice.stamina, end());
        if (!canPay)
            MenuSound::play(MenuSound::DECIDE01);
        return canPay;
    }
    const int maximum = StaminaUpdateController::getMaximum();
    // The larger of the maximum and the present stamina counts. With a maximum of 50, a quest for
    // 50 can be practised at 10 stamina, and one for 60 only while the player holds 60 or more.
    if (std::max<long>(maximum, UserData::getInstance()->getStamina()) >= choice.stamina)
        return true;
    refuse(tableText("dialog_stamina_is_not_enough_practice", maximum, choice.stamina));
    return false;
}

bool QuestConfirmLayer::validateRaidCost()
{
    RaidChoice& raid = *choice.raid;
    // Written into the choice before the first return, so that a start which is already paid for
    // has its campaign as well. Without a campaign, the empty id replaces that of an earlier try.
    const auto campaign =
        raid.event ? RaidCampaignMaster::getEnableCampaign(raid.event->getID(), RaidCampaignMaster::COST) : nullptr;
    raid.campaignId = campaign ? campaign->getId() : "";
    // A start whose battle never began is paid for.
    if (UserSettings::getIsFailedRaidQuestStart(raid.id))
        return true;
    // If no cost is known yet, the player can't pay, and is led to the recovery dialog.
    const auto held = RaidCost::get();
    if (held && held->getCost() >= raid.getPrice())
        return true;
    MenuSound::play(MenuSound::DECIDE01);
    RaidCostRecoverDialog::open(end());
    return false;
}

bool QuestConfirmLayer::validateRaidBattleExpiredAt()
{
    const std::string& end = choice.raid->battleExpiredAt;
    // An empty time means that the battle has no end. The end itself is already too late: with an
    // end of 1000, a start at 999 passes and one at 1000 is refused. The local name hides the
    // method end() in here.
    if (end.empty() || Time::getInstance()->getCurrentTime() < std::atol(end.c_str()))
        return true;
    // The flag is set before the way back begins, so that it can already be read there.
    refuse(tableText("raid_rescue_list_expired"), [this] {
        isExpiredBattleAt = true;
        onBackButtonPressed();
    });
    return false;
}

bool QuestConfirmLayer::validateDeckRule()
{
    // Reads the status that DeckChoice::showDeck stored in the pager for the current page; the
    // rule isn't checked anew here.
    if (decks->getDeckRuleStatusByCurrentNodeIndex())
        return true;
    refuse(tableText("quest_quest_deck_rule_notification", DeckRules::of(*choice.quest).description));
    return false;
}

// Shows a notice and frees the screen again when that is closed. isBusy is cleared before `then`
// runs, so a follow-up action finds the screen free. The callback uses this screen, and is
// therefore bound to its life by whileAlive.
void QuestConfirmLayer::refuse(const std::string& message, Callback then)
{
    MenuSound::play(MenuSound::DECIDE01);
    CommonDialog::createNotice(token, message, whileAlive(this, [this, then] {
        isBusy = false;
        callIfSet(then);
    }))->show();
}

void QuestConfirmLayer::askForRescue()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto& event = choice.raid->event;
    const auto dialog = RaidRescueDialog::create(token, event && RaidIdeaAreaController::isLessonDueIn(event->getID()));
    // Takes the dialog as a plain pointer, since a Ref inside the dialog's own callback would keep
    // the dialog alive through itself. The target is read only once the player agrees, and must be
    // in the choice before start().
    const auto startAfter = [this, asked = dialog.get()] {
        choice.raid->rescueTarget = asked->getRescueTarget();
        start();
    };
    askToAgree(*dialog, whileAlive(this, startAfter), end());
}

}
