#pragma once

#include "game/battle/actions/BattleAnimRenderer.h"
#include "game/battle/hud/DamageLabelArgs.h"
#include "game/battle/rules/BattleRecords.h"

namespace korvan {

// The base of all renderers of the party's actions: the cut-ins, who steps in and out, the effects that stay on the
// party's side and the pieces of a hit on the enemy. By itself it plays summons, cut-ins, failed skills and effects
// without an animation.
class BattleAnimUnitBase : public BattleAnimRenderer {
public:
    using BattleAnimRenderer::BattleAnimRenderer;

    // What has been dealt by then counts for the others too.
    void cutShort() override;

protected:
    bool updateCutInSpecial(float seconds) override;
    bool updateCutInMultiSkill(float seconds) override;
    bool updateFailedSkill(float seconds) override;
    bool updateMiruSummon(float seconds) override;
    bool updateSwitchSubject(float seconds) override;
    bool updateSwitchLeader(float seconds) override;
    bool updateNoneEffect(float seconds) override;

    // The effect that is played. A normal attack's may change until its bullet leaves.
    std::shared_ptr<SkillComponentMaster> getComponent() const;

    // The local leader acts where it stands; anybody else steps in.
    bool isLeaderActing() const;
    Node* getPerformer() const;
    // Puts whoever steps in on the layer, still clear.
    void showPerformer() const;
    // Fades the performer out, `elapsed` after it has begun to leave, and then takes it away. True until then.
    bool updatePerformerExit(float elapsed);

    // Effects on the party's side

    // The one of the effect's category, if there is one. The action is done in any case.
    void execEffect();
    void execItem();
    void execSphere();
    void execHeal();
    void execBuff();
    void execRiskDamage();
    void execCounteract();

    // A hit on the enemy

    float calcDistanceRatio() const;
    bool isEnemyShielded() const;
    bool isEnemyLongDistance() const;
    Element getAttackElement() const;

    // Of `hit`, on the enemy or at this player's place in a multiplayer quest.
    DamageLabelArgs describeHit() const;
    // Together with the combo, unless it is a miss.
    void showHitLabel(const DamageLabelArgs& label);
    // The shield takes the hit or, if the enemy has it no longer, breaks.
    void playShieldEffect(Point place, float scale) const;

    // For hits of which the room hears as a sum.
    void addToReport(int damage);
    void sendReport();

    Point attackSpritePosition; // of the performer's picture in its node, once it has stepped in

private:
    // Something that the step waits for; call the result when it has ended. To drop it ends the wait as well: a layer
    // that is busy with another cut-in does.
    std::function<void()> awaitEnd();
    void openTurn() const;
    void raiseSubjectFace() const;
    void startMultiCutIn();
    void beginSwitchSubject();

    int awaitedEnds = 0;
    int unreportedDamage = 0;
};

}
