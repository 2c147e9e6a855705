#include "game/net/findAnswerTime.h"

#include "game/base/StringUtil.h"

#include <curl/curl.h>

#include <strings.h>

namespace korvan {

namespace {

// Null for another header.
const char* findValue(const std::string& line, std::string_view name)
{
    return strncasecmp(line.c_str(), name.data(), name.size()) == 0 ? line.c_str() + name.size() : nullptr;
}

}

long findAnswerTime(const std::string& headers)
{
    long date = 0;
    long age = 0; // a cache passes on the date of the copy that it has kept
    for (const std::string& line : StringUtil::split(headers, '\n')) {
        if (line.starts_with("HTTP/"))
            date = age = 0; // the answer before was a redirect
        else if (const char* value = findValue(line, "Date:"))
            date = std::max(curl_getdate(value, nullptr), 0L);
        else if (const char* value = findValue(line, "Age:"))
            age = std::max(std::atol(value), 0L);
    }
    return date == 0 ? 0 : date + age;
}

}
