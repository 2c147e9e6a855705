/*
 * Shows what the other riders do in a shared run and reports this player's state in return.
 * listenToRoom hands two callbacks to PhotonManager, while update is meant for each frame and
 * moves the remote units, the panels and the report timers. The callbacks hold a reference to the
 * BattleRun and not to this object, so it is the run that must still exist when they are called.
 */
#include "game/battle/scene/shared/RoomSide.h"

#include "game/app/SceneBase.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

namespace {

constexpr float PLAYER_DATA_INTERVAL = 0.3f;
constexpr float RAID_SNAPSHOT_INTERVAL = 20;

// The panels keep their places, and the indexes that these follow from, while the riders' own indexes close up behind
// whoever leaves.
BikeRemotePlayerNode* findPanel(const BikeHudLayer& hud, int playerIndex)
{
    // The index is looked up afresh from each panel's player number, so a panel is found even
    // after its rider's index has changed. Null means that no panel belongs to that index.
    for (BikeRemotePlayerNode* panel : hud.getRemotePlayerNodes()) {
        if (PhotonManager::getInstance()->getPlayerIndex(panel->getPlayerNr()) == playerIndex)
            return panel;
    }
    return nullptr;
}

void showSkillBalloon(BikeRemotePlayerNode& panel, int unitIndex, int afIndex, const std::string& skillId)
{
    const auto player = PhotonManager::getInstance()->getRemotePlayer(panel.getPlayerNr());
    if (const auto unit = player->getBikeUnit(unitIndex))
        panel.showBaloonSkill(unit, skillId, true);
    else
        panel.showBaloonSkill(player->getBikeAf(afIndex), false, true);
}

}

void RoomSide::listenToRoom() const
{
    auto& callbacks = PhotonManager::getInstance()->callbacks;
    callbacks.onDealsDamage = whileAlive(&run.scene,
        [&run = run](int damage, bool isWeakPoint, Element element, float seconds, int playerIndex, int unitIndex,
            int afIndex, int, const std::string& skillId) {
            const BattleLayers& layers = run.layers;
            BikeRemotePlayerNode* panel = findPanel(*layers.hud, playerIndex);
            // Without a panel there is no place for the label, so the whole message is dropped,
            // its sound included.
            if (!panel)
                return;
            const auto skill = SkillMaster::get(skillId);
            // Two indexes are at work here: the panel's own one gives the place on the screen, and
            // the one from the message goes into the label's data. A rider who moved up from 2 to
            // 1 is still shown at panel 2.
            layers.hudEffect->addDamageLabel(layers.hud->playDamageLabel({
                .position = layers.hud->getMultiplayRemotePlayerDamagePoint(panel->getPlayerIndex()),
                .damage = damage,
                .type = DamageLabelArgs::weakPointIf(isWeakPoint),
                .element = element,
                .leadTime = seconds,
                .isMiss = damage < 1,
                .playerIndex = playerIndex,
                .skillName = skill ? skill->getName() : "",
                .unitIndex = unitIndex,
                .afIndex = afIndex,
            }));
            if (skill)
                showSkillBalloon(*panel, unitIndex, afIndex, skillId);
            playEffect(run.token, Resources::Sound::AttMulti);
        });
    callbacks.onDealsHeal = whileAlive(&run.scene, [&run = run](int heal) {
        if (run.battle.enemyIsAlive())
            run.layers.hudEffect->playRecoverLabel(run.layers.enemy->getEnemySpriteDefaultPosition(), heal);
    });
}

void RoomSide::update(bool isPaused)
{
    // The pause holds back the movement of the remote units, but not the reports below.
    if (run.layers.remoteUnit && !isPaused)
        run.layers.remoteUnit->updateRemoteUnitLayer(run.step);

    const auto* room = PhotonManager::getInstance();
    if (!room->isInRoom())
        return;

    if (run.quest->isMultiplay())
        updateRemotePlayers();
    run.battle.updateSentDamageRequest();
    run.battle.updateSentHealRequest();
    // The time counts up only for the master of a raid's room, because the addition comes after
    // both other conditions. At 20 seconds it starts again from 0.
    if (run.quest->isRaid() && room->isRoomMaster()
        && (secondsSinceRaidSnapshot += run.step) >= RAID_SNAPSHOT_INTERVAL) {
        secondsSinceRaidSnapshot = 0;
        sendRaidSnapshot();
    }
}

void RoomSide::updateRemotePlayers()
{
    for (const auto& player : PhotonManager::getInstance()->getRemotePlayers())
        run.battle.setTotalPlayTime(std::max(run.battle.getTotalPlayTime(), player->totalPlayTime));
    if ((secondsSincePlayerData += run.step) > PLAYER_DATA_INTERVAL) {
        // The rest is carried over: 0.35 leaves about 0.05, so uneven frames don't slow the
        // reports down.
        secondsSincePlayerData -= PLAYER_DATA_INTERVAL;
        sendPlayerData(*run.soulGauge);
    }
    run.layers.hud->updateRemotePlayerNode(run.step);
}

}
