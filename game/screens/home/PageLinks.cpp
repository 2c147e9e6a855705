#include "game/screens/home/PageLinks.h"

#include "game/app/openScreen.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/showGachaRates.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"

namespace korvan::pageLinks {

void openGacha(const std::string& gachaId)
{
    HomeScene::returnToHomeAnd([gachaId](HomeLayer& board) {
        board.onGachaPressed();
        const long now = Time::getInstance()->getCurrentTime();
        const bool isOffered = GachaUtil::hasGachaInList(GachaUtil::getSortedGachaList("", now), gachaId);
        if (isOffered && GachaUtil::getRestScratchIds().empty())
            GachaTopSceneFactory::create(gachaId, now, showScreen<GachaTopScene>);
    });
}

void openGachaRates(const std::string& gachaId)
{
    HomeScene::returnToHomeAnd([gachaId](HomeLayer&) { showGachaRates(gachaId); });
}

void openEnhance(const std::string&)
{
    HomeScene::returnToHomeAnd([](HomeLayer& board) {
        board.onUnitLaboPressed();
        EnhanceManager::getInstance()->showEnhanceTopScene();
    });
}

void openSpecialQuest(const std::string& sectionId)
{
    HomeScene::returnToHomeAnd([sectionId](HomeLayer& board) { board.onSpecialQuestPressed(sectionId); });
}

}
