/*
 * Feeds master tables and server rows to a simulated device and checks what the UserData singleton
 * answers from them. Rows arrive through signIn() and update() and are read back by typed getters,
 * so a test covers parsing, defaults and derived state together. GoogleTest builds a new Player,
 * and with it a new device, for each test, while UserData is reached through its one shared
 * instance. Where a test needs master data, it puts that in place before the rows that refer to
 * it.
 */
#include "engine/settings/Settings.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/ClearTimeRanking.h"
#include "game/userdata/friends/Davozi.h"
#include "game/userdata/gacha/DrewLotteryCount.h"
#include "game/userdata/rows/RowFields.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace korvan;
using support::Masters;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {
struct Player : testing::Test {
    void setQuest(const char* id, const char* status)
    {
        // Doubled braces come out as single ones, so setQuest("7", "cleared") sends
        // {"b":"7","a":"cleared"}. The arguments are not escaped, so they must not contain quotes.
        device.update("quest_book", fmt::format(R"({{"b":"{}","a":"{}"}})", id, status));
    }

    support::Device device;
    // Members are initialised in order of declaration, so the device stands before the instance is
    // fetched.
    UserData& user = *UserData::getInstance();
};

// Keeps the order of the rows, so a caller can check sorting by comparing one field.
std::vector<std::string> textsOf(const std::vector<JsonPtr>& rows, const char* key)
{
    std::vector<std::string> texts;
    for (const JsonPtr& row : rows)
        texts.push_back(RowFields(row).text(key));
    return texts;
}
}

TEST_F(Player, ANewDeviceAnswersWithNeutralDefaults)
{
    Masters::loadEmpty();
    EXPECT_EQ(user.getID(), "");
    EXPECT_EQ(user.getLevel(), -1);
    EXPECT_EQ(user.getHC(), -1);
    EXPECT_EQ(user.getLastAccessedAt(), -1);
    EXPECT_EQ(user.getUserInfoRegistrationCreatedAt(), 0);
    EXPECT_EQ(user.getCurrentDeckIndex(), 0);
    EXPECT_EQ(user.getUserInfoMaster(), nullptr);
    EXPECT_EQ(user.getUserInfoLevelMaster(), nullptr);
    // One sum covers three getters, which works as long as none of them answers with a negative
    // default such as the -1 above.
    EXPECT_EQ(user.getMaxFriendBoxSize() + user.getLimitFriendBoxSize() + user.getMaxSupporterSize(), 0);
    EXPECT_EQ(user.getDrewLotteryCount(), nullptr);
    EXPECT_FALSE(user.getDavozi()->canConnectDavozi);
    // Without tutorial masters there is no current step, so the tutorial counts as ended and the
    // gacha is open. An ended tutorial alone doesn't open it: the row with progress -1 in the
    // tutorial test below is ended with the gacha shut.
    EXPECT_EQ(user.getCurrentTutorialType(), TutorialType::NONE);
    EXPECT_TRUE(user.isTutorialEnd());
    EXPECT_TRUE(user.isGachaUnlocked());
}

TEST_F(Player, FieldsOfTheWrongKindOrOutOfRangeReadSafely)
{
    struct Case {
        const char* value;
        // getLevel() takes a JSON number of either kind, cuts off the fraction and clamps to the
        // range of int: 12.9 gives 12 and 1e300 gives INT_MAX. Text and null give -1.
        long asNumber;
        // getTutorialProgress() takes JSON integers only, so 12.9 and 1e300 give -1, while the
        // lowest 64-bit integer is clamped to INT_MIN.
        int asInteger;
        // getStaminaUpdatedAt() reads text only, so bare numbers give 0. Leading digits count
        // ("12ab" is 12), 2200000000 comes through although it exceeds INT_MAX, and text too long
        // for a long stops at LONG_MAX / 2, which leaves room to add two such times.
        long asTime;
    };
    constexpr Case CASES[] = {
        { "12", 12, 12, 0 },
        { "12.9", 12, -1, 0 },
        { R"("12ab")", -1, -1, 12 },
        { "null", -1, -1, 0 },
        { "1e300", INT_MAX, -1, 0 },
        { "-9223372036854775808", INT_MIN, INT_MIN, 0 },
        { R"("2200000000")", -1, -1, 2'200'000'000 },
        { R"("99999999999999999999999")", -1, -1, LONG_MAX / 2 },
    };
    for (const Case& each : CASES) {
        // The value goes in as raw JSON, three times. The cases that stand for text therefore
        // bring their own quotes.
        device.signIn(fmt::format(R"({{"level":{0},"tutorial_progress":{0},"stamina_updated_at":{0}}})", each.value));
        EXPECT_EQ(user.getLevel(), each.asNumber) << each.value;
        EXPECT_EQ(user.getTutorialProgress(), each.asInteger) << each.value;
        EXPECT_EQ(user.getStaminaUpdatedAt(), each.asTime) << each.value;
    }
}

TEST_F(Player, SettersChangeOneKeyOfACopyAndSurviveARestart)
{
    // Before a sign-in the channel's user name serves as the temporary user id; the sign-in then
    // puts the player's id in its place.
    user.setChannelUserName("channel");
    EXPECT_EQ(UserSettings::getTemporaryUserId(), "channel");
    device.signIn(R"({"name":"Ada","invited":true})");
    EXPECT_EQ(UserSettings::getTemporaryUserId(), support::Device::PLAYER_ID);

    // Keeps a pointer to the row as it is before the setters run. They must store a changed copy:
    // if they edited this row in place, it would show "deck3" below instead of "deck1".
    JsonPtr heldByAScreen = user.findByIdentifier("user_info", "user_info");
    user.setStaminaUpdatedAt(12345);
    user.setCurrentDeckId("deck3");
    user.setHC(7);
    user.setRaidCost(4, 99);
    EXPECT_EQ(RowFields(heldByAScreen).text("current_deck_id"), "deck1");

    // Stands for the restart: init() runs again, and what the setters wrote has to be there
    // afterwards.
    user.init();
    EXPECT_EQ(user.getName(), "Ada");
    EXPECT_EQ(user.getChannelUserName(), "channel");
    EXPECT_EQ(user.getStaminaUpdatedAt(), 12345);
    // The index is the number in the deck's id less one, so "deck3" gives 2.
    EXPECT_EQ(user.getCurrentDeckIndex(), 2);
    EXPECT_EQ(user.getHC(), 7);
    // The cost is stored as a number but its time as text, the form in which the time getters
    // expect it.
    EXPECT_EQ(json::dump(user.findOwnRow(UserData::TYPE_RAID_COST)), R"({"cost":4,"cost_updated_at":"99"})");

    // This sign-in row has no "invited", and nothing is merged from the row before it, so the flag
    // is gone.
    device.signIn();
    EXPECT_FALSE(user.isInvited()) << "the server's row replaces the old one whole";
}

TEST_F(Player, RenewedTermsCountAsAgreedForWhoeverHasPlayedUnderThem)
{
    // With no user row yet, the answer is 1.
    EXPECT_EQ(user.isRenewAgreed(500), 1);
    device.signIn(R"({"created_at":"100","last_accessed_at":"300"})");
    // The account was made at 100 and last used at 300. A renewal at 0 gives 0. One before the
    // account (50) or strictly between the two times (200) gives 1. One that equals either time,
    // or comes after the last access (400), gives 2, until the setting below turns that 2 into 1.
    for (auto [renewedAt, state] : { std::pair(0, 0), { 50, 1 }, { 100, 2 }, { 200, 1 }, { 300, 2 }, { 400, 2 } })
        EXPECT_EQ(user.isRenewAgreed(renewedAt), state) << renewedAt;
    engine::Settings::getInstance()->setBool("renew_agreed", true);
    EXPECT_EQ(user.isRenewAgreed(400), 1);
}

TEST_F(Player, FriendSlotsFollowTheLevelAndWhatWasAdded)
{
    // The signed-in player stands at level 1 and so starts with 30 slots. The setting row adds its
    // 10, which makes 40. The limit is the 50 listed for level 9, the max_level, without the added
    // 10 and without regard to the 70.
    Masters::put("user_info_master", R"([{ "id": "1", "max_level": 9, "max_friend_box_size": 70, "level_table": {
        "1": { "max_number_of_friends": 30 }, "9": { "max_number_of_friends": 50 } } }])");
    device.signIn();
    EXPECT_EQ(user.getMaxFriendBoxSize(), 30);
    device.update("user_setting", R"({"setting_id":"5","status":10})");
    EXPECT_EQ(user.getMaxFriendBoxSize(), 40);
    EXPECT_EQ(user.getLimitFriendBoxSize(), 50);
}

TEST_F(Player, TheTutorialOpensAFeatureAtItsStepOnceItsQuestIsCleared)
{
    Masters::put(
        "tutorial_content", R"([{"id":"b","type":"bike"},{"id":"d","type":"deck"},{"id":"g","type":"gacha"}])");
    // Progress is an index into these contents. The last one has no master but still counts as a
    // step, so the tutorial ends at 4 and not at 3.
    Masters::put("tutorial_sequence", R"([{ "id": "s", "contents": [{ "content_id": "b" }, { "content_id": "d" },
        { "content_id": "g", "unlock_quest": "7" }, { "content_id": "unknown" }] }])");
    device.signIn(R"({"tutorial_sequence_id":"s"})");

    struct Step {
        int progress;
        const char* quest;
        TutorialType current;
        bool deck, gacha, friends, ended;
    };
    // A feature opens when progress reaches its content, and the gacha also needs quest 7: at 2 it
    // stays shut until the quest is cleared, and at 3 it is shut again because the quest is back
    // to "played". At 4, past the end, everything opens whatever the quest says. At -1 the
    // tutorial is ended too, but nothing is open. Friends have no content here, so only the end
    // opens them.
    constexpr Step STEPS[] = {
        { 0, "played", TutorialType::BIKE, false, false, false, false },
        { 1, "played", TutorialType::DECK, true, false, false, false },
        { 2, "played", TutorialType::NONE, true, false, false, false },
        { 2, "cleared", TutorialType::GACHA, true, true, false, false },
        { 3, "played", TutorialType::NONE, true, false, false, false },
        { 4, "played", TutorialType::NONE, true, true, true, true },
        { -1, "played", TutorialType::NONE, false, false, false, true },
    };
    for (const Step& step : STEPS) {
        SCOPED_TRACE(fmt::format("progress {}, quest {}", step.progress, step.quest));
        user.setTutorialProgress(step.progress);
        // The quest's row outlives a round, so its status is set each time; otherwise the
        // "cleared" of one step would leak into the next.
        setQuest("7", step.quest);
        EXPECT_EQ(user.getCurrentTutorialType(), step.current);
        EXPECT_EQ(user.isDeckUnlocked(), step.deck);
        EXPECT_EQ(user.isGachaUnlocked(), step.gacha);
        EXPECT_EQ(user.isFriendUnlocked(), step.friends);
        EXPECT_EQ(user.isTutorialEnd(), step.ended);
    }

    // The local progress goes before the stored one, which is still -1 from the last step. The
    // first content doesn't depend on progress.
    user.setLocalTutorialProgress(1);
    EXPECT_EQ(user.getCurrentTutorialType(), TutorialType::DECK);
    EXPECT_EQ(user.getFirstTutorialContent()->getID(), "b");
}

TEST_F(Player, UnitStoriesAreReleasedAnnouncedOnceAndRead)
{
    Masters::put("unit_novel", R"([{ "id": "free" },
        { "id": "owned", "release_condition": { "unit_master_ids": ["1", "2"], "quest_master_ids": ["7"] } },
        { "id": "sequel", "release_condition": { "unit_novel_master_ids": ["owned"] } }])");
    // The same conditions turned round: from a unit, quest or story to the stories it can release.
    // Both tables have to agree.
    Masters::put("unit_novel_resolve_release_condition", R"([{ "id": "1",
        "unit_master_id_map": [{ "key": "2", "unit_novel_master_ids": ["owned"] }],
        "quest_master_id_map": [{ "key": "7", "unit_novel_master_ids": ["owned"] }],
        "unit_novel_master_id_map": [{ "key": "owned", "unit_novel_master_ids": ["sequel"] }] }])");
    auto statuses = [] {
        // The codes rise with a story's state: 1000 locked, 2000 released but not yet announced,
        // 3000 announced, 4000 read.
        auto of = [](const char* id) { return static_cast<int>(UserSettings::getUnitNovelReleaseStatus(id)); };
        return std::vector{ of("free"), of("owned"), of("sequel") };
    };
    // Handles the queued conditions first, since only then are the new releases known. The count
    // is written through a reference while the call runs, and stays 0 if no stories are handed
    // over.
    auto announce = [&] {
        size_t count = 0;
        user.setUnitNovelReleaseStatusByReleaseConditionQueue();
        user.processNewReleaseUnitNovelMasters([&](auto stories) { count = stories.size(); });
        return count;
    };

    // Until the profile quest is cleared even "free", which has no condition, stays locked.
    user.setupUnitNovelReleaseStatus();
    EXPECT_THAT(statuses(), ElementsAre(1000, 1000, 1000));
    setQuest(UserData::UNIT_PROFILE_UNLOCK_QUEST_ID, "cleared");
    user.setupUnitNovelReleaseStatus();
    EXPECT_THAT(statuses(), ElementsAre(2000, 1000, 1000));

    device.update("unit_book", R"({"unit_master_id":"2","status":"gained"})");
    // The one story announced is "free", pending since the setup. Unit 2 is enough for the unit
    // part of "owned", as one of the listed units will do, but quest 7 is still missing.
    EXPECT_EQ(announce(), 1u);
    EXPECT_THAT(statuses(), ElementsAre(3000, 1000, 1000));
    EXPECT_EQ(user.popNewReleaseUnitNovelMasters().size(), 1u);
    EXPECT_THAT(user.popNewReleaseUnitNovelMasters(), IsEmpty());

    setQuest("7", "cleared");
    EXPECT_EQ(announce(), 1u);
    // Reading "owned" releases "sequel", which is the one announced next. The setup that follows
    // neither lowers a status nor announces anything twice.
    device.update("unit_novel_book", R"({"unit_novel_master_id":"owned","status":2})");
    EXPECT_EQ(announce(), 1u);
    user.setupUnitNovelReleaseStatus();
    EXPECT_EQ(announce(), 0u);
    EXPECT_THAT(statuses(), ElementsAre(3000, 4000, 3000));
}

TEST_F(Player, TheFirstUnitStoriesAreReleasedAlsoForWhatWasThereAtTheStart)
{
    Masters::put(
        "unit_novel", R"([{ "id": "owned", "release_condition": { "unit_master_ids": ["1"] } }, { "id": "free" }])");
    // The unit's row arrives while the player is marked as deleted, so the only change after that
    // is the cleared profile quest. It has to release "owned" on the strength of a unit that is
    // already there.
    user.setDeleted(true);
    device.update("unit_book", R"({"unit_master_id":"1","status":"gained"})");
    user.setDeleted(false);
    setQuest(UserData::UNIT_PROFILE_UNLOCK_QUEST_ID, "cleared");
    user.setUnitNovelReleaseStatusByReleaseConditionQueue();
    EXPECT_TRUE(UserSettings::isReleasedUnitNovel("owned"));

    // Both stories are still waiting to be announced, and running the setup again must not drop
    // them.
    user.setupUnitNovelReleaseStatus(); // as after an update
    user.processNewReleaseUnitNovelMasters([](const auto& stories) { EXPECT_EQ(stories.size(), 2u); });
}

TEST_F(Player, MaterialsSortByElementRaceAndIdAsNumbers)
{
    Masters::put("unit", R"([{ "id": "1", "element": "Water", "race_master_id": "1" },
        { "id": "2", "element": "Fire", "race_master_id": "10" }, { "id": "300", "element": "Fire", "race_master_id": "9" },
        { "id": "1200", "element": "Fire", "race_master_id": "9" }])");
    device.update("material_box", R"([{"unit_master_id":"300","quantity":5},{"unit_master_id":"1200","quantity":1},
        {"unit_master_id":"2","quantity":1},{"unit_master_id":"1","quantity":1},{"unit_master_id":"4","quantity":0}])");
    device.update("unit_box", R"([{"a":"u1","g":"7"},{"a":"u2","g":"7"},{"a":"u3","g":"300"}])");

    std::vector<std::string> kinds;
    for (const auto& stack : user.getMaterialBox(true))
        kinds.push_back(stack->getUnitMasterId());
    // Fire comes before Water, then race 9 before 10, then id 300 before 1200. Compared as text,
    // the last two would be the other way round. Unit 4 is left out for its quantity of 0.
    EXPECT_THAT(kinds, ElementsAre("300", "1200", "2", "1"));
    // Unit 7 is counted from its two rows in the unit box. For 300 the material's quantity of 5
    // stands in place of the single boxed unit and isn't added to it.
    EXPECT_THAT(user.getUnitCounts(), testing::IsSupersetOf({ Pair("7", 2), Pair("300", 5) }));
}

TEST_F(Player, ALoopGroupCountsEachOfItsGachasOnce)
{
    Masters::put("gacha2", R"([{ "id": "1", "loop_gacha_master_ids": ["1", "2", "1"] }])");
    device.signIn();
    device.update("lottery_count", R"({ "user_id": "100000001", "lottery_count": [{ "gacha_id": "1", "multiple": 3 },
        { "gacha_id": "1", "multiple": 50 }, { "gacha_id": "2", "multiple": 4 }, { "gacha_id": "3", "multiple": 9 }] })");
    // Gacha 1 adds 3 and gacha 2 adds 4. The second "1" in the group is ignored, and so is the
    // later row with 50. Gacha 3 has no group, so its 9 isn't reported.
    EXPECT_EQ(user.getDrewLotteryCount()->getLoopGachaCount("1"), 7);
    EXPECT_EQ(user.getDrewLotteryCount()->getLoopGachaCount("3"), 0);
}

TEST_F(Player, ClearTimesOfOneDifficultyComeFastestFirst)
{
    device.update("clear_time_ranking", R"({ "quest_master_id": "7", "deck_list": [
        { "name": "slow", "difficulty": 1, "clear_time": 90 }, { "name": "first", "difficulty": 1, "clear_time": 60 },
        { "name": "other", "difficulty": 2, "clear_time": 10 }, { "name": "tied", "difficulty": 1, "clear_time": 60 }] })");
    // Equal times keep the order in which they came, so "first" stays ahead of "tied". The fastest
    // deck of all belongs to another difficulty and is left out.
    EXPECT_THAT(textsOf(user.getClearTimeRanking("7")->getDeckRowsByDifficulty(1), "name"),
        ElementsAre("first", "tied", "slow"));
}
