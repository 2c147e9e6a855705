#pragma once

#include <string>

// What shared code asks of the other mobile platform. On this one nothing is logged and the answers are no.
class iOSCppUtil {
public:
    static void OC_Log(const char*, ...) {}
    static void long_log(const std::string&) {}
    static bool IsFileExisted(const std::string&) { return false; }
    static bool IsOtherAudioPlaying() { return false; }
};
