/*
 * Wraps OpenSSL's block coders, which know only filled text and report the fill as bytes, so
 * `decode` adds the fill before and cuts the surplus after.
 */
#include "game/base/Base64.h"

#include <openssl/evp.h>

namespace korvan::base64 {

namespace {

using Coder = int (*)(unsigned char* to, const unsigned char* from, int length);

std::string convert(Coder coder, std::string_view from)
{
    // Encoding 10 bytes gives 16 characters and a NUL, just the 17 reserved; decoding needs less.
    std::string to(from.size() / 3 * 4 + 5, '\0');
    const int length = coder(reinterpret_cast<unsigned char*>(to.data()),
        reinterpret_cast<const unsigned char*>(from.data()), static_cast<int>(from.size()));
    to.resize(length < 0 ? 0 : length);
    return to;
}

}

std::string encode(std::string_view bytes)
{
    return convert(EVP_EncodeBlock, bytes);
}

std::string decode(std::string_view text)
{
    std::string filled(text.substr(0, text.find_last_not_of('=') + 1));
    // Counted without the fill: "TWE=" has 3 characters, so 2 of the 3 decoded bytes are kept.
    const size_t byteCount = filled.size() * 3 / 4;
    filled.resize((filled.size() + 3) / 4 * 4, '=');
    return convert(EVP_DecodeBlock, filled).substr(0, byteCount);
}

}
