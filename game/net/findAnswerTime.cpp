#include "game/net/findAnswerTime.h"

#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/net/isSameHeader.h"

#include <curl/curl.h>

#include <algorithm>

namespace korvan {

long findAnswerTime(const std::string& headers)
{
    long date = 0;
    long age = 0; // a cache passes on the date of the copy that it has kept
    for (const std::string& line : StringUtil::split(headers, '\n')) {
        const size_t colon = line.find(':');
        const std::string name = line.substr(0, colon);
        if (line.starts_with("HTTP/"))
            date = age = 0; // the answer before was a redirect
        else if (isSameHeader(name, "Date"))
            date = std::max(curl_getdate(&line[colon + 1], nullptr), 0L);
        else if (isSameHeader(name, "Age"))
            age = std::max(leadingNumber<long>(&line[colon + 1]), 0L);
    }
    return date == 0 ? 0 : date + age;
}

}
