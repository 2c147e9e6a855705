#pragma once

#include "game/master/quests/access/SpecificQuestTriggerMaster.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

// Knows the story's quests that are meant to be lost.
class SpecificQuestTriggerHelper {
public:
    static constexpr char TRIGGER_TYPE_LOSE_QUEST[] = "lose_quest";
    static constexpr char ACTION_TYPE_OPEN_QUEST[] = "open_quest";

    // Whether losing this quest opens another.
    static bool isQuestToOpenAfterLose(const std::string& questId)
    {
        const auto trigger = SpecificQuestTriggerMaster::get(questId);
        return trigger && trigger->getTriggerType() == TRIGGER_TYPE_LOSE_QUEST
            && trigger->getActionType() == ACTION_TYPE_OPEN_QUEST;
    }

    // Whether the player has lost it, and so gone on.
    static bool hasOpenedByLosing(const std::string& questId)
    {
        if (!isQuestToOpenAfterLose(questId))
            return false;
        const auto opened = SpecificQuestTriggerMaster::get(questId)->getActionValue();
        return !opened.empty() && QuestBook::get(opened.front());
    }
};

}
