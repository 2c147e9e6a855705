#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/storvex/Product.h"
#include "game/screens/shop/UnfinishedPurchase.h"

#include <functional>
#include <memory>
#include <optional>

struct PayResult;
struct json_t;

namespace korvan {

class CommitRequest;

// Buys gems: an order on the game server, the payment in the publisher's SDK, and the commit of its receipt, for which
// the server credits the gems. From the payment on, the purchase is stored on the device until the server has settled
// it, so that neither a crash nor a lost answer costs the player anything. It goes on when its dialog has closed.
class GemPurchase : public Singleton<GemPurchase> {
public:
    // The dialog that shows the steps.
    struct Screen {
        std::function<bool()> isOpen = [] { return false; };
        std::function<void(bool isBusy)> setBusy = [](bool) {};
        // Also ends being busy.
        std::function<void(const std::string& title, const std::string& message)> showMessage = [](auto&, auto&) {};
        std::function<void()> reloadProducts = [] {};
        std::function<void()> playBought = [] {};
    };

    // A new screen takes the place of the last one, whose wait for another attempt ends.
    void setScreen(Screen newScreen);

    // True, and the player has been told so, while an earlier purchase holds up the shop. One whose payment is late,
    // and may never come, doesn't.
    bool alertUserIfHasMissedPurchase() const;
    // Refused while another payment is under way. The SDK may never tell of that one, so it holds up the shop for a
    // minute more at most.
    void sendOrderInfoToGameServer(const storvex::Product& product);

    // Commits the unfinished purchases, one after the other. Without any, everything is up to date.
    void refresh();

    // The same without a word, when the game has started. From then on, payments from before the launch are credited as
    // soon as the SDK tells of them.
    static void settleQuietly();
    // From the launch until then, such payments are kept, whatever becomes of this run.
    static void keepEarlierPayments();

    // Counts down to the next attempt.
    void update(float seconds);

private:
    struct Payment {
        std::string purchaseId;
        std::string userId;
        long refusedAt = 0; // when the player was first told to wait for it; 0 for never
    };

    // Tells the player to wait while that is under way, for a minute at most.
    bool checkLastPayment();
    void payForAndroid(const storvex::Product& product, const std::string& purchaseId);
    void onSdkPayResult(const PayResult& result);
    void verifyPaymentState(const UnfinishedPurchase& purchase, bool fromPurchase);
    // `onFailure` hears of anything but a yes.
    void commit(const UnfinishedPurchase& purchase, bool fromPurchase, std::function<void(CommitRequest&)> onFailure);
    void showCredited(const UnfinishedPurchase& purchase, int gained, bool fromPurchase);
    void onCommitFailed(CommitRequest& failed, UnfinishedPurchase purchase, bool fromPurchase);
    void tryOthers(UnfinishedPurchase purchase, bool isOut, bool fromPurchase);
    void settleCredited(const UnfinishedPurchase& purchase);
    void showFailure(CommitRequest& failed, UnfinishedPurchase purchase);
    void retryLater(const UnfinishedPurchase& purchase);
    void refreshHcOnly();
    void showText(const char* title, const char* message) const;

    Screen screen;
    Payment payment; // the last one that the SDK was asked for, until it says how that has ended
    int retriesLeft = 0;
    float retryTimer = 0; // 0 while no attempt is due
    UnfinishedPurchase retried; // by that attempt
};

}
