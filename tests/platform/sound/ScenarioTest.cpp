/*
 * Runs a table of sound scenarios, in which steps act on the effects, the music and the bike's
 * sounds, let time pass and compare what is heard with a string. The steps reach the shared props
 * through a global pointer, which the test sets before the first step. The steps of a scenario
 * share one stage, so each starts from the sounds that the previous one left, and their order
 * matters. Every scenario runs twice, once with the audio suspended and resumed in the middle of
 * its timed steps, which must change nothing.
 */
#include "engine/audio/AudioEngine.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/platform/sound/SoundTest.h"
#include "tests/support/LogCapture.h"

namespace {

using namespace korvan;
using engine::AudioEngine;
using Bike = BikeSoundController;

// What the scenarios play with. A file is a tone of four seconds, unless its name says otherwise.
struct Props {
    // Gives a path in the temporary folder and writes the file on first use. A name that was
    // written before yields the same path again, on which the scenario about the same music
    // relies. "missing" gets a path without a file, while "broken" gets a file that holds no
    // audio.
    std::string file(const std::string& name)
    {
        // Static, so the long tone is made once per process and not for each file.
        static const std::string TONE = support::toneFile(440, 4);
        const std::string path = folder.path(name + ".ogg");
        if (name == "missing" || std::filesystem::exists(path))
            return path;
        return folder.write(name + ".ogg",
            name == "broken"      ? "no sound"
                : name == "short" ? support::toneFile(440, 0.5f)
                                  : TONE);
    }

    // Asks for the sounds in one go, before a frame runs, so their order decides which are refused
    // or cut off. Of the battle actions a, b, c and d the first three are heard; e and f then take
    // the places of a and b, which leaves "c e f".
    void effects(std::initializer_list<const char*> names, SoundCore::SoundContainerType type = SoundCore::DEFAULT)
    {
        for (const char* name : names)
            core->playEffect(file(name), type);
    }

    // The container's callback leaves a mark in what is heard.
    void countEnds(SoundCore::SoundContainerType type)
    {
        // One dot per sound that ends. Clearing a container where "a" plays, a bank sound waits
        // and "b" still loads gives two dots, and "b" is heard afterwards.
        core->setRemoveCompletionCallback(type, [this] { ends += "."; });
    }

    support::TempFolder folder;
    SoundCore* core = SoundCore::getInstance();
    BgmEngine* music = BgmEngine::getInstance();
    SoundVolumeManager* volumes = SoundVolumeManager::getInstance();
    // Held here so that a scenario can let go of the node by setting this to null, and hear what
    // its fading loop does without it.
    engine::Ref<Bike> bike;
    // Never emptied between steps, so the dots add up: "short." is followed by ".." when the
    // second voice ends too.
    std::string ends;
};

// The table is built before a test runs, so its actions can't capture the props and go through
// this pointer instead.
Props* the = nullptr;

// Six frames, enough for a file to load and start, while even the short tone of half a second
// still sounds.
constexpr float SOON = 0.1f;

// Do something, let time pass, and hear.
struct Step {
    std::function<void()> action;
    float seconds;
    // Names in alphabetical order, whatever was started first, with the volume after an @ unless
    // it is full. The dots of the callbacks follow without a space.
    std::string heard;
};

struct Scenario {
    std::string name;
    std::vector<Step> steps;
};

// For steps that just let time pass.
void nothing() {}

// clang-format off
const Scenario SCENARIOS[] = {
    { "AVoiceIsRefusedWhileOneLoadsAndCutsOffOneThatSpeaks", {
        { [] { the->countEnds(SoundCore::STORY_VOICE); }, 0, "" },
        { [] { the->effects({ "a", "b" }, SoundCore::STORY_VOICE); }, SOON, "a" },
        { [] { the->effects({ "short" }, SoundCore::STORY_VOICE); }, 0.4f, "short." },
        { nothing, 0.3f, ".." } } },
    { "HitsOverlapThreeDeep", {
        { [] { the->effects({ "a", "b", "c", "d" }, SoundCore::BATTLE_ACTION); }, SOON, "a b c" },
        { [] { the->effects({ "e", "f" }, SoundCore::BATTLE_ACTION); }, SOON, "c e f" } } },
    { "BankSoundsObeyTheirContainerButNotTheCapOfStreams", {
        { [] { the->effects({ "1", "2", "3", "4", "5", "6" }); }, 0, "" },
        { [] { MenuSound::play(MenuSound::LEVEL_UP), MenuSound::play(MenuSound::LEVEL_UP); }, 0, "" },
        { [] { MenuSound::play(MenuSound::BankEffect(15)); }, SOON, "1 2 3 4 5 6 levelUp" } } },
    { "TheSeventhStreamPlaysOnlyByForce", {
        { [] { the->effects({ "1" }, SoundCore::UNIT_VOICE), the->effects({ "2", "3", "4", "5", "6", "7" }); },
          SOON, "1 2 3 4 5 6" },
        { [] { the->core->playEffect(the->file("8"), true); }, SOON, "2 3 4 5 6 8" } } },
    { "AStreamCanBeEvictedBeforeItHasStarted", {
        { [] { the->effects({ "1", "2", "3", "4", "5", "6" }), the->core->playEffect(the->file("7"), true); },
          SOON, "2 3 4 5 6 7" } } },
    { "ClearingEndsWhatPlaysOrWaitsButNotWhatLoads", {
        { [] { the->countEnds(SoundCore::DEFAULT), the->effects({ "a" }); }, SOON, "a" },
        { [] { the->effects({ "b" }), MenuSound::play(MenuSound::TAP_TO_START); }, 0, "a" },
        { [] { the->core->removeSoundContainer(SoundCore::DEFAULT); }, SOON, "b.." } } },
    { "ACallbackMayStartTheNextLine", {
        { [] { the->effects({ "short" }, SoundCore::STORY_VOICE); }, SOON, "short" },
        { [] { the->core->setRemoveCompletionCallback(SoundCore::STORY_VOICE, [] {
                   // Unset before the next line starts, or the end of that line would start yet
                   // another one.
                   the->core->setRemoveCompletionCallback(SoundCore::STORY_VOICE, nullptr);
                   the->effects({ "next" }, SoundCore::STORY_VOICE);
               }); }, 0.6f, "next" } } },
    { "AnEffectThatCannotBeOpenedBlocksNothing", {
        { [] { the->effects({ "missing", "broken" }, SoundCore::UNIT_VOICE); }, SOON, "" },
        { [] { the->effects({ "1" }, SoundCore::UNIT_VOICE), the->effects({ "2", "3", "4", "5", "6" }); },
          SOON, "1 2 3 4 5 6" } } },

    { "MutingSilencesOneKindAndKeepsItsVolumes", {
        { [] { the->music->play(the->file("tune"), 0.8f), the->bike->startEngineSound(); }, SOON, "engine tune@0.8" },
        { [] { UserSettings::setIsMuteSe(true); }, SOON, "engine@0.0 tune@0.8" },
        { [] { the->bike->setBikeEngineVolume(0.3f), the->effects({ "a" }); }, SOON, "a@0.0 engine@0.0 tune@0.8" },
        { [] { UserSettings::setIsMuteSe(false); }, SOON, "a engine@0.3 tune@0.8" },
        { [] { the->volumes->updateSoundState(true); }, SOON, "a@0.0 engine@0.0 tune@0.0" } } },
    { "MutedMusicIgnoresChangesOfVolume", {
        { [] { the->music->play(the->file("tune")), UserSettings::setIsMuteBgm(true); }, SOON, "tune@0.0" },
        { [] { the->music->changeVolume(0.2f, 5); }, SOON, "tune@0.0" },
        { [] { UserSettings::setIsMuteBgm(false); }, SOON, "tune" },
        { [] { the->music->changeVolume(0.2f, 1); }, 0.5f, "tune@0.6" },
        { nothing, 1, "tune@0.2" } } },

    { "AFadingLoopOutlivesItsNode", {
        { [] { the->bike->playLoopEffect(Bike::FLIGHT), the->bike->playLoopEffect(Bike::FLIGHT); }, 1.5f, "korvan_se_fly02" },
        { [] { the->bike->stopLoopEffect(Bike::FLIGHT, true), the->bike->playLoopEffect(Bike::FLIGHT); },
          SOON, "korvan_se_fly02 korvan_se_fly02@0.8" },
        { [] { the->bike->removeFromParent(), the->bike = nullptr; }, 0.2f, "korvan_se_fly02@0.4" },
        { nothing, 0.3f, "" } } },
    { "AMutedLoopStaysSilentWhileItFades", {
        { [] { the->bike->playLoopEffect(Bike::TRAP_DEFLECT), UserSettings::setIsMuteSe(true); }, SOON, "deflect@0.0" },
        { [] { the->bike->stopLoopEffect(Bike::TRAP_DEFLECT, true); }, 0.2f, "deflect@0.0" } } },
    { "ARunPausesAndFallsQuietWhenItIsCleared", {
        { [] { the->bike->startEngineSound(), the->bike->playLoopEffect(Bike::TRAP_DEFLECT); }, SOON, "deflect engine" },
        { [] { the->bike->pause(); }, 1, "" },
        { [] { the->bike->resume(), the->bike->playBankEffect(Bike::FLYING_1); }, SOON, "deflect engine" },
        { [] { the->bike->loadPlumecrashsSound(), the->bike->playBankEffect(Bike::FLYING_1); }, SOON, "deflect engine flying_1" },
        { [] { the->bike->setIsQuestClear(true), the->bike->startGravitationalFieldSound(); }, 0.5f, "engine" },
        { [] { the->bike->playBankEffect(Bike::JUMP01), the->bike->playBankEffect(Bike::STAMP); }, SOON, "engine stamp" },
        { [] { the->bike->stopAllSound(); }, 0.5f, "" } } },

    { "MusicAskedForDuringAFadeWaitsItsTurn", {
        { [] { the->music->play(the->file("a")); }, 5, "a" },
        { [] { the->music->stop(2); }, 1, "a@0.5" },
        { [] { the->music->play(the->file("b")), the->music->play(the->file("c")); }, 0.6f, "a@0.2" },
        { nothing, 1.45f, "b@0.5" },
        { nothing, 1.2f, "c" } } },
    { "QuickMusicCutsTheFadeAndSkipsWhatWaits", {
        { [] { the->music->play(the->file("a")); }, SOON, "a" },
        { [] { the->music->play(the->file("b")); }, 1, "a@0.5" },
        { [] { the->music->playQuickly(the->file("c")); }, SOON, "c" },
        { [] { the->music->playQuickly(the->file("c")); }, SOON, "c" },
        { [] { the->music->mute(1); }, 0.5f, "c@0.5" } } },
    { "TheSameMusicIsNotStartedAgain", {
        { [] { the->music->play(the->file("a"), 0.5f); }, SOON, "a@0.5" },
        { [] { the->music->play(the->file("a")); }, 3, "a@0.5" },
        { [] { the->music->play(std::string()); }, 2.1f, "" },
        { [] { the->music->play(the->file("short"), false); }, 0.4f, "short" },
        { nothing, 0.3f, "" },
        { [] { the->music->stop(0), the->music->play(the->file("short"), false); }, SOON, "" } } },
    { "MusicThatCannotBeOpenedHoldsUpNothing", {
        { [] { the->music->play(the->file("missing")), the->music->mute(1); }, SOON, "" },
        { [] { the->music->play(the->file("broken")), the->music->mute(1), the->music->play(the->file("a")); },
          SOON, "a" } } },
};
// clang-format on

struct Sound : SoundTest, testing::WithParamInterface<std::tuple<Scenario, bool>> {
    // No frames run while the phone sleeps, and nothing may be heard or move on.
    static void sleep()
    {
        // The order matters: the first update lets the fade into silence pass, and the recording
        // starts after it, so the peak must be exactly zero. The five seconds exceed the length of
        // a tone, so a sound that moved on during the sleep would be missing after resuming.
        AudioEngine::suspend();
        AudioEngine::update(support::FADE_SECONDS);
        AudioEngine::startRecording();
        AudioEngine::update(5);
        EXPECT_EQ(support::recording::peakOf(AudioEngine::takeRecording()), 0);
        AudioEngine::resume();
    }
};

TEST_P(Sound, Scenario)
{
    const auto& [scenario, sleepsInEveryStep] = GetParam();
    support::LogCapture quiet;
    Props props{ .bike = stage.add(Bike::create(assets.token())) };
    // Must precede the first action, as the actions dereference it.
    the = &props;

    for (const Step& step : scenario.steps) {
        step.action();
        // Rounded, because a product such as 1.45 * 60 may fall just below 87 and would lose a
        // frame if cut off.
        const int frames = int(std::lround(step.seconds * 60));
        // The frames are split around the sleep: of 87 frames 43 run before it and 44 after it. A
        // step of zero seconds runs no frame and has no sleep, so it hears the state right after
        // the action.
        stage.step(frames / 2);
        if (sleepsInEveryStep && frames > 0)
            sleep();
        stage.step(frames - frames / 2);
        // Ends the scenario at the first mismatch, since the later steps build on this state.
        // Steps are counted from 1 in the message.
        ASSERT_EQ(ears.hear() + props.ends, step.heard) << "in step " << &step - scenario.steps.data() + 1;
    }
}

// Combines each scenario with both values of the flag, and the suffix keeps the two names apart.
INSTANTIATE_TEST_SUITE_P(, Sound, testing::Combine(testing::ValuesIn(SCENARIOS), testing::Bool()),
    [](const auto& test) { return std::get<0>(test.param).name + (std::get<1>(test.param) ? "_Sleeping" : ""); });

}
