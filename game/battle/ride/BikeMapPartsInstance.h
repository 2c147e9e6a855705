#pragma once

#include "engine/base/Ref.h"
#include "game/battle/rules/road/BikeReadMapData.h"
#include "game/master/stages/StagePartsMaster.h"

#include <span>

namespace korvan {

class SphereMaster;

// One piece of road as it was laid in a course: the colours that its sphere groups drew, and what it was laid with.
class BikeMapPartsInstance : public engine::RefCounted {
public:
    using SafetyZone = StagePartsMaster::SafetyZone;

    static constexpr int QUESTS_TRAP_DAMAGE = -1;

    // A group takes its element from `elements`, else from its row, else it draws one by the weights of `spheres`.
    BikeMapPartsInstance(std::shared_ptr<StagePartsMaster> master, bool isFever, const SphereMaster* spheres,
        std::span<const Element> elements = {});

    const std::string& getId() const { return id; }
    std::vector<Element> getSpheresElement() const;

    BikeMapSteps getStepData(int block) const;

    // Lays the spheres, items and traps of a block into an empty record. Items and traps are drawn anew each time.
    void getInitialSphereData(BikeReadMapData& data, int block) const;
    void getInitialItemData(BikeReadMapData& data, int block) const;
    void getTrapData(BikeReadMapData& data, int block) const;

    // Null where there is none. With `includesEnd` the block after a zone still counts.
    const SafetyZone* getSafetyZone(int block, bool includesEnd) const;
    const SafetyZone* getSafetyZoneLeftSide(int block) const; // the block's own, or the nearest before it
    const BikeMapTutorialEvent* getTutorialEvent(int block) const;

    int getPartsLength() const { return partsLength; }
    void setPartsLength(int blocks) { partsLength = blocks; }
    bool getIsFever() const { return isFever; }
    int getSpeedRange() const { return speedRange; }
    void setSpeedRange(int range) { speedRange = range; }
    int getSlideSpeed() const { return slideSpeed; } // 0: that of its speed range
    void setSlideSpeed(int pointsPerSecond) { slideSpeed = pointsPerSecond; }
    int getTrapDamage() const { return trapDamage; }
    void setTrapDamage(int damage) { trapDamage = damage; }
    bool getIsRemovedOnBattleProgression() const { return isRemovedOnBattleProgression; }
    void setIsRemovedOnBattleProgression(bool isRemoved) { isRemovedOnBattleProgression = isRemoved; }

    // The block that a resumed run had reached: what could be taken before it doesn't come again.
    int getApplicationSavedPosition() const { return applicationSavedPosition; }
    void setApplicationSavedPosition(int block) { applicationSavedPosition = block; }

private:
    std::shared_ptr<StagePartsMaster> master;
    std::string id;
    std::vector<std::shared_ptr<BikeMapSphereGroupInstance>> sphereGroups;
    int partsLength;
    bool isFever;
    int speedRange = 0;
    int slideSpeed = 0;
    int trapDamage = QUESTS_TRAP_DAMAGE;
    bool isRemovedOnBattleProgression = false;
    int applicationSavedPosition = -1;
};

}
