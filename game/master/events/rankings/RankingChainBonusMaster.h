#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// What a chain adds to the score of a ranking run.
class RankingChainBonusMaster
    : public JsonRow<RankingChainBonusMaster, MasterTypes::TYPE_RANKING_CHAIN_BONUS, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    static std::shared_ptr<RankingChainBonusMaster> create(json_t* row) { return row ? JsonRow::create(row) : nullptr; }

    std::string getId() const { return text("id"); }
    int getValue() const { return integer("value"); }
};

}
