/*
 * Keeps the bike's passing effects as plain values, each with its getter and setter. No setter
 * touches another value, so effects that belong together must be set together by the caller. Of
 * all these, only the inserted enemy part and its flag go into the saved run.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace korvan {

class BikePartsSkillCritical;

// What the bike has for a while: the effects of items, fever, the boosts of its parts, and the road that an enemy has
// put before it. A continue takes it all away.
class BikePowers {
public:
    using Criticals = std::vector<std::shared_ptr<BikePartsSkillCritical>>;

    bool getFlying() const { return flying; }
    void setFlying(bool flag) { flying = flag; }
    bool getMagnet() const { return magnet; }
    void setMagnet(bool flag) { magnet = flag; }
    int getRubMagnet() const { return rubMagnet; }
    void setRubMagnet(int value) { rubMagnet = value; }
    bool getInvincible() const { return invincible; }
    void setInvincible(bool flag) { invincible = flag; }
    bool getEternalInvincible() const { return eternalInvincible; }
    void setEternalInvincible(bool flag) { eternalInvincible = flag; }
    bool getIsEnhancedInvisible() const { return isEnhancedInvisible; }
    void setIsEnhancedInvisible(bool flag) { isEnhancedInvisible = flag; }
    bool getFever() const { return fever; }
    void setFever(bool flag) { fever = flag; }

    const Criticals& getCriticalList() const { return criticalList; }
    // Replaces the whole list. The skills are held by shared pointers, so a copy of the list still
    // refers to the same ones.
    void setCriticalList(Criticals value) { criticalList = std::move(value); }
    const Criticals& getSkillCriticalList() const { return skillCriticalList; }
    void setSkillCriticalList(Criticals value) { skillCriticalList = std::move(value); }

    bool getIsEnemySkillStageParts() const { return isEnemySkillStageParts; }
    void setIsEnemySkillStageParts(bool flag) { isEnemySkillStageParts = flag; }
    const std::string& getInsertedEnemyPart() const { return insertedEnemyPart; }
    void setInsertedEnemyPart(std::string value) { insertedEnemyPart = std::move(value); }

    // In place of the quest's own.
    const std::optional<int>& getKnockBackDistanceOverride() const { return knockBackOverride; }
    // A distance of 0 is an override too: only the reset brings back the quest's own. A second
    // call replaces the first, and nothing is stacked.
    void enableKnockBackDistanceOverride(int distance) { knockBackOverride = distance; }
    void disableKnockBackDistanceOverride() { knockBackOverride.reset(); }

    // Hands out references, so the same visit can write the fields or fill them, without going
    // through the setters. Whatever isn't named here, such as fever or the magnets, is not brought
    // back by a restore.
    void visitSavedFields(auto visit)
    {
        visit("insertedEnemyPart", insertedEnemyPart);
        visit("isEnemySkillStageParts", isEnemySkillStageParts);
    }

private:
    // The defaults mean no effect at all, so a newly made object is also the cleared state.
    bool flying = false;
    bool magnet = false;
    int rubMagnet = 0;
    bool invincible = false;
    bool eternalInvincible = false;
    bool isEnhancedInvisible = false;
    bool fever = false;
    Criticals criticalList;
    Criticals skillCriticalList;
    bool isEnemySkillStageParts = false;
    std::string insertedEnemyPart;
    std::optional<int> knockBackOverride;
};

}
