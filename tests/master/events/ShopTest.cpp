/*
 * Checks which goods, sale icons and scratch items a player gets to see, given the platform, the
 * time and the player's records. Shop tests share the fixture's clock, its named schedules and its
 * device, on which they store purchases and quest progress before asking the masters. The scratch
 * and campaign tests need no player and read rows directly. Several rows copy another through
 * "like" and then override single fields, which keeps a case down to the field that matters.
 */
#include "game/master/campaigns/CollaborationMaster.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/master/gacha/ScratchItemMaster.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/master/shops/ProductMaster.h"
#include "game/master/shops/PurchaseConfirmMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/shops/rings/RingShopItemMaster.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/shop/ProductListCache.h"
#include "tests/master/events/Events.h"
#include "tests/support/Pump.h"

namespace {

using namespace korvan;
using namespace support;
using testing::ElementsAre;
using Shops = Events;

// A platform listed twice sells the product once. A null ends a list, so product 2 is left with
// "other" and stays off sale although "android" follows. That is why the second product at time
// 2000 is number 3, whose schedule has opened by then.
TEST_F(Shops, SellWhatIsOpenOnThisPlatform)
{
    Masters::put("product", R"([{ "id": "1", "news_id": "always", "os": ["android", "android"] },
        { "id": "2", "os": ["other", null, "android"] },
        { "id": "3", "news_id": "later", "os": ["android"], "schedule_ids": ["soon"] }])");
    Masters::put(
        "purchase_confirm", R"([{ "id": "9", "product_id": "1", "os": ["android"] }, { "id": "10", "like": "9" },
        { "id": "0", "like": "9", "schedule_ids": ["over"] }, { "id": "2", "product_id": "2", "os": ["other"] }])");

    EXPECT_EQ(ProductMaster::getOnSale(NOW).size(), 1);
    EXPECT_EQ(ProductMaster::getOnSale(2000).at(1)->getNewsId(), "later");
    // Rows 9 and 10 are both open for product 1, and 10 is the one chosen. Row 0 is a copy too,
    // but its schedule is over.
    EXPECT_EQ(idOf(PurchaseConfirmMaster::getPurchaseConfirm("1")), "10");
    EXPECT_FALSE(PurchaseConfirmMaster::getPurchaseConfirm("2"));
}

TEST_F(Shops, MarkTheBestSaleThatConcernsThePlayer)
{
    // "gems" and "gems too" tie at priority 1, where the first must win. "later" has the highest
    // priority but is not open yet, and "unranked" has priority 0, which is never shown here.
    Masters::put("home_sale_icon", R"([
        { "id": "gems", "menu_type": "gem", "priority": 1, "schedule_ids": ["open"], "product_ids": ["bag", "box"] },
        { "id": "gems too", "like": "gems" }, { "id": "later", "like": "gems", "priority": 9, "schedule_ids": ["soon"] },
        { "id": "pass", "like": "gems", "menu_type": "ticket", "priority": 2, "product_ids": ["pass"] },
        { "id": "unranked", "priority": 0 }])");
    UserData* player = UserData::getInstance();

    const ProductListCache withBox({ "box" }, 600);
    const ProductListCache withNothing({}, 600);
    const ProductListCache fromBeforeTheSale({}, 499);
    // Without a store list the highest open priority wins. A list made during the sale drops icons
    // whose products it lacks: "box" keeps "gems" and removes "pass", and an empty list leaves
    // none. The list stamped 499 is older than the sale, so it says nothing about the sale's
    // products and is ignored.
    const std::pair<const ProductListCache*, const char*> cases[] = {
        { nullptr, "pass" },
        { &withBox, "gems" },
        { &withNothing, "none" },
        { &fromBeforeTheSale, "pass" },
    };
    for (const auto& [offered, icon] : cases)
        EXPECT_EQ(idOf(SaleIconMaster::getPriorActiveIcon(NOW, offered, player)), icon);
    EXPECT_EQ(idOf(SaleIconMaster::getPriorActiveIcon(NOW, nullptr, player, "gem")), "gems");

    // A player who holds the ticket is not offered it again. Its end counts as part of its life,
    // so the icon is hidden at 1500 and back at 1501.
    device.put(UserData::TYPE_MONTHLY_TICKET, "pass", R"({ "ticket_end_datetime": 1500 })");
    EXPECT_EQ(idOf(SaleIconMaster::getPriorActiveIcon(1500, nullptr, player, "ticket")), "none");
    EXPECT_EQ(idOf(SaleIconMaster::getPriorActiveIcon(1501, nullptr, player, "ticket")), "pass");
}

TEST_F(Shops, RememberTheLastListOfTheStore)
{
    EXPECT_FALSE(ProductListCache::load());
    ProductListCache({ "bag" }, 1).save();
    ProductListCache({ "box", "pass" }, 2).save();
    // A save need not be visible at once, so the event loop runs until a list can be loaded. This
    // is an assertion because the next line dereferences the result. By then the second save must
    // have replaced the first, not been merged into it.
    ASSERT_TRUE(pumpUntil([] { return ProductListCache::load() != nullptr; }));

    EXPECT_EQ(ProductListCache::load()->toJson(), R"({"timestamp":2,"product_ids":["box","pass"]})");
}

TEST_F(Shops, OfferTheFirstRingShopWhoseQuestsAreUnlocked)
{
    // An expired shop does not count as open, whatever its quests.
    Masters::put("ring_shop", R"([{ "id": "1", "schedule_ids": ["over"] }])");
    EXPECT_FALSE(RingShopMaster::isRingOpen());

    Masters::put("ring_shop", R"([{ "id": "10", "visible_quest_master_id_list": ["1", "2"] },
                                  { "id": "9", "visible_quest_master_id_list": ["1"] }])");
    // Being open and being offered are separate questions: both shops are open by schedule, yet
    // none is offered while their quests are locked.
    EXPECT_TRUE(RingShopMaster::isRingOpen());
    EXPECT_FALSE(RingShopMaster::getOpenRingShop());
    // Shop 10 stands first but needs both quests, so with quest 1 alone the choice falls to 9. The
    // next update adds quest 2 to the record, and then 10 wins by its place.
    device.update("quest_book", R"({ "a": "not_played", "b": "1" })");
    EXPECT_EQ(idOf(RingShopMaster::getOpenRingShop()), "9");
    device.update("quest_book", R"({ "a": "not_played", "b": "2" })");
    EXPECT_EQ(idOf(RingShopMaster::getOpenRingShop()), "10");
}

TEST_F(Shops, ShowAndSellRingGoodsByLimitAndProgress)
{
    // "won" is cleared and "tried" merely played, though with mission "m1" done. Both get the same
    // achieved difficulty 2 below, so a case that differs between them depends on the quest record
    // and not on the difficulty.
    device.update("quest_book", R"([{ "a": "cleared", "b": "won" }, { "a": "played", "b": "tried", "c": ["m1"] }])");
    for (const char* quest : { "won", "tried" })
        device.put(UserData::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT, quest, R"({ "cleared_difficulty": 2 })");
    device.put(UserData::TYPE_RING_SHOP_PURCHASE_COUNT, "1", R"({ "count": 3 })");

    // With 3 purchases recorded, a limit of 4 leaves the item visible while 3 or 0 hides it;
    // hiding does not make it unbuyable. "tried" fails a clear condition of difficulty 1 despite
    // its 2, because the quest itself was not cleared. For "won", 2 meets a demand of 2 but not of
    // 3. A mission condition looks at the mission alone, so "tried" passes it.
    const struct {
        std::string fields;
        bool isVisible;
        bool isBuyable;
    } cases[] = {
        { R"("purchase_count_limit": 4)", true, true },
        { R"("purchase_count_limit": 3)", false, true },
        { R"("purchase_count_limit": 0)", false, true },
        { R"("schedule_ids": ["over"])", false, true },
        { R"("visible_quest_difficulty_clear_list": [{ "quest_master_id": "won" }])", true, true },
        { R"("visible_quest_difficulty_clear_list": [{ "quest_master_id": "tried", "difficulty": 1 }])", false, true },
        { R"("buyable_quest_difficulty_clear_list": [{ "quest_master_id": "won", "difficulty": 2 }])", true, true },
        { R"("buyable_quest_difficulty_clear_list": [{ "quest_master_id": "won", "difficulty": 3 }])", true, false },
        { R"("buyable_quest_mission_list": [{ "quest_master_id": "tried", "quest_mission_master_id": "m1" }])", true,
            true },
        { R"("buyable_quest_mission_list": [{ "quest_master_id": "won", "quest_mission_master_id": "m1" }])", true,
            false },
    };
    for (const auto& [fields, isVisible, isBuyable] : cases) {
        // Item 1 inherits the limit of -1 from row 0, which means no limit, so a case that sets no
        // limit of its own is not hidden by the 3 purchases.
        Masters::put("ring_shop_item",
            R"([{ "id": "0", "purchase_count_limit": -1 }, { "id": "1", "like": "0", )" + fields + "}]");
        EXPECT_EQ(RingShopItemMaster::get("1")->isVisible(), isVisible) << fields;
        EXPECT_EQ(RingShopItemMaster::get("1")->isBuyable(), isBuyable) << fields;
    }
    EXPECT_THAT(RingShopItemMaster::get("1")->getUnitData(), testing::Pair("", 0));
}

TEST(ScratchCards, HideOneKindOfItemBehindEachField)
{
    using enum ScratchItemMaster::Type;
    // Fields are tried in a fixed order and the first that holds something decides: an amount of 0
    // is passed over, currencies come before units, and units before tickets. Two units give a
    // count of 2 and the id of the last one. If a ticket entry stands beside a unit, the type
    // stays UNIT but the count is the ticket's 4. A unit without an id counts as nothing.
    const struct {
        const char* row;
        ScratchItemMaster::Type type;
        int count;
        const char* unit;
    } cases[] = {
        { R"({ "sc1": 0, "sc2": 300, "hc": 1 })", SC2, 300, "" },
        { R"({ "sc1": 5, "sc2": 300 })", SC1, 5, "" },
        { R"({ "hc": 1, "gacha_tickets": [{ "gacha_ticket_master_id": "1", "count": 4 }] })", HC, 1, "" },
        { R"({ "units": [{ "unit_master_id": "1" }, { "unit_master_id": "2" }, null, {}] })", UNIT, 2, "2" },
        { R"({ "units": [{ "unit_master_id": "1" }], "gacha_tickets": [{ "count": 4 }] })", UNIT, 4, "1" },
        { R"({ "gacha_tickets": [{ "gacha_ticket_master_id": "1", "count": 4 }, { "count": 9 }] })", GACHA_TICKET, 4,
            "" },
        { R"({ "units": [{}] })", NOTHING, 0, "" },
    };
    for (const auto& [row, type, count, unit] : cases) {
        const auto item = ScratchItemMaster::create(parseJson(row).get());
        EXPECT_EQ(
            std::tuple(item->getType(), item->getItemCount(), item->getUnitMasterId()), std::tuple(type, count, unit))
            << row;
    }

    // Three winning ids and two losing ones make 5: the repeated "4" counts twice, and the null
    // ends the list before the last.
    Masters::put("scratch", R"([{ "id": "1", "winning_scratch_item_master_ids": ["1", "2", "3"],
                                  "losing_scratch_item_master_ids": ["4", "4", null, "4"] }])");
    EXPECT_EQ(ScratchMaster::get("1")->getIndexCount(), 5);
}

TEST(PartnerCampaigns, KeepOneRelatedRowForEachId)
{
    Masters::put("serial_campaign_condition", R"([{ "id": "1" }])");
    // The field says "schema" where the table says "scheme"; the two spellings belong to the data
    // and must not be brought into line on one side.
    Masters::put("serial_campaign", R"([{ "id": "1", "limit_count_per_user": 12, "condition_ids": ["gone", "1"] },
                                        { "id": "2", "collaboration_target_schema_master_id": "app" }])");
    Masters::put("collaboration_target_scheme", R"([{ "id": "app" }])");
    Masters::put("collaboration", R"([{ "id": "1", "schedule_ids": ["a", 2, "b", null, "c"] }])");

    EXPECT_EQ(SerialCampaignMaster::get("1")->getLimitCountPerUser(), "12");
    // The unknown id "gone" keeps its place in the list, so the condition with a row is found at
    // index 1. The limit above is written as a number but handed out as text.
    EXPECT_EQ(idOf(SerialCampaignMaster::get("1")->getConditionMasters().at(1)), "1");
    EXPECT_FALSE(SerialCampaignMaster::get("1")->getCollaborationTargetSchemaMaster());
    EXPECT_TRUE(SerialCampaignMaster::get("2")->getCollaborationTargetSchemaMaster());
    // The number 2 is skipped, whereas the null ends the list, so "c" is never reached.
    EXPECT_THAT(CollaborationMaster::get("1")->getScheduleIds(), ElementsAre("a", "b"));
    EXPECT_EQ(CollaborationMaster::get("1")->getSchedules().size(), 2);
}

}
