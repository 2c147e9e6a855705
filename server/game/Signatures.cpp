/*
 * Checks RSA or other public-key signatures through OpenSSL and makes the SHA-1 text that
 * accompanies an answer. Keys come as PEM text and are parsed anew for each check.
 */
#include "server/game/Signatures.h"

#include "game/base/Base64.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/sha.h>

#include <memory>

namespace server {

namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

const unsigned char* bytesOf(const std::string& text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

Key readKey(const std::string& pem)
{
    std::unique_ptr<BIO, decltype(&BIO_free)> input(BIO_new_mem_buf(pem.data(), int(pem.size())), BIO_free);
    // Text that isn't a public key gives a null Key, which isPublicKey() and isSignedBy() both
    // test for.
    return Key(PEM_read_bio_PUBKEY(input.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
}

}

bool isPublicKey(const std::string& pem)
{
    return readKey(pem) != nullptr;
}

bool isSignedBy(const std::string& publicKeyPem, const std::string& text, const std::string& signature)
{
    Key key = readKey(publicKeyPem);
    std::string bytes = korvan::base64::decode(signature);
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The key and the decoded bytes are tested before OpenSSL gets them. Its calls can also return
    // negative numbers for errors, so only exactly 1 counts as success.
    return key && !bytes.empty() && EVP_DigestVerifyInit(check.get(), nullptr, EVP_sha256(), nullptr, key.get()) == 1
        && EVP_DigestVerify(check.get(), bytesOf(bytes), bytes.size(), bytesOf(text), text.size()) == 1;
}

std::string responseSignature(const std::string& body, const std::string& salt)
{
    std::string salted = body + salt;
    unsigned char digest[SHA_DIGEST_LENGTH];
    SHA1(bytesOf(salted), salted.size(), digest);
    // Two digits for each byte, so that 10 becomes "0a" and the 20 bytes always make 40
    // characters.
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

}
