/*
 * Hashes bytes with OpenSSL and writes the digest as hexadecimal text; the two public functions
 * differ only in the algorithm they hand to the shared helper.
 */
#include "game/net/Digest.h"

#include <fmt/format.h>
#include <openssl/evp.h>

namespace korvan {

namespace {

std::string hexDigest(const EVP_MD* kind, std::string_view bytes)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr);
    // Two digits per byte keep the leading zero, so 10 becomes "0a" and SHA-1's 20 bytes give 40
    // characters.
    return fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}

}

std::string sha1Hex(std::string_view bytes)
{
    return hexDigest(EVP_sha1(), bytes);
}

std::string sha512Hex(std::string_view bytes)
{
    return hexDigest(EVP_sha512(), bytes);
}

}
