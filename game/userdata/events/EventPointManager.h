#pragma once

#include "game/base/Json.h"
#include "game/platform/Singleton.h"
#include "game/userdata/events/EventPointData.h"
#include "game/userdata/events/EventPointRewardData.h"
#include "game/userdata/player/OfPlayer.h"

#include <functional>
#include <map>

namespace korvan {

class EventPointMissionMaster;
class MissionData;
class SectionMaster;

// Follows the event-point campaign: which one runs, which quests count for it, and what a run has earned in it.
// Engine thread only.
class EventPointManager : public Singleton<EventPointManager> {
public:
    template <class Item>
    using List = std::vector<std::shared_ptr<Item>>;
    using Ids = std::vector<std::string>;

    EventPointManager() { init(); }

    // Forgets the campaign and reads the tables anew. `reset` then looks for the running one.
    void init();
    void reset();

    // Of the open campaigns the oldest runs, if one of its quests can be played. The callback learns whether one does.
    void checkEventPointSchedule(const std::function<void(bool)>& onChecked = {});
    const std::shared_ptr<EventPointData>& getEventPointData() const { return data; } // null before the first check
    bool getIsEventPointSession() const { return isSession; }
    bool getIsAccomplished() const { return isAccomplished; }
    bool getIsExpiredBetweenUpdate() const { return isExpiredBetweenUpdate; }

    bool isPlayableQuest(const std::string& questId) const;
    // With `refresh` it first looks whether another campaign has begun.
    bool isEventPointQuest(const std::string& questId, const std::string& sectionId, bool refresh);
    // A quest earns nothing while a key holds it open.
    void pushQuestKeyOpenId(const std::string& questId, long openUntil);
    const std::map<std::string, long>& getQuestKeyOpenIds() const { return *keyOpenUntil; }
    // The sections that hold the campaign's quests, by scenario id.
    std::map<std::string, List<SectionMaster>> getCurrentEventPointSections() const;

    const List<EventPointRewardMaster>& getEventPointRewardList() const { return rewards; }
    std::vector<EventPointRewardData> getEventPointRewardDataList() const; // the highest total first

    // A run, in the order of the calls

    void resumeData();
    void onQuestStart(const std::string& questId, const std::string& sectionId);
    List<EventPointMissionMaster> getEventPointMissionList(const std::string& questId) const;
    void onBeforeQuestEnd();
    void pushClearedEventPointMissionList(const std::string& questId, List<EventPointMissionMaster> missions);
    const List<EventPointMissionMaster>& getCleardEventPointMissonList() const { return clearedMissions; }
    void pushEventPointReward(const JsonPtr& rewardIds);
    void onAfterQuestEnd();

    // Its result

    int getBeforeTotalPoint() const { return beforeTotalPoint; }
    const List<EventPointRewardMaster>& getBattleResultRewardList() const { return battleResultRewards; }
    int calcPointAtQuest(const List<MissionData>& missions) const;
    // Adds the missions' points to the total before, and hands out the run's rewards that this reaches, each once.
    List<EventPointRewardMaster> getRewardList(const List<MissionData>& missions);

    // The ids of a quest's missions that were cleared in this campaign.
    Ids getClearedMissionHistory(const std::string& questId) const;
    void saveHistory(const Ids& entries);
    void loadHistory();

private:
    void updateQuestList();
    void findCampaign();
    void updateData();
    void endCampaign();
    void storeFlags() const;
    Ids getCampaignQuestIds() const;

    List<EventPointMaster> campaigns; // the oldest first
    std::map<std::string, Ids> questIdsByScenario;
    std::shared_ptr<EventPointData> data;
    bool isSession = false;
    bool isCampaignSeen = false;
    bool isAccomplished = false;
    bool isExpiredBetweenUpdate = false;
    List<EventPointRewardMaster> rewards;
    int maxRewardPoint = 0;
    OfPlayer<std::map<std::string, long>> keyOpenUntil; // by quest id
    Ids history; // "<quest id>_<mission id>"

    std::string currentQuestId;
    int beforeTotalPoint = 0;
    List<EventPointMissionMaster> clearedMissions;
    List<EventPointRewardMaster> battleResultRewards;
};

}
