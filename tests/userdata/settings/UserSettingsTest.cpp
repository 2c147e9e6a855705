#include "game/userdata/settings/UserSettings.h"

#include "engine/settings/Settings.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/settings/UserSetting.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"
#include "tests/support/Pump.h"

#include <gmock/gmock.h>

using namespace korvan;
using support::pump;
using testing::ElementsAre;
using testing::Pair;

namespace {

class UserSettingsTest : public testing::Test {
protected:
    static std::string stored(const std::string& key) { return store().getString(key, "<missing>"); }
    static engine::Settings& store() { return *engine::Settings::getInstance(); }

    support::Device device;
};

}

TEST_F(UserSettingsTest, AFreshInstallReadsItsDefaults)
{
    for (auto isOn : { UserSettings::isDefaultProfileSortInReverse, UserSettings::isStoryFullVoiceEnabled,
             UserSettings::isUnitVoiceEnabled, UserSettings::isMultiplayRoomPublic, UserSettings::isRentalUnitNew,
             UserSettings::getIsRaidRescueAll, UserSettings::getIsFirstInstall })
        EXPECT_TRUE(isOn());
    EXPECT_FALSE(UserSettings::isDefaultSortInReverse());
    EXPECT_FALSE(UserSettings::isUnitBoxFilter());
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10012");
    EXPECT_EQ(int(UserSettings::getUnitNovelReleaseStatus("7")), 1000);
    EXPECT_EQ(UserSettings::getPrevChoiceTab(3), 3);
}

TEST_F(UserSettingsTest, EachKindOfWriteBecomesVisibleAtItsOwnTime)
{
    const auto look = [] {
        return std::vector{ UserSettings::isSplitScreenMode(), UserSettings::isBattleLightweightMode(),
            store().contains("is_battle_lightweight_mode"), UserSettings::isTrainingModeConfig(),
            UserSettings::isFinishedSecretOpening() };
    };
    EXPECT_THAT(look(), testing::Each(false));
    UserSettings::setIsSplitScreenMode(true);
    UserSettings::setIsBattleLightweightMode(true);
    UserSettings::setIsTrainingModeConfig(true);
    UserSettings::setFinishedSecretOpening(true);
    EXPECT_THAT(look(), ElementsAre(true, true, false, false, false));
    pump();
    EXPECT_THAT(look(), testing::Each(true));

    UserSettings::setLastAccessedRaidEvent("9");
    pump();
    UserSettings::resetLastAccessedRaidEvent();
    EXPECT_EQ(UserSettings::getLastAccessedRaidEvent(), "");

    UserSettings::setLastAccessedRaidEvent("9");
    UserSettings::resetLastAccessedRaidEvent();
    pump();
    EXPECT_FALSE(store().contains("raid_idea_last_accessed")) << "the write of the same frame came after the removal";
}

TEST_F(UserSettingsTest, StoresListsAndMapsInTheirFixedForms)
{
    support::Masters::put(
        "home_campaign_novel", R"([{ "id": "s1" }, { "id": "s2" }, { "id": "L", "is_long_term": true }])");
    support::Masters::put("gacha2", R"([{ "id": "9" }, { "id": "10", "loop_gacha_master_ids": ["10", "9"] },
        { "id": "11", "schedule_ids": ["over"] }])");
    for (int number = 1; number <= 11; ++number)
        UserSettings::setReadInvasionTutorialNovel("t" + std::to_string(number));
    for (const char* id : { "s1", "L", "unknown", "s2" })
        UserSettings::setReadCampaignNovel(id);
    for (const char* id : { "a", "b", "a", "c" })
        UserSettings::readNovelId(id);
    UserSettings::unreadNovelId("a");
    UserSettings::addReadRingShopItemIds({ "2", "1" });
    UserSettings::addReadRingShopItemIds({ "1", "3" });
    UserSettings::readAllGacha();
    UserSettings::replaceReadSpecialQuestMap({ { "q2", false }, { "q1", true } });
    UserSettings::setDefaultFilterTypes({ UnitBoxFilterType(3), UnitBoxFilterType(12) });
    UserSettings::setLastSupportedAt("u", 50);
    UserSettings::setQuestDifficulty("90101", 2);
    UserSettings::setSerialCode("spring", "ABC");
    UserSettings::saveProhibitedQuestIdList({ "5", "6" });
    EXPECT_FALSE(UserSettings::isReadInvasionTutorialNovel("t11"));
    pump();
    pump();

    const std::pair<const char*, const char*> expected[] = {
        { "read_invasion_tutorial_novel", "t2,t3,t4,t5,t6,t7,t8,t9,t10,t11" },
        { "read_campaign_novel", "s1,s2,L" },
        { "already_read_novel_ids", "c,b" },
        { "read_ring_shop_item_ids", "2,1,3" },
        { "read_gacha_ids", "10,9" },
        { "read_special_quest_map", "q1:1,q2:0" },
        { "default_filter_types", "3,12" },
        { "last_supported_at", "-1:2147483647,u:50" },
        { "quest_difficulty_90101", "2" },
        { "serial_code:spring", "ABC" },
        { "prohibited_quest_id_list", "5,6" },
    };
    for (const auto& [key, text] : expected)
        EXPECT_EQ(stored(key), text) << key;
    EXPECT_TRUE(UserSettings::isReadInvasionTutorialNovel("t11"));
    EXPECT_FALSE(UserSettings::isReadInvasionTutorialNovel("t1"));
}

TEST_F(UserSettingsTest, ReadsOddStoredValuesSafely)
{
    store().setString("read_special_quest_map", "q1:1,q2:2,broken,");
    store().setString("default_filter_types", "4,,7");
    store().setString("rescue_raid_id_list", "r1,r2,");
    store().setInt("default_artifact_sort_type", 9);
    EXPECT_THAT(UserSettings::getReadSpecialQuestMap(), ElementsAre(Pair("q1", true), Pair("q2", false)));
    EXPECT_THAT(UserSettings::getDefaultFilterTypes(),
        ElementsAre(UnitBoxFilterType(4), UnitBoxFilterType(0), UnitBoxFilterType(7)));
    EXPECT_THAT(UserSettings::getRescueRaidIdList(), ElementsAre("r1", "r2"));
    EXPECT_EQ(int(UserSettings::getDefaultArtifactSortType()), 4);
}

TEST_F(UserSettingsTest, TheLastSupporterStaysRemoved)
{
    store().setString("last_supported_at", "u:50");
    UserSettings::removeLastSupportedAt({ "u" });
    pump();
    EXPECT_EQ(UserSettings::getLastSupportedAt("u"), 0);
}

TEST_F(UserSettingsTest, NeverLeavesThePartnerTokenInTheClear)
{
    store().setString("davozi_token", "old secret");
    EXPECT_EQ(UserSettings::getDavoziToken(), "old secret");
    EXPECT_FALSE(store().contains("davozi_token"));
    EXPECT_EQ(UserSettings::getDavoziToken(), "old secret");

    UserSettings::setDavoziToken("new secret");
    pump();
    EXPECT_EQ(UserSettings::getDavoziToken(), "new secret");
    EXPECT_THAT(stored("davozi_token_encrypted"), testing::Not(testing::HasSubstr("secret")));
    UserSettings::removeDavoziToken();
    EXPECT_EQ(UserSettings::getDavoziToken(), "");
}

TEST_F(UserSettingsTest, NoticesANewVersionOfTheApplication)
{
    HttpHeaderUtil::setUp();
    EXPECT_TRUE(UserSettings::getIsAppUpdated());
    UserSettings::updateLastAppVersion();
    EXPECT_FALSE(UserSettings::getIsAppUpdated());
    EXPECT_FALSE(UserSettings::getIsFirstInstall());
}

TEST_F(UserSettingsTest, AnAccountSettingChangesItsRowOnlyWhenSaved)
{
    UserSetting setting;
    setting.setSettingId("5");
    setting.setStatus(10);
    EXPECT_FALSE(UserSetting::get("5"));
    ASSERT_TRUE(setting.save());
    setting.setStatus(11);
    EXPECT_EQ(UserSetting::get("5")->getStatus(), 10);
}
