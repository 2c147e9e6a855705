#pragma once

#include <functional>
#include <string>

namespace korvan {

// Gives a device that has no player the identity that the payment service knows it by.
class StateRegisterUser {
public:
    // Any other code is the service's own.
    enum Code { SUCCESS = 0, NOT_AUTHORIZED = 2001, EMPTY_USER_ID = 4001 };

    // `onDone` runs once, later, on the engine thread.
    static void update(std::function<void(bool succeeded, int code)> onDone);
};

}
