#pragma once

#include "game/master/gacha/GachaContent.h"

namespace korvan {

// What a draw is paid with: one of the currencies, or one kind of ticket.
class SpendUnit {
public:
    explicit SpendUnit(const GachaContent& draw)
        : SpendUnit(draw.getSpendUnit(), draw.getSpendTicketMasterId())
    {
    }
    explicit SpendUnit(GachaSpendUnit kind, std::string ticketMasterId = "")
        : kind(kind)
        , ticketMasterId(std::move(ticketMasterId))
    {
    }

    std::string getName() const;
    std::string getIconPath() const; // a small picture; "" for a ticket that the tables don't know
    long getHolding() const; // how much of it the player has
    // As screens show it. All but tickets are capped.
    std::string format(long amount) const;

private:
    struct Currency;
    static const Currency& getCurrency(GachaSpendUnit kind);

    GachaSpendUnit kind;
    std::string ticketMasterId;
};

}
