#pragma once

#include "game/master/elements/Element.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/SharedRow.h"
#include "game/master/schema/units_rows.h"
#include "game/master/units/StatCurve.h"

#include <array>
#include <set>

namespace korvan {

class AbilityMaster;
class BikeAssetFeature;
class LeaderSkillMaster;
class RaceMaster;
class SkillMaster;
class UnitGrowthMaster;
class UnitVoiceMaster;

// One kind of unit, with the rules that don't depend on who owns it. All holders of an id share one object, so what
// a setter changes, they all see until the tables are loaded again.
class UnitMaster : public SharedRow<PackedRow<UnitMaster, rows::Unit>> {
public:
    enum StatType { HP, ATTACK, HEAL };

    explicit UnitMaster(Source source);

    using SharedRow::get;

    // An object of the caller's own, with other skills than the row names.
    static std::shared_ptr<UnitMaster> get(
        const std::string& id, std::string skillId, std::string leaderSkillId, std::string multiSkillId);

    rows::Unit getFbsUnitMaster() const { return row; }
    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    int getRarity() const { return row.rarity(); }
    int getCost() const { return row.cost(); }
    std::string getGrowthMasterId() const { return row.growth_master_id(); }
    std::string getBecomeScheduleId() const { return row.become_schedule_id(); }
    std::string getUnitVoiceId() const { return row.unit_voice_id(); }
    std::string getRaceMasterId() const { return row.race_master_id(); }
    bool getIsBigImage() const { return row.is_big_image(); }
    const std::string& getSkillMasterId() const { return skillId; }
    const std::string& getMultiSkillMasterId() const { return multiSkillId; }
    const std::string& getLeaderSkillMasterId() const { return leaderSkillId; }
    const std::vector<std::string>& getAbilityMasterIdList() const { return abilityIds; }

    // The id with at least three digits.
    std::string getIdForViewFormat() const;

    // Whether a unit may evolve into this one now.
    bool canBecome() const;

    // The first four are null when the unit has none; the others are blank then.
    std::shared_ptr<SkillMaster> getSkillMaster() const;
    std::shared_ptr<SkillMaster> getMultiSkillMaster() const;
    std::shared_ptr<LeaderSkillMaster> getLeaderSkillMaster() const;
    std::shared_ptr<UnitVoiceMaster> getUnitVoiceMaster() const;
    std::shared_ptr<UnitGrowthMaster> getUnitGrowthMaster() const;
    std::shared_ptr<RaceMaster> getRaceMaster() const;
    std::string getRaceShortName() const;
    const std::vector<std::shared_ptr<AbilityMaster>>& getAbilityMasterList() const { return abilities; }

    Element getElement() const { return element; }
    void setElement(Element value) { element = value; }
    const std::vector<Element>& getSubElements() const { return subElements; }
    void getElementAndSubElements(std::set<Element>& elements) const;
    int getAgility() const { return agility; }
    void setAgility(int value) { agility = value; }

    // The factor on the charge that the unit takes from a sphere of that element.
    float getAgilityByElement(Element sphere) const;

    // A rank beyond the unit's last counts as the last.
    int getMaxLevel(int limitBreakRank) const;
    int getMaxLimitBreak() const { return static_cast<int>(curves[HP].atTopOfRank.size()); }
    static int getLevelAtLimitBreakRank(int level, int rank) { return topLevelOfRank(level, rank); }
    static int getLimitBreakStatForType(rows::LimitBreakUnitStatStep step, StatType type);

    int getStatAtLevel(int level, StatType type) const { return curves[type].at(level); }
    int getMaxHpAtLevel(int level) const { return getStatAtLevel(level, HP); }
    int getAttackAtLevel(int level) const { return getStatAtLevel(level, ATTACK); }
    int getHealAtLevel(int level) const { return getStatAtLevel(level, HEAL); }

    int getMinLevelHp() const { return curves[HP].atFirstLevel; }
    int getMaxLevelHp() const { return curves[HP].atMaxLevel; }
    int getMinLevelAttack() const { return curves[ATTACK].atFirstLevel; }
    int getMaxLevelAttack() const { return curves[ATTACK].atMaxLevel; }
    int getMinLevelHeal() const { return curves[HEAL].atFirstLevel; }
    int getMaxLevelHeal() const { return curves[HEAL].atMaxLevel; }
    void setMinLevelHp(int value) { curves[HP].atFirstLevel = value; }
    void setMaxLevelHp(int value) { curves[HP].atMaxLevel = value; }
    void setMinLevelAttack(int value) { curves[ATTACK].atFirstLevel = value; }
    void setMaxLevelAttack(int value) { curves[ATTACK].atMaxLevel = value; }
    void setMinLevelHeal(int value) { curves[HEAL].atFirstLevel = value; }
    void setMaxLevelHeal(int value) { curves[HEAL].atMaxLevel = value; }

    std::string getImagePath() const;
    std::string getFrameImagePath() const;
    std::string getFlyingImagePath() const;

    // What a battle with this unit must prepare.
    void getRequiredAssets(std::set<std::string>& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

private:
    Element element;
    std::vector<Element> subElements;
    int agility;
    std::string skillId;
    std::string multiSkillId;
    std::string leaderSkillId;
    std::vector<std::string> abilityIds;
    std::vector<std::shared_ptr<AbilityMaster>> abilities;
    std::array<StatCurve, 3> curves; // by StatType
};

}
