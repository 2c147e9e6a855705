/*
 * Writes a duel into the player's records in two stages, before and after it is settled. The first
 * stage stores the old grade, medals and wins, and DeathPartyResult is set while these still
 * stand. The second stores the new status and a record that also has results and scores. The order
 * matters, since both stages write the same record types under the player's id.
 */
#include "tests/support/Duel.h"

#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace support {

using namespace korvan;

namespace {

void put(std::string_view type, const JsonPtr& row)
{
    UserData::getInstance()->saveRecord(type, UserData::getInstance()->getID(), row);
}

void putStatus(int grade, int silver, int gold, int wins)
{
    put(UserData::TYPE_DEATH_PARTY_STATUS,
        json::object({ { "grade", grade }, { "silver_medal", silver }, { "gold_medal", gold },
            { "continuous_win_count", wins } }));
}

JsonPtr leader(const char* unit)
{
    return json::object({ { "leader_unit_master_id", unit } });
}

}

void Duel::settle() const
{
    putStatus(my.grade, my.silver, my.gold, my.wins);
    const JsonPtr current = json::object({ { "id", "1" }, { "death_party_master_id", "1" }, { "host", isHost ? 1 : 0 },
        { "other_grade", other.grade }, { "other_silver_medal", other.silver }, { "other_gold_medal", other.gold },
        { "other_continuous_win_count", other.wins }, { "my_units", leader("1") }, { "other_units", leader("12") },
        { "other_user_info", json::object({ { "name", "Hollis" } }) } });
    put(UserData::TYPE_DEATH_PARTY_CURRENT, current);
    DeathPartyResult::getInstance()->setDeathPartyResultData();

    // A win lengthens the streak and every other result ends it: 2 wins become 3 or 0.
    putStatus(my.gradeAfter, my.silverAfter, my.goldAfter, my.result == DuelRecords::WIN ? my.wins + 1 : 0);
    // The copy is shallow, which is enough: only top-level fields are set on it, so `current`
    // keeps its content.
    const JsonPtr settled = json::adopt(json_copy(current.get()));
    json::set(settled, "my_result", my.result);
    json::set(settled, "other_result", other.result);
    json::set(settled, "my_score", 12345);
    // The player has 12345 in every case. The other side gets the same in a tie, 0 for a result
    // code above TIME_UP, and 9870 otherwise.
    json::set(settled, "other_score", isTie ? 12345 : other.result > DuelRecords::TIME_UP ? 0 : 9870);
    json::set(settled, "other_after_silver_medal", other.silverAfter);
    json::set(settled, "other_after_gold_medal", other.goldAfter);
    put(UserData::TYPE_DEATH_PARTY_CURRENT, settled);
}

}
