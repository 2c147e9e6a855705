#pragma once

#include "game/Openers.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

// One gacha, as menus list it.
class Gacha2 : public PackedRow<Gacha2, rows::Gacha2> {
public:
    enum class LimitType { NONE, WELCOME_PERIOD, COUNT, WELCOME_PERIOD_AND_COUNT };

    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getHomeDescription() const { return row.home_description(); }
    std::string getSectionImagePath() const { return row.section_image_path(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    bool getShowTime() const { return row.show_time(); }
    LimitType getLimitType() const { return static_cast<LimitType>(openers::getGachaLimitType(getID())); }
};

}
