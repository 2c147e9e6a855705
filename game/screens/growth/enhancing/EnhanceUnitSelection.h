#pragma once

#include "game/master/growth/enhancing.h"
#include "game/platform/Singleton.h"

#include <memory>

namespace korvan {

class Unit2;

// What the player has chosen to enhance, and with what; all screens of the enhancing share it. The temporary materials
// are those of the screen that picks them, until the player confirms.
class EnhanceUnitSelection : public Singleton<EnhanceUnitSelection> {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    const Unit& getBaseUnit() const { return baseUnit; }
    void setBaseUnit(Unit unit) { baseUnit = std::move(unit); }
    // As the server gave it back; it outlives `clear`.
    const Unit& getAfterUnit() const { return afterUnit; }
    void setAfterUnit(Unit unit) { afterUnit = std::move(unit); }

    const Units& getMaterialUnits() const { return materialUnits; }
    const Units& getTemporaryMaterialUnits() const { return temporaryMaterialUnits; }
    void setMaterialUnits(Units units) { temporaryMaterialUnits = std::move(units); } // the temporary ones
    void commit() { materialUnits = temporaryMaterialUnits; }
    void copyMaterialsToTemporary() { temporaryMaterialUnits = materialUnits; }
    void clearMaterialsTemporary();
    void clearMaterials();
    void clear();
    // After the player's data has been fetched anew: the same units as they are now, without those that have gone.
    void readAgain();

    int getSpentSC1(const Units& materials) const;
    int getSpentSC1() const { return getSpentSC1(materialUnits); }
    int getSpentSC1Temporary() const { return getSpentSC1(temporaryMaterialUnits); }
    int getObtainExperience(const Units& materials) const { return getGains(materials).experience; }
    int getObtainExperience() const { return getObtainExperience(materialUnits); }
    int getObtainExperienceTemporary() const { return getObtainExperience(temporaryMaterialUnits); }
    int getObtainSkillExperience(const Units& materials) const { return getGains(materials).skillExperience; }
    int getObtainSkillExperience() const { return getObtainSkillExperience(materialUnits); }
    int getObtainSkillExperienceTemporary() const { return getObtainSkillExperience(temporaryMaterialUnits); }
    enhancing::Gains getGains(const Units& materials) const;

    // Whether the unit, added as material, would still raise something.
    bool checkCanEnhanceExp(const Unit& material) const;
    bool checkCanEnhanceSkillExp(const Unit& material) const;
    bool checkCanLimitBreak(const Unit& material) const;
    bool isOfUse(const Unit& material) const
    {
        return checkCanEnhanceExp(material) || checkCanEnhanceSkillExp(material) || checkCanLimitBreak(material);
    }

    // What deserves a warning, among the confirmed materials.
    bool isUsingRareUnitAsMaterial() const;
    bool isUsingWakeupAbilityUnitAsMaterial() const;
    bool isUsingLimitBrokenUnitAsMaterial() const;

    // "normal", "great" or "greater", and the label of the ticket that helped; from the server's last answer.
    const std::string& getSuccessType() const { return successType; }
    void setSuccessType(std::string value) { successType = std::move(value); }
    const std::string& getAmenityLabel() const { return amenityLabel; }
    void setAmenityLabel(std::string value) { amenityLabel = std::move(value); }

    // Whether the chosen materials would already fill the unit up. The panel that foretells its growth sets them.
    bool getIsBaseUnitExpMax() const { return full.experience; }
    void setIsBaseUnitExpMax(bool isFull) { full.experience = isFull; }
    bool getIsBaseUnitSkillExpMax() const { return full.skillExperience; }
    void setIsBaseUnitSkillExpMax(bool isFull) { full.skillExperience = isFull; }
    bool getIsBaseUnitLimitMax() const { return full.limitBreak; }
    void setIsBaseUnitLimitMax(bool isFull) { full.limitBreak = isFull; }

private:
    struct Full {
        bool experience = false;
        bool skillExperience = false;
        bool limitBreak = false;
    };

    Unit baseUnit;
    Unit afterUnit;
    Units materialUnits;
    Units temporaryMaterialUnits;
    std::string successType;
    std::string amenityLabel;
    Full full;
};

}
