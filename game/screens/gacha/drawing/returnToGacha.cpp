#include "game/screens/gacha/returnToGacha.h"

#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/pushScreen.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {

bool isStillThere(const GachaPlace& place, long now)
{
    if (UserData::getInstance()->getCurrentTutorialType() == TutorialType::GACHA)
        return true;
    const auto offered = GachaUtil::getSortedGachaList("", now);
    return offered.size() >= place.gachaCount && GachaUtil::hasGachaInList(offered, place.gachaId);
}

}

void returnToGacha(const GachaPlace& place)
{
    const long now = Time::getInstance()->getCurrentTime();
    if (place.gachaId.empty() || !isStillThere(place, now))
        return Director::getInstance().popScene();

    AssetNames files;
    openers::gachaTopScene.addAssets(files, place.page, now);
    fetchFiles(files, [page = place.page, now](const AssetToken& token) {
        if (const auto top = openers::gachaTopScene.create(token, page, now))
            Director::getInstance().replaceScene(top);
        else
            Director::getInstance().popScene();
    });
}

}
