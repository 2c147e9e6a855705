/*
 * Makes two game files from each line of the particle sources: the picture of one particle and the
 * property list of its emitter. The line's drawing goes to the painter, with a glow where there is
 * none, and its options go to describeEmitter. That translates them into the keys of the list,
 * mostly by way of the SETTINGS table, and fills in defaults for those left out.
 */
#include "content/builder/PropertyList.h"
#include "content/builder/Steps.h"
#include "content/builder/drawing/Painter.h"
#include "content/builder/source/Family.h"
#include "content/builder/source/Options.h"
#include "game/base/StringUtil.h"

namespace content {

namespace {

constexpr PixelSize PARTICLE_SIZE{ 64, 64 };

// OpenGL's blend factors.
constexpr int ONE = 1;
constexpr int ONE_MINUS_SOURCE_ALPHA = 0x303;

// An option of two numbers with a sign between them, mostly a value and how far it may vary.
struct Setting {
    const char* option;
    const char* otherwise;
    char sign;
    const char* firstKey;
    const char* secondKey;
};

// With these rows "2~0.5" for life gives a particleLifespan of 2 and a variance of 0.5, and
// "0,-50" for gravity gives gravityx 0 and gravityy -50.
constexpr Setting SETTINGS[] = {
    { "life", "2", '~', "particleLifespan", "particleLifespanVariance" },
    { "angle", "90", '~', "angle", "angleVariance" },
    { "speed", "40", '~', "speed", "speedVariance" },
    { "size", "24", '~', "startParticleSize", "startParticleSizeVariance" },
    { "endSize", "-1", '~', "finishParticleSize", "finishParticleSizeVariance" },
    { "rotation", "0", '~', "rotationStart", "rotationStartVariance" },
    { "endRotation", "0", '~', "rotationEnd", "rotationEndVariance" },
    { "outward", "0", '~', "radialAcceleration", "radialAccelVariance" },
    { "around", "0", '~', "tangentialAcceleration", "tangentialAccelVariance" },
    { "gravity", "0", ',', "gravityx", "gravityy" },
    { "at", "0", ',', "sourcePositionx", "sourcePositiony" },
    { "spread", "0", ',', "sourcePositionVariancex", "sourcePositionVariancey" },
};

// The list takes each channel as a fraction from 0 to 1, so 255 becomes 1 and 51 becomes 0.2.
void addColor(PropertyList& list, const std::string& key, engine::Rgba color)
{
    list.add(key + "Red", color.r / 255.0).add(key + "Green", color.g / 255.0).add(key + "Blue", color.b / 255.0);
    list.add(key + "Alpha", color.a / 255.0);
}

std::string describeEmitter(Options options, const std::string& pictureName, const Scope& palette)
{
    PropertyList list;
    for (const Setting& setting : SETTINGS) {
        const auto pair = korvan::StringUtil::split(options.take(setting.option, setting.otherwise), setting.sign);
        list.add(setting.firstKey, palette.number(pair[0]));
        // A lone number leaves the second key at 0. It is written 0.0 to make both branches a
        // double, and so a real in the list.
        list.add(setting.secondKey, pair.size() > 1 ? palette.number(pair[1]) : 0.0);
    }
    const std::string color = options.take("color", "white");
    addColor(list, "startColor", palette.color(color));
    // Without an endColor the start colour is used with "/0" after it, so "white" asks the palette
    // for "white/0".
    addColor(list, "finishColor", palette.color(options.take("endColor", color + "/0")));
    list.add("maxParticles", static_cast<int>(palette.number(options.take("count", "40"))));
    list.add("duration", palette.number(options.take("duration", "-1")));
    list.add("emitterType", 0).add("textureFileName", pictureName).add("blendFuncSource", ONE);
    list.add("blendFuncDestination", options.take("blend", "add") == "add" ? ONE : ONE_MINUS_SOURCE_ALPHA);
    // Comes after the last take, or options still to be read would be refused.
    options.refuseTheRest();
    return list.getDocument();
}

}

void buildParticles(Build& build)
{
    Painter painter(build);
    for (const Path& file : build.findSources("particles", ".txt")) {
        for (const Line& line : expandFamilies(readLines(file))) {
            line.blame([&] {
                std::vector<Word> words = line.getAllWords();
                const Drawing drawing = takeDrawing(words);
                // Each emitter has a picture of its own name beside it: "fire.plist" gets
                // "fire.png". at() throws when the line has no word left.
                const Path picture = Path(words.at(0).value).replace_extension(".png");
                painter.paint(picture, PARTICLE_SIZE, drawing.empty() ? Drawing{ { "", "glow" } } : drawing, line);
                build.write(words[0].value, describeEmitter(Options(words), picture.filename(), painter.getPalette()));
            });
        }
    }
}

}
