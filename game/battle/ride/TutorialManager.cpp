/*
 * Finds the lesson that a quest teaches by riding and the road pieces that its course must open
 * with; without such a lesson there are none.
 */
#include "game/battle/ride/TutorialManager.h"

#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::shared_ptr<TutorialContentMaster> TutorialManager::getTutorialContent(const std::string& questId)
{
    auto* user = UserData::getInstance();
    return isTutorialQuest(questId) ? user->getFirstTutorialContent() : user->getCurrentTutorialContent();
}

std::shared_ptr<TutorialContentMaster> TutorialManager::getBikeLesson(const std::string& questId)
{
    auto content = getTutorialContent(questId);
    // The current lesson may belong to another quest, so its quest id is compared as well.
    return content && content->getQuestId() == questId && content->isBikeType() ? content : nullptr;
}

std::vector<std::string> TutorialManager::requestTutorialStageParts(const std::string& questId)
{
    const auto lesson = getBikeLesson(questId);
    if (!lesson)
        return {};
    if (!isTutorialQuest(questId))
        return lesson->getStagePartsIds();

    // Tells the flat-mode decision to leave the road unflattened once; that decision clears the
    // flag.
    waitingFirstParts = true;
    return { "tutorial_jump", "tutorial_battle" };
}

}
