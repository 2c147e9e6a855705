#pragma once

#include "game/platform/CallbackSlot.h"
#include "game/platform/Singleton.h"
#include "game/platform/sdk/SdkRecords.h"

// The game's half of the publisher's SDK: accounts, payment and the rules for young players.
// Answers reach the callbacks on the engine thread, never inside the call, and only those of the latest request.
class SdkJniHelper : public korvan::Singleton<SdkJniHelper> {
public:
    void initSDK() const;
    void exitSDK() const; // the SDK's own way of asking whether to quit

    // A login that the player cancels never answers.
    void login(std::function<void(const LoginResult&)> callback);
    void logout() const;
    int getLoginState() const;

    void pay(const PayParams& request, std::function<void(const PayResult&)> callback);
    // Hears of payments that this run of the game hasn't asked for.
    void listenForPayments(std::function<void(const PayResult&)> callback);
    void submitRoleData(const RoleParams& role) const;

    void antiAddictionQuery() const;
    void antiAddictionRegister() const;

    // The player's age class; 0 when it is unknown. From any thread.
    int getRealNameInfo() const;

    void gamePause() const;
    void androidBackPressed() const;
    std::string getFilesDir() const;

    // What happens when the SDK sends the player back to the title, as after a change of account.
    void setGoToTitleCallBack(std::function<void()> callback) { goToTitleCallback.set(std::move(callback)); }

    // From the host, on any thread.
    void onLoginResult(LoginResult result) const { loginCallback.post(std::move(result)); }
    void onPayResult(const std::string& json) const { payCallback.post(JsonToPayResult(json)); }
    void goToTitle() const { goToTitleCallback.post(); }

private:
    korvan::CallbackSlot<const LoginResult&> loginCallback;
    korvan::CallbackSlot<const PayResult&> payCallback;
    korvan::CallbackSlot<> goToTitleCallback;
};
