/*
 * Sets the player's put-off flag when the gacha lesson is due, its draw isn't done, and the last
 * gacha of the sorted tutorial list is under maintenance. In other cases the flag is left alone.
 */
#include "game/screens/gacha/putOffClosedLesson.h"

#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/title/MaintenanceManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

void putOffClosedLesson()
{
    UserData* player = UserData::getInstance();
    // Once the server has the lesson's draw, the rest of it needs no gacha.
    const bool hasDrawn =
        player->getLocalTutorialProgress() >= 0 && player->getLocalTutorialProgress() < player->getTutorialProgress();
    // A local progress of 3 against the server's 4 counts as drawn; 4 against 4 doesn't, nor does
    // a negative one.
    if (!isTeaching(TutorialType::GACHA) || hasDrawn)
        return;

    const auto taught = GachaUtil::getSortedTutorialGachaList(Time::now());
    if (!taught.empty() && MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(taught.back()->getID()))
        player->setLessonPutOff(true);
}

}
