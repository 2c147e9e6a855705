#pragma once

#include "game/master/row/JsonFields.h"

#include <algorithm>

namespace korvan {

// One cell of the daily sign-in calendar: a day's reward or a month's, built from an entry of the month's row.
class DailySignBonusMaster : private JsonFields {
public:
    enum Type { UNIT = 1, UNIT_SHARD, HC, SC1, SC2, GACHA_TICKET, QUEST_KEY, SWEEP_TICKET };

    // A month's reward has neither day nor sign status.
    DailySignBonusMaster(json_t* entry, bool isDayEntry, int day, int signStatus);
    static std::shared_ptr<DailySignBonusMaster> create(json_t* entry, bool isDayEntry, int day, int signStatus);

    // The icon that all rewards of a type share; "" when they share none.
    static std::string getMappedPictureByType(int type);

    int getID() const { return integer("id"); }
    int gettype() const { return integer("type"); }
    int getvipLevel() const { return integer("vip_stage"); }
    int getvipTimes() const { return integer("vip_times"); }
    int getlevel() const { return integer("lv"); }
    int getskilllevel() const { return integer("skill_lv"); }
    int getday() const { return day; }
    int getcount() const { return count; }
    // With the multiplier that the day's badge shows: what the player gets.
    int getWholeCount() const { return count * std::max(getvipTimes(), 1); }
    int getsignStatus() const { return signStatus; }
    void setcount(int value) { count = value; }
    void setsignStatus(int value) { signStatus = value; }

    std::string getdisplayName() const;
    std::string getdetail() const;
    std::string geticonPath() const;

private:
    int day = 0;
    int signStatus = 0;
    int count = integer("number");
};

}
