#pragma once

#include <string>

namespace korvan {

// The time left of an offer in its largest unit, and never less than a minute.
std::string describeTimeLeft(long seconds);

}
