/*
 * Each link goes home first and, once there, lets a callback work the home's board as the player
 * would. The callbacks take their id by value, because the caller's string need not last until
 * they run.
 */
#include "game/screens/home/PageLinks.h"

#include "game/app/openScreen.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/showGachaRates.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/UserData.h"

namespace korvan::pageLinks {

void openGacha(const std::string& gachaId)
{
    HomeScene::returnToHomeAnd([gachaId](HomeLayer& board) {
        board.onGachaPressed(); // which says so if the gacha is locked
        // The press comes before this check, so a player whose gacha is locked still gets the
        // board's answer and nothing more.
        if (!UserData::getInstance()->isGachaUnlocked())
            return;
        const long now = Time::now();
        const bool isOffered = GachaUtil::hasGachaInList(GachaUtil::getSortedGachaList("", now), gachaId);
        // The list and the scene are given the same moment, so a gacha can't be offered at one
        // time and opened at another.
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
        if (!UserData::getInstance()->isEnhanceUnlocked())
            return showLockedDialog(nullptr, "dialog_modal69.12");
        EnhanceManager::getInstance()->showEnhanceTopScene();
    });
}

void openSpecialQuest(const std::string& sectionId)
{
    HomeScene::returnToHomeAnd([sectionId](HomeLayer& board) { board.onSpecialQuestPressed(sectionId); });
}

}
