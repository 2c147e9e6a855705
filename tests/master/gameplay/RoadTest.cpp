/*
 * Checks the pieces that a road is built from and the random draws that fill it. Piece tests store
 * one row through pieceOf and look at what is left after reading: ground is filled up to the usual
 * length, and things off the grid end the reading. Stages then gather and draw such pieces by
 * level. The draw tests compare the weights in item, trap and sphere rows with the types that come
 * out, including rows where no weight is left.
 */
#include "game/base/Random.h"
#include "game/master/elements/BattleElementUtil.h"
#include "game/master/stages/SphereMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/stages/StageMaster.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;
using ItemType = ItemMaster::BikeMapItemType;

std::shared_ptr<StagePartsMaster> pieceOf(std::string_view fields)
{
    // The fields are JSON without outer braces and must not be empty, as a comma precedes them.
    // Each call replaces piece "p".
    Masters::put("stage_parts", fmt::format(R"([{{ "id": "p", {} }}])", fields));
    return StagePartsMaster::get("p");
}

TEST(StageParts, HaveGroundToTheUsualLength)
{
    const auto widths = [](std::string_view fields) {
        return each(pieceOf(fields)->getSteps(), &StagePartsMaster::Step::width);
    };
    const std::string steps =
        R"("steps": [{ "column": 6, "width": 2, "type": "pulsar_alt_off" }, { "width": 4, "type": "?" }])";
    // A length of 8 is 5 short of the usual 13, and the first step takes up the difference: 2 + 5
    // is 7.
    EXPECT_THAT(widths(steps + R"(, "parts_length": 8)"), ElementsAre(7, 4));
    // A length of 20 is not short, so the widths stay as stored.
    EXPECT_THAT(widths(steps + R"(, "parts_length": 20)"), ElementsAre(2, 4));
    // The unknown type "?" counts as NORMAL.
    EXPECT_THAT(
        pieceOf(steps)->getContents().stepTypes, ElementsAre(BikeMapStepType::NORMAL, BikeMapStepType::PULSAR_ALT_OFF));
    // Without steps the piece gets a single one of 13, and its length becomes 13 as well, whatever
    // the row says.
    EXPECT_THAT(widths(R"("parts_length": 20)"), ElementsAre(13));
    EXPECT_EQ(pieceOf(R"("parts_length": 20)")->getPartsLength(), 13);
}

TEST(StageParts, EndAtTheFirstThingOffTheGrid)
{
    // The first row sits on the last valid places: row 11, slot 19 for items and boxes, slot 9 for
    // traps. Each later row puts one thing just outside. Reading goes from spheres through items,
    // boxes and traps to zones and events, and stops there: what came before is kept, what follows
    // is lost. With a trap slot of 10, three items remain but no trap, zone or event.
    const struct {
        int sphereRow;
        int itemSlot;
        int boxSlot;
        int trapSlot;
        std::array<int, 5> counts; // sphere groups, items, traps, safety zones, tutorial events
    } cases[] = {
        { 11, 19, 19, 9, { 1, 3, 1, 1, 1 } },
        { 12, 0, 0, 0, { 0, 0, 0, 0, 0 } },
        { -1, 0, 0, 0, { 0, 0, 0, 0, 0 } },
        { 0, 20, 0, 0, { 1, 1, 0, 0, 0 } },
        { 0, -1, 0, 0, { 1, 1, 0, 0, 0 } },
        { 0, 0, 20, 0, { 1, 2, 0, 0, 0 } },
        { 0, 0, 0, 10, { 1, 3, 0, 0, 0 } },
        { 0, 0, 0, -1, { 1, 3, 0, 0, 0 } },
    };
    for (const auto& [sphereRow, itemSlot, boxSlot, trapSlot, counts] : cases) {
        const auto piece = pieceOf(fmt::format(R"("sphere_groups": [{{ "positions": [{{ "row": {} }}] }}],
            "items": [{{}}, {{ "slot": {} }}], "treasure_box_items": [{{ "slot": {} }}], "traps": [{{ "slot": {} }}],
            "safety_zones": [{{}}], "tutorial_events": [{{}}])",
            sphereRow, itemSlot, boxSlot, trapSlot));
        EXPECT_THAT(counts,
            ElementsAre(piece->getSphereGroupCount(), piece->getItemCount(), piece->getTrapCount(),
                piece->getSafetyZoneCount(), piece->getTutorialEventCount()));
        // Boxes are counted among the items, after the two plain ones, so a count of 3 means that
        // the box was read.
        EXPECT_EQ(piece->getContents().hasTreasureBox, counts[1] == 3);
    }
}

TEST(StageParts, SphereGroupsWithoutAnElementAreNotFire)
{
    // A missing element and the unknown 9999 both give no value, which keeps them apart from FIRE.
    // The fourth group has no positions and is dropped, so three remain.
    const auto piece = pieceOf(R"("sphere_groups": [{ "positions": [{}] }, { "positions": [{}], "element": 9999 },
        { "positions": [{}], "element": 7 }, { "element": 1 }])");
    EXPECT_THAT(each(piece->getSphereGroups(), &BikeMapSphereGroup::getFixedElement),
        ElementsAre(std::nullopt, std::nullopt, Element::HEAL));
}

TEST(Stages, NeedTenGroupsAndDrawFromTheNearestLevel)
{
    Masters::put("trap", R"([{ "id": "t", "laser_rate": 5 }])");
    pieceOf(R"("traps": [{ "trap_master_id": "t" }])");
    const char* lastOfTen = R"({}, {}, {}, {}, {}, {}, {}, {}, {}, { "stage_parts_master_ids": ["lost", "p"] })";
    // lastOfTen is passed as an argument, so its single braces are not taken for format fields.
    // Nine groups are empty and just the tenth names a piece.
    Masters::put("stage_fever", fmt::format(R"([{{ "id": "ten", "groups": [{}] }}])", lastOfTen));
    Masters::put("stage", fmt::format(R"([{{ "id": "eleven", "groups": [{}, {{}}] }}])", lastOfTen));

    const auto stage = StageFeverMaster::get("ten");
    // Level 12 lies beyond the ten groups and uses the last one. "lost" has no row and is not
    // drawn, so "p" is the sole choice.
    EXPECT_EQ(stage->getRandomMapParts(12)->getId(), "p");
    // Group 3 is empty, and a draw from it gives null.
    EXPECT_FALSE(stage->getRandomMapParts(3));
    EXPECT_FALSE(stage->getRandomMapParts(-1));
    EXPECT_THAT(stage->getContents().trapTypes, ElementsAre(TrapMaster::Type(13)));
    // With an eleventh group the stage offers nothing, not even from the group that was usable in
    // "ten".
    EXPECT_FALSE(StageMaster::get("eleven")->hasPartsAvailable(9));
}

TEST(RoadDraws, ARandomItemIsOneOfThree)
{
    Masters::put("item", R"([{ "id": "mixed", "random_rate": 3, "fever_rate": 1 }, { "id": "one", "magnet_rate": 1 },
        { "id": "rare", "sphere_change_rainbow": 1, "empty_rate": 1 }])");
    *Random::getInstance() = Random({ 1, 2, 3, 4 });
    // The generator is shared and was just given fixed seeds, so the counts are the same on each
    // run.
    std::map<ItemType, int> counts;
    for (int draw = 0; draw < 4000; ++draw)
        ++counts[ItemMaster::get("mixed")->getRandomType()];
    // The weights are 3 to 1, so random takes 3/4 of the draws and splits them over three types:
    // 3/4 x 1/3 is 1/4. Each of the four types is thus due about 1000 of 4000 draws.
    for (ItemType type : { ItemType::FLIGHT, ItemType::MAGNET, ItemType::INVINCIBLE, ItemType::FEVER })
        EXPECT_NEAR(counts[type], 1000, 100);
    // A fifth entry would mean that a draw gave some other type.
    EXPECT_EQ(counts.size(), 4u);

    // "mixed" lists five types though draws yield four. "rare" lists one type and still counts as
    // random, because its empty_rate adds a second outcome.
    for (auto [id, types, isRandom] : { std::tuple{ "mixed", std::vector{ 1, 2, 3, 4, 6 }, true },
             { "one", { 3 }, false }, { "rare", { 13 }, true } }) {
        std::vector<int> listed;
        ItemMaster::get(id)->iterateAvailableItemTypes([&](ItemType type) { listed.push_back(int(type)); });
        EXPECT_EQ(listed, types);
        EXPECT_EQ(ItemMaster::get(id)->isGeneratedRandomly(), isRandom) << id;
    }
}

TEST(RoadDraws, WithoutAnyWeightGiveNothing)
{
    Masters::put(
        "trap", R"([{ "id": "negative", "fire_rate": -9 }, { "id": "rubble", "fire_rate": -9, "rubble_rate": 1 }])");
    Masters::put("sphere", R"([{ "id": "heal", "heal": 10 }])");
    EXPECT_EQ(int(TrapMaster::get("lost")->getRandomType()), 21);
    EXPECT_EQ(int(TrapMaster::get("negative")->getRandomType()), 21);
    // The -9 counts as no weight. Added to the 1 it would make the total negative and hide the
    // rubble.
    EXPECT_EQ(int(TrapMaster::get("rubble")->getRandomType()), 19);
    EXPECT_EQ(ItemMaster::get("lost")->getRandomType(), ItemType::EMPTY);
    EXPECT_EQ(ElementUtil::getRandomElement(*SphereMaster::get("heal")), Element::HEAL);
    // A sphere without weights falls back to FIRE, unlike items and traps, which have a type for
    // nothing.
    EXPECT_EQ(ElementUtil::getRandomElement(*SphereMaster::get("lost")), Element::FIRE);
}

}
