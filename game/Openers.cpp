#include "game/Openers.h"

#include "game/app/SceneManager.h"
#include "game/app/flow/BattleLogDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan::openers {

void fillOpeners()
{
    getRequestParameters = UIUtil::getRequestParameters;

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
