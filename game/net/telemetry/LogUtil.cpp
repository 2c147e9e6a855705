/*
 * Formats into a temporary buffer of 102400 bytes, closing zero included.
 */
#include "game/net/telemetry/LogUtil.h"

#include <cstdarg>
#include <cstdio>
#include <vector>

namespace korvan {

namespace {
constexpr size_t BUFFER_BYTES = 100 << 10;
}

std::string LogUtil::createString(const char* format, ...)
{
    std::vector<char> buffer(BUFFER_BYTES);
    va_list arguments;
    va_start(arguments, format);
    const int length = std::vsnprintf(buffer.data(), buffer.size(), format, arguments);
    va_end(arguments);
    // Only a formatting error gives a negative length; a text that was cut off is still returned.
    return length < 0 ? "" : buffer.data();
}

}
