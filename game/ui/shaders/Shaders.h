#pragma once

#include "engine/base/Color.h"
#include "engine/graphics/Program.h"

namespace korvan {

// The game's own shader programs. None has a uniform: a sprite's colour carries the parameters.
enum class Shader {
    KRVColorPositionShader, // greyscale
    KRVTextureNoMVPShader, // the texture as it is; colour and opacity don't show
    KRVTexturePositionShader, // the same for batch nodes
    KRVTextureSepiaShader,
    ContrastShader, // green is the level of black, blue how far white is pulled down
    KRVTextureFlatColorShader, // a silhouette in the sprite's colour
    KRVTextureHSBAdjustShader, // the colour comes from getColorParameter
};

// Builds all of them into the engine's program cache. False, with the name in the log, when one doesn't build.
bool registerShaders();

// Null, which a sprite takes for the default, until they are registered.
engine::Program* getShader(Shader shader);

struct KRVTextureHSBAdjustShader {
    // Hue in degrees; saturation and value from -100 to 100.
    static engine::Color getColorParameter(int hue, int saturation, int value);
};

}
