/*
 * Picks the sections to recommend from those of the current point campaign, grouped by scenario. A
 * group the player hasn't unlocked stays empty. Special sections are cut to those open now, then
 * invasions are chosen, and the special ones fill what room is left.
 */
#include "game/screens/events/points/recommendSections.h"

#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/events/invasions/InvasionUtil.h"

#include <algorithm>

namespace korvan {

namespace {

using Sections = InvasionUtil::Sections;

constexpr int MOST_SECTIONS = 2;

void keepLatestOpen(Sections& sections)
{
    // One moment serves both the filter and the sort, so a section can't close between them.
    const long now = Time::now();
    std::erase_if(sections, [now](const auto& section) { return !Schedule::canPlay(section->getScheduleIds(), now); });
    std::ranges::stable_sort(sections, std::greater(),
        [now](const auto& section) { return Schedule::getOpenAt(section->getScheduleIds(), now); });
}

}

Sections recommendSectionsForPoints()
{
    auto byScenario = EventPointManager::getInstance()->getCurrentEventPointSections();
    const UserData* player = UserData::getInstance();

    Sections specials;
    if (player->isSupporterAndSpecialQuestUnlocked())
        specials = std::move(byScenario[ScenarioMaster::SPECIAL_SCENARIO_ID]);
    keepLatestOpen(specials);

    Sections invasions;
    if (player->isInvasionQuestUnlocked())
        invasions = std::move(byScenario[ScenarioMaster::INVASION_SCENARIO_ID]);
    InvasionUtil::sortSection(invasions, true);
    invasions = InvasionUtil::getRecommendationSectionsForEventPoint(invasions, specials.empty() ? MOST_SECTIONS : 1);

    // Three special sections and one invasion leave room for 2 - 1 = 1 special one. Without an
    // invasion, two of them stay. The latest opened survive, as they stand in front.
    if (const size_t room = MOST_SECTIONS - invasions.size(); specials.size() > room)
        specials.resize(room);
    std::ranges::copy(invasions, std::back_inserter(specials));
    return specials;
}

}
