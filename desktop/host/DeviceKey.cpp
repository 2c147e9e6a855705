/*
 * Keeps a device id and an elliptic curve key pair in two files of one folder, and signs with the
 * key. Both are made when they are asked for and the file is missing or unusable. The id is read
 * from its file at each call, while the key is loaded once and then shared from memory. One mutex
 * guards the files and the cached pointer; encoding and signing work outside it, on their own
 * reference to the key.
 */
#include "desktop/host/DeviceKey.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "game/base/Base64.h"

#include <fmt/format.h>
#include <openssl/rand.h>
#include <openssl/x509.h>

#include <algorithm>
#include <cctype>
#include <filesystem>

namespace desktop {

namespace {

namespace files = engine::files;

constexpr int DEVICE_ID_BYTES = 16;

unsigned char* bytesOf(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

bool isDeviceId(const std::string& text)
{
    // Two digits stand for a byte, so 16 bytes make 32. The unsigned parameter matters, because
    // isxdigit is undefined for negative values.
    return text.size() == 2 * DEVICE_ID_BYTES
        && std::ranges::all_of(text, [](unsigned char c) { return std::isxdigit(c); });
}

std::string toDer(int (*encode)(const EVP_PKEY*, unsigned char**), const EVP_PKEY* key)
{
    // The first call, without a buffer, just tells the length. The second writes and moves its
    // pointer past the end, which is why it gets a separate one.
    std::string der(encode(key, nullptr), '\0');
    unsigned char* next = bytesOf(der);
    encode(key, &next);
    return der;
}

void keep(const std::string& path, std::string_view secret)
{
    if (!files::write(path, secret))
        engine::logError("{} can't be written, so the next start will be a new player's", path);
}

}

// Absolute paths keep the files in place even if the working directory changes later.
DeviceKey::DeviceKey(std::string folder)
    : idPath(std::filesystem::absolute(folder) / "device_id")
    , keyPath(std::filesystem::absolute(folder) / "device_key")
{
    files::createDirectories(folder);
}

std::string DeviceKey::getDeviceId()
{
    std::lock_guard lock(mutex);
    const std::string stored = files::read(idPath).value_or("");
    if (isDeviceId(stored))
        return stored;
    if (!stored.empty())
        engine::logWarning("The device's id is damaged, so it gets a new one. The key still proves who the player is");

    unsigned char random[DEVICE_ID_BYTES];
    RAND_bytes(random, sizeof random);
    // Two digits a byte with a leading zero, so that 10 becomes "0a" and the text has the length
    // that isDeviceId() demands.
    const std::string id = fmt::format("{:02x}", fmt::join(random, ""));
    keep(idPath, id);
    return id;
}

std::string DeviceKey::getPublicKey()
{
    return korvan::base64::encode(toDer(i2d_PUBKEY, getKeyPair().get()));
}

std::string DeviceKey::getPrivateKey()
{
    return korvan::base64::encode(toDer(i2d_PrivateKey, getKeyPair().get()));
}

std::string DeviceKey::sign(const std::string& text)
{
    // This reference keeps the key alive until the signature is done, even if another thread calls
    // reset() meanwhile.
    const KeyPair pair = getKeyPair();
    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> signer(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The size is an upper limit, as a DER signature varies in length. EVP_DigestSign puts the
    // real length into `length`, and the rest is cut off. A failure gives an empty text.
    std::string signature(EVP_PKEY_get_size(pair.get()), '\0');
    size_t length = signature.size();

    const auto* message = reinterpret_cast<const unsigned char*>(text.data());
    const bool isSigned = EVP_DigestSignInit(signer.get(), nullptr, EVP_sha256(), nullptr, pair.get()) == 1
        && EVP_DigestSign(signer.get(), bytesOf(signature), &length, message, text.size()) == 1;
    return isSigned ? korvan::base64::encode(signature.substr(0, length)) : "";
}

void DeviceKey::reset()
{
    std::lock_guard lock(mutex);
    generate();
}

DeviceKey::KeyPair DeviceKey::getKeyPair()
{
    std::lock_guard lock(mutex);
    if (keyPair)
        return keyPair;

    std::string der = files::read(keyPath).value_or("");
    const unsigned char* next = bytesOf(der);
    // A missing file leads to empty input and so to a null key. EVP_PKEY_free accepts null, so the
    // deleter does no harm then.
    keyPair.reset(d2i_PrivateKey(EVP_PKEY_EC, nullptr, &next, std::ssize(der)), EVP_PKEY_free);
    // A file that exists but doesn't parse is copied before generate() overwrites it. Without a
    // file it is simply the first start.
    if (!keyPair && files::exists(keyPath)) {
        const std::string kept = keyPath + ".damaged";
        engine::logError("The device key is damaged, so a new player begins. The old key is kept as {}", kept);
        files::copy(keyPath, kept);
    }
    if (!keyPair)
        generate();
    return keyPair;
}

// The caller holds the mutex. Locking it here as well would block, since a std::mutex can't be
// taken twice by one thread.
void DeviceKey::generate()
{
    keyPair.reset(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"), EVP_PKEY_free);
    keep(keyPath, toDer(i2d_PrivateKey, keyPair.get()));
}

}
