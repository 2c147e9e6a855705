/*
 * Describes a purchase from the service's agreement until it is submitted. The identifiers are
 * fixed at construction, while receipt and signature start empty and are set later.
 */
#pragma once

#include <string>
#include <utility>

namespace storvex {

// A purchase that the payment service has agreed to.
class Order {
public:
    Order() = default;
    // The product comes first, the reverse of the order in which the SDK's order listeners deliver
    // the two identifiers.
    Order(std::string productIdentifier, std::string purchaseIdentifier)
        : fields{ std::move(productIdentifier), std::move(purchaseIdentifier), {}, {} }
    {
    }

    const std::string& productIdentifier() const { return fields.productIdentifier; }
    const std::string& purchaseIdentifier() const { return fields.purchaseIdentifier; }
    const std::string& receipt() const { return fields.receipt; }
    const std::string& signature() const { return fields.signature; }

    void setReceipt(std::string value) { fields.receipt = std::move(value); }
    void setSignature(std::string value) { fields.signature = std::move(value); }

private:
    struct Fields {
        std::string productIdentifier;
        std::string purchaseIdentifier;
        std::string receipt;
        std::string signature;
    };
    Fields fields;
};

}
