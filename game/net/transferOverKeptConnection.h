#pragma once

#include <curl/curl.h>

#include <string>

namespace korvan {

// Carries out a libcurl handle's transfer to `url`, over the connection that an earlier one has left open to the same
// server if it is still good, and leaves it open for the next: shaking hands anew takes two or three round trips.
// Returns libcurl's result. A request never leaves twice by itself.
CURLcode transferOverKeptConnection(CURL* curl, const std::string& url);

}
