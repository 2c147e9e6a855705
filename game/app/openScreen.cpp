#include "game/app/openScreen.h"

#include "engine/frame/Agenda.h"
#include "game/app/SceneBase.h"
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
    return node == Director::getInstance().getFrontScene();
}

const Node* getTopLayer(const Scene* scene)
{
    const auto* withLayers = dynamic_cast<const SceneBase*>(scene);
    return withLayers ? withLayers->getTopBackableLayer() : nullptr;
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

Asker Asker::leadingOn() const
{
    Asker asker = *this;
    asker.leadsOn = true;
    return asker;
}

Foreground::Foreground()
    : scene(Director::getInstance().getFrontScene())
{
    if (const Ref<Scene> front = scene.lock())
        layers.assign(front->getChildren().begin(), front->getChildren().end());
}

bool Foreground::hasSameScene() const
{
    const Scene* front = Director::getInstance().getFrontScene();
    return front == scene.lock().get() && front != fadingScene.lock().get();
}

bool Foreground::isUnchanged() const
{
    if (!hasSameScene())
        return false;
    const Node* top = getTopLayer(Director::getInstance().getFrontScene());
    return !top || std::ranges::any_of(layers, [top](const auto& known) { return known.lock().get() == top; });
}

void fetchFiles(const Asker& asker, const AssetNames& files, std::function<void(const AssetToken&)> open)
{
    const auto lock = std::make_shared<Lock>(asker.free);
    const auto onFetched = [=, node = asker.node, leadsOn = asker.leadsOn, before = Foreground()](
                               const AssetToken& token) {
        const auto free = std::exchange(lock->free, nullptr);
        if (isInFront(node) && (leadsOn ? before.hasSameScene() : before.isUnchanged()))
            open(token);
        else
            giveUp(free);
    };
    AssetFileUtils::prepareAssets(files, whileAlive(asker.node, onFetched));
}

void moveInNextFrame(std::function<void()> move, std::function<void()> free)
{
    struct Move {
        std::function<void()> make;
        std::function<void()> free;
        Foreground before = {};
    };
    static auto* agenda = new Agenda;
    static std::vector<Move> moves;

    moves.push_back({ std::move(move), std::move(free) });
    agenda->once("move", 0, [] {
        for (const Move& next : std::exchange(moves, {}))
            next.before.isUnchanged() ? next.make() : giveUp(next.free);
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
