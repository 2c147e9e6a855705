#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace korvan {

class BikeAf;
class BikeBox;
class BikeUnit;
enum class MaxChainLimitType;
enum class SkillState;

// One buff of another player, as far as its icon needs it.
struct RemotePlayerBuffInfo {
    static constexpr int NO_ELEMENT = 8;

    int element = NO_ELEMENT;
    int enemySkillType = 0;
    int skillComponentType = 0;
    int count = 0; // of the actions that it still lasts
    bool isMultiBuff = false;
    bool isAvailable = false;
    bool isGenerateAfBuff = false;
    std::vector<int> targetList; // the deck positions that a skill lock covers

    bool operator==(const RemotePlayerBuffInfo&) const = default;
};

// What is known of another player in the room. The room client writes it from that player's events, and replaces it
// whole when the player edits the deck: look it up by its number instead of keeping it.
struct PhotonRemotePlayer {
    static constexpr int UNIT_SLOTS = 5;
    static constexpr int AF_SLOTS = 3;

    // Null for an empty slot, and for one that no party has.
    std::shared_ptr<BikeUnit> getBikeUnit(int slot) const;
    std::shared_ptr<BikeAf> getBikeAf(int slot) const;

    float getPlayerIndex() const { return static_cast<float>(playerIndex); }
    void updatePlayerIndex();

    // By the first skill lock among the buffs.
    bool isSkillLocking(int deckPosition) const;

    int playerNr = -1;
    int playerIndex = -1; // 1 to 3: the rank of the number among those in the room
    std::string userId;
    std::string name;
    int level = 1;

    bool isReadyOnRoom = false;
    bool isOrganizationOnRoom = false;
    bool isReadingNovel = false;
    int readyForBattleCount = -1;
    bool isQuestEndReceived = false;

    std::array<std::shared_ptr<BikeUnit>, UNIT_SLOTS> units; // without gaps, whatever their deck positions
    std::array<std::shared_ptr<BikeAf>, AF_SLOTS> afs; // likewise
    std::vector<std::shared_ptr<BikeUnit>> afterTransformationUnits;
    bool hasTransformableUnit = false;
    std::string bikeSkinId;
    std::shared_ptr<BikeBox> bikeBox;

    // Told about three times a second in a battle. No number is negative.
    int hp = 0;
    int maxHp = 0;
    int limitedMaxHp = 0;
    int chainCount = 0;
    int totalDamage = 0;
    bool isFever = false;
    bool isWaitingEnemyAttack = false;
    float soulGaugeRatio = 0;
    float totalPlayTime = 0;
    MaxChainLimitType maxChainLimitType{};
    std::vector<RemotePlayerBuffInfo> buffs;
    // By slot. They are empty until first told, and may be shorter than the party; the first two are equally long.
    std::vector<int> skillWaitCounts;
    std::vector<SkillState> skillWaitStates;
    std::vector<int> afRemainingCounts;
};

}
