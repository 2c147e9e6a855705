#pragma once

#include "server/game/Call.h"

// The one way to give the calling player something and to take it away. Each puts the rows that it has changed into
// the answer.
namespace server {

enum class Good {
    // Counted
    Hc,
    Sc1,
    Sc2,
    Ring,
    Kioku,
    QuestKey,
    RaidPoint,
    Stamina, // this and the next regenerate before they are counted, given or taken
    RaidCost,
    // Counted for each `id`
    GachaTicket,
    RaidItem,
    MainParts,
    SubParts,
    // A row for each, but for the kinds of unit that lie in stacks. Only a stack is taken here; see Units.h.
    Unit,
    Artifact,
    // Only given
    BikeSkin,
    Experience,
};

struct Item {
    Good good;
    int count = 1;
    std::string id = {}; // in the good's table
    int level = 1; // of a unit
    int skillLevel = 1;
};

struct Given {
    int count = 0; // less than was meant when a limit is reached: the rest is lost
    bool isFirst = false; // the player never had this kind of unit, artifact, part or skin
    bool isStacked = false;
    std::vector<Row> rows = {}; // the new units or artifacts, or the row that holds the count
};

Given give(Call& call, const Item& item);

// All of it, or the call is refused because the player's box or stock is full.
void giveWhole(Call& call, const Item& item);

// For a unit that has become another kind. True when the player never had that kind.
bool enterInUnitBook(Call& call, const std::string& unitMasterId);

// Refuses the call when the player has fewer: with `code`, or with the one that the client expects for the good.
void take(Call& call, const Item& item, int code = 0);

int countHeld(Call& call, Good good, const std::string& id = "");

// What a mission, a common reward, a mail or a file of data/players holds: "hc", "sc1", "units" and so on.
std::vector<Item> readItems(const Row& reward);
void giveAll(Call& call, const Row& reward);

// Returns the rest for which a full purse or stack has no room, as a reward of its own; nothing when all has fitted.
Row giveWhatFits(Call& call, const Item& item);

// For what comes once, and is promised by its amount: what doesn't fit comes by letter, and waits there.
Given giveOrPost(Call& call, const Item& item);
void giveAllOrPost(Call& call, const Row& reward);

// Only sends the rows that such a gift would have changed.
void sendHeld(Call& call, const Row& reward);

// Gives what a row of the table "common_reward" holds. Returns it as an answer tells of a reward.
korvan::JsonPtr giveCommonReward(Call& call, const std::string& rewardMasterId);

}
