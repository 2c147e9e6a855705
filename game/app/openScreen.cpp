#include "game/app/openScreen.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/Visit.h"

namespace korvan {

using namespace engine;

namespace {

WeakRef<Scene> fadingScene;

bool isInFront(const Node* node)
{
    while (node->getParent())
        node = node->getParent();
    return node == Director::getInstance().getFrontScene() && node != fadingScene.lock();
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
    const auto onFetched = [node = asker.node, lock, open = std::move(open)](const AssetToken& token) {
        const auto free = std::exchange(lock->free, nullptr);
        if (isInFront(node))
            open(token);
        else
            callIfSet(free);
    };
    AssetFileUtils::prepareAssets(files, whileAlive(asker.node, onFetched));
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
