/*
 * Hands out the road one column at a time and switches it between the parts of the stage and flat
 * road. Reading runs ahead of the bike: readNextMapData moves reader through parts, while
 * slideMapData moves currentPosition and drops what has been passed. A wish for flat road waits
 * for a safety zone; flatStart and stageStart then keep where the stage is left and rejoined.
 * These places count from the front of parts, so an erase there has to shift them all.
 */
#include "game/battle/ride/BikeMapSequence.h"

#include "game/base/Random.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using enum BikeMapState;

// The state's number is the index here and in the two tables below, so all three must keep the
// order of BikeMapState.
constexpr std::string_view STATE_NAMES[] = { "Flat", "FlatTransitingToStage", "FlatWantsToBeFlatAgain", "Stage",
    "StageSearchingSafetyZone", "StageTransitingToFlat", "StageWantsToBeStageAgain" };

// What each state becomes when flat road is asked for, and when the stage is.
constexpr BikeMapState TOWARDS_FLAT[] = { Flat, FlatWantsToBeFlatAgain, FlatWantsToBeFlatAgain,
    StageSearchingSafetyZone, StageSearchingSafetyZone, StageTransitingToFlat, StageTransitingToFlat };
// A switch can be turned round halfway: StageTransitingToFlat has its flat road planned already
// and becomes StageWantsToBeStageAgain, while StageSearchingSafetyZone has planned nothing and
// goes straight back to Stage.
constexpr BikeMapState TOWARDS_STAGE[] = { FlatTransitingToStage, FlatTransitingToStage, FlatTransitingToStage, Stage,
    Stage, StageWantsToBeStageAgain, StageWantsToBeStageAgain };

// Buffs and abilities make a sphere worth more. An ability's strength takes the place of a buff's.
void strengthen(BikeReadSphereData& sphere, const BikeState& battle)
{
    const Element element = sphere.group->getElement();
    const auto type = sphere.isFever ? SkillComponentType::BUFF_AGILITY_FEVER : SkillComponentType::BUFF_AGILITY;
    for (const auto& buff : battle.getBuffs()) {
        if (buff->getUnitSkillComponentType() == type && std::ranges::count(buff->getTargetElementList(), element))
            sphere.value = buff->getValue();
    }
    if (Random::getInstance()->getRandomInt(1, 100) <= (1 - battle.getAbilitySphereStrengthRatio(element)) * 100)
        sphere.value = battle.getAbilitySphereStrengthAgility(element);
}

void applyBattle(BikeReadMapData::SphereColumn& spheres)
{
    const BikeState& battle = *BikeState::getInstance();
    const Element fixedElement = battle.getFixedSphereElement();
    // The colour belongs to the group, so it is set for the whole column before strengthen reads
    // an element.
    for (BikeReadSphereData& sphere : spheres) {
        if (sphere.isFirst && !sphere.isFever && fixedElement != BikeState::NO_ELEMENT)
            sphere.group->setElement(fixedElement);
    }
    for (BikeReadSphereData& sphere : spheres) {
        if (sphere.group)
            strengthen(sphere, battle);
    }
}

}

void BikeMapSequence::readNextMapData(BikeReadMapData& data)
{
    // Past the last part there is nothing to index, so flat road fills in there too.
    if (isFlatState() || isFlatRoadAhead() || reader.part >= getPartCount()) {
        data.step = flatStep;
        ++flatBlockCount;
        return;
    }

    readStageColumn(data);
    if (marker)
        return;
    if (state == StageSearchingSafetyZone)
        planFlatRoadAtSafetyZone();
    else
        planLessonStory();
}

void BikeMapSequence::readStageColumn(BikeReadMapData& data)
{
    const BikeMapPartsInstance& part = *parts[reader.part];
    if (part.getId() != currentPartsId) {
        logRide(BikeLogTag::STAGE_LOAD, currentPartsId, part.getId());
        currentPartsId = part.getId();
    }

    data.step = part.getStepData(reader.block);
    part.getInitialSphereData(data, reader.block);
    std::ranges::for_each(data.spheres, applyBattle);
    part.getInitialItemData(data, reader.block);
    part.getTrapData(data, reader.block);

    moveReaderTo(reader.block + 1);
    if (marker && reader >= *marker)
        marker.reset();
}

void BikeMapSequence::moveReaderTo(int block)
{
    reader.block = block;
    if (block < parts[reader.part]->getPartsLength())
        return;
    reader = { reader.part + 1, 0 };
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::planFlatRoadAtSafetyZone()
{
    const auto* zone = reader.part < getPartCount() ? parts[reader.part]->getSafetyZone(reader.block, true) : nullptr;
    if (!zone)
        return;

    // With the reader at block 4 and a zone of width 3 from column 3, zoneEnd is 6: flat road
    // takes the step of block 4 and starts there, and the stage resumes at block 6, or at the next
    // part if this one has only 6 blocks.
    const int zoneEnd = zone->column + zone->width;
    flatStep = parts[reader.part]->getStepData(std::min(reader.block, zoneEnd - 1));
    flatStart = reader;
    moveReaderTo(zoneEnd);
    stageStart = reader;
    flatBlockCount = 0;
    changeState(StageTransitingToFlat);
}

void BikeMapSequence::slideMapData(float distance)
{
    if (distance < 0)
        return;

    currentPosition += distance;
    if (isFlatState()) {
        endFirstLessonPart();
    } else if (!isOnFlatRoad()) {
        dropPassedParts();
        if (isFlatRoadAhead() && flatStart.part == 0 && currentPosition > flatStart.block * road::BLOCK_WIDTH)
            enterFlatRoad();
    } else if (currentPosition > flatBlockCount * road::BLOCK_WIDTH) {
        // From here the position counts from the front part again: 12.1 blocks along a flat road
        // of 12, with stageStart at block 5, become 5.1 blocks.
        currentPosition += (stageStart.block - flatBlockCount) * road::BLOCK_WIDTH;
        changeState(state == FlatTransitingToStage ? Stage : StageSearchingSafetyZone);
    }
}

void BikeMapSequence::dropPassedParts()
{
    // Keeps the part being read, and the one where flat road begins, since enterFlatRoad measures
    // from its front.
    while (reader.part > 0 && !parts.empty() && !(isFlatRoadAhead() && flatStart.part == 0)) {
        const float length = parts.front()->getPartsLength() * road::BLOCK_WIDTH;
        if (currentPosition <= length)
            return;

        currentPosition -= length;
        parts.erase(parts.begin());
        --reader.part;
        if (marker)
            --marker->part;
        if (isFlatRoadAhead()) {
            --flatStart.part;
            --stageStart.part;
        }
        pushBackRequiredMapPartsInstances();
        tutorialPartsCount = std::max(tutorialPartsCount - 1, 0);
        lastTutorialEvent = { std::max(lastTutorialEvent.part - 1, 0), -1 };
    }
}

void BikeMapSequence::enterFlatRoad()
{
    changeState(state == StageTransitingToFlat ? Flat : FlatTransitingToStage);
    currentPosition -= flatStart.block * road::BLOCK_WIDTH;

    // The parts before the one where the stage resumes go. That one becomes the front part, so its
    // index turns to 0.
    const int passed = std::min(std::exchange(stageStart.part, 0), getPartCount());
    parts.erase(parts.begin(), parts.begin() + passed);
    reader.part -= passed;
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::setFlatGroundMode(bool isFlat)
{
    changeState((isFlat ? TOWARDS_FLAT : TOWARDS_STAGE)[size_t(state)]);
}

int BikeMapSequence::addFlatBlockWidth(float width)
{
    const int blocks = static_cast<int>(std::ceil(width / road::BLOCK_WIDTH));
    flatBlockCount += blocks;
    // The road still to ride grows by exactly the width: 2.5 blocks add 3 to the count and move
    // the position on by 0.5.
    currentPosition += blocks * road::BLOCK_WIDTH - width;
    return blocks;
}

void BikeMapSequence::changeState(BikeMapState next)
{
    if (next != state)
        logRide(BikeLogTag::STAGE_STATE, STATE_NAMES[size_t(state)], STATE_NAMES[size_t(next)]);
    state = next;
}

}
