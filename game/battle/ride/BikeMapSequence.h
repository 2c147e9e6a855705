#pragma once

#include "game/battle/ride/course/LessonParts.h"

namespace korvan {

class StageMaster;

// The course of one run, without a picture: pieces of road drawn from the battle's stage, and flat road wherever the
// fight needs it. The reader hands it out block by block; every `x` counts from the left edge of the design area.
class BikeMapSequence {
public:
    static int getSpeedRange(int chain);

    // Lays the stage of the battle state's battle. False when that has no pieces.
    bool init(bool isResumed, bool isRetry);
    // Keeps the road when the battle rides on the same stage.
    void loadBattleStage(int battle, bool isResumed = false, bool isRetry = false);
    // Whether the next battle has another stage.
    bool isSpecificStage() const;

    // Fills an empty record with the next block.
    void readNextMapData(BikeReadMapData& data);
    void slideMapData(float distance);

    // What lies where
    BikeMapSteps getStepData(float x) const { return map.getStepData(x); }
    bool isOnSafetyZone(float x) const { return map.isOnSafetyZone(x); }
    int getSpeedFromMap(float x, const BikeBehavior& behavior) const { return map.getSpeedFromMap(x, behavior); }
    int getTrapDamageFromMap(float x) const { return map.getTrapDamageFromMap(x); }
    int getRemainingBlocks(float x) const { return map.getRemainingBlocks(x); }
    // Null on the flat road.
    const BikeMapPartsInstance* getCurrentMapPartsInstance(float x) const { return map.getCurrentMapPartsInstance(x); }
    const BikeMapPartsInstance* getFirstMapPartsInstance() const { return map.getFirstMapPartsInstance(); }
    float getCurrentPosition() const { return static_cast<float>(map.position); }
    BikeMapState getState() const { return map.state; }
    bool feverTileExists() const { return map.feverTileExists(); }
    bool bikeOnFeverTile(float x) const { return map.bikeOnFeverTile(x); }
    // Where a resumed run would go on.
    CourseMap::SaveTarget getSaveTargetStageTile() const { return map.getSaveTargetStageTile(); }

    // The road goes flat at the next safety zone that the reader meets, and the stage goes on after that zone.
    void setFlatGroundMode(bool isFlat);
    bool isFlatState() const { return map.state == BikeMapState::Flat; }
    // Tells the course of flat road that lies ahead of the screen's left edge. Returns the blocks added.
    int addFlatBlockWidth(float width);

    // Changes to the road ahead
    void updateSpeedRangeByChain(int chain);
    void prepareKnockback();
    void insertEnemyStage(const std::string& partsId, int slideSpeed, int trapDamage);
    void insertFeverTile(int feverLevel); // -1 for none in particular
    int getFeverPartsMasterLength() const { return feverPartsMasterLength; } // of the last one, in points
    // How far it is from `x` to the middle of the first safe block that is at least `offset` ahead. The road up to
    // there stays as it is.
    float searchRecoveryPosition(float x, float offset);

    // Gives each event of a lesson's road once.
    const BikeMapTutorialEvent* popTutorialEvent(float x) { return lesson.popTutorialEvent(map, x); }
    int getTutorialPartsCount() const { return lesson.getCount(); }

private:
    using Place = CourseMap::Place;

    void clearParts();
    void keepParts(int count);
    void shortenReadPart(int length);
    void appendSavedPart();
    bool pushBackMapPartsInstance();
    void pushBackRequiredMapPartsInstances();

    void readStageColumn(BikeReadMapData& data);
    void moveReaderTo(int block);
    void planFlatRoadAtSafetyZone();
    void dropPassedParts();
    void enterFlatRoad();
    void changeState(BikeMapState next);

    std::shared_ptr<StageMaster> stageMaster;
    int battleIndex = -1;
    bool isCloseStage = false;

    CourseMap map;
    LessonParts lesson;
    Place reader; // the next block to hand out
    std::optional<Place> marker; // the road mustn't go flat before the reader is here
    std::string currentPartsId = "none";
    int feverPartsMasterLength = 0;
};

}
