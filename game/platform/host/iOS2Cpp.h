#pragma once

#include <string>

// What the other mobile platform's host asks of the game; some of it is used here too.
class iOS2Cpp {
public:
    static std::string str2Base64String(const std::string& text);

    // What follows the sixth "/", or the whole address when it has fewer.
    static std::string getShortAssetsUrl(const std::string& url);

    // The server's time in the device's time zone: "2026-12-24 18:30:00".
    static std::string getCurrentTime();
};
