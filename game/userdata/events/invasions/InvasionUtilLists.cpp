// How invasions are sorted, and which are recommended.
#include "game/master/MasterData.h"
#include "game/master/elements/Element.h"
#include "game/master/schema/schedules_generated.h"
#include "game/master/story/SectionMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestOpenUtil.h"

#include <algorithm>

namespace korvan {

namespace {

using Section = InvasionUtil::Section;
using Sections = InvasionUtil::Sections;
using enum InvasionScheduleState;

// The most terrible first.
constexpr std::string_view CATEGORIES[] = { "kourin_10", "kourin_9", "kourin_8", "kourin_7", "kourin_6", "kourin_5",
    "kourin_4", "kourin_3", "kourin_2", "kourin_1", "tensei_5", "tensei_4", "tensei_3", "tensei_2", "tensei_1" };

// The orders of what schedules come to. Each ends with the number, so that none is left to chance.

auto sortOfOpenAt(const InvasionUtilData& data)
{
    // Negated, so that the latest opening comes first and, between equal times, the highest
    // number. Openings at 100 and 200 give -100 and -200, which puts 200 ahead.
    return std::tuple(-data.openAt, -data.sectionId);
}

auto sortOfNextCloseAt(const InvasionUtilData& data)
{
    // The window that closes soonest leads. Only when both times are equal does the later opening
    // win, and then the higher number.
    return std::tuple(data.nextCloseAt, data.nextOpenAt, -data.openAt, -data.sectionId);
}

auto sortOfNextOpenAt(const InvasionUtilData& data)
{
    return std::tuple(data.nextOpenAt, data.nextCloseAt, -data.sectionId);
}

auto sortOfIdentity(const InvasionUtilData& data)
{
    return data.sectionId;
}

using Summaries = std::vector<InvasionUtilData>;

void appendState(Sections& sorted, const Summaries& summaries, InvasionScheduleState state, auto order)
{
    // A copy is sorted, so the summaries keep their order and can be passed again for the next
    // state.
    Summaries chosen;
    std::ranges::copy_if(summaries, std::back_inserter(chosen), [=](const auto& each) { return each.state == state; });
    std::ranges::sort(chosen, {}, order);
    for (const InvasionUtilData& each : chosen)
        sorted.push_back(each.section);
}

// A section's place in the list that the player sees.
struct Place {
    // The tuple compares the part first, so the order of these names is the order of the three
    // blocks in the list.
    enum Part { OPENED_BY_KEY, FREE, LOCKED_BY_MEMORIES };

    Section section;
    std::string id;
    std::tuple<Part, long, int, long> order; // then the category or the time since the opening, the element, the time
};

// By the first quest that has a boss.
std::pair<long, int> findCategoryAndElement(const Section& section)
{
    // Starts one past the last index, which stands for no known category: "kourin_10" gives 0,
    // "tensei_1" gives 14 and anything else 15. Each quest overwrites it, so where none has a boss
    // the last quest decides.
    long category = std::size(CATEGORIES);
    for (const auto& quest : section->getQuests()) {
        category = std::ranges::find(CATEGORIES, quest->getCategoryValue()) - std::begin(CATEGORIES);
        // The last element listed counts, and one beyond DARK is treated as 0.
        if (const auto elements = InvasionUtil::getBossElements(*quest); !elements.empty())
            return { category, elements.back() > Element::DARK ? 0 : static_cast<int>(elements.back()) };
    }
    return { category, 0 };
}

// What a section's schedules come to. Where no row is left, it isn't open and firstOpenAt stays at
// NEVER.
struct Times {
    bool isOpen = false;
    long closeAt = 0;
    long firstOpenAt = Time::NEVER;
};

Times readTimes(const Section& section, long now)
{
    Times times;
    for (const std::string& id : section->getScheduleIds()) {
        const auto* row = MasterData::getInstance()->getSchedule(id);
        // A close_at of 0 means that the window has no end, so it mustn't be taken for one long
        // past. A window that closes at this very second still counts.
        if (!row || (row->close_at() != 0 && row->close_at() < now))
            continue;
        times.firstOpenAt = std::min<long>(times.firstOpenAt, row->open_at());
        if (!Schedule::canPlay(row, now))
            continue;
        times.isOpen = true;
        // NEVER takes the place of 0 here, since 0 would put a window without an end ahead of
        // those about to close.
        times.closeAt = row->close_at() != 0 ? row->close_at() : Time::NEVER;
    }
    return times;
}

// Gives the section's place in the list, or nothing if it doesn't belong there. The caller drops
// what has no place.
std::optional<Place> findPlace(const Section& section, bool playable, long now)
{
    const auto [category, element] = findCategoryAndElement(section);
    // Comes before the look at the key, so a section of unknown category is left out even if the
    // player has opened it.
    if (category == std::size(CATEGORIES))
        return std::nullopt;

    const auto opening = section->getQuestOpenMaster();
    const bool isOpened = opening && QuestOpenUtil::isOpening(opening->getID());
    // Ordered by the seconds since the opening, so the latest comes first: one opened 60 seconds
    // ago stands before one opened 600 ago. Neither the schedules nor the memories are asked for
    // here.
    if (isOpened && playable)
        return Place{ section, section->getID(),
            { Place::OPENED_BY_KEY, now - QuestBook::get(opening->getID())->getOpenedAt(), 0, 0 } };

    const Times times = readTimes(section, now);
    // The playable list takes sections with an open window. The other takes those without one, if
    // they have a key that isn't in use at present.
    if (times.isOpen != playable || (!playable && (!opening || isOpened)))
        return std::nullopt;
    // Too few memories don't remove a section from either list; they only move it to the last
    // block.
    const bool isLocked = section->getRequiredKioku() > UserData::getInstance()->getKioku();
    return Place{ section, section->getID(),
        { isLocked ? Place::LOCKED_BY_MEMORIES : Place::FREE, category, element,
            playable ? times.closeAt : times.firstOpenAt } };
}

// Needs a section with at least one quest, as front() has no meaning on an empty list.
// considerSection checks this first.
bool isDone(const Section& section)
{
    const auto& quest = section->getQuests().front();
    return InvasionUtil::isClearedQuest(quest) || InvasionUtil::isCompletedQuest(quest);
}

bool isRecommendedNow(const Section& section)
{
    return section->isRecommendation() && Schedule::canPlay(section->getRecommendationScheduleIds());
}

// A section that may be recommended, with what it is compared by. The rank runs from 0 to 3.
struct Candidate {
    int rank; // the best first; odd for what the player has done
    std::string category;
    std::string id;
    Section section;
};

// Passes over sections without quests, those that need more memories than the player has, and
// those whose schedules are closed. Outside event points the first quest must also be of a
// "kourin_" category.
std::optional<Candidate> considerSection(const Section& section, bool isForEventPoint)
{
    if (section->getQuests().empty() || section->getRequiredKioku() > UserData::getInstance()->getKioku()
        || !Schedule::canPlay(section->getScheduleIds()))
        return std::nullopt;
    const std::string category = section->getQuests().front()->getCategoryValue();
    if (!isForEventPoint && !category.starts_with("kourin_"))
        return std::nullopt;
    // Recommended sections give 0 while to do and 1 when done; the others give 2 and 3. For event
    // points all are in the first group, so only 0 and 1 occur.
    const int group = isForEventPoint || isRecommendedNow(section) ? 0 : 2;
    return Candidate{ group + (isDone(section) ? 1 : 0), category, section->getID(), section };
}

// Of what is still to do the first steps come first, and of what is done the last.
bool comesBefore(const Candidate& a, const Candidate& b)
{
    // An odd rank turns the order of the categories round. Only the rank of a is looked at, so
    // both must have the same one, or the sort would get contradictory answers. recommend sees to
    // that by keeping a single rank.
    if (a.category != b.category)
        return (a.category < b.category) != (a.rank % 2 == 1);
    return a.id > b.id;
}

Sections recommend(const Sections& sections, int count, bool isForEventPoint)
{
    std::vector<Candidate> candidates;
    for (const Section& section : sections) {
        if (auto candidate = considerSection(section, isForEventPoint))
            candidates.push_back(std::move(*candidate));
    }
    if (candidates.empty())
        return {};

    // Only the best rank stays, so the result can be shorter than count: with ranks 0, 2 and 2 and
    // a count of 3, one section is returned. The search for the minimum needs a candidate, hence
    // the return above.
    const int best = std::ranges::min(candidates, {}, &Candidate::rank).rank;
    std::erase_if(candidates, [best](const Candidate& each) { return each.rank != best; });
    std::ranges::sort(candidates, comesBefore);
    Sections recommended;
    for (const Candidate& each : candidates | std::views::take(count))
        recommended.push_back(each.section);
    return recommended;
}

}

Sections InvasionUtil::sortInvasionSections(const Sections& sections, bool playable, bool multiplayerOnly)
{
    Summaries summaries;
    for (const Section& section : sections) {
        if (!multiplayerOnly || section->isExistMultiplayQuest())
            summaries.push_back(createInvasionUtilData(section));
    }

    Sections sorted;
    // What the player has opened goes ahead of what is open by schedule. A section in state NONE
    // appears in neither list.
    if (playable) {
        appendState(sorted, summaries, QUEST_OPENED, sortOfOpenAt);
        appendState(sorted, summaries, IN_SCHEDULE, sortOfNextCloseAt);
    } else {
        appendState(sorted, summaries, SCHEDULED, sortOfNextOpenAt);
        appendState(sorted, summaries, CLOSED, sortOfIdentity);
    }
    return sorted;
}

std::vector<std::pair<InvasionUtil::Ids, int>> InvasionUtil::sortScheduleIdList(
    const std::vector<std::pair<Ids, int>>& lists)
{
    Summaries summaries;
    // The caller's number goes in beside the ids and is read back from sectionId, so each list can
    // be told apart after sorting.
    for (const auto& [ids, number] : lists)
        summaries.push_back(createInvasionUtilData(ids, number));
    std::erase_if(summaries, [](const auto& each) { return each.state != IN_SCHEDULE; });
    std::ranges::sort(summaries, {}, sortOfNextCloseAt);

    std::vector<std::pair<Ids, int>> sorted;
    for (const InvasionUtilData& each : summaries)
        sorted.emplace_back(each.scheduleIds, each.sectionId);
    return sorted;
}

void InvasionUtil::sortSection(Sections& sections, bool playable)
{
    // The clock is read once, so that all places are worked out for the same moment.
    const long now = Time::now();
    std::vector<Place> places;
    for (const Section& section : sections) {
        if (auto place = findPlace(section, playable, now))
            places.push_back(std::move(*place));
    }
    // Where the whole order is equal the ids decide, compared as text with the greater first.
    std::ranges::sort(
        places, [](const Place& a, const Place& b) { return a.order != b.order ? a.order < b.order : a.id > b.id; });
    sections.clear();
    for (const Place& place : places)
        sections.push_back(place.section);
}

void InvasionUtil::sortSectionMulti(Sections& sections, bool playable)
{
    std::erase_if(sections, [](const Section& section) { return !section->isExistMultiplayQuest(); });
    sortSection(sections, playable);
}

Sections InvasionUtil::getRecommendationSections(const Sections& sections, int count)
{
    return recommend(sections, count, false);
}

Sections InvasionUtil::getRecommendationSectionsForEventPoint(const Sections& sections, int count)
{
    return recommend(sections, count, true);
}

}
