#pragma once

#include <string>

namespace server {

bool isPublicKey(const std::string& pem);

// Whether `signature` (base64) was made over the SHA-256 digest of `text` with the key that `publicKeyPem` belongs to.
bool isSignedBy(const std::string& publicKeyPem, const std::string& text, const std::string& signature);

// What the client expects beside an answer's body.
std::string responseSignature(const std::string& body, const std::string& salt);

}
