#pragma once

#include <string>

namespace korvan {

// The system's clipboard, reached through the host activity.
class Clipboard {
public:
    static void copy(const std::string& text);
};

}
