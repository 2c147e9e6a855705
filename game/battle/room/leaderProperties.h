#pragma once

#include "engine/relay/Hashtable.h"

#include <memory>

namespace korvan {

class Unit2;

// The properties by which a room shows its host's leader: those of the current deck's.
relay::Hashtable describeLeader();

// Null when the tables don't know the unit.
std::shared_ptr<Unit2> readLeader(const relay::Hashtable& roomProperties);

}
