#include "game/ui/animation/ParticleBatch.h"

#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "engine/scene/View.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Random.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int HIGHEST_DRAW = 99;
constexpr float DEGREES_PER_SECOND = 180;
}

bool ParticleBatch::init(const AssetToken& token, const std::string& sheet, const std::string& texture,
    const std::vector<std::string>& frameNames)
{
    auto* files = autoasset::AutoAsset::getInstance();
    setTexture(TextureCache::getInstance().load(files->getAssetPath(token, texture)));
    if (!getTexture())
        return false;
    setBlend(Blend::ADDITIVE);

    auto& cache = SpriteFrameCache::getInstance();
    if (const std::string sheetPath = sheet.empty() ? "" : files->getAssetPath(token, sheet); !sheetPath.empty())
        cache.addSheet(sheetPath, getTexture());
    for (const std::string& name : frameNames) {
        if (auto frame = cache.find(name)) {
            largestSide = std::max({ largestSide, frame->getRect().size.width, frame->getRect().size.height });
            kinds.push_back({ frame, {} });
        }
    }
    cache.removeFramesOf(getTexture());
    return true;
}

void ParticleBatch::addParticle(bool atTheTop)
{
    Random* random = Random::getInstance();
    int index = random->getRandomInt(0, HIGHEST_DRAW) % static_cast<int>(kinds.size());
    Kind& kind = kinds[index];
    if (kind.pool.empty())
        kind.pool.push_back(Sprite::createWithFrame(kind.frame));
    Ref<Node> particle = std::move(kind.pool.back());
    kind.pool.pop_back();

    Size screen = visibleSize();
    float halfHeight = particle->getContentSize().height / 2;
    particle->setPosition({ random->getRandomInt(0, static_cast<int>(screen.width) - 1),
        atTheTop ? screen.height + halfHeight : -halfHeight });
    addChild(particle, index + 1);
}

float ParticleBatch::wayOf(const Node& particle, float seconds)
{
    return seconds * POINTS_PER_SECOND * static_cast<float>(particle.getLocalZOrder());
}

void ParticleBatch::spin(Node& particle, float seconds)
{
    particle.setRotation(std::fmod(particle.getRotation() + seconds * DEGREES_PER_SECOND, 360.f));
}

void ParticleBatch::recycle(Node& particle)
{
    kinds[particle.getLocalZOrder() - 1].pool.emplace_back(&particle);
    particle.removeFromParent();
}

}
