/*
 * Makes up the units of the enhancing lesson and puts them into a unit list; outside the lesson
 * there are none.
 */
#include "game/screens/growth/enhancing/lessonUnits.h"

#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::vector<std::shared_ptr<Unit2>> makeLessonUnits()
{
    if (!isEnhanceLesson())
        return {};
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    std::vector<std::shared_ptr<Unit2>> units{ std::make_shared<Unit2>(lesson->getEnhanceBaseUnitMasterId(), 1, 1, 0) };
    for (const std::string& kind : lesson->getEnhanceMaterialUnitMasterIds()) {
        units.push_back(std::make_shared<Unit2>(kind, 1, 1, 0));
        // The base unit stands first and the materials get 1, 2, 3 and so on as their time, which
        // gives the sorting by acquisition distinct values to go by.
        units.back()->setCreatedAt(std::ssize(units) - 1);
    }
    // Kinds without master data are dropped, so the list may be shorter than the lesson's.
    std::erase_if(units, [](const auto& unit) { return !unit->getUnitMaster(); });
    return units;
}

void addLessonUnits(UnitBoxControlLayer& list)
{
    list.addTutorialUnits(makeLessonUnits());
    list.controlBy({}, UnitBoxSortType::ACQUIRE, false);
    list.getScroll()->scrollToTop();
    // Scrolling is locked after the jump to the top, which keeps the first cell in place for the
    // guided tap.
    list.getScroll()->setEnableScroll(false);
}

}
