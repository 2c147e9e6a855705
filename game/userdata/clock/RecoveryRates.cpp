/*
 * Works out which recovery time applies when, by laying campaign windows over a time range. cut()
 * gathers the windows in the order of the campaigns, flatten() lets each claim only what is still
 * free and leaves the rest at the usual rate, and findRate() takes the latest span of the result.
 * The last rate is kept by the caller, not here.
 */
#include "game/userdata/clock/RecoveryRates.h"

#include "game/master/schema/schedules_rows.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/windowStart.h"

#include <algorithm>

namespace korvan {

namespace {

using Span = RecoveryRates::RecoveryTimeSpan;

// Everything is long full by then, and a stamp of 0 would walk every window since 1970.
constexpr long LONGEST_RANGE = 31 * Time::DAY;

// Moves what `span` covers of the `gaps` into `covered`, and returns the gaps that remain.
std::vector<Span> cover(const Span& span, const std::vector<Span>& gaps, std::vector<Span>& covered)
{
    std::vector<Span> remaining;
    for (const Span& gap : gaps) {
        const long start = std::max(span.start, gap.start);
        const long end = std::min(span.end, gap.end);
        // Spans that merely touch the gap land here too, since ends are excluded.
        if (start >= end) {
            remaining.push_back(gap);
            continue;
        }
        // A gap of 0 to 100 and a span of 20 to 50 give a covered 20 to 50 and leave the gaps 0 to
        // 20 and 50 to 100.
        covered.push_back({ start, end, span.recoveryTime });
        if (gap.start < start)
            remaining.push_back({ gap.start, start, gap.recoveryTime });
        if (end < gap.end)
            remaining.push_back({ end, gap.end, gap.recoveryTime });
    }
    return remaining;
}

}

long RecoveryRates::findRate(const std::vector<Campaign>& campaigns, long usualRecoveryTime, long from, long to,
    std::optional<long>& lastRate, bool& changed)
{
    // No campaign can cover a range without length, so the usual rate would come back even during
    // a campaign.
    to = std::max(to, from + 1);
    const std::vector<Span> spans = cut(campaigns, usualRecoveryTime, std::max(from, to - LONGEST_RANGE), to);
    const long rate = spans.front().recoveryTime;
    // On the first call `lastRate` is empty and is taken as equal, so only a cut within the range
    // can report a change then.
    if (spans.size() > 1 || lastRate.value_or(rate) != rate)
        changed = true;
    lastRate = rate;
    return rate;
}

std::vector<Span> RecoveryRates::cut(const std::vector<Campaign>& campaigns, long usualRecoveryTime, long from, long to)
{
    std::vector<Span> spans;
    for (const Campaign& campaign : campaigns) {
        // This campaign takes the whole range, so nothing would be left for those after it.
        if (campaign.scheduleIds.empty()) {
            spans.push_back({ from, to, campaign.recoveryTime });
            break;
        }
        for (const std::string& id : campaign.scheduleIds) {
            const auto windows = getRecoveryScheduleTimeSpans(id, campaign.recoveryTime, to, from);
            spans.insert(spans.end(), windows.begin(), windows.end());
        }
    }
    return flatten(spans, usualRecoveryTime, from, to);
}

std::vector<Span> RecoveryRates::getRecoveryScheduleTimeSpans(
    const std::string& scheduleId, long recoveryTime, long end, long start)
{
    const auto schedule = rows::Schedule::find(scheduleId);
    const long lower = std::max<long>(schedule.open_at(), start);
    const long upper = std::min<long>(schedule.close_at() == 0 ? Time::NEVER : schedule.close_at(), end);
    if (!schedule || lower >= upper)
        return {};
    // Such a schedule never closes between windows, so one span will do. Past this line the
    // interval is above 0, which the loop below needs to come to an end.
    if (schedule.period() <= 0 || schedule.period() >= schedule.interval())
        return { { lower, upper, recoveryTime } };

    const long interval = std::min<long>(schedule.interval(), Time::NEVER) * Time::HOUR;
    const long period = std::min<long>(schedule.period(), Time::NEVER) * Time::HOUR;
    std::vector<Span> windows;
    const long first = windowStart(schedule.open_at(), schedule.interval(), lower);
    // The first window may begin before `lower`; only the ends are capped here. For cut(),
    // flatten() trims the rest.
    for (long opening = first; opening < upper; opening += interval)
        windows.push_back({ opening, std::min(opening + period, upper), recoveryTime });
    return windows;
}

std::vector<Span> RecoveryRates::flatten(const std::vector<Span>& spans, long usualRecoveryTime, long from, long to)
{
    std::vector<Span> flat;
    std::vector<Span> gaps{ { from, to, usualRecoveryTime } };
    for (const Span& span : spans)
        gaps = cover(span, gaps, flat);
    flat.insert(flat.end(), gaps.begin(), gaps.end());
    // Callers take front() as the latest span.
    std::ranges::stable_sort(flat, std::greater(), &Span::start);
    return flat;
}

}
