#pragma once

#include "game/platform/storvex/ProductList.h"

#include <optional>

struct json_t;

namespace korvan {

// The game server's list of what gems cost. Nothing when the answer isn't one.
std::optional<storvex::ProductList> readProductList(const json_t* answer);

}
