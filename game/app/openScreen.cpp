#include "game/app/openScreen.h"

#include "engine/frame/Agenda.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Visit.h"

namespace korvan {

using namespace engine;

namespace {

WeakRef<Scene> fadingScene;

// How many things have been opened. Of two that are asked for at once, the later finds by it that it comes too late.
int openings = 0;

bool isInFront(const Node* node)
{
    while (node && node->getParent())
        node = node->getParent();
    const Scene* front = Director::getInstance().getFrontScene();
    return node == front && front != fadingScene.lock().get();
}

void openUnlessLate(
    int openingsBefore, const Node* asker, const std::function<void()>& open, const std::function<void()>& free)
{
    if (openings != openingsBefore || !isInFront(asker))
        return giveUp(free);
    ++openings;
    open();
}

// Frees who asked, also when nobody hears of the files any more: then it dies with the callback that held it.
struct Lock {
    explicit Lock(std::function<void()> free)
        : free(std::move(free))
    {
    }
    Lock(const Lock&) = delete;
    ~Lock() { callIfSet(free); }

    std::function<void()> free;
};

}

void fetchFiles(const Asker& asker, const AssetNames& files, std::function<void(const AssetToken&)> open)
{
    const auto lock = std::make_shared<Lock>(asker.free);
    const auto onFetched = [=, node = asker.node, before = openings](const AssetToken& token) {
        openUnlessLate(before, node, [&] { open(token); }, std::exchange(lock->free, nullptr));
    };
    AssetFileUtils::prepareAssets(files, whileAlive(asker.node, onFetched));
}

void moveInNextFrame(std::function<void()> move, std::function<void()> free)
{
    struct Move {
        std::function<void()> make;
        std::function<void()> free;
        WeakRef<Scene> scene = Director::getInstance().getFrontScene();
        int openingsBefore = openings;
    };
    static auto* agenda = new Agenda;
    static Move next;

    callIfSet(std::exchange(next, { std::move(move), std::move(free) }).free);
    agenda->once("move", 0, [] {
        const Move made = std::exchange(next, {});
        openUnlessLate(made.openingsBefore, made.scene.lock().get(), made.make, made.free);
    });
}

void giveUp(const std::function<void()>& free)
{
    const Scene* front = Director::getInstance().getFrontScene();
    if (front && front->areListenersPaused())
        Director::getInstance().enterAgain();
    callIfSet(free);
}

void replaceAllScenes(Ref<Scene> scene, Transition transition)
{
    Director::getInstance().popToRootScene();
    Director::getInstance().replaceScene(std::move(scene), transition);
}

void closeEveryWay()
{
    fadingScene = Director::getInstance().getFrontScene();
    Visit::endAll();
}

}
