/*
 * Draws a small sprite with each shader in turn and compares the pixel in its middle with the
 * colour expected over the black stage. The tint reaches the shader as the sprite's colour and
 * opacity, which some shaders use as parameters and others ignore.
 */
#include "engine/graphics/Texture.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/shaders/Shaders.h"
#include "tests/support/Stage.h"

using namespace engine;
using namespace korvan;

TEST(Shaders, PaintTheirColoursAlsoAfterARebuild)
{
    struct Case {
        Shader shader;
        Rgba texel;
        Rgba tint;
        Color overBlack;
    };
    constexpr Rgba RED{ 255, 0, 0 };
    const Case cases[] = {
        { Shader::KRVColorPositionShader, RED, {}, { 76, 76, 76 } },
        { Shader::KRVTextureNoMVPShader, RED, { 0, 0, 0, 10 }, { 255, 0, 0 } },
        { Shader::KRVTexturePositionShader, RED, { 0, 0, 0, 10 }, { 255, 0, 0 } },
        { Shader::KRVTextureSepiaShader, RED, {}, { 91, 76, 61 } },
        { Shader::ContrastShader, RED, { 0, 51, 102, 10 }, { 153, 51, 51 } },
        { Shader::KRVTextureFlatColorShader, { 255, 0, 0, 128 }, { 0, 200, 100 }, { 0, 100, 50 } },
        { Shader::KRVTextureHSBAdjustShader, RED,
            withAlpha(KRVTextureHSBAdjustShader::getColorParameter(120, 0, -50), 255), { 0, 128, 0 } },
    };
    support::Stage stage;
    ASSERT_TRUE(registerShaders());
    for (auto& [shader, texel, tint, expected] : cases) {
        auto sprite = stage.add(Sprite::createWithTexture(Texture::create(Image(8, 8, texel))));
        sprite->setPosition(visibleSize().center());
        sprite->setProgram(getShader(shader));
        sprite->setColor(tint.rgb());
        sprite->setOpacity(tint.a);
        Rgba seen = stage.capture().getPixel(568, 320);
        // The three channel differences are added up, so rounding may cost 4 in all.
        EXPECT_LE(std::abs(seen.r - expected.r) + std::abs(seen.g - expected.g) + std::abs(seen.b - expected.b), 4)
            << int(shader);
        sprite->removeFromParent();
    }
    // Each value is mapped to a byte. Hue -135 wraps to 225, and 225 / 360 * 255 gives 159;
    // saturation -40 gives 60 / 200 * 255, or 77; brightness 0 lies in the middle at 128.
    EXPECT_EQ(KRVTextureHSBAdjustShader::getColorParameter(-135, -40, 0), (Color{ 159, 77, 128 }));
}
