/*
 * Drives the sound system for 240 frames with music, an engine sound and a steady supply of
 * effects, and holds the median frame to 0.1 ms.
 */
#include "bench/Comparison.h"
#include "engine/audio/AudioEngine.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "tests/support/Device.h"
#include "tests/support/SampleAssets.h"
#include "tests/support/Stage.h"

using namespace korvan;
using engine::AudioEngine;

// In real time, with the audio thread at work on a device that nobody hears. The time is that of the whole frame of an
// otherwise empty scene, with the calls that keep twenty effects going.
MEASUREMENT(soundOfABusyFrame)
{
    constexpr int FRAMES = 240;
    constexpr size_t SOUNDS = 22;
    constexpr float FRAME = engine::Director::FRAME_SECONDS;

    // OpenAL Soft reads this when it starts up, so it must be set before the engine starts. The
    // null driver mixes without a sound card.
    setenv("ALSOFT_DRIVERS", "null", 1);
    AudioEngine::start(AudioEngine::Output::SPEAKERS);
    support::Device device;
    support::SampleAssets assets;
    support::Stage stage;
    const AssetToken token = assets.token();
    const auto bike = stage.add(BikeSoundController::create(token));
    BgmEngine::getInstance()->play(resolveSound(token, Resources::getPath(Resources::Music::Stage15)));
    bike->startEngineSound();
    bike->setTargetEngineSpeed(2);

    const auto& playing = SoundVolumeManager::getInstance()->getSounds();
    std::vector<double> times;
    for (int frame = 0; frame < FRAMES; ++frame) {
        times.push_back(bench::timeOf([&] {
            // A shot every fourth frame, 60 in all.
            if (frame % 4 == 0)
                SoundCore::getInstance()->playEffect(
                    resolveSound(token, Resources::getPath(Resources::Sound::AttFire)));
            // Tops the sounds up to 22. With 18 playing, count runs from 18 to 21 and four effects
            // start. The remainder keeps the effect's number below LEVEL_UP.
            for (size_t count = playing.size(); count < SOUNDS; ++count)
                MenuSound::play(MenuSound::BankEffect(count % MenuSound::LEVEL_UP));
            AudioEngine::update(FRAME);
            stage.runFrame(FRAME);
        }));
        // Sleeps outside the timed part, which gives the audio thread real time to play between
        // frames.
        std::this_thread::sleep_for(std::chrono::duration<float>(FRAME));
    }
    std::ranges::sort(times);
    // With 240 sorted times, index 120 is the upper of the two middle ones. A few slow frames
    // don't move it.
    bench::limit("A frame with 20 effects, music and an engine (median)", times[FRAMES / 2], 0.0001);
}
