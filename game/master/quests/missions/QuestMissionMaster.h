/*
 * Describes a mission: what it asks, when it is open and what it gives. The goal is a type with a
 * number and optional texts, and the rewards are amounts plus nested lists of units and tickets.
 * Callers usually start from a list of ids and let getAchievable drop the missions that are
 * closed.
 */
#pragma once

#include "game/master/quests/missions/MissionType.h"
#include "game/master/quests/missions/QuestMissionGachaTicket.h"
#include "game/master/quests/missions/QuestMissionUnit.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// An extra goal of a run, with its reward. The battle judges it.
class QuestMissionMaster : public JsonRow<QuestMissionMaster, MasterTypes::TYPE_QUEST_MISSION> {
public:
    using MissionType = korvan::MissionType;

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    int getMissionValue() const { return integer("mission_value"); }
    std::vector<std::string> getMissionValueExtra() const { return texts("mission_value_extra", ONLY_TEXTS); }
    int getHc() const { return integer("hc"); }
    int getSc1() const { return integer("sc1"); }
    int getSc2() const { return integer("sc2"); }
    int getKioku() const { return integer("kioku"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", ONLY_TEXTS); }
    auto getUnits() const { return children<QuestMissionUnit>("unit_list"); }
    auto getGachaTickets() const { return children<QuestMissionGachaTicket>("gacha_ticket_list"); }
    // A word that is not in the vocabulary gives UNKNOWN, so callers must be ready for that value.
    MissionType getMissionType() const { return convertToMissionType(text("mission_type")); }
    bool isAchievable(long time) const;

    // Those of the missions whose schedules are open now, or at that time.
    static std::vector<std::shared_ptr<QuestMissionMaster>> getAchievable(const std::vector<std::string>& ids);
    // Takes the time from the caller, which allows one moment to be used for several lists.
    static std::vector<std::shared_ptr<QuestMissionMaster>> getAchievable(
        const std::vector<std::string>& ids, long time);
};

}
