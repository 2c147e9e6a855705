/*
 * Checks how bike rows turn into parts, skins and shop offers when lists repeat, fall short or
 * name missing rows. Each test writes its tables, fetches a master by id and follows its links to
 * the related rows.
 */
#include "game/master/bikes/BikeMainPartsMaster.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/bikes/shop/BikeShopProductMaster.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

TEST(BikeParts, TheLastEntryOfALevelCounts)
{
    // The table is looked up by level, not by place: level 1 comes twice and the later entry's 4
    // replaces the 3.
    Masters::put("bike_parts_growth", R"([{ "id": "g", "level_table": [{ "level": 1, "next_required_parts": 3 },
        { "level": 2, "next_required_parts": 5 }, { "level": 1, "next_required_parts": 4 }] }])");
    Masters::put("bike_main_parts",
        R"([{ "id": "7", "bike_parts_growth_master_id": "g", "bike_parts_skill_growth_master_id": "lost" }])");

    const auto part = BikeMainPartsMaster::get("7");
    EXPECT_EQ(part->getBikePartsGrowthMaster()->getLevelTable().at(1)->getNextRequiredParts(), 4);
    EXPECT_FALSE(part->getBikePartsSkillGrowthMaster());
    // The id is padded to four digits, so 7 becomes 0007, while a longer one such as 12345 is left
    // whole.
    EXPECT_EQ(part->getFrameImagePath(""), "bike/bike_parts/image/frame/main/main0007.png");
    EXPECT_EQ(part->getFrameImagePath("12345"), "bike/bike_parts/image/frame/main/main12345.png");
}

TEST(BikeSkins, ReadPointsFromListsOfAnyLength)
{
    // A missing second coordinate reads as 0, and a third number is ignored.
    Masters::put("bike_skin",
        R"([{ "id": "1", "bike_smoke_position": [12], "miru_position": [12, -5, 9], "miru_pose_type": "stand" }])");
    const auto skin = BikeSkinMaster::get("1");
    EXPECT_EQ(skin->getBikeSmokePosition(), engine::Point(12, 0));
    EXPECT_EQ(skin->getMiruPosition(), engine::Point(12, -5));
    EXPECT_EQ(int(skin->getMiruPoseType()), 1);
}

TEST(BikeShop, AProductOffersItsLastSet)
{
    Masters::put("bike_shop_price", R"([{ "id": "p", "price_list": [300, 500] }])");
    // Of two sets the last one counts. A price id without a row gives an empty price list, not a
    // missing offer.
    Masters::put("bike_shop_product", R"([{ "id": "1", "bike_set": [{}, { "bike_shop_price_master_id": "p" }] },
        { "id": "2", "sell_type": "parts_daily", "bike_parts": [{ "bike_shop_price_master_id": "lost" }] }])");

    EXPECT_THAT(BikeShopProductMaster::get("1")->getBikeSet()->getPriceList(), ElementsAre(300, 500));
    const auto parts = BikeShopProductMaster::get("2");
    EXPECT_FALSE(parts->getBikeSet());
    EXPECT_THAT(parts->getBikeParts()->getPriceList(), IsEmpty());
    EXPECT_EQ(int(parts->getSellType()), 2);
}

}
