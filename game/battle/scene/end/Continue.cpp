#include "game/battle/scene/BikeScene.h"

#include "game/base/LazyJSON.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

constexpr int ALREADY_CONTINUED = 10400101;

void calmEnemy(const BikeState& battle)
{
    if (const auto enemy = battle.getCurrentEnemy()) {
        enemy->setAnimating(false);
        enemy->setActedAtLeastOnce(!enemy->isSlow());
    }
}

}

// The state is saved before anything is sent, so that a restart knows to ask the server what became of the continue.
void BikeScene::beginContinue()
{
    calmEnemy(battle);
    if (std::exchange(isMultiLoseDialogShown, false)) {
        battle.setIsForceEnableStampButton(false);
        PhotonManager::getInstance()->sendTopInfo(TopInfoType::CONTINUE);
    }
    enter(BikeSceneState::SendingContinue);
    saveBikeState(run, Saving::Waited);
}

void BikeScene::sendQuestRetryRequest()
{
    beginContinue();
    const auto takesRefusal = [this](const GameServerRequest& refused) {
        if (refused.hasError(ALREADY_CONTINUED))
            sendQuestRetryCountApiRequest([] { abandonRun(BrokenRun::CONTINUE_MISMATCH); });
        return refused.hasError(ALREADY_CONTINUED);
    };
    sendBattleCall(this,
        { .build = [this] { return battle.getQuestRetryRequest(); },
            .onSuccess = [this](GameServerRequest&) { afterRetryApi({}, false); },
            .takesRefusal = takesRefusal });
}

void BikeScene::retryQuestFreeContinue()
{
    beginContinue();
    const auto free = quest->getQuestMaster()->getQuestFreeContinueMaster();
    afterRetryApi({}, !free->getNovelMasterID(battle.getContinueCount()).empty());
}

void BikeScene::retryTrainingMode()
{
    beginContinue();
    afterRetryApi({}, false);
}

void BikeScene::checkInterruptedContinue()
{
    enter(BikeSceneState::SendingContinue);
    sendQuestRetryCountApiRequest([this] {
        showLoseDialogLayer(true);
        saveBikeState(run);
    });
}

// A continue that the server has counted is ridden, whatever became of its answer. Of free ones it never hears.
void BikeScene::sendQuestRetryCountApiRequest(Callback onNotCounted)
{
    const auto onCounted = [this, onNotCounted](GameServerRequest& request) {
        const int count = LazyJSON::getIntegerByPath(request.getResponse().get(), "retry_count");
        const bool hasFreeContinues = quest->getQuestMaster()->getQuestFreeContinueMaster() != nullptr;
        if (count < battle.getContinueCount() && !hasFreeContinues)
            return abandonRun(BrokenRun::CONTINUE_MISMATCH);
        if (count <= battle.getContinueCount())
            return onNotCounted();
        calmEnemy(battle);
        afterRetryApi(count, false);
    };
    sendBattleCall(this, { [] { return std::make_shared<GameServerRequest>("quest/retry_count"); }, onCounted });
}

void BikeScene::afterRetryApi(std::optional<int> serverCount, bool playsContinueNovel)
{
    TDCCItem::onPurchase("continue", 1, 1.0);
    battle.retryQuest(serverCount.has_value(), serverCount.value_or(0));
    releaseGame();
    if (!initGame(true)) {
        unscheduleUpdate();
        return abandonRun(BrokenRun::NO_STAGE);
    }

    // A party that fell after its enemy goes on with the next battle. In a room, the others decide when that begins.
    const bool hasEnemy = battle.enemyIsAlive() || quest->isMultiplay();
    isResumedInBattle = hasEnemy || battle.isLastBattle();
    layers.unit->showLeaderUnit();
    if (hasEnemy)
        layers.enemy->showEnemy(battle.getCurrentEnemy(), false);
    if (!isResumedInBattle)
        actionController->loadBattleStage(battle.getBattleCount() + 1);
    layers.hud->runFadeIn();
    battle.setIsPlayContinueNovel(playsContinueNovel);
    playBattleStart();

    quest->setBeforeHc(UserData::getInstance()->getHC());
    battle.setTotalPlayLimitTime(0);
    battle.updateRemainingTime();
    saveBikeState(run);
    BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::BATTLE_CONTINUE);
    playBattleBgm(run);
    execEternalInvincible();
}

}
