#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleRecords.h"

namespace engine {
class Label;
}

namespace korvan {

class BikeFaceNode;

// The plate that says who has hit, in a multiplayer quest: the player's name or the skill's, and a face at `x`.
class BikeMultiDamageLabel : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);
    bool init(const AssetToken& token);

    void setUpNormalAttack(const std::string& name, const std::shared_ptr<BikeUnit>& unit, float x, bool hidesFace);
    void setUpUnitSkill(const std::string& name, const std::shared_ptr<BikeUnit>& unit, float x);
    void setUpAfSkill(const std::string& name, const std::shared_ptr<BikeAf>& af, float x);

    // How far the plate behind a skill's name is stretched.
    static float getSkillNameBackSpriteScale(const std::string& text);

private:
    void showName(engine::Label* label, const std::string& name, float plateScale);
    void placeFace(float x);

    engine::Label* userName = nullptr;
    engine::Label* skillName = nullptr;
    Node* plate = nullptr;
    BikeFaceNode* face = nullptr;
};

}
