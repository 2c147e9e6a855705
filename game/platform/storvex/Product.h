#pragma once

#include <cstdint>
#include <string>
#include <utility>

namespace storvex {

enum class CampaignType : int {};
enum class ProductType : int { MONTHLY_TICKET = 1 };

// Something that can be bought: a product of the payment service, or a tier of the game server's own list.
class Product {
    struct Fields {
        std::string identifier;
        std::string name;
        int tier = 0;
        double price = 0;
        std::string description;
        std::string thumbnail; // an address, or an asset name for what the game lists itself
        int64_t charge = 0;
        int64_t free = 0;
        int64_t bonus = 0;
        int64_t total = 0;
        CampaignType campaignType{};
        std::string defaultProductId; // what the product is outside its campaign
        int defaultTier = 0;
        double defaultPrice = 0;
        int64_t increaseGem = 0;
        int campaignMode = 0;
        int priority = 0; // lower ones are shown first
        int consumable = 0;
        std::string startDatetime;
        std::string endDatetime;
        std::string formattedPrice;
        std::string countryCode;
        std::string currencyCode;
        std::string limitedDatetime;
        int limitedCount = 0;
        ProductType productType{};
        int ticketValidDays = 0;
        int ticketIssuingGem = 0;
        std::string amenityLabel; // for a monthly ticket, the id of its row
        std::string json; // the service's own form, without which it takes no order
    };

public:
    class Builder {
    public:
        Builder& setIdentifier(std::string value) { return fields.identifier = std::move(value), *this; }
        Builder& setName(std::string value) { return fields.name = std::move(value), *this; }
        Builder& setTier(int value) { return fields.tier = value, *this; }
        Builder& setPrice(double value) { return fields.price = value, *this; }
        Builder& setDescription(std::string value) { return fields.description = std::move(value), *this; }
        Builder& setThumbnail(std::string value) { return fields.thumbnail = std::move(value), *this; }
        Builder& setCharge(int64_t value) { return fields.charge = value, *this; }
        Builder& setFree(int64_t value) { return fields.free = value, *this; }
        Builder& setBonus(int64_t value) { return fields.bonus = value, *this; }
        Builder& setTotal(int64_t value) { return fields.total = value, *this; }
        Builder& setCampaignType(CampaignType value) { return fields.campaignType = value, *this; }
        Builder& setDefaultProductId(std::string value) { return fields.defaultProductId = std::move(value), *this; }
        Builder& setDefaultTier(int value) { return fields.defaultTier = value, *this; }
        Builder& setDefaultPrice(double value) { return fields.defaultPrice = value, *this; }
        Builder& setIncreaseGem(int64_t value) { return fields.increaseGem = value, *this; }
        Builder& setCampaignMode(int value) { return fields.campaignMode = value, *this; }
        Builder& setPriority(int value) { return fields.priority = value, *this; }
        Builder& setConsumable(int value) { return fields.consumable = value, *this; }
        Builder& setStartDatetime(std::string value) { return fields.startDatetime = std::move(value), *this; }
        Builder& setEndDatetime(std::string value) { return fields.endDatetime = std::move(value), *this; }
        Builder& setFormattedPrice(std::string value) { return fields.formattedPrice = std::move(value), *this; }
        Builder& setCountryCode(std::string value) { return fields.countryCode = std::move(value), *this; }
        Builder& setCurrencyCode(std::string value) { return fields.currencyCode = std::move(value), *this; }
        Builder& setLimitedDatetime(std::string value) { return fields.limitedDatetime = std::move(value), *this; }
        Builder& setLimitedCount(int value) { return fields.limitedCount = value, *this; }
        Builder& setProductType(ProductType value) { return fields.productType = value, *this; }
        Builder& setTicketValidDays(int value) { return fields.ticketValidDays = value, *this; }
        Builder& setTicketIssuingGem(int value) { return fields.ticketIssuingGem = value, *this; }
        Builder& setAmenityLabel(std::string value) { return fields.amenityLabel = std::move(value), *this; }
        Builder& setJson(std::string value) { return fields.json = std::move(value), *this; }
        Product build() const { return Product(*this); }

    private:
        friend Product;
        Fields fields;
    };

    explicit Product(const Builder& builder)
        : fields(builder.fields)
    {
    }

    const std::string& identifier() const { return fields.identifier; }
    const std::string& name() const { return fields.name; }
    int tier() const { return fields.tier; }
    double price() const { return fields.price; }
    const std::string& description() const { return fields.description; }
    const std::string& thumbnail() const { return fields.thumbnail; }
    int64_t charge() const { return fields.charge; }
    int64_t free() const { return fields.free; }
    int64_t bonus() const { return fields.bonus; }
    int64_t total() const { return fields.total; }
    CampaignType campaignType() const { return fields.campaignType; }
    const std::string& defaultProductId() const { return fields.defaultProductId; }
    int defaultTier() const { return fields.defaultTier; }
    double defaultPrice() const { return fields.defaultPrice; }
    int64_t increaseGem() const { return fields.increaseGem; }
    int campaignMode() const { return fields.campaignMode; }
    int priority() const { return fields.priority; }
    int consumable() const { return fields.consumable; }
    const std::string& startDatetime() const { return fields.startDatetime; }
    const std::string& endDatetime() const { return fields.endDatetime; }
    const std::string& formattedPrice() const { return fields.formattedPrice; }
    const std::string& countryCode() const { return fields.countryCode; }
    const std::string& currencyCode() const { return fields.currencyCode; }
    const std::string& limitedDatetime() const { return fields.limitedDatetime; }
    int limitedCount() const { return fields.limitedCount; }
    ProductType productType() const { return fields.productType; }
    int ticketValidDays() const { return fields.ticketValidDays; }
    int ticketIssuingGem() const { return fields.ticketIssuingGem; }
    const std::string& amenityLabel() const { return fields.amenityLabel; }
    const std::string& json() const { return fields.json; }

private:
    Fields fields;
};

}
