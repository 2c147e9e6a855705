#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// The bonus for chains at a level of difficulty.
class QuestDifficultyChainBonusMaster
    : public PackedRow<QuestDifficultyChainBonusMaster, rows::QuestDifficultyChainBonus> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getValue() const { return row.value(); }
};

}
