/*
 * Turns a line of text and its children into one list of timed notes. Score::read takes off the
 * name and an optional "loop", has readLayer parse the rest of the line and each child as a layer,
 * and merges the layers at the length of the longest. In a loop, shorter layers are repeated to
 * fill that length. Each layer is parsed inside the blame call of the line that holds it.
 */
#include "content/builder/sounds/Score.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace content {

namespace {

// Notes keep pointers to these entries, so the array has to last as long as any score.
constexpr Instrument INSTRUMENTS[] = {
    { "tone", { 0.1f, 0, 0 }, 0.008f, 0, 0.05f },
    { "bell", { 0.25f, 0, 0.06f }, 0.004f, 0.16f, 0.45f },
    { "pluck", { 0.4f, 0.18f, 0.06f }, 0.004f, 0.09f, 0.12f },
    { "bass", { 0.4f, 0.12f, 0 }, 0.015f, 0.7f, 0.08f },
    { "pad", { 0.2f, 0.08f, 0 }, 0.45f, 0, 0.45f },
    { "hum", { 0.6f, 0.35f, 0.2f }, 0.05f, 0, 0.05f },
    { "voice", { 0.5f, 0.35f, 0.1f }, 0.03f, 0.4f, 0.06f, 0.012f },
    { "wind", {}, 0.1f, 0, 0.1f, 0, true },
    { "thud", {}, 0.003f, 0.04f, 0.08f, 0, true, 12 },
};

// A letter's position is its distance from C in semitones, and the dots are the altered notes
// between. A is at 9, so A4 is 4 * 12 + 9 = 57.
constexpr std::string_view SCALE = "C.D.EF.G.A.B";
constexpr int SEMITONES_OF_A4 = 57;
constexpr float HERTZ_OF_A4 = 440;

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    for (const auto piece : text | std::views::split(separator)) {
        // Repeated separators leave empty pieces, which are dropped, so steps may be lined up with
        // extra spaces.
        if (!piece.empty())
            pieces.emplace_back(piece.begin(), piece.end());
    }
    return pieces;
}

// "C4", "F#3", "Bb5"
float hertzOf(const std::string& note)
{
    const bool isAltered = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
    // The size is tested first, which keeps an empty note from being indexed. The octave is a
    // single digit.
    if (note.size() != (isAltered ? 3u : 2u) || note[0] < 'A' || note[0] > 'G' || !std::isdigit(note.back()))
        throw std::runtime_error("\"" + note + "\" is no note");

    const int alteration = isAltered ? (note[1] == '#' ? 1 : -1) : 0;
    // "Bb5" gives 5 * 12 + 11 - 1 = 70, which is 13 semitones above A4, or about 932 hertz.
    const int semitones = (note.back() - '0') * 12 + int(SCALE.find(note[0])) + alteration;
    return HERTZ_OF_A4 * std::exp2(float(semitones - SEMITONES_OF_A4) / 12);
}

const Instrument* findInstrument(const std::string& name)
{
    const auto* found = std::ranges::find(INSTRUMENTS, name, &Instrument::name);
    if (found == std::end(INSTRUMENTS))
        throw std::runtime_error("There is no instrument \"" + name + "\"");
    return found;
}

// INSTRUMENT SECONDS_A_STEP "STEPS" [gain=G]
Score readLayer(std::span<const Word> words)
{
    const bool hasGain = words.size() == 4 && words[3].key == "gain";
    if (words.size() != (hasGain ? 4u : 3u))
        throw std::runtime_error("A layer is an instrument, the seconds of a step, the steps in quotes, and a gain");
    const Instrument* instrument = findInstrument(words[0].value);
    const float stepSeconds = std::stof(words[1].value);
    const float gain = hasGain ? std::stof(words[3].value) : 1;
    const std::vector<std::string> steps = split(words[2].value, ' ');
    // Also keeps the layer's length above zero, because read divides by it.
    if (stepSeconds <= 0 || steps.empty())
        throw std::runtime_error("The layer takes no time");

    Score layer{ .seconds = stepSeconds * float(steps.size()) };
    for (size_t index = 0; index < steps.size(); ++index) {
        // A "-" that follows a note was already counted in its length below. One with no note to
        // hold is a rest, like ".".
        if (steps[index] == "." || steps[index] == "-")
            continue;
        size_t length = 1;
        // With steps of 0.25 seconds, "C4 - - E4" makes C4 last 0.75 seconds and starts E4 at
        // 0.75.
        while (index + length < steps.size() && steps[index + length] == "-")
            ++length;

        const std::vector<std::string> chord = split(steps[index], '+');
        for (const std::string& note : chord) {
            // "C4>C5" glides from the first pitch to the second. Without a ">", find gives npos,
            // and npos + 1 wraps to 0, so both ends are the whole note. Dividing by the root of
            // the chord's size keeps its power near that of a single note.
            layer.notes.push_back({ instrument, stepSeconds * float(index), stepSeconds * float(length),
                hertzOf(note.substr(0, note.find('>'))), hertzOf(note.substr(note.find('>') + 1)),
                gain / std::sqrt(float(chord.size())) });
        }
    }
    return layer;
}

}

Score Score::read(const Line& line)
{
    Score score;
    const std::vector<Word> words = line.getWords();
    score.loops = words.size() > 1 && words[1].value == "loop";

    std::vector<Score> layers;
    // The layer on the line itself may be left out if there are children. The name must be there,
    // as subspan skips it unchecked.
    if (const auto rest = std::span(words).subspan(score.loops ? 2 : 1); !rest.empty())
        line.blame([&] { layers.push_back(readLayer(rest)); });
    for (const Line& child : line.children)
        child.blame([&] { layers.push_back(readLayer(child.getWords())); });
    if (layers.empty())
        line.fail("The sound has no layer");

    score.seconds = std::ranges::max(layers, {}, &Score::seconds).seconds;
    for (const Score& layer : layers) {
        // No layer is longer than the score, so there is at least one round. Rounding absorbs
        // float errors: 8 seconds hold a layer of 2 seconds 4 times. A layer repeats evenly only
        // if its length divides the longest.
        const long rounds = score.loops ? std::lround(score.seconds / layer.seconds) : 1;
        for (long round = 0; round < rounds; ++round) {
            for (Note note : layer.notes) {
                note.start += float(round) * layer.seconds;
                score.notes.push_back(note);
            }
        }
    }
    return score;
}

}
