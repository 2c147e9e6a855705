// The pieces that draw nothing, but set the pace of those after them.
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"

namespace korvan {

namespace {

// Phases of some hundred frames, in which the speed heads up and down by turns.
class SwingPiece : public SceneryPiece {
public:
    void slide(Frame& frame) override
    {
        if (++frameCounter > phaseFrames)
            beginPhase();
        speed = std::clamp(speed + speedStep, SLOWEST, FASTEST);
        frame.dx *= speed;
    }

private:
    static constexpr float SLOWEST = 0.3f;
    static constexpr float FASTEST = 3;
    static constexpr float CALM_PHASE_FRAMES = 900;
    static constexpr float WILD_PHASE_FRAMES = 300;

    // A beaten enemy counts as unhurt.
    static float getLostHealth()
    {
        const auto enemy = BikeState::getInstance()->getCurrentEnemy();
        if (!enemy || enemy->getHp() <= 0 || enemy->getMaxHp() <= 0)
            return 0;
        return 1 - static_cast<float>(enemy->getHp()) / static_cast<float>(enemy->getMaxHp());
    }

    static float roughly(float value)
    {
        return value * static_cast<float>(Random::getInstance()->getRandomInt(90, 110)) / 100;
    }

    void beginPhase()
    {
        const float lost = getLostHealth();
        phaseFrames = static_cast<int>(roughly(std::lerp(CALM_PHASE_FRAMES, WILD_PHASE_FRAMES, lost)));
        const float targetSpeed = roughly(std::lerp(1.f, accelerating ? FASTEST : SLOWEST, lost));
        speedStep = (targetSpeed - speed) / static_cast<float>(phaseFrames);
        accelerating = !accelerating;
        frameCounter = 0;
    }

    int frameCounter = 0;
    int phaseFrames = 0;
    float speed = 1;
    float speedStep = 0;
    bool accelerating = true;
};

// At most one tick a frame; the rest of a long frame waits.
class TicksPiece : public SceneryPiece {
public:
    void slide(Frame& frame) override
    {
        tickTimer += frame.dt;
        const bool isTick = tickTimer >= TICK_SECONDS;
        tickTimer -= isTick ? TICK_SECONDS : 0;
        frame.dx = isTick ? TICK_POINTS : 0;
    }

private:
    static constexpr float TICK_SECONDS = 1.f / 16;
    static constexpr float TICK_POINTS = 4;

    float tickTimer = 0;
};

}

SceneryPiecePtr makePiece(const scenery::Swing&, const SceneryPiece::Site&)
{
    return std::make_unique<SwingPiece>();
}

SceneryPiecePtr makePiece(const scenery::Ticks&, const SceneryPiece::Site&)
{
    return std::make_unique<TicksPiece>();
}

}
