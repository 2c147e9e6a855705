#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <unordered_map>

namespace engine {
class Sprite;
}

namespace korvan {

class AbilityMaster;
class SkillMaster;
class UnitNode;

// Explains one ability in the middle of the screen: what it does, the skill that it puts in another's place, and what
// it takes to raise it, each material with how many the player has. It knows the units as they were when it was made.
class AbilityInfoNode : public engine::Node {
public:
    using UnitCounts = std::unordered_map<std::string, int>; // by unit master id

    // `isFriend`: about another player's unit, whose materials are nobody's business.
    static engine::Ref<AbilityInfoNode> create(const AssetToken& token, UnitCounts unitCounts, bool isFriend)
    {
        return engine::make<AbilityInfoNode>(token, std::move(unitCounts), isFriend);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<AbilityMaster>& ability, int level);
    AbilityInfoNode(const AssetToken& token, UnitCounts unitCounts, bool isFriend);

    // Level 0 is an ability that still sleeps. The skill level is that of the unit.
    void show(const std::shared_ptr<AbilityMaster>& ability, int level, int skillLevel);

    LayoutLoaderNode* getNode() const { return layout; }
    engine::Sprite* getIconSprite() const { return iconSprite; }
    const std::vector<engine::Node*>& getMaterialUnitNodes() const { return materialFrames; }

private:
    void addMaterialFrames();
    void showIcon(const AbilityMaster& ability);
    bool showChangedSkill(const AbilityMaster& ability, int level, int skillLevel);
    void nameChangedSkill(const SkillMaster* skill, int skillLevel);
    void showMaterials(const AbilityMaster& ability, int level);
    void placeInTheMiddle(bool changesSkill);

    AssetToken token;
    UnitCounts unitCounts;
    bool isFriend;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<engine::Sprite> iconSprite;
    engine::Node* materials = nullptr;
    engine::Point materialHome; // under a changed skill
    std::vector<engine::Node*> materialFrames;
};

}
