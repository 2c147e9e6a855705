/*
 * Finds what lies at an x of the moving course and where a fallen bike can come back. Lookups go
 * from x to a block, from there through locate to a piece, and fall back to flat road or quest
 * values where there is none. They change nothing, except searchRecoveryPosition, which sets
 * marker and may lay another piece; the laying code reads marker so as not to cut the road before
 * the chosen spot.
 */
#include "game/battle/ride/BikeMapSequence.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/master/quests/QuestMaster.h"

#include <algorithm>

namespace korvan {

namespace {

// So near the end of a piece with a speed of its own, the bike already takes the next one's.
constexpr int BLOCKS_TO_CHANGE_SPEED = 8;

float lengthOf(const BikeMapPartsInstance& part)
{
    return part.getPartsLength() * road::BLOCK_WIDTH;
}

}

int BikeMapSequence::blockAt(float x) const
{
    return static_cast<int>((currentPosition + x) / road::BLOCK_WIDTH);
}

bool BikeMapSequence::isFlatRoadAhead() const
{
    // In both states the bike is still on the stage while a flat road waits at flatStart.
    return state == BikeMapState::StageTransitingToFlat || state == BikeMapState::StageWantsToBeStageAgain;
}

std::optional<BikeMapSequence::Place> BikeMapSequence::locate(int block) const
{
    if (block < 0 || isFlatState() || (isOnFlatRoad() && block < flatBlockCount))
        return {};

    Place place{ 0, isOnFlatRoad() ? block - flatBlockCount + stageStart.block : block };
    // Takes off whole pieces until the block fits: with pieces of 20 and 30, block 25 becomes
    // block 5 of the second.
    while (place.part < getPartCount() && place.block >= parts[place.part]->getPartsLength())
        place.block -= parts[place.part++]->getPartsLength();
    // Places compare by part, then block. A flat road at { 1, 3 } hides { 1, 3 } and all after it,
    // while { 1, 2 } is still stage.
    if (place.part == getPartCount() || (isFlatRoadAhead() && place >= flatStart))
        return {};
    return place;
}

BikeMapSteps BikeMapSequence::getStepData(float x) const
{
    const int block = blockAt(x);
    if (const auto place = locate(block))
        return parts[place->part]->getStepData(place->block);
    return block < 0 ? BikeMapSteps{} : flatStep;
}

bool BikeMapSequence::isOnSafetyZone(float x) const
{
    const int block = blockAt(x);
    if (const auto place = locate(block))
        return parts[place->part]->getSafetyZone(place->block, true);
    return block >= 0;
}

const BikeMapPartsInstance* BikeMapSequence::getCurrentMapPartsInstance(float x) const
{
    const auto place = locate(blockAt(x));
    return place ? parts[place->part].get() : nullptr;
}

const BikeMapPartsInstance* BikeMapSequence::getFirstMapPartsInstance() const
{
    return parts.empty() ? nullptr : parts.front().get();
}

int BikeMapSequence::getRemainingBlocks(float x) const
{
    const auto* part = getCurrentMapPartsInstance(x);
    // -1 means no piece at x, and is also the lowest result.
    return part ? std::max(part->getPartsLength() - blockAt(x), -1) : -1;
}

int BikeMapSequence::getSpeedFromMap(float x, const BikeBehavior& behavior) const
{
    const auto speedOf = [&](const BikeMapPartsInstance* part, int range) {
        return part && part->getSlideSpeed() > 0 ? part->getSlideSpeed() : int(behavior.getMapSlideSpeed(range));
    };
    const auto* part = getCurrentMapPartsInstance(x);
    if (!part)
        return speedOf(getFirstMapPartsInstance(), speedRange);

    // In a first piece of 40 blocks the change comes at block 32, where 8 remain. It needs a
    // second piece and the plain Stage state.
    if (part->getSlideSpeed() > 0 && state == BikeMapState::Stage && parts.size() > 1
        && getRemainingBlocks(x) <= BLOCKS_TO_CHANGE_SPEED)
        part = parts[1];
    return speedOf(part, part->getSpeedRange());
}

int BikeMapSequence::getTrapDamageFromMap(float x) const
{
    const auto* part = getCurrentMapPartsInstance(x);
    if (part && part->getTrapDamage() != BikeMapPartsInstance::QUESTS_TRAP_DAMAGE)
        return part->getTrapDamage();
    return BikeState::getInstance()->getQuest()->getQuestMaster()->getFbsQuest().trap_damage();
}

bool BikeMapSequence::feverTileExists() const
{
    return std::ranges::any_of(parts, [](const Part& part) { return part->getIsFever(); });
}

bool BikeMapSequence::bikeOnFeverTile(float x) const
{
    // In the other states a flat road is under the bike or has been asked for, and no fever counts
    // as being ridden.
    if (state != BikeMapState::Stage || parts.empty())
        return false;

    const double beyondFirst = currentPosition + x - lengthOf(*parts[0]);
    if (parts[0]->getIsFever())
        return beyondFirst < 0;
    return parts.size() > 1 && parts[1]->getIsFever() && beyondFirst > 0 && beyondFirst < lengthOf(*parts[1]);
}

// Walks forward from x + offset to the first safe block and returns how far its middle is from x.
// On a flat state any place will do, so the offset comes back unchanged.
float BikeMapSequence::searchRecoveryPosition(float x, float offset)
{
    if (isFlatState())
        return offset;

    int block = blockAt(x + offset);
    for (; const auto place = locate(block); ++block) {
        // The marker moves along over blocks the reader hasn't taken, and so ends on the safe one.
        // Blocks already read can't be cut, and with a flat road ahead no marker is set.
        if (!isFlatRoadAhead() && *place >= reader)
            marker = place;
        if (parts[place->part]->getSafetyZone(place->block, false))
            break;
    }

    const bool isFlatRoad = isFlatRoadAhead() || (isOnFlatRoad() && block < flatBlockCount);
    // The walk ended at neither a zone nor a flat road, so the road ran out. The marker gets the
    // index of the piece about to be laid: with three pieces, { 3, 0 }. It has to be set before
    // the push raises the count.
    if (!isFlatRoad && !locate(block)) {
        marker = Place{ getPartCount(), 0 };
        pushBackMapPartsInstance();
    }
    // With blocks of 40, block 12 has its middle at 500; x 100 at position 300 is 400 along the
    // course, which gives 100.
    return static_cast<float>((block + 0.5) * road::BLOCK_WIDTH - x - currentPosition);
}

BikeMapSequence::SaveTarget BikeMapSequence::getSaveTargetStageTile() const
{
    const auto fever = std::ranges::find_if(parts, [](const Part& part) { return part->getIsFever(); });
    // On flat road blockAt would count flat blocks, so the block where the stage resumes is saved
    // instead.
    if (fever == parts.end())
        return { getFirstMapPartsInstance(), isOnFlatRoad() ? stageStart.block : blockAt(0) };

    // A fever that is being ridden isn't given a second time.
    const bool isRidden = fever == parts.begin() && !isOnFlatRoad() && state != BikeMapState::StageWantsToBeStageAgain;
    return { isRidden && parts.size() > 1 ? parts[1].get() : fever->get(), 0 };
}

}
