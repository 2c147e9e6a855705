/*
 * Takes the choice of a supporter, or of none, into the pending battle choice and opens the
 * confirmation in place of this list. When that closes and reports the battle as expired, this
 * layer notes it for its opener and dismisses itself.
 */
#include "game/screens/raid/boss/RaidSupporterLayer.h"

#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

void RaidSupporterLayer::onSupporterPressed(const std::shared_ptr<QuestSupporter>& supporter)
{
    supporter->setCurrentRentalUnitType(currentSlot);
    choice.supporter = supporter;
    confirm();
}

void RaidSupporterLayer::onSkipSupporterPressed()
{
    choice.supporter = nullptr;
    confirm();
}

void RaidSupporterLayer::confirm()
{
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto onClosed = [this](const QuestConfirmLayer& closed) {
        isExpiredBattleAt = closed.getIsExpiredBattleAt();
        if (isExpiredBattleAt)
            dismiss();
    };
    // The hold on the lock goes along with the opening, so a second press meanwhile returns early
    // in confirm.
    QuestConfirmLayer::openInPlaceOf({ this, lock.hold() }, choice, whileAlive(this, onClosed));
}

}
