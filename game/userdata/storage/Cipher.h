#pragma once

#include <string>
#include <string_view>

// AES-128-CBC under the deployment's key and vector. Every call starts from that vector, so equal texts give equal
// bytes: the content host packs its files the same way. Any thread may call it.
namespace korvan::cipher {

// Adds 1 to 16 pad bytes, each holding their number, and encrypts. "" when no deployment is installed.
std::string encrypt(std::string_view plain);

// The decrypted bytes with the padding still on; "" when they are no whole number of blocks.
std::string decrypt(std::string_view encrypted);

constexpr size_t BLOCK_BYTES = 16;

}
