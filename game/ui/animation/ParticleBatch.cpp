/*
 * Turns the sprite frames of one texture into ready quads, then draws any number of light records
 * with them. A successful init fills the kinds, and a particle refers to its kind only by index,
 * so the kinds must stay put while particles live. The caller adds particles, then moves, spins
 * and drops them through keepParticlesIf. At the drawing, each record becomes a transform for its
 * kind's quad.
 */
#include "game/ui/animation/ParticleBatch.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "engine/scene/View.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Random.h"

#include <numbers>

namespace korvan {

using namespace engine;

namespace {
constexpr int HIGHEST_DRAW = 99;
constexpr float DEGREES_PER_SECOND = 180;
}

void ParticleBatch::Particle::spin(float seconds)
{
    rotation += seconds * DEGREES_PER_SECOND;
    // Wraps only from a full turn on: 350 degrees and a tenth of a second give 368, which becomes
    // 8.
    if (rotation >= 360)
        rotation = std::fmod(rotation, 360.f);
}

bool ParticleBatch::init(const AssetToken& token, const std::string& sheet, const std::string& textureName,
    const std::vector<std::string>& frameNames)
{
    auto* files = autoasset::AutoAsset::getInstance();
    texture = TextureCache::getInstance().load(files->getAssetPath(token, textureName));
    if (!texture)
        return false;
    setBlend(Blend::ADDITIVE);

    auto& cache = SpriteFrameCache::getInstance();
    if (const std::string sheetPath = files->getAssetPath(token, sheet); !sheetPath.empty())
        cache.addSheet(sheetPath, texture);
    for (const std::string& name : frameNames) {
        if (auto frame = cache.find(name)) {
            const TextureRegion& region = frame->getRegion();
            const Size size = region.rect.size;
            largestSide = std::max({ largestSide, size.width, size.height });
            // Starting at the offset minus half the size centres the quad on its origin, apart
            // from the trimming: a 40 by 20 region without offset spans -20 to 20 and -10 to 10.
            kinds.push_back({ region.quadOf(texture, { Point(), size }, { region.offset - size.center(), size }),
                region.untrimmedSize.height });
        }
    }
    // The kinds hold their own quads by now, so the shared cache can let go of the frames.
    cache.removeFramesOf(texture);
    return true;
}

void ParticleBatch::addParticle(bool atTheTop)
{
    Random* random = Random::getInstance();
    // Needs at least one kind, as a remainder by zero is undefined; hasKinds tells.
    const int kind = random->getRandomInt(0, HIGHEST_DRAW) % static_cast<int>(kinds.size());
    const Size screen = visibleSize();
    const float halfHeight = kinds[kind].height / 2;
    // Half the untrimmed height past the edge: for a height of 40 on a 640 high screen, y is 660
    // or -20.
    const Point position{ random->getRandomInt(0, static_cast<int>(screen.width) - 1),
        atTheTop ? screen.height + halfHeight : -halfHeight };
    particles.push_back({ .position = position, .kind = kind });
}

void ParticleBatch::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    const Material material{ texture, getProgram(), getBlend() };
    for (const auto& [position, rotation, kind] : particles) {
        const float radians = rotation * std::numbers::pi_v<float> / 180;
        const float sine = std::sin(radians);
        const float cosine = std::cos(radians);
        const Transform turned{ cosine, -sine, sine, cosine, position.x, position.y };
        renderer.draw(material, kinds[kind].quad, nodeToWorld * turned, getGlobalZOrder());
    }
}

}
