// When invasions are open, and how their sections are sorted, filtered and recommended.
#include "game/base/StringResource.h"
#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/invasions/InvasionSectionFilter.h"
#include "game/screens/events/invasions/InvasionSectionSort.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestOpenUtil.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {

using namespace korvan;
using support::Masters;
using testing::ElementsAre;
using testing::IsEmpty;
using enum InvasionScheduleState;
using Sections = InvasionUtil::Sections;
using Filter = InvasionSectionFilterType;
using Sort = InvasionSectionSortType;

constexpr long HOUR = Time::HOUR;

// All times are hours from now, which is noon.
class Invasions : public testing::Test {
protected:
    Invasions()
    {
        Masters::loadSample();
        device.signIn();
    }

    long now() const { return Time::now(); }

    // The times are offsets in hours and may be fractions, so 2.25 becomes 8100 seconds after now.
    // A closesIn of 0 writes a plain 0 as close_at, which stands for no end, so this helper can't
    // make a schedule that closes exactly now. The interval and the period go into the row as
    // hours, without conversion.
    void putSchedule(const std::string& id, double opensIn, double closesIn = 0, int interval = 0, int period = 0) const
    {
        const auto at = [this](double hours) { return now() + static_cast<long>(hours * HOUR); };
        Masters::put("schedule",
            fmt::format(R"([{{ "id": "{}", "open_at": {}, "close_at": {}, "interval": {}, "period": {} }}])", id,
                at(opensIn), closesIn == 0 ? 0 : at(closesIn), interval, period));
    }

    // With one quest of the same id, whose boss has that element.
    static void putSection(const std::string& id, const std::string& category, const std::string& element,
        const std::string& rest = R"("schedule_ids": ["open"])")
    {
        // A section reaches its element through a chain: section, quest, boss battle, enemy group,
        // enemy, unit. The last three rows use the element as their id, so sections of the same
        // element share them, and putting them again changes nothing.
        Masters::put("unit", fmt::format(R"([{{ "id": "{0}", "name": "{0}", "element": "{0}" }}])", element));
        Masters::put("enemy", fmt::format(R"([{{ "id": "{0}", "unit_master_id": "{0}" }}])", element));
        Masters::put("enemy_group", fmt::format(R"([{{ "id": "{0}", "enemy_map": {{ "{0}": 1 }} }}])", element));
        Masters::put("quest",
            fmt::format(R"([{{ "id": "{}", "category_value": "{}", "quest_battles": [
            {{ "enemy_group_master_id": "{}", "is_boss": true }}] }}])",
                id, category, element));
        // The rest is pasted into the row as it is, so it must be valid JSON members without a
        // comma at either end. The default names the schedule "open", which a test has to put
        // itself if its result depends on times.
        Masters::put("section", fmt::format(R"([{{ "id": "{0}", "quest_list": ["{0}"], {1} }}])", id, rest));
    }

    void clear(const std::string& questId)
    {
        device.update("quest_book", fmt::format(R"({{ "b": "{}", "a": "cleared" }})", questId));
    }

    // Looks the sections up at once, so their rows must have been put before. The order of the ids
    // is kept, which matters where a sort falls back on the order it was given.
    static Sections sections(std::initializer_list<const char*> ids)
    {
        Sections found;
        for (const char* id : ids)
            found.push_back(SectionMaster::get(id));
        return found;
    }

    // Reduces sections to their ids, so that one ElementsAre checks both which sections are left
    // and their order.
    static std::vector<std::string> idsOf(const Sections& sections)
    {
        std::vector<std::string> ids;
        for (const auto& section : sections)
            ids.push_back(section->getID());
        return ids;
    }

    support::Device device;
};

// Several schedules become one state and three times. An open schedule outweighs one to come, and
// that outweighs a closed one. With 5, 4 and 2 the earliest opening of the open ones is -2, their
// first closing is 1, and the next opening is 5, from schedule 4, ahead of 23 from schedule 5.
TEST_F(Invasions, SumUpTheirSchedules)
{
    putSchedule("1", -2); // for ever
    putSchedule("2", -2, 3);
    putSchedule("3", -2, -1);
    putSchedule("4", 5, 7);
    // The windows are -1 to 1 and then 23 to 25, so the current one closes at 1 and the next opens
    // at 23.
    putSchedule("5", -1, 100, 24, 2); // daily, for two hours
    // The first window ran from -3 to -1 and is over, so the schedule waits for the one from 21 to
    // 23.
    putSchedule("6", -3, 100, 24, 2);
    // The next window would open at 21, after the end at 20, so the whole schedule counts as
    // closed.
    putSchedule("7", -3, 20, 24, 2); // closes before its next window
    // The end at 0.5 cuts the window that would have lasted until 1, and no other follows.
    putSchedule("8", -1, 0.5, 24, 2); // closes in the middle of this one
    // Without an interval the period has no effect: the schedule is open from -2 right through to
    // 3.
    putSchedule("9", -2, 3, 0, 1); // a period without an interval

    constexpr double NEVER = 1e6;
    struct Case {
        std::vector<std::string> ids;
        InvasionScheduleState state;
        double openAt, closeAt, nextOpenAt;
    };
    // No ids at all means open without any times, while an id that the tables lack gives NONE. A
    // closed schedule adds nothing to the others, whichever comes first: 3 with 4 gives the same
    // as 4 alone.
    for (const auto& [ids, state, openAt, closeAt, nextOpenAt] : std::vector<Case>{
             { {}, IN_SCHEDULE, NEVER, NEVER, NEVER },
             { { "unknown" }, NONE, NEVER, NEVER, NEVER },
             { { "1" }, IN_SCHEDULE, -2, NEVER, NEVER },
             { { "2" }, IN_SCHEDULE, -2, 3, NEVER },
             { { "9" }, IN_SCHEDULE, -2, 3, NEVER },
             { { "3" }, CLOSED, NEVER, NEVER, NEVER },
             { { "4" }, SCHEDULED, NEVER, 7, 5 },
             { { "3", "4" }, SCHEDULED, NEVER, 7, 5 },
             { { "4", "3" }, SCHEDULED, NEVER, 7, 5 },
             { { "5" }, IN_SCHEDULE, -1, 1, 23 },
             { { "5", "4", "2" }, IN_SCHEDULE, -2, 1, 5 },
             { { "6" }, SCHEDULED, NEVER, 23, 21 },
             { { "6", "4" }, SCHEDULED, NEVER, 7, 5 },
             { { "7" }, CLOSED, NEVER, NEVER, NEVER },
             { { "8" }, IN_SCHEDULE, -1, 0.5, NEVER },
         }) {
        // An empty list has no front, so it needs a name of its own. Cases that begin with the
        // same id share their trace.
        SCOPED_TRACE(ids.empty() ? "none" : ids.front());
        const InvasionUtilData data = InvasionUtil::createInvasionUtilData(ids, 0);
        // Time::NEVER is translated before the division, so that the table can hold one value for
        // it. The exact comparison works only while now() gives the same second as when the
        // schedules were put.
        const auto hours = [this](long time) {
            return time == Time::NEVER ? NEVER : static_cast<double>(time - now()) / HOUR;
        };
        EXPECT_EQ(data.state, state);
        EXPECT_EQ(hours(data.openAt), openAt);
        EXPECT_EQ(hours(data.nextCloseAt), closeAt);
        EXPECT_EQ(hours(data.nextOpenAt), nextOpenAt);
    }
}

// A section has a text for its coming window, another when no window is left, and an empty one
// while a key holds it open.
TEST_F(Invasions, SayWhenTheyOpenUnlessAKeyHasOpenedThem)
{
    putSchedule("soon", 1, 2.25);
    putSchedule("over", -2, -1);
    putSection("1", "kourin_1", "Fire", R"("schedule_ids": ["soon"], "quest_open_master_id": "1")");
    putSection("2", "kourin_1", "Fire", R"("schedule_ids": ["over"])");
    Masters::put("quest_open", R"([{ "id": "1", "daily_limit": 3, "key": 1 }])");

    const auto [soon, over] = std::pair(SectionMaster::get("1"), SectionMaster::get("2"));
    // From noon, 1 and 2.25 hours lead to 13:00 and 14:15. That is why the second text below takes
    // the next hour and a fixed 15 minutes, and why both can begin with the word for today.
    const Time::Date opening = Time::createDate(now() + HOUR);
    const std::string today = tableText("menu_quest_scheduled_date_open_today_msg");
    EXPECT_EQ(InvasionUtil::displayScheduledDateString(soon),
        tableText("menu_quest_scheduled_date_open_and_close_msg", fmt::format("{}{}:00", today, opening.hour),
            fmt::format("{}{}:15", today, opening.hour + 1)));
    EXPECT_EQ(InvasionUtil::displayScheduledDateString(over), tableText("menu_quest_scheduled_date_tbd_msg"));
    EXPECT_EQ(InvasionUtil::getNearOpenAt(over), 0);

    // The key was used 600 seconds ago. That opening replaces the schedule: the state changes
    // though the window is still an hour away, and openAt is the moment of the key.
    device.update("quest_book", fmt::format(R"({{ "b": "1", "a": "not_played", "g": 1, "h": "{}" }})", now() - 600));
    const auto opened = InvasionUtil::createInvasionUtilData(soon);
    EXPECT_EQ(opened.state, QUEST_OPENED);
    EXPECT_EQ(opened.openAt, now() - 600);
    EXPECT_EQ(InvasionUtil::displayScheduledDateString(soon), "");

    // Exactly an hour after the key the opening has run out, and the schedule decides again.
    device.update("quest_book", fmt::format(R"({{ "b": "1", "a": "not_played", "g": 1, "h": "{}" }})", now() - HOUR));
    EXPECT_EQ(InvasionUtil::createInvasionUtilData(soon).state, SCHEDULED);
}

TEST_F(Invasions, TakeKeysByTheGamesDayInEveryTimeZone)
{
    // Now is noon, so 11 hours back is 01:00 of the same day and 13 hours back is 23:00 of the day
    // before. The three openings of the limit are used up in the first case and all available
    // again in the second.
    const auto countLeft = [this](int hoursSinceTheLast) {
        Masters::put("quest_open", R"([{ "id": "1", "daily_limit": 3, "key": 1 }])");
        device.update("quest_book",
            fmt::format(R"({{ "b": "1", "a": "cleared", "g": 3, "h": "{}" }})", now() - hoursSinceTheLast * HOUR));
        return QuestOpenUtil::getOpeningsLeftToday(*QuestOpenMaster::get("1"));
    };
    EXPECT_EQ(countLeft(11), 0);
    EXPECT_EQ(countLeft(13), 3);
}

// Cleared and completed exclude each other: once the highest difficulty is achieved, the quest is
// completed and no longer counts as cleared.
TEST_F(Invasions, AreClearedAtSomeDifficultiesAndCompletedAtAll)
{
    const auto quest = QuestMaster::get("430101");
    // Taken from the tables, so the test follows the sample quest. It needs more than one
    // difficulty, or achieving the first would already complete the quest.
    const auto total = quest->getQuestDifficultyMaster()->getDifficultyList().size();
    Masters::put("invasion_section", R"([{ "id": "430101", "type": "invasion" }])");
    EXPECT_FALSE(InvasionUtil::isClearedQuest(quest));
    // An entry in the quest book is enough for cleared, even before any achievement by difficulty
    // exists.
    clear("430101");
    EXPECT_TRUE(InvasionUtil::isClearedQuest(quest));
    EXPECT_FALSE(InvasionUtil::isCompletedQuest(quest));

    const auto achieve = [&](size_t difficulty) {
        device.update("quest_difficulty_achievement",
            fmt::format(R"({{ "quest_id": "430101", "cleared_difficulty": {} }})", difficulty));
    };
    achieve(1);
    EXPECT_TRUE(InvasionUtil::isClearedQuest(quest));
    EXPECT_FALSE(InvasionUtil::isCompletedQuest(quest));
    achieve(total);
    EXPECT_FALSE(InvasionUtil::isClearedQuest(quest));
    EXPECT_TRUE(InvasionUtil::isCompletedQuest(quest));
}

TEST_F(Invasions, AreListedByTheirTimes)
{
    putSchedule("open", -1);
    putSchedule("closing", -1, 1);
    putSchedule("soon", 1);
    putSchedule("later", 2);
    putSchedule("over", -2, -1);
    putSection("1", "kourin_1", "Fire");
    putSection("2", "kourin_1", "Fire", R"("schedule_ids": ["closing"])");
    putSection("3", "kourin_1", "Fire", R"("schedule_ids": ["later"])");
    putSection("4", "kourin_1", "Fire", R"("schedule_ids": ["soon"])");
    putSection("5", "kourin_1", "Fire", R"("schedule_ids": ["over"])");
    putSection("6", "kourin_1", "Fire");
    const Sections all = sections({ "1", "2", "3", "4", "5", "6" });
    // The first flag chooses between open sections and the rest. Section 2 leads because it closes
    // in an hour; 6 and 1 have no end, and of these the higher id comes first.
    EXPECT_THAT(idsOf(InvasionUtil::sortInvasionSections(all, true, false)), ElementsAre("2", "6", "1"));
    // What isn't open is listed by its opening, 4 in one hour and 3 in two, with the finished 5 at
    // the end.
    EXPECT_THAT(idsOf(InvasionUtil::sortInvasionSections(all, false, false)), ElementsAre("4", "3", "5"));
    EXPECT_THAT(idsOf(InvasionUtil::sortInvasionSections(all, true, true)), IsEmpty()) << "all are for one rider";

    using Lists = std::vector<std::pair<std::vector<std::string>, int>>;
    const Lists open = { { { "closing" }, 3 }, { { "open" }, 1 } };
    // Lists that aren't open now are dropped, here "soon". The others are ordered by their
    // closing, the endless one last, and each keeps the number it came with.
    EXPECT_EQ(InvasionUtil::sortScheduleIdList({ { { "open" }, 1 }, { { "soon" }, 2 }, { { "closing" }, 3 } }), open);
}

TEST_F(Invasions, AreShownByKindElementAndLock)
{
    putSchedule("open", -1);
    putSchedule("soon", 1);
    putSection("1", "tensei_2", "Fire");
    putSection("2", "kourin_10", "Dark");
    putSection("3", "kourin_10", "Water");
    putSection("4", "kourin_10", "Fire", R"("schedule_ids": ["open"], "required_kioku": 5)");
    putSection("5", "kourin_1", "Fire", R"("schedule_ids": ["soon"], "quest_open_master_id": "5")");
    putSection("6", "kourin_2", "Fire", R"("schedule_ids": ["soon"])");
    putSection("7", "story", "Fire");
    Masters::put("quest_open", R"([{ "id": "5", "daily_limit": 3, "key": 1 }])");
    const Sections all = sections({ "1", "2", "3", "4", "5", "6", "7" });

    const auto shown = [&](bool isPlayable) {
        // sortSection changes the list it is given and also removes sections from it, so each call
        // works on a copy.
        Sections sorted = all;
        InvasionUtil::sortSection(sorted, isPlayable);
        return idsOf(sorted);
    };
    // Kourin comes before tensei, and Water before Dark at the same difficulty. Section 4, with
    // its required_kioku, goes to the end although its schedule is open.
    EXPECT_THAT(shown(true), ElementsAre("3", "2", "1", "4"));
    // Section 5 is here because a key can open it. Section 6 is closed too but has no key, and 7
    // is of another category, so neither list holds them.
    EXPECT_THAT(shown(false), ElementsAre("5"));
    device.update("quest_book", fmt::format(R"({{ "b": "5", "a": "not_played", "h": "{}" }})", now()));
    // Using the key moves 5 from one list to the other, and there to the front.
    EXPECT_THAT(shown(true), ElementsAre("5", "3", "2", "1", "4"));
    EXPECT_THAT(shown(false), IsEmpty());
}

TEST_F(Invasions, AreRecommendedWhileThereIsSomethingToDo)
{
    putSchedule("open", -1);
    putSection("1", "kourin_2", "Fire");
    putSection("2", "kourin_1", "Fire", R"("schedule_ids": ["open"], "is_recommendation": true)");
    putSection("3", "kourin_10", "Fire", R"("schedule_ids": ["open"], "is_recommendation": true)");
    putSection("4", "tensei_1", "Fire");
    const Sections all = sections({ "1", "2", "3", "4" });
    const auto recommend = [&](int count) { return idsOf(InvasionUtil::getRecommendationSections(all, count)); };
    EXPECT_THAT(recommend(0), IsEmpty());
    // The count is an upper limit: two sections carry the flag, so two come back.
    EXPECT_THAT(recommend(5), ElementsAre("2", "3"));
    clear("2");
    EXPECT_THAT(recommend(5), ElementsAre("3"));
    clear("3");
    // A cleared section gives way while another flagged one is still to do. Once all of them are
    // cleared they return, rather than leave the list empty.
    EXPECT_THAT(recommend(5), ElementsAre("3", "2"));
    EXPECT_THAT(idsOf(InvasionUtil::getRecommendationSectionsForEventPoint(all, 5)), ElementsAre("1", "4"));
}

TEST_F(Invasions, AreSortedAsThePlayerLikes)
{
    putSchedule("open", -1);
    putSchedule("soon", 1);
    putSchedule("later", 2);
    putSchedule("over", -2, -1);
    putSection("1", "kourin_2", "Water", R"("schedule_ids": ["soon"])");
    putSection("2", "kourin_10", "Dark", R"("schedule_ids": ["over"])");
    putSection("3", "tensei_2", "Fire", R"("schedule_ids": ["later"])");
    putSection("4", "kourin_9", "Light", R"("schedule_ids": ["soon"], "required_kioku": 5)");
    // Without quests a section has neither difficulty nor element to sort by, but it still has its
    // opening.
    Masters::put("section", R"([{ "id": "5", "quest_list": [], "schedule_ids": ["later"] }])");
    const Sections all = sections({ "1", "2", "3", "4", "5" });

    const auto sorted = [&](Sort type, bool inReverse) {
        return idsOf(InvasionSectionSort::sort(all, type, inReverse));
    };
    // Section 4 ends every order here because of its required_kioku, and 5 stands just before it
    // where its missing quest counts. Reversing turns round only the others: 10, 2, 2 becomes 2,
    // 2, 10, and the equal 1 and 3 keep their places.
    EXPECT_THAT(sorted(Sort::DIFFICULTY, false), ElementsAre("2", "1", "3", "5", "4"));
    EXPECT_THAT(sorted(Sort::DIFFICULTY, true), ElementsAre("1", "3", "2", "5", "4"));
    // Latest opening first, so 3 and 5 at two hours precede 1 at one hour. Section 2 has no
    // opening left and stays behind them in both directions.
    EXPECT_THAT(sorted(Sort::OPEN, false), ElementsAre("3", "5", "1", "2", "4"));
    EXPECT_THAT(sorted(Sort::OPEN, true), ElementsAre("1", "3", "5", "2", "4"));
    EXPECT_THAT(sorted(Sort::ELEMENT, false), ElementsAre("3", "1", "2", "5", "4"));
    EXPECT_THAT(sorted(Sort::ELEMENT, true), ElementsAre("2", "1", "3", "5", "4"));
    // A value outside the known types sorts by nothing: the given order remains, except that 4
    // still goes last.
    EXPECT_THAT(sorted(Sort(5), false), ElementsAre("1", "2", "3", "5", "4"));
}

// Types of one group widen the choice, and different groups narrow it. Kourin with Fire therefore
// leaves out 2, which has the wrong element, and 4, which has the wrong kind.
TEST_F(Invasions, AreFilteredByAnyTypeOfEachGroup)
{
    putSection("1", "kourin_1", "Fire");
    putSection("2", "kourin_9", "Water");
    putSection("3", "kourin_10", "Fire");
    putSection("4", "tensei_1", "Dark");
    const Sections all = sections({ "1", "2", "3", "4" });
    const auto filtered = [&](const InvasionSectionFilter::Types& types) {
        return idsOf(InvasionSectionFilter::filter(all, types));
    };
    EXPECT_THAT(filtered({}), ElementsAre("1", "2", "3", "4"));
    // Unknown values belong to no group and so restrict nothing, just like an empty set.
    EXPECT_THAT(filtered({ Filter(16), Filter(99) }), ElementsAre("1", "2", "3", "4"));
    EXPECT_THAT(filtered({ Filter::KOURIN, Filter::TENSEI }), ElementsAre("1", "2", "3", "4"));
    EXPECT_THAT(filtered({ Filter::KOURIN, Filter::ELEMENT_FIRE }), ElementsAre("1", "3"));
    EXPECT_THAT(filtered({ Filter::ELEMENT_WATER, Filter::ELEMENT_DARK }), ElementsAre("2", "4"));
    // The ninth difficulty also takes in the tenth: kourin_9 and kourin_10 both pass.
    EXPECT_THAT(filtered({ Filter::DIFFICULTY_9 }), ElementsAre("2", "3"));
    EXPECT_THAT(filtered({ Filter::DIFFICULTY_1, Filter::TENSEI }), ElementsAre("4"));
    EXPECT_THAT(filtered({ Filter::ELEMENT_LIGHT }), IsEmpty());
}

}
