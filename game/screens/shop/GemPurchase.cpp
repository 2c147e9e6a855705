#include "game/screens/shop/GemPurchase.h"

#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/screens/shop/GemOrder.h"
#include "game/screens/shop/tiers/TierLook.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

constexpr int OFFER_HAS_ENDED = 19140124;
constexpr int FIRST_SETTLING_CODE = 19140111; // from here on the server has had its last word about a purchase
constexpr int ALREADY_COMMITTED = 19140113;
constexpr int LAST_SETTLING_CODE = 19140115;
constexpr int NOT_CONFIRMED_YET = 19140116; // the payment may still reach the server

constexpr int MOST_RETRIES = 15;
constexpr int MOST_RETRIES_ON_REFRESH = 2;
constexpr float SECONDS_TO_RETRY = 4;

constexpr char CURRENCY[] = "CNY";
constexpr int FEN_PER_YUAN = 100;
constexpr char PASS_PURCHASED[] = "通行证购买成功";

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

// The product of an order from before a restart isn't known, but only a pass brings no gems.
std::string describePurchase(const std::string& productId, int gems)
{
    if (productId == MONTH_CARD_ID)
        return tableText("dialog_monthly_card_purchased");
    return productId == PASS_ID || gems == 0 ? translated(PASS_PURCHASED) : tableText("shop_purchase_complete", gems);
}

// The gems that a commit has brought; nothing when its answer is about another purchase.
std::optional<int> credit(const json_t* answer, const UnfinishedPurchase& purchase)
{
    const json_t* detail = LazyJSON::getObjectByPath(answer, "purchase_commit_detail");
    const bool isThisOne = LazyJSON::getStringByPath(detail, "purchase_id") == purchase.purchaseId;
    if (!LazyJSON::getBoolByPath(answer, "success") || !isThisOne)
        return std::nullopt;

    UserData* player = UserData::getInstance();
    const int gained = LazyJSON::getIntegerByPath(detail, "transaction_charge_gem")
        + LazyJSON::getIntegerByPath(detail, "transaction_free_gem");
    purchase.noteCredited();
    if (json_array_size(json_object_get(answer, "hard_currency")) == 0) // else the new balance has come with the answer
        player->setHC(player->getHC() + gained);
    // It doesn't come with the card of another player, who had the device before.
    if (const std::string lastDay = LazyJSON::getStringByPath(answer, "month_card"); !lastDay.empty()) {
        player->setMonthCardExpiredDate(lastDay);
        player->sethasBuyMonthCard(true);
    }
    return gained;
}

}

// Knows whether it was the server that refused it: nobody else may settle a purchase.
class CommitRequest : public GameServerRequest {
public:
    explicit CommitRequest(const UnfinishedPurchase& purchase)
        : GameServerRequest("payment/purchase_commit")
    {
        addParam("receipt_id", purchase.receipt);
        addParam("purchase_id", purchase.purchaseId);
    }

    int getErrorCode() const { return getErrors().empty() ? -1 : getErrors().front().code; }
    bool isSettled() const
    {
        return isFromServer && getErrorCode() >= FIRST_SETTLING_CODE && getErrorCode() <= LAST_SETTLING_CODE;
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

bool GemPurchase::alertUserIfHasMissedPurchase() const
{
    if (std::ranges::all_of(UnfinishedPurchase::getAll(), &UnfinishedPurchase::isLate))
        return false;
    showText("dialog_refresh_none_title", "dialog_refresh_failure_message");
    return true;
}

void GemPurchase::sendOrderInfoToGameServer(const storvex::Product& product)
{
    if (mustWaitForPayment())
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

bool GemPurchase::mustWaitForPayment()
{
    if (!payment.isUnderWay || payment.userId != UserData::getInstance()->getID())
        return false;
    const long now = Time::getInstance()->getCurrentTime();
    if (payment.refusedAt == 0)
        payment.refusedAt = now;
    return now - payment.refusedAt < Time::MINUTE;
}

void GemPurchase::payForAndroid(const storvex::Product& product, const std::string& purchaseId)
{
    const PayParams request = describePayment(product, purchaseId);
    const int yuan = request.price / FEN_PER_YUAN;
    payment = { .purchaseId = purchaseId, .userId = request.userId, .isUnderWay = true };
    GemOrder{ purchaseId, product.identifier(), request.userId, yuan }.store();
    TDCCVirtualCurrency::onChargeRequest(purchaseId, product.identifier(), yuan, CURRENCY,
        static_cast<double>(product.total()), TDAdTracking::getInstance()->GetChannelId());
    SdkJniHelper::getInstance()->pay(request, [this](const PayResult& result) { onSdkPayResult(result); });
}

// It may be about an order from before, which doesn't end the payment under way.
void GemPurchase::onSdkPayResult(const PayResult& result)
{
    if (!result.isSuccessful) {
        if (payment.purchaseId == GemOrder::findPurchases(result.orderId).front())
            payment = {};
        return screen.setBusy(false);
    }
    const auto paid = UnfinishedPurchase::keep(result);
    if (!paid)
        return;
    setUnderWay(paid->purchaseId, false);
    if (!paid->isOfPlayer())
        return;

    screen.setBusy(true);
    retryCount = 0;
    retryMax = MOST_RETRIES;
    TDCCVirtualCurrency::onChargeSuccess(paid->purchaseId);
    TDAdTracking::getInstance()->Pay(
        UserData::getInstance()->getID(), paid->purchaseId, GemOrder::get(paid->purchaseId).yuan);
    verifyPaymentState(*paid, true);
}

void GemPurchase::setUnderWay(const std::string& purchaseId, bool isUnderWay)
{
    if (payment.purchaseId == purchaseId)
        payment.isUnderWay = isUnderWay;
}

void GemPurchase::verifyPaymentState(const UnfinishedPurchase& purchase, bool fromPurchase)
{
    purchase.store();
    if (!purchase.isOfPlayer())
        return screen.setBusy(false);
    const auto onAnswer = [=, this](CommitRequest& answered) {
        onPurchaseCommitted(answered.getResponse().get(), purchase, fromPurchase);
    };
    HttpClient::getInstance()->send(std::make_shared<CommitRequest>(purchase), onAnswer,
        [=, this](CommitRequest& failed) { onCommitFailed(failed, purchase, fromPurchase); });
}

void GemPurchase::onPurchaseCommitted(const json_t* answer, UnfinishedPurchase purchase, bool fromPurchase)
{
    const auto gained = credit(answer, purchase);
    if (!gained) {
        purchase.becomeNextLater();
        return showText("shop_dialog_title_error_fatal", "shop_dialog_message_receipt_verification");
    }
    if (fromPurchase)
        screen.showMessage(tableText("shop_dialog_title_confirm"), describePurchase(purchase.productId, *gained));
    else
        refresh();
    screen.reloadProducts();
}

void GemPurchase::onCommitFailed(CommitRequest& failed, UnfinishedPurchase purchase, bool fromPurchase)
{
    const int code = failed.getErrorCode();
    const bool isRefused = failed.isSettled() && code != ALREADY_COMMITTED;
    if (isRefused && !purchase.otherIds.empty())
        return commitNext(purchase, fromPurchase);
    if (failed.isSettled() && !isRefused)
        purchase.noteCredited();
    if (code == NOT_CONFIRMED_YET && purchase.isLate)
        purchase.becomeNextLater();
    if (!screen.isOpen()) { // no word of it in a ride; the next dialog tells
        if (isRefused)
            purchase.setLate(false);
        return;
    }
    if (code == NOT_CONFIRMED_YET && retryCount < retryMax) {
        ++retryCount;
        retryTimer = SECONDS_TO_RETRY;
        retried = purchase;
        return;
    }
    if (code == NOT_CONFIRMED_YET)
        purchase.setLate(true);
    if (isRefused)
        purchase.forget();
    if (code != ALREADY_COMMITTED)
        screen.setBusy(false);
    failed.handleErrors([this, code](bool) {
        if (code == ALREADY_COMMITTED)
            refreshHcOnly();
    });
}

// The SDK hasn't named the order, and it isn't the one that was taken for it.
void GemPurchase::commitNext(UnfinishedPurchase purchase, bool fromPurchase)
{
    setUnderWay(purchase.purchaseId, true);
    purchase.becomeNext();
    verifyPaymentState(purchase, fromPurchase);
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
    if (retried.isStored())
        verifyPaymentState(retried, true);
    else
        showText("shop_dialog_title_error_fatal", "dialog_error_receipt_verify_fail");
}

void GemPurchase::refresh()
{
    retryCount = 0;
    retryMax = MOST_RETRIES_ON_REFRESH;
    const auto purchases = UnfinishedPurchase::getAll();
    if (purchases.empty())
        return showText("dialog_refresh_success_title", "dialog_refresh_success_message");
    screen.setBusy(true);
    verifyPaymentState(*std::ranges::min_element(purchases, {}, &UnfinishedPurchase::isLate), false);
}

void GemPurchase::keepEarlierPayments()
{
    SdkJniHelper::getInstance()->listenForPayments([](const PayResult& result) {
        if (result.isSuccessful)
            UnfinishedPurchase::keep(result);
    });
}

void GemPurchase::settleQuietly()
{
    GemPurchase* self = getInstance();
    for (const UnfinishedPurchase& purchase : UnfinishedPurchase::getAll())
        self->verifyPaymentState(purchase, true);
    SdkJniHelper::getInstance()->listenForPayments([=](const PayResult& result) { self->onSdkPayResult(result); });
}

void GemPurchase::refreshHcOnly()
{
    HttpClient::getInstance()->send(
        std::make_shared<GameServerRequest>("user_data"),
        [this](GameServerRequest&) {
            UserSettings::setSuccessQueryHardCurrency(true);
            refresh();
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
