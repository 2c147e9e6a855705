#pragma once

#include "desktop/host/DeviceKey.h"
#include "desktop/host/JavaVm.h"
#include "desktop/host/NativeCall.h"
#include "desktop/host/PretendShop.h"

#include <atomic>

namespace desktop {

// Stands where the phone's Java side stands: the activity, the key store and the SDKs. Every method has an answer
// that lets the game go on. A test replaces the ones it cares about and reads back what was called:
//
//     host.answer("KorvanActivity.getAvailableSize", 1000);
//     host.script(Host::Service::PAYMENT, Host::Outcome::FAILURE);
//     EXPECT_THAT(host.transcript("Analytics"), ElementsAre("Analytics.onReward(5, ranking)"));
//
// There is one at a time, and the game reaches it through JNI only.
class Host : public MethodTable {
public:
    enum class Service {
        LOGIN, // fails by answering without an account or a token
        PAYMENT, // through the publisher
        REAL_NAME, // fails by throwing; without an answer the age is 0, unknown
        PARTNER_APP, // the link of the accounts; scripting it also installs the app
        PAYMENT_ACCOUNT, // all operations of the parent company's payment SDK
        MODERATION, // its keyword filter
        VIDEO,
    };
    enum class Outcome { SUCCESS, FAILURE, NO_ANSWER };

    static constexpr int PAYMENT_ACCOUNT_ERROR = 10006; // the service is under maintenance
    static constexpr int SILENT = -1;

    // Everything that the phone would keep lies below `deviceRoot`; the same folder again is the same phone again.
    explicit Host(std::string deviceRoot);

    const std::string& getDeviceRoot() const { return deviceRoot; }
    std::string getAssetDataFolder() const { return deviceRoot + "/assets"; }
    std::string getJsonFolder() const { return deviceRoot + "/json"; }

    // How a service answers from now on. All begin with success, and the partner app is not installed.
    void script(Service service, Outcome outcome);

    // One operation of the payment service fails with this code from now on, or never answers; 0 ends it:
    //     host.refuse("Shop.queryOrder", 16002);
    void refuse(const std::string& method, int code);

    // Makes the phone's time since boot follow another clock, such as the stage's. It is asked on any thread.
    void setClock(std::function<double()> secondsSinceStart);

    // From now on web pages, videos and web addresses really open, in the user's browser.
    void useBrowser() { opensBrowser = true; }

private:
    void defineDevice();
    void defineOutsideWorld();
    void defineKeyStore();
    void definePublisherSdk();
    void defineTracking();
    void definePaymentAccount();
    void defineMigration();
    void defineOutsideAccounts();
    void defineShop();
    void defineOrders();
    void defineSpendingAlert();
    void defineDepositBook();
    void defineModeration();

    Outcome outcomeOf(Service service) const;

    // An answer that delivers one of two results to the game, or none, as the service is scripted.
    using Delivery = std::function<void(const HostCall&)>;
    Answer scripted(Service service, Delivery success, Delivery failure) const;

    // A method of the payment service that answers through a listener class of its package; see serving.h.
    struct Operation {
        std::string method;
        std::string parameters; // before the listener
        std::string listener;
        Answer answer;
        std::string listenerType = "net/olvane/storvex/payment/PaymentListener";
        bool takesCharset = false; // after the listener
    };
    void defineOperations(const std::string& classPath, const std::vector<Operation>& operations);

    using FailureEntry = void (*)(JNIEnv*, jclass, jint, jstring);
    Answer serving(std::function<int(const HostCall&)> work, FailureEntry fail) const;
    int refusalOf(const std::string& method) const;

    bool openAddress(const HostCall& call) const;
    bool openInBrowser(const std::string& url) const;

    std::string deviceRoot;
    DeviceKey key;
    PretendShop shop;
    std::atomic<bool> opensBrowser = false;
    mutable std::mutex outcomesMutex;
    std::map<Service, Outcome> outcomes;
    std::map<std::string, int> refusals;
    JavaVm vm{ *this }; // last, so that calls have ended before the rest goes
};

}
