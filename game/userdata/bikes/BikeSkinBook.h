/*
 * Reads one skin's entry from its row, with the skin's master id serving both the master lookup
 * and the saved row's key.
 */
#pragma once

#include "game/master/bikes/BikeSkinMaster.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// One entry of the player's collection of skins.
class BikeSkinBook : public UserRow<BikeSkinBook, UserData::TYPE_BIKE_SKIN_BOOK> {
public:
    enum Status { GAINED, NOT_GAINED };

    using UserRow::UserRow;

    auto getBikeSkinMaster() const { return BikeSkinMaster::get(getSkinId()); }
    // Any text other than "gained" counts as not gained.
    Status getStatus() const { return text("status") == "gained" ? GAINED : NOT_GAINED; }

    JsonPtr toJson() const;
    bool save() const { return saveAs(getSkinId()); }

private:
    std::string getSkinId() const { return text("bike_skin_master_id"); }
};

}
