/*
 * Puts a signed-in player, a clock and silent sound on top of the bare stage, and checks at the
 * end that the log stayed quiet. The clock and the sound are hooked to the stage's frames before
 * the tables are loaded and the first scene opens. The leak check compares counts taken after one
 * round with those after the last.
 */
#include "tests/support/Screen.h"

#include "engine/audio/AudioEngine.h"
#include "engine/frame/Scheduler.h"
#include "engine/graphics/TextureCache.h"
#include "engine/input/fingers.h"
#include "game/app/SceneBase.h"
#include "game/ui/shaders/Shaders.h"
#include "tests/support/Masters.h"

namespace support {

using namespace engine;

namespace {

struct Census {
    int nodes = Node::getLiveCount();
    int tasks = Scheduler::getInstance().getTaskCount();
    size_t listeners = runningScene()->getListeners().size();
    // Unused textures are dropped first, so the count holds only those still in use.
    size_t texturesInUse = (TextureCache::getInstance().removeUnused(), TextureCache::getInstance().getCount());
};

}

Screen::Screen(Size display)
    : Stage(display)
{
    AudioEngine::start(AudioEngine::Output::SILENT);
    // Both closures own the clock, since the device is destroyed before the base class's
    // followers.
    auto clock = std::make_shared<std::atomic<double>>();
    device.host.setClock([clock] { return clock->load(); });
    follow([clock](float seconds) {
        *clock += seconds;
        AudioEngine::update(seconds);
    });

    Masters::loadSample();
    device.signIn();
    korvan::registerShaders();
    open(korvan::SceneBase::create());
}

Screen::~Screen()
{
    // The scenes go before the log is read, so lines they write while closing count too.
    close();
    for (const std::string& line : log.linesWithout(allowed))
        ADD_FAILURE() << "The log says: " << line;
}

void Screen::expectNothingLeftBehind(int rounds, const std::function<void()>& openAndClose)
{
    // The first round starts what is meant to stay. Each count waits until the scene takes touches again.
    openAndClose();
    wait(engine::DOUBLE_TAP_SECONDS);
    Census before;
    for (int round = 1; round < rounds; ++round)
        openAndClose();
    wait(engine::DOUBLE_TAP_SECONDS);
    Census after;
    EXPECT_EQ(after.nodes, before.nodes);
    EXPECT_LE(after.tasks, before.tasks);
    EXPECT_EQ(after.listeners, before.listeners);
    EXPECT_LE(after.texturesInUse, before.texturesInUse);
}

}
