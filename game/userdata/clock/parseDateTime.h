#pragma once

#include <string>

namespace korvan {

// The epoch seconds of a text like "2026-06-10 12:00:00" in the device's time zone; 0 for a text that is no time.
long parseDateTime(const std::string& text);

}
