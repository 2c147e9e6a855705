#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <deque>
#include <functional>
#include <string>

namespace korvan {

class SkillProhibitionMaster;

// What lies on the party for a while: buffs and debuffs, the field, spheres that all take one element, forbidden
// skills, and the effects of items that wait for their turn.
class PartyEffects {
public:
    using Buff = std::shared_ptr<BikeBuff>;

    // An item's effect that couldn't start when it was taken.
    struct QueuedSkill {
        SkillComponentType skillType = SkillComponentType::UNKNOWN;
        float param = 0;
        std::shared_ptr<SkillComponentMaster> skillComponent;
    };

    const BikeBuffs& getBuffs() const { return buffs; }
    void setBuffs(BikeBuffs value) { buffs = std::move(value); }
    const std::shared_ptr<BikeFieldBuff>& getFieldBuff() const { return fieldBuff; }
    void setFieldBuff(std::shared_ptr<BikeFieldBuff> value) { fieldBuff = std::move(value); }

    // By its kind, the new one replaces one that is there, merges with it or is dropped.
    void addBuff(const Buff& buff);
    void addFieldBuff(std::shared_ptr<BikeFieldBuff> newField);

    // Expired ones count too, until they are cleared.
    bool haveBuff(SkillComponentType type) const { return getBuff(type) != nullptr; }
    bool haveBuff(EnemySkillType type) const;
    Buff getBuff(SkillComponentType type) const;

    // Whether the buff applies to it; nothing changes.
    static bool enableBuff(const std::shared_ptr<BikeUnit>& unit, const Buff& buff);
    static bool enableBuff(const std::shared_ptr<BikeEnemy>& enemy, const Buff& buff);
    float calcBuffHealRatio() const;

    void removeBuff(EnemySkillType type);
    void removeBuff(SkillComponentType type);
    void removeBuffIfExpired(Buff buff);
    void removeBuffByDespel();
    void removeDebuffByEsuna();

    // A generated artifact is there as long as the buff that came with it.
    bool isGeneratingAf() const;
    float getGenerateAfRemainTime() const;

    // What a debuff has taken off the maximum HP. It ends with the debuff.
    int getMaxHpLimiedAmount() const { return maxHpLimitedAmount; }

    static constexpr Element NO_ELEMENT = Element(8);

    void setFixedSphereElement(Element element, int seconds);
    Element getFixedSphereElement() const { return sphereChange.element; }
    bool canChangeSpheres() const; // another player's change doesn't stand in the way
    int getSphereSkillSubjectIndex() const { return sphereChange.subjectIndex; }
    void setSphereSkillSubjectIndex(int value) { sphereChange.subjectIndex = value; }
    int getSphereSkillSubjectAfIndex() const { return sphereChange.subjectAfIndex; }
    void setSphereSkillSubjectAfIndex(int value) { sphereChange.subjectAfIndex = value; }
    int getSphereSkillSubjectPlayerNr() const { return sphereChange.subjectPlayerNr; }
    void setSphereSkillSubjectPlayerNr(int value) { sphereChange.subjectPlayerNr = value; }

    void addProhibitedSkillByType(const std::string& prohibitionId);
    void removeProhibitedSkillByType(const std::string& prohibitionId);
    bool isProhibited(const std::shared_ptr<SkillMaster>& skill) const; // false for none
    const std::vector<std::shared_ptr<SkillProhibitionMaster>>& getProhibitedSkills() const { return prohibitedSkills; }

    void enqueueItemSkill(SkillComponentType type, float param, std::shared_ptr<SkillComponentMaster> component);
    const std::deque<QueuedSkill>& getItemSkillQueue() const { return itemSkillQueue; }
    bool isItemSkillQueueEmpty() const { return itemSkillQueue.empty(); }
    // The queue must have that entry: the oldest, or the one at `position`.
    void peekItemSkill(SkillComponentType* type, float* param, std::shared_ptr<SkillComponentMaster>* component) const;
    QueuedSkill dequeueItemSkill(size_t position = 0);

    void visitSavedFields(auto visit) { visit("maxHpLimitedAmount", maxHpLimitedAmount); }

protected:
    void ageEffects(float seconds); // expired buffs stay until they are removed
    void removeExpiredBuffs(); // but for death timers
    Buff takeFinishedDeathTimer(); // null while there is none
    void removeGenerateAfBuffs();
    void setMaxHpLimitedAmount(int value) { maxHpLimitedAmount = value; }
    void clearProhibitedSkills() { prohibitedSkills.clear(); }

private:
    struct SphereChange {
        Element element = NO_ELEMENT;
        float seconds = 0;
        int subjectIndex = -1;
        int subjectAfIndex = -1;
        int subjectPlayerNr = -1;
    };

    template <class Test>
    void dropBuffs(Test goes);
    void liftUnheldMaxHpLimit();

    BikeBuffs buffs;
    std::shared_ptr<BikeFieldBuff> fieldBuff;
    int maxHpLimitedAmount = 0;
    SphereChange sphereChange;
    std::vector<std::shared_ptr<SkillProhibitionMaster>> prohibitedSkills;
    std::deque<QueuedSkill> itemSkillQueue;
};

}
