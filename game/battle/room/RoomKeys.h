/*
 * Holds the strings under which room properties and entries of event payloads are written and
 * read. Both ends must use the same constant for a value: DamageReport writes and reads a whole
 * hit through them, while the receivers pick single entries out of a payload. No two constants
 * share a string, so a new key needs one that isn't taken, or two values in one table could
 * collide. The groups are only a rough guide: DamageReport takes its battle count and raid score
 * from other groups than its damage.
 */
#pragma once

#include <string_view>

namespace korvan {

// The keys of events and of room properties. They are short because they travel, and other clients rely on them.
struct RoomKeys {
    // Properties of a room in the lobby
    static constexpr std::string_view pRoomUserIdKey = "k";
    // The lobby and the start of a quest each have their own keys for scenario, chapter, section,
    // quest and difficulty, so a value written under one set isn't found under the other.
    static constexpr std::string_view pRoomScenarioKey = "m";
    static constexpr std::string_view pRoomChapterKey = "n";
    static constexpr std::string_view pRoomSectionKey = "o";
    static constexpr std::string_view pRoomQuestKey = "p";
    static constexpr std::string_view pRoomDifficultyKey = "q";
    static constexpr std::string_view pRoomMessageIdKey = "r";
    static constexpr std::string_view pRoomMasterNameKey = "s";
    static constexpr std::string_view pRoomIsAssistBonusKey = "ab";
    static constexpr std::string_view pRoomUnitMasterIdKey = "t";
    static constexpr std::string_view pRoomUnitLevelKey = "u";
    static constexpr std::string_view pRoomUnitSkillLevelKey = "v";
    static constexpr std::string_view pRoomUnitLimitBreakRankKey = "w";
    static constexpr std::string_view pRoomAbilityMasterIdListKey = "x";
    static constexpr std::string_view pRoomAbilityLevelListKey = "y";
    static constexpr std::string_view pRoomUserRankKey = "l";
    static constexpr std::string_view pRoomIsPublicKey = "ac";

    // Properties of a raid's room, and of the entries of its lists
    static constexpr std::string_view _pRaidIdKey = "bl";
    static constexpr std::string_view _pClientVersionKey = "bm";
    static constexpr std::string_view _pCurrentEnemyHpKey = "bn";
    static constexpr std::string_view _pDebuffListKey = "bo";
    static constexpr std::string_view _pDebuffHitCountListKey = "cc";
    static constexpr std::string_view _pRaidScoreListKey = "bw";
    static constexpr std::string_view _pDebuffSkillComponentIdKey = "br";
    static constexpr std::string_view _pDebuffSkillLevelKey = "bs";
    static constexpr std::string_view _pDebuffStartTimeKey = "bu";
    static constexpr std::string_view _pDebuffSkillComponentTypeKey = "cd";
    static constexpr std::string_view _pDebuffHitCountKey = "ce";
    static constexpr std::string_view _pUserIdKey = "bx";
    static constexpr std::string_view _pUserNameKey = "by";
    // Serves for the score of a single hit as well: DamageReport writes and reads it next to the
    // damage.
    static constexpr std::string_view _pRaidScoreKey = "bz";

    // Events in the room
    static constexpr std::string_view _pStartQuestGuestUserId1Key = "a";
    static constexpr std::string_view _pStartQuestGuestUserId2Key = "b";
    static constexpr std::string_view _pStartQuestScenarioKey = "c";
    static constexpr std::string_view _pStartQuestChapterKey = "d";
    static constexpr std::string_view _pStartQuestSectionKey = "e";
    static constexpr std::string_view _pStartQuestQuestKey = "f";
    static constexpr std::string_view _pStartQuestSessionKey = "g";
    static constexpr std::string_view _pStartQuestDifficultyKey = "h";
    static constexpr std::string_view _pStartQuestResponseKey = "i";
    static constexpr std::string_view _pStampIdKey = "j";
    static constexpr std::string_view pRoomIsReady = "z";
    static constexpr std::string_view pRoomIsOrganization = "aa";

    // A player's state in a battle
    static constexpr std::string_view _pBattleCountKey = "ad";
    static constexpr std::string_view _pIsReadingNovelKey = "ae";
    static constexpr std::string_view _pPlayerHpKey = "af";
    static constexpr std::string_view _pPlayerMaxHpKey = "ag";
    static constexpr std::string_view _pPlayerLimitedMaxHpKey = "lmh";
    static constexpr std::string_view _pChainCountKey = "am";
    static constexpr std::string_view _pMaxChainLimitTypeKey = "an";
    static constexpr std::string_view _pTotalDamageKey = "ao";
    static constexpr std::string_view _pIsFeverKey = "ap";
    static constexpr std::string_view _pIsWaitingEnemyAttack = "aq";
    static constexpr std::string_view _pBuffTableKey = "ar";
    static constexpr std::string_view _pUnitSkillWaitCountTableKey = "as";
    static constexpr std::string_view _pUnitSkillWaitStateTableKey = "usw";
    static constexpr std::string_view _pAfRemainingCountTableKey = "at";
    static constexpr std::string_view _pTotalPlayTimeKey = "bi";
    static constexpr std::string_view _pSoulGaugeRatioKey = "bk";

    // Damage, heals and skills
    static constexpr std::string_view _pDamageTypeKey = "ah";
    static constexpr std::string_view _pDamageKey = "ai";
    static constexpr std::string_view _pIsWeakPointKey = "aj";
    // Travels with a hit and with a skill balloon alike; the balloon's receiver looks the skill up
    // by it.
    static constexpr std::string_view _pSkillIdKey = "ak";
    static constexpr std::string_view _pHealValueKey = "al";
    // A unit's slot from 0 to 4, or -1 in a DamageReport that names no unit.
    static constexpr std::string_view _pBaloonUnitIndexKey = "au";
    static constexpr std::string_view _pBaloonAfIndexKey = "av";
    // When true, the balloon is still reported, but its skill generates no artifact.
    static constexpr std::string_view _pIsReadyKey = "aw";
    static constexpr std::string_view _pIsSkillKey = "ax";
    static constexpr std::string_view _pIsMultiSkillKey = "ay";
    // In a transformation event, true changes the unit into its other form and false brings the
    // earlier one back. A queued skill uses it to choose which of the unit's skills is meant.
    static constexpr std::string_view _pIsTransformationKey = "az";
    // Who asked for a hit or heal. The announcement comes from the room master, so the sender's
    // number wouldn't tell.
    static constexpr std::string_view _pPlayerNrKey = "ba";
    static constexpr std::string_view _pUnitIndexKey = "bb";
    // A nested table, from a position to the index of a component in the skill's list.
    static constexpr std::string_view _pSkillComponentIndexKey = "bc";
    // Keyed by the same positions as the component indexes, and may lack some of them: a component
    // without an entry gets no fix value.
    static constexpr std::string_view _pMultiSkillFixValueKey = "bj";
    static constexpr std::string_view _pPhaseNumKey = "cf";

    // Notices, and the end of a run
    static constexpr std::string_view _pTopInfoTypeKey = "bh";
    static constexpr std::string_view _pDebuffExpirationKey = "bt";
    static constexpr std::string_view _pDebuffSkillNameKey = "bv";
    static constexpr std::string_view _pRaidActivityKey = "ca";
    // JSON text rather than a nested table; the receiver parses it and passes it on only up to a
    // set number of entries.
    static constexpr std::string_view _pQuestRewardKey = "bd";
    static constexpr std::string_view _pMultiSkillCountKey = "be";
    static constexpr std::string_view _pMaxChainKey = "bf";
    static constexpr std::string_view _pIsNoMissKey = "bg";
};

}
