#pragma once

namespace engine {

// Marks a node whose subtree shows only inside its content box, as a list does in a scroll view. What lies below it
// hears no touch outside that box.
class Window {
protected:
    Window() = default;
    ~Window() = default;
};

}
