#pragma once

#include <string>

// Messages that the phone shows at a set time, whether or not the game is running then.
class LocalNotification {
public:
    // Replaces a waiting notification of the same id.
    static void show(const std::string& text, int delaySeconds, int id);
    static void cancel(int id);
};
