#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class AbilityMaster;

// The icon of an ability: lit from behind once it is awake, grey while it is dormant.
class AbilityIconNode : public engine::Node {
public:
    static engine::Ref<AbilityIconNode> create(const AssetToken& token) { return engine::make<AbilityIconNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<AbilityMaster>& ability);
    explicit AbilityIconNode(AssetToken token);

    // Call it once, with the node in its parent, whose middle it takes. Level 0 is dormant.
    void setInfo(const std::shared_ptr<AbilityMaster>& ability, int newLevel);

    engine::Sprite* getIconSprite() const { return iconSprite; }
    const std::shared_ptr<AbilityMaster>& getAbilityMaster() const { return abilityMaster; }
    int getLevel() const { return level; }

private:
    void addLight();

    AssetToken token;
    engine::Ref<engine::Sprite> iconSprite;
    std::shared_ptr<AbilityMaster> abilityMaster;
    int level = 0;
};

}
