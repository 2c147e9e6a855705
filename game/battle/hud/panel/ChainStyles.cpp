/*
 * Shows a chain count on one of three labels and blinks it after a fall. show remembers what is on
 * display and sets the blink's clock to zero when the number drops, and update moves the clock on
 * and switches the label between those calls.
 */
#include "game/battle/hud/panel/ChainStyles.h"

#include "engine/text/Label.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float BLINK_SECONDS = 0.5f;
constexpr float BLINK_PERIOD = BLINK_SECONDS / 3;

size_t indexOf(MaxChainLimitType type)
{
    // Only these two values serve as an index, so any other, even one out of range, ends up at 0.
    return type == MaxChainLimitType::RAISED || type == MaxChainLimitType::LOWERED ? static_cast<size_t>(type) : 0;
}

}

ChainStyles::ChainStyles(Node* group, const Tags& tags)
    : raisedMark(childOf(group, tags.raisedMark))
    , loweredMark(childOf(group, tags.loweredMark))
    , blinkTime(BLINK_SECONDS)
{
    for (size_t index = 0; index < labels.size(); ++index) {
        labels[index] = childOf<Label>(group, tags.labels[index]);
        icons[index] = childOf(group, tags.icons[index]);
        labels[index]->setVisible(false);
        icons[index]->setVisible(false);
    }
    raisedMark->setVisible(false);
    loweredMark->setVisible(false);
}

void ChainStyles::adjustLabels(float scale, float x, float y)
{
    for (Label* label : labels) {
        label->setScale(scale);
        label->setPosition(label->getPosition() + Point(x, y));
    }
}

void ChainStyles::show(MaxChainLimitType type, int chain, bool showsIcon)
{
    Label* label = getLabel(type);
    // A change of label needs the text as well, since the new label may still hold an older
    // number.
    if (chain != shownChain || label != shownLabel)
        label->setString(std::to_string(chain));
    // A fall from 5 to 0 starts a blink, and a rise ends one. The first count is never below the
    // initial -1, so it doesn't blink.
    if (chain != shownChain)
        blinkTime = chain < shownChain ? 0 : BLINK_SECONDS;
    shownChain = chain;
    shownLabel = label;

    for (size_t index = 0; index < labels.size(); ++index) {
        labels[index]->setVisible(labels[index] == label && !isBlinkedOut());
        icons[index]->setVisible(labels[index] == label && showsIcon);
    }
    raisedMark->setVisible(type == MaxChainLimitType::RAISED);
    loweredMark->setVisible(type == MaxChainLimitType::LOWERED);
}

void ChainStyles::update(float seconds)
{
    blinkTime = std::min(blinkTime + seconds, BLINK_SECONDS);
    if (shownLabel)
        shownLabel->setVisible(!isBlinkedOut());
}

Label* ChainStyles::getLabel(MaxChainLimitType type) const
{
    return labels[indexOf(type)];
}

bool ChainStyles::isBlinkedOut() const
{
    // Each period is a sixth of a second, out in its first half: at 0.05 seconds the number is
    // out, at 0.1 it shows, at 0.2 it is out again.
    return blinkTime < BLINK_SECONDS && std::fmod(blinkTime, BLINK_PERIOD) <= BLINK_PERIOD / 2;
}

}
