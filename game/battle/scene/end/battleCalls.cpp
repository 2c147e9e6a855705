/*
 * Sends the requests of a battle and lets the player repeat one that failed. sendBattleCall builds
 * a request, runs it under a loading layer and on failure repeats it or asks through
 * offerAnotherTry, whose "No" leads to the title. sendQuestEndApiRequest adds the quest's end to
 * this, with ClearedRanking holding the old ranking rows until the answer comes or the player
 * leaves.
 */
#include "game/battle/scene/end/battleCalls.h"

#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerRetry.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

namespace {

std::string describeFailure(const GameServerRequest& request)
{
    const bool canBeResumed = SceneBase::mayReturnToTitle();
    const std::string hint = '\n' + tableText(canBeResumed ? "battle_no_keeps_run" : "battle_no_loses_run");
    // Server errors come before a storage shortage, and the general text is the last resort. Next
    // to server errors the hint is added only when "No" loses the run; next to a shortage it is
    // added in both cases.
    if (!request.getErrors().empty())
        return getRetryText(request.getErrors()) + (canBeResumed ? "" : hint);
    if (const int64_t shortage = LocalStorage::getInstance()->getShortage(); shortage > 0)
        return describeStorageShortage(shortage) + hint;
    return tableText(canBeResumed ? "dialog_retry_or_go_top" : "dialog_retry_or_lose_run");
}

void offerAnotherTry(engine::Scene* scene, const BattleCall& call, const std::string& message)
{
    auto dialog = CommonDialog::createYesNo(nullptr, message);
    // One of the two buttons must be pressed, or the call would end with neither another attempt
    // nor onLeaving.
    dialog->setCancelable(false);
    dialog->setYesCallback(dialog->dismissAfter([scene, call] { sendBattleCall(scene, call); }));
    dialog->setNoCallback(dialog->dismissAfter([call] {
        callIfSet(call.onLeaving);
        openers::returnToTitle();
    }));
    dialog->show();
}

// The end's answer brings the player's ranking rows anew, so they are cleared first, and put back if it never comes.
class ClearedRanking {
public:
    explicit ClearedRanking(const BikeQuest& quest)
    {
        const auto& ranking = quest.getRankingMaster();
        // Without a playable ranking type stays empty, which turns finish and restore into no-ops.
        if (!ranking || !Schedule::canPlay(ranking->getScheduleIds()))
            return;
        type = UserData::getTypeOfRankingDetail(ranking->getId());
        // A deep copy, because the rows themselves are deleted from the user data on the next
        // line.
        rows = json::deepCopy(user->findByType(type).get());
        user->deleteByType(type);
        user->deleteByType(UserData::getTypeOfRankingTopDetail(ranking->getId()));
        user->setReconstructRankingList(true);
    }

    void finish() const
    {
        if (!type.empty())
            user->setReconstructRankingList(false);
    }

    void restore() const
    {
        // Rows that may have come in since are deleted first, so that putting the copy back cannot
        // double them.
        if (!type.empty())
            user->deleteByType(type);
        if (rows)
            user->insertObjectAsRowAndResize(type, rows);
        finish();
    }

private:
    UserData* user = UserData::getInstance();
    std::string type;
    JsonPtr rows;
};

}

// Each attempt calls build again, while the same call is passed along, so preparations made
// outside build happen once.
void sendBattleCall(engine::Scene* scene, const BattleCall& call)
{
    const auto request = call.build();
    const auto onFailure = [scene, call, request](const auto&) {
        // A caller that takes the refusal returns true and ends the matter here, with no dialog
        // and no further attempt.
        if (call.takeRefusal && call.takeRefusal(*request))
            return;
        // One dialog tells of the maintenance and what "No" costs.
        if (request->hasError(GameServerError::UNDER_MAINTENANCE) && !SceneBase::mayReturnToTitle())
            return offerAnotherTry(scene, call, tableText("battle_closed_loses_run"));
        // The message is put together before handleErrors runs and kept for the case that the call
        // may not simply be repeated.
        const auto decide = [scene, call, message = describeFailure(*request)](bool mayRepeat) {
            if (mayRepeat)
                sendBattleCall(scene, call);
            else
                offerAnotherTry(scene, call, message);
        };
        request->handleErrors(whileAlive(scene, decide), false, false, true);
    };
    const auto onSuccess = [call, request](const auto&) { call.onSuccess(*request); };
    LoadingLayer::create()->showWithRequest(request, whileAlive(scene, onSuccess), whileAlive(scene, onFailure), scene);
}

void sendQuestEndApiRequest(engine::Scene* scene, bool isWin, std::function<void(GameServerRequest&)> onSuccess)
{
    auto* battle = BikeState::getInstance();
    // Cleared once, before the first attempt. Both callbacks below hold copies of this object, so
    // the old rows last through any number of retries.
    const ClearedRanking ranking(*battle->getQuest());
    sendBattleCall(scene,
        { .build =
                [battle, isWin] {
                    // Corrected on every attempt, before the request is built.
                    Time::getInstance()->correctRebootTime(battle->getQuest()->getQuestStartTimeStamp());
                    return isWin ? battle->getQuestWinRequest() : battle->getQuestLoseRequest();
                },
            .onSuccess =
                [=](GameServerRequest& request) {
                    // The run's data goes only after the server has answered, so a failed end can
                    // still be repeated. The quest is used after deleteData and must survive it.
                    // onSuccess comes last and finds the response already stored.
                    ranking.finish();
                    battle->deleteData();
                    battle->getQuest()->setQuestEndResponse(request.getResponse());
                    if (!battle->isMultiplayQuest())
                        AssetPreloader::executeBasicPreload();
                    onSuccess(request);
                },
            .onLeaving = [ranking] { ranking.restore(); } });
}

void abandonRun(BrokenRun reason)
{
    // Deleted before the notice is shown, so the run is given up even if the player never closes
    // the notice.
    BikeState::getInstance()->deleteData();
    CommonDialog::createNotice(nullptr, tableText("dialog_error_unknown_back_to_title", int(reason)), [] {
        openers::returnToTitle();
    })->show();
}

}
