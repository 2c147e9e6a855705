#pragma once

#include <optional>
#include <string>
#include <vector>

namespace korvan {

// How many seconds one point of something takes to come back. Campaigns change that for scheduled periods.
// Ranges and spans include their start and exclude their end.
class RecoveryRates {
public:
    struct RecoveryTimeSpan {
        long start = 0;
        long end = 0;
        long recoveryTime = 0;

        bool operator==(const RecoveryTimeSpan&) const = default;
    };

    struct Campaign {
        long recoveryTime = 0;
        std::vector<std::string> scheduleIds; // none means always
    };

    // The open windows of one schedule that meet the range. Mind the order: the end comes first.
    static std::vector<RecoveryTimeSpan> getRecoveryScheduleTimeSpans(
        const std::string& scheduleId, long recoveryTime, long end, long start);

protected:
    // The range cut into spans of one rate each, the latest first. Where campaigns overlap, the earlier one applies.
    static std::vector<RecoveryTimeSpan> cut(
        const std::vector<Campaign>& campaigns, long usualRecoveryTime, long from, long to);
    // Lays the spans over the range, the earlier in the list winning, and fills the gaps with the usual rate.
    static std::vector<RecoveryTimeSpan> flatten(
        const std::vector<RecoveryTimeSpan>& spans, long usualRecoveryTime, long from, long to);
    static long findRate(const std::vector<Campaign>& campaigns, long usualRecoveryTime, long from, long to,
        std::optional<long>& lastRate, bool& changed);
};

// The rates of one kind of point. A controller derives from it, with its own DEFAULT_RECOVERY_TIME and `getCampaigns`.
template <class Controller>
class RecoveryRatesOf : public RecoveryRates {
public:
    // The rate at the end of the range. Sets `changed`, and never clears it, when that differs from the last call's
    // answer or a campaign begins or ends within the range.
    static long getCurrentRecoveryRate(long from, long to, bool& changed)
    {
        return findRate(Controller::getCampaigns(), Controller::DEFAULT_RECOVERY_TIME, from, to, lastRate, changed);
    }

    static std::vector<RecoveryTimeSpan> getRecoveryTimeSpans(long from, long to)
    {
        return cut(Controller::getCampaigns(), Controller::DEFAULT_RECOVERY_TIME, from, to);
    }

    static std::vector<RecoveryTimeSpan> flattenRecoverSchedules(
        const std::vector<RecoveryTimeSpan>& spans, long from, long to)
    {
        return flatten(spans, Controller::DEFAULT_RECOVERY_TIME, from, to);
    }

private:
    static inline std::optional<long> lastRate;
};

}
