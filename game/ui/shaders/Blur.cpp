/*
 * Blurs a sprite by giving it a shader program with a set of bell-shaped weights. createBlur goes
 * further and draws the blurred sprite once into a texture, from which it makes a new sprite. The
 * weights cover the centre and one side, and the program gets them together with the radius and
 * the step between samples.
 */
#include "game/ui/shaders/Blur.h"

#include "engine/graphics/Program.h"
#include "engine/graphics/nodes/RenderTexture.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float BELL_STEEPNESS = -4.4999995f; // three standard deviations reach the last weight
constexpr float BELL_AREA = 0.8355428f;
constexpr int COPY_RADIUS = 64;
constexpr int WEIGHTS_IN_SHADER = 128;
// Steps along both axes at once, so 64 samples reach some 6 pixels each way on either axis.
constexpr Point COPY_DIRECTION{ 0.1, 0.1 };

std::string pathOf(Resources::Shader text, const AssetToken& token)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(text));
}

}

void Blur::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Shader::BlurVertex));
    files.insert(Resources::getPath(Resources::Shader::BlurFragment));
}

void Blur::calculateGaussianWeights(std::span<Point> weights)
{
    if (weights.empty())
        return;
    auto count = static_cast<float>(weights.size());
    weights[0] = { 1, 0 };
    for (size_t index = 1; index < weights.size(); ++index) {
        // A single weight skips the loop, which avoids dividing by 0, and stays 1.
        float distance = static_cast<float>(index) / (count - 1);
        weights[index] = { std::exp(BELL_STEEPNESS * distance * distance) / (count * BELL_AREA), 0 };
        // The centre keeps what the two sides leave of 1. With three weights the others are about
        // 0.130 and 0.004, and the centre ends at about 0.732.
        weights[0].x -= 2 * weights[index].x;
    }
}

bool Blur::toBlur(
    Sprite& sprite, Point pixelSize, Point direction, int radius, std::vector<Point> weights, const AssetToken& token)
{
    auto program = Program::createFromFiles(pathOf(Resources::Shader::BlurVertex, token),
        pathOf(Resources::Shader::BlurFragment, token), Program::Output::Premultiplied);
    // Leaves before the sprite is touched, so it goes on being drawn as it was.
    if (!program)
        return false;
    program->setUniform("pixelSize", pixelSize);
    program->setUniform("direction", direction);
    program->setUniform("radius", radius);
    program->setUniform("weights", std::move(weights));
    sprite.setProgram(program);
    return true;
}

Ref<Sprite> Blur::createBlur(Sprite& sprite, const AssetToken& token)
{
    Size size = sprite.getContentSize();
    auto canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    // Checked before the sprite is changed, so a null result leaves the original as it was.
    if (!canvas)
        return nullptr;

    std::vector<Point> weights(WEIGHTS_IN_SHADER);
    // Fills the first 64 of the 128 entries, as many as the radius passed below.
    calculateGaussianWeights(std::span(weights).first(COPY_RADIUS));
    // The result isn't needed: without a program the copy is still made, just not blurred.
    toBlur(sprite, { 1 / size.width, 1 / size.height }, COPY_DIRECTION, COPY_RADIUS, std::move(weights), token);

    // A texture that is drawn into lies upside down.
    sprite.setFlippedY(true);
    sprite.setPosition(size.center());
    canvas->render({ &sprite });
    return Sprite::createWithTexture(canvas->getTexture());
}

}
