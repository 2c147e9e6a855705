/*
 * Reads one duel's row, in which the player's side has keys starting with "my_" and the opponent's
 * with "other_". Nested objects are wrapped by part() in a new record at each call, or give null.
 * The matching status tells how far the duel has come, and together with the host flag and the
 * timeout it decides what the player gets to see.
 */
#pragma once

#include "game/userdata/duels/DeathPartyActionParams.h"
#include "game/userdata/duels/DeathPartyOtherUserInfo.h"
#include "game/userdata/duels/DeathPartyUnits.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// Where the player's running duel stands, as of the server's last word. What it hasn't told yet is null.
class DeathPartyCurrent : public UserRow<DeathPartyCurrent, UserData::TYPE_DEATH_PARTY_CURRENT> {
public:
    // The values are the numbers found under matching_status, so their order is fixed.
    // getMatchingStatus() returns the bare int, which may also be one without a name here.
    enum MatchingStatus {
        NOBODY_ENGAGED,
        HOST_RIDING,
        INVITATION_PENDING,
        RUNNING,
        RESULT_READY,
        RESULT_FETCHED,
        // Numbered by hand, as 6 has no name here and counting on would give 6.
        CALLED_OFF = 7,
    };
    // Counted from NONE at 0 to DECLINED at 6; the result getters return plain ints.
    enum Result { NONE, WIN, LOSE, GAVE_UP, TIME_UP, CLOSED, DECLINED };

    using UserRow::UserRow;

    std::string getId() const { return text("id"); }
    std::string getDeathPartyMasterId() const { return text("death_party_master_id"); }
    std::string getQustMasterId() const { return text("quest_id"); }
    int getHost() const { return integer("host"); }
    bool isHost() const { return getHost() == 1; }
    int getMatchingStatus() const { return integer("matching_status"); }
    // When the invitation, or the duel, runs out.
    int getMatchingTimeout() const { return integer("matching_timeout"); }

    // Holds for the guest alone, and only before the timeout: at the timeout itself the invitation
    // is over.
    bool isReceiveInvite() const;
    bool isVisibleResultBadge() const;
    bool isVisibleTimeAtHome() const { return !isHost() && getMatchingStatus() == RUNNING; }

    int getMyResult() const { return integer("my_result"); }
    int getMyQuestDifficulty() const { return integer("my_quest_difficulty"); }
    int getMyScore() const { return integer("my_score"); }
    std::shared_ptr<DeathPartyUnits> getMyUnits() const { return part<DeathPartyUnits>("my_units"); }
    std::shared_ptr<DeathPartyActionParams> getMyActionParams() const
    {
        return part<DeathPartyActionParams>("my_action_params");
    }
    int getMyAfterGoldMedal() const { return integer("my_after_gold_medal"); }
    int getMyAfterSilverMedal() const { return integer("my_after_silver_medal"); }

    std::shared_ptr<DeathPartyOtherUserInfo> getOtherUserInfo() const
    {
        return part<DeathPartyOtherUserInfo>("other_user_info");
    }
    int getOtherWinCount() const { return integer("other_win_count"); }
    int getOtherLoseCount() const { return integer("other_lose_count"); }
    int getOtherContinuousWinCount() const { return integer("other_continuous_win_count"); }
    int getOtherGrade() const { return integer("other_grade"); }
    int getOtherGoldMedal() const { return integer("other_gold_medal"); }
    int getOtherSilverMedal() const { return integer("other_silver_medal"); }
    int getOtherResult() const { return integer("other_result"); }
    int getOtherQuestDifficulty() const { return integer("other_quest_difficulty"); }
    int getOtherScore() const { return integer("other_score"); }
    std::shared_ptr<DeathPartyUnits> getOtherUnits() const { return part<DeathPartyUnits>("other_units"); }
    std::shared_ptr<DeathPartyActionParams> getOtherActionParams() const
    {
        return part<DeathPartyActionParams>("other_action_params");
    }
    int getOtherAfterGoldMedal() const { return integer("other_after_gold_medal"); }
    int getOtherAfterSilverMedal() const { return integer("other_after_silver_medal"); }

    // Files the row under the duel's own id.
    bool save() const { return saveAs(getId()); }

private:
    // Without the type check, a missing key or a JSON null would yield a record around nothing
    // instead of a null pointer.
    template <class Record>
    std::shared_ptr<Record> part(std::string_view key) const
    {
        return json_is_object(value(key)) ? std::make_shared<Record>(value(key)) : nullptr;
    }
};

}
