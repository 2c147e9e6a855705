#include "game/battle/ride/BikeMapSequence.h"

#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"

// The pieces with which a lesson's road begins. Every other road has none.
namespace korvan {

namespace {

// The riding lesson has two pieces. When the reader is this far into the first, the story after it is called for.
constexpr int RIDING_LESSON_PARTS = 2;
constexpr int RIDING_LESSON_BLOCK = 11;

}

void BikeMapSequence::appendTutorialParts()
{
    const std::string questId = BikeState::getInstance()->getQuest()->getQuestId();
    for (const std::string& id : TutorialManager::getInstance()->requestTutorialStageParts(questId))
        append(StagePartsMaster::get(id));
    tutorialPartsCount = getPartCount();
}

void BikeMapSequence::planLessonStory()
{
    if (tutorialPartsCount != RIDING_LESSON_PARTS || reader != Place{ 0, RIDING_LESSON_BLOCK }
        || !TutorialManager::isTutorialQuest(BikeState::getInstance()->getQuest()->getQuestId()))
        return;
    TutorialManager::getInstance()->setEnableFlatMode(true);
    tutorialWaitPending = true;
}

// On the flat road of that story.
void BikeMapSequence::endFirstLessonPart()
{
    if (tutorialPartsCount != RIDING_LESSON_PARTS || !TutorialManager::getInstance()->getEnableFlatMode())
        return;
    tutorialPartsCount = 1;
    lastTutorialEvent = { 0, -1 };
}

const BikeMapTutorialEvent* BikeMapSequence::popTutorialEvent(float x)
{
    if (isFlatState() && std::exchange(tutorialWaitPending, false))
        TutorialManager::getInstance()->setWaitingNovel(true);

    const auto place = locate(blockAt(x));
    if (!place || place->part >= tutorialPartsCount || place->part < lastTutorialEvent.part
        || place->block <= lastTutorialEvent.block)
        return nullptr;

    const auto* event = parts[place->part]->getTutorialEvent(place->block);
    if (event)
        lastTutorialEvent = *place;
    return event;
}

}
