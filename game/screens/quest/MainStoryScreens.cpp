// How the story's screens are made and put on the stage, with their music and their air.
#include "game/assets/AssetFileUtils.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/Worlds.h"

namespace korvan {

void MainStoryManager::enter(State entered)
{
    switch (entered) {
    case State::PREV_CHAPTER:
        return selectNeighbourChapter(-1);
    case State::NEXT_CHAPTER:
        return selectNeighbourChapter(1);
    default:
        return;
    }
}

// The world may have changed again by the time its music is there.
void MainStoryManager::switchBGM()
{
    AssetNames files;
    World::addMusicFiles(files);
    AssetFileUtils::prepareAssets(files, [this](const AssetToken& token) {
        if (const World* world = World::find(selected.scenario))
            world->playMusic(token);
        else
            BgmEngine::getInstance()->playDefaultBGM(true);
    });
}

void MainStoryManager::setParticleForMe(engine::Node& scene, int zOrder, int tag) const
{
    if (const World* world = World::find(selected.scenario))
        world->addParticles(scene, sceneToken, zOrder, tag);
}

}
