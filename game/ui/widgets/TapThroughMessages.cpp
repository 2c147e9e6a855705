/*
 * Shows texts one after another in a chain: showNext adds a message, a tap hides it, and the end
 * of the hiding removes it and calls showNext again. The chain ends when no text is left.
 */
#include "game/ui/widgets/TapThroughMessages.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/UIUtil.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/LineMessageNode.h"

#include <climits>

namespace korvan {

namespace {

constexpr float SHORTEST_STAY = 0.5f;

}

void TapThroughMessages::play(const AssetToken& assetToken, engine::Node& sceneToFill, std::vector<std::string> lines,
    std::function<void()> onPlayed)
{
    token = assetToken;
    holder = &sceneToFill;
    texts = std::move(lines);
    next = 0;
    onEnd = std::move(onPlayed);
    showNext();
}

void TapThroughMessages::showNext()
{
    // The callback leaves the member before it runs, so it comes once and may itself call play
    // again.
    if (next == texts.size())
        return callIfSet(std::exchange(onEnd, nullptr));

    if (hasSound)
        playEffect(token, Resources::Sound::Success01);
    message = LineMessageNode::create(token);
    message->setPosition(engine::visibleSize().center());
    holder->addChild(message, INT_MAX);
    isDismissable = taps == Taps::AT_ONCE;
    message->playShowAnimation(texts[next++], UIUtil::KEEP_LINE_FADE_DURATION, [this] {
        if (taps == Taps::WHEN_READ)
            message->runAction(engine::actions::after(SHORTEST_STAY, [this] { isDismissable = true; }));
    });
}

void TapThroughMessages::tap()
{
    // A tap uses up the permission, so a second one while the message is fading can't start
    // another hiding and skip a text.
    if (!std::exchange(isDismissable, false))
        return;
    message->playHideAnimation(0, UIUtil::KEEP_LINE_FADE_DURATION, [this] {
        removeAndForget(message);
        showNext();
    });
}

}
