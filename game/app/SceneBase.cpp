/*
 * Gives a scene its entry and exit steps, its back key and its sliding contents. Layers come in
 * through present, which lets go of the touches behind them and files them in a stack sorted by
 * z-order; the back key goes to the top of that stack, and pops the scene only when no layer is
 * left. The slides share enterAnimationType: whatever moved the contents away notes the side they
 * must come back from, and the next onEnter plays that way back once.
 */
#include "game/app/SceneBase.h"

#include "engine/actions/Actions.h"
#include "game/Openers.h"
#include "game/base/callIfSet.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/Backable.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/layers/lastAction.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float SLIDE_DISTANCE = 300;

bool isBelow(const Node& node, const Node* ancestor)
{
    return node.getParent() && (node.getParent() == ancestor || isBelow(*node.getParent(), ancestor));
}

// A listener counts only if it is enabled and swallows touches, so a layer that lets touches
// through leaves the fingers behind it alone.
bool takesTouches(const Node& layer)
{
    return std::ranges::any_of(layer.getListeners(),
        [](const Ref<Listener>& listener) { return listener->isEnabled() && listener->handlers.swallows; });
}

// A listener that is switched off lets go of its fingers.
void releaseFingers(Node& node)
{
    for (const Ref<Listener>& listener : node.getListeners()) {
        // Only listeners that are on are toggled, so one that was off stays off.
        if (listener->isEnabled()) {
            listener->setEnabled(false);
            listener->setEnabled(true);
        }
    }
}

// What they were about to press doesn't follow any more.
void releaseFingersBehind(Scene& scene, int zOrder)
{
    releaseFingers(scene);
    for (const Ref<Node>& child : scene.getChildren()) {
        // Equal order counts as behind: a layer coming in at 10 releases the children at 3 and 10,
        // but not one at 11.
        if (child->getLocalZOrder() <= zOrder)
            child->forEachInSubtree(releaseFingers);
    }
}

}

bool SceneBase::init(const AssetToken& granted)
{
    token = granted;
    listenForBackKey();
    schedule("updateCurrentTime", 1, [this] { updateCurrentTime(); });
    return true;
}

void SceneBase::onEnter()
{
    Scene::onEnter();
    hideDismissedLayers(*this);

    // Taking the value resets it to None, so an entry without a slide before it doesn't shift the
    // contents again.
    if (auto from = std::exchange(enterAnimationType, EnterAnimation::None); from != EnterAnimation::None)
        slideContents(from == EnterAnimation::FromLeft ? SLIDE_DISTANCE : -SLIDE_DISTANCE, 255);
    runAction(after(SLIDE_SECONDS, [this] { callIfSet(enterAnimationCallback); }));
    DoubleTapCover::lay(*this);

    if (!skipReboot)
        openers::checkForNewDay();
}

void SceneBase::onEnterTransitionDidFinish()
{
    Scene::onEnterTransitionDidFinish();
    if (shouldStartTutorial())
        startTutorial();
}

void SceneBase::onExit()
{
    Scene::onExit();
    callIfSet(sceneExitCallback);
}

void SceneBase::updateCurrentTime()
{
    Time::getInstance()->notifyUpdate();
}

void SceneBase::listenForBackKey()
{
    auto onKey = [this, belongsToSdk = RegisterUser::getInstance()->IsTencent()](Key key) {
        if (key != Key::Back)
            return false;
        if (belongsToSdk)
            SdkJniHelper::getInstance()->androidBackPressed();
        else
            onAndroidBackKeyPressed();
        // The key counts as handled even when the scene has refused it.
        return true;
    };
    addListener({ .onKey = onKey });
}

void SceneBase::onAndroidBackKeyPressed()
{
    if (!isBackKeyAllowed())
        return;
    // The Ref keeps the layer alive while it is closed, since closing can drop it from both its
    // parent and the stack.
    if (Ref<Node> top = getTopBackableLayer())
        return closeTopLayer(*top);
    // Nothing sets this back, so the key pops a scene at most once, however often it is pressed
    // during the change.
    if (std::exchange(isPopping, true))
        return;

    playBackKeySound();
    Director::getInstance().popScene();
}

bool SceneBase::isBackKeyAllowed() const
{
    UserData* userData = UserData::getInstance();
    if (!isAndroidBackKeyEnabled || !userData->isInitialized())
        return false;
    auto tutorial = userData->getCurrentTutorialContent();
    return !tutorial || tutorial->isBikeType();
}

void SceneBase::playBackKeySound() const
{
    if (playsBackKeySound)
        MenuSound::play(MenuSound::CANCEL);
}

void SceneBase::closeTopLayer(Node& layer)
{
    auto* backable = dynamic_cast<Backable*>(&layer);
    // A layer that refuses the key still uses it up: neither a lower layer nor the scene closes
    // instead.
    if (backable && !backable->takesBackKey())
        return;

    playBackKeySound();
    if (backable)
        backable->handleBackKey();
    else
        layer.removeFromParent();
}

// Below the layers that are drawn in front of it, so that the key never closes what nobody sees.
void SceneBase::pushBackableLayer(Node* layer)
{
    const auto levelOf = [](const Ref<Node>& shown) { return shown->getLocalZOrder(); };
    // A layer goes after those of its own level: 5 pushed onto 1, 5, 9 gives 1, 5, 5, 9, with the
    // new one third.
    backableLayers.insert(
        std::ranges::upper_bound(backableLayers, layer->getLocalZOrder(), {}, levelOf), Ref<Node>(layer));
}

void SceneBase::popBackableLayer(Node* layer)
{
    std::erase(backableLayers, Ref(layer));
}

Node* SceneBase::getTopBackableLayer() const
{
    // A layer deeper in the tree may have gone without the scene hearing of it.
    auto top = std::find_if(backableLayers.rbegin(), backableLayers.rend(),
        [this](const Ref<Node>& layer) { return isBelow(*layer, this); });
    return top == backableLayers.rend() ? nullptr : top->get();
}

void SceneBase::onChildRemoved(Node& child)
{
    // isBelow is false for the node itself, hence the separate comparison. Layers nested anywhere
    // in the child go with it.
    std::erase_if(backableLayers, [&](const Ref<Node>& layer) { return layer == &child || isBelow(*layer, &child); });
}

void SceneBase::present(Scene& scene, Node* layer, int zOrder)
{
    if (takesTouches(*layer)) {
        releaseFingersBehind(scene, zOrder);
        DoubleTapCover::lay(*layer);
    }
    // The child is added first, because the push sorts by the layer's z-order.
    scene.addChild(layer, zOrder);
    if (auto* withStack = dynamic_cast<SceneBase*>(&scene))
        withStack->pushBackableLayer(layer);
}

void SceneBase::leaveBackKeyStack(Node* layer)
{
    // The layer must still be in the tree, as its scene is found through its parents; without one
    // nothing happens.
    for (Node* above = layer->getParent(); above; above = above->getParent()) {
        if (auto* scene = dynamic_cast<SceneBase*>(above))
            return scene->popBackableLayer(layer);
    }
}

void SceneBase::setUpAnimation()
{
    for (auto& node : contents) {
        // A node laid out at 100 waits at 400, and the move by -300 in onEnter brings it to 100
        // again.
        node->setPositionX(node->getPositionX() + SLIDE_DISTANCE);
        node->setOpacity(0);
    }
    for (auto& node : fadeContents)
        node->setOpacity(0);
    enterAnimationType = EnterAnimation::FromRight;
}

void SceneBase::playPushAnimation(Callback onPlayed)
{
    // Without this a button could be pressed during the slide and start a second change.
    setListenersPausedInSubtree(true);
    slideContents(-SLIDE_DISTANCE, 0);
    runAction(after(SLIDE_SECONDS, std::move(onPlayed)));
    enterAnimationType = EnterAnimation::FromLeft;
}

void SceneBase::playPopAnimation(Callback onPlayed)
{
    setListenersPausedInSubtree(true);
    slideContents(SLIDE_DISTANCE, 0);
    runAction(after(SLIDE_SECONDS, std::move(onPlayed)));
    enterAnimationType = EnterAnimation::FromRight;
}

void SceneBase::slideContents(float distance, int opacity)
{
    for (auto& node : contents)
        node->runAction(parallel({ fadeTo(SLIDE_SECONDS, opacity), moveBy(SLIDE_SECONDS, { distance, 0 }) }));
    for (auto& node : fadeContents)
        node->runAction(fadeTo(SLIDE_SECONDS, opacity));
}

}
