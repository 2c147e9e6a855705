/*
 * Wraps a proposed opponent and, nested in it, that player's leader unit. The leader unit and its
 * list of abilities are built anew at each call, so a caller who needs them repeatedly does well
 * to keep the result.
 */
#pragma once

#include "game/master/owned/UnitAbility.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// Holds the leader unit's own fields, from the object under "leader_unit".
class DeathPartyMatchingTargetLeaderUnit : public NestedJsonRow<DeathPartyMatchingTargetLeaderUnit> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getId() const { return text("id"); }
    std::string getUserId() const { return text("user_id"); }
    std::string getUnitMasterId() const { return text("unit_master_id"); }
    int getLevel() const { return integer("level"); }
    int getSkillLevel() const { return integer("skill_level"); }
    int getCurrentExperience() const { return integer("current_experience"); }
    int getCurrentSkillExperience() const { return integer("current_skill_experience"); }
    int getFavorite() const { return integer("favorite"); }
    int getDeleted() const { return integer("deleted"); }
    // Gives text, whereas RecordedParty reads its ability total as a number.
    std::string getAbilitiyTotalLevel() const { return text("ability_total_level"); }

    // Keeps the order of the JSON list; an empty list gives an empty vector.
    std::vector<std::shared_ptr<UnitAbility>> getAbilities() const
    {
        std::vector<std::shared_ptr<UnitAbility>> abilities;
        for (json_t* slot : json::items(value("abilities")))
            abilities.push_back(UnitAbility::create(slot));
        return abilities;
    }
};

// A player whom the server proposes as the opponent of a duel.
class DeathPartyMatchingTarget : public NestedJsonRow<DeathPartyMatchingTarget> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getId() const { return text("id"); }
    std::string getName() const { return text("name"); }
    int getLevel() const { return integer("level"); }
    auto getLeaderUnit() const { return DeathPartyMatchingTargetLeaderUnit::create(value("leader_unit")); }
    int getLastAccessedAt() const { return integer("last_accessed_at"); }
    int getWinCount() const { return integer("win_count"); }
    int getLoseCount() const { return integer("lose_count"); }
    int getContinuousWinCounr() const { return integer("continuous_win_count"); }
    int getContinuousLoseCounr() const { return integer("continuous_lose_count"); }
    int getGrade() const { return integer("grade"); }
    int getGoldMedal() const { return integer("gold_medal"); }
    int getSilverMedal() const { return integer("silver_medal"); }
};

}
