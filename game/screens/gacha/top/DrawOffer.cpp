/*
 * Prices a draw in steps whose order matters: the discount is taken from the price before a simple
 * draw of several multiplies it by the count that the purse allows.
 */
#include "game/screens/gacha/top/DrawOffer.h"

#include "game/master/gacha/GachaContent.h"

#include <algorithm>

namespace korvan {

namespace {

int countAffordable(const SimpleGacha& detail, int unitPrice, long purse)
{
    const long most = detail.getMaxAcquirement();
    // A free draw skips the division and gets the full count.
    return static_cast<int>(unitPrice > 0 ? std::min(purse / unitPrice, most) : most);
}

}

DrawOffer::DrawOffer(const GachaContent& draw, int drawnBefore, long purse)
{
    const auto detail = draw.getGachaDetail();
    const int regular = detail->getPrice();
    price = detail->getPriceAfter(drawnBefore);
    // A price of 200 instead of 300 gives 33, since the cast drops the fraction.
    if (regular > 0)
        discount = static_cast<int>(100 - static_cast<float>(price) * 100 / static_cast<float>(regular));

    if (draw.getType() == GachaType::COMBINATION) {
        count = draw.getCombinationGacha()->getTotalAcquirement();
    } else if (draw.getUiType() == GachaUiType::SINGLE) {
        count = 1;
    } else {
        // With a purse of 1000, a price of 300 and a limit of 10, count is 3 and price 900. With a
        // purse of 250 both are 0 and canPay is still true, so callers must check count as well.
        count = countAffordable(*draw.getSimpleGacha(), price, purse);
        price *= count;
    }
    canPay = price <= purse;
}

}
