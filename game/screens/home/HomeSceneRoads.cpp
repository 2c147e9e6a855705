// The ways to the home: from the title, from a battle, and from anywhere.
#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float BLACK_STAY_SECONDS = 0.4f;
constexpr float BLACK_FADE_SECONDS = 0.2f;

// The field is emptied before the node leaves its parent, and the local Ref keeps the node alive
// until then. A null layer is left as it is.
void removeAndForget(Ref<Node>& layer)
{
    if (Ref<Node> gone = std::exchange(layer, nullptr))
        gone->removeFromParent();
}

}

void HomeScene::returnToHome(std::function<void(HomeScene&)> onMade)
{
    const Args args = getArgumentsAtTime(Time::getInstance()->getCurrentTime());
    // Both values are captured by copy, since the files may arrive after this method has returned.
    openScreen(getAllAssets(args), [args, onMade](const AssetToken& token) {
        auto home = create(token, args);
        replaceAllScenes(home);
        callIfSet(onMade, *home);
    });
}

void HomeScene::returnToHomeAnd(std::function<void(HomeLayer&)> step)
{
    // The step gets the board from the home when the action runs, not when the home is made.
    returnToHome([step](HomeScene& home) { home.runAction(call([step, &home] { step(*home.getHomeLayer()); })); });
}

void HomeScene::openFromTitle(const AssetToken& token, long time)
{
    auto home = create(token, getArgumentsAtTime(time));
    home->setLaunchFromTitle(true);
    replaceAllScenes(home);
}

// Returns a home that is fully prepared but not on the stage; the caller has to put it there. Its
// flags are set here because entering reads them.
Ref<HomeScene> HomeScene::createAfterBattle(const AssetToken& token, const HomeArrival& arrival)
{
    auto made = create(token, arrival.arguments);
    made->setIsShowOpenMusicLineMessage(arrival.showsOpenMusicLineMessage);
    made->setIsShowQuestSection(arrival.showsQuestSection);
    made->setIsSendDeathPartyInvitation(arrival.sendsDeathPartyInvitation);
    made->setOutOfControlStateStart(true);
    made->prepareBlackLayer();

    // A plain pointer, as the home owns this action and a Ref inside would tie the two together.
    made->runAction(call([home = made.get(), arrival] {
        if (const auto& list = arrival.questList)
            home->showLimitedQuestMenuWithoutAnimation(list->scenarioId, list->chapterId, list->sectionId);
        home->startBlackLayerFadeOut([home, onArrived = arrival.onArrived] {
            home->startState();
            callIfSet(onArrived);
        });
    }));
    return made;
}

void HomeScene::prepareBlackLayer()
{
    // A black layer left from an earlier call goes first, so that one fade is enough to clear the
    // view.
    removeAndForget(blackLayer);
    blackLayer = ColorLayer::create({ 0, 0, 0, 255 });
    addChild(blackLayer, ZOrder::DIALOG);
    if (touchBlockLayer)
        return;

    touchBlockLayer = Node::create();
    swallowTouches(touchBlockLayer);
    addChild(touchBlockLayer, ZOrder::TOP);
}

void HomeScene::startBlackLayerFadeOut(Callback onGone)
{
    auto finish = [this, onGone] {
        removeAndForget(blackLayer);
        removeAndForget(touchBlockLayer);
        callIfSet(onGone);
    };
    // Lets callers ask for the fade without knowing whether a black layer was prepared.
    if (!blackLayer)
        return finish();
    runAction(sequence({ delay(BLACK_STAY_SECONDS), on(blackLayer, fadeOut(BLACK_FADE_SECONDS)), call(finish) }));
}

}
