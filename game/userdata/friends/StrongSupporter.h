#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/social_rows.h"
#include "game/userdata/friends/UnitLender.h"
#include "game/userdata/friends/rentalSlots.h"

namespace korvan {

// A lender whom the game itself offers for a quest that the player keeps losing. One without a leader has no units.
class StrongSupporter : public PackedRow<StrongSupporter, rows::StrongSupporter>, public UnitLender {
public:
    explicit StrongSupporter(Source source);

    std::string getId() const { return row.id(); }
    std::string getID() const override { return getId(); }
    std::string getName() const override { return row.name(); }
    int getLevel() const override { return 1; }
    long getLastAccessedAt() const override { return 0; }
    std::shared_ptr<Unit2> getLeaderUnit() const override { return leaderUnit; }
    std::shared_ptr<Unit2> getRentalUnit(RentalUnitType type) const override;

private:
    std::shared_ptr<Unit2> leaderUnit;
    std::array<std::shared_ptr<Unit2>, RENTAL_SLOTS.size()> rentalUnits;
};

}
