/*
 * Checks the typed records that wrap stored rows: bikes, decks, friends, supporters, campaigns,
 * quests, rankings and raids. A record is built from JSON or fetched by its id, then asked for
 * derived values, and in several tests saved and fetched again or turned into JSON and rebuilt
 * from it. The Records constructor lays the ground in a fixed order: sample masters, the sign-in,
 * then one owned unit and two artifacts that the deck tests rely on.
 */
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikePartsBox.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/decks/LatestQuestDeck.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/events/Ranking.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/StrongSupporter.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestDeckList.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/raids/RaidBattle.h"
#include "game/userdata/raids/RaidEvent.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace korvan;
using support::Masters;
using support::parseJson;
using testing::ElementsAre;

namespace {

struct Records : testing::Test {
    Records()
    {
        Masters::loadSample();
        device.signIn();
        // Ember's ability opens the first slot for an artifact; the flask suits her, the bell doesn't.
        device.put(UserData::TYPE_UNIT, "ember", R"({ "a": "ember", "g": "24", "b": 1, "j": [{ "k": "7", "l": 1 }] })");
        // The 24 and the 7 occur in ember's row as well and tie her to this master and its
        // ability, so change them in both places.
        Masters::put("unit",
            R"([{ "id": "24", "element": "Fire", "race_master_id": "1", "cost": 9, "max_level": 9, "growth_master_id": "1", "ability_master_id_list": ["7"] }])");
        device.put(UserData::TYPE_ARTIFACT, "flask", R"({ "id": "flask", "artifact_master_id": "1" })");
        device.put(UserData::TYPE_ARTIFACT, "bell", R"({ "id": "bell", "artifact_master_id": "2" })");
    }

    support::Device device;
    UserData& player = *UserData::getInstance();
};

TEST_F(Records, BikePartsGrowByTheirTableAndSurviveBeingSaved)
{
    // Spent parts add up level by level: 1 for the first level, 1 more for the second and 2 more
    // for the third make 4. The third is the last in the table, so nothing is needed next, and
    // level 9 is treated like it.
    for (auto [level, next, spent] : { std::tuple(1, 1, 1), { 2, 2, 2 }, { 3, 0, 4 }, { 9, 0, 4 } }) {
        const BikeMainParts part("1", level);
        EXPECT_EQ(std::pair(part.getNextCount(), part.getSpentCount()), std::pair(next, spent)) << level;
    }

    // The parsed row is a temporary that lives until the end of the whole statement, so the raw
    // pointer stays valid through save().
    BikeBox(parseJson(
                R"({ "id": "b", "created_at": "777", "bike_skin_master_id": "unknown", "bike_main_parts_master_id": "1",
        "bike_main_parts_level": 3, "bike_sub_parts": [{ "bike_sub_parts_master_id": "1", "bike_sub_parts_level": 2 }] })")
                .get())
        .save();
    const auto bike = BikeBox::get("b");
    // The creation time comes in as text and is read as a number. The total is the main part's
    // level 3 plus the sub part's level 2.
    EXPECT_EQ(std::pair(bike->getCreatedAt(), bike->getTotalPartsLevel()), std::pair(777L, 5));
    // An id without a master is kept as it came, so saving a bike doesn't lose a skin that the
    // masters don't know.
    EXPECT_EQ(JsonFields(bike->toJson()).text("bike_skin_master_id"), "unknown");

    // A count above the cap of 999 comes back as 999.
    BikeSubPartsBox::create(bike->getBikeSubPartsList()[0], 1500, 5)->save();
    EXPECT_EQ(player.getBikeSubPartsBox("1")->getBikeSubParts()->getCount(), 999);
}

TEST_F(Records, DecksKeepTheirIdsAndAreStoredOnlyWhenSaved)
{
    // Leaves out deck2 on purpose. Index 2 must still mean "deck3", so the index follows from the
    // id and not from the position in the row.
    device.put(UserData::TYPE_DECK, player.getID(),
        R"({ "deck1": {}, "deck3": { "leader": "ember", "artifact1": "flask", "artifact3": "bell" } })");
    const auto box = DeckBox::get();
    EXPECT_EQ(box->getDeckById("deck3").getUnit(0)->getUnitMasterId(), "24");
    // Fetches the box anew on each call, which shows that changes made through one box are seen by
    // others before anything is saved.
    const auto artifacts = [] {
        const Deck deck = DeckBox::get()->getDeckByIndex(2);
        return deck.getArtifactId(0) + "," + deck.getArtifactId(1) + "," + deck.getArtifactId(2);
    };

    // The flask is already in the first slot, so the two slots swap: the bell moves to the first
    // and the flask to the third. The same call with slot 0 swaps them back.
    box->setArtifactAndReplace(2, 2, "flask");
    EXPECT_EQ(artifacts(), "bell,,flask");
    box->setArtifactAndReplace(2, 0, "flask");
    // Unlike the call above, this one moves nothing away and leaves the deck as flask, flask,
    // bell. The repair then keeps the first flask, and drops the second as a duplicate and the
    // bell because it doesn't suit her.
    box->setArtifactAt(2, 1, "flask");
    EXPECT_TRUE(box->fixInvalidArtifactDeck());
    EXPECT_EQ(artifacts(), "flask,,");
    EXPECT_FALSE(box->hasInvalidArtifactDeck());

    // Reads past the cache, straight from the database. The bell is still there after the repair
    // and goes only with save().
    const auto stored = [&] {
        return JsonFields(player.findByIdentifierFromDB(UserData::TYPE_DECK, player.getID())).text("deck3.artifact3");
    };
    EXPECT_EQ(stored(), "bell");
    box->save();
    EXPECT_EQ(stored(), "");
}

TEST_F(Records, ARememberedDeckLeavesOutWhatIsGone)
{
    // Holds two things that can't be restored: a unit the player no longer owns and a second use
    // of the same flask.
    const LatestQuestDeck latest(
        parseJson(R"({ "leader": "ember", "unit3": "sold", "artifact1": "flask", "artifact2": "flask" })").get());
    Deck deck(parseJson(R"({ "unit3": "other", "bike": "b" })").get());
    latest.updateDeck(deck, player);
    // Every slot of the target is overwritten, also with nothing: "other" gives way to an empty
    // unit3 because "sold" is not found. The bike isn't part of the remembered deck and stays. The
    // comparison is by text, so it also fixes the order of the keys.
    EXPECT_EQ(json::dump(deck.toJson()),
        R"({"leader":"ember","unit1":"","unit2":"","unit3":"","unit4":"",)"
        R"("artifact1":"flask","artifact2":"","artifact3":"","bike":"b"})");
    // A unit counts as absent when the remembered deck names it but the lookup finds none; slots
    // that were empty from the start don't.
    EXPECT_TRUE(latest.hasAbsentUnit(latest.getUnits(player)));
    EXPECT_EQ(LatestQuestDeckStatus(latest, player).getAttack(), Unit2::get("ember")->getAttack() + 75);

    RentalUnit lent(parseJson(R"({ "rental_unit_water_id": "sold" })").get());
    lent.setRentalUnit(Unit2::get("ember"), RentalUnitType::DARK);
    // The text has all six fields however few are filled.
    EXPECT_EQ(json_object_size(lent.toJson().get()), 6u);
    EXPECT_EQ(lent.getRentalUnitDark()->getID(), "ember");
    // The id of a sold unit is kept, but the getter finds no unit for it and gives null.
    EXPECT_EQ(lent.getRentalUnitWater(), nullptr);
}

TEST_F(Records, AFriendRestsAfterHelping)
{
    constexpr long HOUR = 3600;
    const long now = Time::now();
    using enum FriendStatus;
    // Half an hour after helping a friend still rests; at exactly one hour the rest is over. From
    // then on the friend's own last visit matters: an hour ago is recent enough, 24 hours ago is
    // not. After 25 hours since the help, though, even someone away for 48 hours is available
    // again.
    for (auto [helped, played, status] : { std::tuple(HOUR / 2, 60L, COOLING_DOWN), { HOUR, HOUR, AVAILABLE },
             { 2 * HOUR, 24 * HOUR, UNAVAILABLE }, { 25 * HOUR, 48 * HOUR, AVAILABLE } }) {
        const Friend other(json::object({ { "id", "5" }, { "last_accessed_at", std::to_string(now - played) } }).get());
        UserSettings::setLastSupportedAt("5", now - helped);
        EXPECT_EQ(other.isAvailableAsSupporter(), status) << helped;
    }
}

TEST_F(Records, ASupporterOfEachKindComesBackFromItsText)
{
    // The master names its fields differently from a player's row and keeps the rental unit at the
    // top level. Both must give the same name, leader and level.
    Masters::put("strong_supporter",
        R"([{ "id": "5", "name": "Ada", "leader_unit": { "unit_master_id": "1" }, "rental_unit_dark": { "unit_master_id": "5", "level": 7 } }])");
    const JsonPtr row = parseJson(
        R"({ "id": "5", "name": "Ada", "favorite": true, "leader_unit": { "g": "1" }, "rental_unit": { "rental_unit_dark": { "g": "5", "b": 7 } } })");
    Supporter(row.get()).save();

    // The list is complete before the first round starts, so the supporter is fetched from the box
    // before a setUsed() can take it out.
    for (QuestSupporter chosen : { QuestSupporter(Friend::create(row.get())), QuestSupporter(Supporter::get("5")),
             QuestSupporter(StrongSupporter::get("5")) }) {
        EXPECT_EQ(chosen.getCurrentRentalUnit(), nullptr);
        chosen.setCurrentRentalUnitType(RentalUnitType::DARK);
        // Rebuilds the supporter from its text alone, including its kind and the chosen rental
        // type, without which there would be no current rental unit.
        const QuestSupporter back(chosen.toJson().get());
        EXPECT_EQ(std::tuple(
                      back.getName(), back.getLeaderUnit()->getUnitMasterId(), back.getCurrentRentalUnit()->getLevel()),
            std::tuple("Ada", "1", 7));
        // The row says "favorite" for both the friend and the supporter, but only a friend reports
        // it.
        EXPECT_EQ(std::pair(back.isFavorite(), back.isStrongSupporter()),
            std::pair(chosen.isFriend(), chosen.isStrongSupporter()));
        back.setUsed();
    }
    // What setUsed() leaves behind, although it was called on the rebuilt copies: the supporter is
    // gone from the box and the friend has begun to rest.
    EXPECT_TRUE(player.getSupporterBox().empty());
    EXPECT_EQ(Friend(row.get()).isAvailableAsSupporter(), FriendStatus::COOLING_DOWN);
}

TEST_F(Records, ACampaignThatWouldStackABonusIsLeftOutButKeepsItsClaims)
{
    // In section "a", campaign 12 takes the unit drop. Campaign 9 wants that too and is left out,
    // but its claim on stamina stands, so 5 is left out as well and the 10 stays 10. In "b"
    // campaign 5 is alone: 10 becomes 3, and 4.5 is rounded to 5.
    Masters::put("quest_campaign", R"([
        { "id": "12", "section_master_ids": ["a"], "unit_drop_weight": 2.0 },
        { "id": "9", "section_master_ids": ["a"], "stamina_weight": 0.5, "unit_drop_weight": 1.5 },
        { "id": "5", "section_master_ids": ["a", "b"], "stamina_weight": 0.3 }])");
    ASSERT_EQ(QuestCampaign::getValidCampaigns("a").size(), 1u);
    EXPECT_EQ(QuestCampaign::calcStamina("a", 10), 10);
    EXPECT_EQ(QuestCampaign::calcStamina("b", 10), 3);
    EXPECT_EQ(QuestCampaign::calcStamina("b", 15), 5);
}

TEST_F(Records, QuestsKeepTheirCountersAndTheirPublishedDecks)
{
    // The mission array mixes text and a number; only the text "1" is reported as cleared. The
    // time is text as well and is read as 99.
    QuestBook book(parseJson(R"({ "b": "7", "c": ["1", 2], "d": 2, "f": "99" })").get());
    book.setStatus(QuestBook::STATUS_CLEARED);
    book.save();
    EXPECT_TRUE(QuestBook::isCleared("7") && QuestBook::get("7")->isLimitQuest());
    EXPECT_EQ(QuestBook::get("7")->getLimitUpdatedAt(), 99);
    EXPECT_THAT(book.getClearedMissionList(), ElementsAre("1"));

    QuestDeckList list(parseJson(R"({ "deck_list": [{ "difficulty": 3, "rank": 1 }, { "difficulty": 1 },
        { "difficulty": 3, "unit3_level": 8, "player_number": 2, "deck_artifact_ids": ["", "7", "9", "11"] }] })")
            .get());
    const auto decks = list.getQuestDeckByDifficulty(3);
    ASSERT_EQ(decks.size(), 2u);
    // Turned into JSON and back to show that the deck survives it. The artifact list keeps its
    // empty first entry, so the third artifact is "9" and not "11".
    const QuestDeck copy(decks[1]->toJson().get());
    EXPECT_EQ(std::tuple(copy.getUnits()[QuestDeck::UNIT3].level, copy.getArtifact3(), copy.getIsMulti()),
        std::tuple(8, "9", false));
}

TEST_F(Records, RankingsAreInOrderWithExactScores)
{
    const std::string type = UserData::getTypeOfRankingDetail("7");
    // The type is made up for one ranking, so it has to be registered before rows can be stored
    // under it.
    player.registerCreaterAndCacheRankingDataByType(type);
    // 16777217 is the first whole number a float can't hold, and the next score is too large for
    // 32 bits, so narrowing either would show below. Row "c" names ranking 8 and is left out
    // although it is stored with those of 7.
    device.put(type, "a", R"({ "ranking_id": "7", "user_id": "a", "rank": 2, "score": 16777217.0 })");
    device.put(type, "b", R"({ "ranking_id": "7", "user_id": "b", "rank": 1, "score": 5000000001 })");
    device.put(type, "c", R"({ "ranking_id": "8", "user_id": "c" })");

    const auto ranking = Ranking::get("7");
    EXPECT_THAT(ranking->getSortedUserIds(), ElementsAre("b", "a"));
    EXPECT_EQ(ranking->getDetailByUserId("a")->getScore(), 16777217);
    EXPECT_EQ(ranking->getDetailByUserId("b")->getScore(), 5000000001);
    // The top list doesn't draw on the detail rows: it has nobody at rank 1 and answers with empty
    // text.
    EXPECT_EQ(Ranking::getTop("7")->getUserIdByRank(1), "");
}

TEST_F(Records, RaidsKnowTheirSpotsAndBosses)
{
    const RaidEvent event(parseJson(R"({ "spot_list": [{ "raid_spot_master_id": "1", "raid_id": "first",
        "attributes": [{ "is_proceeded": true }] }, { "raid_spot_master_id": "1", "raid_id": "second" }] })")
            .get());
    // When two entries name the same spot, the first is found.
    EXPECT_EQ(event.getSpot("1")->getRaidId(), "first");
    EXPECT_TRUE(event.getSpot("1")->getRaidAttributeList().at(0)->getIsProceeded());
    EXPECT_EQ(RaidDataObject::getTutorialQuestMasterId(), "450101");

    EXPECT_EQ(RaidBattle::get(), nullptr);
    device.put(UserData::TYPE_RAID_BATTLE, player.getID(),
        R"({ "battle_list": [{ "score": 4, "raid_spot_master_id": "gone" }] })");
    // The list holds pointers to a base type, and the cast would give null for another kind of
    // entry. A spot without a master still lets the battle be read; only its enemy is null.
    const auto battle = std::dynamic_pointer_cast<RaidBattle::Battle>(RaidBattle::get()->battleList.at(0));
    EXPECT_EQ(battle->getScore(), 4);
    EXPECT_EQ(battle->getRaidEnemyMaster(), nullptr);
}

}
