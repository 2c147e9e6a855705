/*
 * Builds a state whose index fits its list, and derives the current gacha, its plan and that
 * plan's gachas from the two.
 */
#include "game/screens/gacha/loop/GachaState.h"

#include "game/master/gacha/GachaPlan.h"

#include <algorithm>

namespace korvan {

GachaState::GachaState(Gachas offered, int index, State state)
    : state(state)
    , gachas(std::move(offered))
    , provisions(std::make_shared<GachaProvisions>())
{
    std::erase(gachas, nullptr);
    // Counted after the nulls are gone. With 3 gachas, 5 becomes 2 and -1 becomes 0; an empty list
    // also gives 0, so getCurrentGacha checks for that before it indexes.
    viewIndex = std::max(std::min(index, static_cast<int>(gachas.size()) - 1), 0);
}

std::shared_ptr<Gacha2> GachaState::getCurrentGacha() const
{
    return gachas.empty() ? nullptr : gachas[static_cast<size_t>(viewIndex)];
}

std::shared_ptr<GachaPlan> GachaState::getCurrentGachaPlan() const
{
    const auto gacha = getCurrentGacha();
    return gacha ? gacha->getBelongedGachaPlan() : nullptr;
}

GachaState::Gachas GachaState::getGachaListThatHasBelongedCurrentGachaPlan() const
{
    const auto plan = getCurrentGachaPlan();
    return plan ? plan->getBelongedGachaList() : Gachas();
}

}
