/*
 * Reduces the store's product list to its identifiers and a time, and keeps both as one JSON text
 * in the user settings. load() reads back what save() wrote, under the same two keys.
 */
#include "game/userdata/shop/ProductListCache.h"

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"
#include "game/platform/storvex/ProductList.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr char KEY_TIMESTAMP[] = "timestamp";
constexpr char KEY_PRODUCT_IDS[] = "product_ids";
}

ProductListCache::ProductListCache(const storvex::ProductList& list, long timestamp)
    : timestamp(timestamp)
{
    for (const storvex::Product& product : list.products())
        productIds.push_back(product.identifier());
}

std::shared_ptr<ProductListCache> ProductListCache::load()
{
    const JsonFields stored(json::parse(UserSettings::getProductListCache()));
    // No cache at all is told apart from a cache with an empty list, which says that the store
    // offered nothing.
    if (!stored.getSource())
        return nullptr;
    return std::make_shared<ProductListCache>(
        stored.texts(KEY_PRODUCT_IDS, ONLY_TEXTS), stored.integer64(KEY_TIMESTAMP));
}

void ProductListCache::save() const
{
    UserSettings::setProductListCache(toJson());
}

std::string ProductListCache::toJson() const
{
    return json::dump(json::object({ { KEY_TIMESTAMP, timestamp }, { KEY_PRODUCT_IDS, productIds } }));
}

bool ProductListCache::containsSomeProductId(const std::vector<std::string>& ids) const
{
    // Having no match gives the end of `ids`, so the answer is false when either list is empty.
    return std::ranges::find_first_of(ids, productIds) != ids.end();
}

}
