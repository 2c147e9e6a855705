#include "game/ui/animation/GeneralParticleLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Random.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int SPAWN_ACTION = 1;
constexpr int HIGHEST_DRAW = 99;
constexpr float DRIFT_PER_SCROLL = -0.1f;
constexpr float FALL_PER_SECOND = 30; // times the velocity and the z-order
constexpr float DEGREES_PER_SECOND = 180;
}

Ref<GeneralParticleLayer> GeneralParticleLayer::create(const AssetToken& token, const std::string& sheet,
    const std::string& texture, const std::vector<std::string>& frameNames, int particlesPerSecond, Point velocity)
{
    return engine::create<GeneralParticleLayer>(token, sheet, texture, frameNames, particlesPerSecond, velocity);
}

bool GeneralParticleLayer::init(const AssetToken& assets, const std::string& sheet, const std::string& texture,
    const std::vector<std::string>& frameNames, int rate, Point drift)
{
    token = assets;
    particlesPerSecond = rate;
    velocity = drift;

    auto* files = autoasset::AutoAsset::getInstance();
    batchNode = SpriteBatchNode::create(files->getAssetPath(token, texture));
    if (!batchNode)
        return false;
    batchNode->setBlend(Blend::ADDITIVE);
    addChild(batchNode);

    loadKinds(sheet.empty() ? "" : files->getAssetPath(token, sheet), frameNames);
    resumeNewParticle();
    return true;
}

void GeneralParticleLayer::loadKinds(const std::string& sheetPath, const std::vector<std::string>& frameNames)
{
    auto& cache = SpriteFrameCache::getInstance();
    if (!sheetPath.empty())
        cache.addSheet(sheetPath, batchNode->getTexture());
    for (const std::string& name : frameNames) {
        if (auto frame = cache.find(name)) {
            maxFrameSize = std::max({ maxFrameSize, frame->getRect().size.width, frame->getRect().size.height });
            kinds.push_back({ frame, {} });
        }
    }
    cache.removeFramesOf(batchNode->getTexture());
}

void GeneralParticleLayer::pauseNewParticle()
{
    stopActionByTag(SPAWN_ACTION);
}

void GeneralParticleLayer::resumeNewParticle()
{
    using namespace actions;
    if (kinds.empty() || particlesPerSecond <= 0 || getActionByTag(SPAWN_ACTION))
        return;
    float interval = 1 / static_cast<float>(particlesPerSecond);
    runAction(forever(sequence({ call([this] { addNewParticle(); }), delay(interval) })), SPAWN_ACTION);
}

void GeneralParticleLayer::addNewParticle()
{
    if (UserSettings::isBattleLightweightMode())
        return;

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
        velocity.y < 0 ? screen.height + halfHeight : -halfHeight });
    batchNode->addChild(particle, index + 1);
}

void GeneralParticleLayer::update(float seconds, float scroll)
{
    if (UserSettings::isBattleLightweightMode())
        return;

    for (auto& particle : batchNode->getChildren()) {
        if (!moveInsideBand(*particle, seconds, scroll))
            recycleList.push_back(particle);
    }
    for (auto& particle : recycleList) {
        particle->removeFromParent();
        kinds[particle->getLocalZOrder() - 1].pool.push_back(particle);
    }
    recycleList.clear();
}

// False, without moving it, when the particle would leave at the top or the bottom.
bool GeneralParticleLayer::moveInsideBand(Node& particle, float seconds, float scroll) const
{
    Size screen = visibleSize();
    float fall = seconds * FALL_PER_SECOND * static_cast<float>(particle.getLocalZOrder());
    Point position = particle.getPosition() + Point(scroll * DRIFT_PER_SCROLL * velocity.x, fall * velocity.y);
    if (position.y <= -maxFrameSize || position.y >= screen.height + maxFrameSize)
        return false;

    if (position.x < -maxFrameSize)
        position.x += screen.width + maxFrameSize;
    particle.setPosition(position);
    particle.setRotation(std::fmod(particle.getRotation() + seconds * DEGREES_PER_SECOND, 360.f));
    return true;
}

}
