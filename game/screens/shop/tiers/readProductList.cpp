/*
 * Turns the shop's JSON answer into a storvex::ProductList. The shape of the answer is checked
 * first, then its entries go one by one through a table that pairs a JSON key with a function,
 * which converts the text and calls a setter of the builder. The product type is not in that
 * table: it follows from the identifier once the fields are in.
 */
#include "game/screens/shop/tiers/readProductList.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/base/leadingNumber.h"
#include "game/master/shops/ProductMaster.h"
#include "game/screens/shop/tiers/TierLook.h"

#include <cstdlib>

namespace korvan {

namespace {

using Builder = storvex::Product::Builder;

// The setter is a template argument rather than a parameter, so each instance is a plain function
// of the one signature that the table below can hold.
template <auto SET>
void takeText(Builder& product, const std::string& value)
{
    (product.*SET)(value);
}

template <auto SET>
void takeNumber(Builder& product, const std::string& value)
{
    (product.*SET)(leadingNumber(value));
}

// strtod stops at the first character that doesn't fit: "4.99 x" gives 4.99, and a text without a
// leading number gives 0.
template <auto SET>
void takePrice(Builder& product, const std::string& value)
{
    (product.*SET)(std::strtod(value.c_str(), nullptr));
}

// Stands apart from takeNumber because the number must become a CampaignType before the setter
// takes it.
void takeCampaignType(Builder& product, const std::string& value)
{
    product.setCampaignType(storvex::CampaignType(leadingNumber(value)));
}

// Every value travels as a text. A missing one leaves the product's own default.
constexpr struct {
    const char* key;
    void (*take)(Builder& product, const std::string& value);
} FIELDS[] = {
    { "product_id", takeText<&Builder::setIdentifier> },
    { "name", takeText<&Builder::setName> },
    { "description", takeText<&Builder::setDescription> },
    { "thumbnail_url", takeText<&Builder::setThumbnail> },
    { "charge_gem", takeNumber<&Builder::setCharge> },
    { "increase_gem", takeNumber<&Builder::setIncreaseGem> },
    { "total_gem", takeNumber<&Builder::setTotal> },
    { "campaign_type", takeCampaignType },
    { "campaign_mode", takeNumber<&Builder::setCampaignMode> },
    { "priority", takeNumber<&Builder::setPriority> },
    { "consumable", takeNumber<&Builder::setConsumable> },
    { "limited_count", takeNumber<&Builder::setLimitedCount> },
    { "price", takePrice<&Builder::setPrice> },
    { "default_price", takePrice<&Builder::setDefaultPrice> },
    { "default_product_id", takeText<&Builder::setDefaultProductId> },
    { "start_datetime", takeText<&Builder::setStartDatetime> },
    { "end_datetime", takeText<&Builder::setEndDatetime> },
    { "limitedDatetime", takeText<&Builder::setLimitedDatetime> },
};

storvex::Product readProduct(const json_t* entry)
{
    Builder product;
    for (const auto& [key, take] : FIELDS) {
        // The pointer is null for a missing key and also for a value that isn't a string, so a
        // price sent as the bare number 4.99 is skipped like a missing one.
        if (const char* value = json_string_value(json_object_get(entry, key)))
            take(product, value);
    }
    const std::string id = LazyJSON::getStringByPath(entry, "product_id");
    if (id == MONTH_CARD_ID)
        product.setProductType(MONTH_CARD_TYPE);
    else if (id == PASS_ID)
        product.setProductType(PASS_TYPE).setAmenityLabel(ProductMaster::get(id)->getAmenityLabel());
    return product.build();
}

}

std::optional<storvex::ProductList> readProductList(const json_t* answer)
{
    json_t* welcome = json_object_get(answer, "welcome");
    json_t* entries = json_object_get(answer, "products");
    // Tests that the fields exist with the right types, not what they say: either boolean passes.
    // An empty array gives an empty list, which callers can tell from nullopt.
    if (!json_is_boolean(welcome) || !json_is_boolean(json_object_get(answer, "success")) || !json_is_array(entries))
        return std::nullopt;

    storvex::ProductList list({}, json_is_true(welcome));
    for (const json_t* entry : json::items(entries))
        list.products().push_back(readProduct(entry));
    return list;
}

}
