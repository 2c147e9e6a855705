/*
 * Checks what the home screen offers a player at a given moment: banners, campaign messages, quest
 * campaigns, invasion banners and the mark for new special quests. A test writes rows into the
 * master tables, asks for the choice at the present or a later time, and compares the ids in their
 * order. The HubContents tests start from emptied tables, so nothing but their own rows can turn
 * up. The others keep the tables that come with HubScreen and overwrite single rows. Some choices
 * are cached or pruned on the way, so the order of the questions matters.
 */
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/screens/home/hub/contents/HomeAvailableData.h"
#include "game/screens/home/hub/contents/HomeContents.h"
#include "game/screens/home/hub/contents/NewMarks.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace korvan;
using namespace support;

namespace {

// Tables that hold only what a test puts in. Gachas 1 to 4 have limit types 0 to 3; 5 is like 2, but not on offer.
class HubContents : public testing::Test {
protected:
    HubContents()
    {
        // The member town is built before this body runs, so the emptying comes after whatever it
        // brought and before the rows below.
        Masters::loadEmpty();
        // The numbers are offsets from the present. Now only "open" runs, and at now + 1500 only
        // "ahead" does, which is the moment that the scan test asks about.
        town.putSchedule("open", -100, 100);
        town.putSchedule("over", -100, -50);
        town.putSchedule("ahead", 1000, 2000);
        Masters::put("gacha2", R"([{ "id": "1" }, { "id": "2", "period_after_registration": 72 },
            { "id": "3", "lottery_count": 1 }, { "id": "4", "period_after_registration": 72, "lottery_count": 1 },
            { "id": "5", "period_after_registration": 72, "schedule_ids": ["over"] }])");
        // Quest 11 is cleared, 12 merely has a row and 13 has none. The cases below rely on the
        // difference: a row is enough for the visible list, but only a cleared quest hides a
        // banner through the invisible one.
        town.device.update("quest_book", R"([{ "a": "cleared", "b": "11" }, { "b": "12" }])");
    }

    static void putBanner(const std::string& id, const std::string& fields)
    {
        // Doubled braces print as single ones: for "1" and "priority": 6 the row is [{ "id": "1",
        // "image_path": "a.png", "priority": 6 }].
        Masters::put("home_banner", fmt::format(R"([{{ "id": "{}", "image_path": "a.png", {} }}])", id, fields));
    }

    static std::string idsOf(const auto& rows)
    {
        std::string ids;
        for (const auto& row : rows)
            ids += (ids.empty() ? "" : " ") + row->getID();
        return ids;
    }

    HomeLayerArgs choose(long later = 0) { return chooseHomeContents(town.now() + later); }

    HubScreen town;
};

}

TEST_F(HubContents, ABannerIsForThosePlayersAndTimesThatItNames)
{
    // With several schedules one open window is enough, but of several gachas every one must be on
    // offer: 1 and 3 pass, 1 and 5 don't, and an unknown 99 hides the banner. In the last two
    // cases the schedule is still ahead. It is disregarded when all the gachas named have a period
    // after registration, as 2 and 4 do; gacha 3 has none, so with it the schedule counts again.
    const std::pair<const char*, bool> CASES[] = {
        { R"("schedule_ids": ["over", "open"])", true },
        { R"("schedule_ids": ["over"])", false },
        { R"("schedule_ids": ["ahead"])", false },
        { R"("visible_quest_master_id_list": ["13", "12"])", true },
        { R"("visible_quest_master_id_list": ["13"])", false },
        { R"("invisible_quest_master_id_list": ["12"])", true },
        { R"("invisible_quest_master_id_list": ["12", "11"])", false },
        { R"("visible_gacha_master_id_list": ["1", "3"])", true },
        { R"("visible_gacha_master_id_list": ["1", "5"])", false },
        { R"("visible_gacha_master_id_list": ["99"])", false },
        { R"("visible_gacha_master_id_list": ["2", "4"], "schedule_ids": ["ahead"])", true },
        { R"("visible_gacha_master_id_list": ["2", "3"], "schedule_ids": ["ahead"])", false },
    };
    for (auto [fields, isShown] : CASES) {
        // The row with id 1 is replaced as a whole. If old fields stayed, the "ahead" of the third
        // case would still hide the banner in the fourth.
        putBanner("1", fields);
        EXPECT_EQ(idsOf(choose().banners), isShown ? "1" : "") << fields;
    }
}

TEST_F(HubContents, BannersGoByPriorityAndThenByIdAsText)
{
    putBanner("10", R"("priority": 5)");
    putBanner("9", R"("priority": 5)");
    putBanner("1", R"("priority": 6)");
    // Banner 2 has the highest priority but no image_path, and it is left out of the result.
    Masters::put("home_banner", R"([{ "id": "2", "priority": 7 }])");
    // Priority 6 goes before 5. In the tie 9 precedes 10, as it does when text is sorted
    // downwards; sorting the ids downwards as numbers would give 10 first.
    EXPECT_EQ(idsOf(choose().banners), "1 9 10");
}

TEST_F(HubContents, TheTableIsScannedOnceAndKeepsWhatIsStillAhead)
{
    putBanner("1", R"("schedule_ids": ["open"])");
    putBanner("2", R"("schedule_ids": ["ahead"])");
    putBanner("3", R"("schedule_ids": ["over"])");
    // The first question scans the table as of now, dropping banner 3, which is over, and keeping
    // 2, which is yet to come.
    EXPECT_EQ(idsOf(choose().banners), "1");
    EXPECT_EQ(idsOf(choose(1500).banners), "2");

    HomeAvailableData* available = HomeAvailableData::getInstance();
    // The keys are only candidates. Banner 1 closed at now + 100 but is still among them, so the
    // choice above had to check the time again. After the cache is cleared the scan is made for
    // now + 1500, and 1 is gone.
    EXPECT_EQ(available->getBannerKeys(town.now() + 1500), (std::vector{ 1, 2 }));
    available->clearAllCache();
    EXPECT_EQ(available->getBannerKeys(town.now() + 1500), (std::vector{ 2 }));
}

TEST_F(HubContents, WelcomeMessagesComeFirstWhateverTheirScheduleAndThenTheNewest)
{
    Masters::put("home_campaign_message", R"([{ "id": "35" }, { "id": "120", "schedule_ids": ["open"] },
        { "id": "7", "visible_gacha_master_id_list": ["2", "4"], "schedule_ids": ["over"] },
        { "id": "11", "visible_gacha_master_id_list": ["2"] },
        { "id": "200", "visible_gacha_master_id_list": ["2", "1"], "schedule_ids": ["over"] },
        { "id": "201", "schedule_ids": ["ahead"] }, { "id": "202", "visible_quest_master_id_list": ["13"] }])");
    // Messages 11 and 7 name only gachas with a period after registration, so they lead, and 7 may
    // ignore that its schedule is over. Message 200 also names gacha 1, loses that privilege and
    // is dropped. Within each group the ids fall as numbers: 11 before 7 and 120 before 35, where
    // text would give the reverse.
    EXPECT_EQ(idsOf(choose().campaignMessages), "11 7 120 35");
}

TEST_F(HubContents, AQuestCampaignEndsWithTheWindowThatIsOpen)
{
    // The window opens every 4 hours for 1 hour. The present is 4 hours and 60 after the first
    // opening, so it lies 60 into the second window, which closes at opening + 5 hours. The
    // expected end is 1 later, and the schedule that is over has no say in it.
    const long opening = town.now() - 4 * Time::HOUR - 60;
    Masters::put(
        "schedule", fmt::format(R"([{{ "id": "hourly", "open_at": {}, "interval": 4, "period": 1 }}])", opening));
    Masters::put("quest_campaign", R"([{ "id": "1", "schedule_ids": ["over", "hourly"] }])");

    HomeLayerArgs contents = choose();
    EXPECT_EQ(findQuestCampaignEnd(contents), Time::NEVER);
    contents.questCampaign = QuestCampaign::get("1");
    EXPECT_EQ(findQuestCampaignEnd(contents), opening + 5 * Time::HOUR + 1);
}

TEST(HubInvasion, IsAdvertisedToWhoCanPlayIt)
{
    HubScreen town;
    town.startFestival();
    auto advertised = [] {
        auto banner = HomeAvailableData::getInvasionBannerData();
        return banner ? banner->invasionBannerMasterId : "";
    };
    EXPECT_EQ(advertised(), "");
    town.unlockEverything();
    EXPECT_EQ(advertised(), "2");

    // The count and the earlier quest are tried one at a time. Going back to 0 brings the banner
    // back, which shows that the count had hidden it and not the rewritten row.
    const auto needMemories = [](int count) {
        Masters::put("section",
            fmt::format(R"([{{ "id": "4302", "quest_list": ["430201"], "schedule_ids": ["400000"],
            "extend_section_master_id": "4302", "invasion_banner_master_id": "2", "required_kioku": {} }}])",
                count));
    };
    needMemories(1);
    EXPECT_EQ(advertised(), "");
    needMemories(0);
    EXPECT_EQ(advertised(), "2");
    town.device.update("quest_book", R"({ "b": "430101", "a": "not_played" })"); // which comes before it
    EXPECT_EQ(advertised(), "");
}

TEST(HubInvasion, ACampaignGivesBannersToTheSectionsThatItCovers)
{
    HubScreen town;
    // Campaign 1 is missing from the keys, just as it adds no banner to the list below.
    EXPECT_EQ(HomeAvailableData::getInstance()->getInvasionQuestCampaignKeys(town.now()), std::vector{ 2 });

    Masters::put("section", R"([{ "id": "4301" }])");
    std::vector<HomeAvailableData::InvasionBanner> banners;
    HomeAvailableData::storeInvasionBannerDataList(banners, QuestCampaign::get("1"), { "2001" }); // it has no text
    HomeAvailableData::storeInvasionBannerDataList(banners, QuestCampaign::get("2"), { "2001", "4301" });
    ASSERT_EQ(banners.size(), 1u);
    EXPECT_EQ(banners.front()->questCampaignMasterId, "2");
    EXPECT_EQ(HomeAvailableData::findInvasionBannerData({ "2001", "4301" }, banners), banners.front());
    // Section 2001 was in the list given with campaign 2, yet it finds nothing alone: the one
    // banner belongs to 4301.
    EXPECT_FALSE(HomeAvailableData::findInvasionBannerData({ "2001" }, banners));
}

TEST(HubSpecialQuests, AreNewUntilReadAndForgottenOncePlayed)
{
    using Marks = std::map<std::string, bool>;
    HubScreen town;
    Masters::put("section", R"([{ "id": "2001", "quest_list": ["30101"] }])");
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["2001"] }])");
    town.device.update("quest_book", R"({ "b": "30101", "a": "not_played" })");
    EXPECT_TRUE(updateSpecialQuestNew());

    // The update answers the question and also tidies the map. "gone" names no section here and is
    // dropped, while 2001 stays because its quest is still unplayed. Once that is cleared, its
    // entry goes too, and the section doesn't count as new again for want of one.
    UserSettings::replaceReadSpecialQuestMap({ { "2001", true }, { "gone", false } });
    EXPECT_FALSE(updateSpecialQuestNew());
    EXPECT_EQ(UserSettings::getReadSpecialQuestMap(), (Marks{ { "2001", true } }));

    town.clearQuests({ "30101" });
    EXPECT_FALSE(updateSpecialQuestNew());
    EXPECT_EQ(UserSettings::getReadSpecialQuestMap(), Marks{});
}
