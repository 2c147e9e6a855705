#include "game/battle/ride/TutorialManager.h"

#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::shared_ptr<TutorialContentMaster> TutorialManager::getTutorialContent(const std::string& questId)
{
    auto* user = UserData::getInstance();
    return isTutorialQuest(questId) ? user->getFirstTutorialContent() : user->getCurrentTutorialContent();
}

std::vector<std::string> TutorialManager::requestTutorialStageParts(const std::string& questId)
{
    const auto content = getTutorialContent(questId);
    if (!content || content->getQuestId() != questId || !content->isBikeType())
        return {};
    if (!isTutorialQuest(questId))
        return content->getStagePartsIds();

    waitingFirstParts = true;
    return { "tutorial_jump", "tutorial_battle" };
}

}
