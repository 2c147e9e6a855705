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
#include "game/userdata/Refetch.h"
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
// Servers often hear of a payment some seconds late, so the player's other purchases are tried 12 seconds after it, and
// twice more. At a refresh they are tried at once.
constexpr int RETRIES_LEFT_FOR_OTHERS[] = { MOST_RETRIES - 3, MOST_RETRIES - 8, MOST_RETRIES_ON_REFRESH };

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

// The product of an order that isn't remembered isn't known, but only a pass brings no gems.
std::string describePurchase(const std::string& purchaseId, int gems)
{
    const std::string productId = GemOrder::get(purchaseId).productId;
    if (productId == MONTH_CARD_ID)
        return tableText("dialog_monthly_card_purchased");
    return productId == PASS_ID || gems == 0 ? translated(PASS_PURCHASED) : tableText("shop_purchase_complete", gems);
}

// The gems that a commit has brought; nothing when its answer is about another purchase.
std::optional<int> credit(const json_t* answer, const UnfinishedPurchase& purchase)
{
    const json_t* detail = LazyJSON::getObjectByPath(answer, "purchase_commit_detail");
    const bool isThisOne = LazyJSON::getStringByPath(detail, "purchase_id") == purchase.getPurchaseId();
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

class CommitRequest : public GameServerRequest {
public:
    enum class Word { None, NotYet, Refused, Credited };

    explicit CommitRequest(const UnfinishedPurchase& purchase)
        : GameServerRequest("payment/purchase_commit")
    {
        addParam("receipt_id", purchase.receipt);
        addParam("purchase_id", purchase.getPurchaseId());
    }

    // What a failure says about the purchase. Only the server itself may settle it.
    Word getWord() const
    {
        const int code = getErrors().empty() ? 0 : getErrors().front().code;
        if (code == NOT_CONFIRMED_YET)
            return Word::NotYet;
        if (!isRefused() || code < FIRST_SETTLING_CODE || code > LAST_SETTLING_CODE)
            return Word::None;
        return code == ALREADY_COMMITTED ? Word::Credited : Word::Refused;
    }

    // If the purchase is credited, that may have been for another payment.
    bool isUndecided() const { return getWord() == Word::NotYet || getWord() == Word::Credited; }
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
    if (!checkLastPayment())
        return;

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

bool GemPurchase::checkLastPayment()
{
    if (UnfinishedPurchase::isClaimed(payment.purchaseId) || payment.userId != UserData::getInstance()->getID())
        return true;
    const long now = Time::now();
    if (payment.refusedAt == 0)
        payment.refusedAt = now;
    if (now - payment.refusedAt >= Time::MINUTE)
        return true;
    showText("dialog_refresh_none_title", "shop_dialog_message_payment_under_way");
    return false;
}

void GemPurchase::payForAndroid(const storvex::Product& product, const std::string& purchaseId)
{
    const PayParams request = describePayment(product, purchaseId);
    const int yuan = request.price / FEN_PER_YUAN;
    payment = { .purchaseId = purchaseId, .userId = request.userId };
    GemOrder{ purchaseId, product.identifier(), request.userId, yuan }.store();
    TDCCVirtualCurrency::onChargeRequest(purchaseId, product.identifier(), yuan, CURRENCY,
        static_cast<double>(product.total()), TDAdTracking::getInstance()->GetChannelId());
    SdkJniHelper::getInstance()->pay(request, [this](const PayResult& result) { onSdkPayResult(result); });
}

void GemPurchase::onSdkPayResult(const PayResult& result)
{
    // A result about an order from before doesn't end the payment under way.
    const bool isUnnamed = !GemOrder::isRemembered(result.orderId);
    if (result.orderId == payment.purchaseId || (isUnnamed && !result.isSuccessful))
        payment = {};
    if (!result.isSuccessful)
        return screen.setBusy(false);
    const auto paid = UnfinishedPurchase::keep(result);
    if (!paid || !paid->isOfPlayer())
        return;

    screen.setBusy(true);
    retriesLeft = MOST_RETRIES;
    TDCCVirtualCurrency::onChargeSuccess(paid->getPurchaseId());
    TDAdTracking::getInstance()->Pay(
        UserData::getInstance()->getID(), result.orderId, GemOrder::get(paid->getPurchaseId()).yuan);
    verifyPaymentState(*paid, true);
}

void GemPurchase::verifyPaymentState(const UnfinishedPurchase& purchase, bool fromPurchase)
{
    purchase.store();
    commit(
        purchase, fromPurchase, [=, this](CommitRequest& failed) { onCommitFailed(failed, purchase, fromPurchase); });
}

void GemPurchase::commit(
    const UnfinishedPurchase& purchase, bool fromPurchase, std::function<void(CommitRequest&)> onFailure)
{
    const auto onAnswer = [=, this](CommitRequest& answered) {
        const auto gained = credit(answered.getResponse().get(), purchase);
        if (gained)
            showCredited(purchase, *gained, fromPurchase);
        else
            onFailure(answered);
    };
    HttpClient::getInstance()->send(std::make_shared<CommitRequest>(purchase), onAnswer, onFailure);
}

void GemPurchase::showCredited(const UnfinishedPurchase& purchase, int gained, bool fromPurchase)
{
    if (fromPurchase) {
        screen.playBought();
        screen.showMessage(tableText("shop_dialog_title_confirm"), describePurchase(purchase.getPurchaseId(), gained));
    } else {
        refresh();
    }
    screen.reloadProducts();
}

void GemPurchase::onCommitFailed(CommitRequest& failed, UnfinishedPurchase purchase, bool fromPurchase)
{
    using enum CommitRequest::Word;
    if (!purchase.readAgain())
        return; // it was another purchase, which is settled
    const auto word = failed.getWord();
    if (word == Credited && !purchase.isContested())
        return settleCredited(purchase);
    if (word == Refused && purchase.takeNext(true) && purchase.isOfPlayer())
        return verifyPaymentState(purchase, fromPurchase);
    if (word == Refused)
        purchase.setLate(false); // it waits for a dialog that tells, or for the other player

    const bool isTimeForOthers = std::ranges::count(RETRIES_LEFT_FOR_OTHERS, retriesLeft) > 0;
    if (failed.isSuccess() || (failed.isUndecided() && isTimeForOthers))
        tryOthers(purchase, word == Credited, fromPurchase);
    if (screen.isOpen()) // no word of it in a ride
        showFailure(failed, purchase);
}

// If the SDK hasn't named the purchase, it may be another one of the player's. One that is credited may have been paid
// by another payment, so it settles this one only if no other purchase can still be paid.
void GemPurchase::tryOthers(UnfinishedPurchase purchase, bool isOut, bool fromPurchase)
{
    if (!purchase.isStored())
        return;
    if (!purchase.takeNext(isOut)) {
        if (isOut && purchase.taken == 0)
            settleCredited(purchase);
        return;
    }
    if (!purchase.isOfPlayer())
        return;
    commit(purchase, fromPurchase, [=, this](CommitRequest& failed) {
        using enum CommitRequest::Word;
        const auto word = failed.getWord();
        if (failed.isSuccess() || failed.isRefusedForGood())
            tryOthers(purchase, word == Refused || word == Credited, fromPurchase);
    });
}

// Its answer was lost, or the server has heard of the payment by itself.
void GemPurchase::settleCredited(const UnfinishedPurchase& purchase)
{
    purchase.noteCredited();
    refreshHcOnly();
}

void GemPurchase::showFailure(CommitRequest& failed, UnfinishedPurchase purchase)
{
    const auto word = failed.getWord();
    if (failed.isUndecided() && retriesLeft-- > 0)
        return retryLater(purchase);
    if (word == CommitRequest::Word::Refused && purchase.isOfPlayer())
        purchase.forget();

    // A server may make nothing of a number that no order has, and never will.
    const bool isUnknown = word == CommitRequest::Word::None && failed.isRefusedForGood()
        && !GemOrder::isRemembered(purchase.getPurchaseId());
    if (failed.isUndecided() || isUnknown)
        purchase.setLate(true);
    if (failed.isSuccess() || isUnknown)
        return showText("shop_dialog_title_error_fatal", "shop_dialog_message_receipt_verification");

    screen.setBusy(false);
    // Whoever has paid hears of it, also if new data must come first. An update that runs already reports nothing.
    const bool isOutdated = failed.hasError(GameServerError::MASTER_UPDATE_REQUIRED);
    const auto goOn = [=, this](bool isUpdated) {
        if (isUpdated || isOutdated)
            retryLater(purchase);
    };
    failed.handleErrors(goOn, false);
}

void GemPurchase::retryLater(const UnfinishedPurchase& purchase)
{
    if (!purchase.isStored())
        return; // settled while an update ran
    screen.setBusy(true);
    retryTimer = SECONDS_TO_RETRY;
    retried = purchase;
}

void GemPurchase::update(float seconds)
{
    if (retryTimer <= 0)
        return;
    retryTimer -= seconds;
    if (retryTimer <= 0 && retried.readAgain())
        verifyPaymentState(retried, true);
}

void GemPurchase::refresh()
{
    retriesLeft = MOST_RETRIES_ON_REFRESH;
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
    self->retriesLeft = MOST_RETRIES_ON_REFRESH;
    for (const UnfinishedPurchase& purchase : UnfinishedPurchase::getAll())
        self->verifyPaymentState(purchase, true);
    SdkJniHelper::getInstance()->listenForPayments([=](const PayResult& result) { self->onSdkPayResult(result); });
}

void GemPurchase::refreshHcOnly()
{
    HttpClient::getInstance()->send(
        std::make_shared<GameServerRequest>("user_data"),
        [this](GameServerRequest&) {
            Refetch::noteOverwrite(); // the answer replaces more than the gems, such as a deck under edit
            UserSettings::setSuccessQueryHardCurrency(true);
            refresh();
        },
        [this](GameServerRequest& failed) {
            screen.setBusy(false);
            if (screen.isOpen())
                failed.handleErrors(nullptr);
        });
}

void GemPurchase::showText(const char* title, const char* message) const
{
    screen.showMessage(tableText(title), tableText(message));
}

}
