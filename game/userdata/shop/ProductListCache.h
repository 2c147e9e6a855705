#pragma once

#include <memory>
#include <string>
#include <vector>

namespace storvex {
class ProductList;
}

namespace korvan {

// The products that the store offered when it was last asked, kept on the device so that the home can tell which
// sales concern this player.
class ProductListCache {
public:
    ProductListCache(std::vector<std::string> productIds, long timestamp)
        : productIds(std::move(productIds))
        , timestamp(timestamp)
    {
    }

    ProductListCache(const storvex::ProductList& list, long timestamp);

    // Null when nothing readable is stored.
    static std::shared_ptr<ProductListCache> load();
    void save() const;
    std::string toJson() const;

    long getTimestamp() const { return timestamp; }
    const std::vector<std::string>& getProductIds() const { return productIds; }
    bool containsSomeProductId(const std::vector<std::string>& ids) const;

private:
    std::vector<std::string> productIds;
    long timestamp = 0;
};

}
