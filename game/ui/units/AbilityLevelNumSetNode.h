#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class AbilityMaster;
class Unit2;

// The level that a unit has in one of its abilities, in digits, or the mark of the highest. Dormant, it shows nothing.
class AbilityLevelNumSetNode : public engine::Node {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Ability = std::shared_ptr<AbilityMaster>;

    static engine::Ref<AbilityLevelNumSetNode> create(const AssetToken& token, const Unit& unit, const Ability& ability)
    {
        return engine::make<AbilityLevelNumSetNode>(token, unit, ability);
    }
    static void getRequiredAssets(AssetNames& files);
    AbilityLevelNumSetNode(const AssetToken& token, const Unit& unit, const Ability& ability);

    // 0 for an ability that the unit hasn't got.
    static int getLevelOf(const Unit2& unit, const AbilityMaster& ability);
    int getLevel() const { return level; }

private:
    int level;
};

}
