/*
 * Shows a single battle from the list in the menu of RaidEventDialog. The base fills the menu
 * first, and this class then replaces what the battle itself knows better: members, attributes and
 * the time left. The battle and its attributes must be set before the menu is built, because
 * filling it reads them.
 */
#include "game/screens/raid/battles/RaidBattleListDialog.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/raid/shared/secondsUntil.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidEvent.h"

namespace korvan {

namespace {
enum Tag { TIME_LEFT = 8, MEMBERS = 24, START_CAPTION = 45, NO_UNITS = 88 };
}

bool RaidBattleListDialog::init(const AssetToken& granted, const std::shared_ptr<RaidDataObject>& shown)
{
    // The boss is used later without a check, so the dialog isn't built unless its masters are
    // found.
    if (!ModalLayer::init() || !findMasters(shown->getRaidEventMasterId(), shown->getRaidSpotMasterId()))
        return false;
    token = granted;
    battle = shown;
    attributes = battle->getRaidAttributeList();
    build();
    schedule("time", 0.5f, [this] { updateTickTack(); });
    return true;
}

void RaidBattleListDialog::fillMenu()
{
    RaidEventDialog::fillMenu();
    part<engine::Label>(MEMBERS)->setString(
        tableText("common_number4", battle->getJoinedMembersCount(), boss->getBattleMemberLimit()));
    // Attributes beyond the number of places are left out.
    for (size_t index = 0; index < attributes.size() && index < ATTRIBUTES.active.size(); ++index) {
        // The inactive picture is hidden first, so it can't remain beneath the active one.
        part(ATTRIBUTES.inactive[index])->setVisible(false);
        showAttribute(index, attributes[index]->getIsProceeded() ? ATTRIBUTES.active : ATTRIBUTES.inactive);
    }
    for (const auto& tags : { UNITS.places, UNITS.counts }) {
        for (const int tag : tags)
            part(tag)->setVisible(false);
    }
    part(NO_UNITS)->setVisible(true);
    menu->write(START_CAPTION, tableText("common_ok"));
    // Writes the time now, as the schedule would leave it unset for the first half second.
    updateTickTack();
}

void RaidBattleListDialog::updateTickTack()
{
    const long left = secondsUntil(battle->getBattleExpiredAt());
    part<engine::Label>(TIME_LEFT)->setString(Time::getLimitTimeAt(std::max(left, 0L)));
}

void RaidBattleListDialog::onSupporterClicked()
{
    if (!isFree())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    dismiss();
}

bool RaidBattleListDialog::checkIsDefeated() const
{
    // Without a record, the battle's own flag decides.
    return record ? RaidEventDialog::checkIsDefeated() : battle->getIsDefeated();
}

int RaidBattleListDialog::getShownPrice() const
{
    return boss->getRaidRescueCost();
}

}
