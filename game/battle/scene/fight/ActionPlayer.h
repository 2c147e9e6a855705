#pragma once

#include "engine/base/Ref.h"
#include "game/battle/actions/SkillEffectSequence.h"

#include <memory>
#include <optional>

namespace korvan {

class BattleAnimRenderer;
class BattleStories;
class BikeBattleAction;
struct BattleRun;

// Plays the actions of the battle, one after another, each through a renderer of its own.
class ActionPlayer {
public:
    using Action = std::shared_ptr<BikeBattleAction>;

    ActionPlayer(BattleRun& run, BattleStories& stories);
    ~ActionPlayer();

    void playUnitAnimation(const Action& action);
    void playEnemyAnimation(const Action& action);
    void playPoisonDeadAnimation(const Action& action);
    // That which the run's script has held.
    void playHeldAction();

    void update();
    void release();
    // What hasn't taken effect yet will play again.
    void drop();

    // Null while nothing plays.
    const Action& getCurrentAction() const { return playing.action; }
    BattleAnimState getBattleAnimState() const { return playing.step; }
    bool isRideHeld() const;
    bool isEnemyCountPaused() const;

private:
    struct Playing {
        Action action;
        engine::Ref<BattleAnimRenderer> renderer;
        std::optional<SkillEffectSequence> sequence;
        BattleAnimState step = BattleAnimState::NONE;
        bool isStepFinished = false;
        bool continuesToNextAction = false;
        bool isNovelPlaying = false;
    };

    bool isAnotherBattleSkillQueued() const;
    void playPartyAction(const Action& action, bool announcesSummon);
    bool setupBattleAnimation(const Action& next);
    void skipAction(const Action& action);
    bool updateBattleAnimationState();
    void playRendererNovel();
    bool finishBattleAnimation();
    void updateEndEffect();
    void putCurrentActionBack();

    BattleRun& run;
    BattleStories& stories;
    Playing playing;
};

}
