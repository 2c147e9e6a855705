#pragma once

#include "game/base/Json.h"

#include <ctime>

namespace server {

// The JSON of a file in server/data, with "$user_id" and "$now" filled in wherever they stand in a string.
korvan::JsonPtr fillTemplate(std::string text, const std::string& userId, std::time_t now);

}
