#pragma once

#include "game/ui/animation/ParticleBatch.h"

namespace korvan {

// The specks of light, snow or ice of a place. One appears at every interval, spins, and crosses the screen upwards or
// downwards: the later its frame is listed, the faster. In the lightweight mode there are none.
class LimeParticleLayer : public ParticleBatch {
public:
    // The screen is filled from the start, as if `warmUp` times the slowest one's crossing had passed.
    bool init(const AssetToken& token, const std::string& sheet, const std::string& texture,
        const std::vector<std::string>& frameNames, float warmUp, float interval, bool falls);

    // Lets `seconds` pass. For new particles, only `density` times as much does.
    void execute(float seconds, float density);
    void horizontalSlide(float distance);

private:
    void verticalSlide(float seconds);

    float interval = 0;
    float elapsed = 0; // towards the next particle
    bool fallEnabled = false;
    bool isLightweight = false;
};

}
