/*
 * Holds the shipped sample tables against the classes that read them. The fixture loads the sample
 * and listens to the log, and a shared helper applies one rule to all rows of a table. The tests
 * ask whether events are open at several far-apart times, whether menus lead to them, and whether
 * their words and weights were understood. The clock is shared state: the first test moves it
 * while checking schedules, and later checks in the same round rely on where it was left.
 */
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/events/invasions/InvasionBannerMaster.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/events/points/EventPointMaster.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/events/rankings/LeagueSettingMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/gacha/ScratchItemMaster.h"
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/shops/ProductMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "tests/master/events/Events.h"
#include "tests/support/LogCapture.h"

namespace {

using namespace korvan;
using namespace support;

// The log member is built before the constructor body runs and destroyed after the destructor
// body, so it hears the loading as well as the test. A single line logged in between fails the
// test, even if its own checks pass.
struct SampleEvents : Events {
    SampleEvents() { Masters::loadSample(); }
    ~SampleEvents() override { EXPECT_THAT(log.lines(), testing::IsEmpty()); }

    LogCapture log;
};

// The caller names the table class and the rule's type is deduced. An empty table is a failure of
// its own, because the loop would otherwise pass without having checked a row. A failing row is
// reported by its place, counted from 0.
template <class Master, class Rule>
void expectOfEveryRow(Rule holds)
{
    const auto masters = Master::getAll();
    EXPECT_FALSE(masters.empty()) << typeid(Master).name();
    for (size_t place = 0; place < masters.size(); ++place)
        EXPECT_TRUE(holds(*masters[place])) << typeid(Master).name() << ", row " << place;
}

TEST_F(SampleEvents, RunWhateverTheDate)
{
    for (const long time : { 1700000000, 1798761599, 2100000000 }) {
        SCOPED_TRACE(time);
        const auto isSoonOpen = [&](const auto& event) {
            bool isOpen = false;
            // The later hour is tried first so that the clock ends on the time itself. Returning
            // early on an open schedule would leave it an hour ahead for the checks further down.
            for (const long wait : { 3600, 0 }) { // some open every other hour
                setTime(time + wait);
                isOpen |= Schedule::canPlay(event.getScheduleIds());
            }
            return isOpen;
        };
        // A section may be governed by a quest opening instead of schedules, and then it need not
        // be open at this time.
        expectOfEveryRow<SectionMaster>(
            [&](auto& section) { return section.getQuestOpenMaster() || isSoonOpen(section); });
        // This check must stay ahead of the single-schedule ones: it sets the clock for each
        // ranking, while the section check can pass without touching it.
        expectOfEveryRow<RankingMaster>(isSoonOpen);
        expectOfEveryRow<LeagueSettingMaster>([](auto& season) { return Schedule::canPlay(season.getScheduleID()); });
        expectOfEveryRow<EventPointMaster>([](auto& event) { return Schedule::canPlay(event.getScheduleID()); });
        expectOfEveryRow<RaidEventMaster>([](auto& raid) { return Schedule::canPlay(raid.getScheduleId()); });
        expectOfEveryRow<RaidStoryChapterMaster>(
            [](auto& chapter) { return Schedule::canPlay(chapter.getScheduleMasterId()); });
        EXPECT_TRUE(RaidIdeaMaster::get(""));
        EXPECT_TRUE(RingShopMaster::getOpenRingShop());
        EXPECT_TRUE(SaleIconMaster::getPriorActiveIcon(time, nullptr, UserData::getInstance()));
        // Equal sizes mean that no product of the sample is off sale or meant for another platform
        // alone.
        EXPECT_EQ(ProductMaster::getOnSale(time).size(), ProductMaster::getAll().size());
    }
}

TEST_F(SampleEvents, AreReachedFromTheirMenus)
{
    // One section with a ranking is enough here, whereas the duels and the invasion below are
    // looked up in the first section of their chapter.
    const auto special = ChapterMaster::getSpecialQuestChapter()->getSections();
    EXPECT_TRUE(std::ranges::any_of(special, [](auto& section) { return section->getRanking() != nullptr; }));

    const auto duels = ChapterMaster::getChapterBy(ScenarioMaster::get(ScenarioMaster::DEATH_PARTY_SCENARIO_ID));
    EXPECT_TRUE(duels->getSections().at(0)->getDeathPartyMaster()->getDeathPartyGradeMaster());

    const auto invasion = ChapterMaster::getInvasionQuestChapter()->getSections().at(0);
    // An unknown id can still yield an object, as rankings do, so the banner path is compared
    // instead of the pointer.
    EXPECT_NE(InvasionSectionMaster::get(invasion->getExtendSectionType()->getMasterId())->getBannerPath(), "");
    EXPECT_NE(InvasionBannerMaster::get(invasion->getInvasionBannerMasterId())->getBannerPath(), "");
}

// A misspelt word, or a weight written without its point, reads as a default and warns nobody.
TEST_F(SampleEvents, SayNothingThatTheirClassesDoNotUnderstand)
{
    // These enum values are what a reader falls back to for a word it does not know, so meeting
    // one here points to a typing error in the row.
    expectOfEveryRow<EventPointMissionMaster>([](auto& row) { return row.getMissionType() != MissionType::UNKNOWN; });
    expectOfEveryRow<RaidAttributeMaster>([](auto& row) { return row.getAttributeType() != row.OTHER_ATTRIBUTE; });
    expectOfEveryRow<RaidCampaignMaster>([](auto& row) { return row.getType() != row.NONE; });
    expectOfEveryRow<RaidRewardMaster>([](auto& row) { return row.getRewardType() != row.OTHER_REWARD; });
    expectOfEveryRow<RaidScoreMaster>(
        [](auto& row) { return row.getDebuffSkillType() != SkillComponentType::UNKNOWN; });
    // Both words of the row must be known; either one alone could hide a mistake in the other.
    expectOfEveryRow<RaidResistMaster>([](auto& row) {
        return row.getResistType() != ResistType::OTHER_RESIST
            && row.getDebuffSkillType() != SkillComponentType::UNKNOWN;
    });
    expectOfEveryRow<ScratchItemMaster>([](auto& row) { return row.getItemCount() > 0; });
    // At play time 0 the curve still stands at its first ratio, so a result of 0 betrays a ratio
    // that was left out or misread.
    expectOfEveryRow<RankingMaster>([](auto& row) { return row.getTimeBonus(0, 100) > 0; });
    expectOfEveryRow<SerialCampaignMaster>([](auto& row) { return row.getIsVisible(); });
    // A weight that reads as 0 makes the whole product 0, so one comparison covers all five.
    expectOfEveryRow<MonthlyTicketMaster>([](auto& row) {
        return row.getEnhanceExpWeight() * row.getEnhanceSkillExpWeight() * row.getEnhanceSc1Weight()
            * row.getUserExpWeight() * row.getUnitExpWeight()
            > 0;
    });
}

}
