/*
 * Tells how each means of payment is named, pictured, counted and written on screen. Tickets go by
 * their id to the ticket classes, while the other kinds are rows of one table that holds a text
 * key, an icon and two functions. Each public method chooses between these two ways. Nothing is
 * kept between calls, so a holding is as fresh as the player's data.
 */
#include "game/screens/gacha/SpendUnit.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/userdata/gacha/GachaTicket.h"

namespace korvan {

using enum GachaSpendUnit;
using Image = Resources::Image;

// The functions are plain pointers, so a lambda in the table can't capture anything; the player
// and the amount come in as arguments.
struct SpendUnit::Currency {
    GachaSpendUnit kind;
    const char* nameKey;
    Image icon;
    long (*getHolding)(const UserData& player);
    std::string (*format)(long amount);
};

// What nobody knows comes last.
const SpendUnit::Currency& SpendUnit::getCurrency(GachaSpendUnit kind)
{
    static constexpr auto sc1 = [](long amount) { return CurrencyUtil::getFormatedSc1(amount); };
    static constexpr Currency CURRENCIES[] = {
        { SC2, "common_sc2", Image::Chip38, [](const UserData& player) { return player.getSC2(); },
            [](long amount) { return CurrencyUtil::getFormatedSc2(amount); } },
        { HC, "common_hc", Image::Brenholt38, [](const UserData& player) { return player.getHC(); },
            CurrencyUtil::getFormatedHcBalance },
        { RING, "common_ring", Image::Karma38, [](const UserData& player) -> long { return player.getRing(); }, sc1 },
        { OTHER, "", Image::Brenholt38, [](const UserData&) { return 0L; }, sc1 },
    };
    // A kind without a row gets the last one, so OTHER has to stay at the end. Its holding is 0,
    // which makes a price above 0 too high.
    const auto* found = std::ranges::find(CURRENCIES, kind, &Currency::kind);
    return found == std::end(CURRENCIES) ? std::end(CURRENCIES)[-1] : *found;
}

std::string SpendUnit::getName() const
{
    if (kind == TICKET)
        return GachaTicketMaster::get(ticketMasterId)->getName();
    const char* key = getCurrency(kind).nameKey;
    // OTHER has no text key, so its name is empty and the text table isn't asked.
    return *key ? tableText(key) : "";
}

std::string SpendUnit::getIconPath() const
{
    return kind == TICKET ? GachaTicketMaster::get(ticketMasterId)->getSmallImagePath()
                          : Resources::getPath(getCurrency(kind).icon);
}

long SpendUnit::getHolding() const
{
    return kind == TICKET ? GachaTicket::getCount(ticketMasterId)
                          : getCurrency(kind).getHolding(*UserData::getInstance());
}

std::string SpendUnit::format(long amount) const
{
    return kind == TICKET ? NumberUtil::getNumberStringWithCommas(amount) : getCurrency(kind).format(amount);
}

}
