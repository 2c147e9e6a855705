#pragma once

#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"
#include "game/master/stages/ItemMaster.h"

#include <memory>

namespace korvan {

class Chain;
class Fever;
class Flight;
class Invincibility;
class Knockback;
class Magnets;
class SkillComponentMaster;
struct BikeRide;

// The items that lie on the road, and those that the units' skills bring. A skill's item that can't start now waits in
// the battle state's queue.
class RideItems {
public:
    using Component = std::shared_ptr<SkillComponentMaster>;

    RideItems(BikeRide& ride, Knockback& knockback, Invincibility& invincibility, Chain& chain, Magnets& magnets,
        Flight& flight, Fever& fever);

    void checkItemCollisions();

    void startItem(const Component& component, float value);
    bool isItemSkillExecutable(SkillComponentType type) const;
    void executeQueuedItemSkills();

    void startChangeSphere(Element element, float seconds);

private:
    void takeItem(ItemMaster::BikeMapItemType item);
    void startSkillWaitDown(const Component& component, int turns);
    void startSoulGaugeUp(int points);
    void startFluctuateBuff(SkillComponentType item, float value);

    BikeRide& ride;
    Knockback& knockback;
    Invincibility& invincibility;
    Chain& chain;
    Magnets& magnets;
    Flight& flight;
    Fever& fever;
};

}
