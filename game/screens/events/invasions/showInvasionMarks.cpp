/*
 * Sets three marks on a banner from the state of the section's first quest, and leaves them as
 * they were when the section has no quest.
 */
#include "game/screens/events/invasions/showInvasionMarks.h"

#include "game/master/story/SectionMaster.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

void showInvasionMarks(MenuItemQuestImageNode& banner, const SectionMaster& section)
{
    if (section.getQuests().empty())
        return;
    const auto& quest = section.getQuests().front();
    const auto book = QuestBook::get(quest->getID());
    // A quest without a book doesn't count as new.
    banner.getNewSprite()->setVisible(book && book->getStatus() == QuestBook::STATUS_NOT_PLAYED);
    banner.getClearSprite()->setVisible(InvasionUtil::isClearedQuest(quest));
    banner.getCompleteSprite()->setVisible(InvasionUtil::isCompletedQuest(quest));
}

}
