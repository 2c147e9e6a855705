#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// What a draw is paid with.
enum class GachaSpendUnit { SC2, HC, TICKET, RING, OTHER };

inline constexpr Word<GachaSpendUnit> GACHA_SPEND_UNITS[] = {
    { "sc2", GachaSpendUnit::SC2 },
    { "hc", GachaSpendUnit::HC },
    { "ticket", GachaSpendUnit::TICKET },
    { "ring", GachaSpendUnit::RING },
};

// What a press of a draw button costs: the common side of its two kinds, SimpleGacha and CombinationGacha.
class GachaDetail : protected JsonFields {
public:
    explicit GachaDetail(Source row)
        : JsonFields(std::move(row))
    {
    }
    virtual ~GachaDetail() = default;

    std::string getID() const { return text("id"); }
    GachaSpendUnit getSpendUnit() const;
    std::string getSpendUnitString() const { return text("spend_unit"); }
    std::string getSpendTicketMasterId() const { return text("spend_ticket_master_id"); }

    // Of one draw, in the spend unit.
    virtual int getPrice() const = 0;

    // What the first draws cost instead, in their order.
    const std::vector<int>& getSpecialPriceSequence() const { return specialPrices; }
    void setSpecialPriceSequence(std::vector<int> prices) { specialPrices = std::move(prices); }

    // Of one draw for a player who has already drawn so often.
    int getPriceAfter(int draws) const;

private:
    std::vector<int> specialPrices = readSpecialPrices();

    std::vector<int> readSpecialPrices() const;
};

}
