/*
 * Declares the object that orders the turns of a fight; the scene's idle and unit animation states
 * each call one public method per frame.
 */
#pragma once

namespace korvan {

class ActionPlayer;
class BikeBattleAction;
class Defeat;
class EnemyDistance;
class RideEvents;
struct BattleRun;

// While an enemy stands: decides whose action plays next, until one side has fallen.
class TurnOrder {
public:
    TurnOrder(BattleRun& run, ActionPlayer& actions, EnemyDistance& distance, const RideEvents& events, Defeat& defeat)
        : run(run)
        , actions(actions)
        , distance(distance)
        , events(events)
        , defeat(defeat)
    {
    }

    // Its states
    void updateIdleState();
    void updateAnimationUnit();

private:
    void updateDecidedBattle();
    bool playNextAction();
    bool prepareEnemyAction(BikeBattleAction& action) const;
    bool waitForOtherPlayers();
    void updateBikeState();

    // All five are references, so the objects behind them must outlive this one, and it can't be
    // assigned anew.
    BattleRun& run;
    ActionPlayer& actions;
    EnemyDistance& distance;
    const RideEvents& events;
    Defeat& defeat;
};

}
