/*
 * Loads small tables and reads them back in the ways the game has: raw FlatBuffers rows from
 * MasterData, the rows:: views on them, typed objects such as HomeOrderMaster, and MasterCache.
 * What matters is what each way answers for an unknown id or an absent field, and how long a row
 * stays readable. Loading anew only retires the old tables, and MasterData::releaseReplacedTables
 * lets them go later, so the tests about reloading depend on the order of these two steps.
 */
#include "game/master/MasterData.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/home/HomeCampaignNovelMaster.h"
#include "game/master/orders/CommonRewardMaster.h"
#include "game/master/orders/HomeOrderMaster.h"
#include "game/master/row/MasterCache.h"
#include "game/master/schema/quests_rows.h"
#include "game/master/schema/units_generated.h"
#include "game/master/schema/units_rows.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/store/MasterTables.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using support::Masters;
using testing::ElementsAre;

TEST(PackedRows, AreFoundByIdInByteOrder)
{
    // Nothing has been put yet. The store answers null for a row and for the whole table, while
    // rows::Unit::all gives an empty list that can be walked without a check.
    const MasterData* store = MasterData::getInstance();
    EXPECT_FALSE(store->getUnit("1"));
    EXPECT_FALSE(store->getAllUnit());
    EXPECT_TRUE(rows::Unit::all().empty());

    Masters::put(
        "unit", R"([{ "id": "2" }, { "id": "10" }, { "id": "é" }, { "id": "1" }, { "id": "100" }, { "id": "11" }])");
    std::vector<std::string> ids;
    for (const korvanfbs::Unit* row : *store->getAllUnit()) {
        ids.push_back(row->id()->str());
        // Walking the table and looking an id up must lead to the same row in the buffer, not to a
        // copy.
        EXPECT_EQ(store->getUnit(ids.back()), row);
    }
    // Text order, not number order: "100" comes before "11" and "2" after both. The "é" is last
    // because its UTF-8 bytes are higher than those of digits.
    EXPECT_THAT(ids, ElementsAre("1", "10", "100", "11", "2", "é"));
    // These fall before the first row, between rows and after the last, so the search is tried at
    // both ends and in its gaps. "ü" shares its first byte with "é" and differs in the second.
    for (const char* unknown : { "", "0", "1000", "3", "ü" })
        EXPECT_FALSE(store->getUnit(unknown)) << unknown;
}

TEST(PackedRows, ReadAbsentFieldsAsTheirDefaults)
{
    Masters::put(
        "unit", R"([{ "id": "1" }, { "id": "2", "element": "Heal", "sub_elements": [2, 3], "is_big_image": true }])");
    Masters::put("quest", R"([{ "id": "1" }, { "id": "2", "stage_type": 0 }])");

    // A view of an unknown id is still a view and reads like a row without fields, so callers
    // can't tell the two apart by it.
    for (rows::Unit bare : { rows::Unit::find("1"), rows::Unit::find("no such") }) {
        EXPECT_EQ(bare.element(), 9999);
        EXPECT_EQ(bare.name(), "");
        EXPECT_TRUE(bare.ability_master_id_list().empty());
        EXPECT_FALSE(bare.is_big_image());
    }
    EXPECT_EQ(rows::Unit::find("2").element(), 7);
    EXPECT_THAT(rows::Unit::find("2").sub_elements(), ElementsAre(2, 3));
    EXPECT_TRUE(rows::Unit::find("2").is_big_image());
    // The default of stage_type is 1, so a written 0 has to be stored and must not be mistaken for
    // a field that is absent.
    EXPECT_EQ(rows::Quest::find("1").stage_type(), 1);
    EXPECT_EQ(rows::Quest::find("2").stage_type(), 0);
    // Row "1" has no battles at all. Index 0 of the missing list gives an empty row instead of
    // reading out of bounds.
    EXPECT_FALSE(rows::Quest::find("1").quest_battles()[0]);
}

TEST(TypedRows, KeepTheirOwnVersionAcrossAReload)
{
    Masters::put("home_order", R"([{ "id": "1", "title": "Old" }])");
    Masters::put("common_reward", R"([{ "id": "1", "common_reward_units": [{ "unit_master_id": "5", "count": 2 }] }])");
    Masters::put("gacha_ticket", R"([{ "id": "1", "name": "Old" }])");
    // Three kinds of hold on the old tables: a bare pointer into the buffer, an object nested in a
    // packed row, and an object from a JSON table.
    const auto* raw = MasterData::getInstance()->getHomeOrder("1");
    const auto nested = CommonRewardMaster::get("1")->getCommonRewardUnits().at(0);
    const auto ticket = GachaTicketMaster::get("1");

    Masters::loadEmpty();
    // The bare pointer is still good here, as the replaced table is kept until the release on the
    // next line. The object made from it has to keep the buffer alive by itself from then on, and
    // raw may not be used after that.
    const auto fromRetiredRow = HomeOrderMaster::create(raw);
    MasterData::releaseReplacedTables();

    EXPECT_FALSE(HomeOrderMaster::get("1"));
    EXPECT_EQ(fromRetiredRow->getTitle(), "Old");
    EXPECT_EQ(nested->getUnitMasterId(), "5");
    EXPECT_EQ(ticket->getName(), "Old");
}

TEST(TypedRows, LetAReplacedTableGoAtTheTitleOnceNoneReadsIt)
{
    Masters::put("home_order", R"([{ "id": "1" }])");
    auto held = HomeOrderMaster::get("1");
    // Watches the buffer without keeping it alive.
    const std::weak_ptr buffer = PackedTables::share(findPackedTable("home_order")->getIndex());

    Masters::loadEmpty();
    // The first release finds the typed row still reading the table and has to leave it. Dropping
    // that row doesn't free the buffer either; that takes the second release.
    MasterData::releaseReplacedTables();
    held.reset();
    EXPECT_FALSE(buffer.expired()) << "raw rows may still point into it";
    MasterData::releaseReplacedTables();
    EXPECT_TRUE(buffer.expired());
}

TEST(TypedRows, AnswerAnUnknownIdAsTheirTableSays)
{
    Masters::loadSample();
    EXPECT_FALSE(HomeOrderMaster::get("no such"));
    EXPECT_FALSE(HomeOrderMaster::create(nullptr));
    EXPECT_FALSE(HomeCampaignNovelMaster::get("no such"));
    // Tickets answer with an empty object instead of null, so a caller has to look at its fields
    // to notice.
    EXPECT_EQ(GachaTicketMaster::get("no such")->getName(), "");
}

// `if (GachaTicketMaster::get(id))` would always be true, so it doesn't compile.
static_assert(!std::is_constructible_v<bool, decltype(GachaTicketMaster::get(""))>);
// The counterpart: this table's answer can be null and so must stay testable, which also shows
// that the check above tells the two kinds apart.
static_assert(std::is_constructible_v<bool, decltype(HomeOrderMaster::get(""))>);

TEST(Relations, TellAnUnknownIdFromARowInEveryKindOfTable)
{
    Masters::loadSample();
    // getNamed is the one question that works for all of them: it is false for an unknown id even
    // where get would hand out an empty object.
    for (const char* id : { "", "no such" }) {
        EXPECT_FALSE(getNamed<HomeOrderMaster>(id));
        EXPECT_FALSE(getNamed<HomeCampaignNovelMaster>(id));
        EXPECT_FALSE(getNamed<GachaTicketMaster>(id));
        EXPECT_FALSE(getNamed<LeaderSkillMaster>(id)) << "which is shared";
    }
    const std::string known = GachaTicketMaster::getAll().front()->getId();
    EXPECT_EQ(getNamed<GachaTicketMaster>(known)->getId(), known);
    // Of the three ids the unknown and the empty one are dropped without leaving gaps.
    EXPECT_EQ(getExisting<GachaTicketMaster>({ "no such", known, "" }).size(), 1u);
}

TEST(JsonFields, ReadOnlyValuesOfTheAskedKind)
{
    const JsonFields fields(json::parse(R"({ "whole": 10, "real": 3.0, "list": ["a", 1, "b", null, "c"] })"));
    // A whole number isn't taken for a real one, nor 3.0 for a whole one; both read as 0. number
    // accepts the whole 10.
    EXPECT_EQ(fields.real("whole"), 0);
    EXPECT_EQ(fields.integer("real"), 0);
    EXPECT_EQ(fields.number("whole"), 10);
    // By default a value that isn't text becomes "" and keeps its place, so positions still match
    // the source. stopAtNull ends the list at the null but leaves the 1 as "", and skipOthers
    // closes the gaps.
    EXPECT_THAT(fields.texts("list"), ElementsAre("a", "", "b", "", "c"));
    EXPECT_THAT(fields.texts("list", { .stopAtNull = true }), ElementsAre("a", "", "b"));
    EXPECT_THAT(fields.texts("list", { .skipOthers = true }), ElementsAre("a", "b", "c"));
}

TEST(MasterCache, SharesAnObjectUntilTheTablesChange)
{
    MasterCache<HomeOrderMaster> cache;
    Masters::put("home_order", R"([{ "id": "1", "title": "Old" }])");
    // Equal pointers: the second call gets the object of the first, not a new one with the same
    // content.
    EXPECT_EQ(cache.get("1", HomeOrderMaster::get), cache.get("1", HomeOrderMaster::get));

    Masters::put("home_order", R"([{ "id": "1", "title": "New" }])");
    // The cache itself isn't told of the new table. It has to notice the change, or it would go on
    // giving out "Old".
    EXPECT_EQ(cache.get("1", HomeOrderMaster::get)->getTitle(), "New");
}

}
