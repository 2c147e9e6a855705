/*
 * Keeps a list of pieces and two places in it: `reader`, the next block to hand out, and
 * `map.position`, how far the screen's left edge has come. Reading runs ahead and appends pieces,
 * while sliding drops those passed and rebases each index into the list. Flat road is asked for at
 * once but starts where the reader meets a safety zone, so the state changes first in the reader
 * and later again when the position arrives there. `init` must come first, since new pieces are
 * drawn from the stage it sets.
 */
#include "game/battle/ride/BikeMapSequence.h"

#include "engine/scene/View.h"
#include "game/base/entryOf.h"
#include "game/battle/ride/course/chooseStage.h"
#include "game/battle/ride/course/strengthenSpheres.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/stages/StageMaster.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using enum BikeMapState;

constexpr int CHAIN_PER_SPEED_RANGE = 10;
constexpr float LAID_BEYOND_THE_SCREEN = 1000;

// These names and both tables below are indexed by the state's value, so they must keep the order
// of the enum.
constexpr std::string_view STATE_NAMES[] = { "Flat", "FlatTransitingToStage", "FlatWantsToBeFlatAgain", "Stage",
    "StageSearchingSafetyZone", "StageTransitingToFlat", "StageWantsToBeStageAgain" };

// What each state becomes when flat road is asked for, and when the stage is.
constexpr BikeMapState TOWARDS_FLAT[] = { Flat, FlatWantsToBeFlatAgain, FlatWantsToBeFlatAgain,
    StageSearchingSafetyZone, StageSearchingSafetyZone, StageTransitingToFlat, StageTransitingToFlat };
// A change of mind is cheap before a zone is found: StageSearchingSafetyZone simply goes back to
// Stage. Once flat road is planned, StageTransitingToFlat becomes StageWantsToBeStageAgain, and
// the flat stretch is still ridden.
constexpr BikeMapState TOWARDS_STAGE[] = { FlatTransitingToStage, FlatTransitingToStage, FlatTransitingToStage, Stage,
    Stage, StageWantsToBeStageAgain, StageWantsToBeStageAgain };

}

int BikeMapSequence::getSpeedRange(int chain)
{
    // A chain of 9 gives range 0 and one of 27 gives 2, as far as the highest level allows.
    return std::clamp(chain / CHAIN_PER_SPEED_RANGE, 0, StagePool::LEVELS - 1);
}

bool BikeMapSequence::init(bool isResumed, bool isRetry)
{
    BikeState& run = *BikeState::getInstance();
    // Set before any piece is laid, because pieces are drawn by this range.
    map.speedRange = getSpeedRange(run.getChain());

    int battle = std::max(run.getBattleCount(), 0);
    const auto enemy = entryOf(run.getQuest()->getEnemies(), battle);
    // A run resumed after its enemy was beaten goes on with the next battle's road, if that battle
    // has a stage. The saved piece belongs to the battle that is over, so its id is cleared.
    if (isResumed && enemy && enemy->getHp() < 1 && !run.enemyIsAlive()) {
        battle += chooseStage(battle + 1).stage != nullptr;
        run.setSavedStagePartsId("");
    }

    loadBattleStage(battle, isResumed, isRetry);
    if (map.parts.empty())
        return false;
    map.flatStep = map.parts.front()->getStepData(0);
    return true;
}

void BikeMapSequence::loadBattleStage(int battle, bool isResumed, bool isRetry)
{
    const auto [stage, isClose] = chooseStage(battle);
    if (!stage)
        return;

    const bool hasEnemysPart =
        std::ranges::any_of(map.parts, [](const auto& part) { return part->getIsRemovedOnBattleProgression(); });
    const bool movesOn = battleIndex < battle || isClose != isCloseStage;
    // An enemy's inserted piece forces a new road even on the same stage. Keeping the road also
    // leaves `battleIndex` and `isCloseStage` at the values it was laid with.
    if (stageMaster && movesOn && !hasEnemysPart && stage->getID() == stageMaster->getID())
        return;

    battleIndex = battle;
    isCloseStage = isClose;
    stageMaster = stage;
    // Must come before the lesson is laid, since it clears the lesson too. The order of the calls
    // below is the order of the pieces: lesson, saved piece, then drawn ones.
    clearParts();
    if (battle == 0 && !isRetry)
        lesson.lay(map);
    if (isResumed && !isRetry)
        appendSavedPart();
    pushBackRequiredMapPartsInstances();
}

bool BikeMapSequence::isSpecificStage() const
{
    const auto next = chooseStage(BikeState::getInstance()->getBattleCount() + 1).stage;
    return next && next->getID() != stageMaster->getID();
}

void BikeMapSequence::appendSavedPart()
{
    const BikeState& run = *BikeState::getInstance();
    auto* part = map.append(StagePartsMaster::get(run.getSavedStagePartsId()), run.getSavedStagePartsIsFever(),
        run.getStagePartsSpheresElement());
    if (!part)
        return;

    part->setApplicationSavedPosition(run.getSavedStagePartsLeftPos());
    part->setSpeedRange(std::clamp(run.getSavedStagePartsSpeedRange(), 0, StagePool::LEVELS - 1));
    part->setSlideSpeed(run.getSavedStagePartsSlideSpeed());
    part->setTrapDamage(run.getSavedStagePartsTrapDamage());
    part->setIsRemovedOnBattleProgression(run.getSavedStagePartsIsRemovedOnBattleProgression());

    // A piece that was ridden into its last stretch is over.
    const auto* zone = part->getSafetyZoneLeftSide(part->getApplicationSavedPosition());
    // With a length of 30, a zone of 4 blocks at column 26 and a saved position of 28, the zone
    // ends at 30 and the piece is dropped again.
    if (zone && zone->column + zone->width >= part->getPartsLength())
        map.parts.pop_back();
}

bool BikeMapSequence::pushBackMapPartsInstance()
{
    auto* part = map.append(stageMaster->getRandomMapParts(map.speedRange));
    if (part)
        part->setSpeedRange(map.speedRange);
    return part;
}

// Counts just the pieces behind the one being read, whose own rest comes on top. The loop also
// ends when the stage yields no piece.
void BikeMapSequence::pushBackRequiredMapPartsInstances()
{
    const auto needsMore = [this] {
        int blocks = 0;
        for (int index = reader.part + 1; index < map.getPartCount(); ++index)
            blocks += map.parts[index]->getPartsLength();
        return blocks * road::BLOCK_WIDTH <= engine::visibleSize().width + LAID_BEYOND_THE_SCREEN;
    };
    while (needsMore() && pushBackMapPartsInstance()) {}
}

// The places and the marker are indexes into the list, so they go with it. State, position and
// flat block count stay; `prepareKnockback` resets those itself.
void BikeMapSequence::clearParts()
{
    map.parts.clear();
    map.flatStart = map.stageStart = reader = {};
    marker.reset();
    lesson.clear();
}

void BikeMapSequence::keepParts(int count)
{
    map.parts.resize(std::clamp(count, 0, map.getPartCount()));
}

// The reader's part becomes the last one, and ends at that length.
void BikeMapSequence::shortenReadPart(int length)
{
    keepParts(reader.part + 1);
    map.parts.back()->setPartsLength(length);
    // A reader that already stands at the cut goes on with the next piece. If flat road is ahead,
    // the stage must resume from that same place.
    if (reader.block < length)
        return;
    reader = { reader.part + 1, 0 };
    if (map.isFlatRoadAhead())
        map.stageStart = reader;
}

void BikeMapSequence::readNextMapData(BikeReadMapData& data)
{
    // During flat road the reader stands still and the same step is repeated. The count tells
    // `slideMapData` how far the flat road reaches once the stage is wanted again.
    if (isFlatState() || map.isFlatRoadAhead() || reader.part >= map.getPartCount()) {
        data.step = map.flatStep;
        ++map.flatBlockCount;
        return;
    }

    readStageColumn(data);
    if (marker)
        return;
    if (map.state == StageSearchingSafetyZone)
        planFlatRoadAtSafetyZone();
    else
        lesson.planStory(reader);
}

// Needs a reader that stands on a laid piece. Spheres are strengthened after they are laid, and
// the reader moves last, because that may take it to another piece.
void BikeMapSequence::readStageColumn(BikeReadMapData& data)
{
    const BikeMapPartsInstance& part = *map.parts[reader.part];
    if (part.getId() != currentPartsId) {
        logRide(BikeLogTag::STAGE_LOAD, currentPartsId, part.getId());
        currentPartsId = part.getId();
    }

    data.step = part.getStepData(reader.block);
    part.getInitialSphereData(data, reader.block);
    strengthenSpheres(data);
    part.getInitialItemData(data, reader.block);
    part.getTrapData(data, reader.block);

    moveReaderTo(reader.block + 1);
    if (marker && reader >= *marker)
        marker.reset();
}

void BikeMapSequence::moveReaderTo(int block)
{
    reader.block = block;
    if (block < map.parts[reader.part]->getPartsLength())
        return;
    reader = { reader.part + 1, 0 };
    // The piece just entered no longer counts as road ahead, so more may be needed.
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::planFlatRoadAtSafetyZone()
{
    const auto* part = reader.part < map.getPartCount() ? map.parts[reader.part].get() : nullptr;
    // The reader is one past the last block handed out, so a zone that has just been read to its
    // end still counts.
    const auto* zone = part ? part->getSafetyZone(reader.block, true) : nullptr;
    if (!zone)
        return;

    const int zoneEnd = zone->column + zone->width;
    // For a zone of blocks 10 to 13, a reader at 10 copies the step of block 10 and skips the rest
    // of the zone, while a reader at 14 copies block 13. Either way the stage resumes at 14.
    map.flatStep = part->getStepData(std::min(reader.block, zoneEnd - 1));
    // Taken before the reader moves, as `stageStart` is taken after it: the flat road is put in
    // between the two.
    map.flatStart = reader;
    moveReaderTo(zoneEnd);
    map.stageStart = reader;
    map.flatBlockCount = 0;
    changeState(StageTransitingToFlat);
}

void BikeMapSequence::slideMapData(float distance)
{
    if (distance < 0)
        return;

    map.position += distance;
    if (isFlatState()) {
        lesson.endFirstPart();
    } else if (!map.isOnFlatRoad()) {
        dropPassedParts();
        if (map.isFlatRoadAhead() && map.flatStart.part == 0 && map.position > map.flatStart.block * road::BLOCK_WIDTH)
            enterFlatRoad();
    } else if (map.position > map.flatBlockCount * road::BLOCK_WIDTH) {
        // On flat road the position counts from where that road began, on the stage from the start
        // of the first piece. With 30 flat blocks and a stage start at block 14, a position just
        // past block 30 becomes one just past block 14.
        map.position += (map.stageStart.block - map.flatBlockCount) * road::BLOCK_WIDTH;
        // If flat road was asked for again meanwhile, the search for a safety zone starts anew.
        changeState(map.state == FlatTransitingToStage ? Stage : StageSearchingSafetyZone);
    }
}

void BikeMapSequence::dropPassedParts()
{
    // The piece being read stays, and so does one in which flat road begins: `enterFlatRoad` still
    // needs its `flatStart` and removes passed pieces itself.
    while (reader.part > 0 && !map.parts.empty() && !(map.isFlatRoadAhead() && map.flatStart.part == 0)) {
        const float length = map.parts.front()->getPartsLength() * road::BLOCK_WIDTH;
        if (map.position <= length)
            return;

        map.position -= length;
        map.parts.erase(map.parts.begin());
        // With the front piece gone, every place must move down by one, or it would point at the
        // wrong piece.
        --reader.part;
        if (marker)
            --marker->part;
        if (map.isFlatRoadAhead()) {
            --map.flatStart.part;
            --map.stageStart.part;
        }
        pushBackRequiredMapPartsInstances();
        lesson.dropPassedPart();
    }
}

void BikeMapSequence::enterFlatRoad()
{
    // If the stage was wanted back before the flat road was reached, the bike rides out the flat
    // blocks already handed out and then returns to the stage.
    changeState(map.state == StageTransitingToFlat ? Flat : FlatTransitingToStage);
    map.position -= map.flatStart.block * road::BLOCK_WIDTH;

    // `stageStart.part` is 1 when the safety zone closed the first piece, which can then go;
    // otherwise it is 0 and the piece stays for its rest.
    const int passed = std::min(std::exchange(map.stageStart.part, 0), map.getPartCount());
    map.parts.erase(map.parts.begin(), map.parts.begin() + passed);
    reader.part -= passed;
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::setFlatGroundMode(bool isFlat)
{
    changeState((isFlat ? TOWARDS_FLAT : TOWARDS_STAGE)[size_t(map.state)]);
}

int BikeMapSequence::addFlatBlockWidth(float width)
{
    const int blocks = static_cast<int>(std::ceil(width / road::BLOCK_WIDTH));
    map.flatBlockCount += blocks;
    // The first block is partly behind the left edge. A width of 2.4 blocks adds 3 blocks and
    // moves the position on by 0.6, so that 2.4 remain ahead.
    map.position += blocks * road::BLOCK_WIDTH - width;
    return blocks;
}

void BikeMapSequence::changeState(BikeMapState next)
{
    if (next != map.state)
        logRide(BikeLogTag::STAGE_STATE, STATE_NAMES[size_t(map.state)], STATE_NAMES[size_t(next)]);
    map.state = next;
}

void BikeMapSequence::updateSpeedRangeByChain(int chain)
{
    // Pieces of a lesson must not be replaced, so the range stays as it is while they last.
    if (getSpeedRange(chain) == map.speedRange || getTutorialPartsCount() > 0)
        return;

    map.speedRange = getSpeedRange(chain);
    if (isFlatState()) {
        clearParts();
    } else if (reader.block == 0 && BikeState::getInstance()->getInsertedEnemyPart().empty()) {
        // Nothing of the reader's piece has been handed out yet, so it can be replaced as well. An
        // enemy's inserted piece is kept and goes to the branch below.
        keepParts(reader.part);
    } else if (reader.part < map.getPartCount()) {
        // The new pieces join at the next safety zone that no recovery is waiting to pass.
        const BikeMapPartsInstance& part = *map.parts[reader.part];
        const Place from = std::max(reader, marker.value_or(reader));
        // A marker in a later piece keeps the whole of this one. Otherwise a reader at block 12
        // with the next zone at 15 cuts the piece to 15 blocks; without a zone it keeps its full
        // length.
        int end = from.part == reader.part ? from.block : part.getPartsLength();
        while (end < part.getPartsLength() && !part.getSafetyZone(end, true))
            ++end;
        shortenReadPart(end);
    }
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::prepareKnockback()
{
    clearParts();
    // Goes flat at once, without the table and without waiting for a safety zone. The stage later
    // goes on with the first of the new pieces.
    changeState(Flat);
    map.position = 0;
    map.flatBlockCount = 0;
    map.flatStep = { BikeMapStepType::NORMAL };
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::insertEnemyStage(const std::string& partsId, int slideSpeed, int trapDamage)
{
    auto master = StagePartsMaster::get(partsId);
    if (!master)
        return;

    clearParts();
    if (auto* part = map.append(std::move(master))) {
        // Makes `loadBattleStage` lay a new road after this battle, even on the same stage.
        part->setIsRemovedOnBattleProgression(true);
        part->setSlideSpeed(slideSpeed);
        part->setTrapDamage(trapDamage);
    }
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::insertFeverTile(int feverLevel)
{
    auto master = chooseFeverTile(feverLevel);
    if (!master)
        return;

    if (marker)
        keepParts(marker->part + (marker->block > 0));
    else if (reader.part < map.getPartCount())
        shortenReadPart(reader.block);

    if (auto* tile = map.append(std::move(master), true)) {
        tile->setSpeedRange(map.speedRange);
        // Keeps the road from going flat before the tile is reached. Without an earlier marker the
        // reader already stands here, and the marker goes with the next block read.
        marker = Place{ map.getPartCount() - 1, 0 };
        feverPartsMasterLength = static_cast<int>(tile->getPartsLength() * road::BLOCK_WIDTH);
    }
}

float BikeMapSequence::searchRecoveryPosition(float x, float offset)
{
    if (isFlatState())
        return offset;

    // Counts from the same origin as `map.position`, which is why the result subtracts both `x`
    // and the position.
    int block = map.blockAt(x + offset);
    for (; const auto place = map.locate(block); ++block) {
        // The marker moves along with the search and ends on the safe block, so neither flat road
        // nor a fever tile can come in before it.
        if (!map.isFlatRoadAhead() && *place >= reader)
            marker = place;
        if (map.parts[place->part]->getSafetyZone(place->block, false))
            break;
    }

    const bool isFlatRoad = map.isFlatRoadAhead() || (map.isOnFlatRoad() && block < map.flatBlockCount);
    if (!isFlatRoad && !map.locate(block)) {
        // The search ran off the laid road. The marker is set before the append, while the count
        // is still the index of the new piece, and its first block is taken as the goal.
        marker = Place{ map.getPartCount(), 0 };
        pushBackMapPartsInstance();
    }
    // If block 20 is found and `x` lies 17.2 blocks along the road, the distance is 3.3 blocks.
    return static_cast<float>((block + 0.5) * road::BLOCK_WIDTH - x - map.position);
}

}
