/*
 * Defines the payment records from tables of getters. An object's value is its JSON text; a getter
 * turns its own name into a member's key and reads that member as the kind its signature promises.
 * A Product is constructed from a JSONObject, whose constructor has checked the text, while the
 * other records get no constructor here.
 */
#include "desktop/host/PaymentRecords.h"

#include "desktop/host/Signatures.h"
#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"

#include <span>

namespace desktop::paymentRecords {

using namespace signatures;
using namespace korvan;

namespace {

constexpr char GIVES_DOUBLE[] = "()D";
constexpr char GIVES_LONG[] = "()J";

struct Getter {
    const char* name;
    const char* signature;
};

// The name of a row decides which JSON member is read and the signature how, so a new getter needs
// only a new row. Signatures other than text and double are read as integers.
constexpr Getter OF_PRODUCT[] = {
    { "getId", GIVES_TEXT },
    { "getName", GIVES_TEXT },
    { "getPrice", GIVES_DOUBLE },
    { "getDescription", GIVES_TEXT },
    { "getThumbnailUrl", GIVES_TEXT },
    { "getCharge", GIVES_LONG },
    { "getFree", GIVES_LONG },
    { "getBonus", GIVES_LONG },
    { "getTotalAmount", GIVES_LONG },
    { "getCampaignType", GIVES_INT },
    { "getCampaignMode", GIVES_INT },
    { "getDefaultId", GIVES_TEXT },
    { "getDefaultPrice", GIVES_DOUBLE },
    { "getIncreaseGem", GIVES_LONG },
    { "getPriority", GIVES_INT },
    { "getConsumable", GIVES_INT },
    { "getStartDatetime", GIVES_TEXT },
    { "getEndDatetime", GIVES_TEXT },
    { "getFormattedPrice", GIVES_TEXT },
    { "getCountryCode", GIVES_TEXT },
    { "getCurrencyCode", GIVES_TEXT },
    { "getLimitedDatetime", GIVES_TEXT },
    { "getLimitedCount", GIVES_INT },
    { "getProductType", GIVES_INT },
    { "getTicketValidDays", GIVES_INT },
    { "getTicketIssuingGem", GIVES_INT },
    { "getAmenityLabel", GIVES_TEXT },
};

constexpr Getter OF_TICKET[] = {
    { "getAmenityLabel", GIVES_TEXT },
    { "getTicketStartDatetime", GIVES_TEXT },
    { "getTicketEndDatetime", GIVES_TEXT },
    { "getAllowNextPurchase", GIVES_INT },
    { "getValidDays", GIVES_INT },
};

constexpr Getter OF_PORTION[] = {
    { "getCharge", GIVES_LONG },
    { "getFree", GIVES_LONG },
    { "getTotalAmount", GIVES_LONG },
    { "getChargeExpirationDate", GIVES_TEXT },
    { "getFreeExpirationDate", GIVES_TEXT },
};

constexpr Getter OF_TRANSACTION[] = {
    { "getType", GIVES_INT },
    { "getDate", GIVES_TEXT },
    { "getReason", GIVES_TEXT },
    { "getCharge", GIVES_LONG },
    { "getFree", GIVES_LONG },
    { "getPrice", GIVES_DOUBLE },
    { "getChargeExpirationDate", GIVES_TEXT },
    { "getFreeExpirationDate", GIVES_TEXT },
    { "getFormattedPrice", GIVES_TEXT },
};

// "total_amount" for "getTotalAmount".
std::string keyOf(std::string_view getter)
{
    std::string key;
    // Cuts off three characters unchecked, so a name in the tables has to start with "get".
    for (const char letter : getter.substr(std::string_view("get").size())) {
        // A capital starts a new word, except at the very beginning: "getTicketValidDays" gives
        // "ticket_valid_days" and "getId" gives "id". Capitals in a row would be split one by one.
        if (std::isupper(letter))
            key += key.empty() ? "" : "_";
        key += static_cast<char>(std::tolower(letter));
    }
    return key;
}

// The object is a JSON text, and each getter reads a member of it.
std::vector<MethodTable::Method> gettersOf(std::span<const Getter> getters)
{
    std::vector<MethodTable::Method> methods;
    for (const Getter& getter : getters) {
        // The key is worked out once, when the method is defined, but the text is parsed at each
        // call. The signature is kept as a std::string so that `==` compares characters, not
        // addresses.
        const auto read = [key = keyOf(getter.name), signature = std::string(getter.signature)](const HostCall& call) {
            const JsonFields fields(json::parse(call.target.text()));
            if (signature == GIVES_TEXT)
                return JavaValue(fields.text(key));
            // Int and long share the 64-bit read; the call through JNI narrows the result for an
            // int.
            return signature == GIVES_DOUBLE ? JavaValue(fields.number(key)) : JavaValue(fields.integer64(key));
        };
        methods.push_back({ getter.name, getter.signature, read });
    }
    methods.push_back({ "toString", GIVES_TEXT, [](const HostCall& call) { return call.target; } });
    return methods;
}

JavaValue readJson(const HostCall& call)
{
    // Parsed only to check it. The text itself is returned and becomes the object's value, and the
    // exception makes the construction fail with a null object.
    if (!json::parse(call.arguments[0].text()))
        throw JavaException("no JSON");
    return call.arguments[0];
}

}

void defineIn(MethodTable& methods)
{
    methods.define("org/json/JSONObject", { { "<init>", TAKES_TEXT, readJson } });
    // An object passed as an argument arrives as its value, so the product takes over the JSON
    // text that the JSONObject holds.
    methods.define(
        PRODUCT, { { "<init>", "(Lorg/json/JSONObject;)V", [](const HostCall& call) { return call.arguments[0]; } } });
    // Adds to the class defined just above; its constructor stays.
    methods.define(PRODUCT, gettersOf(OF_PRODUCT));
    methods.define(TICKET, gettersOf(OF_TICKET));
    methods.define(PORTION, gettersOf(OF_PORTION));
    methods.define(TRANSACTION, gettersOf(OF_TRANSACTION));
}

}
