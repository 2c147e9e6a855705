/*
 * Carries out what the others report of their own parties: it updates the sender's record, queues
 * their skills in the local battle and passes their scores and rewards to the result. Except for
 * the balloon and the top notice, the handlers use event.sender without a check, so such an event
 * must come from a player with a record. Numbers from a payload become indexes only after a range
 * check. Readiness rises by one at a time and the end of a quest counts once, so repeated events
 * do no harm there.
 */
#include "game/battle/room/events/PartyReceiver.h"

#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/room/events/playerDataPayload.h"
#include "game/battle/room/events/userDataPayload.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/skills/SkillMaster.h"

namespace korvan {

using Key = RoomKeys;

namespace {

constexpr int MOST_SKILLS_IN_A_ROW = 256;

// A generated artifact takes the place after the player's own.
void generateArtifacts(PhotonRemotePlayer& player, const SkillMaster& skill)
{
    // The artifacts have no gaps, so the number of own ones is also the first slot after them: two
    // give slot 2, and three leave no room. Generated ones aren't counted, so a new one goes to
    // the same slot as the last.
    const auto slot = std::ranges::count_if(player.afs, [](const auto& af) { return af && !af->getIsGenerateAf(); });
    if (slot == PhotonRemotePlayer::AF_SLOTS)
        return;

    for (const auto& component : skill.getSkillComponentMasterList()) {
        if (component->getType() == SkillComponentType::GENERATE_AF && !component->getSubValueStringList().empty())
            userDataPayload::equip(player, static_cast<int>(slot), component->getSubValueStringList().front(), true);
    }
}

void revertTransformation(std::shared_ptr<BikeUnit>& unit)
{
    if (auto before = unit ? unit->getBeforeTransformationUnit() : nullptr)
        unit = std::move(before);
}

struct SkillParts {
    std::vector<int> componentIndexes;
    std::map<int, int> fixValues; // by position among those
};

// Reads two tables that share their positions as keys. For a skill of 3 components, indexes 2, 7,
// 0 at positions 0, 1, 2 and values at 0 and 2 give the components 2, 0 and fix values at 0 and 1:
// the 7 is dropped, and the later value moves up with its component.
SkillParts readSkillParts(const relay::Hashtable& payload, const SkillMaster& skill)
{
    const relay::Hashtable& indexes = payload.getTable(Key::_pSkillComponentIndexKey);
    const relay::Hashtable& values = payload.getTable(Key::_pMultiSkillFixValueKey);
    const int count = static_cast<int>(skill.getSkillComponentMasterList().size());

    SkillParts parts;
    for (int at = 0; at < indexes.getSize() && std::ssize(parts.componentIndexes) < count; ++at) {
        if (!indexes.contains(at) || peer::slot(indexes.getInt(at), count) < 0)
            continue;
        // The size before push_back is the position that this component is about to take.
        if (values.contains(at))
            parts.fixValues[static_cast<int>(parts.componentIndexes.size())] = peer::amount(values.getInt(at));
        parts.componentIndexes.push_back(indexes.getInt(at));
    }
    return parts;
}

}

void PartyReceiver::onReadyForBattleReceived(const ReceivedEvent& event)
{
    // From the initial -1 only 0 is taken, then only 1: a repeated or skipped count changes
    // nothing.
    if (event.payload.getInt(Key::_pBattleCountKey) != event.sender->readyForBattleCount + 1)
        return;
    event.log();
    ++event.sender->readyForBattleCount;
}

void PartyReceiver::onReadingNovelReceived(const ReceivedEvent& event)
{
    event.log();
    event.sender->isReadingNovel = event.payload.getBool(Key::_pIsReadingNovelKey);
}

void PartyReceiver::onBikeBaloonInfoReceived(const ReceivedEvent& event)
{
    const relay::Hashtable& payload = event.payload;
    const bool isReady = payload.getBool(Key::_pIsReadyKey);
    const auto skill = SkillMaster::get(payload.getText(Key::_pSkillIdKey));
    if (event.sender && skill && !isReady)
        generateArtifacts(*event.sender, *skill);

    const int unitIndex = peer::slot(payload.getInt(Key::_pBaloonUnitIndexKey), PhotonRemotePlayer::UNIT_SLOTS);
    const int afIndex = peer::slot(payload.getInt(Key::_pBaloonAfIndexKey), PhotonRemotePlayer::AF_SLOTS);
    if (unitIndex >= 0 || afIndex >= 0) {
        callIfSet(manager.callbacks.onBaloonInfo, event.senderNr, unitIndex, afIndex, skill ? skill->getID() : "",
            isReady, payload.getBool(Key::_pIsSkillKey), payload.getBool(Key::_pIsMultiSkillKey),
            payload.getBool(Key::_pIsTransformationKey));
    }
    event.log();
}

void PartyReceiver::onPlayerDataReceived(const ReceivedEvent& event)
{
    playerDataPayload::read(event.payload, *event.sender);
    event.log();
}

void PartyReceiver::onQueueSkillReceived(const ReceivedEvent& event)
{
    BikeState& battle = *BikeState::getInstance();
    const auto unit = event.sender->getBikeUnit(event.payload.getInt(Key::_pUnitIndexKey));
    const bool isTransformation = event.payload.getBool(Key::_pIsTransformationKey);
    const auto skill = unit && unit->getSkill() ? unit->getSkill(isTransformation) : nullptr;
    if (!skill || !battle.getQuest())
        return;

    // The count starts anew once no special skill is left to play. It is shared by all senders, so
    // together they can queue at most 256 before that.
    if (!battle.getActionQueue().getPlayableSpecialSkillAction())
        skillsInARow = 0;
    if (skillsInARow == MOST_SKILLS_IN_A_ROW)
        return;
    ++skillsInARow;

    const SkillParts parts = readSkillParts(event.payload, *skill);
    battle.getActionQueue().pushMultiSkillAction(unit, parts.componentIndexes, parts.fixValues, isTransformation);
    event.log();
}

void PartyReceiver::onQuestEndReceived(const ReceivedEvent& event)
{
    PhotonRemotePlayer& player = *event.sender;
    // Sets the flag and tests its old value in one step, so a repeated event can't add rewards or
    // a score twice.
    if (std::exchange(player.isQuestEndReceived, true))
        return;
    std::ranges::for_each(player.units, revertTransformation);

    BattleResultManager& result = *BattleResultManager::getInstance();
    const JsonPtr rewards = json::parse(event.payload.getText(Key::_pQuestRewardKey));
    // Unreadable or overlong rewards are left out, but the score below is still pushed.
    if (rewards && json_array_size(rewards.get()) <= peer::MOST_LISTED)
        result.pushQuestReward(event.senderNr, rewards);
    // The total damage comes from the sender's record, not from this event, which brings only the
    // other figures.
    result.pushMultiScore(std::make_shared<MultiResultScoreParams>(MultiResultScoreParams{ .playerNr = event.senderNr,
        .totalDamage = player.totalDamage,
        .multiSkillCount = peer::amount(event.payload.getInt(Key::_pMultiSkillCountKey)),
        .chainCount = peer::amount(event.payload.getInt(Key::_pMaxChainKey)),
        .perfectGame = event.payload.getBool(Key::_pIsNoMissKey) }));
    event.log();
}

void PartyReceiver::onTopInfoReceived(const ReceivedEvent& event)
{
    const TopInfoType type{ event.payload.getInt(Key::_pTopInfoTypeKey) };
    // The enum can hold any integer from the payload, so values other than these two are dropped
    // here.
    if (type == TopInfoType::LOSE || type == TopInfoType::CONTINUE)
        callIfSet(manager.callbacks.onTopInfo, event.senderNr, type);
    event.log();
}

void PartyReceiver::onTransformationReceived(const ReceivedEvent& event)
{
    PhotonRemotePlayer& player = *event.sender;
    const int slot = event.payload.getInt(Key::_pUnitIndexKey);
    // Covers the range too, so units[slot] below is a valid place.
    if (!player.getBikeUnit(slot))
        return;

    if (event.payload.getBool(Key::_pIsTransformationKey)) {
        const auto form = std::ranges::find(player.afterTransformationUnits, slot, &BikeUnit::getIndex);
        if (form != player.afterTransformationUnits.end())
            player.units[slot] = *form;
    } else {
        revertTransformation(player.units[slot]);
    }
    event.log();
}

}
