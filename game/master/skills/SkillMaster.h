#pragma once

#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/growth/SkillWaitGrowthMaster.h"

#include <set>

namespace korvan {

class BikeAssetFeature;
class BikePartsSkillMaster;

// What a unit or an artifact does when its turn comes: a list of effects, and the turns it needs to charge.
class SkillMaster : public SharedRow<PackedRow<SkillMaster, rows::Skill>> {
public:
    using Components = std::vector<std::shared_ptr<SkillComponentMaster>>;

    explicit SkillMaster(Source source);

    // The slowing of enemies by a bike part, as an effect that the battle can run.
    static std::shared_ptr<SkillComponentMaster> generateSkillComponentByBikePartsSkill(
        const BikePartsSkillMaster& skill);

    // One of the five plain attacks, one for each element. No row of a unit names them.
    static bool isNormalAttack(std::string_view id);

    rows::Skill getFbsSkillMaster() const { return row; }
    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    int getMaxLevel() const { return static_cast<int>(row.max_level()); }
    const Components& getSkillComponentMasterList() const { return components; }

    // Null when the row names none.
    const std::shared_ptr<SkillWaitGrowthMaster>& getSkillWaitGrowthMaster() const { return waitGrowth; }

    // A unit with a sphere skill raises other skills when it is used as material: the listed ones, or any.
    bool isSkillSphere() const { return row.is_sphere() || !getComposableSkillMasterIds().empty(); }
    std::vector<std::string> getComposableSkillMasterIds() const { return row.composable_skill_master_ids(); }

    // Whether its effects make one action rather than one each.
    bool isContinuousSkill() const;
    bool isMultiSkill() const;

    // Both take in the artifacts that the skill generates, and theirs in turn.
    void getRequiredAssets(std::set<std::string>& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

private:
    Components components;
    std::shared_ptr<SkillWaitGrowthMaster> waitGrowth;
    bool isAlwaysContinuous = false;
};

}
