#pragma once

#include <string_view>

namespace korvan {

class WebViewLayer;

// Does what a page asks of the game, by a link to korvan-native://command?key=value. A command or an id that is unknown
// or out of season leaves the page as it is.
void runPageCommand(WebViewLayer& page, std::string_view address);

}
