#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/BikeSceneState.h"
#include "game/battle/rules/party/SoulGaugeState.h"
#include "game/battle/rules/state/SentReports.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"
#include "game/userdata/raids/RaidScoreInfo.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>

namespace korvan {

class BikePartsSkillCritical;
class BikeScore;
class SkillProhibitionMaster;

// What BikeState holds, by topic. Each field stands at the value with which a run begins, so a reset is an assignment.
namespace runFields {

constexpr Element NO_ELEMENT = Element(8);
constexpr int NORMAL_CHAIN_LIMIT = 100;

// What the party's abilities make of the spheres of one element.
struct SphereStrength {
    Element element = Element::FIRE;
    float ratio = 0;
    float agility = 0;
};

// An item's effect that couldn't start when it was taken.
struct QueuedSkill {
    SkillComponentType skillType = SkillComponentType::UNKNOWN;
    float param = 0;
    std::shared_ptr<SkillComponentMaster> skillComponent;
};

// Whose music wins when both the enemy and a transformed unit have one.
enum class PrefferedBgm { ENEMY, TRANSFORMATION, NONE };

struct Party {
    BikeUnits units; // the leader first, the supporter last
    BikeAfs afs;
    std::shared_ptr<BikeUnit> leaderUnit;
    std::shared_ptr<BikeUnit> supporterUnit;
    BikeUnits afterTransformationUnits;
    BikeLeaderSkillComponents leaderSkillComponentList;
    bool enableNotFriendLeaderSkill = false;
    std::map<Element, SphereStrength> abilitySphereStrengths;
    BikePartsSkills bikePartsSkillList;
};

struct Vitals {
    int maxHp = 0;
    float hp = 0;
    int maxHpLimitedAmount = 0;
    int lastLeafCount = 0;
    int lastLeafCountSupporter = 0;
    int chain = 0;
    int maxChain = 0;
    int maxChainLimitCount = NORMAL_CHAIN_LIMIT;
    int chainGuardCount = 0;
    int combo = 0;
};

// All spheres take one element for a while.
struct SphereChange {
    Element element = NO_ELEMENT;
    float seconds = 0;
    int subjectIndex = -1;
    int subjectAfIndex = -1;
    int subjectPlayerNr = -1;
};

struct Effects {
    BikeBuffs buffs;
    std::shared_ptr<BikeFieldBuff> fieldBuff;
    SphereChange sphereChange;
    std::vector<std::shared_ptr<SkillProhibitionMaster>> prohibitedSkills;
    std::deque<QueuedSkill> itemSkillQueue;
};

struct SoulGauge {
    int count = 0;
    SoulGaugeState state = SoulGaugeState::CHARGING;
    bool existsTransformableUnit = false;
    float transformationRemainSecond = 0;
    int transformationSecond = 0;
    int transformedUnitIndex = -1;
};

// Which enemy is fought.
struct Progress {
    int battleCount = -1;
    bool isModeChangeEnemy = false;
    std::string modeChangeEnemyId;
    bool isChangeHpPhaseEnemy = false;
    int phaseNum = 0; // counts down to 1
    bool isForceEnemyDead = false;
};

struct Clocks {
    bool recordingTime = false;
    float totalPlayTime = 0;
    float totalPlayLimitTime = 0;
    float totalPlayRaidLimitTime = 0;
    int totalRemainMinutes = 0;
    int totalRemainSeconds = 0;
    int totalRemainCentiSeconds = 0;
    float addRemainingFeverTime = 0;
    float buffSecondTimer = 0;
    float enemySecondTimer = 0;
    float enemyWaitCountOnRetry = -1;
};

// All that a continue takes from the bike.
struct Ride {
    bool flying = false;
    bool magnet = false;
    int rubMagnet = 0;
    bool invincible = false;
    bool eternalInvincible = false;
    bool isEnhancedInvisible = false;
    bool fever = false;
    std::vector<std::shared_ptr<BikePartsSkillCritical>> criticalList;
    std::vector<std::shared_ptr<BikePartsSkillCritical>> skillCriticalList;
    bool isEnemySkillStageParts = false;
    std::string insertedEnemyPart;
    std::optional<int> knockBackOverride;
};

// The piece of road on which a saved run goes on.
struct SavedStageParts {
    std::string id;
    int speedRange = 0;
    int slideSpeed = 0;
    int trapDamage = 0;
    int isRemovedOnBattleProgression = 0;
    bool isFever = false;
    int leftPos = 0;
    std::vector<Element> spheresElement;
};

// What the results, the missions and the server want to know.
struct Tally {
    int sc1 = 0;
    int unitNum = 0;
    int treasureNum = 0;
    int fallCount = 0;
    int collisionCount = 0;
    int continueCount = 0;
    int modeChangeCount = 0;
    int itemFlightCount = 0;
    int itemFlightMiniCount = 0;
    int itemMagnetCount = 0;
    int itemInvincibleCount = 0;
    int usedFeverThreshold = 0;
    int multiSkillCount = 0;
    int maxDamage = 0;
    int totalDamage = 0;
    float beforeEnemyDamage = 0;
    bool damageRecieved = false;
    std::map<Element, int> totalSphereCounts;
    std::vector<std::string> usedSkillList;
    std::vector<int> defeatEnemyLapTimeList;
    std::vector<int> deathPartyLapTimes;
    std::shared_ptr<BikeScore> bikeScore;
    std::vector<std::pair<int64_t, int64_t>> scoreChanges; // by how much, and to what
};

// A run that other players share.
struct Room {
    std::vector<std::shared_ptr<SentDamageInfo>> sentDamageRequestQueue;
    std::vector<std::shared_ptr<SentHealInfo>> sentHealRequestQueue;
    bool canNotContinueMultiplay = false;
    bool isWaitingEnemyAttack = false;
    float waitingEnemyAttackTime = 0;
    bool waitingReconnect = false;
    bool isRaidHost = false;
    bool isRescueRaid = false;
    bool isRaidLastBattle = false;
    int raidScore = 0;
    RaidScoreMap raidScoreMap;
    bool isSendRaidScoreList = false;
};

// What the scene notes for its layers and for the run's end.
struct Flow {
    bool isTrainingMode = false;
    bool isPlayingLoseAnimation = false;
    bool isForceEnableStampButton = false;
    bool gaveUpFromPauseMenu = false;
    bool isPlayContinueNovel = false;
    PrefferedBgm prefferedBgmType = PrefferedBgm::NONE;
    std::string winString = "win";
    std::string loseString = "lose";
};

// What a new run leaves as it is: the scenes set it when they need to.
struct Lasting {
    BikeSceneState savedBikeSceneState = BikeSceneState::Unknown;
    bool requiresSave = false;
    bool requireToUpdateBgm = false;
    bool pause = false;
    bool isHostQuest = false;
    int deckIndex = 0;
    int raidLimitUnixTime = 0;
    bool shouldSyncDebuffAfterReconnect = false;
    std::function<void()> poisonProgressionCallback;
    std::function<void(int)> deathTimerUpdatedCallback;
    std::function<void(std::shared_ptr<BikeBuff>)> deathTimerFinishedCallback;
    std::function<void()> bikePartsSkillCallback;
};

}

}
