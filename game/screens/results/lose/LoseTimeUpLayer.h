#pragma once

#include "game/screens/results/LoseDialogLayer.h"

namespace korvan {

// The same after the quest's time has run out. Instead of a defeat, the picture goes off like a television's.
class LoseTimeUpLayer : public LoseDialogLayer {
private:
    void begin() override;
    void showLoseAnimation();
};

}
