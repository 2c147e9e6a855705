/*
 * Keeps track of how many pieces at the front of a map belong to a lesson, and hands out the
 * events on them. lay sets the count, and dropPassedPart lowers it as pieces leave the front.
 * planStory only notes that a story is due; popTutorialEvent passes that on once the map is flat.
 */
#include "game/battle/ride/course/LessonParts.h"

#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"

#include <algorithm>

namespace korvan {

namespace {

// The riding lesson has two pieces. When the reader is this far into the first, the story after it is called for.
constexpr int RIDING_LESSON_PARTS = 2;
constexpr int RIDING_LESSON_BLOCK = 11;

std::string getQuestId()
{
    return BikeState::getInstance()->getQuest()->getQuestId();
}

}

void LessonParts::lay(CourseMap& map)
{
    for (const std::string& id : TutorialManager::getInstance()->requestTutorialStageParts(getQuestId()))
        map.append(StagePartsMaster::get(id));
    // Taken from the map and not from the ids, because append adds nothing for an id without a
    // usable piece.
    count = map.getPartCount();
}

void LessonParts::clear()
{
    count = 0;
    lastEvent = { 0, -1 };
}

void LessonParts::planStory(const CourseMap::Place& reader)
{
    // An exact match: the story is planned only if this is called with the reader on that very
    // block.
    if (count != RIDING_LESSON_PARTS || reader != CourseMap::Place{ 0, RIDING_LESSON_BLOCK }
        || !TutorialManager::isTutorialQuest(getQuestId()))
        return;
    TutorialManager::getInstance()->setEnableFlatMode(true);
    isStoryPending = true;
}

void LessonParts::endFirstPart()
{
    if (count != RIDING_LESSON_PARTS || !TutorialManager::getInstance()->getEnableFlatMode())
        return;
    count = 1;
    lastEvent = { 0, -1 };
}

void LessonParts::dropPassedPart()
{
    count = std::max(count - 1, 0);
    // Indices move down by one with the piece that left: { 1, 6 } becomes { 0, -1 }.
    lastEvent = { std::max(lastEvent.part - 1, 0), -1 };
}

const BikeMapTutorialEvent* LessonParts::popTutorialEvent(const CourseMap& map, float x)
{
    // The flag is exchanged only in the flat state, so a pending story waits for it and is then
    // announced once.
    if (map.state == BikeMapState::Flat && std::exchange(isStoryPending, false))
        TutorialManager::getInstance()->setWaitingNovel(true);

    const auto place = map.locate(map.blockAt(x));
    if (!place || place->part >= count || place->part < lastEvent.part || place->block <= lastEvent.block)
        return nullptr;

    const auto* event = map.parts[place->part]->getTutorialEvent(place->block);
    if (event)
        lastEvent = *place;
    return event;
}

}
