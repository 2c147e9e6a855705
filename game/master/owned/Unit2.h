#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/owned/UnitAbility.h"
#include "game/master/units/UnitMaster.h"

#include <optional>

namespace korvan {

class MaterialStock;
class UnitEvolveMaster;
class UnitMultiEvolveCompoundMaster;
class UnitMultiEvolveMaster;
class UnitTransformationMaster;

// A unit that somebody owns: a row of the unit box joined with its master rows, and all that follows from the two.
// Friends', supporters' and tutorial units are built the same way. Setters only store; `calcParameters` brings the
// derived values up to date and `save` writes the row.
//
// A unit whose kind the tables don't know has no masters and answers as a blank kind would; the factories refuse it.
// Each group of members below has a source file of its own.
class Unit2 {
public:
    using Abilities = std::vector<std::shared_ptr<UnitAbility>>;
    using Units = std::vector<std::shared_ptr<Unit2>>;
    enum GAINED_PROFILE_STATUS { NOT_GAINED, SEEN, GAINED };

    // The row and what is derived from it: Unit2.cpp

    Unit2() = default;
    explicit Unit2(json_t* row);
    Unit2(std::string unitMasterId, int level, int skillLevel, int limitBreakRank, Abilities trueAbilities = {});

    // Each builds a new object. Null for a unit that isn't in the box or whose kind is unknown.
    static std::shared_ptr<Unit2> create(json_t* row);
    static std::shared_ptr<Unit2> get(const std::string& id);

    // The form that `before` transforms into, sharing its id, growth and ability slots. Null when it has none.
    static std::shared_ptr<Unit2> createAfterTransformationUnit(const std::shared_ptr<Unit2>& before);

    JsonPtr toJson() const;
    bool save() const;
    void calcParameters();

    const std::string& getID() const { return id; } // "" for a unit outside the box
    void setID(std::string value) { id = std::move(value); }
    const std::string& getUnitMasterId() const { return unitMasterId; }
    void setUnitMasterId(std::string value) { unitMasterId = std::move(value); }
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    int getSkillLevel() const { return skillLevel; }
    void setSkillLevel(int value) { skillLevel = value; }
    int getCurrentExperience() const { return currentExperience; }
    void setCurrentExperience(int value) { currentExperience = value; }
    int getCurrentSkillExperience() const { return currentSkillExperience; }
    void setCurrentSkillExperience(int value) { currentSkillExperience = value; }
    int getLimitBreakRank() const { return limitBreakRank; }
    void setLimitBreakRank(int value) { limitBreakRank = value; }
    int64_t getCreatedAt() const { return createdAt; }
    void setCreatedAt(int64_t value) { createdAt = value; }
    bool getFavorite() const { return favorite; }
    void setFavorite(bool value) { favorite = value; }

    // The true abilities are all slots of the row; the others are those of them that this kind of unit can use.
    const Abilities& getTrueAbilities() const { return trueAbilities; }
    void setTrueAbilities(Abilities value) { trueAbilities = std::move(value); }
    const Abilities& getAbilities() const { return abilities; }
    void setAbilities(Abilities value) { abilities = std::move(value); }
    int getTrueAbilityTotalLevel() const { return trueAbilityTotalLevel; }
    void setTrueAbilityTotalLevel(int value) { trueAbilityTotalLevel = value; }
    int getAbilityTotalLevel() const { return abilityTotalLevel; } // counts those of the transformed form too
    void setAbilityTotalLevel(int value) { abilityTotalLevel = value; }
    bool checkAvailableAbility(const std::shared_ptr<UnitAbility>& slot) const;
    // Whether this kind of unit can use it, or the form that it transforms into.
    bool hasFormFor(const std::shared_ptr<UnitAbility>& slot) const;

    // The base master has the skills of the row; the other has those that abilities put in their place.
    const std::shared_ptr<UnitMaster>& getUnitMaster() const { return unitMaster; }
    void setUnitMaster(std::shared_ptr<UnitMaster> value) { unitMaster = std::move(value); }
    const std::shared_ptr<UnitMaster>& getBaseUnitMaster() const { return baseUnitMaster; }
    void setBaseUnitMaster(std::shared_ptr<UnitMaster> value) { baseUnitMaster = std::move(value); }

    int getMaxHp() const { return maxHp; }
    int getAttack() const { return attack; }
    int getHeal() const { return heal; }
    int getMaterialExperience() const { return materialExperience; }
    int getPrice() const { return price; }
    bool getCanTransform() const { return transformation != nullptr; }
    std::shared_ptr<UnitTransformationMaster> getUnitTransformationMaster() const { return transformation; }
    const std::shared_ptr<Unit2>& getBeforeTransformationUnit() const { return beforeTransformationUnit; }
    void setBeforeTransformationUnit(std::shared_ptr<Unit2> value) { beforeTransformationUnit = std::move(value); }

    // What abilities and skills give: Unit2Abilities.cpp

    // The sum of the usable abilities' values of a type, or their product for the types that are factors. The forms
    // count only effects that aim at the given elements and races, and each knows its own set of types. The first
    // weighs weakness and resistance against the battle's current enemy.
    float getAbilityValue(AbilityFunctionType type) const;
    float getAbilityValue(AbilityFunctionType type, Element element) const;
    float getAbilityValue(AbilityFunctionType type, Element element, const std::vector<Element>& subElements,
        const std::string& raceId) const;
    float getAbilityValue(AbilityFunctionType type, Element element, const std::vector<Element>& subElements,
        const std::vector<std::string>& raceIds) const;

    bool isChangeSkillAbility() const;
    bool isChangeLeaderSkillAbility() const;
    std::vector<std::string> getRaceMasterIdList() const; // its own race first
    bool isMaterialUnit() const;
    int getArtifactSlot() const;
    bool isSkillSphere() const;
    int getSkillWait() const;
    int getMultiSkillWait() const;

    // Levels, experience and limit break: Unit2Growth.cpp

    bool isLevelMax() const { return level >= master().getMaxLevel(0); }
    bool isLevelMaxLimitBroken() const { return level >= master().getMaxLevel(limitBreakRank); }
    bool isLevelMaxCompletelyLimitBroken() const { return level >= getLevelMaxCompletelyLimitBroken(); }
    int getLevelMaxCompletelyLimitBroken() const { return master().getMaxLevel(master().getMaxLimitBreak()); }
    bool isLevelAndSkillLevelMax() const { return isLevelMaxCompletelyLimitBroken() && isSkillLevelMax(); }
    bool isSkillLevelMax() const;
    bool isTotalAbilityLevelMax() const;
    int getNextExperience() const;
    int getNextSkillExperience() const;
    int getTotalExperience() const;
    int getTotalSkillExperience() const;
    void setMaxStatus();
    void setMaxStatusWithoutAbilityAndLimitbreak();
    bool canLimitBreak(const std::shared_ptr<Unit2>& material) const;

    // Whether it has come to a max level since `before`, an earlier state of the same unit.
    bool reachesLevelMaxFrom(const std::shared_ptr<Unit2>& before) const;

    // Whether `later` is `earlier`, or a form that it can evolve into in any number of steps.
    static bool checkUnitRelation(const std::shared_ptr<UnitMaster>& earlier, const std::shared_ptr<UnitMaster>& later);

    // Wake-up, evolution and the profile book: Unit2Evolution.cpp

    // The flags are false until they are worked out, and don't follow later changes of the stock.
    void calcCanWakeupAbility(const MaterialStock& stock);
    bool canWakeupAbility() const { return wakeupIsAtHand; }
    void calcCanMultiEvolve(const MaterialStock& stock);
    bool canMultiEvolve() const { return multiEvolutionIsAtHand; }

    std::shared_ptr<UnitEvolveMaster> getEvolveMaster() const;
    std::shared_ptr<UnitMultiEvolveMaster> getMultiEvolveMaster() const; // the one that gives this unit
    std::shared_ptr<UnitMultiEvolveCompoundMaster> getMultiEvolveCompoundMaster() const;
    bool hasAvailableEvolutionTable() const;
    bool hasAvailableMultiEvolveCompoundTable() const;

    // One entry for each material needed: the unit that would be used up, or null where none is left.
    Units getEvolveMaterials(const std::vector<std::string>& unitMasterIds, const MaterialStock& stock) const;
    Units getMultiEvolveMaterials(
        const std::shared_ptr<UnitMultiEvolveMaster>& evolution, const MaterialStock& stock) const;
    Units getEvolveMaterialsFromUserData() const;

    // Worked out at the first call; for a unit whose profile isn't out yet, at each.
    GAINED_PROFILE_STATUS getGainedProfileStatus() const;
    void calcIsGainedProfileStatus() const;

    // Voices: Unit2Voices.cpp

    bool canSayNormalAttackVoice() const;
    bool canSaySkillExecutionVoice() const;
    bool canSayDamageVoice() const;
    bool canSayEnemyAppearanceVoice() const;
    bool canSayGachaAppearanceVoice() const;
    void sayNormalAttackVoice(const AssetToken& token) const;
    void saySkillExecutionVoice(const AssetToken& token) const;
    void sayDamageVoice(const AssetToken& token) const;
    void sayEnemyAppearanceVoice(const AssetToken& token) const;
    void sayEvolutionVoice(const AssetToken& token) const;
    void sayGachaAppearanceVoice(const AssetToken& token) const;
    void sayDeckParticipationVoice(const AssetToken& token) const;
    void sayTransformationVoice(const AssetToken& token) const;
    void sayEnhanceVoice(const AssetToken& token, const std::shared_ptr<Unit2>& before) const;
    void sayIncubatorVoice(const AssetToken& token, const std::string& raidIncubatorId, bool hasProgressed) const;

private:
    const UnitMaster& master() const;
    void sortAbilities();
    std::shared_ptr<UnitMaster> applySkillChanges() const;
    std::vector<std::shared_ptr<AbilityMaster>> getAbilitiesOfTransformedForm() const;
    bool hasMaterialsForAWakeup(const MaterialStock& stock) const;

    std::string id;
    std::string unitMasterId;
    int level = 1;
    int skillLevel = 1;
    int currentExperience = 0;
    int currentSkillExperience = 0;
    int limitBreakRank = 0;
    int64_t createdAt = 0;
    bool favorite = false;
    Abilities trueAbilities;

    Abilities abilities;
    int abilityTotalLevel = 0;
    int trueAbilityTotalLevel = 0;
    std::shared_ptr<UnitMaster> unitMaster;
    std::shared_ptr<UnitMaster> baseUnitMaster;
    std::shared_ptr<UnitTransformationMaster> transformation;
    std::shared_ptr<Unit2> beforeTransformationUnit;
    int maxHp = 0;
    int attack = 0;
    int heal = 0;
    int materialExperience = 0;
    int price = 0;
    bool wakeupIsAtHand = false;
    bool multiEvolutionIsAtHand = false;
    mutable std::optional<GAINED_PROFILE_STATUS> profileStatus;
};

}
