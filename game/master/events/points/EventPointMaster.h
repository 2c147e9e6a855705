/*
 * Reads an event-point campaign from its packed row; the schedule, quests, rewards and news come
 * as ids, which the caller has to look up.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// A campaign in which some quests earn points, and totals of points earn rewards.
class EventPointMaster : public PackedRow<EventPointMaster, rows::EventPoint> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getScheduleID() const { return row.schedule_id(); }
    // Returned by value, so keep the list in a variable before iterating over it by hand.
    std::vector<std::string> getQuestIDs() const { return row.quest_ids(); }
    std::vector<std::string> getRewardIDs() const { return row.reward_ids(); }
    std::string getNewsID() const { return row.news_id(); }
    std::string getHomeImagePath() const { return row.home_image_path(); }
    std::string getModalImagePath() const { return row.modal_image_path(); }
};

}
