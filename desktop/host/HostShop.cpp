// The host's methods that the payment service's shop has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/PaymentNotice.h"
#include "desktop/host/PaymentRecords.h"
#include "desktop/host/serving.h"
#include "game/master/row/JsonFields.h"
#include "game/net/HttpClient.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/parseDateTime.h"

namespace desktop {

using namespace korvan;

namespace {

constexpr char SHOP_CLASS[] = "net/olvane/storvex/payment/shop/Shop";
constexpr char ORDER_CLASS[] = "net/olvane/storvex/payment/shop/Order";
constexpr char TAKES_PRODUCT[] = "Lnet/olvane/storvex/payment/shop/Product;";

std::string textIn(const JavaValue& object, const char* key)
{
    return JsonFields(json::parse(object.text())).text(key);
}

JavaValue makeOrder(const HostCall& call)
{
    return json::dump(json::object({ { "id", call.arguments[0].text() }, { "product_id", call.arguments[1].text() } }));
}

// The game server learns of a ticket from the payment service, not from the game.
void sendTickets(const JavaValue::List& tickets)
{
    if (tickets.empty())
        return;
    const JsonPtr rows = json::array();
    for (const JavaValue& ticket : tickets) {
        const JsonFields fields(json::parse(ticket.text()));
        json::append(rows,
            json::object({
                { "amenity_label", fields.text("amenity_label") },
                { "ticket_start_datetime", parseDateTime(fields.text("ticket_start_datetime")) },
                { "ticket_end_datetime", parseDateTime(fields.text("ticket_end_datetime")) },
                { "valid_days", fields.integer("valid_days") },
            }));
    }
    const auto notice = std::make_shared<PaymentNotice>("payment/tickets");
    notice->addParam("user_id", UserData::getInstance()->getID());
    notice->addParam("tickets", rows);
    HttpClient::getInstance()->sendRequestAsync(notice, nullptr, nullptr);
}

}

void Host::defineShop()
{
    paymentRecords::defineIn(*this);
    const auto listProducts = [this](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(QueryProductListListener, nativeOnSuccess), 0,
            JavaArray{ paymentRecords::PRODUCT, shop.getProducts() });
    };
    const auto listTickets = [this](const HostCall&) {
        sendTickets(shop.getTickets()); // the server may have been away when they were bought
        return tell(STORVEX_SHOP_ENTRY(QueryTicketStatusListener, nativeOnSuccess),
            JavaArray{ paymentRecords::TICKET, shop.getTickets() });
    };
    const auto tellCountry = [](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(QueryCountryListener, nativeOnSuccess), "CN");
    };

    defineSingleton(SHOP_CLASS, {});
    defineOperations(SHOP_CLASS,
        {
            OPERATION(SHOP, "queryProductList", "", QueryProductListListener, listProducts),
            OPERATION(SHOP, "queryTicketStatus", "", QueryTicketStatusListener, listTickets),
            OPERATION(SHOP, "queryCountry", "", QueryCountryListener, tellCountry),
        });
}

void Host::defineOrders()
{
    const auto order = [this](const HostCall& call) {
        const std::string productId = textIn(call.arguments[0], "id");
        std::string purchaseId;
        if (const int refusal = shop.order(productId, purchaseId))
            return refusal;
        return tell(shop.getAge().isMinor() ? STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccessNeedsCaution)
                                            : STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccess),
            purchaseId, productId);
    };
    const auto finish = [this](auto entry) -> int {
        if (const int refusal = shop.finish())
            return refusal;
        sendTickets(shop.getTickets());
        return tell(entry);
    };
    const auto restore = [=](const HostCall&) {
        return finish(STORVEX_SHOP_ENTRY(RestorePurchaseTransactionListener, nativeOnSuccess));
    };
    const auto findUnfinished = [this](const HostCall&) -> int {
        const JsonPtr unfinished = shop.findUnfinished();
        if (!unfinished)
            return PretendShop::NOTHING_TO_FINISH;
        const std::string id = JsonFields(unfinished).text("id");
        return tell(STORVEX_SHOP_ENTRY(QueryUnfinishedOrderListener, nativeOnSuccess), id,
            JsonFields(unfinished).text("product_id"), "receipt-" + id, "signature-" + id);
    };
    const auto confirm = [this](const HostCall&) {
        return tell(STORVEX_SHOP_ENTRY(ConfirmPurchaseTransactionListener, nativeOnSuccess), !shop.findUnfinished());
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

    define(ORDER_CLASS, { { "<init>", "(Ljava/lang/String;Ljava/lang/String;Z)V", makeOrder } });
    Operation ordering = OPERATION(SHOP, "queryOrder", TAKES_PRODUCT, QueryOrderListener, order);
    ordering.listenerType = "net/olvane/storvex/payment/shop/OrderListener";
    defineOperations(SHOP_CLASS,
        {
            ordering,
            { "submit", "Lnet/olvane/storvex/payment/shop/Order;", "SubmitListener", submit },
            OPERATION(SHOP, "restorePurchaseTransaction", "", RestorePurchaseTransactionListener, restore),
            OPERATION(SHOP, "queryUnfinishedOrder", "", QueryUnfinishedOrderListener, findUnfinished),
            OPERATION(SHOP, "confirmPurchaseTransaction", "", ConfirmPurchaseTransactionListener, confirm),
        });
}

void Host::defineSpendingAlert()
{
    const auto tellAlert = [this](const HostCall& call) {
        const double price = JsonFields(json::parse(call.arguments[0].text())).number("price");
        const auto [isOn, threshold] = shop.getAlert();
        return tell(STORVEX_SHOP_ENTRY(QueryPurchaseAlertListener, nativeOnSuccess), shop.getSpent(), threshold, price,
            isOn, isOn && shop.getSpent() + price >= threshold);
    };
    const auto tellSetting = [this](const HostCall&) {
        const auto [isOn, threshold] = shop.getAlert();
        return tell(STORVEX_SHOP_ENTRY(GetPurchaseAlertSettingListener, nativeOnSuccess), isOn, threshold);
    };
    const auto change = [this](const HostCall& call) {
        shop.setAlert({ call.arguments[0].flag(), call.arguments[1].real() });
        return tell(STORVEX_SHOP_ENTRY(UpdatePurchaseAlertSettingListener, nativeOnSuccess));
    };

    Operation asking = OPERATION(SHOP, "queryPurchaseAlert", TAKES_PRODUCT, QueryPurchaseAlertListener, tellAlert);
    Operation changing =
        OPERATION(SHOP, "updatePurchaseAlertSetting", "ZD", UpdatePurchaseAlertSettingListener, change);
    asking.takesCharset = changing.takesCharset = true;
    defineOperations(SHOP_CLASS,
        { asking, changing,
            OPERATION(SHOP, "getPurchaseAlertSetting", "", GetPurchaseAlertSettingListener, tellSetting) });
}

}
