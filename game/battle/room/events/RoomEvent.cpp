/*
 * Holds the table that says, for each kind of room event, who sends it to whom, whether the sender
 * must be known, which handler takes it, how it is logged and which keys it must carry. A code
 * from the network is turned into its row by find, and a ReceivedEvent keeps a reference to that
 * row, so log can pick the tag without being told the kind of event. The handlers count on these
 * rows: loosening one means adding the tests that its handler leaves out.
 */
#include "game/battle/room/events/RoomEvent.h"

#include "game/battle/room/PhotonListener.h"

namespace korvan {

namespace {

using enum RoomEvent;
using enum RoomEventRule::Route;
using enum RoomEventRule::Sender;
using Key = RoomKeys;
using Tag = BikeLogTag;

// Each row fills RoomEventRule in the order of its fields, so an empty {} in fifth place means no
// tag for sending and keeps the next tag in the receiving slot. KNOWN promises the handler a
// sender's record; with ANY, and in raids with KNOWN_OUTSIDE_RAIDS, the sender may be null. The
// order of the rows is free, but a second row for the same event would not be found. PLAYER_DATA
// does not require the table of skill wait states, since playerDataPayload fills in the states
// that are missing.
const RoomEventRule RULES[] = {
    { USER_DATA, TO_OTHERS, ANY, &PhotonListener::onUserDataReceived, Tag::SENT_USER_INFO, Tag::RECEIVED_NEW_USER },
    { BREAK_UP_ROOM, FROM_MASTER, ANY, &PhotonListener::onBreakUpRoomReceived, {}, Tag::RECEIVED_ROOM_DISBAND },
    { START_QUEST, FROM_MASTER, ANY, &PhotonListener::onStartQuestReceived, {}, Tag::RECEIVED_QUEST_START,
        { Key::_pStartQuestGuestUserId1Key, Key::_pStartQuestGuestUserId2Key, Key::_pStartQuestScenarioKey,
            Key::_pStartQuestChapterKey, Key::_pStartQuestSectionKey, Key::_pStartQuestQuestKey,
            Key::_pStartQuestSessionKey, Key::_pStartQuestDifficultyKey, Key::_pStartQuestResponseKey } },
    { READY_FOR_BATTLE, TO_OTHERS, KNOWN, &PhotonListener::onReadyForBattleReceived, Tag::SENT_BATTLE_READY,
        Tag::RECEIVED_BATTLE_READY, { Key::_pBattleCountKey } },
    { READING_NOVEL, TO_OTHERS, KNOWN, &PhotonListener::onReadingNovelReceived, Tag::SENT_NOVEL_STATE,
        Tag::RECEIVED_NOVEL_STATE, { Key::_pIsReadingNovelKey } },
    { READY_FOR_ROOM, TO_OTHERS, KNOWN, &PhotonListener::onReadyForRoomReceived, Tag::SENT_ROOM_READY,
        Tag::RECEIVED_ROOM_READY, { Key::pRoomIsReady } },
    { ORGANIZATION_FOR_ROOM, TO_OTHERS, KNOWN, &PhotonListener::onOrganizationForRoomReceived, Tag::SENT_DECK_STATE,
        Tag::RECEIVED_DECK_STATE, { Key::pRoomIsOrganization } },
    { STAMP_ON_ROOM, TO_OTHERS, ANY, &PhotonListener::onStampReceivedOnRoom, Tag::SENT_ROOM_STAMP,
        Tag::RECEIVED_ROOM_STAMP },
    { STAMP_ON_BIKE_SCENE, TO_OTHERS, ANY, &PhotonListener::onStampReceivedOnBikeScene, Tag::SENT_BATTLE_STAMP,
        Tag::RECEIVED_BATTLE_STAMP },
    { STAMP_ON_RESULT, TO_OTHERS, ANY, &PhotonListener::onStampReceivedOnResult, Tag::SENT_RESULT_STAMP,
        Tag::RECEIVED_RESULT_STAMP },
    { BIKE_BALOON_INFO, TO_OTHERS, ANY, &PhotonListener::onBikeBaloonInfoReceived, Tag::SENT_BALLOON,
        Tag::RECEIVED_BALLOON },
    { ROOM_PUBLIC, TO_OTHERS, ANY, &PhotonListener::onRoomPublic, {}, Tag::RECEIVED_ROOM_OPENED },
    { PLAYER_DATA, TO_OTHERS_UNRELIABLY, KNOWN, &PhotonListener::onPlayerDataReceived, Tag::SENT_PLAYER_INFO,
        Tag::RECEIVED_PLAYER_INFO,
        { Key::_pPlayerHpKey, Key::_pPlayerMaxHpKey, Key::_pPlayerLimitedMaxHpKey, Key::_pChainCountKey,
            Key::_pTotalDamageKey, Key::_pIsFeverKey, Key::_pIsWaitingEnemyAttack, Key::_pBuffTableKey,
            Key::_pUnitSkillWaitCountTableKey, Key::_pAfRemainingCountTableKey, Key::_pTotalPlayTimeKey,
            Key::_pMaxChainLimitTypeKey, Key::_pSoulGaugeRatioKey } },
    { DAMAGE_REQUEST, TO_MASTER, KNOWN_OUTSIDE_RAIDS, &PhotonListener::onDealsDamageToEnemyRequestReceived,
        Tag::SENT_ENEMY_DAMAGE, Tag::RECEIVED_ENEMY_DAMAGE },
    { DAMAGE, FROM_MASTER, KNOWN_OUTSIDE_RAIDS, &PhotonListener::onDealsDamageToEnemyReceived, Tag::SENT_ENEMY_DAMAGE_2,
        Tag::RECEIVED_ENEMY_DAMAGE_2,
        { Key::_pDamageTypeKey, Key::_pDamageKey, Key::_pIsWeakPointKey, Key::_pPlayerNrKey, Key::_pBaloonUnitIndexKey,
            Key::_pBaloonAfIndexKey, Key::_pBattleCountKey, Key::_pSkillIdKey } },
    { HEAL_REQUEST, TO_MASTER, KNOWN_OUTSIDE_RAIDS, &PhotonListener::onDealsHealToEnemyRequestReceived,
        Tag::SENT_ENEMY_HEAL, Tag::RECEIVED_ENEMY_HEAL },
    { HEAL, FROM_MASTER, KNOWN_OUTSIDE_RAIDS, &PhotonListener::onDealsHealToEnemyReceived, Tag::SENT_ENEMY_HEAL_2,
        Tag::RECEIVED_ENEMY_HEAL_2, { Key::_pHealValueKey, Key::_pPlayerNrKey } },
    { ENEMY_DEAD, TO_OTHERS, ANY, &PhotonListener::onEnemyDeadReceived, Tag::SENT_ENEMY_DEATH,
        Tag::RECEIVED_ENEMY_DEATH },
    { QUEUE_SKILL, TO_OTHERS, KNOWN, &PhotonListener::onQueueSkillReceived, Tag::SENT_SKILL, Tag::RECEIVED_SKILL,
        { Key::_pUnitIndexKey, Key::_pIsTransformationKey } },
    { QUEST_END, TO_OTHERS, KNOWN, &PhotonListener::onQuestEndReceived, Tag::SENT_QUEST_END, Tag::RECEIVED_QUEST_END,
        { Key::_pQuestRewardKey, Key::_pMultiSkillCountKey, Key::_pMaxChainKey, Key::_pIsNoMissKey } },
    { END_WAITING_ENEMY_ATTACK, TO_OTHERS, ANY, &PhotonListener::onEndWaitingEnemyAttackReceived,
        Tag::SENT_ENEMY_WAIT_END, Tag::RECEIVED_ENEMY_WAIT_END },
    { TOP_INFO, TO_OTHERS, ANY, &PhotonListener::onTopInfoReceived, Tag::SENT_USER_STATE, Tag::RECEIVED_USER_STATE },
    { TRANSFORMATION, TO_OTHERS, KNOWN, &PhotonListener::onTransformationReceived, Tag::SENT_TRANSFORMATION,
        Tag::RECEIVED_TRANSFORMATION },
    { RAID_DEBUFF, TO_OTHERS, ANY, &PhotonListener::onRaidDebuffReceived },
    { RAID_ACTIVITY, TO_OTHERS, ANY, &PhotonListener::onRaidActivityReceived },
    { RAID_INITIALIZE_SCORE, TO_MASTER, ANY, &PhotonListener::onRaidInitializeScoreReceived },
};

}

const RoomEventRule* RoomEventRule::find(unsigned char code)
{
    // Any byte can be turned into a RoomEvent, even one without an enumerator, so the search
    // decides what is known. With 26 events numbered from 0, code 25 finds RAID_INITIALIZE_SCORE
    // and code 26 finds nothing.
    const auto* rule = std::ranges::find(RULES, RoomEvent{ code }, &RoomEventRule::event);
    // The row lives in a static table, so the pointer stays good and is not the caller's to
    // delete.
    return rule == std::end(RULES) ? nullptr : rule;
}

void ReceivedEvent::log() const
{
    // The three raid events have no tag, so logging one of them does nothing.
    if (rule.receivedTag)
        PhotonManager::logger(*rule.receivedTag, payload);
}

}
