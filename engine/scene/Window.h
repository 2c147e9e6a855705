#pragma once

namespace engine {

// Marks a node whose subtree shows only inside its content box, as a list does in a scroll view. What lies below it
// hears no touch outside that box, and none while it rushes past: such a touch means to stop it.
class Window {
public:
    virtual bool isRushing() const { return false; }

protected:
    Window() = default;
    ~Window() = default;
};

}
