#pragma once

#include <string>

namespace korvan {

class BikeQuest;

// Its place and its name, on one line.
std::string describeQuest(const BikeQuest& quest);

}
