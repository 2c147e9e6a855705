#pragma once

namespace korvan {

class LayoutLoaderNode;

// The player's stamina as the refill's dialogs work with it.
struct StaminaLevel {
    static StaminaLevel ofPlayer();

    bool isFull() const { return current >= maximum; }

    long current = 0;
    long maximum = 0;
};

// Keeps the bar and the label that both dialogs have at it.
void showStamina(LayoutLoaderNode& layout);

}
