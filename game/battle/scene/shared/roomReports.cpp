/*
 * Gathers the state of the running battle and sends it to the other riders through PhotonManager,
 * or to the game server as a request. The functions keep no state of their own: they read
 * BikeState and the room at the moment of the call, so they have to be called while both still
 * hold the values to be reported. This matters most at the end, where leaveRaidRoom takes the
 * scores and sends the last snapshot before it disconnects. shareQuestEnd also fills
 * BattleResultManager from the server's answer.
 */
#include "game/battle/scene/shared/roomReports.h"

#include "game/base/LazyJSON.h"
#include "game/base/saturatingInt.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using enum BattleActionType;

constexpr int NOBODY = -1;

// Sends the indexes of those effects in the chain that are multi skill components, then the
// balloon. The action must have a subject unit, which the caller has checked. A chain without such
// a component sends nothing and isn't counted.
void sendMultiSkill(const BikeBattleAction& action, const BikeBattleActionQueue::Actions& chain)
{
    BikeState& battle = *BikeState::getInstance();
    std::vector<int> indexes;
    std::map<int, int> recoveries; // by position among the indexes
    for (const auto& effect : chain) {
        const auto component = effect->getSubjectSkillComponentMaster();
        if (!component || !component->getIsMultiSkillComponent())
            continue;
        indexes.push_back(effect->getSubjectSkillComponentIndex());
        // A heal's amount is worked out here and sent along, under the place its index has just
        // taken in the list. If the second index pushed belongs to a heal, the key is 1, whatever
        // the component's own index is.
        const SkillComponentType type = component->getType();
        if (type == SkillComponentType::HEAL_NORMAL || type == SkillComponentType::HEAL_NORMAL_OVER_MAX_HP)
            recoveries[static_cast<int>(indexes.size()) - 1] =
                saturatingInt(battle.calcUnitAndAfRecover(effect->getSubjectUnit(), nullptr, component));
    }
    if (indexes.empty())
        return;

    auto* room = PhotonManager::getInstance();
    const int unit = action.getSubjectUnit()->getIndex();
    const std::string skillId = action.getSkill() ? action.getSkill()->getID() : "";
    room->sendQueueSkill(unit, indexes, recoveries, action.getIsTransformation());
    room->sendBikeBaloonInfo(unit, NOBODY, skillId, false, true, true, action.getIsTransformation());
    battle.setMultiSkillCount(battle.getMultiSkillCount() + 1);
}

// json_object_get lends its result without a reference of its own, so it is passed through
// json::share to become a JsonPtr.
JsonPtr shareAt(const JsonPtr& answer, const char* key)
{
    return json::share(json_object_get(answer.get(), key));
}

}

void sendPlayerData(const SoulGaugeController& soulGauge)
{
    const BikeState& battle = *BikeState::getInstance();
    std::vector<std::pair<int, SkillState>> skills;
    // The skills and the uses left go out as plain lists in the order of the party, without any
    // ids, so the position alone says whose they are.
    for (const auto& unit : battle.getUnits())
        skills.emplace_back(unit->getSkillWait(), unit->getSkillState());
    std::vector<int> artifactUses;
    for (const auto& af : battle.getAfs())
        artifactUses.push_back(af->getRemainingSkillCount());

    // The ratio is divided by 100, so 50 is sent as 0.5. A party in which nobody can transform
    // sends 0.
    const float soul = battle.getExistsTransformableUnit() ? soulGauge.getSoulGaugeValueRatio() / 100.f : 0;
    PhotonManager::getInstance()->sendPlayerData(saturatingInt(battle.getHp()), battle.getMaxHp(),
        battle.getLimitedMaxHp(), battle.getChain(), battle.getTotalDamage(), battle.getFever(),
        battle.getIsWaitingEnemyAttack(), battle.getBuffs(), skills, artifactUses, battle.getTotalPlayTime(),
        battle.getMaxChainLimitType(), soul);
}

void sendSkillNotificationForMulti(const BikeBattleAction& action, const BikeBattleActionQueue::Actions& chain)
{
    const BattleActionType type = action.getActionType();
    const bool isTransformation = action.getIsTransformation();
    // A transformation action without the transformation flag is not announced at all.
    if (type == UNIT_TRANSFORMATION && !isTransformation)
        return;

    const auto& unit = action.getSubjectUnit();
    const bool isMultiSkill = unit && unit->canUseMultiSkillAtMultiQuest(isTransformation);
    // Once the action is marked as checked, its chain is not sent from here. A multi skill then
    // goes on to the rules below and gets a balloon at most.
    if (isMultiSkill && !action.getIsCheckedCanExecAction())
        return sendMultiSkill(action, chain);
    if (type == MIRU_SUMMON || type == UNIT_NORMAL_ATTACK || type == CUT_IN || !action.getSkill())
        return;

    const auto& af = action.getSubjectAf();
    // One of the two indexes is NOBODY: unit 2 goes out as 2 and -1, af 1 as -1 and 1. The unit
    // wins if the action has both.
    if (unit || af)
        PhotonManager::getInstance()->sendBikeBaloonInfo(unit ? unit->getIndex() : NOBODY,
            unit ? NOBODY : af->getIndex(), action.getSkill()->getID(), false, true, isMultiSkill, isTransformation);
}

void sendRaidSnapshot()
{
    const BikeState& battle = *BikeState::getInstance();
    const auto enemy = battle.getCurrentEnemy();
    // With no current enemy the HP counts as 0. For an enemy that changes its HP by phases, the
    // total over the phases is sent instead.
    const int hp = enemy ? enemy->getHp() : 0;
    std::vector<JsonPtr> scores;
    for (const auto& [userId, player] : PhotonManager::getInstance()->getRoomPropertyPlayerData())
        scores.push_back(json::object({ { "user_id", userId }, { "score", player.score } }));

    auto request = std::make_shared<GameServerRequest>("quest/raid_snapshot");
    request->addParam("raid_id", battle.getQuest()->getRaidId());
    request->addParam("enemy_hp", battle.getIsChangeHpPhaseEnemy() ? battle.getEnemyPhaseTotalHp() : hp);
    request->addParam("send_time", Time::now());
    request->addParam("raid_score_list", scores);
    HttpClient::getInstance()->sendRequestAsync(request, {}, {});
}

void leaveRaidRoom()
{
    BikeState& battle = *BikeState::getInstance();
    auto* room = PhotonManager::getInstance();
    // The scores and the snapshot are both read from the room, so this has to come before the
    // disconnect at the end.
    if (room->isInRoom())
        battle.setRaidScoreMap(room->getRoomPropertyPlayerData());
    if (room->isInRoom() && room->isRoomMaster()) {
        sendRaidSnapshot();
        battle.setIsSendRaidScoreList(true);
    }
    dissconnectPhoton();
}

void dissconnectPhoton()
{
    if (!BikeState::getInstance()->isSharedRun())
        return;
    // The room is left while the connection still stands, and the connection is closed after that.
    PhotonManager::getInstance()->leaveRoom();
    PhotonManager::getInstance()->dissConnect();
}

void shareQuestEnd(const JsonPtr& answer)
{
    const BikeState& battle = *BikeState::getInstance();
    auto* room = PhotonManager::getInstance();
    auto* result = BattleResultManager::getInstance();
    const auto& rider = result->getLocalResultUser();
    const int ownNr = rider ? rider->getPlayerNr() : room->getLocalPlayerNr(); // a room that was lost knows none
    // A single collision or fall is enough to spoil it.
    const bool isPerfect = battle.getCollisionCount() == 0 && battle.getFallCount() == 0;
    const JsonPtr rewards = shareAt(answer, "quest_reward");

    // Without rewards the others get the text of an empty list, so what they receive is still
    // JSON.
    room->sendQuestEndInfo(
        rewards ? json::dump(rewards) : "[]", battle.getMultiSkillCount(), battle.getMaxChain(), isPerfect);
    result->pushQuestReward(ownNr, rewards);
    result->pushQuestFirstContactIds(shareAt(answer, "first_matching_user_ids"));
    const json_t* gains = LazyJSON::getObjectByPath(answer.get(), "gain_sc2_list");
    // The gains are looked up by user id, so their order in the answer doesn't matter. Players who
    // have left the list get no entry.
    for (const auto& player : room->getRemotePlayers())
        result->pushSuppotersSc2({ player->userId, LazyJSON::getIntegerByPath(gains, player->userId) });
    result->pushMultiScore(std::make_shared<MultiResultScoreParams>(MultiResultScoreParams{
        .playerNr = ownNr,
        .totalDamage = battle.getTotalDamage(),
        .multiSkillCount = battle.getMultiSkillCount(),
        .chainCount = battle.getMaxChain(),
        .perfectGame = isPerfect,
    }));

    // An amount below 1 or a type other than hc adds no bonus to the result.
    const int bonus = LazyJSON::getIntegerByPath(answer.get(), "assist_bonus.amount");
    if (bonus >= 1 && LazyJSON::getStringByPath(answer.get(), "assist_bonus.type") == "hc")
        result->pushAssistBonus({ AssistBonusType::HC, bonus });
}

}
