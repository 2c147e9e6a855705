/*
 * Resolves a plan's gacha ids and drops the gachas whose provision percentage isn't enabled.
 */
#include "game/master/gacha/GachaPlan.h"

#include "game/master/gacha/Gacha2.h"
#include "game/master/row/Relations.h"

namespace korvan {

std::vector<std::shared_ptr<Gacha2>> GachaPlan::getBelongedGachaList() const
{
    auto gachas = getExisting<Gacha2>(row.gacha_ids());
    std::erase_if(gachas, [](const auto& gacha) { return !gacha->isProvisionPercentageEnabled(); });
    return gachas;
}

}
