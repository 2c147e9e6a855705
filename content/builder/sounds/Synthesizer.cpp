#include "content/builder/sounds/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace content {

namespace {

constexpr double TURN = 2 * std::numbers::pi;
constexpr double STEP = 1.0 / SOUND_SAMPLE_RATE;
constexpr double VIBRATO_HERTZ = 6;
constexpr double STRIKE_HALF_LIFE = 0.01;

// Measured in whole rides: the loudest moment, with all that can sound at once, comes near to what a loudspeaker takes.
constexpr float NOTE_LOUDNESS = 0.27f;
constexpr float LOUDEST = 0.5f;
constexpr float ROUNDED_FROM = 0.25f;
constexpr float TOO_LOUD = 0.9f; // before it is rounded off

constexpr double LOWEST_HERTZ_OF_A_PHONE = 400;
constexpr double SECONDS_TO_BE_HEARD = 0.05;
constexpr float FAINTEST = 0.035f; // beside the music of a ride
constexpr float FAINTEST_LOOP = 0.02f;

// The waveform of one note: a few sines, or noise that two gentle filters have dulled above the pitch.
class Oscillator {
public:
    Oscillator(const Instrument& playing, unsigned seed)
        : instrument(playing)
        , random(seed)
    {
    }

    double next(double hertz) { return instrument.isNoise ? nextNoise(hertz) : nextTone(hertz); }

private:
    double nextTone(double hertz)
    {
        const double first = sin(phase);
        const double twiceCosine = 2 * cos(phase);
        const double second = twiceCosine * first;
        const double third = twiceCosine * second - first;
        const double fourth = twiceCosine * third - second;
        phase += TURN * hertz * STEP;
        const float* share = instrument.overtones;
        return first + share[0] * second + share[1] * third + share[2] * fourth;
    }

    double nextNoise(double hertz)
    {
        const double openness = 1 - exp(-TURN * hertz * STEP);
        dulled += openness * (2.0 * double(random()) / double(random.max()) - 1 - dulled);
        dulledTwice += openness * (dulled - dulledTwice);
        // Its rare high peaks are cut, and nobody hears that in noise.
        return tanh(3 * dulledTwice / sqrt(openness));
    }

    const Instrument& instrument;
    std::minstd_rand random;
    double phase = 0;
    double dulled = 0;
    double dulledTwice = 0;
};

double envelopeAt(const Score::Note& note, double time)
{
    const Instrument& instrument = *note.instrument;
    const double rise = fmin(1, time / instrument.attack);
    const double fall = fmin(1, (note.seconds + instrument.release - time) / instrument.release);
    return rise * fall * (instrument.halfLife > 0 ? exp2(-time / instrument.halfLife) : 1);
}

size_t samplesIn(double seconds)
{
    return size_t(std::llround(seconds * SOUND_SAMPLE_RATE));
}

// What passes the end of the samples goes on at their start.
void addNote(std::vector<float>& samples, const Score::Note& note)
{
    Oscillator oscillator(*note.instrument, unsigned(note.hertz));
    const size_t first = samplesIn(note.start);
    const size_t count = samplesIn(note.seconds + note.instrument->release);
    float* const mix = samples.data();
    const size_t length = samples.size();
    for (size_t index = 0; index < count; ++index) {
        const double time = double(index) * STEP;
        const double glide = note.hertz + (note.endHertz - note.hertz) * fmin(1, time / note.seconds);
        const double strike = note.instrument->strike * exp2(-time / STRIKE_HALF_LIFE);
        const double hertz = glide * (1 + strike + note.instrument->vibrato * sin(TURN * VIBRATO_HERTZ * time));
        mix[(first + index) % length] +=
            float(NOTE_LOUDNESS * note.gain * envelopeAt(note, time) * oscillator.next(hertz));
    }
}

float secondsUntilSilence(const Score& score)
{
    float end = score.seconds;
    for (const Score::Note& note : score.notes)
        end = std::max(end, note.start + note.seconds + note.instrument->release);
    return end;
}

// Notes whose waves meet make short peaks, which take room from the sounds that play meanwhile.
float roundOff(float sample)
{
    constexpr float ROOM = LOUDEST - ROUNDED_FROM;
    const float loudness = std::abs(sample);
    return loudness < ROUNDED_FROM
        ? sample
        : std::copysign(ROUNDED_FROM + ROOM * std::tanh((loudness - ROUNDED_FROM) / ROOM), sample);
}

// The loudest moment of what a phone's small loudspeaker gives of a sound.
double loudnessOnAPhone(const std::vector<float>& samples)
{
    const double openness = 1 - exp(-TURN * LOWEST_HERTZ_OF_A_PHONE * STEP);
    double low = 0, lowOfRest = 0, power = 0, mostPower = 0;
    for (float sample : samples) {
        low += openness * (sample - low);
        lowOfRest += openness * (sample - low - lowOfRest);
        power += (pow(sample - low - lowOfRest, 2) - power) * STEP / SECONDS_TO_BE_HEARD;
        mostPower = fmax(mostPower, power);
    }
    return sqrt(mostPower);
}

}

std::vector<float> synthesize(const Score& score, float semitones)
{
    // In a loop, a whole number of waves fits the length, so a held note meets its own start in step.
    const auto tune = [&](float& hertz) {
        hertz *= std::exp2(semitones / 12);
        if (score.loops)
            hertz = std::round(hertz * score.seconds) / score.seconds;
    };

    std::vector<float> samples(samplesIn(score.loops ? score.seconds : secondsUntilSilence(score)));
    for (Score::Note note : score.notes) {
        tune(note.hertz);
        tune(note.endHertz);
        addNote(samples, note);
    }
    if (std::ranges::any_of(samples, [](float sample) { return std::abs(sample) > TOO_LOUD; }))
        throw std::runtime_error("The sound is too loud; give its layers a lower gain");
    std::ranges::transform(samples, samples.begin(), roundOff);
    if (loudnessOnAPhone(samples) < (score.loops ? FAINTEST_LOOP : FAINTEST))
        throw std::runtime_error("Nobody would hear the sound from a phone; give it higher notes or a higher gain");
    return samples;
}

}
