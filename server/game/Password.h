#pragma once

#include "server/game/Row.h"

namespace server {

// A password as the server keeps it: nothing that it could be read back from. The hash is slow on purpose, and a salt
// of its own makes equal passwords look different.
Row hashPassword(const std::string& password);

// False for no hash at all.
bool isPasswordOf(const Row& hash, const std::string& password);

}
