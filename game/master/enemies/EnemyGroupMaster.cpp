/*
 * Lists a group's enemies and draws one at random in proportion to its weight.
 */
#include "game/master/enemies/EnemyGroupMaster.h"

#include "game/base/Json.h"

#include <algorithm>
#include <cstdlib>

namespace korvan {

namespace {

json_int_t weightOf(const json_t* value)
{
    // Jansson gives 0 for a value that isn't an integer; negative weights are raised to 0 so they
    // can't distort the total.
    return std::max<json_int_t>(json_integer_value(value), 0);
}

}

std::vector<std::shared_ptr<EnemyMaster>> EnemyGroupMaster::getEnemies() const
{
    std::vector<std::shared_ptr<EnemyMaster>> enemies;
    for (auto [id, weight] : json::members(value("enemy_map"))) {
        if (auto enemy = EnemyMaster::get(std::string(id)))
            enemies.push_back(std::move(enemy));
    }
    return enemies;
}

std::shared_ptr<EnemyMaster> EnemyGroupMaster::getRandomEnemy() const
{
    const json::members enemies(value("enemy_map"));
    json_int_t total = 0;
    for (auto [id, weight] : enemies)
        total += weightOf(weight);
    if (total == 0)
        return nullptr;

    json_int_t drawn = lrand48() % total;
    for (auto [id, weight] : enemies) {
        // With weights 3, 0 and 2, draws 0 to 2 pick the first and 3 to 4 the third.
        drawn -= weightOf(weight);
        if (drawn < 0)
            return EnemyMaster::get(std::string(id));
    }
    return nullptr;
}

}
