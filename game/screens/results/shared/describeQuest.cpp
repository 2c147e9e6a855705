/*
 * Joins the short name of the quest's section and the quest's own name with two spaces, or gives
 * the quest's name alone when there is no section or its short name is empty.
 */
#include "game/screens/results/shared/describeQuest.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/SectionMaster.h"

namespace korvan {

std::string describeQuest(const BikeQuest& quest)
{
    const auto section = getNamed<SectionMaster>(quest.getSectionId());
    const std::string place = section ? section->getNameShort() : "";
    return (place.empty() ? "" : place + "  ") + quest.getQuestMaster()->getName();
}

}
