#include "game/app/openScreen.h"

#include "game/assets/AssetFileUtils.h"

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

}

void fetchFiles(const Asker& asker, const AssetNames& files, std::function<void(const AssetToken&)> open)
{
    const auto onFetched = [asker, open = std::move(open)](const AssetToken& token) {
        if (isInFront(asker.node))
            open(token);
        else
            callIfSet(asker.free);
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
}

}
