#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/storvex/AgeVerification.h"
#include "game/platform/storvex/BalanceList.h"
#include "game/platform/storvex/Migration.h"
#include "game/platform/storvex/Order.h"
#include "game/platform/storvex/PaymentError.h"
#include "game/platform/storvex/PendingAnswer.h"
#include "game/platform/storvex/ProductList.h"
#include "game/platform/storvex/PurchaseAlert.h"
#include "game/platform/storvex/RefundBalance.h"
#include "game/platform/storvex/Ticket.h"
#include "game/platform/storvex/TransactionHistory.h"
#include "game/platform/storvex/Xuid.h"

#include <map>

namespace storvex {

// The player's account with the parent company's payment service, its shop and its deposit book. Answers reach the
// callbacks on the engine thread, never inside the call. On a host without the SDK, authorize, updateUserToken,
// queryXuid and queryBalance stay silent; all others fail with NO_ANSWER.
class Payment : public korvan::Singleton<Payment> {
public:
    template <class Result>
    using Callback = std::function<void(const Result&)>;
    using DoneCallback = std::function<void()>;

    // The keys of the settings that initialize takes.
    static constexpr char SETTING_SERVER_URL[] = "serverUrl";
    static constexpr char SETTING_SCRAMBLE[] = "fhgdx";
    static constexpr char SETTING_IS_TEST_USER[] = "isTestUser";
    static constexpr char SETTING_STORE_TYPE[] = "storeType";
    static constexpr char SETTING_POLICY[] = "policy";

    static const char* version() { return "1.5.6"; }
    // The host's activity has done this by the time the game runs.
    static void initialize(
        const std::string& appId, const std::string& appSecret, const std::map<std::string, std::string>& settings);

    // The account

    std::string appId() const;
    // The SDK's id of this installation; "" when it has none.
    std::string uuid() const;
    bool isAuthorized() const;
    void resetAuthorization() const;
    // Leaves `signature` alone on a host without the SDK.
    void sign(const std::string& text, std::string& signature) const;
    PaymentError getError(int code) const;

    // Only the other platform restores an identity onto a new device.
    bool isDeviceChanged() const { return false; }

    void authorize(const std::string& tag, DoneCallback onSuccess, FailureCallback onFailure);
    void updateUserToken(DoneCallback onSuccess, FailureCallback onFailure);
    void queryXuid(Callback<Xuid> onSuccess, FailureCallback onFailure, int selector);
    void registerXuid(const Xuid& xuid, DoneCallback onSuccess, FailureCallback onFailure);

    void verifyAge(Callback<AgeVerification> onSuccess, FailureCallback onFailure);
    // A birthday like "2005-03-07", or "" for a player who has only said to be grown up.
    void registerAge(const std::string& birthday, bool isMinor, DoneCallback onSuccess, FailureCallback onFailure);

    // Moving to another device

    std::vector<std::string> getGoogleAccountNames() const;
    void requestMigrationCode(int selector, Callback<std::string> onSuccess, FailureCallback onFailure);
    void registerMigrationPassword(const std::string& password, DoneCallback onSuccess, FailureCallback onFailure);
    void verifyMigrationCode(const std::string& code, const std::string& password,
        Callback<MigrationCodeVerifyResult> onSuccess, FailureCallback onFailure);
    void registerMigrationUserAccount(
        const std::string& account, const std::string& password, DoneCallback onSuccess, FailureCallback onFailure);
    void verifyMigrationUserAccount(const std::string& account, const std::string& password,
        Callback<MigrationVerifyResult> onSuccess, FailureCallback onFailure);

    using OutsideAccounts = std::vector<Migration3rdPartyUserAccount>;
    void requestMigration3rdPartyUserAccount(Callback<OutsideAccounts> onSuccess, FailureCallback onFailure);
    void registerMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
        DoneCallback onSuccess, FailureCallback onFailure);
    void unregisterMigration3rdPartyUserAccount(int platform, DoneCallback onSuccess, FailureCallback onFailure);
    void clearMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
        Callback<std::string> onSuccess, FailureCallback onFailure);
    void verifyMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
        Callback<MigrationVerifyResult> onSuccess, FailureCallback onFailure);

    void requestMigration(const MigrationVerifyResult& source, DoneCallback onSuccess, FailureCallback onFailure);

    // The shop

    // Also remembers the products, so that they can be ordered by their identifiers.
    void queryProductList(Callback<ProductList> onSuccess, FailureCallback onFailure);
    // One of the first two gets the order; the second, when a minor must be warned before it is submitted.
    void queryOrder(const std::string& productIdentifier, Callback<Order> onSuccess,
        Callback<Order> onSuccessNeedsCaution, FailureCallback onFailure);
    void queryOrder(const Product& product, Callback<Order> onSuccess, Callback<Order> onSuccessNeedsCaution,
        FailureCallback onFailure);
    void queryUnfinishedOrder(Callback<Order> onSuccess, FailureCallback onFailure);
    void submit(const Order& order, DoneCallback onSuccess, FailureCallback onFailure);
    void restoreOrder(DoneCallback onSuccess, FailureCallback onFailure);
    void confirmPurchaseTransaction(Callback<bool> onSuccess, FailureCallback onFailure);
    void queryCountry(Callback<std::string> onSuccess, FailureCallback onFailure);
    void queryTicketStatus(Callback<TicketList> onSuccess, FailureCallback onFailure);

    void queryPurchaseAlert(
        const std::string& productIdentifier, Callback<PurchaseAlert> onSuccess, FailureCallback onFailure);
    void queryPurchaseAlert(const Product& product, Callback<PurchaseAlert> onSuccess, FailureCallback onFailure);
    void getPurchaseAlertSetting(Callback<PurchaseAlertSetting> onSuccess, FailureCallback onFailure);
    void updatePurchaseAlertSetting(
        const PurchaseAlertSetting& setting, DoneCallback onSuccess, FailureCallback onFailure);

    // The deposit book. A selector is the service's own number; a negative one is left out.

    void queryBalance(Callback<Balance> onSuccess, FailureCallback onFailure);
    void queryBalance(int selector, Callback<Balance> onSuccess, FailureCallback onFailure);
    void queryBalanceList(int offset, int limit, Callback<BalanceList> onSuccess, FailureCallback onFailure);
    void queryBalanceList(
        int selector, int offset, int limit, Callback<BalanceList> onSuccess, FailureCallback onFailure);
    void queryTransactionHistory(
        int offset, int limit, Callback<TransactionHistory> onSuccess, FailureCallback onFailure);
    void queryRefundBalance(Callback<RefundBalance> onSuccess, FailureCallback onFailure);

    // The epoch seconds of a text like "2016-04-01T10:00:00+0900"; -1 for one that is no time. Without a zone of that
    // form it is in UTC.
    static long convertToUnixTime(const std::string& text);
    static int getTimeZoneOffsetFromString(const std::string& text);

    // Where the entries of the SDK's listener classes deliver.
    struct Answers {
        PendingAnswer<> authorize;
        PendingAnswer<> updateUserToken;
        PendingAnswer<const Xuid&> queryXuid;
        PendingAnswer<> registerXuid;
        PendingAnswer<const AgeVerification&> verifyAge;
        PendingAnswer<> registerAge;

        PendingAnswer<const std::string&> requestMigrationCode;
        PendingAnswer<> registerMigrationPassword;
        PendingAnswer<const MigrationCodeVerifyResult&> verifyMigrationCode;
        PendingAnswer<> registerMigrationUserAccount;
        PendingAnswer<const MigrationVerifyResult&> verifyMigrationUserAccount;
        PendingAnswer<const OutsideAccounts&> request3rdPartyUserAccount;
        PendingAnswer<> register3rdPartyUserAccount;
        PendingAnswer<> unregister3rdPartyUserAccount;
        PendingAnswer<const std::string&> clear3rdPartyUserAccount;
        PendingAnswer<const MigrationVerifyResult&> verify3rdPartyUserAccount;
        PendingAnswer<> requestMigration;

        PendingAnswer<const ProductList&> queryProductList;
        PendingAnswer<const Order&> queryOrder;
        korvan::CallbackSlot<const Order&> orderNeedsCaution;
        PendingAnswer<const Order&> queryUnfinishedOrder;
        PendingAnswer<> submit;
        PendingAnswer<> restorePurchaseTransaction;
        PendingAnswer<const bool&> confirmPurchaseTransaction;
        PendingAnswer<const std::string&> queryCountry;
        PendingAnswer<const TicketList&> queryTicketStatus;
        PendingAnswer<const PurchaseAlert&> queryPurchaseAlert;
        PendingAnswer<const PurchaseAlertSetting&> getPurchaseAlertSetting;
        PendingAnswer<> updatePurchaseAlertSetting;

        PendingAnswer<const Balance&> queryBalance;
        PendingAnswer<const BalanceList&> queryBalanceList;
        PendingAnswer<const TransactionHistory&> queryHistory;
        PendingAnswer<const RefundBalance&> queryRefundBalance;
    };
    const Answers& getAnswers() const { return answers; }

private:
    Answers answers;
    std::map<std::string, Product> products; // all that the service has ever listed
};

}
