/*
 * Derives from a product's type and campaign data how its card looks, when its offer ends and
 * whether a count is shown. Month cards are settled first; other products go through getOfferLook,
 * and a pass then changes only the type, so it keeps the end and the flags of its offer.
 */
#include "game/screens/shop/tiers/TierLook.h"

namespace korvan {

namespace {

TierLook getOfferLook(const storvex::Product& product)
{
    using enum TierLook::Type;
    enum Mode { REGULAR = 0, SPECIAL = 2, SPECIAL_PRICE = 4, LIMITED_SPECIAL = 5, LIMITED_SPECIAL_PRICE = 6 };
    const bool isLimited = product.consumable() == 0;
    const bool hasRegular = !product.defaultProductId().empty();

    switch (product.campaignMode()) {
    case REGULAR:
        // A limited product with a count of 3 is LIMITED, while one with a count of 0 is a
        // FIRST_PURCHASE.
        if (isLimited && product.limitedCount() != 0)
            return { LIMITED, product.limitedDatetime(), true };
        return { isLimited ? FIRST_PURCHASE : NORMAL };
    case SPECIAL: return { CAMPAIGN, product.endDatetime() };
    case SPECIAL_PRICE: return { CAMPAIGN, product.endDatetime(), false, !hasRegular };
    case LIMITED_SPECIAL: return isLimited ? TierLook{ LIMITED, product.endDatetime(), true } : TierLook{};
    case LIMITED_SPECIAL_PRICE:
        return isLimited ? TierLook{ LIMITED, product.endDatetime(), true, !hasRegular } : TierLook{};
    default: return {};
    }
}

}

// A pass can be on offer like gems.
TierLook TierLook::of(const storvex::Product& product)
{
    if (product.productType() == MONTH_CARD_TYPE)
        return { MONTH_CARD };
    TierLook look = getOfferLook(product);
    if (product.productType() == PASS_TYPE)
        look.type = MONTHLY_TICKET;
    return look;
}

}
