#include "game/app/openScreen.h"

#include "engine/frame/Agenda.h"
#include "engine/input/Input.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Lock.h"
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

// False when the asker comes too late. Else whoever waits as well does so from now on.
bool takeTurn(int openingsBefore, const Node* asker)
{
    const bool isInTime = openings == openingsBefore && isInFront(asker);
    openings += isInTime;
    return isInTime;
}

}

void fetchFiles(const Asker& asker, const AssetNames& files, std::function<void(const AssetToken&)> open)
{
    const Hold unopened(asker.free); // also when nobody hears of the files any more
    const auto onFetched = [=, node = asker.node, before = openings](const AssetToken& token) {
        if (!takeTurn(before, node))
            return giveUp(unopened);
        unopened.forget();
        open(token);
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
    Input::getInstance().setEnabled(false);
    agenda->once("move", 0, [] {
        Input::getInstance().setEnabled(true);
        const Move made = std::exchange(next, {});
        if (takeTurn(made.openingsBefore, made.scene.lock().get()))
            made.make();
        else
            giveUp(made.free);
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
