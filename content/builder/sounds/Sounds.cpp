/*
 * Registers an output for each name that a line in the sound sources stands for, with a function
 * that makes its bytes. A name ending in ".ckb" becomes a bank of clips from the line's children;
 * any other is synthesized and encoded as Vorbis. Both ways share samplesOf, which blames the line
 * for a score that can't be read or synthesized.
 */
#include "content/builder/Steps.h"
#include "content/builder/sounds/Synthesizer.h"
#include "content/builder/sounds/Vorbis.h"
#include "content/builder/source/Family.h"
#include "engine/audio/AudioBank.h"

namespace content {

namespace {

// Sounds that share a line climb a pentatonic scale, so that they differ and still go together.
constexpr float VARIANT_SEMITONES[] = { 0, 2, 4, 7, 9 };

struct Variant {
    std::string name;
    float semitones = 0;
};

std::vector<Variant> variantsOf(const Line& line)
{
    std::vector<Variant> variants;
    for (const Line& member : expandFamilies({ line })) {
        // The index is the number of variants so far: the first keeps its pitch, the third is 4
        // semitones higher, and a sixth starts over at 0.
        variants.push_back(
            { member.getWords().at(0).value, VARIANT_SEMITONES[variants.size() % std::size(VARIANT_SEMITONES)] });
    }
    return variants;
}

std::string recipeOf(const Line& line)
{
    // Includes all lines below, at any depth, so that a change in a layer or a bank's entry
    // changes the recipe too.
    std::string recipe = line.text + "\n";
    for (const Line& child : line.children)
        recipe += " " + recipeOf(child);
    return recipe;
}

std::vector<float> samplesOf(const Line& line, const Variant& variant)
{
    std::vector<float> samples;
    line.blame([&] { samples = synthesize(Score::read(line), variant.semitones); });
    return samples;
}

std::string makeBank(const Line& bank)
{
    engine::AudioBank::Clips clips;
    for (const Line& entry : bank.children) {
        for (const Variant& variant : variantsOf(entry)) {
            engine::AudioBank::Clip& clip = clips[variant.name] = { SOUND_SAMPLE_RATE };
            // synthesize keeps samples within 0.5 of zero, so the product stays near 16383 at most
            // and fits the 16 bits.
            for (float sample : samplesOf(entry, variant))
                clip.samples.push_back(int16_t(sample * INT16_MAX));
        }
    }
    return engine::AudioBank::pack(clips);
}

}

void buildSounds(Build& build)
{
    for (const Path& file : build.findSources("sounds", ".txt")) {
        for (const Line& line : readLines(file)) {
            for (const Variant& variant : variantsOf(line)) {
                // The line and the variant are captured by value, so the function doesn't depend
                // on the loops' variables.
                build.make(variant.name, recipeOf(line), [line, variant] {
                    const bool isBank = variant.name.ends_with(".ckb");
                    return isBank ? makeBank(line) : encodeVorbis(samplesOf(line, variant), SOUND_SAMPLE_RATE);
                });
            }
        }
    }
}

}
