/*
 * Plays an animation at the centre of the screen and later takes it away, either at once or after
 * its "exit" part. Each of the three actions first plays the sound it names. `animation` carries
 * the state from the starting action to the ending one, and both ways of ending meet in
 * `removeQAV`.
 */
#include "game/screens/story/overlays/NovelQAVLayer.h"

#include "engine/scene/View.h"
#include "game/screens/story/script/NovelAction.h"
#include "game/screens/story/script/NovelFiles.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

Ref<NovelQAVLayer> NovelQAVLayer::create(const AssetToken& token)
{
    auto layer = make<NovelQAVLayer>();
    layer->token = token;
    return layer;
}

void NovelQAVLayer::playQAV(const NovelAction& action)
{
    novel::playSound(token, action.getValue2());
    const Ref<QAVNode> loaded = novel::loadAnimation(token, action.getValue());
    // The sound has been played by now, even if there is no animation to show.
    if (!loaded)
        return;
    animation = add(loaded);
    animation->setPosition(visibleSize().center());
}

void NovelQAVLayer::exitLoopQAV(const NovelAction& action)
{
    novel::playSound(token, action.getValue2());
    // Without an "exit" part to play, no "end" is waited for and the animation goes at once.
    if (playLabel(animation, "scene", "exit"))
        animation->getAnimation().AddEventHandler("end", [this] { removeQAV(); });
    else
        removeQAV();
}

void NovelQAVLayer::stopQAV(const NovelAction& action)
{
    novel::playSound(token, action.getValue2());
    removeQAV();
}

void NovelQAVLayer::removeQAV()
{
    // The member is cleared in the same step, so it doesn't point to a node that has been removed.
    removeChild(std::exchange(animation, nullptr));
}

}
