/*
 * Checks the draw that a request asks for, and draws by chance from the pools behind it.
 * readDrawing compares the request's id, number and price with the tables and returns the price
 * and the pools, without taking or giving anything. drawFrom then gives each thing as it is drawn.
 * Neither takes the price, which is left to the caller.
 */
#include "server/game/gacha/Drawing.h"

#include "game/master/gacha/CombinationGacha.h"
#include "game/master/gacha/SimpleGacha.h"
#include "server/game/goods/Units.h"

#include <algorithm>

namespace server {

namespace {

using korvan::CombinationGacha;
using korvan::GachaDetail;
using korvan::GachaSpendUnit;
using korvan::SimpleGacha;

// What a draw can be paid with, and the key under which a request names the price.
constexpr struct {
    GachaSpendUnit unit;
    Good good;
    const char* key;
} PURSES[] = {
    { GachaSpendUnit::SC2, Good::Sc2, "sc2" },
    { GachaSpendUnit::HC, Good::Hc, "hc" },
    { GachaSpendUnit::TICKET, Good::GachaTicket, "ticket" },
    { GachaSpendUnit::RING, Good::Ring, "ring" },
};

Item readPrice(Call& call, const GachaDetail& detail, int price)
{
    const auto* purse = std::ranges::find(PURSES, detail.getSpendUnit(), [](const auto& entry) { return entry.unit; });
    require(purse != std::end(PURSES), BAD_REQUEST, "it can't be paid for");
    // The request's price is only compared, so a player is never charged another one than the one
    // shown. A missing key is refused by itself, because it would read as 0 and pass for the price
    // of a free draw.
    require(call.params.has(purse->key) && call.params.integer(purse->key) == price, PRICE_HAS_CHANGED,
        "the player saw another price");
    return { purse->good, price, detail.getSpendTicketMasterId() };
}

// Its button asks for one draw at the usual price, whatever is in the bags.
bool isOfRingShop(const GachaDetail& detail)
{
    return detail.getSpendUnit() == GachaSpendUnit::RING;
}

int findPrice(const GachaDetail& detail, int earlierDraws)
{
    return isOfRingShop(detail) ? detail.getPrice() : detail.getPriceAfter(earlierDraws);
}

// The player chooses how many, and pays for each.
Drawing readSimple(Call& call, const SimpleGacha& detail, bool isSingle, int earlierDraws)
{
    const int count = call.params.integer("acquirement_number");
    const int most = isSingle ? 1 : detail.getMaxAcquirement();
    // Checked before the count goes into the price. At 30 for one draw, a request for 3 must name
    // 90.
    require(count >= 1 && count <= most, BAD_REQUEST, "that many can't be drawn");
    return { readPrice(call, detail, findPrice(detail, earlierDraws) * count), { { detail.getGachaId(), count } } };
}

Drawing readCombination(Call& call, const CombinationGacha& detail, int earlierDraws)
{
    // The number is only checked here: the price is for all bags together and isn't multiplied by
    // it. If the bags hold 10 in all, the request must say 10, or 1 in a ring shop.
    const int presses = isOfRingShop(detail) ? 1 : detail.getTotalAcquirement();
    require(call.params.integer("acquirement_number") == presses, BAD_REQUEST, "that many aren't in the bags");
    Drawing drawing{ readPrice(call, detail, findPrice(detail, earlierDraws)), {} };
    for (const auto& bag : detail.getBags())
        drawing.pools.push_back({ bag->getGachaId(), bag->getAcquirement() });
    return drawing;
}

std::vector<Row> getLots(Call& call, const std::string& poolId)
{
    std::vector<Row> lots = call.tables.all("gacha_item");
    // Without the lots of rate 0 or less, the weights are all positive and the list has at least
    // one entry. drawLot relies on both.
    std::erase_if(
        lots, [&](const Row& lot) { return lot.text("gacha_content_id") != poolId || lot.integer("rate") <= 0; });
    require(!lots.empty(), BAD_REQUEST, "the pool is empty");
    return lots;
}

const Row& drawLot(Call& call, const std::vector<Row>& lots)
{
    int weights = 0;
    for (const Row& lot : lots)
        weights += lot.integer("rate");
    // With rates of 70, 20 and 10 the number lies between 1 and 100. An 85 falls to 15 at the
    // first lot and to -5 at the second, which is drawn. As the number is at most the sum of the
    // rates, the search always stops at a lot and its result can be dereferenced.
    int drawn = call.random.getRandomInt(1, weights);
    return *std::ranges::find_if(lots, [&](const Row& lot) { return (drawn -= lot.integer("rate")) <= 0; });
}

korvan::JsonPtr giveLot(Call& call, const Row& lot)
{
    const std::string unitId = lot.text("unit_master_id");
    const std::string artifactId = lot.text("artifact_master_id");
    const Given given =
        giveOrPost(call, unitId.empty() ? Item{ Good::Artifact, 1, artifactId } : Item{ Good::Unit, 1, unitId });
    const Row& row = given.rows.front();
    // A lot without a unit id is an artifact, whatever isStacked says. A unit that goes onto a
    // stack is reported as "material".
    const char* type = unitId.empty() ? "artifact" : given.isStacked ? "material" : "unit";
    return json::object({ { "type", type }, { "unit_master_id", unitId }, { "unit_id", row.text(unit::ID) },
        { "artifact_id", unitId.empty() ? row.text("id") : "" }, { "new", given.isFirst } });
}

}

Drawing readDrawing(Call& call, const Row& content, int earlierDraws)
{
    // Any type but "simple" is taken for a combination, which decides both the request's key and
    // the table.
    const bool isSimple = content.text("type") == "simple";
    const std::string id = content.text("id");
    require(call.params.text(isSimple ? "simple_gacha_id" : "combination_gacha_id") == id, BAD_REQUEST,
        "the gacha has no such draw");
    const Row row = call.tables.find(isSimple ? "simple_gacha" : "combination_gacha", id);
    return isSimple ? readSimple(call, SimpleGacha(row.getSource()), content.text("ui_type") == "single", earlierDraws)
                    : readCombination(call, CombinationGacha(row.getSource()), earlierDraws);
}

korvan::JsonPtr drawFrom(Call& call, const std::vector<PoolDraw>& pools)
{
    auto envelopes = json::array();
    for (const auto& [poolId, count] : pools) {
        // Read once for all draws from the pool. A lot stays in after it is drawn, so it can come
        // again at the same odds.
        const std::vector<Row> lots = getLots(call, poolId);
        for (int drawn = 0; drawn < count; ++drawn)
            json::append(envelopes, giveLot(call, drawLot(call, lots)));
    }
    return envelopes;
}

}
