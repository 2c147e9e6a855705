/*
 * Fills the air layer with two particle emitters and a steady supply of short-lived cloud sprites.
 * init picks one set of files, from the chosen music or the defaults, and hands them to addEmitter
 * and loadClouds. The frames that loadClouds leaves in cloudFrames decide whether there are clouds
 * at all, and their texture backs the batch that startCloud adds to. The two asset methods name
 * the same files beforehand, so that the token covers whichever set init picks.
 */
#include "game/screens/home/hub/scenery/HomeCloudLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "engine/particles/ParticleSystem.h"
#include "game/assets/assetPath.h"
#include "game/assets/findTextureOf.h"
#include "game/base/Random.h"
#include "game/base/Resources.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/home/hub/board/Board.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr const char* CLOUD_FRAMES[] = { "home_eff_cloud_00.png", "home_eff_cloud_01.png", "home_eff_cloud_02.png",
    "home_eff_cloud_03.png" };

constexpr float SPAWN_INTERVAL = 1;
constexpr int CLOUDS_PER_SPAWN = 3;
// With three new clouds a second and three seconds of life each, about nine are in the air at
// once.
constexpr float CLOUD_SECONDS = 3;
constexpr float START_SHIFT = 0.33f; // of the screen, to the top right: they drift the other way
constexpr int FARTHEST = 2; // a cloud's z-order is also its speed
constexpr int NEAREST = 4;
// The whole way of a cloud, not its speed per second: depth 2 moves it by (-320, -180) and depth 4
// by (-640, -360), both within CLOUD_SECONDS.
constexpr Point DRIFT_PER_DEPTH{ -160, -90 };

struct AirFiles {
    std::string firstParticles;
    std::string secondParticles;
    std::string cloudSheet;
};

AirFiles getDefaultFiles()
{
    return { Resources::getPath(Resources::Particle::HomeParticle00),
        Resources::getPath(Resources::Particle::HomeParticle01), Resources::getPath(Resources::Image::HomeEffCloud) };
}

AirFiles getFilesOf(const MusicOptionMaster& option)
{
    return { option.getParticlePath1(), option.getParticlePath2(), option.getCloudPath() };
}

void addFiles(AssetNames& files, const AirFiles& air)
{
    files.insert({ air.firstParticles, air.secondParticles, air.cloudSheet });
}

// Gives 0 to end - 1, so `end` must be at least 1.
int randomBelow(auto end)
{
    return Random::getInstance()->getRandomInt(0, static_cast<int>(end) - 1);
}

}

void HomeCloudLayer::getRequiredAssets(AssetNames& files)
{
    addFiles(files, getDefaultFiles());
}

void HomeCloudLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& option : MusicOptionMaster::getCurrentAndFuture())
        addFiles(files, getFilesOf(*option));
}

bool HomeCloudLayer::init(const AssetToken& token, bool useDefaults)
{
    const auto option = HomeMusic::getChosen();
    const AirFiles air = useDefaults || !option ? getDefaultFiles() : getFilesOf(*option);
    addEmitter(token, air.firstParticles);
    addEmitter(token, air.secondParticles);
    loadClouds(token, air.cloudSheet);
    // Without frames the layer still counts as made and keeps its sparks. Leaving here also keeps
    // startCloud from picking out of an empty list.
    if (cloudFrames.empty())
        return true;

    // One texture serves the whole batch, since loadClouds takes every frame from a single sheet.
    cloudBatch = add(SpriteBatchNode::createWithTexture(cloudFrames.front()->getTexture()));
    cloudBatch->setBlend(Blend::ADDITIVE);
    schedule("startCloud", SPAWN_INTERVAL, [this] {
        for (int cloud = 0; cloud < CLOUDS_PER_SPAWN; ++cloud)
            startCloud();
    });
    return true;
}

void HomeCloudLayer::addEmitter(const AssetToken& token, const std::string& name)
{
    auto emitter = name.empty() ? nullptr : ParticleSystem::create(assetPath(token, name));
    if (!emitter)
        return;
    // A scale of -1 turns the effect half round about the top right corner.
    emitter->setPosition({ visibleSize().width, visibleSize().height });
    emitter->setScale(-1);
    emitter->setBlend(Blend::ADDITIVE);
    addChild(emitter);
}

// Every music's sheet uses the same frame names, so none may stay in the cache.
void HomeCloudLayer::loadClouds(const AssetToken& token, const std::string& sheetName)
{
    SpriteFrameCache& cache = SpriteFrameCache::getInstance();
    const std::string path = assetPath(token, sheetName);
    const std::string picture = assetPath(token, findTextureOf(sheetName));
    const Ref<Texture> texture = picture.empty() ? nullptr : TextureCache::getInstance().load(picture);
    if (!texture || !cache.addSheet(path, texture))
        return;
    for (const char* name : CLOUD_FRAMES)
        if (auto frame = cache.find(name))
            cloudFrames.push_back(frame);
    // The Refs in cloudFrames keep the frames alive after the cache has dropped them.
    cache.removeSheet(path);
}

void HomeCloudLayer::startCloud()
{
    // On a side of 1000 this gives 330 to 1329, so some clouds start beyond the edge and drift
    // into view.
    auto startAlong = [](float side) { return std::trunc(randomBelow(side) + START_SHIFT * side); };
    const int depth = Random::getInstance()->getRandomInt(FARTHEST, NEAREST);

    auto cloud = Sprite::createWithFrame(cloudFrames[randomBelow(cloudFrames.size())]);
    cloud->setPosition({ startAlong(visibleSize().width), startAlong(visibleSize().height) });
    cloud->setOpacity(0);
    // Both halves together last as long as the drift, so a cloud has faded out when removeSelf
    // takes it from the batch.
    auto comeAndGo = sequence({ fadeIn(CLOUD_SECONDS / 2), fadeOut(CLOUD_SECONDS / 2) });
    cloud->runAction(
        sequence({ parallel({ moveBy(CLOUD_SECONDS, DRIFT_PER_DEPTH * depth), comeAndGo }), removeSelf() }));
    cloudBatch->addChild(cloud, depth);
}

}
