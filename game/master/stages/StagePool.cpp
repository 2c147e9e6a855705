/*
 * Keeps the pieces by level together with the merged contents of all of them, and draws one at
 * random for a ride.
 */
#include "game/master/stages/StagePool.h"

#include "game/base/Random.h"
#include "game/master/row/Relations.h"

#include <algorithm>

namespace korvan {

const StagePool::Parts& StagePool::getParts(int level) const
{
    // Level -1 reads list 0 and level 12 reads list 9.
    return partsByLevel[std::clamp(level, 0, LEVELS - 1)];
}

std::shared_ptr<StagePartsMaster> StagePool::getRandomMapParts(int level) const
{
    const Parts& parts = getParts(level);
    if (parts.empty())
        return nullptr;
    return parts[Random::getInstance()->getRandomInt(0, static_cast<int>(parts.size()) - 1)];
}

void StagePool::fill(int level, const std::vector<std::string>& ids)
{
    partsByLevel[level] = getExisting<StagePartsMaster>(ids);
    // Each part is used without a test, which relies on getExisting giving no null.
    for (const auto& part : partsByLevel[level])
        contents.add(part->getContents());
}

}
