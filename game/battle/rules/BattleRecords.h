#pragma once

#include <memory>
#include <vector>

// The names of a battle's records and of their lists, for headers that only pass them on.
namespace korvan {

class BikeAf;
class BikeBattleAction;
class BikeBuff;
class BikeEnemy;
class BikeFieldBuff;
class BikeLeaderSkillComponent;
class BikePartsSkill;
class BikeUnit;
class EnemySkillMaster;
class SkillComponentMaster;
class SkillMaster;

using BikeAfs = std::vector<std::shared_ptr<BikeAf>>;
using BikeBuffs = std::vector<std::shared_ptr<BikeBuff>>;
using BikeLeaderSkillComponents = std::vector<std::shared_ptr<BikeLeaderSkillComponent>>;
using BikePartsSkills = std::vector<std::shared_ptr<BikePartsSkill>>;
using BikeUnits = std::vector<std::shared_ptr<BikeUnit>>;
using SharedEnemySkill = std::shared_ptr<const EnemySkillMaster>;

}
