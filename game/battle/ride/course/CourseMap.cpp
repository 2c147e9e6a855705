/*
 * Answers what lies at a given x: the step, the piece, its speed, its trap damage, whether it is
 * safe. blockAt turns x into a block counted from the start of the course, locate turns that into
 * a piece and a block within it, and the getters read the piece or fall back to flat road or quest
 * values. Everything here depends on position, state and the list of parts agreeing with each
 * other; only append changes the list.
 */
#include "game/battle/ride/course/CourseMap.h"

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

// The cast rounds towards zero, so an x less than one block before the start still gives block 0.
// Only from a whole block before it is the result negative.
int CourseMap::blockAt(float x) const
{
    return static_cast<int>((position + x) / road::BLOCK_WIDTH);
}

bool CourseMap::isFlatRoadAhead() const
{
    return state == BikeMapState::StageTransitingToFlat || state == BikeMapState::StageWantsToBeStageAgain;
}

std::optional<CourseMap::Place> CourseMap::locate(int block) const
{
    if (block < 0 || state == BikeMapState::Flat || (isOnFlatRoad() && block < flatBlockCount))
        return {};

    // On flat road the stage resumes behind it. With 10 flat blocks and stageStart.block 4, block
    // 12 becomes 12 - 10 + 4 = 6; if the first part is 5 long, that is block 1 of the second.
    Place place{ 0, isOnFlatRoad() ? block - flatBlockCount + stageStart.block : block };
    while (place.part < getPartCount() && place.block >= parts[place.part]->getPartsLength())
        place.block -= parts[place.part++]->getPartsLength();
    if (place.part == getPartCount() || (isFlatRoadAhead() && place >= flatStart))
        return {};
    return place;
}

BikeMapSteps CourseMap::getStepData(float x) const
{
    const int block = blockAt(x);
    if (const auto place = locate(block))
        return parts[place->part]->getStepData(place->block);
    // Before the start there are no steps at all; flat road, and anything beyond the last part,
    // has the flat step.
    return block < 0 ? BikeMapSteps{} : flatStep;
}

bool CourseMap::isOnSafetyZone(float x) const
{
    const int block = blockAt(x);
    if (const auto place = locate(block))
        return parts[place->part]->getSafetyZone(place->block, true);
    // Whatever isn't on a piece is safe, except the space before the start.
    return block >= 0;
}

const BikeMapPartsInstance* CourseMap::getCurrentMapPartsInstance(float x) const
{
    const auto place = locate(blockAt(x));
    return place ? parts[place->part].get() : nullptr;
}

const BikeMapPartsInstance* CourseMap::getFirstMapPartsInstance() const
{
    return parts.empty() ? nullptr : parts.front().get();
}

int CourseMap::getRemainingBlocks(float x) const
{
    const auto* part = getCurrentMapPartsInstance(x);
    return part ? std::max(part->getPartsLength() - blockAt(x), -1) : -1;
}

// A piece's own slide speed, if above 0, beats the behavior's speed for its range. Without a piece
// under x, the first piece's own speed counts, or else the range laid next.
int CourseMap::getSpeedFromMap(float x, const BikeBehavior& behavior) const
{
    const auto speedOf = [&](const BikeMapPartsInstance* part, int range) {
        return part && part->getSlideSpeed() > 0 ? part->getSlideSpeed() : int(behavior.getMapSlideSpeed(range));
    };
    const auto* part = getCurrentMapPartsInstance(x);
    if (!part)
        return speedOf(getFirstMapPartsInstance(), speedRange);

    if (part->getSlideSpeed() > 0 && state == BikeMapState::Stage && parts.size() > 1
        && getRemainingBlocks(x) <= BLOCKS_TO_CHANGE_SPEED)
        part = parts[1];
    return speedOf(part, part->getSpeedRange());
}

int CourseMap::getTrapDamageFromMap(float x) const
{
    const auto* part = getCurrentMapPartsInstance(x);
    // QUESTS_TRAP_DAMAGE is a marker and not an amount: it hands the question on to the quest.
    if (part && part->getTrapDamage() != BikeMapPartsInstance::QUESTS_TRAP_DAMAGE)
        return part->getTrapDamage();
    return BikeState::getInstance()->getQuest()->getQuestMaster()->getFbsQuest().trap_damage();
}

bool CourseMap::feverTileExists() const
{
    return std::ranges::any_of(parts, [](const auto& part) { return part->getIsFever(); });
}

bool CourseMap::bikeOnFeverTile(float x) const
{
    if (state != BikeMapState::Stage || parts.empty())
        return false;

    // Negative while x is still on the first piece. With a first piece of 1000 and a fever of 500
    // behind it, 1200 gives 200, which is on the fever; exactly 1000 is on neither.
    const double beyondFirst = position + x - lengthOf(*parts[0]);
    if (parts[0]->getIsFever())
        return beyondFirst < 0;
    return parts.size() > 1 && parts[1]->getIsFever() && beyondFirst > 0 && beyondFirst < lengthOf(*parts[1]);
}

CourseMap::SaveTarget CourseMap::getSaveTargetStageTile() const
{
    const auto fever = std::ranges::find_if(parts, [](const auto& part) { return part->getIsFever(); });
    if (fever == parts.end())
        return { getFirstMapPartsInstance(), isOnFlatRoad() ? stageStart.block : blockAt(0) };

    // A fever that is being ridden isn't given a second time.
    const bool isRidden = fever == parts.begin() && !isOnFlatRoad() && state != BikeMapState::StageWantsToBeStageAgain;
    // A ridden fever with nothing behind it is returned after all. Both choices begin at block 0,
    // unlike the target without a fever, which keeps the block reached.
    return { isRidden && parts.size() > 1 ? parts[1].get() : fever->get(), 0 };
}

BikeMapPartsInstance* CourseMap::append(
    std::shared_ptr<StagePartsMaster> master, bool isFever, std::span<const Element> elements)
{
    if (!master || master->getPartsLength() < 1)
        return nullptr;
    const auto spheres = BikeState::getInstance()->getQuest()->getQuestMaster()->getSphereMaster();
    // The list holds the piece; the returned pointer is good only while it stays in there.
    return parts.emplace_back(engine::make<BikeMapPartsInstance>(std::move(master), isFever, spheres.get(), elements));
}

}
