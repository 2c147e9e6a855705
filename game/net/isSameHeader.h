#pragma once

#include <string>

#include <strings.h>

namespace korvan {

// HTTP tells the names of headers apart without regard to case, and load balancers pass them on in small letters.
inline bool isSameHeader(const std::string& one, const std::string& other)
{
    return strcasecmp(one.c_str(), other.c_str()) == 0;
}

}
