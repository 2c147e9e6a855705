#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// How long a duel may take: to answer the invitation, to ride the quest, and in all.
class DeathPartyTimeMaster : public PackedRow<DeathPartyTimeMaster, rows::DeathPartyTime> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getReceiveLimitTime() const { return row.receive_limit_time(); }
    int getQuestLimitTime() const { return row.quest_limit_time(); }
    int getPartyLimitTime() const { return row.party_limit_time(); }
};

}
