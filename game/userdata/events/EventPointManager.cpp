/*
 * Follows the open event-point campaign and the points and rewards that quests bring in it.
 * checkEventPointSchedule is the hub: it picks the campaign, reloads the rewards when that
 * changes, and clears what is stored when it ends. Around a quest, onQuestStart notes the quest
 * and the total, the push methods bring in what was won, and onAfterQuestEnd records the cleared
 * missions. Settings keep enough of this for resumeData to pick up an interrupted run. init has to
 * come first, as it fills the campaign and quest lists.
 */
#include "game/userdata/events/EventPointManager.h"

#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestOpenUtil.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr settings::Flag STORED_IS_SESSION{ "isEventPointSession" };
constexpr settings::Flag STORED_IS_ACCOMPLISHED{ "isAccomplished" };
// Entries of the form quest id, underscore, mission id, joined by commas.
constexpr settings::Text STORED_HISTORY{ "EventPointClearedMissionHistory" };

constexpr char TUTORIAL_QUEST_ID[] = "999";

// A scenario whose quests can belong to a campaign.
struct World {
    const char* scenarioId;
    bool (UserData::*isUnlocked)() const; // null: always
    bool isEvent; // its quests need no book, once those before them are cleared
};

// The order matters to isPlayableQuest: the first unlocked world that holds a quest decides.
constexpr World WORLDS[] = {
    { ScenarioMaster::ZAVAVEVIRODO_RAROR, &UserData::isWorldAUnlocked, false },
    { ScenarioMaster::VELMORIA_PLEX, nullptr, false },
    { ScenarioMaster::VELMORIA_PLEX_2, &UserData::isWorldCUnlocked, false },
    { ScenarioMaster::RUZOR_UZ_EDOZO, &UserData::isWorldDUnlocked, false },
    { ScenarioMaster::SPECIAL_SCENARIO_ID, &UserData::isSupporterAndSpecialQuestUnlocked, true },
    { ScenarioMaster::INVASION_SCENARIO_ID, &UserData::isInvasionQuestUnlocked, true },
};

bool holds(const std::vector<std::string>& ids, const std::string& id)
{
    return std::ranges::find(ids, id) != ids.end();
}

std::vector<std::shared_ptr<SectionMaster>> sectionsOf(const char* scenarioId)
{
    std::vector<std::shared_ptr<SectionMaster>> sections;
    if (const auto scenario = ScenarioMaster::get(scenarioId))
        for (const auto& chapter : scenario->getChapters())
            std::ranges::copy(chapter->getSections(), std::back_inserter(sections));
    return sections;
}

bool followsClearedQuests(const std::string& questId)
{
    const auto quest = QuestMaster::get(questId);
    return quest && InvasionUtil::isClearedPrevQuests(quest);
}

bool needsKey(const std::string& questId, const std::string& sectionId)
{
    return !Schedule::canPlay(SectionMaster::get(sectionId)->getScheduleIds())
        && (QuestOpenMaster::get(questId) || QuestOpenUtil::isOpening(questId));
}

}

void EventPointManager::init()
{
    isExpiredBetweenUpdate = false;
    data = nullptr;
    isSession = false;
    rewards.clear();

    campaigns = EventPointMaster::getAll();
    // findCampaign takes the first open campaign, so the earliest opening wins.
    std::ranges::stable_sort(
        campaigns, {}, [](const auto& each) { return Schedule(each->getScheduleID()).getOpenAt(); });
    updateQuestList();
}

// init() drops the session, so the check treats a running campaign as new and loads its rewards
// again.
void EventPointManager::reset()
{
    init();
    checkEventPointSchedule();
}

void EventPointManager::updateQuestList()
{
    questIdsByScenario.clear();
    for (const World& world : WORLDS) {
        // Makes an entry even when the scenario is unknown, since isPlayableQuest reads it with
        // at(), which throws on a missing key.
        Ids& ids = questIdsByScenario[world.scenarioId];
        for (const auto& section : sectionsOf(world.scenarioId))
            std::ranges::copy(section->getQuestMasterIds(), std::back_inserter(ids));
    }
}

void EventPointManager::checkEventPointSchedule(const std::function<void(bool)>& onChecked)
{
    // A copy, because findCampaign may replace data.
    const std::string earlier = data ? data->getEventPointMasterID() : "";
    findCampaign();
    const std::string& current = data->getEventPointMasterID();
    const bool runs = !current.empty();
    // Reloads on the first campaign seen, on a new session and on a change of campaign. After
    // resumeData the session and id may already match, and then isCampaignSeen alone gets the
    // rewards loaded.
    if (runs && (!std::exchange(isCampaignSeen, true) || !isSession || current != earlier)) {
        updateData();
        beforeTotalPoint = data->getCurrentTotalPoint(); // it may have begun during a ride
    }
    if (runs)
        isAccomplished = data->getCurrentTotalPoint() >= maxRewardPoint; // a ride may have brought the last reward
    if (!runs && isSession)
        endCampaign();

    // Set after the tests above, which need the old value, and before the callback, which may ask
    // for the new one.
    isSession = runs;
    callIfSet(onChecked, runs);
}

void EventPointManager::findCampaign()
{
    if (!data)
        data = std::make_shared<EventPointData>();

    const UserData* player = UserData::getInstance();
    for (const auto& campaign : campaigns) {
        if (!Schedule::canPlay(campaign->getScheduleID())) {
            // Drops a campaign that has closed, so that its id isn't taken for a running one.
            data = std::make_shared<EventPointData>();
            continue;
        }
        // The search stops at the first open campaign, even if the player can't play any of its
        // quests.
        if (std::ranges::none_of(campaign->getQuestIDs(), [this](const auto& id) { return isPlayableQuest(id); }))
            return;
        // The last one may have ended while nobody looked.
        if (!EventPointData::isStored(campaign->getID()))
            STORED_HISTORY.set("");
        const bool hasPoints = player->getCurrentEventPointId() == campaign->getID();
        // Stores the new id, so the history check above has to come first. Points held for another
        // campaign count as 0, and so does a negative total.
        return data->updateData(campaign->getID(), hasPoints ? std::max(player->getCurretEventPointTotal(), 0) : 0);
    }
}

void EventPointManager::updateData()
{
    isExpiredBetweenUpdate = false;
    rewards.clear();
    if (const auto campaign = data->getCurrentEventPointMaster()) {
        rewards = getExisting<EventPointRewardMaster>(campaign->getRewardIDs());
        // Rewards at 100, 500 and 300 give 500, and 500 points then accomplish the campaign.
        // Without rewards the mark is 0, reached at once.
        maxRewardPoint = 0;
        for (const auto& reward : rewards)
            maxRewardPoint = std::max(maxRewardPoint, reward->getPoint());
    }
    isAccomplished = data->getCurrentTotalPoint() >= maxRewardPoint;
    storeFlags();
    loadHistory();
}

void EventPointManager::endCampaign()
{
    // Clears the rewards and also resets isExpiredBetweenUpdate, so that flag has to be set after
    // it.
    updateData();
    isExpiredBetweenUpdate = true;
    // findCampaign emptied only the object; this empties the stored id and total too.
    data->deleteData();
    STORED_HISTORY.set("");
}

void EventPointManager::storeFlags() const
{
    if (STORED_IS_SESSION.get() != isSession)
        STORED_IS_SESSION.set(isSession);
    if (STORED_IS_ACCOMPLISHED.get() != isAccomplished)
        STORED_IS_ACCOMPLISHED.set(isAccomplished);
}

EventPointManager::Ids EventPointManager::getCampaignQuestIds() const
{
    const auto campaign = data ? data->getCurrentEventPointMaster() : nullptr;
    return campaign ? campaign->getQuestIDs() : Ids();
}

bool EventPointManager::isPlayableQuest(const std::string& questId) const
{
    for (const World& world : WORLDS) {
        if (!holds(questIdsByScenario.at(world.scenarioId), questId))
            continue;
        // Once a world is unlocked its answer is final: the quest needs a book or, in an event
        // world, cleared predecessors.
        if (!world.isUnlocked || (UserData::getInstance()->*world.isUnlocked)())
            return QuestBook::get(questId) || (world.isEvent && followsClearedQuests(questId));
        // A locked event world passes the quest on to the worlds after it; any other locked world
        // ends the search.
        if (!world.isEvent)
            return false;
    }
    return false;
}

bool EventPointManager::isEventPointQuest(const std::string& questId, const std::string& sectionId, bool refresh)
{
    if (questId == TUTORIAL_QUEST_ID || sectionId.empty())
        return false;
    if (refresh)
        checkEventPointSchedule();

    const long now = Time::now();
    // An opening is over at its very end: one until 100 is gone at 100.
    std::erase_if(*keyOpenUntil, [now](const auto& opening) { return opening.second <= now; });
    return isSession && holds(getCampaignQuestIds(), questId) && !keyOpenUntil->contains(questId)
        && !needsKey(questId, sectionId);
}

void EventPointManager::pushQuestKeyOpenId(const std::string& questId, long openUntil)
{
    // A new entry starts at 0; an opening until 500 isn't cut short by a later call with 300.
    long& end = (*keyOpenUntil)[questId];
    end = std::max(end, openUntil);
}

std::map<std::string, EventPointManager::List<SectionMaster>> EventPointManager::getCurrentEventPointSections() const
{
    std::map<std::string, List<SectionMaster>> found;
    Ids remaining = getCampaignQuestIds();
    for (const char* scenarioId : { ScenarioMaster::INVASION_SCENARIO_ID, ScenarioMaster::SPECIAL_SCENARIO_ID }) {
        for (const auto& section : sectionsOf(scenarioId)) {
            const Ids own = section->getQuestMasterIds();
            // Found quests leave the list, so each goes to the first section that holds it,
            // invasion before special.
            if (std::erase_if(remaining, [&](const std::string& id) { return holds(own, id); }) > 0)
                found[scenarioId].push_back(section);
        }
    }
    return found;
}

std::vector<EventPointRewardData> EventPointManager::getEventPointRewardDataList() const
{
    std::vector<EventPointRewardData> rows;
    for (const auto& reward : rewards)
        std::ranges::move(EventPointRewardData::rowsOf(*reward), std::back_inserter(rows));
    // Highest points first; rows with equal points stay in the order of the rewards.
    std::ranges::stable_sort(rows, std::greater(), &EventPointRewardData::point);
    return rows;
}

void EventPointManager::resumeData()
{
    isSession = STORED_IS_SESSION.get();
    isAccomplished = STORED_IS_ACCOMPLISHED.get();
    data = std::make_shared<EventPointData>();
    data->resumeData();
    // Checks the restored session against the schedule, since the campaign may have ended
    // meanwhile.
    onBeforeQuestEnd();
}

void EventPointManager::onQuestStart(const std::string& questId, const std::string& sectionId)
{
    if (questId == TUTORIAL_QUEST_ID || sectionId.empty())
        return;

    currentQuestId = isEventPointQuest(questId, sectionId, true) ? questId : "";
    clearedMissions.clear();
    // data exists by now, as the refresh above has run the check.
    beforeTotalPoint = data->getCurrentTotalPoint();
}

EventPointManager::List<EventPointMissionMaster> EventPointManager::getEventPointMissionList(
    const std::string& questId) const
{
    const auto quest = QuestMaster::get(questId);
    if (!quest || !isSession || !holds(getCampaignQuestIds(), questId))
        return {};
    return getExisting<EventPointMissionMaster>(quest->getEventPointMissionList());
}

void EventPointManager::onBeforeQuestEnd()
{
    // The callback runs last in the check, so it overrides the value that updateData or
    // endCampaign has set.
    if (isSession)
        checkEventPointSchedule([this](bool runs) { isExpiredBetweenUpdate = !runs; });
}

void EventPointManager::pushClearedEventPointMissionList(
    const std::string& questId, List<EventPointMissionMaster> missions)
{
    currentQuestId = questId;
    clearedMissions = std::move(missions);
}

void EventPointManager::pushEventPointReward(const JsonPtr& rewardIds)
{
    // Drops what the last battle left unclaimed; ids without a master row are skipped below.
    battleResultRewards.clear();
    for (json_t* id : json::items(rewardIds))
        if (auto reward = EventPointRewardMaster::get(std::string(json::text(id))))
            battleResultRewards.push_back(std::move(reward));
}

void EventPointManager::onAfterQuestEnd()
{
    if (!isSession || currentQuestId.empty())
        return;

    Ids entries;
    for (const auto& mission : clearedMissions)
        entries.push_back(currentQuestId + "_" + mission->getID());
    saveHistory(entries);
}

int EventPointManager::calcPointAtQuest(const List<MissionData>& missions) const
{
    int total = beforeTotalPoint;
    for (const auto& mission : missions)
        total += mission->getEventPointMission() ? mission->getEventPointMission()->getPointValue() : 0;
    return total;
}

EventPointManager::List<EventPointRewardMaster> EventPointManager::getRewardList(const List<MissionData>& missions)
{
    // Moves the starting total on, so the same missions passed twice would count twice. From 100,
    // missions worth 50 pay out rewards at 120 and 150 and leave one at 200 for a later call.
    beforeTotalPoint = calcPointAtQuest(missions);
    const auto isReached = [this](const auto& reward) { return reward->getPoint() <= beforeTotalPoint; };

    List<EventPointRewardMaster> reached;
    std::ranges::copy_if(battleResultRewards, std::back_inserter(reached), isReached);
    std::erase_if(battleResultRewards, isReached);
    return reached;
}

EventPointManager::Ids EventPointManager::getClearedMissionHistory(const std::string& questId) const
{
    // The underscore keeps quest 1 from matching "12_7", which is mission 7 of quest 12.
    const std::string prefix = questId + "_";
    Ids missionIds;
    for (const std::string& entry : history)
        if (entry.starts_with(prefix))
            missionIds.push_back(entry.substr(prefix.size()));
    return missionIds;
}

void EventPointManager::saveHistory(const Ids& entries)
{
    // Starts from the stored history, since the one in memory may still hold a finished campaign's
    // entries.
    loadHistory();
    for (const std::string& entry : entries)
        if (!holds(history, entry))
            history.push_back(entry);
    STORED_HISTORY.set(StringUtil::join(history, ","));
}

void EventPointManager::loadHistory()
{
    history = StringUtil::split(STORED_HISTORY.get(), ',');
    // An empty piece left by the split would otherwise be saved again as an entry.
    std::erase(history, "");
}

}
