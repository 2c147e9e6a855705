#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/battle/rules/state/MaxChainLimitType.h"

namespace korvan {

// How the party fares: its one pool of HP, what guards it, its chain and its combo.
class PartyVitals {
public:
    using MaxChainLimitType = korvan::MaxChainLimitType;

    int getMaxHp() const { return maxHp; }
    float getHp() const { return hp; }
    void setHp(float value) { hp = value; }
    bool isDying() const { return hp / std::max(maxHp, 1) < 0.5f; }
    PartyStanding getStanding() const { return getStandingAt(chain); }
    PartyStanding getStandingAt(int chainOfAction) const { return { maxHp, hp, chainOfAction, combo }; }

    // As often a deadly hit leaves the party 1 HP, by the leader's skill and by the supporter's.
    int getLastLeafCount() const { return lastLeafCount; }
    int getLastLeafCountSupporter() const { return lastLeafCountSupporter; }

    int getChain() const { return chain; }
    int getMaxChain() const { return maxChain; }
    void setMaxChain(int value) { maxChain = value; }
    int getMaxChainLimitCount() const { return maxChainLimitCount; }
    MaxChainLimitType getMaxChainLimitType() const;
    int getChainGuardCount() const { return chainGuardCount; }
    void useChainGuard() { chainGuardCount -= chainGuardCount > 0; }

    int getCombo() const { return combo; }
    void setCombo(int value) { combo = value; }

    void visitSavedFields(auto visit)
    {
        visit("chain", chain);
        visit("maxChain", maxChain);
        visit("maxChainLimitCount", maxChainLimitCount);
        visit("chainGuardCount", chainGuardCount);
        visit("combo", combo);
        visit("lastLeafCount", lastLeafCount);
        visit("lastLeafCountSupporter", lastLeafCountSupporter);
    }

protected:
    static constexpr int NORMAL_CHAIN_LIMIT = 100;

    void setMaxHp(int value) { maxHp = value; }
    void setLastLeafCount(int value) { lastLeafCount = value; }
    void setLastLeafCountSupporter(int value) { lastLeafCountSupporter = value; }
    void setMaxChainLimitCount(int value) { maxChainLimitCount = value; }
    void setChainGuardCount(int value) { chainGuardCount = value; }
    bool changeChain(int value); // true when it is the longest so far
    void raiseCombo(const BikeLeaderSkillComponents& components, const BikeBuffs& buffs); // as far as these allow
    void recoverAll(); // the HP, and the chain that the party once had

private:
    int maxHp = 0;
    float hp = 0;
    int lastLeafCount = 0;
    int lastLeafCountSupporter = 0;
    int chain = 0;
    int maxChain = 0;
    int maxChainLimitCount = NORMAL_CHAIN_LIMIT;
    int chainGuardCount = 0;
    int combo = 0;
};

}
