#pragma once

#include <string>
#include <vector>

namespace korvan {

// How many seconds one point of stamina takes to come back. Recovery campaigns change that for scheduled periods.
// Ranges and spans include their start and exclude their end.
class StaminaUpdateController {
public:
    struct RecoveryTimeSpan {
        long start = 0;
        long end = 0;
        long recoveryTime = 0;

        bool operator==(const RecoveryTimeSpan&) const = default;
    };

    static constexpr long DEFAULT_RECOVERY_TIME = 600;

    // The rate at the end of the range. Sets `changed`, and never clears it, when that differs from the last call's
    // answer or a campaign begins or ends within the range.
    static long getCurrentRecoveryRate(long from, long to, bool& changed);

    // The range cut into spans of one rate each, the latest first.
    static std::vector<RecoveryTimeSpan> getRecoveryTimeSpans(long from, long to);

    // The open windows of one schedule that meet the range. Mind the order: the end comes first.
    static std::vector<RecoveryTimeSpan> getRecoveryScheduleTimeSpans(
        const std::string& scheduleId, long recoveryTime, long end, long start);

    // Lays the spans over the range, the earlier in the list winning, and fills the gaps with the default rate.
    static std::vector<RecoveryTimeSpan> flattenRecoverSchedules(
        const std::vector<RecoveryTimeSpan>& spans, long from, long to);
};

}
