/*
 * Picks the first chapter of a scenario, and so finds the special quest and invasion chapters
 * through their fixed scenario ids. A missing scenario or one without chapters gives null.
 */
#include "game/master/story/ChapterMaster.h"

#include "game/master/story/ScenarioMaster.h"

namespace korvan {

std::shared_ptr<ChapterMaster> ChapterMaster::getChapterBy(const std::shared_ptr<ScenarioMaster>& scenario)
{
    return scenario && !scenario->getChapters().empty() ? scenario->getChapters().front() : nullptr;
}

std::shared_ptr<ChapterMaster> ChapterMaster::getSpecialQuestChapter()
{
    return getChapterBy(ScenarioMaster::get(ScenarioMaster::SPECIAL_SCENARIO_ID));
}

std::shared_ptr<ChapterMaster> ChapterMaster::getInvasionQuestChapter()
{
    return getChapterBy(ScenarioMaster::get(ScenarioMaster::INVASION_SCENARIO_ID));
}

bool ChapterMaster::latestQuestDeckEnabled() const
{
    const auto invasion = getInvasionQuestChapter();
    // Compares ids rather than pointers, so another object for the same chapter matches too.
    return invasion && invasion->getID() == getID();
}

}
