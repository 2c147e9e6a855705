#pragma once

#include "game/userdata/raids/RaidEncounter.h"

namespace korvan {

class RaidEnemyMaster;
class RaidEventMaster;
class RaidSpotMaster;

// A battle against a raid's boss: one of the player's own, or one that they are asked to help in.
class RaidDataObject : public RaidEncounter {
public:
    static constexpr char MusicMasterId[] = "idea_home";
    static constexpr char TutorialNovelIdEmpress[] = "raid_tutorial_01";
    static constexpr char TutorialNovelIdEvent1[] = "raid_tutorial_02";
    static constexpr char TutorialNovelIdEvent2[] = "raid_tutorial_03";
    static constexpr char TutorialNovelIdRescueDialog[] = "raid_tutorial_04";
    static constexpr char TutorialNovelIdStory[] = "raid_tutorial_05";
    static constexpr char TutorialNovelIdStorySection[] = "raid_tutorial_06";
    static constexpr char TutorialNovelIdBattleList[] = "raid_tutorial_07";
    static constexpr char TutorialNovelIdIncubator[] = "raid_tutorial_08";
    // The raid of the map's first area, in which the tutorial is played.
    static constexpr char FIRST_EVENT_MASTER_ID[] = "10001";

    using RaidEncounter::RaidEncounter;
    virtual ~RaidDataObject() = default;

    // The quest of that raid's first boss, or "".
    static std::string getTutorialQuestMasterId();

    std::string getHostUserId() const { return text("host_user_id"); }
    std::string getHostUserName() const { return text("host_user_name"); }
    bool getIsFriend() const { return flag("is_friend"); }
    std::string getRaidEventMasterId() const { return text("raid_event_master_id"); }
    int getHp() const { return integer("hp"); }
    int getJoinedMembersCount() const { return integer("joined_members_count"); }
    int getResumeCount() const { return integer("resume_count"); }

    // A list's entry that is no battle, but stands for its description.
    bool getIsDescription() const { return isDescription; }
    void setIsDescription(bool value) { isDescription = value; }

    // Null where the tables have no such row.
    std::shared_ptr<RaidEventMaster> getRaidEventMaster() const;
    std::shared_ptr<RaidSpotMaster> getRaidSpotMaster() const;
    std::shared_ptr<RaidEnemyMaster> getRaidEnemyMaster() const;

private:
    bool isDescription = false;
};

}
