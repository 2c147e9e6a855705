/*
 * Joins the battle scene to the room that the riders share. listenToRoom sets the callbacks that
 * show the others' damage and healing, updateRoom sends this player's state and the raid's
 * snapshots at intervals, and updateRaid runs the raid's clock. When that clock runs out,
 * onRaidTimeUp enters the RaidTimeUp state, and updateRaidTimeUp leaves the room and shows the
 * dialog. The remaining methods put up a waiting layer and give up on riders who stay silent. The
 * timers are fields of the scene, so they carry over from frame to frame.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/base/StringResource.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

namespace {

constexpr float PLAYER_DATA_INTERVAL = 0.3f;
constexpr float RAID_SNAPSHOT_INTERVAL = 20;
constexpr float LONGEST_SILENCE = 300; // a story, a slow download or a call fits in

// Goes from the player's index to the panel, and from the panel's number to the remote player. If
// either is not found, no balloon appears. A unit at unitIndex comes first; without one the
// balloon is for the af at afIndex.
void showSkillBalloon(const BikeHudLayer& hud, int playerIndex, int unitIndex, int afIndex, const std::string& skillId)
{
    const auto& panels = hud.getRemotePlayerNodes();
    const auto panel = std::ranges::find(panels, playerIndex, &BikeRemotePlayerNode::getPlayerIndex);
    const auto player =
        panel == panels.end() ? nullptr : PhotonManager::getInstance()->getRemotePlayer((*panel)->getPlayerNr());
    if (!player)
        return;

    if (const auto unit = player->getBikeUnit(unitIndex))
        (*panel)->showBaloonSkill(unit, skillId, true);
    else
        (*panel)->showBaloonSkill(player->getBikeAf(afIndex), false, true);
}

}

void BikeScene::listenToRoom()
{
    auto& callbacks = PhotonManager::getInstance()->callbacks;
    callbacks.onDealsDamage = whileAlive(this,
        [this](int damage, bool isWeakPoint, Element element, float seconds, int playerIndex, int unitIndex,
            int afIndex, int, const std::string& skillId) {
            // An id without a skill still gives the number and the sound, but the label has no
            // name and no balloon appears.
            const auto skill = SkillMaster::get(skillId);
            layers.hudEffect->addDamageLabel(layers.hud->playDamageLabel({
                .position = layers.hud->getMultiplayRemotePlayerDamagePoint(playerIndex),
                .damage = damage,
                .type = DamageLabelArgs::weakPointIf(isWeakPoint),
                .element = element,
                .leadTime = seconds,
                .isMiss = damage < 1,
                .playerIndex = playerIndex,
                .skillName = skill ? skill->getFbsSkillMaster().name() : "",
                .unitIndex = unitIndex,
                .afIndex = afIndex,
            }));
            if (skill)
                showSkillBalloon(*layers.hud, playerIndex, unitIndex, afIndex, skillId);
            playEffect(assetToken, Resources::Sound::AttMulti);
        });
    callbacks.onDealsHeal = whileAlive(this, [this](int heal) {
        // Healing that is reported after the enemy's death shows no label.
        if (battle.enemyIsAlive())
            layers.hudEffect->playRecoverLabel(layers.enemy->getEnemySpriteDefaultPosition(), heal);
    });
}

void BikeScene::updateRoom()
{
    auto* room = PhotonManager::getInstance();
    // An open pause menu halts the remote units alone; the exchange with the room further down
    // goes on.
    if (layers.remoteUnit && !pauseMenuLayer)
        layers.remoteUnit->updateRemoteUnitLayer(step);
    if (!room->isInRoom())
        return;

    if (quest->isMultiplay()) {
        // The play time is raised to the longest in the room and never lowered here: 40 of our own
        // against 42 and 38 becomes 42.
        for (const auto& player : room->getRemotePlayers())
            battle.setTotalPlayTime(std::max(battle.getTotalPlayTime(), player->totalPlayTime));
        if ((playerDataSharingTimer += step) > PLAYER_DATA_INTERVAL) {
            // Subtracting keeps what went over the interval, so a timer at 0.31 goes on from about
            // 0.01 and the average rate holds. One report at most goes out per frame.
            playerDataSharingTimer -= PLAYER_DATA_INTERVAL;
            sendPlayerData(*soulGaugeController);
        }
        layers.hud->updateRemotePlayerNode(step);
    }
    battle.updateSentDamageRequest();
    battle.updateSentHealRequest();
    // The step is added last in the condition, so the timer stands still unless this player is the
    // master of a raid's room. A player who becomes master later goes on from the value at which
    // the timer stood.
    if (quest->isRaid() && room->isRoomMaster() && (raidSnapshotTimer += step) >= RAID_SNAPSHOT_INTERVAL) {
        raidSnapshotTimer = 0;
        sendRaidSnapshot();
    }
}

// A raid's clock stops for nobody. False when the frame ends here.
bool BikeScene::updateRaid()
{
    // After the end the clock is left alone, and just the announcement and the state machine move
    // on.
    if (sceneState == BikeSceneState::RaidTimeUp) {
        layers.typography->updateTypographyLayer(step);
        updateState();
        return false;
    }

    const bool isRunning = !isRaidTimeUp && battle.enemyIsAlive();
    // The limit is checked before this frame's time is added. A pending reconnect puts the end
    // off, though the time itself runs on below.
    if (isRunning && isRaidTimeOver(battle) && !battle.getWaitingReconnect()) {
        onRaidTimeUp();
        return false;
    }
    if (isRunning) {
        battle.updateRaidTime(realStep);
        layers.hud->updateRaidTimeLimit();
    }

    if (battle.getWaitingReconnect() && !sceneIsLoseState()) {
        // The reconnect lasts over many frames, so the menu is opened once and then left as it is.
        if (!pauseMenuLayer)
            showPauseMenu();
        return false;
    }
    if (pauseMenuLayer)
        battle.updateBikeStateRaidPause(step);
    return true;
}

void BikeScene::onRaidTimeUp()
{
    if (pauseMenuLayer) {
        layers.hud->updateRaidTimeLimit();
        holdForPauseMenu(false);
        removePauseMenu();
    }
    if (const auto& sounds = quest->getSoundProxy())
        battle.getIsRaidLastBattle() ? sounds->playRaidLose() : sounds->playRaidTimeUp();
    layers.typography->showRaidTimeUpAnimation(battle.getIsRaidLastBattle());
    // Without this flag updateRaid would take the raid for running as long as the enemy lives.
    isRaidTimeUp = true;
    enter(BikeSceneState::RaidTimeUp);
}

void BikeScene::updateRaidTimeUp()
{
    leaveRaidRoom();
    releaseBattleAnimation();
    showLoseDialog(false);
}

void BikeScene::showWaitingLayer()
{
    // The layer has to exist before describeWaiting, which writes its texts into the field without
    // a check.
    waitingLayer = LoadingLayer::create();
    describeWaiting();
    waitingLayer->show(this);
}

void BikeScene::describeWaiting()
{
    const bool isReading = PhotonManager::getInstance()->isReadingNovelFromRemotePlayers();
    waitingLayer->setMessageAndStatue(
        tableText(isReading ? "multiplay_wait_other_user_reading_novel" : "multiplay_wait_other_user"),
        tableText("common_loading01.26_3"));
}

// A rider who lets the others wait too long after anybody's last answer counts as gone, and they ride on. All who wait
// come to that at the same moment, so they agree on who is left.
void BikeScene::loseSilentRiders(const std::function<bool(const PhotonRemotePlayer&)>& hasAnswered)
{
    // The numbers are gathered first, so the list of players isn't being walked while riders are
    // counted as gone.
    std::vector<int> silent;
    for (const auto& rider : PhotonManager::getInstance()->getRemotePlayers()) {
        if (!hasAnswered(*rider))
            silent.push_back(rider->playerNr);
    }
    // The exchange stores the new count and returns the old one. A change either way starts the
    // silence afresh: when 3 silent riders become 2, the timer goes back to 0.
    const bool hasNews = std::exchange(silentRiderCount, silent.size()) != silent.size();
    silenceTimer = hasNews ? 0 : silenceTimer + realStep;
    if (silenceTimer < LONGEST_SILENCE)
        return;
    for (int playerNr : silent)
        PhotonManager::getInstance()->countAsGone(playerNr);
}

void BikeScene::dismissWaitingLayer()
{
    // Needs a layer from showWaitingLayer, since the pointer is used unchecked. The field is
    // already null when the layer is dismissed.
    std::exchange(waitingLayer, nullptr)->dismiss();
}

}
