#pragma once

#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "tests/support/FixedRun.h"
#include "tests/support/Screen.h"

namespace support {

// A real run behind the HUD and its effect layer, which each frame steps as the battle scene would. Nothing else moves:
// the test changes `state` and looks.
class HudStage : public Screen {
public:
    using Run = FixedRun;

    using Screen::Screen;

    // Two steps, for a test that changes the run before the HUD sees it.
    void startRun(const Run& run);
    void showHud();
    void open(const Run& run)
    {
        startRun(run);
        showHud();
    }

    void stepHud(float seconds);
    void hit(const korvan::DamageLabelArgs& args) { effects->addDamageLabel(hud->playDamageLabel(args)); }

    // A buff of that kind, by the first unit, that lasts for some seconds.
    static std::shared_ptr<korvan::BikeBuff> makeBuff(
        korvan::SkillComponentType type, float value = 1.5f, float seconds = 60);
    static std::shared_ptr<korvan::BikeBuff> makeBuff(korvan::EnemySkillType type, float value = 1, float seconds = 60);
    // Fills both rows of icons.
    void addManyBuffs();

    // A node of the centre panel.
    template <class T = engine::Node>
    T* part(int tag) const
    {
        return hud->getFaceNodes().front()->getParent()->getChildByTag<T>(tag);
    }
    std::string textOf(int tag) const { return std::string(part(tag)->getReadableText()); }

    korvan::BikeState& state = *korvan::BikeState::getInstance();
    korvan::BikeHudLayer* hud = nullptr;
    korvan::BikeHudEffectLayer* effects = nullptr;
    int touchesOnTheRoad = 0;
};

}
