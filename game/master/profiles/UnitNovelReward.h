#pragma once

#include "game/master/units/UnitMaster.h"

namespace korvan {

class GachaTicketMaster;

// What the first reading of a unit's story gives.
class UnitNovelReward : public PackedRow<UnitNovelReward, rows::UnitNovelReward> {
public:
    enum class RewardType { HC, SC1, SC2, KIOKU, UNIT, GACHA_TICKET };

    using PackedRow::PackedRow;

    int getHc() const { return row.hc(); }
    int getSc1() const { return row.sc1(); }
    int getSc2() const { return row.sc2(); }
    int getKioku() const { return row.kioku(); }
    std::string getUnitMasterId() const { return row.unit().unit_master_id(); }
    int getUnitLevel() const { return row.unit().level(); }
    int getUnitCount() const { return row.unit().count(); }
    std::string getGachaTicektMasterId() const { return row.gacha_ticket().gacha_ticket_master_id(); }
    int getGachaTicketCount() const { return row.gacha_ticket().count(); }

    // Null and "" when the id names no row.
    std::shared_ptr<UnitMaster> getUnitMaster() const { return UnitMaster::get(getUnitMasterId()); }
    std::string getUnitName() const { return rows::Unit::find(getUnitMasterId()).name(); }
    std::shared_ptr<GachaTicketMaster> getGachaTicketMaster() const;
    std::string getGachaTicektName() const;

    // The kinds of which it gives something, in the order of RewardType.
    std::vector<RewardType> getRewardTypeList() const;
    bool getHasReward() const { return !getRewardTypeList().empty(); }
};

}
