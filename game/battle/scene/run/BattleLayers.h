#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeActionLayer;
class BikeBackgroundEffectLayer;
class BikeBackgroundLayer;
class BikeBlackOutLayer;
class BikeColorBlinkLayer;
class BikeEnemyLayer;
class BikeFeverBackgroundLayer;
class BikeFieldEffectLayer;
class BikeHudEffectLayer;
class BikeHudLayer;
class BikeMultiSkillBackgroundLayer;
class BikeQuest;
class BikeRemoteUnitLayer;
class BikeSoundController;
class BikeTypographyLayer;
class BikeUnitEffectLayer;
class BikeUnitLayer;
class SpecialSkillAnimLayer;

// The layers of a battle, which are children of its scene. A continue builds them all anew.
class BattleLayers {
public:
    // What the scene lays over them.
    enum ZOrder { STORY = 19, LOSE_SCREEN, TUTORIAL, RESULT = 23, PAUSE_MENU, BLACK_OVERLAY, LAST_STORY, BARS = 100 };

    // False when one of them can't be made.
    bool build(engine::Node& scene, const AssetToken& token, const BikeQuest& quest);
    void remove();

    // All but the ride field, which the ride steps, and the cut-ins.
    void update(float seconds) const;
    void updateHud(float seconds) const;

    BikeSoundController* sound = nullptr;
    BikeBackgroundLayer* background = nullptr;
    BikeFieldEffectLayer* fieldEffect = nullptr;
    BikeFeverBackgroundLayer* feverBackground = nullptr;
    BikeBlackOutLayer* blackOut = nullptr;
    BikeMultiSkillBackgroundLayer* multiSkillBackground = nullptr; // only in a multiplayer quest
    BikeBackgroundEffectLayer* backgroundEffect = nullptr;
    engine::Node* battleAnim = nullptr;
    BikeBackgroundLayer* backgroundSub = nullptr; // only on some stages
    BikeEnemyLayer* enemy = nullptr;
    BikeUnitLayer* unit = nullptr;
    BikeRemoteUnitLayer* remoteUnit = nullptr; // only in a multiplayer quest
    BikeUnitEffectLayer* unitEffect = nullptr;
    BikeActionLayer* action = nullptr;
    BikeHudLayer* hud = nullptr;
    BikeHudEffectLayer* hudEffect = nullptr;
    BikeColorBlinkLayer* colorBlink = nullptr;
    BikeTypographyLayer* typography = nullptr;
    SpecialSkillAnimLayer* specialSkill = nullptr;

private:
    std::vector<engine::Ref<engine::Node>> all;
};

}
