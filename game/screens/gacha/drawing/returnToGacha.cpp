/*
 * Leaves for a new page of the gacha at the given place, or just pops the running scene if that
 * gacha is no longer offered or its page can't be made.
 */
#include "game/screens/gacha/returnToGacha.h"

#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

bool isStillThere(const GachaPlace& place, long now)
{
    if (isTeaching(TutorialType::GACHA))
        return true;
    const auto offered = GachaUtil::getSortedGachaList("", now);
    // If 5 gachas were counted before and 4 are offered now, the place counts as gone even if its
    // own gacha is still among them.
    return offered.size() >= place.gachaCount && GachaUtil::hasGachaInList(offered, place.gachaId);
}

}

void returnToGacha(const GachaPlace& place)
{
    const long now = Time::now();
    if (place.gachaId.empty() || !isStillThere(place, now))
        return Director::getInstance().popScene();

    const auto enter = [](const Ref<GachaTopScene>& top) {
        if (top)
            Director::getInstance().replaceScene(top);
        else
            Director::getInstance().popScene();
    };
    GachaTopSceneFactory::create(place.gachaId, now, enter);
}

}
