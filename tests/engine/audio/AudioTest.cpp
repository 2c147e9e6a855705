/*
 * Tests sound by listening to it. The tests on the Audio fixture use the silent output, where
 * update() moves time forward by a given amount and the mix can be recorded, so pitch, length,
 * loudness and clicks are measured without waiting. The AudioThread tests open a real OpenAL Soft
 * device with a driver that needs no hardware and wait for it in real time. The helpers build
 * streams and banks from bytes, which lets tests damage them first.
 */
#include "engine/audio/AudioEngine.h"
#include "engine/audio/AudioSound.h"
#include "tests/support/Ears.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"
#include "tests/support/TempFolder.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>
#include <ogg/ogg.h>

#include <numeric>

namespace {

using namespace engine;
using namespace support::recording;

constexpr int RATE = AudioEngine::RECORDING_RATE;

AudioBank::Clip clipOf(const std::vector<float>& samples, int rate)
{
    AudioBank::Clip clip{ rate };
    // Expects samples from -1 to 1. For example 0.5 becomes 16383, as the cast drops the fraction.
    for (float sample : samples)
        clip.samples.push_back(int16_t(sample * INT16_MAX));
    return clip;
}

struct Audio : testing::Test {
    Audio() { AudioEngine::start(AudioEngine::Output::SILENT); }

    SoundPtr streamOf(const std::string& bytes)
    {
        // Every stream gets a new file name, so that the log can be searched for the lines about
        // just this one.
        return AudioSound::newStreamSound(folder.write(fmt::format("{}.ogg", ++files), bytes), PathType::FILE_SYSTEM);
    }

    std::shared_ptr<const AudioBank> bankOf(const std::string& bytes)
    {
        return AudioBank::newBank(folder.write("sample.ckb", bytes), PathType::FILE_SYSTEM);
    }

    static std::vector<float> record(float seconds)
    {
        AudioEngine::startRecording();
        // The whole stretch is mixed within this call, and only what sounds during it is returned.
        // Sounds keep their place between two recordings.
        AudioEngine::update(seconds);
        return AudioEngine::takeRecording();
    }

    support::TempFolder folder;
    int files = 0;
    const std::string toneBank = AudioBank::pack({ { "tone", clipOf(support::sineWave(400, 0.5f, 22050), 22050) } });
};

TEST_F(Audio, SoundsAtThePitchAndForTheTimeThatWereAskedFor)
{
    // Twelve semitones double the pitch, 400 to 800 Hz, and halve the time. A speed of 1.25 gives
    // 500 Hz and 0.5 / 1.25 = 0.4 seconds. A loop count of 2 means two repeats after the first
    // pass, so 3 x 0.5 = 1.5 seconds.
    const struct {
        const char* what;
        std::function<void(AudioSound&)> prepare;
        float hertz;
        float seconds;
    } cases[] = {
        { "plain", [](AudioSound&) {}, 400, 0.5f },
        { "an octave up", [](AudioSound& sound) { sound.setPitchShift(12); }, 800, 0.25f },
        { "faster", [](AudioSound& sound) { sound.setSpeed(1.25f); }, 500, 0.4f },
        { "repeated twice", [](AudioSound& sound) { sound.setLoopCount(2); }, 400, 1.5f },
    };
    for (const auto& [what, prepare, hertz, seconds] : cases) {
        // The same tone from a bank and from a stream, as both must obey the same settings.
        SoundPtr sounds[] = { AudioSound::newBankSound(bankOf(toneBank), "tone"),
            streamOf(support::toneFile(400, 0.5f)) };
        for (SoundPtr& sound : sounds) {
            SCOPED_TRACE(what + (": " + sound->getName()));
            prepare(*sound);
            sound->play();
            const auto heard = record(2);
            // The window ends before the shortest case does, at 0.25 seconds, and leaves out the
            // very beginning.
            EXPECT_NEAR(hertzOf(between(heard, 0.02f, 0.2f)), hertz, 1);
            EXPECT_NEAR(audibleSecondsOf(heard), seconds, 0.005);
            EXPECT_FALSE(sound->isPlaying());
        }
    }
}

TEST_F(Audio, LoopsBetweenItsFramesWithoutAClick)
{
    // 441 Hz has a wave of exactly 100 frames, so a loop of 12,000 is seamless and one of 12,025 is not.
    const auto bendOfLoop = [&](int frames) {
        const SoundPtr sound = streamOf(support::toneFile(441, 1));
        sound->setLoop(10'000, 10'000 + frames);
        sound->setLoopCount(AudioSound::LOOP_FOREVER);
        sound->play();
        const auto heard = record(3);
        EXPECT_TRUE(sound->isPlaying());
        return sharpestBendOf(between(heard, 0.1f, 2.9f));
    };
    // The longer loop ends a quarter of a wave late, so it would jump from the top of the wave to
    // zero. The second check proves that the measurement notices such a jump.
    EXPECT_LT(bendOfLoop(12'000), 0.01f);
    EXPECT_GT(bendOfLoop(12'025), 0.1f);
}

TEST_F(Audio, LoopsAsAWholeWhenItsLoopWasMeasuredOnALongerRecording)
{
    const SoundPtr sound = streamOf(support::toneFile(441, 0.5f));
    // The loop would end at 1 second, but the tone lasts only 0.5. Played twice as a whole it
    // takes 1 second; a loop from 0.25 to its end would give 0.75.
    sound->setLoop(RATE / 4, RATE);
    sound->setLoopCount(1);
    sound->play();
    EXPECT_NEAR(audibleSecondsOf(record(2)), 1, 0.005);
}

TEST_F(Audio, StartsAtThePlayPositionAndPlaysTheEndAfterTheLastLoop)
{
    const SoundPtr sound = streamOf(support::toneFile(441, 1));
    sound->setPlayPosition(RATE / 4);
    sound->setLoop(RATE / 2, RATE * 6 / 10);
    sound->setLoopCount(3);
    sound->play();
    // Must not affect the sound that is already playing. It runs from 0.25 to 0.6, repeats 0.5 to
    // 0.6 three times and goes on to 1, which makes 0.35 + 0.3 + 0.4 = 1.05 seconds.
    sound->setLoopCount(0); // for the next play
    EXPECT_NEAR(audibleSecondsOf(record(2)), 0.75 + 3 * 0.1, 0.005);
}

TEST_F(Audio, HoldsItsPlaceAndStillPlaysWhilePausedOrSuspended)
{
    const SoundPtr sound = AudioSound::newBankSound(bankOf(toneBank), "tone");
    // Three ways to hold a sound, which must behave alike. Each one is released before the next is
    // tried.
    const std::function<void(bool)> holds[] = {
        [&](bool held) { sound->setPaused(held); },
        [&](bool held) { sound->setSpeed(held ? 0 : 1); },
        [](bool held) {
            if (held)
                AudioEngine::suspend();
            else
                AudioEngine::resume();
        },
    };
    for (const auto& hold : holds) {
        sound->play();
        record(0.2f);
        hold(true);
        // The fade at the beginning is left out, since a held sound dies down instead of stopping
        // dead.
        EXPECT_EQ(peakOf(between(record(1), support::FADE_SECONDS, 1)), 0);
        EXPECT_TRUE(sound->isPlaying());
        hold(false);
        // Of the 0.5 seconds 0.2 were heard before the hold, so 0.3 must remain. Time spent held
        // doesn't count.
        EXPECT_NEAR(audibleSecondsOf(record(1)), 0.3, support::FADE_SECONDS);
    }
}

TEST_F(Audio, FollowsTheVolumeAndFallsSilentWhenLetGo)
{
    SoundPtr sound = streamOf(support::toneFile(400, 2));
    sound->play();
    const float full = peakOf(between(record(0.3f), 0.1f, 0.3f));
    sound->setVolume(0.5f);
    EXPECT_NEAR(peakOf(between(record(0.3f), 0.1f, 0.3f)), full / 2, 0.01);
    // If nothing were heard at all, the check for half the volume would pass with zeros.
    EXPECT_GT(full, support::TONE_LOUDNESS / 2);
    // Gives up the only reference while the tone still has more than a second to play.
    sound.reset();
    EXPECT_EQ(peakOf(between(record(0.3f), support::FADE_SECONDS, 0.3f)), 0);
}

TEST_F(Audio, NeitherBreaksOffNorBreaksInWithAClick)
{
    // Each of them in the middle of a wave.
    const std::pair<const char*, std::function<void(SoundPtr&)>> changes[] = {
        { "let go", [](SoundPtr& sound) { sound.reset(); } },
        { "stopped", [](SoundPtr& sound) { sound->stop(); } },
        { "stopped and played again", [](SoundPtr& sound) { sound->stop(), sound->play(); } },
        { "played from elsewhere", [](SoundPtr& sound) { sound->setPlayPosition(5025), sound->play(); } },
        { "paused", [](SoundPtr& sound) { sound->setPaused(true); } },
        { "held by its speed", [](SoundPtr& sound) { sound->setSpeed(0); } },
        { "suspended", [](SoundPtr&) { AudioEngine::suspend(); } },
    };
    const std::string tone = support::toneFile(441, 1);
    for (const auto& [what, change] : changes) {
        SoundPtr sound = streamOf(tone);
        // With 100 frames to a wave, 1025 is a quarter into one, at its peak, where a start
        // without a fade would be a jump. The same holds for 5025 above.
        sound->setPlayPosition(1025);
        sound->setLoopCount(AudioSound::LOOP_FOREVER);
        sound->play();
        // One recording covers the start, the change and the return, so a click at any of them
        // shows.
        AudioEngine::startRecording();
        AudioEngine::update(0.2f);
        change(sound);
        AudioEngine::update(0.2f);
        // Undoes every kind of hold without asking which one was used. The sound is null after
        // "let go".
        AudioEngine::resume();
        if (sound) {
            sound->setPaused(false);
            sound->setSpeed(1);
        }
        AudioEngine::update(0.2f);
        EXPECT_LT(sharpestBendOf(AudioEngine::takeRecording()), 0.01f) << what;
    }
}

TEST_F(Audio, PlaysNewSoundsAtOnceWhenAllOthersHaveJustBeenCutOff)
{
    constexpr int MOST_SOUNDS = 256;
    const auto bank = bankOf(toneBank);
    std::vector<SoundPtr> sounds;
    for (int round = 0; round < 3; ++round) {
        // Cuts off 256 playing sounds at once. The next 256 start before any time has passed, so
        // the fading ends of the old ones mustn't keep them from playing.
        sounds.clear();
        for (int index = 0; index < MOST_SOUNDS; ++index) {
            sounds.push_back(AudioSound::newBankSound(bank, "tone"));
            sounds.back()->play();
        }
        AudioEngine::update(0.01f);
        EXPECT_TRUE(std::ranges::all_of(sounds, &AudioSound::isPlaying)) << "in round " << round;
    }
}

TEST_F(Audio, RefusesMissingAndDamagedFilesWithOneLineThatNamesThem)
{
    support::LogCapture log;
    // A missing file is refused right here, while a damaged one below still gives a sound, which
    // fails once it is played.
    EXPECT_FALSE(AudioSound::newStreamSound(folder.path("gone.ogg"), PathType::FILE_SYSTEM));
    EXPECT_EQ(log.count("gone.ogg"), 1);

    for (const std::string& bytes :
        { std::string(), std::string(9000, 'x'), support::toneFile(400, 1).substr(0, 200) }) {
        const SoundPtr sound = streamOf(bytes);
        sound->play();
        record(0.1f);
        EXPECT_TRUE(sound->isFailed());
        EXPECT_FALSE(sound->isPlaying());
        EXPECT_EQ(log.count(sound->getName()), 1);
    }

    // Overwrites four bytes with FF FF FF 7F, which read as a little-endian number is
    // 2,147,483,647, the largest signed 32-bit value. A reader that believed it as a size or count
    // would run far past the data.
    const auto patched = [&](size_t at) { return std::string(toneBank).replace(at, 4, "\xFF\xFF\xFF\x7F"); };
    const std::string banks[] = { "", toneBank.substr(0, 6), toneBank.substr(0, 1000), patched(0), patched(4),
        patched(8), patched(16), patched(20) };
    for (const std::string& bytes : banks)
        EXPECT_FALSE(bankOf(bytes));
    // All banks are written under the same name, so the lines add up to one for each.
    EXPECT_EQ(log.count("sample.ckb"), std::ssize(banks));
}

// What is damaged at its source has checksums that fit.
void renewChecksums(std::string& stream)
{
    constexpr size_t HEAD = 27; // ends with the number of sizes that follow, which add up to the body's
    const auto bytes = reinterpret_cast<unsigned char*>(stream.data());
    for (size_t at = 0; at + HEAD <= stream.size() && stream.compare(at, 4, "OggS") == 0;) {
        // The byte before the sizes says how many there are. With three sizes of 255, 255 and 10
        // the head is 27 + 3 = 30 bytes, the body is 520, and the next page starts 550 bytes on.
        const long head = HEAD + bytes[at + HEAD - 1];
        if (at + head > stream.size())
            break;
        // Sums unsigned bytes; as plain char a 255 could count as -1.
        const long body = std::accumulate(bytes + at + HEAD, bytes + at + head, 0L);
        if (at + head + body > stream.size())
            break;
        ogg_page page{ bytes + at, head, bytes + at + head, body };
        ogg_page_checksum_set(&page);
        at += head + body;
    }
}

TEST_F(Audio, SurvivesRandomDamage)
{
    support::LogCapture quiet;
    // A fixed seed gives the same damage in every run, so a failure can be repeated.
    std::mt19937 random(1);
    const auto damaged = [&](std::string bytes, size_t within) {
        bytes[random() % within] = char(random());
        // With a wrong checksum the decoder drops the page. Half of the time the sums are renewed,
        // so that the damage gets through to the code behind that check.
        if (random() % 2 == 0)
            renewChecksums(bytes);
        // One in three is also cut off at a random length, which can be 0.
        return random() % 3 == 0 ? bytes.substr(0, random() % bytes.size()) : bytes;
    };
    const std::string stream = support::toneFile(400, 5);
    for (int round = 0; round < 150; ++round) {
        // A bank is damaged only in its first 24 bytes, where the sizes tested above were patched
        // too, because a changed sample would merely sound different.
        SoundPtr sounds[] = { streamOf(damaged(stream, stream.size())),
            AudioSound::newBankSound(bankOf(damaged(toneBank, 24)), "tone") };
        for (const SoundPtr& sound : sounds) {
            if (!sound)
                continue;
            // The ranges include places before the start and, with a tone of 5 seconds or 220,500
            // frames, after the end. A loop may also end before it starts.
            sound->setPlayPosition(int(random() % 300'000) - 1000);
            sound->setLoop(int(random() % 300'000) - 1000, int(random() % 300'000));
            sound->setLoopCount(AudioSound::LOOP_FOREVER);
            sound->play();
        }
        EXPECT_LT(peakOf(record(0.2f)), 2.5f);
    }
}

TEST(AudioThread, LoadsAndFinishesAStreamInRealTime)
{
    // The null driver plays to nobody but keeps the pace of a real device. It has to be chosen
    // before the engine opens one.
    setenv("ALSOFT_DRIVERS", "null", 1);
    AudioEngine::start(AudioEngine::Output::SPEAKERS);
    support::TempFolder folder;
    const SoundPtr sound =
        AudioSound::newStreamSound(folder.write("tone.ogg", support::toneFile(400, 0.6f)), PathType::FILE_SYSTEM);
    const auto start = std::chrono::steady_clock::now();
    sound->play();
    AudioEngine::update(0);

    ASSERT_TRUE(support::pumpUntil([&] { return sound->isReady(); }));
    ASSERT_TRUE(support::pumpUntil([&] { return !sound->isPlaying(); }));
    // The tone lasts 600 milliseconds, so an end before 500 would mean that it was rushed or cut
    // short. The clock starts before loading, so a slow load can't fail this.
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(500));
}

TEST(AudioThread, TheDeviceStandsStillInTheBackground)
{
    setenv("ALSOFT_DRIVERS", "null", 1);
    AudioEngine::start(AudioEngine::Output::SPEAKERS);
    // Asks OpenAL Soft for the device's own clock, which advances only while the device is mixing.
    const auto clock = [] {
        ALCint64SOFT now = 0;
        alcGetInteger64vSOFT(alcGetContextsDevice(alcGetCurrentContext()), ALC_DEVICE_CLOCK_SOFT, 1, &now);
        return now;
    };
    const auto standsStill = [&] {
        const auto before = clock();
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return clock() == before;
    };
    AudioEngine::suspend();
    // Tried repeatedly, since the device needn't have stopped by the time suspend() returns.
    EXPECT_TRUE(support::pumpUntil(standsStill));
    AudioEngine::resume();
    EXPECT_TRUE(support::pumpUntil([&] { return !standsStill(); }));
}

// The device is a file here, and is lost when nothing more can be written to it.
TEST(AudioThread, MusicPlaysOnWhenThereIsADeviceAgain)
{
    support::TempFolder folder;
    const std::string device = folder.path("device.wav");
    const std::string settings = "drivers = wave\nsample-type = float32\n[wave]\nfile = " + device;
    setenv("ALSOFT_CONF", folder.write("settings", settings).c_str(), 1);
    // /dev/full can be opened, but every write to it fails for lack of space. So the engine starts
    // normally and loses the device at its first output.
    std::filesystem::create_symlink("/dev/full", device);
    AudioEngine::start(AudioEngine::Output::SPEAKERS);
    // Removes only the link. The folder put in its place makes each attempt to open the device
    // again fail, until the test takes it away.
    std::filesystem::remove(device);
    std::filesystem::create_directory(device); // can't be opened as a file

    const std::string tone = folder.write("tone.ogg", support::toneFile(400, 0.6f));
    const SoundPtr music = AudioSound::newStreamSound(tone, PathType::FILE_SYSTEM);
    const SoundPtr effect = AudioSound::newStreamSound(tone, PathType::FILE_SYSTEM);
    music->setLoopCount(AudioSound::LOOP_FOREVER);
    // A million repeats take about a week, so the effect can't have reached its end by itself.
    // Only the loss of the device ends it, while music that loops forever must count as playing
    // throughout.
    effect->setLoopCount(1'000'000);
    music->play();
    effect->play();
    AudioEngine::update(0);
    ASSERT_TRUE(support::pumpUntil([&] { return effect->isReady() && !effect->isPlaying(); }));
    EXPECT_TRUE(music->isPlaying());

    // From now on the driver can create the file, and the engine has to find that out without
    // being told.
    std::filesystem::remove(device);
    const auto isHeard = [&] {
        // Skips the beginning, where the WAV header has bytes other than zero. Silence in float32
        // is all zeros, so any other byte after that is sound.
        constexpr size_t HEAD = 100;
        const std::string written = files::read(device).value_or("");
        return written.find_first_not_of('\0', HEAD) != std::string::npos;
    };
    EXPECT_TRUE(support::pumpUntil(isHeard));
}

}
