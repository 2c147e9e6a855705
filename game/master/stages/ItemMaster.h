#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/row/SharedRow.h"

#include <functional>

namespace korvan {

// What a place for an item on the road may turn out to be: one weight for each type.
class ItemMaster : public SharedRow<JsonRow<ItemMaster, MasterTypes::TYPE_ITEM>> {
public:
    enum class BikeMapItemType {
        EMPTY,
        FLIGHT,
        MINI_FLIGHT,
        MAGNET,
        INVINCIBLE,
        RANDOM,
        FEVER,
        SKILL_WAIT_DOWN,
        SPHERE_CHANGE_FIRE,
        SPHERE_CHANGE_WATER,
        SPHERE_CHANGE_FOREST,
        SPHERE_CHANGE_LIGHT,
        SPHERE_CHANGE_DARK,
        SPHERE_CHANGE_RAINBOW,
    };

    explicit ItemMaster(Source source);

    std::string getID() const { return text("id"); }
    int getRate(BikeMapItemType type) const { return rates[static_cast<size_t>(type)]; }
    int getEmptyRate() const { return getRate(BikeMapItemType::EMPTY); }
    int getFlightRate() const { return getRate(BikeMapItemType::FLIGHT); }
    int getMiniFlightRate() const { return getRate(BikeMapItemType::MINI_FLIGHT); }
    int getMagnetRate() const { return getRate(BikeMapItemType::MAGNET); }
    int getInvincibleRate() const { return getRate(BikeMapItemType::INVINCIBLE); }
    int getRandomRate() const { return getRate(BikeMapItemType::RANDOM); }
    int getFeverRate() const { return getRate(BikeMapItemType::FEVER); }
    int getSkillWaitDownRate() const { return getRate(BikeMapItemType::SKILL_WAIT_DOWN); }
    int getSphereChangeFireRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_FIRE); }
    int getSphereChangeWaterRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_WATER); }
    int getSphereChangeForestRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_FOREST); }
    int getSphereChangeLightRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_LIGHT); }
    int getSphereChangeDarkRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_DARK); }
    int getSphereChangeRainbowRate() const { return getRate(BikeMapItemType::SPHERE_CHANGE_RAINBOW); }

    // The types whose sprites to load: each with a rate of its own, and with a random rate the first four anyway.
    void iterateAvailableItemTypes(const std::function<void(BikeMapItemType)>& visit) const;
    bool isGeneratedRandomly() const;

    // Never RANDOM, which is drawn again among three items. EMPTY for a row without any weight.
    BikeMapItemType getRandomType() const;

private:
    std::vector<int> rates; // by type
};

}
