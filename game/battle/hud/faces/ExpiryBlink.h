#pragma once

namespace korvan {

// The warning that something is running out: a slow blink in its last ten seconds, a quick one in its last five.
class ExpiryBlink {
public:
    // The share of its opacity, from 0 to 1, that the thing has now.
    float step(float remainingSeconds, float seconds);

    void reset() { *this = {}; }

private:
    float fadeSeconds = 0; // 0 while it doesn't blink
    float time = 0;
};

}
