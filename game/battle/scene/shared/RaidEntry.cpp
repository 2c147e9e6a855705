/*
 * Brings the player into a raid's room and then prepares the battle for it. enter connects to
 * Photon, makes or joins the room and calls back when that is done; a failure on the way leads to
 * a dialog that offers another try or the way home. Another try first asks the server for the
 * raid's status and refreshes the data from which a lost room can be rebuilt. startRaid comes
 * later, when the room must still be joined, and sets the battle's chain, host and clock.
 */
#include "game/battle/scene/shared/RaidEntry.h"

#include "engine/scene/Scene.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/QuestStart.h"
#include "game/flow/leaveForRaidEvent.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr int CHAIN_OF_A_RESCUER = 5;

// A battle that would outlast the raid ends with it.
void setUpRaidClock(BikeState& battle, const std::string& expiredAt)
{
    const auto& boss = battle.getQuest()->getRaidEnemyMaster();
    const long limit = boss ? boss->getBattleTimeLimit() : 0;
    const long now = Time::now();
    // With a limit of 300 seconds and a raid that ends in 120, this gives 120. Without an end time
    // the full limit holds.
    const long seconds = expiredAt.empty() ? limit : std::min(limit, leadingNumber<long>(expiredAt) - now);
    battle.setRaidLimitUnixTime(static_cast<int>(now + seconds));
    if (seconds < limit) {
        // The missing time is entered as already played: in the same example 180 of the 300
        // seconds, which leaves 120.
        battle.setTotalPlayRaidLimitTime(static_cast<float>(limit - seconds));
        battle.setIsRaidLastBattle(true);
    }
}

}

RaidEntry::RaidEntry(engine::Scene& scene)
    : scene(scene)
{
}

// Defined here because the header only declares LoadingLayer, while its full type is known in this
// file.
RaidEntry::~RaidEntry() = default;

void RaidEntry::enter(std::shared_ptr<BikeQuest> chosen, Callback callback)
{
    // Both are kept as members, since each new try needs them again.
    quest = std::move(chosen);
    onEntered = std::move(callback);
    connectPhoton();
}

void RaidEntry::dismissLoadingLayer()
{
    if (loadingLayer)
        std::exchange(loadingLayer, nullptr)->dismiss();
}

void RaidEntry::connectPhoton()
{
    loadingLayer = LoadingLayer::create();
    loadingLayer->show(&scene);
    // The callbacks use this object but are guarded by the scene's life, so the entry must live as
    // long as the scene does.
    PhotonManager::getInstance()->connectToPhotonCloud(
        whileAlive(&scene, [this] { enterRaidRoom(); }), whileAlive(&scene, [this] { offerReconnection(); }));
}

void RaidEntry::enterRaidRoom()
{
    auto* room = PhotonManager::getInstance();
    const Callback onFailed = whileAlive(&scene, [this] { offerReconnection(); });
    const Callback onDone = whileAlive(&scene, [this] {
        dismissLoadingLayer();
        onEntered();
    });
    // Used when the room to be joined no longer exists. It is made anew from the enemy and player
    // data, which a retry has just refreshed.
    const Callback onRoomGone = whileAlive(
        &scene, [=, this] { room->reCreateRaidRoom(onDone, onFailed, quest, raid.enemyData, raid.playerData); });

    room->setIsRaid(true);
    // On a retry even the player who opened the raid joins, as the room may already stand from the
    // first try. If it doesn't, onRoomGone makes it.
    if (raid.isOneself && !isRetrying)
        room->createRaidRoom(onDone, onFailed, quest);
    else
        room->joinRaidRoom(onDone, onFailed, onRoomGone, quest->getRaidId());
}

void RaidEntry::offerReconnection()
{
    dismissLoadingLayer();
    auto dialog = CommonDialog::createYesNo(nullptr, tableText("dialog_reconnect_raid"));
    // The player has to choose one of the two answers, as closing the dialog would leave the entry
    // with no next step.
    dialog->setCancelable(false);
    dialog->setYesCallback(dialog->dismissAfter([this] { retryConnectPhoton(); }));
    dialog->setNoCallback(dialog->dismissAfter([] {
        PhotonManager::getInstance()->dissConnect();
        openers::returnToHome();
    }));
    dialog->show();
}

// The raid has gone on meanwhile, so the server is asked how it stands.
void RaidEntry::retryConnectPhoton()
{
    isRetrying = true;
    auto request = std::make_shared<GameServerRequest>("raid/battle/status");
    request->addParam("raid_id", quest->getRaidId());
    const auto onStatus = [this](GameServerRequest& answered) {
        raid.enemyData = QuestStart::readRaidEnemy(answered.getResponse());
        raid.playerData = QuestStart::readRaidScores(answered.getResponse());
        // A boss without hit points means that the raid ended in the meantime, so there is no room
        // to go back to.
        if (raid.enemyData.hp >= 1)
            return connectPhoton();
        CommonDialog::createNotice(nullptr, tableText("dialog_already_finished_raid"), whileAlive(&scene, [] {
            leaveForRaidEvent();
        }))->show();
    };
    const auto onFailed = [this](GameServerRequest& failed) {
        // Only a required master update goes through the general error handling, which reports
        // whether the request may be repeated. Other errors return to the dialog at once.
        if (!failed.hasError(GameServerError::MASTER_UPDATE_REQUIRED))
            return offerReconnection();
        const auto goOn = [this](bool mayRepeat) {
            if (mayRepeat)
                retryConnectPhoton();
            else
                offerReconnection();
        };
        failed.handleErrors(whileAlive(&scene, goOn), false);
    };
    LoadingLayer::send(request, whileAlive(&scene, onStatus), whileAlive(&scene, onFailed));
}

bool RaidEntry::startRaid() const
{
    auto* room = PhotonManager::getInstance();
    // Checked before anything is changed, so a lost room leaves the battle state untouched.
    if (!room->isInRoom()) {
        CommonDialog::createNotice(nullptr, tableText("dialog_disconnect_multiplay"), [] {
            openers::returnToHome();
        })->show();
        return false;
    }

    BikeState& battle = *BikeState::getInstance();
    const auto& entered = battle.getQuest();
    entered->updateRaidParam();
    battle.updateRaidScoreFromRoomProperty();
    room->setState(PhotonState::IN_BATTLE);
    battle.setIsRaidHost(raid.isHost);
    if (raid.isRescue)
        battle.setChain(std::min(battle.getMaxChainLimitCount(), battle.getChain() + CHAIN_OF_A_RESCUER));
    setUpRaidClock(battle, raid.battleExpiredAt);
    // Reached only while the room is still joined; the early return above leaves this mark as it
    // was.
    UserSettings::resetIsFailedRaidQuestStart(entered->getRaidId());
    return true;
}

}
