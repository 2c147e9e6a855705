#pragma once

#include <string>

namespace korvan {

// Makes this player the device's, and starts a session under their id. Every road by which somebody comes to a device
// ends here. Nothing of whoever played before is left to them, on the disk or in memory; only the account by which the
// publisher's login knows the device stays.
void adoptPlayer(const std::string& id);

}
