/*
 * Reads one league season from its packed row, naming its schedule, leagues and news by id.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// One season of a ranking that runs in leagues.
class LeagueSettingMaster : public PackedRow<LeagueSettingMaster, rows::LeagueSetting> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getScheduleID() const { return row.schedule_id(); }
    std::vector<std::string> getLeagueIDs() const { return row.league_ids(); }
    std::string getDescription() const { return row.description(); }
    // Seasons are linked by id, each row naming the one after it, so this id refers to another row
    // of this same kind.
    std::string getNextLeagueSettingId() const { return row.next_league_setting_id(); }
    int getRankingCount() const { return row.ranking_count(); }
    std::string getNewsID() const { return row.news_id(); }
};

}
