/*
 * Decides from the product's end and the player's tickets whether a purchase is refused, allowed,
 * or allowed after a warning. The tests run from the product to the held ticket, and the first
 * that applies settles the result.
 */
#include "game/screens/shop/tickets/checkTicketPurchase.h"

#include "game/platform/storvex/Product.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/parseDateTime.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

namespace {
constexpr long RENEWABLE_FROM = 5 * Time::DAY; // before its end
}

TicketCheck checkTicketPurchase(const storvex::Product& product, long now)
{
    if (!product.endDatetime().empty() && parseDateTime(product.endDatetime()) < now)
        return { "dialog_confirm_title", "dialog_already_finished_item" };

    const UserData* player = UserData::getInstance();
    const auto held = player->getMonthlyTicket(product.amenityLabel());
    // A held ticket that has run out counts as none, so only tickets of other kinds can matter.
    if (!held || held->getTicketEndDatetime() < now)
        return { .joinsAnotherTicket = !player->getAllMonthlyTicket(now).empty() };

    if (player->getLatestMonthlyTicket(now)->getAmenityLabel() != held->getAmenityLabel())
        return { "shop_dialog_overwrite_title", "shop_dialog_overwrite_message" };
    // With six days left the renewal is refused; with exactly five it is allowed.
    if (held->getTicketEndDatetime() > now + RENEWABLE_FROM)
        return { "shop_dialog_before_five_days_title", "shop_dialog_before_five_days_message" };
    return {};
}

}
