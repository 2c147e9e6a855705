#include "game/screens/shop/tiers/readProductList.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/master/shops/ProductMaster.h"
#include "game/screens/shop/tiers/TierLook.h"

#include <cstdlib>

namespace korvan {

namespace {

using Builder = storvex::Product::Builder;

int toInt(const std::string& text)
{
    return std::atoi(text.c_str());
}

double toDouble(const std::string& text)
{
    return std::strtod(text.c_str(), nullptr);
}

// Every value travels as a text. A missing one leaves the product's own default.
constexpr struct {
    const char* key;
    void (*set)(Builder& product, const std::string& value);
} FIELDS[] = {
    { "product_id", [](Builder& product, const std::string& value) { product.setIdentifier(value); } },
    { "name", [](Builder& product, const std::string& value) { product.setName(value); } },
    { "description", [](Builder& product, const std::string& value) { product.setDescription(value); } },
    { "thumbnail_url", [](Builder& product, const std::string& value) { product.setThumbnail(value); } },
    { "charge_gem", [](Builder& product, const std::string& value) { product.setCharge(toInt(value)); } },
    { "increase_gem", [](Builder& product, const std::string& value) { product.setIncreaseGem(toInt(value)); } },
    { "total_gem", [](Builder& product, const std::string& value) { product.setTotal(toInt(value)); } },
    { "campaign_type",
        [](Builder& product, const std::string& value) {
            product.setCampaignType(storvex::CampaignType(toInt(value)));
        } },
    { "campaign_mode", [](Builder& product, const std::string& value) { product.setCampaignMode(toInt(value)); } },
    { "priority", [](Builder& product, const std::string& value) { product.setPriority(toInt(value)); } },
    { "consumable", [](Builder& product, const std::string& value) { product.setConsumable(toInt(value)); } },
    { "limited_count", [](Builder& product, const std::string& value) { product.setLimitedCount(toInt(value)); } },
    { "price", [](Builder& product, const std::string& value) { product.setPrice(toDouble(value)); } },
    { "default_price", [](Builder& product, const std::string& value) { product.setDefaultPrice(toDouble(value)); } },
    { "default_product_id", [](Builder& product, const std::string& value) { product.setDefaultProductId(value); } },
    { "start_datetime", [](Builder& product, const std::string& value) { product.setStartDatetime(value); } },
    { "end_datetime", [](Builder& product, const std::string& value) { product.setEndDatetime(value); } },
    { "limitedDatetime", [](Builder& product, const std::string& value) { product.setLimitedDatetime(value); } },
};

storvex::Product readProduct(const json_t* entry)
{
    Builder product;
    for (const auto& [key, set] : FIELDS) {
        if (const char* value = json_string_value(json_object_get(entry, key)))
            set(product, value);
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
    if (!json_is_boolean(welcome) || !json_is_boolean(json_object_get(answer, "success")) || !json_is_array(entries))
        return std::nullopt;

    storvex::ProductList list({}, json_is_true(welcome));
    for (const json_t* entry : json::items(entries))
        list.products().push_back(readProduct(entry));
    return list;
}

}
