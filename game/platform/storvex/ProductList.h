#pragma once

#include "game/platform/storvex/Product.h"

#include <utility>
#include <vector>

namespace storvex {

// The products that the payment service offers, in its order.
class ProductList {
public:
    ProductList() = default;
    ProductList(std::vector<Product> products, int welcome)
        : fields{ std::move(products), welcome }
    {
    }

    std::vector<Product>& products() { return fields.products; }
    const std::vector<Product>& products() const { return fields.products; }
    int welcome() const { return fields.welcome; }

    void setWelcome(int value) { fields.welcome = value; }

private:
    struct Fields {
        std::vector<Product> products;
        int welcome = 0;
    };
    Fields fields;
};

}
