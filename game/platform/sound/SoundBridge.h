#pragma once

namespace korvan {

class SoundBridge {
public:
    // Whether another app is playing music, which ours would then leave alone. This platform doesn't tell.
    static bool isOtherAudioPlaying() { return false; }
};

}
