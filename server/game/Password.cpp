/*
 * Turns a password into a salt and a PBKDF2 digest, both kept as base64 text. To check a password,
 * the digest is derived again with the kept salt and the two texts are compared.
 */
#include "server/game/Password.h"

#include "game/base/Base64.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>

namespace server {

namespace {

// This number isn't stored with a hash, so changing it makes every digest kept so far stop
// matching.
constexpr int ROUNDS = 100'000;
using Bytes = std::array<unsigned char, 32>;

std::string toText(const Bytes& bytes)
{
    return korvan::base64::encode({ reinterpret_cast<const char*>(bytes.data()), bytes.size() });
}

std::string digest(const std::string& salt, const std::string& password)
{
    Bytes result;
    const auto* saltBytes = reinterpret_cast<const unsigned char*>(salt.data());
    const bool succeeded = PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), saltBytes, int(salt.size()), ROUNDS,
                               EVP_sha256(), int(result.size()), result.data())
        == 1;
    if (!succeeded)
        throw std::runtime_error("a password can't be hashed");
    return toText(result);
}

}

Row hashPassword(const std::string& password)
{
    Bytes random;
    if (RAND_bytes(random.data(), int(random.size())) != 1)
        throw std::runtime_error("no random bytes for a salt");
    const std::string salt = toText(random);
    // The salt goes into the digest as base64 text, not as raw bytes, so isPasswordOf() can pass
    // on the kept text unchanged.
    return json::object({ { "salt", salt }, { "digest", digest(salt, password) } });
}

bool isPasswordOf(const Row& hash, const std::string& password)
{
    const std::string kept = hash.text("digest");
    const std::string given = digest(hash.text("salt"), password);
    // The sizes come first because CRYPTO_memcmp reads the same length from both. Its running time
    // doesn't depend on where they differ.
    return kept.size() == given.size() && CRYPTO_memcmp(kept.data(), given.data(), kept.size()) == 0;
}

}
