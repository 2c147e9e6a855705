/*
 * Turns a particle property list into a definition and remembers it by path, so that later loads
 * skip the parsing until `forget` drops it. The remembered copy only names its picture; `load`
 * asks the texture cache for the texture each time and puts it into the copy it returns. A file is
 * refused when its particle count or lifespan would be of no use to an emitter.
 */
#include "engine/particles/ParticleDefinition.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/formats/PropertyList.h"

namespace engine {

namespace {

using Definition = ParticleDefinition;

// The variance of each stands under the same key with "Variance" behind it.
constexpr std::pair<const char*, Definition::Spread Definition::*> SPREADS[] = {
    { "particleLifespan", &Definition::life },
    { "angle", &Definition::angle },
    { "startParticleSize", &Definition::startSize },
    { "finishParticleSize", &Definition::endSize },
    { "rotationStart", &Definition::startSpin },
    { "rotationEnd", &Definition::endSpin },
    { "speed", &Definition::speed },
    { "maxRadius", &Definition::startRadius },
    { "minRadius", &Definition::endRadius },
    { "rotatePerSecond", &Definition::degreesPerSecond },
};

// The only factors a file can choose; `readFactor` compares its number with the enumerators' own
// values.
constexpr BlendFactor BLEND_FACTORS[] = { BlendFactor::Zero, BlendFactor::One, BlendFactor::SourceColor,
    BlendFactor::OneMinusSourceColor, BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha,
    BlendFactor::DestinationColor, BlendFactor::OneMinusDestinationColor };

// Without their textures, which the texture cache alone decides to keep.
std::map<std::string, Definition>& knownDefinitions()
{
    static std::map<std::string, Definition> definitions;
    return definitions;
}

BlendFactor readFactor(const PropertyList& list, const std::string& key, BlendFactor otherwise)
{
    // A missing key reads as -1. A number that isn't in the table gives `otherwise`.
    float number = list.getNumber(key, -1);
    auto known =
        std::ranges::find(BLEND_FACTORS, number, [](BlendFactor factor) { return static_cast<float>(factor); });
    return known == std::end(BLEND_FACTORS) ? otherwise : *known;
}

std::array<Definition::Spread, 4> readColor(const PropertyList& list, const std::string& key)
{
    // Here "Variance" stands before the channel and not at the end: "startColorRed" goes with
    // "startColorVarianceRed".
    auto channel = [&](const char* name) {
        return Definition::Spread{ list.getNumber(key + name, 1), list.getNumber(key + "Variance" + name) };
    };
    return { channel("Red"), channel("Green"), channel("Blue"), channel("Alpha") };
}

std::optional<Definition> parse(std::string_view file, std::filesystem::path path)
{
    auto list = PropertyList::parse(file);
    if (!list)
        return std::nullopt;

    // Any emitter type but 0 counts as orbit.
    Definition definition{
        .blend = { readFactor(*list, "blendFuncSource", Blend::NORMAL.source),
            readFactor(*list, "blendFuncDestination", Blend::NORMAL.destination) },
        .maxParticles = static_cast<int>(list->getNumber("maxParticles")),
        .duration = list->getNumber("duration", -1),
        .motion = list->getNumber("emitterType") == 0 ? Definition::Motion::Gravity : Definition::Motion::Orbit,
        .sourceVariance = { list->getNumber("sourcePositionVariancex"), list->getNumber("sourcePositionVariancey") },
        .startColor = readColor(*list, "startColor"),
        .endColor = readColor(*list, "finishColor"),
        .gravity = { list->getNumber("gravityx"), list->getNumber("gravityy") },
        .radialAcceleration = { list->getNumber("radialAcceleration"), list->getNumber("radialAccelVariance") },
        .tangentialAcceleration = { list->getNumber("tangentialAcceleration"),
            list->getNumber("tangentialAccelVariance") },
    };
    for (auto [key, spread] : SPREADS)
        definition.*spread = { list->getNumber(key), list->getNumber(key + std::string("Variance")) };
    // Only the picture's file name counts, and it is looked for beside the definition:
    // "a/fire.plist" naming "b/spark.png" gives "a/spark.png".
    if (std::filesystem::path picture = list->getText("textureFileName"); !picture.empty())
        definition.texturePath = path.replace_filename(picture.filename());

    // The emitter divides by the middle lifespan and takes the count as its ceiling, so neither
    // may be zero or less.
    bool isSound = definition.maxParticles > 0 && definition.maxParticles <= Definition::MOST_PARTICLES
        && definition.life.middle > 0;
    return isSound ? std::optional(definition) : std::nullopt;
}

}

std::optional<ParticleDefinition> ParticleDefinition::load(const std::string& path)
{
    // Only a successful parse is stored, so a damaged file is read and reported again at the next
    // attempt.
    if (!knownDefinitions().contains(path)) {
        auto file = files::read(path);
        auto parsed = file ? parse(*file, path) : std::nullopt;
        if (!parsed) {
            files::reportUnusable("particle file", path);
            return std::nullopt;
        }
        knownDefinitions()[path] = *parsed;
    }

    // This has to be a copy: a texture set on the stored definition would be held there for as
    // long as the path is known.
    ParticleDefinition definition = knownDefinitions()[path];
    // Naming no picture is fine and leaves the texture null, but a named one that can't be loaded
    // fails the whole load.
    if (definition.texturePath.empty())
        return definition;
    definition.texture = TextureCache::getInstance().load(definition.texturePath);
    return definition.texture ? std::optional(definition) : std::nullopt;
}

void ParticleDefinition::forget(const std::string& path)
{
    // The picture isn't touched here; only the numbers are read anew.
    knownDefinitions().erase(path);
}

}
