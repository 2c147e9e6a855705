#include "game/master/enemies/EnhanceEnemyMaster.h"

#include <algorithm>
#include <climits>

namespace korvan {

namespace {

// HP may be written as a real, and runs beyond what a float counts exactly.
int wholeHp(double hp)
{
    return static_cast<int>(std::clamp<double>(hp, INT_MIN, INT_MAX));
}

}

EnhanceEnemyMaster::EnhanceEnemyMaster(Source source)
    : JsonRow(std::move(source))
{
    solo = { wholeHp(number("max_hp")), integer("attack"), integer("defense") };
    multi = { wholeHp(number("multi_max_hp")), integer("multi_attack"), integer("multi_defense") };
}

}
