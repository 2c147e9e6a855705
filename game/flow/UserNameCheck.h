#pragma once

#include <functional>

namespace korvan {

// A player's name with a line break in it has to be replaced before the game goes on. It lives as long as the process.
class UserNameCheck {
public:
    using Callback = std::function<void()>;

    // Asks for another name until there is a sound one, and then calls back, once.
    void checkUserName(Callback onSound);
    void showUserNameDialog(const Callback& onRenamed);

    const Callback& getUserNameCheckCallback() const { return userNameCheckCallback; }
    void setUserNameCheckCallback(Callback callback) { userNameCheckCallback = std::move(callback); }

private:
    Callback userNameCheckCallback;
};

}
