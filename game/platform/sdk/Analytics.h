#pragma once

#include <string>

// The analytics kit: what the player does and spends, reported through the host. From any thread.

struct TDCCAccount {
    static constexpr int ANONYMOUS = 0;

    // The other three describe the account that was set last.
    static void setAccount(const std::string& userId);
    static void setAccountType(int type);
    static void setLevel(int level);
    static void setGameServer(const std::string& name);
};

struct TDCCMission {
    static void onBegin(const std::string& questId);
    static void onCompleted(const std::string& questId);
    static void onFailed(const std::string& questId, const std::string& cause);
};

struct TDCCItem {
    static void onPurchase(const std::string& item, int number, double price);
    static void onUse(const std::string& item, int number);
};

struct TDCCVirtualCurrency {
    static void onChargeRequest(const std::string& orderId, const std::string& productId, double price,
        const std::string& currency, double amount, const std::string& channelId);
    static void onChargeSuccess(const std::string& orderId);
    static void onReward(double amount, const std::string& reason);
};
