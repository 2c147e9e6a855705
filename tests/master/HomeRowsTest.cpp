/*
 * Builds master rows from JSON text and checks what the home screen's classes make of them, from
 * menu links and login rewards to banners and campaigns. A row is either created directly with
 * rowOf() or put into a table with Masters::put, where the tested code looks it up by id. The
 * fixture prepares what such rows refer to: schedules, a unit, the server time and the display
 * texts. Many tests run a list of inputs and expected texts through one loop.
 */
#include "game/base/StringResource.h"
#include "game/master/bonuses/DailySignBonusMaster.h"
#include "game/master/bonuses/LoginBonusCampaign2Master.h"
#include "game/master/bonuses/LoginBonusCycle2Master.h"
#include "game/master/campaigns/ScenarioCampaignMaster.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/campaigns/WalkthroughInformationMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/master/home/OtherMenuMaster.h"
#include "game/master/orders/HomeOrderGroupMaster.h"
#include "game/master/player/UserInfoMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using support::Masters;
using support::parseJson;
using testing::ElementsAre;
using testing::EndsWith;

// The parsed JSON is freed at the end of the statement, so create() must have taken what it needs
// from it by then. Master has to be named by the caller, as it cannot be deduced from the text.
template <class Master>
std::shared_ptr<Master> rowOf(std::string_view text)
{
    return Master::create(parseJson(text).get());
}

// An empty pointer is listed as "null", so gaps show up at their place in the expected list.
template <class Master>
std::vector<std::string> idsOf(const std::vector<std::shared_ptr<Master>>& masters)
{
    std::vector<std::string> ids;
    for (const auto& master : masters)
        ids.push_back(master ? master->getID() : "null");
    return ids;
}

struct HomeRows : testing::Test {
    HomeRows()
    {
        // At the server time of 1000 set below, "open" has begun and has no end, while "over"
        // ended at 2.
        Masters::put("schedule", R"([{ "id": "open", "open_at": 1 }, { "id": "over", "open_at": 1, "close_at": 2 }])");
        Masters::put("unit", R"([{ "id": "578", "name": "Owl" }])");
        Time::getInstance()->setServerTime("1000");
        Time::getInstance()->notifyUpdate();
        // The sc1 text lacks its closing brace on purpose: such a pattern has to come out
        // unchanged instead of causing an error. Some patterns name {1} before {0}, which shows
        // that values are placed by number and not by sequence.
        StringResource::getInstance()->init(parseJson(R"({
            "loginbonus_label": { "text": "x{0}" }, "loginbonus_reward_hc": { "text": "{0} gems" },
            "loginbonus_reward_sc1": { "text": "{0 drops" }, "loginbonus_reward_unit": { "text": "{0}" },
            "loginbonus_reward_unit_multi": { "text": "{1} of {0}" }, "loginbonus_reward_raid_item": { "text": "{1} {0}" },
            "loginbonus_reward_gacha_ticket": { "text": "{0}, {1}" },
            "dialog_daily_sign_item_description6": { "text": "A gold draw" } })")
                .get());
    }

    support::Device device;
};

TEST_F(HomeRows, OtherMenuSplitsItsLinks)
{
    // The expected text gives the kinds, then scheme, host and path. A question mark ends the host
    // just as a slash does, so "info?tab=2/3" splits before the "?". A web_url alone makes a web
    // link without parts, and "a?b" is no scheme because of its question mark.
    const std::pair<const char*, const char*> cases[] = {
        { R"({ "url": "korvan-native://option" })", "native korvan-native|option|" },
        { R"({ "url": "korvan-native://info?tab=2/3" })", "native korvan-native|info|?tab=2/3" },
        { R"({ "url": "https://support/help/faq?lang=zh" })", "web https|support|/help/faq?lang=zh" },
        { R"({ "url": "otherapp://open/detail?id=3" })", "app otherapp|open|/detail?id=3" },
        { R"({ "web_url": "https://a" })", "web ||" },
        { R"({ "url": "no separator" })", " ||" },
        { R"({ "url": "a?b://c" })", " ||" },
        { "{}", " ||" },
    };
    for (auto [row, expected] : cases) {
        const auto entry = rowOf<OtherMenuMaster>(row);
        // The kinds are joined without a gap, so a link taken for two kinds at once would fail the
        // comparison.
        EXPECT_EQ(fmt::format("{}{}{} {}|{}|{}", entry->isKorvanNativeScheme() ? "native" : "",
                      entry->isHttpScheme() ? "web" : "", entry->isAppScheme() ? "app" : "", entry->getScheme(),
                      entry->getHost(), entry->getPath()),
            expected);
    }
}

TEST_F(HomeRows, OtherMenuShowsWhatFitsThisDeviceNow)
{
    // Has to come before the list, which asks for the version name while it is being built.
    HttpHeaderUtil::setUp();
    // The simulated device counts as "google". ignore_version hides the entry when it equals the
    // running version's name, and another name has no effect. For schedules, one that is open is
    // enough, and an id without a row does not count.
    const std::pair<std::string, bool> cases[] = {
        { "{}", true },
        { R"({ "platform": "google" })", true },
        { R"({ "platform": "ios" })", false },
        { R"({ "platform": "kddi" })", false },
        { R"({ "platform": "qihoo" })", false },
        { R"({ "ignore_version": "0.0.0-other" })", true },
        { fmt::format(R"({{ "ignore_version": "{}" }})", HttpHeaderUtil::getVersionName()), false },
        { R"({ "schedules": ["over", "no such"] })", false },
        { R"({ "schedules": ["over", "open"] })", true },
    };
    for (const auto& [row, isVisible] : cases)
        EXPECT_EQ(rowOf<OtherMenuMaster>(row)->isVisible(), isVisible) << row;
    EXPECT_TRUE(
        rowOf<OtherMenuMaster>(R"({ "children": [{ "url": "korvan-native://top" }] })")->getChildren().at(0)->isTop());
}

TEST_F(HomeRows, AnUnknownLessonIsNoRidingLesson)
{
    // An unknown id still gives an object that can be asked, with neutral answers, so the result
    // is used here without a null check.
    EXPECT_EQ(TutorialContentMaster::get("no such")->getType(), TutorialType::NONE);
    EXPECT_FALSE(TutorialContentMaster::get("no such")->isBikeType());
    EXPECT_FALSE(rowOf<TutorialContentMaster>(R"({ "type": "special_quest" })")->isBikeType());

    const auto lesson = rowOf<TutorialContentMaster>(R"({ "type": "bike_trap_dark", "tutorial_parts": ["s1"] })");
    // Pushed parts go before those from the row itself: p1 and p2, then s1.
    lesson->pushStageParts({ "p1", "p2" });
    EXPECT_TRUE(lesson->isBikeType());
    EXPECT_THAT(lesson->getStagePartsIds(), ElementsAre("p1", "p2", "s1"));
}

TEST_F(HomeRows, APromptWithAnUnknownTriggerShowsNothing)
{
    const auto known = rowOf<TutorialEventMaster>(R"({ "trigger": "swipe", "message": "Down!", "x": 3, "y": 4 })");
    EXPECT_EQ(known->getTrigger(), TutorialEventMaster::SWIPE);
    EXPECT_EQ(known->getMessage(), "Down!");
    EXPECT_EQ(known->getSpritePosition().y, 4);

    // The same message as above is dropped when the trigger is unknown, so a prompt the game
    // cannot react to stays blank.
    const auto unknown = rowOf<TutorialEventMaster>(R"({ "trigger": "shake", "message": "Down!" })");
    EXPECT_EQ(unknown->getTrigger(), TutorialEventMaster::UNKNOWN);
    EXPECT_EQ(unknown->getMessage(), "");
}

TEST_F(HomeRows, LevelsAreFoundByTheirPlainNumber)
{
    // Level 1 is the one usable entry. The key "02" does not stand for level 2, "3" holds a list
    // where an object is needed, and 0 is absent. Those levels give null.
    const JsonPtr row = parseJson(R"({ "id": "1", "base_unit_box_size": 1, "max_level": 2, "max_deck_box_size": 3,
        "max_unit_box_size": 4, "max_friend_box_size": 5, "max_supporter_size": 6,
        "level_table": { "1": { "max_stamina": 20 }, "02": {}, "3": [] } })");
    const auto limits = UserInfoMaster::create(row.get());
    EXPECT_EQ(limits->getByLevel(1)->getMaxStamina(), 20);
    for (int level : { 0, 2, 3 })
        EXPECT_FALSE(limits->getByLevel(level)) << level;
    // Writing the row out again must return it whole, including the level entries that cannot be
    // used. The parsed row is kept in a variable for this comparison.
    EXPECT_TRUE(json_equal(limits->toJson().get(), row.get()));
    EXPECT_FALSE(UserInfoMaster::get("no such")->getByLevel(1));
}

TEST_F(HomeRows, OnlySpecialTicketsShowTheirOwnPictures)
{
    // Types are compared with their case, so "Gold" is not "gold" and falls back to the rainbow
    // picture. The row's own picture is used for "special".
    const std::pair<const char*, const char*> cases[] = {
        { "bronze", "38_copper_ticket.png" },
        { "gold", "38_gold_ticket.png" },
        { "Gold", "38_rainbow_ticket.png" },
        { "special", "own.png" },
    };
    for (auto [type, picture] : cases) {
        const auto ticket =
            GachaTicketMaster::create(json::object({ { "type", type }, { "small_image_path", "own.png" } }).get());
        EXPECT_THAT(ticket->getSmallImagePath(), EndsWith(picture));
        // The two overloads differ: the const one returns the path as the row gives it, the other
        // the picture chosen by type. as_const is needed to reach the first from a non-const
        // object.
        EXPECT_EQ(std::as_const(*ticket).getSmallImagePath(), "own.png");
    }
}

TEST_F(HomeRows, LoginRewardsSayWhatTheyGive)
{
    // Tickets and raid items take their names from these tables, and the raid item its picture
    // too; the rewards below carry just their ids.
    Masters::put("gacha_ticket", R"([{ "id": "1", "type": "silver", "name": "Silver" }])");
    Masters::put("raid_item_master", R"([{ "id": "1", "name": "Tonics", "image_path": "tonic.png" }])");
    // The columns are the reward, its text, its label and the end of its picture path. Two units
    // still read "Owl", and the pattern with a number starts at three. An unknown unit loses its
    // text but keeps its label, whereas an unknown type loses both and gets a trunk as picture.
    const std::array<const char*, 4> cases[] = {
        { R"({ "type": "hc", "amount": 500 })", "500 gems", "x500", "112_brenholt.png" },
        { R"({ "type": "sc1", "amount": 5 })", "{0 drops", "x5", "112_sizuku.png" },
        { R"({ "type": "unit", "unit_master_id": "578", "count": 2 })", "Owl", "x2", "0578.png" },
        { R"({ "type": "unit", "unit_master_id": "578", "count": 3 })", "3 of Owl", "x3", "0578.png" },
        { R"({ "type": "unit", "unit_master_id": "9", "count": 1 })", "", "x1", "" },
        { R"({ "type": "gacha_ticket", "gacha_ticket_master_id": "1", "count": 4 })", "Silver, 4", "x4",
            "112_silver_ticket.png" },
        { R"({ "type": "raid_item", "raid_item_master_id": "1", "quantity": 6 })", "6 Tonics", "x6", "tonic.png" },
        { R"({ "type": "cake", "amount": 1 })", "", "", "trunk_copper.png" },
    };
    for (auto [given, text, label, picture] : cases) {
        const auto reward = LoginBonusReward2Master::create(json::object({ { "reward", parseJson(given) } }).get());
        EXPECT_EQ(reward->getText(), text);
        EXPECT_EQ(reward->getLabel(), label);
        // EndsWith accepts any path where the expected end is empty, so the row of the unknown
        // unit checks just text and label.
        EXPECT_THAT(reward->getImagePath(), EndsWith(picture));
    }
}

TEST_F(HomeRows, ALoginCycleRepeats)
{
    Masters::put("login_bonus_reward2", R"([{ "id": "a" }, { "id": "b" }, { "id": "c" }])");
    Masters::put("login_bonus_cycle2", R"([{ "id": "1", "reward_ids": ["a", "b", "c"] }])");
    const auto campaign = rowOf<LoginBonusCampaign2Master>(R"({ "cycle_id": "1" })");
    // Seven days from day -2 run to day 4. Days before 0 give null but keep their places; from 0
    // on the three rewards repeat, so day 3 is "a" again.
    EXPECT_THAT(idsOf(campaign->getRewardList(-2, 7)), ElementsAre("null", "null", "a", "b", "c", "a", "b"));
    EXPECT_TRUE(campaign->getRewardList(5, -1).empty());
    // Asked directly, the cycle treats a negative day as the first one, unlike the campaign's
    // list, which leaves a gap.
    EXPECT_EQ(LoginBonusCycle2Master::get("1")->getRewardByDayCount(-1)->getID(), "a");
    // A cycle that is not found has no rewards to count through, so the answer is null and no
    // remainder by zero is taken.
    EXPECT_FALSE(LoginBonusCycle2Master::get("no such")->getRewardByDayCount(0));
}

TEST_F(HomeRows, SignInCellsLookAsTheirTypeSays)
{
    // The expected text is name, detail and icon path. Unit ids are padded to four digits in the
    // path, so 578 becomes 0578 while 12345 stays as it is, and an unknown unit still gets a face
    // path. For type 6, level 3 is a ticket with its own text, but level 5 is outside the known
    // ones and loses detail and icon.
    const std::pair<const char*, const char*> cases[] = {
        { R"({ "type": 1, "id": 578 })", "Owl|念灵|unit/image/frame/face0578.png" },
        { R"({ "type": 1, "id": 12345 })", "未知念灵|念灵|unit/image/frame/face12345.png" },
        { R"({ "type": 6, "lv": 3 })",
            "金召唤券|A gold draw|ui/dailysign/daily_sign_item/daily_sign_gacha_ticket_g.png" },
        { R"({ "type": 6, "lv": 5 })", "未知奖励||" },
        { R"({ "type": 8, "lv": 2 })", "扫荡券|扫荡券|" },
        { R"({ "type": 9 })", "未知奖励|未知奖励|" },
    };
    for (auto [entry, expected] : cases) {
        const auto cell = DailySignBonusMaster::create(parseJson(entry).get(), true, 12, 1);
        EXPECT_EQ(cell->getdisplayName() + "|" + cell->getdetail() + "|" + cell->geticonPath(), expected);
    }
    // Creating a cell without an entry must work, and its day and sign status then add up to 0.
    const auto ofTheMonth = DailySignBonusMaster::create(nullptr, false, 12, 1);
    EXPECT_EQ(ofTheMonth->getday() + ofTheMonth->getsignStatus(), 0);
}

TEST_F(HomeRows, BannersSortByPriorityThenFallingIdText)
{
    Masters::put("home_banner",
        R"([{ "id": "7", "priority": 5 }, { "id": "12", "priority": 9 }, { "id": "3", "priority": 9 }])");
    auto banners = HomeBannerMaster::getAll();
    // The null goes in at the front so that the sort has to move it. The comparison must accept
    // null on either side and place it last.
    banners.insert(banners.begin(), nullptr);
    // Priority 9 comes before 5. Between equal priorities the ids are compared as text, falling,
    // so "3" precedes "12" although 12 is the larger number.
    std::ranges::sort(banners, [](auto& first, auto& second) { return HomeBannerMaster::compare(first, second); });
    EXPECT_THAT(idsOf(banners), ElementsAre("3", "12", "7", "null"));
}

TEST_F(HomeRows, TheGachaBalloonSpeaksOfTheLastGacha)
{
    const long now = Time::now();
    // The player registers at this very moment, so the full 72 hours of a period are still left.
    device.signIn(fmt::format(R"({{ "created_at": "{}" }})", now));
    Masters::put("gacha2", R"([{ "id": "1", "period_after_registration": 72 },
        { "id": "2", "lottery_count": 2, "schedule_ids": ["over"] },
        { "id": "3", "lottery_count": 7, "period_after_registration": 72 }])");

    // The text is taken from the last gacha of the list, while showing the message needs all of
    // them to be on offer. So "2", "3" reads "7" from gacha 3 but stays hidden because 2 is over.
    // Gacha 3 has a draw limit, and its period then gives no text. An empty list has nothing
    // against it and is shown.
    const struct {
        std::vector<std::string> gachas;
        const char* balloon;
        const char* text;
        bool isShown;
    } cases[] = {
        { {}, "count", "", true },
        { { "2", "3" }, "count", "7", false },
        { { "3" }, "period", "", true },
        { { "3", "1" }, "period", "72:00:00", true },
        { { "1" }, "count", "", true },
        { { "no such" }, "count", "", false },
    };
    for (const auto& tried : cases) {
        const JsonPtr row = json::object(
            { { "visible_gacha_master_id_list", tried.gachas }, { "gacha_balloon_string_type", tried.balloon } });
        const auto message = HomeCampaignMessageMaster::create(row.get());
        EXPECT_EQ(message->getGachaHomePop().balloonText, tried.text);
        // The expected text is a plain character pointer, so one side is made a std::string;
        // otherwise addresses would be compared. The flag is set just where a number of draws is
        // shown.
        EXPECT_EQ(message->getGachaHomePop().isRestCount, tried.text == std::string("7"));
        EXPECT_EQ(message->shouldShowByGacha(), tried.isShown);
    }
}

TEST_F(HomeRows, AnOrderGroupOfANewerCategoryIsUnknown)
{
    // Category 3 is outside the values the code knows. The row must still load and answer UNKNOWN
    // instead of passing on a value that no case handles.
    Masters::put("home_order_group", R"([{ "id": "1", "category": 2 }, { "id": "2", "category": 3 }])");
    EXPECT_EQ(HomeOrderGroupMaster::get("1")->getCategory(), HomeOrderGroupCategory::LIMITED);
    EXPECT_EQ(HomeOrderGroupMaster::get("2")->getCategory(), HomeOrderGroupCategory::UNKNOWN);
}

TEST_F(HomeRows, HelpComesFromTheFirstUsableRow)
{
    // For "q", row 1 is skipped because its schedule is over, and row 2 because a news link needs
    // a news_id and it has just a path. Row 3 is usable. "r" stands in row 1 alone and finds no
    // help.
    Masters::put("walkthrough_information", R"([
        { "id": "1", "quest_id_list": ["q", "r"], "link": "news", "news_id": "9", "schedule_ids": ["over"] },
        { "id": "2", "quest_id_list": ["q"], "link": "news", "path": "unused" },
        { "id": "3", "quest_id_list": ["q"], "link": "assets-web", "path": "help.html", "news_id": "unused" }])");
    std::string path, link, news;
    EXPECT_FALSE(WalkthroughInformationMaster::hasWalkthroughInfoByQuestMasterId("r", &path, &link, &news));
    EXPECT_TRUE(WalkthroughInformationMaster::hasWalkthroughInfoByQuestMasterId("q", &path, &link, &news));
    // The news text stays empty although row 3 has a news_id, as an assets-web link uses its path
    // and nothing else.
    EXPECT_EQ(path + "|" + link + "|" + news, "help.html|assets-web|");
}

TEST_F(HomeRows, CampaignsCountOnlyWhileTheyRun)
{
    // Here an empty schedule list means that no campaign is running, so the base rate of 5
    // applies. The campaign rate of 20 replaces it while a schedule is open.
    for (auto [schedules, rate] : { std::pair("[]", 5), std::pair(R"(["over"])", 5), std::pair(R"(["open"])", 20) }) {
        const auto row =
            fmt::format(R"({{ "drop_rate": 5, "campaign_drop_rate": 20, "campaign_schedule_ids": {} }})", schedules);
        EXPECT_EQ(rowOf<SpecialRewardUnitMaster>(row)->getAvailableDropRate(), rate) << schedules;
    }

    Masters::put("scenario", R"([{ "id": "1" }])");
    // For these rows a missing list sets no limit, so "all" applies to any scenario at any time.
    // "twice" names scenario 1 two times and is returned once per mention.
    Masters::put("scenario_campaign", R"([{ "id": "all" }, { "id": "ended", "schedule_ids": ["over"] },
        { "id": "other", "scenario_ids": ["2"] }, { "id": "twice", "scenario_ids": ["1", "1"], "schedule_ids": ["open"] }])");
    EXPECT_THAT(idsOf(ScenarioCampaignMaster::getEnableCampaigns(ScenarioMaster::get("1"))),
        ElementsAre("all", "twice", "twice"));
}

}
