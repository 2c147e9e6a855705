// The host's methods that the payment service's shop and deposit book have on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "desktop/host/TicketNotice.h"
#include "desktop/host/serving.h"
#include "game/master/row/JsonFields.h"
#include "game/net/HttpClient.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"

#include <span>

namespace desktop {

namespace {

using namespace signatures;
using namespace korvan;

constexpr char GIVES_DOUBLE[] = "()D";
constexpr char GIVES_LONG[] = "()J";

struct Getter {
    const char* name;
    const char* signature;
};

constexpr Getter PRODUCT[] = {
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

constexpr Getter TICKET[] = {
    { "getAmenityLabel", GIVES_TEXT },
    { "getTicketStartDatetime", GIVES_TEXT },
    { "getTicketEndDatetime", GIVES_TEXT },
    { "getAllowNextPurchase", GIVES_INT },
    { "getValidDays", GIVES_INT },
};

constexpr Getter PORTION[] = {
    { "getCharge", GIVES_LONG },
    { "getFree", GIVES_LONG },
    { "getTotalAmount", GIVES_LONG },
    { "getChargeExpirationDate", GIVES_TEXT },
    { "getFreeExpirationDate", GIVES_TEXT },
};

constexpr Getter TRANSACTION[] = {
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
    for (const char letter : getter.substr(std::string_view("get").size())) {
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
        const auto read = [key = keyOf(getter.name), signature = std::string(getter.signature)](const HostCall& call) {
            const JsonFields fields(json::parse(call.target.text()));
            if (signature == GIVES_TEXT)
                return JavaValue(fields.text(key));
            return signature == GIVES_DOUBLE ? JavaValue(fields.number(key)) : JavaValue(fields.integer64(key));
        };
        methods.push_back({ getter.name, getter.signature, read });
    }
    methods.push_back({ "toString", GIVES_TEXT, [](const HostCall& call) { return call.target; } });
    return methods;
}

std::string textIn(const JavaValue& object, const char* key)
{
    return JsonFields(json::parse(object.text())).text(key);
}

// The game server learns of a ticket from the payment service, not from the game.
void sendTickets(const JavaValue::List& tickets)
{
    if (!tickets.empty())
        HttpClient::getInstance()->sendRequestAsync(std::make_shared<TicketNotice>(tickets), nullptr, nullptr);
}

JavaValue readJson(const HostCall& call)
{
    if (!json::parse(call.arguments[0].text()))
        throw JavaException("no JSON");
    return call.arguments[0];
}

JavaValue makeOrder(const HostCall& call)
{
    return json::dump(json::object({ { "id", call.arguments[0].text() }, { "product_id", call.arguments[1].text() } }));
}

int getGems()
{
    return static_cast<int>(std::max(UserData::getInstance()->getHC(), 0L));
}

}

void Host::defineShop()
{
    const std::string productClass = "net/olvane/storvex/payment/shop/Product";
    const std::string ticketClass = "net/olvane/storvex/payment/shop/Ticket";
    define("org/json/JSONObject", { { "<init>", TAKES_TEXT, readJson } });
    define(productClass,
        { { "<init>", "(Lorg/json/JSONObject;)V", [](const HostCall& call) { return call.arguments[0]; } } });
    define(productClass, gettersOf(PRODUCT));
    define(ticketClass, gettersOf(TICKET));
    define("net/olvane/storvex/payment/shop/Order",
        { { "<init>", "(Ljava/lang/String;Ljava/lang/String;Z)V", makeOrder } });

    const auto listProducts = [=, this](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(QueryProductListListener, nativeOnSuccess), 0,
            JavaArray{ productClass, shop.getProducts() });
    };
    const auto order = [this](const HostCall& call) {
        const std::string productId = textIn(call.arguments[0], "id");
        std::string purchaseId;
        if (const int refusal = shop.order(productId, purchaseId))
            return refusal;
        const bool isMinor = shop.getAge().group == 1 || shop.getAge().group == 2;
        return tell(isMinor ? STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccessNeedsCaution)
                            : STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccess),
            purchaseId, productId);
    };
    const auto findUnfinished = [this](const HostCall&) -> int {
        const JsonPtr order = shop.findUnfinished();
        if (!order)
            return PretendShop::NOTHING_TO_FINISH;
        const std::string id = JsonFields(order).text("id");
        return tell(STORVEX_SHOP_ENTRY(QueryUnfinishedOrderListener, nativeOnSuccess), id,
            JsonFields(order).text("product_id"), "receipt-" + id, "signature-" + id);
    };
    const auto finish = [this](auto entry) -> int {
        if (const int refusal = shop.finish())
            return refusal;
        sendTickets(shop.getTickets());
        return tell(entry);
    };
    // The money goes first. Without an answer, the purchase waits to be restored.
    const Answer submit = [=, this](const HostCall& call) {
        const bool isRefused = outcomeOf(Service::PAYMENT_ACCOUNT) == Outcome::FAILURE || refusalOf(call.method) > 0;
        const int refusal = isRefused ? 0 : shop.pay(textIn(call.arguments[0], "id"));
        const auto deliver = [=](const HostCall&) {
            return refusal ? refusal : finish(STORVEX_SHOP_ENTRY(SubmitListener, nativeOnSuccess));
        };
        return serving(deliver, STORVEX_SHOP_ENTRY(SubmitListener, nativeOnFailure))(call);
    };
    const auto restore = [=](const HostCall&) {
        return finish(STORVEX_SHOP_ENTRY(RestorePurchaseTransactionListener, nativeOnSuccess));
    };
    const auto confirm = [this](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(ConfirmPurchaseTransactionListener, nativeOnSuccess), !shop.findUnfinished());
    };
    const auto tellCountry = [](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(QueryCountryListener, nativeOnSuccess), "CN");
    };
    const auto listTickets = [=, this](const HostCall&) {
        sendTickets(shop.getTickets()); // the server may have been away when they were bought
        return tell(STORVEX_SHOP_ENTRY(QueryTicketStatusListener, nativeOnSuccess),
            JavaArray{ ticketClass, shop.getTickets() });
    };
    const auto tellAlert = [this](const HostCall& call) {
        const double price = JsonFields(json::parse(call.arguments[0].text())).number("price");
        const auto [isOn, threshold] = shop.getAlert();
        return tell(STORVEX_SHOP_ENTRY(QueryPurchaseAlertListener, nativeOnSuccess), shop.getSpent(), threshold, price,
            isOn, isOn && shop.getSpent() + price >= threshold);
    };
    const auto tellAlertSetting = [this](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(GetPurchaseAlertSettingListener, nativeOnSuccess), shop.getAlert().isOn,
            shop.getAlert().threshold);
    };
    const auto setAlert = [this](const HostCall& call) {
        shop.setAlert({ call.arguments[0].flag(), call.arguments[1].real() });
        return tell(STORVEX_SHOP_ENTRY(UpdatePurchaseAlertSettingListener, nativeOnSuccess));
    };

    const std::string product = "L" + productClass + ";";
    const std::string listener = "Lnet/olvane/storvex/payment/PaymentListener;";
    const std::string charset = "Ljava/lang/String;";
    defineSingleton("net/olvane/storvex/payment/shop/Shop",
        {
            { "queryProductList", "(" + listener + ")V", SERVING(SHOP, QueryProductListListener, listProducts) },
            { "queryOrder", "(" + product + "Lnet/olvane/storvex/payment/shop/OrderListener;)V",
                SERVING(SHOP, QueryOrderListener, order) },
            { "queryUnfinishedOrder", "(" + listener + ")V",
                SERVING(SHOP, QueryUnfinishedOrderListener, findUnfinished) },
            { "submit", "(Lnet/olvane/storvex/payment/shop/Order;" + listener + ")V", submit },
            { "restorePurchaseTransaction", "(" + listener + ")V",
                SERVING(SHOP, RestorePurchaseTransactionListener, restore) },
            { "confirmPurchaseTransaction", "(" + listener + ")V",
                SERVING(SHOP, ConfirmPurchaseTransactionListener, confirm) },
            { "queryCountry", "(" + listener + ")V", SERVING(SHOP, QueryCountryListener, tellCountry) },
            { "queryTicketStatus", "(" + listener + ")V", SERVING(SHOP, QueryTicketStatusListener, listTickets) },
            { "queryPurchaseAlert", "(" + product + listener + charset + ")V",
                SERVING(SHOP, QueryPurchaseAlertListener, tellAlert) },
            { "getPurchaseAlertSetting", "(" + listener + ")V",
                SERVING(SHOP, GetPurchaseAlertSettingListener, tellAlertSetting) },
            { "updatePurchaseAlertSetting", "(ZD" + listener + charset + ")V",
                SERVING(SHOP, UpdatePurchaseAlertSettingListener, setAlert) },
        });
    for (const char* name : { "QueryProductListListener", "QueryOrderListener", "QueryUnfinishedOrderListener",
             "SubmitListener", "RestorePurchaseTransactionListener", "ConfirmPurchaseTransactionListener",
             "QueryCountryListener", "QueryTicketStatusListener", "QueryPurchaseAlertListener",
             "GetPurchaseAlertSettingListener", "UpdatePurchaseAlertSettingListener" })
        define(std::string("net/olvane/storvex/payment/shop/bridge/") + name, { { "<init>", PLAIN } });
}

// The real service shares its books with the game server. Here the server's last word is all there is.
void Host::defineDepositBook()
{
    const std::string portionClass = "net/olvane/storvex/payment/depositbook/FixedTermBalance";
    const std::string entryClass = "net/olvane/storvex/payment/depositbook/Transaction";
    define(portionClass, gettersOf(PORTION));
    define(entryClass, gettersOf(TRANSACTION));

    const auto tellBalance = [](const HostCall&) {
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess), 0, getGems(), getGems());
    };
    const auto listPortions = [=](const HostCall& call) {
        const JsonPtr all = json::object({ { "free", getGems() }, { "total_amount", getGems() } });
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListListener, nativeOnSuccess), getGems(),
            JavaArray{ portionClass, { json::dump(all) } }, false, int(call.arguments[0].integer()),
            int(call.arguments[1].integer()));
    };
    const auto listHistory = [=, this](const HostCall& call) {
        const JavaValue::List all = shop.getHistory();
        const int offset = int(std::clamp<int64_t>(call.arguments[0].integer(), 0, std::ssize(all)));
        const int limit = int(std::max<int64_t>(call.arguments[1].integer(), 0));
        const int end = std::min(offset + limit, int(all.size()));
        return tell(STORVEX_DEPOSIT_ENTRY(QueryHistoryListener, nativeOnSuccess),
            JavaArray{ entryClass, { all.begin() + offset, all.begin() + end } }, end < std::ssize(all), offset, limit);
    };
    const auto tellRefund = [](const HostCall&) {
        return tell(STORVEX_DEPOSIT_ENTRY(QueryRefundBalanceListener, nativeOnSuccess), 0, 0, 0, "");
    };

    const std::string listener = "Lnet/olvane/storvex/payment/PaymentListener;)V";
    const Answer balance = SERVING(DEPOSIT, QueryBalanceListener, tellBalance);
    const Answer portions = SERVING(DEPOSIT, QueryBalanceListListener, listPortions);
    defineSingleton("net/olvane/storvex/payment/depositbook/DepositBook",
        {
            { "queryBalance", "(" + listener, balance },
            { "queryBalance", "(I" + listener, balance },
            { "queryBalanceList", "(II" + listener, portions },
            { "queryBalanceList", "(III" + listener, portions },
            { "queryHistory", "(II" + listener, SERVING(DEPOSIT, QueryHistoryListener, listHistory) },
            { "queryRefundBalance", "(" + listener, SERVING(DEPOSIT, QueryRefundBalanceListener, tellRefund) },
        });
    for (const char* name :
        { "QueryBalanceListener", "QueryBalanceListListener", "QueryHistoryListener", "QueryRefundBalanceListener" })
        define(std::string("net/olvane/storvex/payment/depositbook/bridge/") + name, { { "<init>", PLAIN } });
}

}
