/*
 * Builds a shader program for each row of a table and keeps it in the engine's program cache under
 * the row's name. Each row gives only the body of main(); fmt sets it into the common fragment
 * frame, where the doubled braces come out single. The bodies read their parameters from the
 * sprite's colour, which reaches them as `tint`. Looking a shader up turns the enumerator into a
 * row and the row into the cache's key, so registerShaders has to run first.
 */
#include "game/ui/shaders/Shaders.h"

#include "engine/base/Log.h"
#include "engine/graphics/ProgramCache.h"

#include <cmath>

namespace korvan {

using engine::Program;
using engine::ProgramCache;

namespace {

// Texels arrive multiplied by their alpha. Mixes that only weigh the channels work on them as they are; the others
// take the alpha out first.
constexpr const char* FRAGMENT_FRAME = R"(
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
uniform sampler2D u_texture;

void main()
{{
    vec4 tex = texture2D(u_texture, v_texCoord);
    vec4 tint = v_fragmentColor;
    {}
}}
)";

// The weights add up to 1, so the light of a multiplied texel can't exceed its alpha and needs no
// clamp.
constexpr const char* GREYSCALE = R"(
    float light = dot(tex.rgb, vec3(0.299, 0.587, 0.114));
    gl_FragColor = vec4(vec3(light), tex.a) * tint.a;
)";

constexpr const char* PLAIN = "gl_FragColor = tex;";

// Red is raised by 1.2 and could pass the alpha, which a multiplied colour mustn't, hence the min:
// opaque white gives (1.2, 1.0, 0.8) and ends as (1.0, 1.0, 0.8).
constexpr const char* SEPIA = R"(
    vec3 sepia = dot(tex.rgb, vec3(0.299, 0.587, 0.114)) * vec3(1.2, 1.0, 0.8);
    gl_FragColor = vec4(min(sepia, tex.a), tex.a) * tint.a;
)";

// A straight line from black to white. With green 0.2 and blue 0.1, opaque black becomes 0.2 and
// opaque white 0.2 + 0.7 = 0.9.
constexpr const char* CONTRAST = R"(
    gl_FragColor = vec4(tint.g * tex.a + (1.0 - tint.g - tint.b) * tex.rgb, tex.a);
)";

constexpr const char* FLAT_COLOR = "gl_FragColor = vec4(tint.rgb, 1.0) * tint.a * tex.a;";

// Goes from RGB to hue, saturation and value, shifts them, and goes back. GUARD keeps the
// divisions from zero, for clear texels as for grey or black ones. Red is added to the hue as a
// part of a full turn; green and blue are doubled, so a half leaves saturation and value as they
// are.
constexpr const char* HSB_ADJUST = R"(
    const float GUARD = 0.0001;
    vec3 c = tex.rgb / max(tex.a, GUARD);
    vec4 p = mix(vec4(c.bg, -1.0, 2.0 / 3.0), vec4(c.gb, 0.0, -1.0 / 3.0), step(c.b, c.g));
    vec4 q = mix(vec4(p.xyw, c.r), vec4(c.r, p.yzx), step(p.x, c.r));
    float range = q.x - min(q.w, q.y);

    float hue = mod(abs(q.z + (q.w - q.y) / (6.0 * range + GUARD)) + tint.r, 1.0);
    float saturation = clamp(range / (q.x + GUARD) * 2.0 * tint.g, 0.0, 1.0);
    float value = clamp(q.x * 2.0 * tint.b, 0.0, 1.0);

    vec3 pure = clamp(abs(fract(hue + vec3(1.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    gl_FragColor = vec4(value * mix(vec3(1.0), pure, saturation), 1.0) * tex.a * tint.a;
)";

// The name is the key in the cache, and differs from the enumerator's.
struct Source {
    std::string_view name;
    const char* fragment;
};

// In the order of the enumeration.
constexpr Source SOURCES[] = {
    { "KorvanColorPositionShader", GREYSCALE },
    { "KorvanTextureNoMvpShader", PLAIN },
    { "KorvanTexturePositionShader", PLAIN },
    { "KorvanTextureSepiaShader", SEPIA },
    { "KorvanContrastShader", CONTRAST },
    { "KorvanTextureFlatColorShader", FLAT_COLOR },
    { "KorvanTextureHSBAdjustShader", HSB_ADJUST },
};

// Divides as floats, since whole numbers would drop the fraction: 90 of 360 gives 63.75, so 64.
// The part must lie between 0 and the whole to fit the byte.
uint8_t shareOf255(int part, int whole)
{
    return static_cast<uint8_t>(std::lround(static_cast<float>(part) / static_cast<float>(whole) * 255));
}

}

bool registerShaders()
{
    // Stops at the first failure; the programs added before it stay in the cache.
    for (const Source& source : SOURCES) {
        auto program = Program::create(
            Program::VERTEX_TEXT, fmt::format(FRAGMENT_FRAME, source.fragment), Program::Output::Premultiplied);
        if (!program) {
            engine::logError("The shader program {} doesn't build", source.name);
            return false;
        }
        ProgramCache::getInstance().add(source.name, program);
    }
    return true;
}

// The enumerator's value is the index, so a row out of place would quietly give another shader's
// effect.
Program* getShader(Shader shader)
{
    return ProgramCache::getInstance().find(SOURCES[static_cast<size_t>(shader)].name);
}

// Hue may be negative down to -360: -90 becomes 270 and is stored as 191. For the other two, -100
// gives 0, 0 gives 128, which the shader doubles to about 1, and 100 gives 255.
engine::Color KRVTextureHSBAdjustShader::getColorParameter(int hue, int saturation, int value)
{
    return { shareOf255(hue < 0 ? hue + 360 : hue, 360), shareOf255(saturation + 100, 200),
        shareOf255(value + 100, 200) };
}

}
