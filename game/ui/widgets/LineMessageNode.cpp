/*
 * Shows a line of text on a band: the text slides in while the band fades in, and after a wait
 * both fade as the text slides on. playEach strings several texts together in one sequence on the
 * runner, with a new node for each text, which removes itself once hidden. Showing and hiding can
 * also be started separately. They share the label's resting position, which showing starts from
 * and ends at.
 */
#include "game/ui/widgets/LineMessageNode.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/base/callIfSet.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { TEXT = 1, BAND = 3 };
constexpr float SLIDE_DISTANCE = 200;

void playOnce(Ref<LineMessageNode> message, Node& parent, int zOrder, const std::string& text, float staySeconds)
{
    message->setPosition({ parent.getContentSize().width / 2, parent.getContentSize().height / 2 });
    parent.addChild(message, zOrder);
    // The callback holds a plain pointer, because a Ref inside the node's own action would let the
    // node keep itself alive.
    message->playShowAndHideAnimation(text, UIUtil::KEEP_LINE_FADE_DURATION, staySeconds,
        UIUtil::KEEP_LINE_FADE_DURATION, [node = message.get()] { node->removeFromParent(); });
}

}

void LineMessageNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::MessageContents01));
}

bool LineMessageNode::init(const AssetToken& granted)
{
    token = granted;
    layoutRoot = addLayout(*this, token, Resources::Layout::MessageContents01);
    layoutRoot->setVisible(false);
    label = layoutRoot->child<Label>(TEXT);
    band = layoutRoot->child(BAND);

    setAnchorPoint({ 0.5f, 0.5f });
    return true;
}

void LineMessageNode::playEach(const AssetToken& token, Node* runner, Node* holder,
    const std::vector<std::string>& texts, Callback onPlayed, float staySeconds, const Callback& onEach)
{
    Node* parent = holder ? holder : runner;
    int zOrder = holder ? 0 : ZOrder::TOP;

    std::vector<Ref<Action>> steps;
    for (const std::string& text : texts) {
        // The holder may go away while the runner's sequence carries on, so the step is tied to
        // the life of the parent.
        steps.push_back(call(whileAlive(parent, [=] {
            callIfSet(onEach);
            playOnce(create(token), *parent, zOrder, text, staySeconds);
        })));
        // Starting a message takes no time in this sequence, so the delay has to span its fade in,
        // stay and fade out. With fades of 0.5 s and a stay of 2 s, the next text would come after
        // 3 s.
        steps.push_back(delay(staySeconds + 2 * UIUtil::KEEP_LINE_FADE_DURATION));
    }
    // This step is there even without texts, so onPlayed is called for an empty list too.
    steps.push_back(call([onPlayed] { callIfSet(onPlayed); }));
    runner->runAction(sequence(std::move(steps)));
}

void LineMessageNode::playShowAnimation(const std::string& text, float seconds, Callback onShown)
{
    layoutRoot->setVisible(!text.empty()); // not every text table has all of them
    band->setOpacity(0);
    band->runAction(fadeIn(seconds));

    label->setString(text);
    // An earlier hide has faded the label out, and showing only moves it, so the opacity is
    // restored here.
    label->setOpacity(255);
    // The label must be at rest when this is called: from x = 300 it jumps to 500 and slides back
    // to 300.
    label->setPositionX(label->getPositionX() + SLIDE_DISTANCE);
    label->runAction(sequence({ moveBy(seconds, { -SLIDE_DISTANCE, 0 }), call([onShown] { callIfSet(onShown); }) }));
}

void LineMessageNode::playHideAnimation(float delaySeconds, float seconds, Callback onHidden)
{
    if (delaySeconds == 0) { // it may still be on its way in
        // Otherwise the entry and the exit would pull at the same nodes. An onShown that hasn't
        // run by now is lost with the label's actions.
        label->stopAllActions();
        band->stopAllActions();
    }
    // The sequence runs on this node and reaches the band and the label through `on`, so stopping
    // their own actions doesn't stop it.
    auto leave = parallel({ on(band, fadeOut(seconds)), on(label, fadeOut(seconds)),
        on(label, moveBy(seconds, { -SLIDE_DISTANCE, 0 })) });
    auto finish = call([this, onHidden] {
        // The slide from 300 has ended at 100; the distance is added back while the label is
        // invisible, ready for another show.
        label->setPositionX(label->getPositionX() + SLIDE_DISTANCE);
        callIfSet(onHidden);
    });
    runAction(sequence({ delay(delaySeconds), leave, finish }));
}

void LineMessageNode::playShowAndHideAnimation(
    const std::string& text, float showSeconds, float staySeconds, float hideSeconds, Callback onHidden)
{
    playShowAnimation(text, showSeconds, nullptr);
    // Both calls start at once, and the hide waits for the entry and the stay. A delay above 0
    // also keeps it from stopping the entry.
    playHideAnimation(showSeconds + staySeconds, hideSeconds, std::move(onHidden));
}

}
