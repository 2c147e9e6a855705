#pragma once

#include "game/net/identity/RegisterUserAndroid.h"

#include <atomic>
#include <mutex>

struct RoleParams;

// Who this device is towards the game server: its id and key, and the account of the store ("channel") through which
// the player has logged in. Any thread may call it.
class RegisterUser {
public:
    static RegisterUser* getInstance();

    std::string getDeviceId() const { return RegisterUserAndroid::getAndroidDeviceID(); }
    std::string getPrivateKey() const { return RegisterUserAndroid::getPrivateKey(); }
    std::string getPublicKey() const { return RegisterUserAndroid::getPublicKey(); }
    std::string sign(const std::string& text) const { return RegisterUserAndroid::sign(text); }
    void ResetPubPrvKey() { RegisterUserAndroid::resetKey(); }

    // The public key as a PEM block, which registration and migration send as "token".
    std::string getPublicKeyPem() const;

    std::string getChannelId() const { return read(channelId); }
    std::string getChannelAccessId() const { return read(channelAccessId); }
    std::string getChannelUsername() const { return read(channelUsername); }
    std::string getChannelToken() const { return read(channelToken); }
    void setChannelId(std::string_view text) { write(channelId, text); }
    void setChannelAccessId(std::string_view text) { write(channelAccessId, text); }
    void setChannelUsername(std::string_view text) { write(channelUsername, text); }
    void setChannelToken(std::string_view text) { write(channelToken, text); }

    bool isRegistered() const { return registered; }
    void setRegistered(bool isSo) { registered = isSo; }

    // Forgets the account, and that it was registered.
    void clearChannelInfo();

    // Asks the analytics kit for the installation's channel id ("TD_PF_16_..."), and takes its number.
    std::string getChannelIDStr();

    // The number of the store that the game was installed from; 0 when unknown.
    int getTDChannelIdNumber();

    // The number of the store that the player logged in through, else that of the installation.
    int getChannelIdNumber();

    bool IsGuest();
    bool IsTencent();
    bool IsSnowFish();

    // Fills in what the publisher's SDK is told about the player.
    void GetRoleParams(RoleParams* role) const;

private:
    RegisterUser();

    std::string read(const std::string& field) const;
    void write(std::string& field, std::string_view text);

    mutable std::mutex mutex;
    std::string channelId;
    std::string channelAccessId;
    std::string channelUsername;
    std::string channelToken;
    std::atomic<bool> registered = false;
    std::atomic<int> tdChannelNumber = 0;
};
