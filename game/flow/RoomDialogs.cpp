/*
 * Shows dialogs over the front scene and leads on from the player's answer. The failure and end
 * notices have one way out, while the raid's reconnection is a loop: ask leads to tryToRejoin, and
 * its outcome resumes the raid, leaves it, or comes back through tryAgain. The battle's callbacks
 * travel by value through the lambdas of that loop, since they have to be set again for each
 * attempt. A loading layer, found by its tag, covers an attempt.
 */
#include "game/flow/RoomDialogs.h"

#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/updateMasterData.h"
#include "game/base/Lock.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/rejoinRaid.h"
#include "game/flow/leaveForRaidEvent.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/appdata/AppDataVersion.h"

namespace korvan::roomDialogs {

namespace {

constexpr int COVER_TAG = 1046;

using Callback = std::function<void()>;

void removeCover()
{
    if (auto* cover = dynamic_cast<LoadingLayer*>(engine::frontScene()->getChildByTag(COVER_TAG)))
        cover->dismiss();
}

// A notice without `onNo`, else a question. The room's connection also ends when the game closes, which nobody sees.
void show(const std::string& textKey, Callback onYes, Callback onNo = nullptr)
{
    if (!engine::frontScene())
        return;
    // An attempt that didn't resume the raid comes here with its cover still up.
    removeCover();
    const std::string text = tableText(textKey);
    auto dialog = onNo ? CommonDialog::createYesNo(nullptr, text) : CommonDialog::create(nullptr, text);
    dialog->setCancelable(false);
    dialog->setCallback(onNo ? AbsDialog::Choice::Yes : AbsDialog::Choice::Ok, dialog->dismissAfter(onYes));
    if (onNo)
        dialog->setNoCallback(dialog->dismissAfter(onNo));
    dialog->show(ZOrder::TOP);
}

void giveUp()
{
    PhotonManager::getInstance()->dissConnect();
    openers::returnToHome();
}

void leaveFinishedRaid()
{
    PhotonManager::getInstance()->dissConnect();
    leaveForRaidEvent();
}

// A new connection starts without callbacks, so those of the battle's screen are carried along.
void ask(const PhotonManagerCallbacks& ofBattle);
void tryToRejoin(const PhotonManagerCallbacks& ofBattle);

// With outdated data the game server refuses to say how the raid stands.
void tryAgain(const PhotonManagerCallbacks& ofBattle)
{
    // After an update the next attempt starts by itself; with current data the player is asked
    // once more first.
    if (AppDataVersion::isMasterDataOutdated())
        updateMasterData([=] { tryToRejoin(ofBattle); });
    else
        ask(ofBattle);
}

void tryToRejoin(const PhotonManagerCallbacks& ofBattle)
{
    const auto cover = LoadingLayer::create();
    cover->setTag(COVER_TAG);
    cover->show();

    // Whoever has left the ride meanwhile no longer asks for it.
    rejoinRaid(whileAlive(engine::frontScene(), [ofBattle](RejoinOutcome outcome) {
        switch (outcome) {
        case RejoinOutcome::RESUMED: return removeCover();
        case RejoinOutcome::FAILED:
            return show("dialog_failed_reconnect_and_retry", [=] { tryAgain(ofBattle); }, giveUp);
        case RejoinOutcome::BOSS_DEFEATED: return show("dialog_already_finished_raid", leaveFinishedRaid);
        case RejoinOutcome::TIME_OVER: return show("dialog_already_finished_battle_time", leaveFinishedRaid);
        }
    }));
    // Has to follow the call of rejoinRaid: set earlier, the callbacks would go with the old
    // connection.
    PhotonManager::getInstance()->callbacks = ofBattle;
}

void ask(const PhotonManagerCallbacks& ofBattle)
{
    show("dialog_reconnect_raid", [=] { tryToRejoin(ofBattle); }, giveUp);
}

}

void showFailure(const std::string& textKey)
{
    showEnd(textKey, [] { openers::returnToHome(); });
}

void showEnd(const std::string& textKey, Callback leave)
{
    // The dialog's callback holds a copy of this, so it lasts as long as the notice. If the notice
    // goes unanswered, the function runs, but leaves only when the matching scene is the running
    // one. A confirmed notice forgets it first, so that `leave` doesn't run twice.
    const Hold unread([leave] {
        if (engine::runningSceneAs<MultiplayMatchingScene>())
            callIfSet(leave);
    });
    show(textKey, [=] {
        unread.forget();
        callIfSet(leave);
    });
}

void offerRaidReconnect()
{
    // Read here once, before the first attempt, and handed on from then.
    ask(PhotonManager::getInstance()->callbacks);
}

}
