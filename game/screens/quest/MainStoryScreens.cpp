// How the story's screens are made and put on the stage, with their music and their air.
#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/ChapterScene.h"
#include "game/screens/quest/world/MainStoryScene.h"
#include "game/screens/quest/world/SectionScene.h"
#include "game/screens/quest/world/SubStoryMenuLayer.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float WORLD_FADE_SECONDS = 0.7f;

template <class Scene>
AssetNames getFilesOf()
{
    AssetNames files = filesOf<Scene>();
    // setParticleForMe later draws on the token of the opened scene, so each story scene has to
    // fetch these along with its own files.
    World::addParticleFiles(files);
    return files;
}
}

void MainStoryManager::getRequiredAssets(AssetNames& files)
{
    ChapterScene::getRequiredAssets(files);
}

void MainStoryManager::enter(State entered)
{
    switch (entered) {
    case State::SHOW_MAINSTORY: return openScene(getFilesOf<MainStoryScene>(), MainStoryScene::create);
    case State::SHOW_CHAPTER_SCENE: return openScene(getFilesOf<ChapterScene>(), ChapterScene::create);
    case State::SHOW_SECTION_SCENE: return openScene(getFilesOf<SectionScene>(), SectionScene::create);
    case State::SHOW_SIDESTORY:
    case State::SHOW_SIDESTORY_WITH_SECTION: return openSideStories();
    case State::PREV_CHAPTER: return selectNeighbourChapter(-1);
    case State::NEXT_CHAPTER: return selectNeighbourChapter(1);
    case State::NONE:
    case State::IDLE:
    case State::READY: return;
    }
}

// A scene that can't show the selection isn't made.
void MainStoryManager::openScene(const AssetNames& files, SceneMaker create)
{
    openScreen(Asker([this] { request(State::READY); }), files, [=, this](const AssetToken& token) {
        request(State::READY);
        // Kept before the scene is made, so a scene that asks for its particles while it is built
        // gets them from its own files.
        sceneToken = token;
        const Ref<SceneBase> scene = create(token);
        // The old scene stays on the stage and in currentScene; only the selection is dropped.
        if (!scene)
            return resetSelectData();
        currentScene = scene;
        // One may still lie pushed over a finished battle.
        const bool entersWorld = runningSceneAs<MainStoryScene>() && dynamic_cast<ChapterScene*>(scene.get());
        replaceAllScenes(scene, entersWorld ? Transition::fadeThroughBlack(WORLD_FADE_SECONDS) : Transition());
    });
}

void MainStoryManager::openSideStories()
{
    const Asker asker([this] { request(State::READY); });
    openScreen(asker, filesOf<SubStoryMenuLayer>(), [this](const AssetToken& token) {
        const auto menu = SubStoryMenuLayer::create(token);
        // Unlike the scenes, which ask for READY as soon as their files are there, the side
        // stories hold their state until the menu goes.
        menu->setOnWillDismissCallback([this] {
            selected.sideStory.clear();
            request(State::READY);
        });
        // Holds the menu by plain pointer, since the menu keeps this callback and a Ref would make
        // it own itself. Section and slide are copied now, as the manager's fields may change
        // before the menu has come in.
        menu->setOnDidFinishedShowCallback([menu = menu.get(), section = pendingSideStory, slides = slidesSideStories] {
            menu->openSection(section, slides);
        });
        if (slidesSideStories)
            menu->show();
        else
            menu->showWithoutAnimation(false);
    });
}

// The world may have changed again by the time its music is there.
void MainStoryManager::switchBGM()
{
    AssetNames files;
    World::addMusicFiles(files);
    AssetFileUtils::prepareAssets(files, [this](const AssetToken& token) {
        // A selection that no World goes by gets the default music.
        if (const World* world = World::find(selected.scenario))
            world->playMusic(token);
        else
            BgmEngine::getInstance()->playDefaultBGM(true);
    });
}

void MainStoryManager::setParticleForMe(Node& scene, int zOrder, int tag) const
{
    // Adds nothing when the selection has no World. The token is that of the scene opened last, so
    // the particles are meant for that scene.
    if (const World* world = World::find(selected.scenario))
        world->addParticles(scene, sceneToken, zOrder, tag);
}

}
