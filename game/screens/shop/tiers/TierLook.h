#pragma once

#include "game/platform/storvex/Product.h"

namespace korvan {

constexpr char MONTH_CARD_ID[] = "com.zelmar.korvan.card";
constexpr char PASS_ID[] = "com.zelmar.korvan.ticket";
constexpr auto PASS_TYPE = storvex::ProductType(1);
constexpr auto MONTH_CARD_TYPE = storvex::ProductType(2);

// How a card presents its product: what it is, or why it is cheaper.
struct TierLook {
    enum Type { NORMAL, FIRST_PURCHASE, LIMITED, CAMPAIGN, MONTH_CARD, MONTHLY_TICKET };

    static TierLook of(const storvex::Product& product);

    Type type = NORMAL;
    std::string end = {}; // of the offer; "" for one that stays
    bool isCounted = false; // the card says how many are left
    bool isHidden = false; // a special price means nothing without the product that it is a price for
};

}
