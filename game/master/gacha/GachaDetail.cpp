#include "game/master/gacha/GachaDetail.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using enum GachaSpendUnit;

constexpr Word<GachaSpendUnit> SPEND_UNITS[] = {
    { "sc2", SC2 },
    { "hc", HC },
    { "ticket", TICKET },
    { "ring", RING },
};

}

GachaSpendUnit GachaDetail::getSpendUnit() const
{
    return valueOf(SPEND_UNITS, getSpendUnitString(), OTHER);
}

int GachaDetail::getPriceAfter(int draws) const
{
    return draws >= 0 && draws < std::ssize(specialPrices) ? specialPrices[static_cast<size_t>(draws)] : getPrice();
}

std::vector<int> GachaDetail::readSpecialPrices() const
{
    const std::vector<float> prices = numbers("special_price_sequence");
    return { prices.begin(), prices.end() };
}

}
