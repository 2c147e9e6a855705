#pragma once

#include "game/master/enemies/EnemyMaster.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// Enemies with weights, of which a battle meets one.
class EnemyGroupMaster : public JsonRow<EnemyGroupMaster, MasterTypes::TYPE_ENEMY_GROUP> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }

    // All that it can give.
    std::vector<std::shared_ptr<EnemyMaster>> getEnemies() const;

    // Drawn with the C library's lrand48, which srand48 seeds. Null when no enemy has any weight.
    std::shared_ptr<EnemyMaster> getRandomEnemy() const;
};

}
