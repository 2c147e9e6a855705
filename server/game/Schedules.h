#pragma once

#include "server/game/Tables.h"

#include <optional>

namespace server {

// When the window that is open at `time` began, in the first of the schedules that has one. No schedules at all are
// one window that began at 0.
std::optional<std::time_t> findWindow(Tables& tables, const std::vector<std::string>& scheduleIds, std::time_t time);

// When that window ends; 0 for never.
std::time_t findWindowEnd(Tables& tables, const std::vector<std::string>& scheduleIds, std::time_t time);

// Whether a row of a table is in force by its "schedule_id" and "schedule_ids".
bool isOnSchedule(Tables& tables, const Row& row, std::time_t time);

// Whether all of a row's schedules have closed for good.
bool isOver(Tables& tables, const Row& row, std::time_t time);

}
