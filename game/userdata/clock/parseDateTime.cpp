/*
 * Splits the text with strptime and lets mktime turn the parts into epoch seconds.
 */
#include "game/userdata/clock/parseDateTime.h"

#include <ctime>

namespace korvan {

long parseDateTime(const std::string& text)
{
    std::tm date{};
    if (!strptime(text.c_str(), "%Y-%m-%d %H:%M:%S", &date))
        return 0;

    tzset(); // the player may have travelled
    // With -1, mktime itself finds out whether daylight saving time applies on that date.
    date.tm_isdst = -1;
    return std::mktime(&date);
}

}
