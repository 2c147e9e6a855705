#include "game/Openers.h"

#include "game/app/SceneManager.h"
#include "game/app/flow/BattleLogDialog.h"
#include "game/screens/home/hub/HomeStatusNode.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/title/OpeningManager.h"
#include "game/title/SplashScene.h"
#include "game/title/download/DownloadScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan::openers {

namespace {

void fillTitleOpeners()
{
    openSplash = [] { engine::Director::getInstance().replaceScene(SplashScene::create()); };
    returnToTitle = [] { OpeningManager::getInstance()->returnToTitle(false); };
    pushMasterDataUpdate = DownloadScene::pushUpdate;
    isTitleSceneRunning = engine::runningSceneAs<OpeningScene>;
    isDownloadSceneRunning = engine::runningSceneAs<DownloadScene>;
    isOpeningPlaying = [] { return OpeningManager::getInstance()->getIsOpeningPlaying(); };
}

}

void fillOpeners()
{
    fillTitleOpeners();
    createHomeStatusNode = HomeStatusNode::create;
    addHomeStatusAssets = HomeStatusNode::getRequiredAssets;
    getRequestParameters = UIUtil::getRequestParameters;

    initDailySignBonus = [](const std::string& state) { DailySignBonusMgr::getInstance()->init(state); };
    markRentalUnitsForRefresh = [] { SceneManager::getInstance()->setNeedRefreshRentalUnit(true); };
    execCsCodes = [](std::vector<int> codes, std::function<void(bool)> onDone) {
        SceneManager::getInstance()->execCsCode(codes, [onDone](bool mayGoOn, CsCode) { onDone(mayGoOn); });
    };
    askToSendBattleLog = showBattleLogDialog;
    sendBehindLoadingLayer = [](auto request, auto onSuccess, auto onFailure) {
        LoadingLayer::create()->showWithRequest(request, onSuccess, onFailure);
    };
}

}
