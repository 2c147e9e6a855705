/*
 * Turns the battle side of a player's record into an event and back. On the sending side, describe
 * reduces a live buff to plain numbers and write packs the whole state; on the receiving side,
 * read overwrites the same fields of the sender's record. Numbers are written as they are and
 * bounded on reading, so the limits in read and its helpers are what the rest of the game may
 * count on.
 */
#include "game/battle/room/events/playerDataPayload.h"

#include "game/base/saturatingInt.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/party/SkillState.h"
#include "game/battle/rules/state/MaxChainLimitType.h"

namespace korvan::playerDataPayload {

using relay::Hashtable;
using relay::Object;

namespace {

using Key = RoomKeys;
using Party = PhotonRemotePlayer;

constexpr int MOST_BUFFS = 64;
// A week in seconds, 604800.
constexpr float LONGEST_PLAY_TIME = 7 * 24 * 3600;

// Shared by write and read, so an amount added here travels both ways. Its key also belongs among
// the required keys of PLAYER_DATA if it must be there.
constexpr std::pair<std::string_view, int Party::*> AMOUNTS[] = {
    { Key::_pPlayerHpKey, &Party::hp },
    { Key::_pPlayerMaxHpKey, &Party::maxHp },
    { Key::_pPlayerLimitedMaxHpKey, &Party::limitedMaxHp },
    { Key::_pChainCountKey, &Party::chainCount },
    { Key::_pTotalDamageKey, &Party::totalDamage },
};

// In the order of the keys, which spares the table its sorting.
Hashtable writeBuff(const RemotePlayerBuffInfo& buff)
{
    // A buff without an element travels as -1, and readBuff turns that back into NO_ELEMENT. The
    // number of NO_ELEMENT itself is never sent.
    return {
        { "count", buff.count },
        { "element", buff.element == RemotePlayerBuffInfo::NO_ELEMENT ? -1 : buff.element },
        { "enemySkillType", buff.enemySkillType },
        { "isAvailable", buff.isAvailable },
        { "isGenerateAfBuff", buff.isGenerateAfBuff },
        { "isMultiBuff", buff.isMultiBuff },
        { "skillComponentType", buff.skillComponentType },
        { "targetList", Hashtable::listOf(buff.targetList) },
    };
}

RemotePlayerBuffInfo readBuff(const Hashtable& sent)
{
    // Real elements are the numbers below NO_ELEMENT; -1 or anything else outside that range means
    // none.
    const int element = peer::slot(sent.getInt("element"), RemotePlayerBuffInfo::NO_ELEMENT);
    RemotePlayerBuffInfo buff{ .element = element < 0 ? RemotePlayerBuffInfo::NO_ELEMENT : element,
        .enemySkillType = sent.getInt("enemySkillType"),
        .skillComponentType = sent.getInt("skillComponentType"),
        .count = peer::amount(sent.getInt("count")),
        .isMultiBuff = sent.getBool("isMultiBuff"),
        .isAvailable = sent.getBool("isAvailable"),
        .isGenerateAfBuff = sent.getBool("isGenerateAfBuff") };

    // Only a skill lock has targets, so a list sent with another kind of buff is ignored.
    if (buff.enemySkillType == static_cast<int>(EnemySkillType::SKILL_LOCK)) {
        buff.targetList = peer::list(sent.getTable("targetList"), Party::UNIT_SLOTS,
            [](const Object& position) { return peer::slot(position.asInt(), Party::UNIT_SLOTS); });
        // A position outside the party came back from slot as -1. With 5 unit slots, a list of 0,
        // 7 and 2 would leave 0 and 2.
        std::erase(buff.targetList, -1);
    }
    return buff;
}

void readLists(const Hashtable& payload, Party& party)
{
    // The record is reused from event to event, so the old buffs must go before the new ones are
    // added.
    party.buffs.clear();
    for (const auto& entry : payload.getTable(Key::_pBuffTableKey).getEntries()) {
        // Gaps and empty tables are skipped and do not use up the 64 places.
        if (entry.value.asTable().getSize() > 0 && party.buffs.size() < MOST_BUFFS)
            party.buffs.push_back(readBuff(entry.value.asTable()));
    }

    party.skillWaitCounts = peer::list(payload.getTable(Key::_pUnitSkillWaitCountTableKey), Party::UNIT_SLOTS,
        [](const Object& count) { return peer::amount(count.asInt()); });
    // NONE serves as both the highest number accepted and the fallback, so a state added after it
    // would be read as NONE.
    party.skillWaitStates = peer::list(payload.getTable(Key::_pUnitSkillWaitStateTableKey), Party::UNIT_SLOTS,
        [](const Object& state) { return peer::choice(state.asInt(), SkillState::NONE, SkillState::NONE); });
    // Keeps one state for each count. Five counts with three states get two more NONE, and surplus
    // states are cut off.
    party.skillWaitStates.resize(party.skillWaitCounts.size(), SkillState::NONE);

    // -1 stands for no limit.
    party.afRemainingCounts = peer::list(payload.getTable(Key::_pAfRemainingCountTableKey), Party::AF_SLOTS,
        [](const Object& count) { return std::max(count.asInt(), -1); });
}

}

// Only the first target element is kept. The count is the number of uses left, and only for buffs
// that expire by actions: one that lasts 5 and has been used twice gives 3, while a buff with
// another kind of period gives 0.
RemotePlayerBuffInfo describe(const BikeBuff& buff)
{
    const auto& elements = buff.getTargetElementList();
    const auto* lock = dynamic_cast<const BikeSkillLockBuff*>(&buff);
    const bool countsActions = buff.getExpireType() == SkillPeriodType::ACTION;
    return { .element = elements.empty() ? RemotePlayerBuffInfo::NO_ELEMENT : static_cast<int>(elements.front()),
        .enemySkillType = static_cast<int>(buff.getEnemySkillType()),
        .skillComponentType = static_cast<int>(buff.getUnitSkillComponentType()),
        .count = countsActions ? saturatingInt(buff.getExpiration() - static_cast<float>(buff.getUseCount())) : 0,
        .isMultiBuff = buff.getIsMultiBuff(),
        .isAvailable = buff.getIsAvailable(),
        .isGenerateAfBuff = buff.getIsGenerateAfBuff(),
        .targetList = lock ? lock->getUnitDeckPosIndexList() : std::vector<int>() };
}

Hashtable write(const Party& party)
{
    Hashtable payload{
        { Key::_pMaxChainLimitTypeKey, static_cast<int>(party.maxChainLimitType) },
        { Key::_pIsFeverKey, party.isFever },
        { Key::_pIsWaitingEnemyAttack, party.isWaitingEnemyAttack },
        { Key::_pTotalPlayTimeKey, party.totalPlayTime },
        { Key::_pSoulGaugeRatioKey, party.soulGaugeRatio },
    };
    for (const auto& [key, amount] : AMOUNTS)
        payload.put(key, party.*amount);

    payload.put(Key::_pBuffTableKey, Hashtable::listOf(party.buffs, writeBuff));
    payload.put(Key::_pUnitSkillWaitCountTableKey, Hashtable::listOf(party.skillWaitCounts));
    payload.put(Key::_pUnitSkillWaitStateTableKey,
        Hashtable::listOf(party.skillWaitStates, [](SkillState state) { return static_cast<int>(state); }));
    payload.put(Key::_pAfRemainingCountTableKey, Hashtable::listOf(party.afRemainingCounts));
    return payload;
}

void read(const Hashtable& payload, Party& party)
{
    for (const auto& [key, amount] : AMOUNTS)
        party.*amount = peer::amount(payload.getInt(key));

    // LOWERED is the highest number accepted, and anything outside 0 to LOWERED becomes NORMAL. An
    // enumerator added after LOWERED needs this bound moved.
    party.maxChainLimitType = peer::choice(
        payload.getInt(Key::_pMaxChainLimitTypeKey), MaxChainLimitType::LOWERED, MaxChainLimitType::NORMAL);
    party.isFever = payload.getBool(Key::_pIsFeverKey);
    party.isWaitingEnemyAttack = payload.getBool(Key::_pIsWaitingEnemyAttack);
    party.totalPlayTime = std::clamp(payload.getFloat(Key::_pTotalPlayTimeKey), 0.f, LONGEST_PLAY_TIME);
    party.soulGaugeRatio = std::clamp(payload.getFloat(Key::_pSoulGaugeRatioKey), 0.f, 1.f);
    readLists(payload, party);
}

}
