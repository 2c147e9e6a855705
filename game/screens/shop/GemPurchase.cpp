#include "game/screens/shop/GemPurchase.h"

#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/screens/shop/tiers/TierLook.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

#include <cmath>

namespace korvan {

namespace {

constexpr int OFFER_HAS_ENDED = 19140124;
constexpr int FIRST_SETTLING_CODE = 19140111; // from here on the server has had its last word about a purchase
constexpr int ALREADY_COMMITTED = 19140113;
constexpr int NOT_CONFIRMED_YET = 19140116;
constexpr int LAST_SETTLING_CODE = 19140116;

constexpr int MOST_RETRIES = 15;
constexpr int MOST_RETRIES_ON_REFRESH = 2;
constexpr float SECONDS_TO_RETRY = 4;

constexpr char CURRENCY[] = "CNY";
constexpr int FEN_PER_YUAN = 100;
constexpr char PASS_PURCHASED[] = "通行证购买成功";

// The spelling is that of installed copies.
constexpr settings::Text UNFINISHED{ "unfinised_purchase", settings::AT_ONCE };
constexpr char HAS_UNFINISHED[] = "has_unfinised_purchase";

void store(const GemPurchase::Unfinished& purchase)
{
    UNFINISHED.set(json::dump(json::object({
        { HAS_UNFINISHED, true },
        { "product_receipt", purchase.receipt },
        { "transaction_status", purchase.transactionStatus },
        { "product_id", purchase.productId },
        { "purchase_id", purchase.purchaseId },
    })));
}

void clearUnfinishedOrderFlag(const std::string& purchaseId)
{
    const auto stored = GemPurchase::getUnfinished();
    if (stored && stored->purchaseId == purchaseId)
        UNFINISHED.set(json::dump(json::object({ { HAS_UNFINISHED, false } })));
}

PayParams describePayment(const storvex::Product& product, const std::string& purchaseId)
{
    const UserData* player = UserData::getInstance();
    PayParams payment;
    payment.orderId = purchaseId;
    payment.userId = player->getID();
    payment.productId = product.identifier();
    payment.productName = product.name();
    payment.price = static_cast<int>(std::lround(product.price() * FEN_PER_YUAN));
    payment.coinNum = payment.price;
    payment.serverId = "0";
    payment.roleId = player->getID();
    payment.roleName = player->getName();
    payment.roleLevel = static_cast<int>(player->getLevel());
    payment.changeRate = 6;
    payment.gameMoneyName = "念灵币";
    payment.balance = static_cast<int>(product.total());
    payment.partyName = RoleParams::NONE;
    return payment;
}

std::string describePurchase(const std::string& productId, int gems)
{
    if (productId == MONTH_CARD_ID)
        return tableText("dialog_monthly_card_purchased");
    return productId == PASS_ID ? translated(PASS_PURCHASED) : tableText("shop_purchase_complete", gems);
}

}

// Knows whether it was the server that refused it: nobody else may settle a purchase.
class CommitRequest : public GameServerRequest {
public:
    explicit CommitRequest(const GemPurchase::Unfinished& purchase)
        : GameServerRequest("payment/purchase_commit")
    {
        addParam("receipt_id", purchase.receipt);
        addParam("purchase_id", purchase.purchaseId);
    }

    bool isSettled(int code) const
    {
        return isFromServer && code >= FIRST_SETTLING_CODE && code <= LAST_SETTLING_CODE;
    }

private:
    void validateResponseSignature(const std::string& signature, const std::string& body) override
    {
        GameServerRequest::validateResponseSignature(signature, body);
        isFromServer = signature == expectedResponseSignature(body);
    }

    bool isFromServer = false;
};

void GemPurchase::setScreen(Screen newScreen)
{
    screen = std::move(newScreen);
    retryTimer = 0;
}

std::optional<GemPurchase::Unfinished> GemPurchase::getUnfinished()
{
    const JsonPtr record = json::parse(UNFINISHED.get());
    if (!LazyJSON::getBoolByPath(record.get(), HAS_UNFINISHED))
        return std::nullopt;
    return Unfinished{
        .receipt = LazyJSON::getStringByPath(record.get(), "product_receipt"),
        .transactionStatus = LazyJSON::getIntegerByPath(record.get(), "transaction_status"),
        .productId = LazyJSON::getStringByPath(record.get(), "product_id"),
        .purchaseId = LazyJSON::getStringByPath(record.get(), "purchase_id"),
    };
}

bool GemPurchase::alertUserIfHasMissedPurchase() const
{
    if (!getUnfinished())
        return false;
    showText("dialog_refresh_none_title", "dialog_refresh_failure_message");
    return true;
}

void GemPurchase::sendOrderInfoToGameServer(const storvex::Product& product)
{
    if (payment)
        return showText("dialog_refresh_none_title", "shop_dialog_message_payment_under_way");

    screen.setBusy(true);
    auto request = std::make_shared<GameServerRequest>("payment/purchase");
    request->addParam("product_id", product.identifier());
    request->addParam("price", fmt::format("{:g}", product.price()));
    HttpClient::getInstance()->send(
        request,
        [this, product](GameServerRequest& answered) {
            const json_t* answer = answered.getResponse().get();
            const std::string id = LazyJSON::getStringByPath(answer, "purchase_id");
            if (!LazyJSON::getBoolByPath(answer, "success") || id.empty())
                return showText("shop_dialog_title_error_fatal", "shop_dialog_message_product_id_is_not_found");
            screen.setBusy(false);
            if (screen.isOpen())
                payForAndroid(product, id);
        },
        [this](GameServerRequest& failed) {
            std::string message = tableText("shop_dialog_message_product_id_is_not_found");
            for (const GameServerError& error : failed.getErrors()) {
                if (error.code == OFFER_HAS_ENDED)
                    message = error.message;
            }
            screen.showMessage(tableText("shop_dialog_title_error_fatal"), message);
        });
}

void GemPurchase::payForAndroid(const storvex::Product& product, const std::string& purchaseId)
{
    const PayParams request = describePayment(product, purchaseId);
    const int yuan = request.price / FEN_PER_YUAN;
    retryCount = 0;
    retryMax = MOST_RETRIES;
    payment = { purchaseId, product.identifier(), yuan };
    TDCCVirtualCurrency::onChargeRequest(purchaseId, product.identifier(), yuan, CURRENCY,
        static_cast<double>(product.total()), TDAdTracking::getInstance()->GetChannelId());
    SdkJniHelper::getInstance()->pay(request, [this](const PayResult& result) { onSdkPayResult(result); });
}

void GemPurchase::onSdkPayResult(const PayResult& result)
{
    const Payment paid = std::exchange(payment, std::nullopt).value_or(Payment{});
    if (!result.isSuccessful)
        return screen.setBusy(false);
    if (const auto stored = getUnfinished(); stored && stored->purchaseId == result.orderId)
        return; // the SDK has told of it before

    screen.setBusy(true);
    TDCCVirtualCurrency::onChargeSuccess(result.orderId);
    TDAdTracking::getInstance()->Pay(UserData::getInstance()->getID(), result.orderId, paid.yuan);
    const std::string& purchaseId = result.orderId.empty() ? paid.purchaseId : result.orderId;
    verifyPaymentState({ result.tradeId, 0, paid.productId, purchaseId }, true);
}

void GemPurchase::verifyPaymentState(const Unfinished& purchase, bool fromPurchase)
{
    store(purchase);
    HttpClient::getInstance()->send(
        std::make_shared<CommitRequest>(purchase),
        [=, this](CommitRequest& answered) {
            onPurchaseCommitted(answered.getResponse().get(), purchase, fromPurchase);
        },
        [=, this](CommitRequest& failed) { onCommitFailed(failed, purchase); });
}

void GemPurchase::onPurchaseCommitted(const json_t* answer, const Unfinished& purchase, bool fromPurchase)
{
    const json_t* detail = LazyJSON::getObjectByPath(answer, "purchase_commit_detail");
    const bool isThisOne = LazyJSON::getStringByPath(detail, "purchase_id") == purchase.purchaseId;
    if (!LazyJSON::getBoolByPath(answer, "success") || !isThisOne)
        return showText("shop_dialog_title_error_fatal", "shop_dialog_message_receipt_verification");

    UserData* player = UserData::getInstance();
    const int gained = LazyJSON::getIntegerByPath(detail, "transaction_charge_gem")
        + LazyJSON::getIntegerByPath(detail, "transaction_free_gem");
    clearUnfinishedOrderFlag(purchase.purchaseId);
    if (!json_object_get(answer, "hard_currency")) // else the new balance has come with the answer
        player->setHC(player->getHC() + gained);
    if (purchase.productId == MONTH_CARD_ID) {
        player->setMonthCardExpiredDate(LazyJSON::getStringByPath(answer, "month_card"));
        player->sethasBuyMonthCard(true);
    }

    if (fromPurchase)
        screen.showMessage(tableText("shop_dialog_title_confirm"), describePurchase(purchase.productId, gained));
    else
        showText("dialog_refresh_success_title", "dialog_refresh_success_message");
    screen.reloadProducts();
}

void GemPurchase::onCommitFailed(CommitRequest& failed, const Unfinished& purchase)
{
    const int code = failed.getErrors().empty() ? -1 : failed.getErrors().front().code;
    if (code == NOT_CONFIRMED_YET && !screen.isOpen())
        return; // the next dialog offers to go on
    if (code == NOT_CONFIRMED_YET && retryCount < retryMax) {
        ++retryCount;
        retryTimer = SECONDS_TO_RETRY;
        return;
    }
    if (failed.isSettled(code))
        clearUnfinishedOrderFlag(purchase.purchaseId);
    if (code != ALREADY_COMMITTED)
        screen.setBusy(false);
    failed.handleErrors([this, code](bool) {
        if (code == ALREADY_COMMITTED)
            refreshHcOnly();
    });
}

void GemPurchase::update(float seconds)
{
    if (retryTimer <= 0)
        return;
    retryTimer -= seconds;
    if (retryTimer <= 0)
        retryPayment();
}

void GemPurchase::retryPayment()
{
    if (const auto purchase = getUnfinished())
        verifyPaymentState(*purchase, true);
    else
        showText("shop_dialog_title_error_fatal", "dialog_error_receipt_verify_fail");
}

void GemPurchase::refresh()
{
    retryCount = 0;
    retryMax = MOST_RETRIES_ON_REFRESH;
    const auto purchase = getUnfinished();
    if (!purchase)
        return showText("dialog_refresh_success_title", "dialog_refresh_success_message");
    screen.setBusy(true);
    verifyPaymentState(*purchase, false);
}

void GemPurchase::refreshHcOnly()
{
    HttpClient::getInstance()->send(
        std::make_shared<GameServerRequest>("user_data"),
        [this](GameServerRequest&) {
            UserSettings::setSuccessQueryHardCurrency(true);
            showText("dialog_refresh_success_title", "dialog_refresh_success_message");
        },
        [this](GameServerRequest& failed) {
            screen.setBusy(false);
            failed.handleErrors(nullptr);
        });
}

void GemPurchase::showText(const char* title, const char* message) const
{
    screen.showMessage(tableText(title), tableText(message));
}

}
