#pragma once

#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/quests_rows.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// What a quest and its replay from memory have in common: rewards for the first clear, and missions.
template <class Self, class View>
class FirstClearRow : public PackedRow<Self, View> {
protected:
    using PackedRow<Self, View>::row;

public:
    using PackedRow<Self, View>::PackedRow;

    // Null when there is no such reward.
    auto getFirstClearUnitMaster() const { return getNamed<UnitMaster>(row.first_clear_unit_master_id()); }
    auto getFirstClearGachaTicketMaster() const
    {
        return getNamed<GachaTicketMaster>(row.first_clear_gacha_ticket_master_id());
    }
    int getFirstClearKioku() const { return row.first_clear_kioku(); }
    std::vector<std::string> getFirstClearBikeSkinMasterIds() const { return row.first_clear_bike_skin_master_ids(); }

    // The missions that count now, or at that time.
    auto getQuestMissionMasterList() const { return QuestMissionMaster::getAchievable(row.quest_mission_master_ids()); }
    auto getQuestMissionMasterList(long time) const
    {
        return QuestMissionMaster::getAchievable(row.quest_mission_master_ids(), time);
    }
};

}
