#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/master/abilities/AbilityUtil.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <map>

namespace korvan {

class BikeBox;
class BikeQuest;

// Who rides: the units and the artifacts, and the skills that they, their leader and the bike's parts bring along.
class RunParty {
public:
    using Unit = std::shared_ptr<BikeUnit>;
    using Component = std::shared_ptr<SkillComponentMaster>;

    // What the units' abilities make of the spheres of one element.
    struct abilitySphereStrength {
        Element element = Element::FIRE;
        float ratio = 0;
        float agility = 0;
    };

    const BikeUnits& getUnits() const { return units; } // the leader first, the supporter last
    const Unit& getLeaderUnit() const { return leaderUnit; }
    const Unit& getSupporterUnit() const { return supporterUnit; }
    bool hasSkill(SkillComponentType type) const;
    bool hasElementUnit(Element element) const;
    int getUnitPosition(const Unit& unit) const;

    // Seats the members and, after them, the quest's supporter. False when that is nobody.
    bool seatUnits(BikeUnits members, const BikeQuest& quest);

    // The forms that the units can take.
    const BikeUnits& getAfterTransformationUnits() const { return afterTransformationUnits; }
    void prepareTransformations(bool isMultiplay, int transformedUnitIndex); // that one has taken its form already
    void resetDeckOnQuestEnd();

    const BikeAfs& getAfs() const { return afs; }
    void setAfs(BikeAfs value) { afs = std::move(value); }
    // A generated artifact lasts as long as the buff that came with it.
    void addAfFromGenerateAf(std::shared_ptr<BikeAf> af) { afs.push_back(std::move(af)); }

    void collectLeaderSkills(const BikeQuest& quest);
    const BikeLeaderSkillComponents& getLeaderSkillComponentList() const { return leaderSkillComponentList; }
    bool getEnableNotFriendLeaderSkill() const { return enableNotFriendLeaderSkill; }
    void setEnableNotFriendLeaderSkill(bool flag) { enableNotFriendLeaderSkill = flag; }
    int calcLastLeafCount() const { return sumLastLeaves(false); }
    int calcLastLeafCountSupporter() const { return sumLastLeaves(true); }

    float getTrapDamageCutRate() const;
    float getAbilitySphereStrengthRatio(Element element) const { return findSphereStrength(element).ratio; }
    float getAbilitySphereStrengthAgility(Element element) const { return findSphereStrength(element).agility; }

    void skillWaitDownByItem();
    void skillWaitDownBySkill(const Component& component, int amount);
    void skillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);
    bool canApplySkillWaitDownSkill(const Component& component, const Unit& unit, int level = 0) const;
    bool canApplySkillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill, const Unit& unit) const;

    const BikePartsSkills& getBikePartsSkillList() const { return bikePartsSkillList; }
    void setBikePartsSkillList(BikePartsSkills value) { bikePartsSkillList = std::move(value); }
    void setupBikePartsSkillList(const std::shared_ptr<BikeBox>&, bool) { bikePartsSkillList.clear(); }
    int calcChainGuardCount(); // uses up the parts' skills that it counts

    void visitSavedFields(auto visit) { visit("enableNotFriendLeaderSkill", enableNotFriendLeaderSkill); }

protected:
    void seatUnit(Unit unit); // in the place of the one that has its index
    void dropGeneratedAfs();
    void changeVoices(); // as a leader skill may ask for
    void calcSphereStrengths();
    int sumAbilities(AbilityFunctionType type) const;
    // Whether the leader's or the supporter's skill leaves the party a last point of HP now.
    bool hasLastLeaf(bool ofSupporter, const PartyStanding& now, const std::shared_ptr<BikeEnemy>& enemy) const;
    void usePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);

private:
    int sumLastLeaves(bool ofSupporter) const;
    abilitySphereStrength findSphereStrength(Element element) const;

    BikeUnits units;
    Unit leaderUnit;
    Unit supporterUnit;
    BikeUnits afterTransformationUnits;
    BikeAfs afs;
    BikeLeaderSkillComponents leaderSkillComponentList;
    bool enableNotFriendLeaderSkill = false;
    std::map<Element, abilitySphereStrength> abilitySphereStrengths;
    BikePartsSkills bikePartsSkillList;
};

}
