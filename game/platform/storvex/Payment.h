#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/storvex/Balance.h"
#include "game/platform/storvex/PendingAnswer.h"
#include "game/platform/storvex/Xuid.h"

namespace storvex {

// The player's account with the parent company's payment service. Answers reach the callbacks on the engine thread,
// never inside the call; on a host without the SDK none comes.
class Payment : public korvan::Singleton<Payment> {
public:
    // The SDK's id of this installation; "" when it has none.
    std::string uuid() const;
    bool isAuthorized() const;
    void resetAuthorization() const;

    // Only the other platform restores an identity onto a new device.
    bool isDeviceChanged() const { return false; }

    void authorize(const std::string& tag, std::function<void()> onSuccess, FailureCallback onFailure);
    void updateUserToken(std::function<void()> onSuccess, FailureCallback onFailure);
    void queryXuid(std::function<void(const Xuid&)> onSuccess, FailureCallback onFailure, int selector);
    void queryBalance(std::function<void(const Balance&)> onSuccess, FailureCallback onFailure);

    // Where the entries of the SDK's listener classes deliver.
    struct Answers {
        PendingAnswer<> authorize;
        PendingAnswer<> updateUserToken;
        PendingAnswer<const Xuid&> queryXuid;
        PendingAnswer<const Balance&> queryBalance;
    };
    const Answers& getAnswers() const { return answers; }

private:
    Answers answers;
};

}
