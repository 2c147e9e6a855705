/*
 * Times sorting and filtering a made-up list of invasions, once for each sort order. Rows for
 * schedules, quests and sections go into the master tables first, and the sections are then
 * fetched back through SectionMaster, so the objects measured come from the same lookup the game
 * uses. The tables refer to each other by ids built from the row number, so their formulas have to
 * change together.
 */
#include "bench/Comparison.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/invasions/InvasionSectionFilter.h"
#include "game/screens/events/invasions/InvasionSectionSort.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace korvan;

namespace {

constexpr int SECTIONS = 300;
constexpr int SCHEDULES_PER_SECTION = 10;
constexpr double BUDGET = 0.005;

void putRows(const char* type, int count, const std::function<std::string(int)>& rowOf)
{
    std::string rows;
    for (int index = 0; index < count; ++index)
        rows += (index ? "," : "") + rowOf(index);
    support::Masters::put(type, "[" + rows + "]");
}

// Windows of three hours a day, each schedule an hour after the one before.
InvasionUtil::Sections makeSections()
{
    putRows("schedule", SECTIONS * SCHEDULES_PER_SECTION, [](int index) {
        // Section i owns the ten schedules from i * 10, which open an hour apart: schedule 12 is
        // "90012", belongs to section 1 and opens two hours after that section's first.
        return fmt::format(R"({{ "id": "9{:04}", "open_at": {}, "interval": 24, "period": 3 }})", index,
            1577836800 + index % SCHEDULES_PER_SECTION * Time::HOUR);
    });
    putRows("quest", SECTIONS, [](int index) {
        // Parity picks the name and the last digit the number, so ten values occur: quest 3 is
        // "kourin_4" with enemy group 9, quest 4 "tensei_5" with group 10.
        return fmt::format(R"({{ "id": "9{}", "category_value": "{}_{}", "quest_battles": [
            {{ "enemy_group_master_id": "{}", "is_boss": true }}] }})",
            index, index % 2 ? "kourin" : "tensei", index % 10 + 1, 6 + index % 6);
    });
    putRows("section", SECTIONS, [](int index) {
        std::string schedules;
        for (int each = 0; each < SCHEDULES_PER_SECTION; ++each)
            schedules += fmt::format(R"({}"9{:04}")", each ? "," : "", index * SCHEDULES_PER_SECTION + each);
        return fmt::format(R"({{ "id": "9{0}", "quest_list": ["9{0}"], "schedule_ids": [{1}] }})", index, schedules);
    });
    InvasionUtil::Sections sections;
    for (int index = 0; index < SECTIONS; ++index)
        sections.push_back(SectionMaster::get(fmt::format("9{}", index)));
    return sections;
}

}

MEASUREMENT(InvasionLists)
{
    support::Masters::loadSample();
    support::Device device;
    device.signIn();
    const auto sections = makeSections();
    using enum InvasionSectionFilterType;
    const InvasionSectionFilter::Types types = { KOURIN, ELEMENT_FIRE, ELEMENT_WATER, DIFFICULTY_2, DIFFICULTY_4 };

    using enum InvasionSectionSortType;
    for (const auto& [name, type] : { std::pair("difficulty", DIFFICULTY), { "date", OPEN }, { "element", ELEMENT } }) {
        // The list is const and both results are dropped, so each round, and the filter too,
        // starts from the same 300 unsorted sections.
        const auto sortAndFilter = [&] {
            InvasionSectionSort::sort(sections, type, false);
            InvasionSectionFilter::filter(sections, types);
        };
        bench::limit(fmt::format("Sorting 300 invasions of 10 schedules by {}, and filtering them", name),
            bench::fastestOf(20, sortAndFilter), BUDGET);
    }
}
