#pragma once

#include <string>

namespace korvan {

// A loading text that is followed by no dot, then one, two and three, and round again.
class LoadingDots {
public:
    explicit LoadingDots(float secondsPerDot)
        : secondsPerDot(secondsPerDot)
    {
    }

    // Starts again at no dot.
    void setMessage(const std::string& text)
    {
        message = text;
        dots = 0;
        elapsed = 0;
    }

    // Whether the next dot is due.
    bool step(float seconds) { return (elapsed += seconds) >= secondsPerDot; }

    void nextDot()
    {
        dots = (dots + 1) % (MOST_DOTS + 1);
        elapsed = 0;
    }

    const std::string& getMessage() const { return message; }
    std::string getText() const { return message + std::string(dots, '.'); }

private:
    static constexpr size_t MOST_DOTS = 3;

    float secondsPerDot;
    std::string message;
    size_t dots = 0;
    float elapsed = 0;
};

}
