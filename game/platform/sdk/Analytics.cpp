/*
 * Passes each analytics event to a static method of one Java class. The functions hold no state
 * and differ just in the event name, the signature and the values they hand to the common helper.
 */
#include "game/platform/sdk/Analytics.h"

#include "engine/device/Jni.h"

namespace {

void report(const char* event, const char* signature, const auto&... values)
{
    engine::jni::callStatic("net/quorlith/velmoria/Analytics", event, signature, values...);
}

}

void TDCCAccount::setAccount(const std::string& userId)
{
    report("setAccount", "(Ljava/lang/String;)V", userId);
}

void TDCCAccount::setAccountType(int type)
{
    report("setAccountType", "(I)V", type);
}

void TDCCAccount::setLevel(int level)
{
    report("setLevel", "(I)V", level);
}

void TDCCAccount::setGameServer(const std::string& name)
{
    report("setGameServer", "(Ljava/lang/String;)V", name);
}

void TDCCMission::onBegin(const std::string& questId)
{
    report("onBegin", "(Ljava/lang/String;)V", questId);
}

void TDCCMission::onCompleted(const std::string& questId)
{
    report("onCompleted", "(Ljava/lang/String;)V", questId);
}

void TDCCMission::onFailed(const std::string& questId, const std::string& cause)
{
    report("onFailed", "(Ljava/lang/String;Ljava/lang/String;)V", questId, cause);
}

void TDCCItem::onPurchase(const std::string& item, int number, double price)
{
    report("onPurchase", "(Ljava/lang/String;ID)V", item, number, price);
}

void TDCCItem::onUse(const std::string& item, int number)
{
    report("onUse", "(Ljava/lang/String;I)V", item, number);
}

// The only charge event with product, price and currency. The later success carries nothing but
// the order id, so both must be given the same one.
void TDCCVirtualCurrency::onChargeRequest(const std::string& orderId, const std::string& productId, double price,
    const std::string& currency, double amount, const std::string& channelId)
{
    report("onChargeRequest", "(Ljava/lang/String;Ljava/lang/String;DLjava/lang/String;DLjava/lang/String;)V", orderId,
        productId, price, currency, amount, channelId);
}

void TDCCVirtualCurrency::onChargeSuccess(const std::string& orderId)
{
    report("onChargeSuccess", "(Ljava/lang/String;)V", orderId);
}

void TDCCVirtualCurrency::onReward(double amount, const std::string& reason)
{
    report("onReward", "(DLjava/lang/String;)V", amount, reason);
}
