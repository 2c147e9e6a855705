#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The last ten seconds of a time limit: a large clock, a ringing in the ears in place of the music, and a screen that
// turns white. When the run is lost it goes black, like a monitor that is switched off.
class CountDown {
public:
    CountDown(const AssetToken& token, engine::Node& layer);

    void playCountDown();
    void updateCountDown(float seconds);
    void playTurnOffMonitorEffect();
    void blackOut();

private:
    enum class Ringing { NOT_YET, SOFT, LOUD, DEAFENING };

    void updateRinging(float remainingSeconds);
    void showDigits();

    AssetToken token;
    engine::Node& layer;
    engine::Node* tint;
    engine::Ref<engine::QAVNode> clock; // may be missing
    std::array<engine::QAV::Movie*, 6> digits{};
    float tintOpacity = 0;
    Ringing ringing = Ringing::NOT_YET;
    bool hasStarted = false;
    bool areDigitsFrozen = false;
};

}
