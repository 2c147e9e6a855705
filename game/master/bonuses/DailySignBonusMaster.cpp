/*
 * Turns the numeric type and level of a sign-in reward into a name, a detail text and an icon
 * path. One table describes the reward types, and the getters search it anew on each call, so a
 * reward keeps no finished texts. Units go round the table for their name and icon, as those
 * depend on the unit's id.
 */
#include "game/master/bonuses/DailySignBonusMaster.h"

#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/schema/units_rows.h"

namespace korvan {

namespace {

using enum DailySignBonusMaster::Type;

// Marks an entry that fits whatever the level; passed to findLook as a level, it matches such
// entries alone.
constexpr int ANY_LEVEL = 0;
constexpr char UNKNOWN_REWARD[] = "未知奖励";
constexpr char UNKNOWN_UNIT[] = "未知念灵";

struct Look {
    int type;
    int level;
    const char* name;
    const char* detailKey = nullptr; // without one, the detail is the name
    const char* icon = nullptr;
};

constexpr Look LOOKS[] = {
    { UNIT, ANY_LEVEL, "念灵" },
    { UNIT_SHARD, ANY_LEVEL, "念灵碎片" },
    { HC, ANY_LEVEL, "念灵币", "dialog_daily_sign_item_description3", "daily_sign_hc.png" },
    { SC1, ANY_LEVEL, "甘霖", "dialog_daily_sign_item_description1", "daily_sign_sc1.png" },
    { SC2, ANY_LEVEL, "硬币", "dialog_daily_sign_item_description2", "daily_sign_sc2.png" },
    { GACHA_TICKET, 1, "铜召唤券", "dialog_daily_sign_item_description4", "daily_sign_gacha_ticket_b.png" },
    { GACHA_TICKET, 2, "银召唤券", "dialog_daily_sign_item_description5", "daily_sign_gacha_ticket_s.png" },
    { GACHA_TICKET, 3, "金召唤券", "dialog_daily_sign_item_description6", "daily_sign_gacha_ticket_g.png" },
    { GACHA_TICKET, 4, "虹召唤券", "dialog_daily_sign_item_description7", "daily_sign_gacha_ticket_r.png" },
    { QUEST_KEY, ANY_LEVEL, "钥匙", nullptr, "daily_sign_key.png" },
    { SWEEP_TICKET, ANY_LEVEL, "扫荡券" },
};

// The first fit wins; null for an unlisted type, or a ticket whose level is not 1 to 4.
const Look* findLook(int type, int level)
{
    for (const Look& look : LOOKS) {
        if (look.type == type && (look.level == ANY_LEVEL || look.level == level))
            return &look;
    }
    return nullptr;
}

std::string iconOf(const Look* look)
{
    return look && look->icon ? std::string("ui/dailysign/daily_sign_item/") + look->icon : "";
}

}

// The base is built first, so the header's initialiser of count can already read "number" from the
// entry.
DailySignBonusMaster::DailySignBonusMaster(json_t* entry, bool isDayEntry, int day, int signStatus)
    : JsonFields(entry)
    , day(isDayEntry ? day : 0)
    , signStatus(isDayEntry ? signStatus : 0)
{
}

std::shared_ptr<DailySignBonusMaster> DailySignBonusMaster::create(
    json_t* entry, bool isDayEntry, int day, int signStatus)
{
    return std::make_shared<DailySignBonusMaster>(entry, isDayEntry, day, signStatus);
}

// Tickets differ by level, so without one no entry is found and the result is empty.
std::string DailySignBonusMaster::getMappedPictureByType(int type)
{
    return iconOf(findLook(type, ANY_LEVEL));
}

std::string DailySignBonusMaster::getdisplayName() const
{
    if (gettype() == UNIT) {
        const auto unit = rows::Unit::find(std::to_string(getID()));
        return unit ? unit.name() : translated(UNKNOWN_UNIT);
    }
    const Look* look = findLook(gettype(), getlevel());
    return translated(look ? look->name : UNKNOWN_REWARD);
}

std::string DailySignBonusMaster::getdetail() const
{
    const Look* look = findLook(gettype(), getlevel());
    // A ticket of an unlisted level gets an empty detail, though its display name is the unknown
    // reward.
    if (!look)
        return gettype() == GACHA_TICKET ? "" : translated(UNKNOWN_REWARD);
    return look->detailKey ? tableText(look->detailKey) : translated(look->name);
}

std::string DailySignBonusMaster::geticonPath() const
{
    // The id is padded to four digits: unit 27 gives face0027.png.
    if (gettype() == UNIT)
        return fmt::format("unit/image/frame/face{:04}.png", getID());
    return iconOf(findLook(gettype(), getlevel()));
}

}
