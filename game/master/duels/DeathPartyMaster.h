/*
 * Ties a duel event to the rows that define its grades, time limits, campaigns and streak bonuses.
 * The packed row holds only ids; the getters that return rows look those ids up in the other
 * tables when called. Nothing is cached here, so code that needs a related row several times can
 * keep the returned pointer.
 */
#pragma once

#include "game/master/duels/DeathPartyCampaignMaster.h"
#include "game/master/duels/DeathPartyTimeMaster.h"
#include "game/master/duels/grades/DeathPartyGradeMaster.h"
#include "game/master/duels/streaks/DeathPartyContinuousWinBonusMaster.h"
#include "game/master/duels/streaks/DeathPartyContinuousWinnerStopBonusMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/duels_rows.h"
#include "game/master/story/SectionMaster.h"

namespace korvan {

// A duel event: one player invites another, each rides the event's quest, and the results are compared.
// A related row that doesn't exist is null, and keeps its place in a list.
class DeathPartyMaster : public PackedRow<DeathPartyMaster, rows::DeathParty> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getGradeMasterId() const { return row.grade_master_id(); }
    // Sender and receiver have separate lists, so the two sides of one duel can have different
    // campaigns.
    std::vector<std::string> getSenderDeathPartyCampaignMasterIds() const
    {
        return row.sender_death_party_campaign_master_ids();
    }
    std::vector<std::string> getReceiverDeathPartyCampaignMasterIds() const
    {
        return row.receiver_death_party_campaign_master_ids();
    }
    std::string getContinuousWinBonusMasterId() const { return row.continuous_win_bonus_master_id(); }
    std::string getContinuousWinnerStopBonusMasterId() const { return row.continuous_winner_stop_bonus_master_id(); }
    std::string getDeathPartyTimeMasterId() const { return row.death_party_time_master_id(); }
    std::string getHelpPath() const { return row.help_path(); }
    std::string getReceiveLetterNovelId() const { return row.receive_letter_novel_id(); }
    std::string getOpenSectionNovelId() const { return row.open_section_novel_id(); }

    // Unlike the other relations, the section ids have no getter of their own; they are read
    // straight from the row.
    auto getSections() const { return getEach<SectionMaster>(row.sections()); }
    auto getDeathPartyGradeMaster() const { return DeathPartyGradeMaster::get(getGradeMasterId()); }
    auto getDeathPartyTimeMaster() const { return DeathPartyTimeMaster::get(getDeathPartyTimeMasterId()); }
    // Runs parallel to the id list: for ids a and b where b has no row, the result is row a, then
    // null. Test each entry before using it.
    auto getSenderDeathPartyCampaignMasterList() const
    {
        return getEach<DeathPartyCampaignMaster>(getSenderDeathPartyCampaignMasterIds());
    }
    auto getReceiverDeathPartyCampaignMasterList() const
    {
        return getEach<DeathPartyCampaignMaster>(getReceiverDeathPartyCampaignMasterIds());
    }
    // This table rewards the length of one's own streak, while the next one rewards ending an
    // opponent's. Both ids are separate columns, and either lookup can give null.
    auto getDeathPartyContinuousWinBonusMaster() const
    {
        return DeathPartyContinuousWinBonusMaster::get(getContinuousWinBonusMasterId());
    }
    auto getDeathPartyContinuousWinnerStopBonusMaster() const
    {
        return DeathPartyContinuousWinnerStopBonusMaster::get(getContinuousWinnerStopBonusMasterId());
    }
};

}
