#pragma once

#include <string>

namespace korvan {

// Tells the battle's log which state a shared result has left, and which it has entered.
void logResultStep(const std::string& from, const std::string& to);

}
