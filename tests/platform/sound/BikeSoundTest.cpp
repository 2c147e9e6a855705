/*
 * Plays the sounds of the ride on a stage and judges them in two ways: by the name, speed and
 * pitch of what is playing, and by recording the mixed output and measuring its pitch, length,
 * smoothness and peak. Checks on a single sound need the one before to have ended, so the tests
 * wait between effects.
 */
#include "engine/audio/AudioEngine.h"
#include "game/Openers.h"
#include "game/base/Resources.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "tests/platform/sound/SoundTest.h"

namespace {

using namespace korvan;
using namespace support::recording;
using engine::AudioEngine;
using Bike = BikeSoundController;

struct BikeSound : SoundTest {
    static const engine::AudioSound& theOnlySound()
    {
        // Throws when there is not exactly one sound, since a reference has to point at something.
        // The message names what was heard instead.
        const auto& sounds = SoundVolumeManager::getInstance()->getSounds();
        if (sounds.size() != 1)
            throw std::runtime_error("Playing: " + support::Ears::hear());
        return *sounds.begin()->first;
    }

    std::vector<float> record(float seconds)
    {
        AudioEngine::startRecording();
        stage.wait(seconds);
        return AudioEngine::takeRecording();
    }

    engine::Ref<Bike> bike = stage.add(Bike::create(assets.token()));
};

TEST_F(BikeSound, TheEngineCreepsToItsTargetAndStaysBetweenOneAndTwo)
{
    // The first case stops on the way: eight frames of 0.03 seconds bring the speed only to about
    // 1.1. The others run until it settles, at 1.31 or at the limits of 2 and 1. Each case goes on
    // from the speed the last one left.
    const struct {
        float target;
        int steps;
        float speed;
    } cases[] = { { 1.3f, 4, 1.1f }, { 1.31f, 20, 1.31f }, { 3, 40, 2 }, { 0.5f, 40, 1 } };

    stage.step(); // the first frame of a scene has a fixed length
    bike->startEngineSound();
    for (const auto& [target, steps, speed] : cases) {
        bike->setTargetEngineSpeed(target);
        for (int frame = 0; frame < 2 * steps; ++frame)
            stage.runFrame(0.03f);
        EXPECT_NEAR(theOnlySound().getSpeed(), speed, 0.011) << target;
    }
}

TEST_F(BikeSound, TheSkinMayBringItsOwnEngine)
{
    // Set after the bike was created, so the name has to be asked for when the engine starts.
    openers::getBikeEngineSoundName = [] { return Resources::getPath(Resources::Sound::SkillBackloop); };
    bike->startEngineSound();
    EXPECT_EQ(hearSoon(), "korvan_se_skill_backloop");
}

TEST_F(BikeSound, SpheresClimbThroughTwoOctaves)
{
    // The climb is 24 minus the value, kept within 0 and 24. Up to 12 it shifts the first sample;
    // above that the second takes over with 12 less. So 6 gives 18, the second sample raised by 6,
    // while -5 counts as 0 and 30 as 24.
    const struct {
        Element element;
        float value;
        const char* entry;
        float semitones;
    } cases[] = {
        { Element::FIRE, 24, "sphere01", 0 },
        { Element::HEAL, 12, "recovery_sphere01", 12 },
        { Element::RAINBOW, 6, "all_sphere02", 6 },
        { Element::DAMAGE, -5, "damage_sphere02", 12 },
        { Element::DARK, 30, "sphere01", 0 },
    };
    for (const auto& [element, value, entry, semitones] : cases) {
        bike->playSphereSound(element, value, 24);
        EXPECT_EQ(hearSoon(), entry);
        EXPECT_EQ(theOnlySound().getPitchShift(), semitones);
        stage.wait(1);
    }
}

TEST_F(BikeSound, EveryEffectOfTheTablesIsInTheSampleBanks)
{
    const auto expectHeard = [&](int effect) {
        EXPECT_NE(hearSoon(), "") << effect;
        stage.wait(1.5f);
    };
    // The effects of these two banks are part of the range below, so the banks are loaded before
    // the loop.
    bike->loadPlumecrashsSound();
    bike->loadWhiskertonSound();
    for (int effect = Bike::FIRE; effect < Bike::ENGINE; ++effect) {
        bike->playBankEffect(Bike::BankSoundType(effect));
        expectHeard(effect);
    }
    for (int effect = MenuSound::DECIDE01; effect <= MenuSound::WORLD_SELECT; ++effect) {
        MenuSound::play(MenuSound::BankEffect(effect));
        expectHeard(effect);
    }
    EXPECT_TRUE(MenuSound::getCountUpSound());
}

TEST_F(BikeSound, ARecordedRideSoundsAsItWasAskedTo)
{
    constexpr float C5 = 523.25f;
    bike->playSphereSound(Element::FIRE, 17, 24);
    const auto sphere = record(0.5f);
    // A value of 17 lies seven semitones up, so about 784 Hz. The measured stretch ends at 0.08
    // seconds, before the sphere of roughly 0.09 fades out.
    EXPECT_NEAR(hertzOf(between(sphere, 0.025f, 0.08f)), C5 * std::exp2(7.f / 12), 3);
    EXPECT_NEAR(audibleSecondsOf(sphere), 0.09, 0.03);

    // The engine's loop lasts half a second and the home's tune 19.2, so both come round.
    bike->startEngineSound();
    // A bad seam in the loop would show as a sharp bend in the wave. Two seconds hold several
    // rounds, and the first tenth is left out because the sound is only starting there.
    EXPECT_LT(sharpestBendOf(between(record(2), 0.1f, 2)), 0.001f);
    bike->stopEngineSound();
    BgmEngine::getInstance()->play(resolveSound(assets.token(), Resources::getPath(Resources::Music::MenuOrigin)));
    const auto tune = record(20);
    // The seam at 19.2 seconds may bend no more sharply than the tune does elsewhere. The peak
    // after it shows that the tune did begin again and didn't just fall silent.
    EXPECT_LE(sharpestBendOf(between(tune, 19.1f, 19.4f)), sharpestBendOf(between(tune, 0.2f, 19.1f)));
    EXPECT_GT(peakOf(between(tune, 19.5f, 20)), 0.02f);
}

TEST_F(BikeSound, TheThickOfABattleIsLoudAndDoesNotClip)
{
    const auto play = [&](const std::string& name, SoundCore::SoundContainerType type) {
        SoundCore::getInstance()->playEffect(resolveSound(assets.token(), name), type);
    };
    BgmEngine::getInstance()->play(resolveSound(assets.token(), Resources::getPath(Resources::Music::Boss01)));
    bike->startEngineSound();
    float loudest = 0;
    // Forty rounds of a tenth of a second let the effects overlap over the music and the engine,
    // with a burst of four more sounds in every eighth round.
    for (int round = 0; round < 40; ++round) {
        bike->playSphereSound(Element::RAINBOW, float(round % 24), 24);
        bike->playBankEffect(round % 2 ? Bike::JUMP01 : Bike::CHAINUP);
        if (round % 8 == 0) {
            play(Resources::getPath(Resources::Sound::Fever), SoundCore::DEFAULT);
            play(Resources::getPath(Resources::Sound::SkillImpact), SoundCore::BATTLE_ACTION);
            play("sound/voice/bt_kenro/voice_kenro01_018.ogg", SoundCore::HERO_VOICE);
            play("sound/voice/bt_miru/voice_miru01_011.ogg", SoundCore::HEROINE_VOICE);
        }
        loudest = std::max(loudest, peakOf(record(0.1f)));
    }
    // Full scale is 1, so the upper bound leaves some room before clipping, and the lower one
    // shows that the sounds really piled up.
    EXPECT_LT(loudest, 0.95f);
    EXPECT_GT(loudest, 0.6f);
}

}
