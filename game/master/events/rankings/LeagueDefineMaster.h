/*
 * Reads one league of a ranking season from its packed row: its name, rewards, sizes and images,
 * with the rewards given as ids to be looked up.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// One league of a season.
class LeagueDefineMaster : public PackedRow<LeagueDefineMaster, rows::LeagueDefine> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::vector<std::string> getRewardIDs() const { return row.reward_ids(); }
    int getUserRatio() const { return row.user_ratio(); }
    int getGroupCount() const { return row.group_count(); }
    std::string getBadgePath() const { return row.badge_path(); }
    std::string getBgPath() const { return row.bg_path(); }
};

}
