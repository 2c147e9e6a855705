#pragma once

#include <functional>
#include <optional>

namespace korvan {

class FastScrollView;

// Keeps a list where the player has left it. Its distance from the top outlives other heights of list and window.
// A new list begins where the last one of its kind was left; `ofKind` is what those share.
class ScrollMemory {
public:
    explicit ScrollMemory(float& ofKind)
        : ofKind(ofKind)
    {
    }

    void keep(const FastScrollView& view);
    void restore(FastScrollView& view) const;

private:
    float& ofKind;
    std::optional<float> own;
};

// Changes the list in a view, which stays where the player has scrolled to.
void keepPlace(FastScrollView& view, const std::function<void()>& change);

}
