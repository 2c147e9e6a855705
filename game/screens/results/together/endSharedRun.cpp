/*
 * Leads out of a shared run in two steps: endSharedRun() leaves the room and reports to the
 * server, and leaveSharedResult() changes the scene. skipSharedResult() takes both after a notice,
 * when the result can't be shown.
 */
#include "game/screens/results/together/endSharedRun.h"

#include "game/base/translated.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/scene/BikeNextScene.h"
#include "game/battle/scene/EndScreens.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/results/together/logResultStep.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

namespace {

// Tells the player that the data for the result couldn't be loaded, that the result is skipped,
// and that rewards aren't affected.
constexpr char NO_RESULT[] = "結果画面を表示するための\nデータ取得に失敗しました。\n申し訳ありませんが\n"
                             "結果画面をスキップさせていただきます。\n報酬等に影響はございません。";

}

void endSharedRun(const SharedResult& run, std::function<void()> onEnded)
{
    PhotonManager* room = PhotonManager::getInstance();
    // Emptied first, so that leaving and disconnecting don't call back into a result that is about
    // to end.
    room->callbacks = {};
    room->leaveRoom();
    room->dissConnect();

    auto request = std::make_shared<GameServerRequest>("multi/quest/reward_result");
    request->addParam("quest_id", run.quest->getQuestId());
    // Success and failure both end in `onEnded`, whatever the error handling reports, so a failed
    // request can't keep the player here.
    LoadingLayer::send(
        request, [onEnded](GameServerRequest&) { onEnded(); },
        [onEnded](GameServerRequest& failed) { failed.handleErrors([onEnded](bool) { onEnded(); }, false, false); });
}

// The road asks whether it leads to the lobby, so the room's news go only then.
void leaveSharedResult(const SharedResult& run)
{
    BattleResultManager* news = BattleResultManager::getInstance();
    BikeNextScene::gotoNextScene(true, run.isResumeBattle, news->getIsMultiplayLobby());
    news->reset(true);
}

void skipSharedResult(const SharedResult& run)
{
    logResultStep("RESULT_SCENE_PREPARE", "ERROR");
    // Holds a copy of the run, because it is called only after the notice and the request, when
    // the caller's reference may be gone.
    const auto leave = [run] {
        logResultStep("ERROR", "RESULT_END");
        logResultStep("RESULT_END", "END");
        leaveSharedResult(run);
    };
    CommonDialog::createNotice(nullptr, translated(NO_RESULT), [run, leave] { endSharedRun(run, leave); })->show();
}

}
