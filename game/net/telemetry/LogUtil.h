#pragma once

#include <string>

namespace korvan {

class LogUtil {
public:
    // Formats like printf. A text of 100 KiB or more is cut off there.
    [[gnu::format(printf, 1, 2)]] static std::string createString(const char* format, ...);
};

}
