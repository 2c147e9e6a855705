#pragma once

#include <memory>

namespace engine {
class Node;
}

namespace korvan {

class BikeActionController;
class BikeActionLayer;
class BikeBackgroundEffectLayer;
class BikeBattleAction;
class BikeBlackOutLayer;
class BikeColorBlinkLayer;
class BikeEnemyLayer;
class BikeFieldEffectLayer;
class BikeHudEffectLayer;
class BikeHudLayer;
class BikeRemoteUnitLayer;
class BikeUnitEffectLayer;
class BikeUnitLayer;
class SoulGaugeController;
class SpecialSkillAnimLayer;

// An action, and the parts of the scene on which it is played. They must live as long as its renderer is stepped.
struct BattleAnimRendererArgs {
    std::shared_ptr<BikeBattleAction> action;
    engine::Node* backgroundLayer = nullptr;
    BikeBackgroundEffectLayer* backgroundEffectLayer = nullptr;
    engine::Node* battleAnimLayer = nullptr; // a plain layer for a renderer's own nodes
    BikeFieldEffectLayer* fieldEffectLayer = nullptr;
    BikeUnitLayer* unitLayer = nullptr;
    BikeRemoteUnitLayer* remoteUnitLayer = nullptr; // null outside a multiplayer quest
    BikeEnemyLayer* enemyLayer = nullptr;
    BikeBlackOutLayer* blackOutLayer = nullptr;
    BikeUnitEffectLayer* unitEffectLayer = nullptr;
    BikeActionLayer* actionLayer = nullptr;
    BikeHudLayer* hudLayer = nullptr;
    BikeHudEffectLayer* hudEffectLayer = nullptr;
    BikeColorBlinkLayer* colorBlinkLayer = nullptr;
    SpecialSkillAnimLayer* specialSkillAnimLayer = nullptr;
    BikeActionController* actionController = nullptr;
    std::shared_ptr<SoulGaugeController> soulGaugeController;
};

}
