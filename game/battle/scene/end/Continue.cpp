/*
 * Turns the wish to ride on into a granted continue. The paid, the free and the training way all
 * start in beginContinue and end in onGranted, through which the scene sets the party up again; of
 * these, the paid one alone waits for the server. A run that was cut off while waiting comes in by
 * checkInterruptedContinue and compares counts instead of asking for another continue.
 */
#include "game/battle/scene/end/Continue.h"

#include "game/app/SceneBase.h"
#include "game/base/LazyJSON.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"

namespace korvan {

namespace {

constexpr int ALREADY_CONTINUED = 10400101;

// Leaves a slow enemy marked as not having acted yet, and any other as having acted.
void calmEnemy(const BikeState& battle)
{
    if (const auto enemy = battle.getCurrentEnemy()) {
        enemy->setAnimating(false);
        enemy->setActedAtLeastOnce(!enemy->isSlow());
    }
}

}

// The state is saved before anything is sent, so that a restart knows to ask the server what became of the continue.
void Continue::beginContinue()
{
    calmEnemy(run.battle);
    run.enter(BikeSceneState::SendingContinue);
    saveBikeState(run, Saving::Waited);
}

void Continue::sendQuestRetryRequest()
{
    beginContinue();
    // Answers true for the one refusal it handles itself. If the count then shows no continue
    // beyond those known here, the two sides can't be reconciled and the run is abandoned.
    const auto takeRefusal = [this](const GameServerRequest& refused) {
        if (refused.hasError(ALREADY_CONTINUED))
            sendQuestRetryCountApiRequest([] { abandonRun(BrokenRun::CONTINUE_MISMATCH); });
        return refused.hasError(ALREADY_CONTINUED);
    };
    sendBattleCall(&run.scene,
        { .build = [this] { return run.battle.getQuestRetryRequest(); },
            .onSuccess = [this](GameServerRequest&) { onGranted({}, false); },
            .takeRefusal = takeRefusal });
}

void Continue::retryQuestFreeContinue()
{
    beginContinue();
    // Must not be null here: Defeat picks this way only for a quest that has free continues.
    const auto free = run.quest->getQuestMaster()->getQuestFreeContinueMaster();
    onGranted({}, !free->getNovelMasterID(run.battle.getContinueCount()).empty());
}

void Continue::retryTrainingMode()
{
    beginContinue();
    onGranted({}, false);
}

void Continue::checkInterruptedContinue(Callback onNotCounted)
{
    run.enter(BikeSceneState::SendingContinue);
    sendQuestRetryCountApiRequest(std::move(onNotCounted));
}

// A continue that the server has counted is ridden, whatever became of its answer. Of free ones it never hears.
void Continue::sendQuestRetryCountApiRequest(Callback onNotCounted)
{
    const auto onCounted = [this, onNotCounted](GameServerRequest& request) {
        // With 2 continues known here, a server count of 3 means that the last one was counted,
        // and it is granted with that 3. A count of 2 means it was not. A count of 1 is a
        // mismatch, unless the quest has free continues, which explain the gap.
        const int count = LazyJSON::getIntegerByPath(request.getResponse().get(), "retry_count");
        const bool hasFreeContinues = run.quest->getQuestMaster()->getQuestFreeContinueMaster() != nullptr;
        if (count < run.battle.getContinueCount() && !hasFreeContinues)
            return abandonRun(BrokenRun::CONTINUE_MISMATCH);
        if (count <= run.battle.getContinueCount())
            return onNotCounted();
        // A resumed run has not been through beginContinue, so its enemy is calmed here.
        calmEnemy(run.battle);
        onGranted(count, false);
    };
    sendBattleCall(&run.scene, { [] { return std::make_shared<GameServerRequest>("quest/retry_count"); }, onCounted });
}

}
