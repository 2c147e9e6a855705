#pragma once

#include <memory>
#include <mutex>
#include <string>

struct evp_pkey_st;

namespace desktop {

// What a phone's key store keeps: the device's id and its P-256 key pair, made at first use and then read from a
// folder that only its owner can enter. Safe on any thread.
class DeviceKey {
public:
    explicit DeviceKey(std::string folder);

    // 32 hexadecimal digits. It outlasts a new key pair.
    std::string getDeviceId();

    // Base64 of the DER forms.
    std::string getPublicKey();
    std::string getPrivateKey();

    // Base64 of the DER form of an ECDSA signature over the text's SHA-256.
    std::string sign(const std::string& text);

    void reset();

private:
    using KeyPair = std::shared_ptr<evp_pkey_st>;

    KeyPair getKeyPair();
    void generate();

    std::string idPath;
    std::string keyPath;
    std::mutex mutex;
    KeyPair keyPair;
};

}
