#pragma once

#include "game/battle/rules/BattleScript.h"

namespace korvan {

// How the opening hears of its battle. What follows from it is the OpeningManager's to say.
class OpeningScript : public BattleScript {
public:
    bool canBePaused() const override { return false; }
    bool isSaved() const override { return false; }
    bool showsEnemyFirst() const override { return true; }

    void onStart(engine::Node& hudEffects) override;
    void onRidden(engine::Node& background, float distance) override;
    bool onAction(const BikeBattleAction& action) override;
    void onEnemyChanged(engine::Node& hud) override;
    void onEnemyStoryTold() override;
};

}
