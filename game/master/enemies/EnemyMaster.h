#pragma once

#include "game/master/enemies/EnemyStats.h"
#include "game/master/enemies/flow/EnemySkillFlowMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// An enemy that a quest can put on the road. It borrows pictures, element and race from a unit. Each `get` gives an
// object of the caller's own; one made during the scripted opening has the opening's HP and attack.
class EnemyMaster : public PackedRow<EnemyMaster, rows::Enemy>, public EnemyStats {
public:
    explicit EnemyMaster(Source source);

    rows::Enemy getFbsEnemyMaster() const { return row; }
    std::string getID() const { return row.id(); }
    std::string getUnitMasterId() const { return row.unit_master_id(); }
    std::string getDropUnitMasterId() const { return row.drop_unit_master_id(); }
    bool getIsLongDistance() const { return row.max_distance() > 0; }
    auto getUnitMaster() const { return UnitMaster::get(getUnitMasterId()); }
    auto getDropUnitMaster() const { return UnitMaster::get(getDropUnitMasterId()); }
    auto getEnemySkillFlowMaster() const { return EnemySkillFlowMaster::get(row.enemy_skill_flow_master_id()); }

    // The flow of a long-distance enemy that has come close; without one it keeps the other.
    auto getCloseEnemySkillFlowMaster() const
    {
        return EnemySkillFlowMaster::get(row.close_enemy_skill_flow_master_id());
    }

    // What a battle with this enemy must prepare. The misc assets are those of its skills' stories.
    void getRequiredAssets(std::set<std::string>& assets) const;
    void getRequiredMiscAssets(std::set<std::string>& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

private:
    std::vector<std::shared_ptr<EnemySkillFlowMaster>> getFlows() const;
};

}
