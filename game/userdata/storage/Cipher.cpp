/*
 * Encrypts and decrypts whole blocks through OpenSSL. encrypt() puts the padding on itself and
 * decrypt() leaves it for the caller to take off; both hand a copy of the text to a Direction,
 * which transforms it in place. Each thread has its own Direction for either way, so no context is
 * shared between threads.
 */
#include "game/userdata/storage/Cipher.h"

#include "game/base/Deployment.h"

#include <climits>
#include <memory>
#include <openssl/evp.h>

namespace korvan::cipher {

namespace {
const unsigned char* bytesOf(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

// One direction of the cipher on one thread. Setting a key up costs more than a row does, so it is kept.
class Direction {
public:
    explicit Direction(bool encrypts)
        : encrypts(encrypts)
    {
    }

    bool transformInPlace(std::string& blocks)
    {
        // OpenSSL takes the length as an int, hence the upper bound.
        if (blocks.size() % BLOCK_BYTES != 0 || blocks.size() > INT_MAX || !restart())
            return false;

        auto* bytes = reinterpret_cast<unsigned char*>(blocks.data());
        int written = 0;
        return EVP_CipherUpdate(context.get(), bytes, &written, bytes, static_cast<int>(blocks.size())) == 1;
    }

private:
    bool restart()
    {
        const Deployment& deployment = Deployment::current();
        if (deployment.aesKey.size() != BLOCK_BYTES || deployment.aesIv.size() != BLOCK_BYTES)
            return false;
        // With the same key only the vector is set again. Without that, a text would be chained to
        // the last block of the one before it.
        if (key == deployment.aesKey)
            return EVP_CipherInit_ex(context.get(), nullptr, nullptr, nullptr, bytesOf(deployment.aesIv), encrypts)
                == 1;

        bool isSetUp = EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytesOf(deployment.aesKey),
                           bytesOf(deployment.aesIv), encrypts)
            == 1;
        // The key is remembered only after a successful set-up, so a failed one is tried in full
        // the next time.
        key = isSetUp ? deployment.aesKey : "";
        // With OpenSSL's padding on, decrypting would hold back the last block until a final call,
        // which isn't made here.
        return isSetUp && EVP_CIPHER_CTX_set_padding(context.get(), 0) == 1;
    }

    const bool encrypts;
    std::string key;
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context{ EVP_CIPHER_CTX_new(),
        EVP_CIPHER_CTX_free };
};
}

std::string encrypt(std::string_view plain)
{
    thread_local Direction encryption(true);
    // 5 bytes get 11 pad bytes of value 11; 16 bytes get a whole block of 16s.
    size_t padding = BLOCK_BYTES - plain.size() % BLOCK_BYTES;
    std::string blocks(plain.size() + padding, static_cast<char>(padding));
    plain.copy(blocks.data(), plain.size());
    if (!encryption.transformInPlace(blocks))
        blocks.clear();
    return blocks;
}

std::string decrypt(std::string_view encrypted)
{
    thread_local Direction decryption(false);
    std::string blocks(encrypted);
    if (!decryption.transformInPlace(blocks))
        blocks.clear();
    return blocks;
}

}
