/*
 * Shows the missions of a quest and, after the celebration, goes through the newly cleared ones
 * one at a time. announceFrom() plays a mission's line, passes on its currencies when the line is
 * over, and calls itself for the next index; past the last it waits a moment and calls onEnded.
 * The shared variant uses the same code with another Look, by which report() tells the two apart.
 */
#include "game/screens/results/missions/BikeResultMissionLayer.h"

#include "engine/actions/Actions.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sdk/Analytics.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

std::string BikeResultMissionLayer::getTitle() const
{
    return tableText("bike_result_title_clear_mission");
}

std::string BikeResultMissionLayer::describeReward(const MissionData& mission) const
{
    return MissionCheckDialog::getMissionRewardContent(*mission.getQuestMission(), false);
}

bool BikeResultMissionLayer::isStamped(const MissionData& mission) const
{
    // A mission cleared in this very run has another state, so it gets its stamp in the
    // celebration and not before.
    return mission.getMissionState() == MissionData::ACHIEVED_BEFORE;
}

void BikeResultMissionLayer::report(const Missions& newlyCleared) const
{
    // The subclass for shared runs doesn't override report(); the layout is what marks a solo run.
    const bool isAlone = look.layout == SOLO_MISSIONS.layout;
    for (const auto& mission : newlyCleared) {
        if (isAlone && mission->getQuestMission()->getHc() > 0)
            TDCCVirtualCurrency::onReward(1, "通关成就");
    }
}

void BikeResultMissionLayer::announce(const Missions& newlyCleared)
{
    announceFrom(newlyCleared, 0);
}

void BikeResultMissionLayer::announceFrom(const Missions& newlyCleared, size_t index)
{
    // With two missions the index runs 0, 1, 2, and 2 ends the chain. An empty list ends it at
    // once, so a page without new clears still reaches onEnded.
    if (index == newlyCleared.size()) {
        runAction(engine::actions::after(BikeBattleResultLayer::TAP_TO_NEXT_DELAY, onEnded));
        return;
    }
    const auto& mission = newlyCleared[index]->getQuestMission();
    // The list is captured by value: the callback runs after this call may have returned, when a
    // captured reference could point to a list that is gone.
    const auto pay = [this, newlyCleared, index, mission] {
        // All three currencies are passed on, even though the line names just one kind of good.
        callIfSet(updateReward, mission->getHc(), mission->getSc1(), mission->getSc2());
        announceFrom(newlyCleared, index + 1);
    };
    LineMessageNode::playEach(
        token, this, layout->child(MESSAGES), { getRewardMessage(*mission) }, pay, UIUtil::KEEP_LINE_MESSAGE_DURATION);
}

// The first match wins, in the order of the checks. A mission with 5 gems and 100 of SC1 tells of
// the gems alone, so moving a check changes what players read.
std::string BikeResultMissionLayer::getRewardMessage(const QuestMissionMaster& mission)
{
    if (mission.getHc() > 0)
        return tableText("bike_bike_result_04.31.4", CurrencyUtil::getFormatedHc(mission.getHc()));
    if (mission.getSc1() > 0)
        return tableText("bike_bike_result_04.31.2", CurrencyUtil::getFormatedSc1(mission.getSc1()));
    if (mission.getSc2() > 0)
        return tableText("bike_bike_result_04.31.5", CurrencyUtil::getFormatedSc2(mission.getSc2()));
    if (const auto units = mission.getUnits(); !units.empty()) {
        const auto unit = UnitMaster::get(units.front()->getUnitMasterId());
        // Just the first unit is named. If its master isn't found, the text is still made, with an
        // empty name.
        return tableText("bike_bike_result_04.31.3", unit ? unit->getName() : "");
    }
    if (const auto tickets = mission.getGachaTickets(); !tickets.empty()) {
        const auto ticket = GachaTicketMaster::get(tickets.front()->getGachaTicketMasterId());
        return tableText("bike_bike_result_04.31.6", ticket->getName(), tickets.front()->getCount());
    }
    if (mission.getKioku() > 0)
        return tableText("bike_bike_result_04.31.7", NumberUtil::getNumberStringWithCommas(mission.getKioku()));
    // Reached when the mission gives none of the goods above.
    return "";
}

}
