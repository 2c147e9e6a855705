// A full unit box and a long story, as screens open them.
#include "bench/Comparison.h"
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/master/store/MasterGeneration.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

namespace {

using namespace korvan;
using support::Masters;

constexpr int ROUNDS = 20;
constexpr double FRAME = 1.0 / 60;
constexpr int OWNED_UNITS = 2000;
constexpr int KINDS = 1000;
constexpr int ABILITIES = 300;
constexpr int QUESTS = 2000;
constexpr int PER_GROUP = 10; // quests in a section, sections in a chapter

// A JSON list of what `write` gives for the numbers from 0.
std::string listOf(int count, const std::function<std::string(int)>& write)
{
    // The view is lazy, so `write` runs while the text is formatted, once a number and in order; a
    // count of 0 gives "[]".
    return fmt::format("[{}]", fmt::join(std::views::iota(0, count) | std::views::transform(write), ","));
}

std::string idsFrom(int first, int count)
{
    // idsFrom(5, 3) gives ["5","6","7"], quoted because ids are strings in the tables.
    return listOf(count, [&](int offset) { return fmt::format(R"("{}")", first + offset); });
}

// Three abilities a kind; one ability in five changes the skill, and one kind in ten transforms.
void putUnitTables()
{
    const char* types[] = { "buff_max_hp", "buff_attack", "buff_heal", "critical_attack", "change_skill" };
    Masters::put("ability_function_growth",
        R"([{ "id": "1", "level_table": { "1": { "value": 50.0, "sub_value_string_list": ["9"] } } }])");
    Masters::put("ability_wakeup",
        R"([{ "id": "1", "level_table": { "2": { "material_unit_master_id_list": ["1", "1", "2", "none"] } } }])");
    // The types go round by id % 5, so abilities 4, 9, 14 and so on change the skill. All of them
    // share the one growth row above.
    Masters::put("ability_function", listOf(ABILITIES, [&](int id) {
        return fmt::format(
            R"({{ "id": "{}", "type": "{}", "ability_function_growth_master_id": "1" }})", id, types[id % 5]);
    }));
    Masters::put("ability", listOf(ABILITIES, [](int id) {
        return fmt::format(
            R"({{ "id": "{0}", "max_level": 5, "ability_wakeup_master_id": "1",
                "ability_function_master_id_list": ["{0}"] }})",
            id);
    }));
    // Kinds 0, 10, 20 up to 990 turn into the kind after them, which is always within the 1,000
    // that exist.
    Masters::put("unit_transformation", listOf(KINDS / 10, [](int id) {
        return fmt::format(R"({{ "id": "{}", "after_transformation_unit_master_id": "{}" }})", id * 10, id * 10 + 1);
    }));
    // The first ability is id % 298, so that the third is at most 299, the last there is: kind 300
    // has 2, 3 and 4. Rarity and race take just six values, which leaves many ties when the box is
    // sorted by them.
    Masters::put("unit", listOf(KINDS, [](int id) {
        return fmt::format(
            R"({{ "id": "{0}", "max_level": 99, "max_level_attack": {0}, "rarity": {1}, "race_master_id": "{1}",
            "ability_master_id_list": {2} }})",
            id, id % 6, idsFrom(id % (ABILITIES - 2), 3));
    }));
}

std::string ownedUnit(int id)
{
    // 7 and 1,000 share no factor, so 2,000 units hold every kind exactly twice, out of order:
    // unit 150 is of kind 50, as is unit 1150.
    const int kind = id * 7 % KINDS;
    // The same formula as in putUnitTables(), so that a unit's slots name the abilities of its
    // kind; kind 50 has "50", "51" and "52". Change both together.
    const auto slots =
        listOf(3, [&](int slot) { return fmt::format(R"({{ "k": "{}", "l": 1 }})", kind % (ABILITIES - 2) + slot); });
    return fmt::format(
        R"({{ "a": "{}", "g": "{}", "b": {}, "c": 1, "d": 0, "e": 0, "h": false, "n": 0, "o": "1700000000",
            "j": {} }})",
        id, kind, id % 99 + 1, slots);
}

// The time of `work` right after the tables were loaded.
double firstTimeOf(const std::function<void()>& work)
{
    return bench::fastestOf(ROUNDS, [&] {
        // Advanced in every round, not once before them, or only the first round would find
        // nothing kept from an earlier one. The advance itself counts in the time.
        MasterGeneration::advance();
        work();
    });
}

}

// Opens a full box, then sorts it and marks its units. The tables come before the box because its
// rows refer to their ids. The box left by the last opening is what all later measurements work
// on.
MEASUREMENT(openingTheUnitBox)
{
    support::Device device;
    putUnitTables();
    device.signIn();
    device.update("unit_box", listOf(OWNED_UNITS, ownedUnit));

    Unit2::Units box;
    const auto open = [&] { box = UserData::getInstance()->getUnitBox(); };
    bench::limit("Opening a box of 2,000 units, the first time", firstTimeOf(open), 0.020);
    bench::limit("Opening it again", bench::fastestOf(ROUNDS, open), 0.020);
    // A short box would meet every limit below without measuring anything.
    if (box.size() != OWNED_UNITS)
        throw std::logic_error("the box isn't full");

    // Each round sorts a fresh copy, since a box already in order could sort faster; the copying
    // is part of the time. The key is a projection, called through std::invoke, so a pointer to a
    // getter works on the box's pointers as well as a lambda does.
    const auto sortingBy = [&](auto key) {
        return bench::fastestOf(ROUNDS, [&] {
            auto sorted = box;
            std::ranges::stable_sort(sorted, {}, key);
        });
    };
    bench::limit("Sorting it by attack", sortingBy(&Unit2::getAttack), 0.003);
    bench::limit(
        "Sorting it by rarity", sortingBy([](const auto& unit) { return unit->getUnitMaster()->getRarity(); }), 0.003);
    bench::limit("Sorting it by race",
        sortingBy([](const auto& unit) { return unit->getUnitMaster()->getRaceMasterId(); }), 0.003);
    bench::limit("Sorting it by skill wait", sortingBy(&Unit2::getSkillWait), 0.003);
    bench::limit("Sorting it by profile status", sortingBy(&Unit2::getGainedProfileStatus), 0.003);

    // The stock is worked out once a pass and shared by all units, and that work is timed too.
    const auto markWakeups = [&] {
        const auto stock = MaterialStock::ofPlayer(box);
        for (const auto& unit : box)
            unit->calcCanWakeupAbility(stock);
    };
    bench::limit("Marking the units that can wake an ability", bench::fastestOf(ROUNDS, markWakeups), FRAME);
}

// Times the walk from the main scenario down to the quest ids of every section, first with nothing
// kept and then again. The walk stops at the ids, so the quests themselves aren't fetched.
MEASUREMENT(buildingTheStoryTree)
{
    const auto putGroups = [](const char* type, int count, const char* key) {
        // A group takes ten ids in a row from ten times its own: section 12 holds quests 120 to
        // 129, and chapter 19 sections 190 to 199.
        Masters::put(type, listOf(count, [&](int id) {
            return fmt::format(R"({{ "id": "{}", "{}": {} }})", id, key, idsFrom(id * PER_GROUP, PER_GROUP));
        }));
    };
    // 2,000 quests make 200 sections and 20 chapters, so every quest is reached exactly once.
    constexpr int CHAPTERS = QUESTS / PER_GROUP / PER_GROUP;
    Masters::put(
        "quest", listOf(QUESTS, [](int id) { return fmt::format(R"({{ "id": "{0}", "name": "Quest {0}" }})", id); }));
    putGroups("section", QUESTS / PER_GROUP, "quest_list");
    putGroups("chapter", CHAPTERS, "section_list");
    // walk() asks for MAIN_SCENARIO_ID, so this single row has to carry that id.
    Masters::put("scenario", fmt::format(R"([{{ "id": "1", "chapter_list": {} }}])", idsFrom(0, CHAPTERS)));

    const auto walk = [] {
        const auto story = ScenarioMaster::get(ScenarioMaster::MAIN_SCENARIO_ID);
        for (const auto& chapter : story->getChapters()) {
            for (const auto& section : chapter->getSections())
                benchmark::DoNotOptimize(section->getQuestMasterIds());
        }
    };
    bench::limit("A story tree of 2,000 quests, the first time", firstTimeOf(walk), FRAME);
    bench::limit("Walking it again", bench::fastestOf(ROUNDS, walk), FRAME);
}
