#pragma once

#include "game/battle/ride/BikeMapPartsInstance.h"

#include <optional>

namespace korvan {

class BikeBehavior;
class StageMaster;

// The course is read a screen and more ahead of the bike, so a change between flat road and stage takes a while to
// arrive. The first word says where the bike is, the rest what has been asked for.
enum class BikeMapState {
    Flat,
    FlatTransitingToStage,
    FlatWantsToBeFlatAgain,
    Stage,
    StageSearchingSafetyZone,
    StageTransitingToFlat,
    StageWantsToBeStageAgain,
};

// The course of one run, without a picture: pieces of road drawn from the battle's stage, and flat road wherever the
// fight needs it. The reader hands it out block by block; every `x` counts from the left edge of the design area.
class BikeMapSequence {
public:
    struct SaveTarget {
        const BikeMapPartsInstance* part = nullptr;
        int block = 0;
    };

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

    BikeMapSteps getStepData(float x) const;
    bool isOnSafetyZone(float x) const;
    int getSpeedFromMap(float x, const BikeBehavior& behavior) const;
    int getTrapDamageFromMap(float x) const;
    int getRemainingBlocks(float x) const;
    // Null on the flat road.
    const BikeMapPartsInstance* getCurrentMapPartsInstance(float x) const;
    const BikeMapPartsInstance* getFirstMapPartsInstance() const;
    float getCurrentPosition() const { return static_cast<float>(currentPosition); }
    BikeMapState getState() const { return state; }

    // The road goes flat at the next safety zone that the reader meets, and the stage goes on after that zone.
    void setFlatGroundMode(bool isFlat);
    bool isFlatState() const { return state == BikeMapState::Flat; }
    // Tells the course of flat road that lies ahead of the screen's left edge. Returns the blocks added.
    int addFlatBlockWidth(float width);

    // Changes to the road ahead
    void updateSpeedRangeByChain(int chain);
    void prepareKnockback();
    void insertEnemyStage(const std::string& partsId, int slideSpeed, int trapDamage);
    void insertFeverTile(int feverLevel); // -1 for none in particular
    bool feverTileExists() const;
    bool bikeOnFeverTile(float x) const;
    int getFeverPartsMasterLength() const { return feverPartsMasterLength; } // of the last one, in points

    // How far it is from `x` to the middle of the first safe block that is at least `offset` ahead. The road up to
    // there stays as it is.
    float searchRecoveryPosition(float x, float offset);
    // Gives each event once.
    const BikeMapTutorialEvent* popTutorialEvent(float x);
    int getTutorialPartsCount() const { return tutorialPartsCount; }
    // Where a resumed run would go on.
    SaveTarget getSaveTargetStageTile() const;

private:
    using Part = engine::Ref<BikeMapPartsInstance>;

    // A block of a part in the list.
    struct Place {
        int part = 0;
        int block = 0;

        auto operator<=>(const Place&) const = default;
    };

    // course/Reading.cpp
    void readStageColumn(BikeReadMapData& data);
    void planFlatRoadAtSafetyZone();
    void moveReaderTo(int block);
    void dropPassedParts();
    void enterFlatRoad();
    void changeState(BikeMapState next);

    // course/Locating.cpp
    int blockAt(float x) const;
    // None on the flat road, and beyond the last part.
    std::optional<Place> locate(int block) const;
    bool isFlatRoadAhead() const;
    bool isOnFlatRoad() const { return state < BikeMapState::Stage; }
    int getPartCount() const { return static_cast<int>(parts.size()); }

    // course/Laying.cpp
    void clearParts();
    void keepParts(int count);
    void shortenReadPart(int length);
    BikeMapPartsInstance* append(
        std::shared_ptr<StagePartsMaster> master, bool isFever = false, std::span<const Element> elements = {});
    void appendSavedPart();
    bool pushBackMapPartsInstance();
    void pushBackRequiredMapPartsInstances();

    // course/Lessons.cpp
    void appendTutorialParts();
    void planLessonStory();
    void endFirstLessonPart();

    std::shared_ptr<StageMaster> stageMaster;
    int battleIndex = -1;
    bool isCloseStage = false;
    int speedRange = 0;
    int feverPartsMasterLength = 0;

    std::vector<Part> parts;
    BikeMapState state = BikeMapState::Flat;
    double currentPosition = 0; // from the start of the first part, or of the flat road while the bike is on it
    Place reader; // the next block to hand out
    std::optional<Place> marker; // the road mustn't go flat before the reader is here
    std::string currentPartsId = "none";

    BikeMapSteps flatStep{};
    int flatBlockCount = 0;
    Place flatStart; // where the flat road cuts in
    Place stageStart; // where the stage goes on after it

    int tutorialPartsCount = 0;
    Place lastTutorialEvent{ 0, -1 };
    bool tutorialWaitPending = false;
};

}
