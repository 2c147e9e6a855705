#pragma once

#include <string>

namespace korvan {

// When an answer was sent, in epoch seconds by the host's clock, for any host that says so in its headers; 0 for
// others.
long findAnswerTime(const std::string& headers);

}
