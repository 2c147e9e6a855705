#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

// The published rates of one pool, by groups of things that are equally likely.
class GachaRateGroup : public PackedRow<GachaRateGroup, rows::Gacha2RateGroup> {
public:
    class RateGroup : public PackedRow<RateGroup, rows::RateGroup> {
    public:
        using PackedRow::PackedRow;

        std::string getGroupId() const { return row.group_id(); }
        std::string getName() const { return row.name(); }
        std::string getRate() const { return row.rate(); } // as the player reads it, such as "12.5%"

        // In hundredths of a percent, without what is finer; -1 for a text that is no rate.
        int getRateInt() const;
    };

    using Groups = std::vector<std::shared_ptr<RateGroup>>;

    using PackedRow::PackedRow;

    // By number, not by text.
    Groups getGroupIDAscSortedGroups() const;
};

}
