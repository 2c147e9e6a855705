/*
 * Turns the spend unit's text into its enum value and prices a draw by how many came before it.
 */
#include "game/master/gacha/GachaDetail.h"

namespace korvan {

GachaSpendUnit GachaDetail::getSpendUnit() const
{
    return valueOf(GACHA_SPEND_UNITS, getSpendUnitString(), GachaSpendUnit::OTHER);
}

int GachaDetail::getPriceAfter(int draws) const
{
    // With special prices 10 and 50, a count of 0 costs 10, 1 costs 50, and 2 costs the regular
    // price.
    return draws >= 0 && draws < std::ssize(specialPrices) ? specialPrices[static_cast<size_t>(draws)] : getPrice();
}

std::vector<int> GachaDetail::readSpecialPrices() const
{
    const std::vector<float> prices = numbers("special_price_sequence");
    return { prices.begin(), prices.end() };
}

}
