/*
 * Lets tests check sound in two ways: by the names of what is playing, and by measuring samples.
 * `hear` asks the SoundVolumeManager for its sounds, while the functions in `recording` work on
 * plain spans of samples and keep no state. `sineWave` and `toneFile` make tones of known pitch
 * and length to play and measure. The measures take their samples to be at RECORDING_RATE.
 */
#include "tests/support/Ears.h"

#include "content/builder/sounds/Vorbis.h"
#include "engine/audio/AudioEngine.h"
#include "engine/audio/AudioSound.h"
#include "game/platform/sound/SoundVolumeManager.h"
#include "tests/support/Stage.h"

#include <numbers>

namespace support {

using engine::AudioEngine;

Ears::Ears(Stage& stage)
{
    AudioEngine::start(AudioEngine::Output::SILENT);
    stage.follow(AudioEngine::update);
}

std::string Ears::hear()
{
    // A multiset sorts the names and keeps duplicates, so a sound that plays twice is listed
    // twice.
    std::multiset<std::string> names;
    for (const auto& [sound, entry] : korvan::SoundVolumeManager::getInstance()->getSounds()) {
        if (!sound->isPlaying() || sound->isPaused())
            continue;
        // The exact volume decides whether it is shown: 0.96 gives "@1.0", and only 1 itself gives
        // nothing.
        const std::string volume = sound->getVolume() == 1 ? "" : fmt::format("@{:.1f}", sound->getVolume());
        names.insert(std::filesystem::path(sound->getName()).stem().string() + volume);
    }
    return fmt::format("{}", fmt::join(names, " "));
}

std::vector<float> sineWave(float hertz, float seconds, int sampleRate)
{
    std::vector<float> samples(std::lround(seconds * float(sampleRate)));
    for (size_t index = 0; index < samples.size(); ++index)
        samples[index] = TONE_LOUDNESS * float(std::sin(2 * std::numbers::pi * hertz * double(index) / sampleRate));
    return samples;
}

std::string toneFile(float hertz, float seconds)
{
    return content::encodeVorbis(sineWave(hertz, seconds, AudioEngine::RECORDING_RATE), AudioEngine::RECORDING_RATE);
}

namespace recording {

namespace {
constexpr float RATE = AudioEngine::RECORDING_RATE;
constexpr float FAINTEST = 0.002f; // from one sample to the next
}

Samples between(Samples samples, float fromSecond, float toSecond)
{
    // The end is cut first, so both times count from the recording's start. They must be in order
    // and lie within it, as spans don't check.
    return samples.first(size_t(toSecond * RATE)).subspan(size_t(fromSecond * RATE));
}

float peakOf(Samples samples)
{
    float peak = 0;
    for (float sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak;
}

float hertzOf(Samples samples)
{
    std::vector<size_t> rises;
    for (size_t index = 1; index < samples.size(); ++index) {
        if (samples[index - 1] < 0 && samples[index] >= 0)
            rises.push_back(index);
    }
    // Rises enclose one period fewer than their number: at a rate of 48000, rises at 100, 200 and
    // 300 give 48000 * 2 / 200 = 480. A single rise has no period, hence 0.
    return rises.size() < 2 ? 0 : RATE * float(rises.size() - 1) / float(rises.back() - rises.front());
}

float audibleSecondsOf(Samples samples)
{
    // Newer versions of OpenAL Soft hold the last sample for some milliseconds, which nobody hears.
    const auto isAudible = [](float one, float next) { return std::abs(next - one) > FAINTEST; };
    const auto first = std::ranges::adjacent_find(samples, isAudible);
    const auto end = std::adjacent_find(samples.rbegin(), samples.rend(), isAudible).base();
    // In silence the forward search stops at the end and the backward one at the beginning, so the
    // difference is negative and becomes 0.
    return std::max(0.f, float(end - first) / RATE);
}

float sharpestBendOf(Samples samples)
{
    float sharpest = 0;
    for (size_t index = 2; index < samples.size(); ++index)
        sharpest = std::max(sharpest, std::abs(samples[index] - 2 * samples[index - 1] + samples[index - 2]));
    return sharpest;
}

}

}
