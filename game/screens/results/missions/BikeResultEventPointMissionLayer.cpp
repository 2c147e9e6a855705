/*
 * Shows the missions of a point campaign in rising order of points and, after the celebration,
 * tells what the newly cleared ones have earned. The base page does the rows, the timing and the
 * clear marks; this class supplies the texts, the stamp pictures and announce(). There the points
 * are summed, the campaign's rewards are turned into lines, and their currencies are paid in one
 * call after the last line, followed by onEnded.
 */
#include "game/screens/results/missions/BikeResultEventPointMissionLayer.h"

#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

namespace {

constexpr float MESSAGE_SECONDS = 1.2f;

int getPoints(const std::shared_ptr<MissionData>& mission)
{
    return mission->getEventPointMission()->getPointValue();
}

// Makes one line for each kind of good that the reward holds, so a reward of gems and a quest key
// gives two lines. Goods whose master can't be found are left out instead of being shown without a
// name.
std::vector<std::string> describe(const EventPointRewardMaster& reward)
{
    std::vector<std::string> lines;
    // The reward's point value goes first into each text, before the values given here, so the
    // texts must expect it there.
    const auto add = [&](const char* key, const auto&... values) {
        lines.push_back(tableText(key, reward.getPoint(), values...));
    };
    if (reward.getSC1() > 0)
        add("common_reward_sc1", reward.getSC1());
    if (reward.getSC2() > 0)
        add("common_reward_sc2", reward.getSC2());
    if (reward.getHC() > 0)
        add("common_reward_hc", reward.getHC());
    if (const auto skin = getNamed<BikeSkinMaster>(reward.getBikeSkinID()))
        add("common_reward_bike_skin", skin->getName());
    for (const auto& entry : reward.getRewardGachaTicketList()) {
        if (const auto ticket = getNamed<GachaTicketMaster>(entry->getGachaTicketMasterId()))
            add("common_reward_gacha_ticket", ticket->getName(), entry->getCount());
    }
    // However many units there are, they share a line: the name of the first and the number of
    // all. Three units read as the first one's name and 3.
    if (const auto units = reward.getRewardUnitList(); !units.empty()) {
        if (const auto unit = UnitMaster::get(units.front()->getUnitMasterId()))
            add("common_reward_unit", unit->getName(), units.size());
    }
    if (reward.getQuestKey() > 0)
        add("common_reward_quest_key", reward.getQuestKey());
    return lines;
}

}

void BikeResultEventPointMissionLayer::getRequiredAssets(AssetNames& files, const Look& look)
{
    ResultMissionPage::getRequiredAssets(files, look);
    files.insert({ MissionCheckDialog::EVENT_POINT_ON, MissionCheckDialog::EVENT_POINT_OFF });
}

bool BikeResultEventPointMissionLayer::init(const AssetToken& granted, Missions missions, const Look& chosen)
{
    // Sorted before the base's init(), which ties missions to rows by index; sorting later would
    // leave the rows in the old order. Missions of equal points keep the order they came in.
    std::ranges::stable_sort(missions, {}, getPoints);
    if (!ResultMissionPage::init(granted, std::move(missions), chosen))
        return false;
    // The layout is loaded by the base's init(), so the pictures can be swapped only after it.
    // This covers rows without a mission too, which stay hidden.
    for (const Row& row : look.rows) {
        sprite(row.stamp)->initWithFile(assetPath(token, MissionCheckDialog::EVENT_POINT_ON));
        sprite(row.missed)->initWithFile(assetPath(token, MissionCheckDialog::EVENT_POINT_OFF));
    }
    return true;
}

std::string BikeResultEventPointMissionLayer::getTitle() const
{
    return tableText("common_result_event_point_title");
}

std::string BikeResultEventPointMissionLayer::describeReward(const MissionData& mission) const
{
    return std::to_string(mission.getEventPointMission()->getPointValue()) + tableText("common_event_point_value");
}

bool BikeResultEventPointMissionLayer::isStamped(const MissionData& mission) const
{
    // On a solo page any achieved mission is stamped from the start. On a shared page none is, and
    // celebrate() stamps the new ones.
    return !look.stampsOnlyNewPoints && mission.getMissionState() != MissionData::NOT_ACHIEVED;
}

void BikeResultEventPointMissionLayer::announce(const Missions& newlyCleared)
{
    auto* campaign = EventPointManager::getInstance();
    int earned = 0;
    for (const auto& mission : newlyCleared)
        earned += getPoints(mission);
    // This line is there even when the page has no newly cleared mission; earned is then 0.
    std::vector<std::string> lines{ tableText(
        "common_result_point_mission", earned, campaign->calcPointAtQuest(newlyCleared)) };

    auto rewards = campaign->getRewardList(newlyCleared);
    // Rewards are told from the lowest point value up, whatever order the manager gives.
    std::ranges::stable_sort(rewards, {}, &EventPointRewardMaster::getPoint);
    // Just the three currencies are summed for updateReward. Skins, tickets, units and quest keys
    // are told in the lines alone.
    int hc = 0;
    int sc1 = 0;
    int sc2 = 0;
    for (const auto& reward : rewards) {
        std::ranges::copy(describe(*reward), std::back_inserter(lines));
        hc += reward->getHC();
        sc1 += reward->getSC1();
        sc2 += reward->getSC2();
    }
    // Rewards of 3 and 5 gems give a single call with 8, not one call per line.
    const auto pay = [=, this] {
        callIfSet(updateReward, hc, sc1, sc2);
        onEnded();
    };
    // The messages are put on the running scene, not on this page, so whileAlive() ties the
    // callback to the page, whose members it uses.
    LineMessageNode::playEach(token, engine::runningScene(), nullptr, lines, whileAlive(this, pay), MESSAGE_SECONDS);
}

}
